// What stands still round the beds: the lawn with its hills, path, hedge and fence, the cottage under the trees, and
// the flower borders. Its colours are quieter than those of what the child can touch.

import {
  CatmullRomCurve3,
  Color,
  CylinderGeometry,
  type Group,
  type Object3D,
  PlaneGeometry,
  Vector3,
} from 'three';
import { addGroup } from '../../world/kit/addParts';
import { ball, type Point, plank, turned } from '../../world/kit/drawn';
import { SIDES, TAU, withoutShadows } from '../../world/kit/shapes';
import type { ActivityStage } from '../ActivityStage';
import { flower, GREENS, leafShape } from '../kits/flowers';
import { fruitTree } from '../kits/fruitTree';
import { mergeStaticMeshes, paintedMaterial } from '../kits/mergeScenery';
import { cottage } from './cottage';
import { borderFlower, type FlowerBorder, flowerBorders, type GardenLayout } from './layout';
import { pond } from './pond';
import type { FlowerKind } from './rules';

const { cos, sin, PI } = Math;
const QUIET = 0xf6f8f3;
/** Small things behind this z throw no shadow, since nobody would miss it. */
const FAR = -6;
const LAWN = { size: 180, stripe: 1.8, shades: [0x88b16c, 0x8fb772] };
const HILLS = [0x8fbb7c, 0x7fae74, 0x9ac587];
const HEDGE = [0x5f9c5c, 0x6ba765, 0x77b06c];
const STONES = [0xd8cfba, 0xcbc2ae, 0xe0d8c4, 0xc6bda8];
const SOIL = 0x8a5d42;
const FENCE = { z: -10.8, half: 10, post: 0xfdf6e6, rail: 0xf8eed8 };

export function scenery(stage: ActivityStage, layout: GardenLayout): Group {
  const { spread, landscape } = layout;
  const garden = stage.worldGroup();
  const far = addGroup(garden);
  lawn(stage, far);
  hills(stage, far);
  hedge(stage, far);
  fruitTree(stage, far, -11.5, -16, 1.5);
  fruitTree(stage, far, 11, -17, 1.5);
  withoutShadows(far);
  path(stage, garden, layout);
  fence(stage, garden, layout);
  cottage(stage, garden, 2.7 * spread, -12.3);
  fruitTree(stage, garden, -3.6 * spread, -9.2);
  fruitTree(stage, garden, 6.2 * spread, -8.5, 1.2);
  for (const border of flowerBorders(spread)) {
    const flowers = flowerBorder(stage, garden, border);
    if (border.z < FAR) withoutShadows(flowers);
  }
  for (const side of SIDES) {
    leafyPlant(stage, garden, side * (landscape ? 7.1 : 4.3), 2.1);
    flowerPot(stage, garden, side * 3.65 * spread, -6.5);
  }
  pond(stage, garden, layout.pond);
  const quiet = paintedMaterial(stage).clone();
  quiet.color = new Color(QUIET);
  mergeStaticMeshes(stage, garden, [], quiet);
  return garden;
}

/** A lawn with mown stripes that lead the eye to the cottage. */
function lawn(stage: ActivityStage, parent: Object3D): void {
  const { size, stripe, shades } = LAWN;
  const count = Math.round(size / stripe);
  for (let index = 0; index < count; index++) {
    const ground = new PlaneGeometry(stripe, size).rotateX(-PI / 2);
    stage.mesh(parent, shades[index % 2], ground, (index - (count - 1) / 2) * stripe);
  }
}

function hills(stage: ActivityStage, parent: Object3D): void {
  const places = [
    [-27, -37, 15, 4],
    [-6, -44, 17, 3.6],
    [12, -37, 13, 3.2],
    [33, -44, 17, 4.6],
    [-48, -44, 16, 4.8],
  ];
  places.forEach(([x, z, width, height], index) => {
    ball(stage, parent, HILLS[index % 3], [x, -0.4, z], width, height, 6);
  });
}

function path(stage: ActivityStage, parent: Object3D, { path: points }: GardenLayout): void {
  const curve = new CatmullRomCurve3(points.map(([x, z]) => new Vector3(x, 0, z)));
  curve.getSpacedPoints(11).forEach(({ x, z }, index) => {
    const size = 0.4 + 0.05 * sin(3 * index);
    const stone = stage.cylinder(parent, STONES[index % 4], x, 0.02, z, 0.94, 1, 0.06);
    stone.scale.set(size * 1.2, 1, size * 0.85);
    stone.rotation.y = 0.35 * sin(2.3 * index);
  });
}

