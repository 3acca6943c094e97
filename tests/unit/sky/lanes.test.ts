import { expect, it } from 'vitest';
import { laneRoutePose } from '../../../src/islands/packs/sky/games/SweetExpress/lanes';

it('leads three lanes from one start to three ends', () => {
  const ends = [0, 1, 2].map(lane => laneRoutePose(lane, 1).position.toArray());
  expect(ends).toEqual([
    [-4, 0, -5.5],
    [0, 0, -5.5],
    [4, 0, -5.5],
  ]);
  for (const t of [0, 0.4, 1]) expect(laneRoutePose(1, t).heading).toBeCloseTo(Math.PI / 2, 6);
  expect(laneRoutePose(2, 1 / 3).position.z).toBeCloseTo(0, 6);
});
