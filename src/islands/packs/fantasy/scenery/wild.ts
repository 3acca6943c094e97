// What grows wild: grass, flowers and toadstools on the meadow, and groves on the hills. Far behind them stand the
// mountains with the dragons' own volcano.

import { type BufferGeometry, Shape, ShapeGeometry, SphereGeometry } from 'three';
import { ball, type Point, turned } from '../../../../world/kit/drawn';
import { seededRandom } from '../../../../world/kit/random';
import { indexedGeometry, TAU, withoutShadows } from '../../../../world/kit/shapes';
import { viewFor } from '../views';
import { landHeight, valleyBackZ, valleyHeight } from './land';
import type { Site } from './site';

const NEAR_Z = 11.5;
const FAR_Z = -24;
const GRASS = [0x7da565, 0x6c965c, 0x93b570];
const BLOOMS = [0xfff1da, 0xe88aa6, 0xf2bd45, 0xb08bd6, 0xe67a58];
const TUFTS = 130;
const DRIFTS = 16;
/** The first drifts grow where the picture shows most of the meadow. */
const FRONT = {
  tall: [
    [-2.3, 7],
    [2.2, 7.3],
    [-1.95, 9.7],
    [1.85, 9.1],
    [-1.8, 11],
    [2.6, 10.6],
  ],
  wide: [
    [-6.4, 1.5],
    [8, 1.1],
    [-7.6, -2.3],
    [6.4, -2.2],
    [-8.6, 0.4],
    [7.4, -3.6],
    [-6.6, -4.6],
  ],
} as const;
const TOADSTOOLS = 5;
/** At the sides of a wide picture: cherry trees in bloom, and bushes with berries. */
const CHERRIES = [
  [-10.2, -5.2, 1.15, 0xf2a0b8],
  [11, -6.8, 1.3, 0xf7c1cd],
  [-14.6, -10.5, 1.5, 0xf9d9da],
  [15.5, -12, 1.5, 0xf2a0b8],
] as const;
const BUSHES = [
  [-13.5, -5.5, 1.3],
  [9.9, -2.6, 0.9],
  [-9.4, -1.9, 0.8],
  [13.5, -5, 1.2],
] as const;
/** The workplace and the path to it, where nothing grows. */
const WORK = { aside: 5.7, from: -9.5, to: 5.4 };
const PATH = { aside: 1.55, from: 3 };
/** Beside a canal: where the land begins, and where the path and the harbour lie. */
const QUAY = { aside: 3.5, path: [4.2, 5.9], basin: -13, shore: 11.5 } as const;

export function wildMeadow(site: Site): void {
  const { kit } = site;
  const wild = kit.group(site.group);
  const draw = seededRandom(site.kind.length * 7 + 3);
  const [blades, petals] = [tuft(), blossom()];
  const front = [...FRONT[site.W > site.H ? 'wide' : 'tall'], ...(site.place.blooms ?? [])];
  for (let i = 0; i < TUFTS; i++) {
    const place = freePlace(site, draw);
    const size = 0.7 + 0.7 * draw();
    const grass = kit.mesh(wild, GRASS[i % 3], blades, ...place);
    grass.scale.set(size, size * (0.8 + 0.5 * draw()), size);
    grass.rotation.y = TAU * draw();
  }
  for (let i = 0; i < DRIFTS; i++) {
    const [x, y, z] = front[i] ? [front[i][0], landHeight(site), front[i][1]] : freePlace(site, draw);
    // Flowers that stand farther away are larger, or nobody would notice them.
    const size = z < 5 ? 1.6 : 1;
    for (let k = 0; k < 7; k++) {
      const [fx, fz] = [x + 1.5 * size * (draw() - 0.5), z + 1.3 * size * (draw() - 0.5)];
      if (!isFree(site, fx, fz)) continue;
      const height = size * (0.28 + 0.22 * draw());
      kit.mesh(wild, GRASS[1], blades, fx, y, fz).scale.set(0.75 * size, height / 0.42, 0.75 * size);
      const bloom = kit.mesh(wild, BLOOMS[i % BLOOMS.length], petals, fx, y + height, fz);
      bloom.rotation.set(-0.85 + 0.3 * draw(), 0, TAU * draw());
      bloom.scale.setScalar(size * (0.13 + 0.05 * draw()));
      ball(
        kit,
        wild,
        i % BLOOMS.length === 2 ? 0xc9813c : 0xf6cf63,
        [fx, y + height + 0.02, fz + 0.02],
        0.05 * size,
      );
    }
  }
  for (let i = 0; i < TOADSTOOLS; i++) toadstool(site, wild, freePlace(site, draw, 3), 0.75 + 0.6 * draw());
  withoutShadows(wild);
  if (site.W < site.H) return;
  for (const [x, z, size] of BUSHES) bush(site, [x, landHeight(site), z], size);
  for (const [x, z, size, colour] of CHERRIES) cherry(site, [x, landHeight(site), z], size, colour);
}

