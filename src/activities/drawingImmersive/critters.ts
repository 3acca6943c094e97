// Which animals visit this game, and where, and the small life around. They sit on parts of the scenery: if you move
// one there, move its place here, too.

import type { ActivityStage } from '../ActivityStage';
import { AmbientSet } from '../critters/ambience';
import type { CritterSpot } from '../critters/kinds';
import { BirdFlock } from '../critters/life/birds';
import { ButterflyGroup } from '../critters/life/butterflies';
import { FloatingMotes } from '../critters/life/motes';
import { at, ladybird, moved } from '../critters/makeSpots';
import { steps } from '../guests/steps';
import { drawingLayout, EASEL_LEAN } from './layout';

/** The upper edge of the easel's board, from the board's middle. */
const EASEL_TOP = { height: 3.02, forward: 0.2 };

export function drawingCritterSpots(stage: ActivityStage): CritterSpot[] {
  const { wide, easel } = drawingLayout(stage.W, stage.H);
  const [up, forward] = [EASEL_TOP.height * easel.scale, EASEL_TOP.forward * easel.scale];
  const easelTop = at(
    easel.x,
    easel.y + up * Math.cos(EASEL_LEAN) + forward * Math.sin(EASEL_LEAN),
    forward * Math.cos(EASEL_LEAN) - up * Math.sin(EASEL_LEAN),
  );
  const beam = [-2.6, -0.55, 0.55, 2.6].map(x => {
    const side = x < 0 ? -1 : 1;
    return ladybird(at(x, 13.65, -4.42), at(x + 5 * side, 15.5, -3.6), at(x - 5 * side, 16, -3.8), 0.8);
  });
  const plant = at(wide ? -7.6 : -5.5, 3.35, -1.1);
  const sill = at(-3.3, 4.55, -4.25);
  const pad = wide ? at(2.2, 3.21, 2) : at(-4.7, 3.21, 7.4);
  // All over the free parts of the wall, beside and above the window.
  const wall = steps(-13, 13, 1)
    .flatMap(x => steps(3, 14, 0.6).map(y => at(x, y, -4.69)))
    .filter(({ x, y }) => x < -7.5 || x > -1.5 || y > 12.5);
  return [
    ladybird(easelTop, moved(easelTop, 5, 4, 4), moved(easelTop, -5, 5, 5)),
    ...beam,
    ladybird(plant, at(plant.x - 3, 7.5, 2), at(plant.x - 4, 8.5, -2.5)),
    ladybird(sill, moved(sill, -3, 4, 4), moved(sill, 3, 5, 5)),
    ladybird(pad, moved(pad, -4, 4, 4), moved(pad, 4, 5, 5)),
    ...wall.map(perch => ({
      ...ladybird(perch, at(perch.x + 3, perch.y + 1.5, 1), at(perch.x - 4, perch.y + 1, -4.34), 0.4, 0.7),
      wall: true,
    })),
  ];
}

export function drawingAmbience(stage: ActivityStage): AmbientSet {
  const set = new AmbientSet();
  set.add(new FloatingMotes(stage, at(-1, 9, -1), at(4, 3, 2), 14, 0xfff5d8, 0.035, 0.75));
  set.add(
    new BirdFlock(stage, at(-26, 10.5, -19), at(18, 11.5, -19), {
      count: 2,
      scale: 0.7,
      duration: 12,
      first: 5,
    }),
  );
  set.add(new ButterflyGroup(stage, at(-4.5, 7.8, -6.6), at(1.4, 1.2, 0.75), [0xf3b6c9]));
  return set;
}
