// Still and running water.

import { CatmullRomCurve3, type Mesh, type MeshStandardMaterial, type Object3D, Vector3 } from 'three';
import type { Point } from '../../../../world/kit/drawn';
import { indexedGeometry, withoutShadows } from '../../../../world/kit/shapes';
import { WaveLight } from '../../../../world/kit/WaveLight';
import type { Motion } from '../../../habitat/motion';
import type { JungleKit } from './JungleKit';

export const WATER_COLOUR = 0x2a8191;
/** The colour of water where it meets the land. */
export const SHALLOWS = 0x79c4bd;
const SURFACE = 0.018;
const SECTIONS = 64;
const SPARKLE = 0.85;

/** A river that runs through these points on the ground, with a pale edge. */
export function riverRibbon(
  kit: JungleKit,
  parent: Object3D,
  points: readonly (readonly [x: number, z: number])[],
  halfWidth: number,
): Mesh {
  ribbon(kit, parent, SHALLOWS, points, halfWidth + 0.16).position.y = -0.012;
  const river = ribbon(kit, parent, WATER_COLOUR, points, halfWidth);
  river.name = 'river-surface';
  return river;
}

function ribbon(
  kit: JungleKit,
  parent: Object3D,
  colour: number,
  points: readonly (readonly [x: number, z: number])[],
  halfWidth: number,
): Mesh {
  const curve = new CatmullRomCurve3(points.map(([x, z]) => new Vector3(x, SURFACE, z)));
  const positions: number[] = [];
  const triangles: number[] = [];
  for (let k = 0; k <= SECTIONS; k++) {
    const { x, z } = curve.getPoint(k / SECTIONS);
    const along = curve
      .getTangent(k / SECTIONS)
      .setY(0)
      .normalize();
    const width = halfWidth * (1 + 0.045 * Math.sin(0.4 * k));
    positions.push(x - along.z * width, SURFACE, z + along.x * width);
    positions.push(x + along.z * width, SURFACE, z - along.x * width);
    const i = 2 * k;
    // The triangles face up, so that a ray from above finds the water.
    if (k < SECTIONS) triangles.push(i, i + 2, i + 1, i + 1, i + 2, i + 3);
  }
  return withoutShadows(kit.c.mesh(parent, colour, indexedGeometry(positions, triangles), 0, 0, 0));
}

/** A flat ring on the water. */
export const ripple = (kit: JungleKit, parent: Object3D, at: Point, radius: number): Mesh =>
  withoutShadows(kit.ring(parent, 0xa9d3c4, at, radius, 0.015));

/** Lets sunlight play on these waters. */
export function sparkle(waters: readonly Mesh[]): Motion {
  const light = new WaveLight();
  for (const water of waters)
    water.material = light.shineOn((water.material as MeshStandardMaterial).clone(), SPARKLE);
  return age => light.wander(age);
}
