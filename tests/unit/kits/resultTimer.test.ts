import { expect, it } from 'vitest';
import { ResultTimer } from '../../../src/activities/kits/resultTimer';

it('pauses a result where it is', () => {
  const timer = new ResultTimer();
  timer.pause(10);
  timer.start(1000, 2000);
  timer.pause(2000);
  expect(timer.progress(5000)).toBe(0.5);
  timer.resume(3000);
  expect([3000, 4000].map(now => timer.progress(now))).toEqual([0.5, 1]);
  timer.finish();
  expect([timer.active, timer.progress(3500)]).toEqual([false, 0.75]);
});
