// The tray with the pyramid of cannonballs.

import type { Group, Mesh } from 'three';
import { plank } from '../../world/kit/drawn';
import { SIDES } from '../../world/kit/shapes';
import type { ActivityStage } from '../ActivityStage';
import { SHIP } from './colors';
import { ammoPyramid, RACK_TOP } from './rules';

interface AmmoRack {
  root: Group;
  /** In the order in which they are fired. */
  balls: Mesh[];
}

export function makeAmmoRack(stage: ActivityStage, ship: Group, x: number): AmmoRack {
  const rack = stage.worldGroup(x, 0, 0);
  ship.add(rack);
  const side = 1.22;
  plank(stage, rack, SHIP.darkWood, [0, RACK_TOP - 0.02, 0], [side, 0.04, side], 0.01);
  for (const end of SIDES) {
    plank(stage, rack, SHIP.wood, [0, RACK_TOP + 0.03, (end * side) / 2], [side + 0.1, 0.14, 0.1]);
    plank(stage, rack, SHIP.wood, [(end * side) / 2, RACK_TOP + 0.03, 0], [0.1, 0.14, side]);
  }
  const balls = ammoPyramid().map(({ id, x: left, y, z, radius }) => {
    const ball = stage.sphere(rack, SHIP.ball, left, y, z, radius);
    ball.name = `pirate-ammo-${id}`;
    return ball;
  });
  return { root: rack, balls };
}
