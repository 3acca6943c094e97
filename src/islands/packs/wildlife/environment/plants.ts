// Low plants: ferns, mounds of moss, flowers, pots, and the sprouts and pebbles before the stage. Clouds, too.

import { type Group, type Mesh, Vector3 } from 'three';
import { markGround } from '../../../../activities/kits/markGround';
import { ball, type Point } from '../../../../world/kit/drawn';
import { SIDES, withoutShadows } from '../../../../world/kit/shapes';
import { dryBeside } from './brook';
import { flowerBeds } from './flowerBeds';
import type { Glade } from './place';

const { PI, abs, cos, round, sin } = Math;
const FAR = { far: true };
const UP = new Vector3(0, 1, 0);

/** Turns a leaf into the direction of its stalk. */
function grow(leaf: Mesh, tip: Point): void {
  leaf.quaternion.setFromUnitVectors(UP, new Vector3(...tip).normalize());
}

export function fern({ root, kit }: Glade, [x, y, z]: Point, size: number, turn = 0): Group {
  const plant = kit.c.group(root, x, y, z);
  plant.name = 'rooted-fern';
  for (let k = 0; k < 5; k++) {
    const angle = turn + 1.256 * k;
    const [away, up] = [0.45 * size, 0.2 + 0.4 * size];
    const at: Point = [away * sin(angle), up, away * cos(angle)];
    const frond = kit.leaf(plant, ...at, k % 2 ? 0x427847 : 0x668b49, 0.7 * size);
    frond.rotation.set(-0.55, angle, 0, 'YXZ');
    kit.stalk(plant, 0x64834c, at);
  }
  return plant;
}

export function mound({ root, kit }: Glade, [x, y, z]: Point, [rx, ry, rz]: Point, colour = 0x5f8348): void {
  withoutShadows(markGround(ball(kit.c, root, colour, [x, y, z], rx, ry, rz, FAR)));
}

/** Mounds and ferns that surround every place. */
export function undergrowth(glade: Glade): void {
  const { level, place } = glade;
  for (const side of SIDES)
    for (let s = 0; s < 4; s++) {
      const [x, z] = [side * (4.8 + 1.3 * (s % 2)), 3.5 - 3.1 * s];
      mound(glade, [x, level - 0.06, z], [s % 2 ? 1.45 : 1.1, 0.3, 0.95], s % 2 ? 0x587d45 : 0x678a4c);
      fern(glade, [x, level + 0.18, z], 1.1 + 0.13 * s, s + side);
    }
  for (let t = 0; t < 6; t++) {
    const x = 4 * (t - 2.5);
    // The river flows here.
    if (place.river && abs(x) < 9) continue;
    mound(glade, [x, level - 0.1, -15 - 3 * (t % 2)], [3, 1.1, 2.4], t % 2 ? 0x577d52 : 0x64894f);
  }
}

export function placePlant(glade: Glade, x: number, z: number, size: number, flowering = false): Group {
  const { root, kit, level } = glade;
  const plant = kit.c.group(root, x, level, z);
  plant.name = 'rooted-place-plant';
  for (let k = 0; k < 4; k++) {
    const angle = (k * PI) / 2 + 0.6;
    const [outX, outZ] = [cos(angle), sin(angle)];
    const tip: Point = [0.3 * size * outX, 0.42 * size, 0.3 * size * outZ];
    kit.stalk(plant, 0x58774b, tip);
    const leaf = ball(
      kit.c,
      plant,
      k % 2 ? 0x477b4d : 0x70924b,
      tip,
      0.12 * size,
      0.34 * size,
      0.075 * size,
      FAR,
    );
    grow(leaf, tip);
  }
  if (flowering) {
    const { root: flower } = kit.flower(abs(round(x + z)) % 3);
    flower.scale.setScalar(0.9 * size);
    withoutShadows(flower);
    plant.add(flower);
  }
  return plant;
}

