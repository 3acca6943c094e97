// The far end of the outdoor pictures: hills, clouds, and a sky that is blue above and pale below. The haze does not
// cover them, or they would disappear in it.

import { Color, MeshStandardMaterial, type Object3D, SphereGeometry } from 'three';
import { hangSky } from '../../../../activities/kits/paintedSky';
import { ball } from '../../../../world/kit/drawn';
import { clamp01 } from '../../../../world/kit/easing';
import type { MeshKit } from '../../../../world/kit/meshKit';

const ZENITH = new Color(0x6fbdec);
const DOME_RADIUS = 130;
/** From which height the sky turns blue (`from`), over which height it does (`blue`), and how blue it is at least. */
const SKIES = {
  behindHills: { from: 3, blue: 42, least: 0.25 },
  overHaze: { from: -3, blue: 30, least: 0 },
};

/** The sky. Where the land ends in haze (`hazy`), it begins in the haze's colour. */
export function skyDome(world: Object3D, horizon: number, hazy: boolean): void {
  const { from, blue, least } = SKIES[hazy ? 'overHaze' : 'behindHills'];
  const low = new Color(horizon);
  hangSky(world, new SphereGeometry(DOME_RADIUS, 8, 32), y => {
    const up = clamp01((y - from) / blue);
    return low.clone().lerp(ZENITH, least + (1 - least) * up);
  });
}

const GREENS = [0x86b877, 0x77ab6f, 0x93c283];
const HILLS = [
  [-14, -37, 25, 4.3],
  [17, -39, 31, 5],
  [-46, -44, 22, 5.4],
  [52, -46, 20, 5.8],
  [-24, -62, 27, 6.4],
  [6, -66, 22, 6.9],
  [34, -62, 24, 6.2],
] as const;

/** Clouds low over the hills: x, y and size. */
const CLOUDS = [
  [-34, 14.5, 1.3],
  [-8, 15.5, 1],
  [21, 14, 1.2],
  [47, 16, 1.5],
] as const;
const PUFFS = [
  [-2.6, -0.2, 2.2],
  [0, 0.6, 3],
  [2.9, -0.1, 2.3],
] as const;

/** A paint that the haze does not cover. */
export const clearPaint = (color: number) => new MeshStandardMaterial({ color, roughness: 0.85, fog: false });

/** A white that shines a little by itself, so that no side of a cloud is grey. */
export function cloudPaint(): MeshStandardMaterial {
  const white = clearPaint(0xffffff);
  white.emissive.set(0x5c6a72);
  return white;
}

export function clearHills(kit: MeshKit, world: Object3D): void {
  const paints = GREENS.map(clearPaint);
  HILLS.forEach(([x, z, width, height], i) => {
    const hill = ball(kit, world, GREENS[0], [x, -0.4, z], width, height, 7, { far: true });
    hill.material = paints[i % paints.length];
    hill.castShadow = false;
  });
}

export function farClouds(kit: MeshKit, world: Object3D): void {
  const white = cloudPaint();
  for (const [x, y, size] of CLOUDS)
    for (const [dx, dy, radius] of PUFFS) {
      const puff = kit.mesh(world, 0xffffff, new SphereGeometry(1, 10, 6), x + dx * size, y + dy * size, -72);
      puff.scale.set(1, 0.62, 1).multiplyScalar(radius * size);
      puff.material = white;
      puff.castShadow = false;
    }
}
