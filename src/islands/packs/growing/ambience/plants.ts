// Plants for the orchard's visitors: bushes to hide behind, blossoms to sip at, and planters with a rim to creep on.

import { type Group, type Object3D, SphereGeometry, Vector3 } from 'three';
import { fuse, type ShapeKit } from '../../../../activities/ambient/shapeKit';
import { modulo } from '../../../../world/kit/modulo';
import { roundedBoxGeometry } from '../../../../world/kit/roundedBox';

const { sin, cos, round, abs, PI } = Math;

export type GroundPlace = readonly [x: number, z: number];

/** x, y, z, radius, colour. */
const BUSH_LEAVES = [
  [0, 0.42, 0, 0.62, 0x6f9a59],
  [-0.42, 0.3, 0.1, 0.42, 0x7fa865],
  [0.43, 0.32, 0.05, 0.44, 0x7fa865],
  [0.1, 0.62, -0.15, 0.42, 0x88b06c],
  [-0.15, 0.28, 0.32, 0.36, 0x8fb873],
] as const;
const BUSH_BLOSSOM = 0xe9e2f0;
const BUSH_BLOSSOMS = [
  [0.3, 0.55, 0.4],
  [-0.32, 0.5, 0.36],
  [0.05, 0.8, 0.3],
] as const;

const PETALS = [0xf0a3b8, 0xc9a3e0, 0xf2b36b, 0xf4d27a];
const BLOSSOM_CENTRE = 0xf3d36b;
const STEM = 0x6d9a5a;
const LEAF = 0x7eaa62;

const TROUGH = 0xc28a63;
const SOIL = 0x8f694d;
const RIM = 0xd29a72;
const CLUSTERS = [-0.42, 0.08, 0.5];

/** A sphere with few triangles, since petals are small and many. */
const petalShape = () => new SphereGeometry(1, 8, 6);

export function ambientBush(kit: ShapeKit, parent: Object3D, [x, z]: GroundPlace, y = 0): Group {
  const bush = kit.group(parent, x, y, z);
  bush.name = 'orchard-ambient-bush';
  for (const [bx, by, bz, r, colour] of BUSH_LEAVES)
    kit.sphere(bush, colour, bx, by, bz, r, 0.85 * r, 0.9 * r);
  for (const [bx, by, bz] of BUSH_BLOSSOMS) kit.sphere(bush, BUSH_BLOSSOM, bx, by, bz, 0.05);
  return fuse(bush);
}

/** Returns where the blossoms are, in the parent's space. */
export function ambientBlossoms(
  kit: ShapeKit,
  parent: Object3D,
  x: number,
  y: number,
  z: number,
  seed: number,
  count = 3,
  height = 0.75,
): Vector3[] {
  const shape = petalShape();
  return Array.from({ length: count }, (_, i) => {
    const lean = seed + 2.1 * i;
    const px = x + (i === 0 ? 0 : 0.18 * sin(lean));
    const pz = z + (i === 0 ? 0 : 0.12 * cos(lean));
    const tall = height - 0.13 * i;
    kit.cylinder(parent, STEM, px, y + tall / 2, pz, 0.024, tall);
    for (const side of [-1, 1]) {
      const at = y + tall * (side === -1 ? 0.35 : 0.55);
      kit.mesh(parent, shape, LEAF, px + 0.08 * side, at, pz, 0.11, 0.025, 0.05).rotation.z = 0.5 * side;
    }
    const head = kit.group(parent, px, y + tall, pz);
    head.name = 'orchard-ambient-blossom';
    head.rotation.x = 0.35;
    const colour = PETALS[modulo(seed + i, PETALS.length)];
    for (let k = 0; k < 5; k++) {
      const angle = (2 * PI * k) / 5;
      kit.mesh(head, shape, colour, 0.1 * sin(angle), 0.01, 0.1 * cos(angle), 0.085, 0.03, 0.065);
    }
    kit.mesh(head, shape, BLOSSOM_CENTRE, 0, 0.035, 0, 0.055, 0.055, 0.055);
    return new Vector3(px, y + tall + 0.02, pz);
  });
}

/** Returns where the blossoms are, and the two ends of the front rim, in the parent's space. */
export function ambientPlanter(
  kit: ShapeKit,
  parent: Object3D,
  { at: [x, z], turn }: { at: GroundPlace; turn: number },
  seed: number,
): { heads: Vector3[]; rim: [Vector3, Vector3] } {
  const planter = kit.group(parent, x, 0, z);
  planter.name = 'orchard-ambient-planter';
  planter.rotation.y = turn;
  kit.mesh(planter, roundedBoxGeometry(1.5, 0.38, 0.42, 0.04), TROUGH, 0, 0.19, 0, 1, 1, 1);
  kit.box(planter, SOIL, 0, 0.37, 0, 1.38, 0.03, 0.3);
  kit.mesh(planter, roundedBoxGeometry(1.52, 0.05, 0.04, 0.015), RIM, 0, 0.36, 0.205, 1, 1, 1);
  const heads = CLUSTERS.flatMap(cx =>
    ambientBlossoms(kit, planter, cx, 0.38, -0.02, seed + round(10 * cx), 2, 0.55 + 0.2 * abs(cx)),
  );
  planter.updateMatrix();
  const outside = (point: Vector3) => point.applyMatrix4(planter.matrix);
  return {
    heads: heads.map(outside),
    rim: [outside(new Vector3(-0.6, 0.385, 0.18)), outside(new Vector3(0.6, 0.385, 0.18))],
  };
}
