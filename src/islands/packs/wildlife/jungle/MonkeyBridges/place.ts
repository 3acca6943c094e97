// A deep ravine between grassy banks, with a brook that falls over its far wall into a pool.

import { BoxGeometry, BufferAttribute, type Mesh, type Object3D, SphereGeometry } from 'three';
import { steps } from '../../../../../activities/guests/steps';
import { markGround } from '../../../../../activities/kits/markGround';
import { addMesh } from '../../../../../world/kit/addParts';
import { ball, type Point, tubeAlong } from '../../../../../world/kit/drawn';
import { SIDES, withoutShadows } from '../../../../../world/kit/shapes';
import { bankColour } from '../../environment/ground';
import type { JungleKit } from '../../environment/JungleKit';
import { groundUnderLeaves } from '../../environment/leafLight';
import { type Glade, type JunglePlace, RIGHT } from '../../environment/place';
import { headland, headlandEdge } from './headland';

const { abs, max, sin, sqrt } = Math;

/** The opening in the ground. */
const RAVINE = { halfWidth: 3.4, far: -6, near: 3.4 };
const BANK = { thick: 5, width: 260, far: -166, near: 156.6 };
/** The number of a box's lower face. */
const BOTTOM = 3;
const ROCKS = [0x7b8665, 0x6b7957, 0x8b9277];
/** The waterfall. Its pool lies high enough to be seen over the near edge. */
const FALL = { x: -2.2, seconds: 1.1, pool: -3 };

const BANK_TOP = -0.04;
/** Plants beyond the ravine, where the camera looks down on the land. */
const BEYOND = [
  [-5.6, -12.5, 1.3],
  [4.6, -11.6, 1.1],
  [8.4, -13.5, 1.5],
] as const;

export const place: JunglePlace = {
  name: 'bridges',
  views: { wide: [0.7, 6.2, 14], tall: [0.7, 9, 21], target: [0, 0, -1] },
  near: [0.61, 0],
  hazy: true,
  ground: -5,
  land: BANK_TOP,
  front: 9.5,
  flowerBeds: true,
  bushes: BEYOND,
  frame: { parrot: { wide: [0.075, 0.42, 0.19], tall: [0.12, 0.27, 0.2] }, butterfly: RIGHT },
  butterflies: [
    [-3.6, 6.5],
    [3.8, 7.6],
  ],
  build: ravine,
  visitors: ['chameleon', 'crab'],
  spots(find) {
    for (const x of [-0.94, 0.94]) find.column(x, -4, 0.5, 1.4, 0.12, 0.8);
    find.crabs(steps(-4, 4, 0.8), [-8.2, -7.4, -6.6, 4, 4.8, 5.6, 6.4, 7.2], [1, 0, 0], 0.8);
  },
};

function ravine(glade: Glade): void {
  banks(glade);
  headland(glade, 1);
  headland(glade, -1, FALL.x);
  walls(glade);
  brook(glade);
}

function banks({ root }: Glade): void {
  const { halfWidth, far, near } = RAVINE;
  const material = groundUnderLeaves();
  const bank = (name: string, [left, right]: readonly number[], [back, front]: readonly number[]) => {
    const [width, length] = [right - left, front - back];
    const cells = (size: number) => Math.min(30, Math.ceil(size / 1.5));
    const block = new BoxGeometry(width, BANK.thick, length, cells(width), BANK.thick, cells(length));
    block.translate((left + right) / 2, BANK_TOP - BANK.thick / 2, (back + front) / 2);
    const { position, normal } = block.attributes;
    const colours = new Float32Array(position.count * 3);
    for (let i = 0; i < position.count; i++) {
      const [x, y, z] = [position.getX(i), position.getY(i), position.getZ(i)];
      const depth = normal.getY(i) > 0.5 ? 0 : BANK_TOP - y + 0.5;
      bankColour(x, z, depth).toArray(colours, 3 * i);
    }
    block.setAttribute('color', new BufferAttribute(colours, 3));
    withoutBottom(block);
    const mesh = markGround(addMesh(root, block, material));
    mesh.name = name;
    mesh.castShadow = false;
  };
  const wide = [-BANK.width / 2, BANK.width / 2];
  bank('far-rooted-bank', wide, [BANK.far, far]);
  bank('front-rooted-bank', wide, [near, BANK.near]);
  bank('side-rooted-bank', [wide[0], -halfWidth], [far, near]);
  bank('side-rooted-bank', [halfWidth, wide[1]], [far, near]);
}

