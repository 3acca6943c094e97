import { expect, it } from 'vitest';
import {
  allTreasures,
  ammoLeft,
  ammoPyramid,
  hitBoat,
  isRoundOver,
  newVoyage,
  pirateHelpMove,
  treasureCount,
} from '../../src/activities/pirateImmersiveScene/rules';

it('piles fourteen balls that go from the top, each row from left to right', () => {
  const balls = ammoPyramid();
  expect(balls.map(({ layer }) => layer).join('')).toBe('21111000000000');
  expect(balls.map(({ id }) => id)).toEqual([...balls.keys()]);
  expect(balls[0]).toMatchObject({ x: 0, z: 0, y: expect.closeTo(1.169, 3) });
  expect(balls[1].y).toBeCloseTo(0.915, 3);
  expect(balls[5]).toMatchObject({
    x: expect.closeTo(-0.36),
    y: expect.closeTo(0.66),
    z: expect.closeTo(0.36),
  });
  expect([0, 13, 14, 20, -3, 2.7].map(ammoLeft)).toEqual([14, 1, 0, 0, 14, 12]);
});

it('ends a voyage with the last ball or the fifth treasure, once nothing flies', () => {
  expect([
    isRoundOver(13, false, false),
    isRoundOver(14, false, false),
    isRoundOver(14, true, false),
    isRoundOver(14, false, true),
    isRoundOver(5, false, false, true),
    isRoundOver(5, false, true, true),
  ]).toEqual([false, true, false, false, true, false]);
});

it('counts a boat once, and helps to the first one in sight that still has its treasure', () => {
  let voyage = hitBoat(newVoyage(), 0, 4);
  voyage = hitBoat(voyage, 0, 6);
  expect(treasureCount(voyage)).toBe(1);
  expect(voyage).toMatchObject({ hits: 2, downPasses: [6, -1, -1, -1, -1] });
  const all = [true, true, true, true, true];
  expect(pirateHelpMove(voyage, all)).toEqual({ from: 'pirate-target-1' });
  expect(pirateHelpMove(voyage, [true, false, false, true, false])).toEqual({ from: 'pirate-target-3' });
  expect(pirateHelpMove(voyage, [true, false, false, false, false])).toBeNull();
  for (const boat of [1, 2, 3, 4]) voyage = hitBoat(voyage, boat, 1);
  expect(allTreasures(voyage)).toBe(true);
  expect(pirateHelpMove({ ...voyage, over: true }, all)).toEqual({ from: 'pirate-replay' });
});