/** A random free place in the picture, which grows wider with the distance. Most places are near the child. */
function freePlace(site: Site, draw: () => number, aside = 0): Point {
  for (;;) {
    const z = NEAR_Z - (NEAR_Z - FAR_Z) * draw() ** 1.6;
    const x = 2 * (draw() - 0.5) * (4.5 + 0.75 * (NEAR_Z - z));
    if (Math.abs(x) >= aside && isFree(site, x, z)) return [x, landHeight(site), z];
  }
}

function isFree({ place, W, H }: Site, x: number, z: number): boolean {
  const aside = Math.abs(x);
  const view = viewFor(W, H, place.views);
  const atButton = [view, view.there].some(
    seen => seen && Math.hypot(aside - Math.abs(seen.again[0]), z - seen.again[2] - 0.4) < 1.4,
  );
  if (atButton) return false;
  if (place.canal) {
    const { path, basin, shore } = QUAY;
    return aside > (z < basin ? shore : QUAY.aside) && (aside < path[0] || aside > path[1]);
  }
  const atWork = aside < WORK.aside && z > WORK.from && z < WORK.to;
  return !atWork && !(aside < PATH.aside && z > PATH.from);
}

/** Five blades that lean outwards, each with three sides. */
function tuft(): BufferGeometry {
  const positions: number[] = [];
  const indices: number[] = [];
  for (let i = 0; i < 5; i++) {
    const way = (i / 5) * TAU;
    const [x, z] = [0.07 * Math.cos(way), 0.07 * Math.sin(way)];
    for (const corner of [0, TAU / 3, (2 * TAU) / 3])
      positions.push(x + 0.035 * Math.cos(corner), 0, z - 0.035 * Math.sin(corner));
    positions.push(3.2 * x, 0.28 + 0.06 * (i % 3), 3.2 * z);
    const first = 4 * i;
    for (const k of [0, 1, 2]) indices.push(first + k, first + ((k + 1) % 3), first + 3);
  }
  return indexedGeometry(positions, indices);
}

function blossom(): BufferGeometry {
  const outline = new Shape();
  for (let i = 0; i < 20; i++) {
    const angle = (i / 20) * TAU;
    const reach = 0.8 + 0.28 * Math.cos(5 * angle);
    const [x, y] = [reach * Math.cos(angle), reach * Math.sin(angle)];
    if (i === 0) outline.moveTo(x, y);
    else outline.lineTo(x, y);
  }
  return new ShapeGeometry(outline);
}

/** Round and low, with berries on the side that shows. */
function bush({ kit, group }: Site, [x, y, z]: Point, size: number): void {
  const whole = kit.group(group, x, y, z);
  whole.scale.setScalar(size);
  for (const [dx, dz, r, colour] of [
    [-0.5, 0.1, 0.5, 0x5f9158],
    [0.5, 0, 0.55, 0x6a9d5d],
    [0, -0.2, 0.75, 0x649659],
  ])
    ball(kit, whole, colour, [dx, 0.7 * r, dz], r, 0.85 * r, r, { far: true });
  for (const [dx, dy, dz] of [
    [-0.62, 0.5, 0.52],
    [-0.3, 0.66, 0.42],
    [0.35, 0.62, 0.48],
    [0.72, 0.46, 0.46],
    [0.05, 0.95, 0.42],
  ])
    ball(kit, whole, 0xd9553f, [dx, dy, dz], 0.085);
}