function withoutBottom(block: BoxGeometry): void {
  const { start, count } = block.groups[BOTTOM];
  const corners = [...block.index!.array];
  corners.splice(start, count);
  block.setIndex(corners);
}

/** A pillar of rock with a round top. */
function pillar({ kit, root }: Glade, colour: number, at: Point, [rx, ry, rz]: Point): Mesh {
  const shape = new SphereGeometry(1, 14, 10);
  const { position } = shape.attributes;
  for (let i = 0; i < position.count; i++) {
    const y = position.getY(i);
    position.setY(i, Math.sign(y) * abs(y) ** 0.5);
    const stout = 1 + 0.35 * (1 - abs(y)) * y * y;
    position.setX(i, position.getX(i) * stout);
    position.setZ(i, position.getZ(i) * stout);
  }
  shape.computeVertexNormals();
  const rock = kit.c.mesh(root, colour, shape, ...at);
  rock.scale.set(rx, ry, rz);
  return rock;
}

function walls(glade: Glade): void {
  const { root, kit } = glade;
  const { c } = kit;
  for (const side of SIDES)
    for (let k = 0; k < 9; k++) {
      const z = 9 - 3.2 * k;
      if (z > RAVINE.near || z < RAVINE.far) continue;
      const x = 7.9 - 4.5 * sqrt(max(0, 1 - ((z + 9) / 34) ** 2)) + 0.12;
      const face = pillar(glade, ROCKS[k % 2], [side * x, -2.55, z], [0.9 + 0.08 * (k % 4), 2.6, 1.95]);
      face.name = 'rounded-ravine-face';
    }
  for (let k = 0; k < 7; k++) {
    const x = 1.05 * (k - 3);
    const edge = headlandEdge(x);
    if (abs(x - FALL.x) < 0.6) continue;
    const height = 0.7 + 0.35 * abs(sin(2 * k));
    ball(c, root, ROCKS[k % 3], [x, FALL.pool + 0.1, edge], 0.62, height, 0.5);
    vine(root, kit, x + 0.3, edge, 0.8 + 0.5 * abs(sin(3 * k)));
  }
}

/** A vine that hangs over the edge of the ravine. */
function vine(root: Object3D, kit: JungleKit, x: number, z: number, length: number): void {
  const way: Point[] = [
    [x, 0, z - 0.3],
    [x, 0.02, z + 0.05],
    [x + 0.08, -0.5 * length, z + 0.12],
    [x, -length, z + 0.1],
  ];
  tubeAlong(kit.c, root, 0x4d7f3f, way, 0.035, 8, 5);
  for (let k = 0; k < 6; k++) {
    const side = k % 2 ? 1 : -1;
    const at: Point = [x + 0.1 * side, -0.1 - (k * length) / 6, z + 0.16];
    ball(kit.c, root, k % 2 ? 0x68a04a : 0x7fb556, at, 0.09, 0.15, 0.04, { far: true }).rotation.z =
      0.6 * side;
  }
}

function brook({ root, kit, motions, apart }: Glade): void {
  const { c } = kit;
  const { x, seconds, pool } = FALL;
  const edge = headlandEdge(x);
  const depth = BANK_TOP - pool;
  const still = [
    kit.plank(root, 0x6baeb4, [x, BANK_TOP, edge - 4.9], [0.9, 0.04, 10], 0.02),
    kit.plank(root, 0x8fd0d3, [x, BANK_TOP - depth / 2, edge + 0.22], [0.86, depth, 0.1], 0.05),
    kit.plank(root, 0x8fd0d3, [x, -0.03, edge + 0.05], [0.88, 0.1, 0.45], 0.05),
    kit.plank(root, 0x2a8191, [0, pool, -1.3], [7.4, 0.04, 9.4], 0.02),
  ];
  for (const water of still) withoutShadows(water);
  for (const side of SIDES)
    for (let k = 0; k < 6; k++) {
      const size = 0.17 + 0.05 * ((k + side + 1) % 3);
      const at: Point = [x + side * (0.55 + 0.05 * sin(3 * k)), 0, edge - 0.5 - 1.5 * k];
      ball(c, root, ROCKS[k % 3], at, size, 0.7 * size, size);
    }
  const drops = Array.from({ length: 8 }, (_, k) =>
    withoutShadows(ball(c, root, 0xe3f6f4, [x + 0.2 * ((k % 4) - 1.5), 0, edge + 0.3], 0.04, 0.2, 0.03)),
  );
  apart.push(...drops);
  motions.push(age => {
    drops.forEach((drop, k) => {
      drop.position.y = -0.1 - (depth - 0.1) * ((age / seconds + k / drops.length) % 1);
    });
  });
}
