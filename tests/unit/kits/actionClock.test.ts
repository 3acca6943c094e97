import { expect, it } from 'vitest';
import { ActionClock } from '../../../src/activities/kits/ActionClock';

it('a pause adds no time, however often it is reported', () => {
  const clock = new ActionClock();
  clock.resume(500);
  clock.pause(1000);
  clock.pause(1500);
  expect(clock.now(2500)).toBe(1000);
  clock.resume(3000);
  expect([clock.now(3000), clock.now(4000)]).toEqual([1000, 2000]);
});
