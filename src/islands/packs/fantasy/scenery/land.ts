// The lie of the land: flat where the game is, and hills that rise behind it.

import { PlaneGeometry } from 'three';
import { clamp01, ease } from '../../../../world/kit/easing';
import type { DragonKind } from '../dragonGames';
import { markGround, type Site } from './site';

const GROUND_COLOURS: Partial<Record<DragonKind, number>> = {
  ferry: 0x91a57c,
  spa: 0x89a67e,
  forge: 0x8b9d83,
};
/** How far behind the seam the hills are at their full height. */
const RISE = 13;
const LAND = { across: 300, deep: 220, steps: 64 };

export function valleyGroundColour(kind: DragonKind): number {
  return GROUND_COLOURS[kind] ?? 0x9eac7d;
}

/** Where the flat ground ends and the hills begin. */
export function valleyBackZ(kind: DragonKind): number {
  return kind === 'ferry' ? -65 : -26;
}

export function valleyHeight(kind: DragonKind, x: number, z: number): number {
  const back = valleyBackZ(kind);
  if (z > back) return 0;
  const [base, flat] = kind === 'ferry' ? [0.75, 0.9] : [0, 1];
  const waves =
    2.3 +
    1.1 * Math.sin(0.12 * x + 0.045 * z) +
    0.7 * Math.cos(0.25 * x - 0.08 * z) +
    1.5 * Math.sin(0.065 * x + 1) ** 2;
  return base + Math.max(0, waves) * flat * ease(clamp01((back - z) / RISE));
}

export function hills({ kit, kind }: Site, parent: Site['group']): void {
  const back = valleyBackZ(kind);
  const land = new PlaneGeometry(LAND.across, LAND.deep, LAND.steps, LAND.steps).rotateX(-Math.PI / 2);
  land.translate(0, 0, back - LAND.deep / 2);
  const places = land.getAttribute('position');
  for (let i = 0; i < places.count; i++)
    places.setY(i, valleyHeight(kind, places.getX(i), Math.min(back, places.getZ(i))));
  land.computeVertexNormals();
  const normals = land.getAttribute('normal');
  // The seam with the flat ground must not show.
  for (let i = 0; i < places.count; i++)
    if (Math.abs(back - places.getZ(i)) < 0.001) normals.setXYZ(i, 0, 1, 0);
  const soil = markGround(kit.mesh(parent, valleyGroundColour(kind), land, 0, 0, 0));
  soil.name = 'valley-soil';
  soil.castShadow = false;
}
