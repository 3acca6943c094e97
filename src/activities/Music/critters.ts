// Which animals visit this game, and where, and the small life around. They sit on parts of the scenery: if you move
// one there, move its place here, too.

import { CatmullRomCurve3, Vector3 } from 'three';
import type { Point } from '../../world/kit/drawn';
import type { ActivityStage } from '../ActivityStage';
import { AmbientSet } from '../critters/ambience';
import type { CritterSpot } from '../critters/kinds';
import { BirdFlock } from '../critters/life/birds';
import { ButterflyGroup } from '../critters/life/butterflies';
import { FloatingMotes } from '../critters/life/motes';
import { at, ladybird, moved, WAYS } from '../critters/makeSpots';
import type { OwlSpot } from '../critters/owl';

/** The music scene's vine, in a group that stands at VINE_Z. */
export const VINE_POINTS: readonly Point[] = [
  [-9, 9, 0],
  [-5, 7, 1.3],
  [0, 7.6, 0],
  [5, 7, 1],
  [9, 9, 0],
];

export const VINE_Z = -5.9;

const VINE_SAMPLES = 400;

/** The point of the vine whose x lies nearest. */
export function vinePoint(x: number): Vector3 {
  const samples = new CatmullRomCurve3(VINE_POINTS.map(point => new Vector3(...point))).getPoints(
    VINE_SAMPLES,
  );
  const nearest = samples.reduce((best, point) =>
    Math.abs(point.x - x) < Math.abs(best.x - x) ? point : best,
  );
  return nearest.setZ(nearest.z + VINE_Z);
}

export function musicCritterSpots(): CritterSpot[] {
  const onVine = [-6.6, 4.4, 6.6].map((x): OwlSpot => {
    const perch = vinePoint(x);
    perch.y += 0.04;
    const from = at(17 * Math.sign(x), perch.y + 1.5, perch.z + 7);
    return { kind: 'owl', perch, from, away: moved(from, 0, 1, 2), scale: 1.25, lift: 1.2 };
  });
  const onBench = [-2, 2].map(
    (x): OwlSpot => ({
      kind: 'owl',
      perch: at(x, 1.175, 11.35),
      from: at(8 * x, 6, 16),
      away: at(-8 * x, 7, 17),
      scale: 0.85,
      lift: 1.5,
    }),
  );
  /** Beside the mushrooms: wide phones show neither vine nor bench. */
  const onLogs = WAYS.map(
    (side): OwlSpot => ({
      kind: 'owl',
      perch: at(8.75 * side, 1.29, 5.6),
      from: at(16 * side, 5, 9),
      away: at(15 * side, 6, 10),
      scale: 0.75,
      lift: 1.5,
    }),
  );
  const bench = [-2.3, -1.6, -0.4, 0.9, 2.3].map(x =>
    ladybird(at(x, 1.175, 11.3), at(x - 4, 4, 15), at(x + 4, 5, 15.5)),
  );
  const lid = [-5.2, 5.2].map(x => ladybird(at(x, 4.41, 5.3), at(2.4 * x, 8, 9), at(2.6 * x, 9, 10)));
  const caps = [
    [-1, 0],
    [1, 0],
    [1, 2],
  ].map(([side, cap]) =>
    ladybird(at(7.6 * side + 0.65 * (cap - 1), 1.77, 5.6), at(11 * side, 5, 9), at(4 * side, 6, 10), 1, 0.75),
  );
  return [...onVine, ...onBench, ...onLogs, ...bench, ...lid, ...caps];
}

export function musicAmbience(stage: ActivityStage): AmbientSet {
  const set = new AmbientSet();
  set.add(new BirdFlock(stage, at(-40, 21, -26), at(40, 22, -26), { scale: 1.1, duration: 15, first: 7 }));
  set.add(new ButterflyGroup(stage, at(0, 2.2, 11.2), at(5, 0.6, 0.55), [0xf7a7b7, 0xffd77a], 1.4));
  set.add(new FloatingMotes(stage, at(0, 6.4, -2.2), at(5.5, 1.8, 1.2), 12, 0xfff1b8, 0.05, 0.7));
  return set;
}
