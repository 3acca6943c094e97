// What lies on the deck before the cannon, where tall screens show it: a treasure map and a spyglass.

import { BoxGeometry, type Group } from 'three';
import { addGroup } from '../../world/kit/addParts';
import { ball, type Point, plank, rodBetween, taperedRod } from '../../world/kit/drawn';
import { SIDES, withoutShadows } from '../../world/kit/shapes';
import type { ActivityStage } from '../ActivityStage';
import { SHIP } from './colors';

const DECK = 0.45;
const SEA = 0x8fcfd0;
const ISLAND = 0x9fc777;
const MARK = 0xe0604f;
const TRAIL = [
  [-0.5, 0.24],
  [-0.36, 0.1],
  [-0.2, 0.02],
  [-0.03, 0.05],
  [0.12, 0.02],
] as const;

export function makeTreasureMap(stage: ActivityStage, ship: Group): Group {
  const map = stage.worldGroup(-0.22, DECK, 6.3);
  map.rotation.y = 0.22;
  ship.add(map);
  plank(stage, map, SHIP.cream, [0, 0.01, 0], [1.7, 0.02, 1.1], 0.01);
  plank(stage, map, SEA, [0, 0.02, 0], [1.46, 0.02, 0.92], 0.01);
  ball(stage, map, ISLAND, [0.28, 0.03, -0.05], 0.36, 0.03, 0.27);
  ball(stage, map, ISLAND, [-0.52, 0.03, 0.25], 0.15, 0.025, 0.12);
  for (const [x, z] of TRAIL)
    ball(stage, map, SHIP.darkWood, [x, 0.06, z], 0.028, 0.012, 0.028, { far: true });
  for (const side of SIDES) {
    const stroke = stage.mesh(map, MARK, new BoxGeometry(0.26, 0.02, 0.06), 0.32, 0.07, -0.06);
    stroke.rotation.y = (side * Math.PI) / 4;
    taperedRod(stage, map, SHIP.cream, [0.86 * side, 0.06, -0.56], [0.86 * side, 0.06, 0.56], 0.06);
  }
  return withoutShadows(map);
}

export function makeSpyglass(stage: ActivityStage, ship: Group): Group {
  const spyglass = addGroup(ship, -0.98, DECK + 0.13, 7.65);
  spyglass.rotation.y = 0.95;
  const at = (part: number): Point => [0.95 * (part - 0.5), 0, 0.3 * (0.5 - part)];
  rodBetween(stage, spyglass, SHIP.iron, at(0.03), at(0.45), 0.09);
  rodBetween(stage, spyglass, SHIP.darkWood, at(0.4), at(0.92), 0.13);
  for (const part of [0, 0.42, 0.88]) {
    rodBetween(stage, spyglass, SHIP.brass, at(part), at(part + 0.07), part ? 0.16 : 0.12);
  }
  return spyglass;
}