export function flowerPot({ root, kit }: Glade, [x, y, z]: Point, index: number, scale: number): Group {
  const pot = kit.bowl(index % 2 ? 0x9e7450 : 0xac825c);
  kit.c.cylinder(pot, 0x67553b, 0, 0.24, 0, 0.31, 0.31, 0.04);
  const { root: flower } = kit.flower(index % 3);
  flower.position.y = 0.25;
  pot.add(withoutShadows(flower));
  pot.position.set(x, y, z);
  pot.scale.setScalar(scale);
  root.add(pot);
  return pot;
}

function sprout({ kit, level }: Glade, parent: Group, x: number, z: number, size: number): void {
  const plant = kit.c.group(parent, x, level, z);
  plant.name = 'rooted-foreground-sprout';
  for (let k = 0; k < 3; k++) {
    const angle = 2.1 * k + x;
    const [outX, outZ] = [cos(angle), sin(angle)];
    const tip: Point = [0.2 * size * outX, 0.4 * size, 0.2 * size * outZ];
    kit.stalk(plant, 0x5f8247, tip, 0.02);
    const colour = k % 2 ? 0x79a04e : 0x55874a;
    const leaf = ball(kit.c, plant, colour, tip, 0.1 * size, 0.32 * size, 0.055 * size, FAR);
    grow(leaf, tip);
  }
}

/** Sprouts and pebbles between the stage and the child. */
export function nearGroundDetail(glade: Glade): void {
  const { root, kit, place, level, brook } = glade;
  const near = kit.c.group(root);
  near.name = 'near-ground-detail';
  if (!place.front) {
    for (const side of SIDES)
      for (let k = 0; k < 3; k++)
        sprout(glade, near, side * (4.45 + 0.12 * k), 5.8 + 0.95 * k, 0.7 + 0.15 * k);
    return;
  }
  const row = place.front;
  if (place.flowerBeds) flowerBeds(glade, row);
  const isDry = dryBeside(brook);
  for (const [x, z, size] of [
    [-1.9, row, 0.95],
    [1.95, row + 0.65, 0.7],
    [-2.75, row + 1.8, 0.65],
  ])
    if (isDry(x, z)) sprout(glade, near, x, z, size);
  const pebble = (x: number, z: number, size: number, colour: number) =>
    isDry(x, z) && ball(kit.c, near, colour, [x, level + 0.055, z], size, 0.075, 0.63 * size);
  for (const side of SIDES)
    for (let k = 0; k < 3; k++) {
      const colour = k % 2 ? 0xb6ab8a : 0x9fa08a;
      pebble(side * (1.35 + 0.27 * k), row + 0.75 + 0.42 * k, 0.13 + 0.05 * k, colour);
    }
  for (let k = 0; k < 4; k++)
    pebble(0.35 * sin(1.7 * k), row - 1.7 + 0.88 * k, k % 2 ? 0.31 : 0.24, k % 2 ? 0xc2b590 : 0xaca88c);
}

/** Plants at the sides of the stage. */
export function sidePlants(glade: Glade): void {
  for (const side of SIDES)
    for (let t = 0; t < 3; t++) {
      const size = t === 1 ? 0.95 : 0.65;
      placePlant(glade, side * (4.7 + 0.45 * t), 5.7 - 5.2 * t, size, t !== 1);
    }
}

export function clouds({ root, kit }: Glade): void {
  for (const [x, y, z, size] of [
    [-20, 14, -46, 2.5],
    [17, 18, -58, 3.2],
    [3, 21, -75, 4],
  ]) {
    const cloud = kit.c.group(root, x, y, z);
    cloud.name = 'distant-cloud';
    for (let puff = 0; puff < 4; puff++) {
      const swell = puff === 1 || puff === 2 ? 1 : 0.72;
      const at: Point = [0.75 * size * (puff - 1.5), size * (swell - 0.72), 0];
      ball(kit.c, cloud, 0xe9f4e8, at, size * swell, 0.4 * size * swell, 0.55 * size, FAR);
    }
    withoutShadows(cloud);
  }
}