function cherry({ kit, group }: Site, [x, y, z]: Point, size: number, colour: number): void {
  const tree = kit.group(group, x, y, z);
  tree.scale.setScalar(size);
  kit.cylinder(tree, 0x8a5f45, 0, 0.9, 0, 0.15, 0.27, 1.8);
  for (const [dx, dy, dz, r] of [
    [0, 2.9, -0.1, 0.95],
    [-0.85, 2.35, 0, 0.78],
    [0.85, 2.45, -0.1, 0.75],
    [-0.3, 2.15, 0.45, 0.7],
    [0.45, 2.1, 0.5, 0.6],
    [-0.35, 3, 0.5, 0.45],
    [0.7, 2.75, 0.45, 0.4],
    [-0.95, 2.5, 0.5, 0.36],
  ])
    ball(kit, tree, r < 0.5 ? 0xffd0da : colour, [dx, dy, dz], r, 0.86 * r, r, { far: true });
  // Fallen petals.
  for (const [dx, dz, r] of [
    [0.5, 0.9, 0.5],
    [-0.7, 0.7, 0.35],
  ])
    kit.cylinder(tree, colour, dx, 0.015, dz, r, r, 0.01).scale.z = 0.6;
}

function toadstool({ kit }: Site, parent: Site['group'], [x, y, z]: Point, size: number): void {
  const whole = kit.group(parent, x, y, z);
  whole.scale.setScalar(size);
  kit.cylinder(whole, 0xf6e6c8, 0, 0.13, 0, 0.07, 0.1, 0.26);
  const cap = new SphereGeometry(1, 12, 5, 0, TAU, 0, TAU / 4);
  kit.mesh(whole, 0xd9553f, cap, 0, 0.22, 0).scale.set(0.25, 0.2, 0.25);
  for (const [dx, dy, dz] of [
    [0, 0.41, 0.05],
    [-0.13, 0.35, 0.12],
    [0.14, 0.34, 0.12],
    [0.02, 0.31, 0.21],
  ])
    ball(kit, whole, 0xfff1da, [dx, dy, dz], 0.036);
}

const MOUNTAINS = [
  [-92, -92, 34, 15],
  [-58, -100, 27, 19],
  [-33, -96, 22, 13],
  [17, -100, 22, 14],
  [40, -96, 26, 18],
  [75, -98, 33, 21],
  [108, -92, 26, 14],
] as const;
const VOLCANO = { x: -8, z: -98, rock: 0x8c9a92, glow: 0xe98a4e };

export function farLand(site: Site): void {
  const { kit, group, place, W, H } = site;
  const far = kit.group(group);
  // A wide picture shows little sky, so the mountains are lower there.
  far.scale.y = W > H ? 0.6 : 1;
  for (const [x, z, wide, high] of MOUNTAINS)
    ball(kit, far, 0x7fa38c, [x, 0, z], wide, high, 12, { far: true });
  const volcano = kit.group(far, VOLCANO.x, 0, VOLCANO.z);
  const slope = [
    [22, 0],
    [13, 6],
    [7, 12.5],
    [4.2, 17],
  ] as const;
  turned(kit, volcano, VOLCANO.rock, slope);
  const rim = [
    [5.2, 15.4],
    [4.3, 17.1],
    [3.4, 17.2],
    [2.4, 15.5],
  ] as const;
  turned(kit, volcano, VOLCANO.glow, rim);
  groves(site, kit.group(group), place.canal ? 0x5f8a5c : 0x6b9460);
  withoutShadows(far);
}

/** Round tree tops, close together, so that the hills don't look bare. */
function groves(site: Site, far: Site['group'], colour: number): void {
  const { kit } = site;
  const draw = seededRandom(29);
  const crown = new SphereGeometry(1, 8, 5);
  for (let i = 0; i < 15; i++) {
    const [gx, gz] = [(draw() - 0.5) * 110, valleyBackZ(site) - 6 - 34 * draw()];
    for (let k = 0; k < 4; k++) {
      const [x, z] = [gx + 5 * (draw() - 0.5), gz + 3 * (draw() - 0.5)];
      const size = 0.9 + 0.9 * draw();
      const shade = k % 2 ? colour : colour + 0x0a0c06;
      const tree = kit.mesh(far, shade, crown, x, valleyHeight(site, x, z) + 0.6 * size, z);
      tree.scale.set(size, 0.95 * size, size);
      tree.castShadow = false;
    }
  }
}
