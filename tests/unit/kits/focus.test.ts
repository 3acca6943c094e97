import { expect, it } from 'vitest';
import { FocusTracker, layoutMatches } from '../../../src/activities/kits/focus';

it('waits until the window has the focus', () => {
  const focus = new FocusTracker(false);
  expect([focus.ready, focus.sources]).toEqual([false, ['window']]);
  focus.set('window', true);
  expect(focus.ready).toBe(true);
});

it.each([
  [400, 300, 2, true],
  [400.2, 300, 2, true],
  [400.3, 300, 2, false],
  [400, 300, 0, false],
])('a layout of %d by %d at density %d fits 800 by 600: %s', (W, H, density, fits) => {
  expect(layoutMatches(W, H, 800, 600, density)).toBe(fits);
});