function hedge(stage: ActivityStage, parent: Object3D): void {
  for (let bush = 0; bush < 10; bush++) {
    const x = (bush - 4.5) * 3.4;
    const z = -17 + sin(2 * bush);
    const size = 1 + 0.12 * sin(5 * bush);
    const parts = [
      [-0.95, 0.75, 0.2, 1],
      [0, 1.1, 0, 1.25],
      [1, 0.8, 0.15, 1.05],
    ];
    parts.forEach(([dx, height, dz, radius], part) => {
      const at: Point = [x + dx * size, height * size, z + dz];
      const colour = HEDGE[(bush + part) % 3];
      ball(stage, parent, colour, at, radius * size, radius * size * 0.95, radius * size, { far: true });
    });
  }
}

/** A fence with a gap where the path leads to the cottage's door. */
function fence(stage: ActivityStage, parent: Object3D, { spread }: GardenLayout): void {
  const { z, half, post, rail } = FENCE;
  const door = 2.7 * spread;
  const gate = [door - 0.64, door + 0.64];
  for (let place = -half; place <= half; place++) {
    const x = place === Math.floor(door) ? gate[0] : place === Math.ceil(door) ? gate[1] : place;
    plank(stage, parent, post, [x, 0.5, z], [0.2, 1, 0.14]);
    ball(stage, parent, rail, [x, 1.05, z], 0.13, 0.11, 0.13, { far: true });
  }
  for (const [from, to] of [
    [-half, gate[0]],
    [gate[1], half],
  ]) {
    for (const height of [0.36, 0.74]) {
      plank(stage, parent, rail, [(from + to) / 2, height, z - 0.03], [to - from, 0.13, 0.07], 0.02);
    }
  }
}

function flowerBorder(stage: ActivityStage, garden: Object3D, border: FlowerBorder): Group {
  const { x, z, rx, rz, flowers } = border;
  const parent = addGroup(garden);
  const soil = stage.mesh(parent, SOIL, new CylinderGeometry(0.97, 1, 0.08, 48), x, 0.01, z);
  soil.scale.set(rx, 1, rz);
  for (let index = 0; index < flowers; index++) {
    const { x: fx, z: fz, stem, scale } = borderFlower(border, index);
    const plant = addGroup(parent, fx, 0.01, fz);
    plant.scale.setScalar(scale);
    plant.rotation.y = 0.25 * sin(4 * index);
    flower(stage, plant, (index % 3) as FlowerKind, stem, 1, { far: true });
  }
  for (let stone = 0; stone < 4; stone++) {
    const angle = (stone * TAU) / 4 + 0.7;
    const size = 0.15 + 0.03 * (stone % 2);
    const at: Point = [x + rx * cos(angle), 0.05, z + rz * sin(angle)];
    ball(stage, parent, STONES[stone], at, size * 1.3, size * 0.8, size);
  }
  return parent;
}

function leafyPlant(stage: ActivityStage, parent: Object3D, x: number, z: number): void {
  for (let index = 0; index < 9; index++) {
    const holder = addGroup(parent, x, 0, z);
    holder.rotation.y = (index * TAU) / 9;
    const inner = index % 3 === 0;
    const leaf = leafShape(stage, holder, inner ? GREENS.young : GREENS.leaf, inner ? 1.3 : 1.05, 0.22, {
      thickness: 0.06,
    });
    leaf.rotation.x = inner ? 0.25 : 0.75;
  }
}

function flowerPot(stage: ActivityStage, parent: Object3D, x: number, z: number): void {
  const pot = addGroup(parent, x, 0, z);
  turned(stage, pot, 0xd98e6c, [
    [0, 0],
    [0.3, 0],
    [0.4, 0.5],
    [0.46, 0.5],
    [0.46, 0.62],
    [0.38, 0.62],
    [0.36, 0.55],
    [0, 0.55],
  ]);
  ball(stage, pot, SOIL, [0, 0.55, 0], 0.37, 0.05, 0.37);
  for (const kind of [0, 1, 2] as const) {
    const plant = addGroup(pot, (kind - 1) * 0.2, 0.55, kind === 1 ? -0.1 : 0.08);
    plant.rotation.z = (1 - kind) * 0.28;
    plant.scale.setScalar(0.72);
    flower(stage, plant, kind, kind === 1 ? 0.75 : 0.55, 1, { far: true });
  }
}
