import { expect, it, vi } from 'vitest';
import { watchPagePats } from '../../src/core/pagePats';
import { afterArrival, firstOfPats } from '../../src/shell/arriving';

const TAP_MS = 150;

it('a new view waits for a hand that pats, but not for ever, and a button hears one of its pats', () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'performance'] });
  const listeners: ((event: object) => void)[] = [];
  vi.stubGlobal('window', {
    addEventListener: (_type: string, listener: (event: object) => void) => listeners.push(listener),
  });
  vi.stubGlobal('requestAnimationFrame', (draw: () => void) => setTimeout(draw, 16));
  watchPagePats();
  /** A finger comes down and lifts. */
  const tap = (x: number, target?: object, timeStamp = performance.now()) => {
    for (const listen of listeners) listen({ isTrusted: true, clientX: x, clientY: 0, timeStamp, target });
  };
  /** Returns how long the new view waits while the hand taps so often, at these places in turn. */
  const waitsFor = (taps: number, places = [0]) => {
    const settle = vi.fn();
    tap(0);
    afterArrival(settle, 0);
    for (let time = 0; ; time += TAP_MS) {
      if (settle.mock.calls.length) return time;
      if (time < taps * TAP_MS) tap(places[(time / TAP_MS) % places.length]);
      vi.advanceTimersByTime(TAP_MS);
    }
  };
  expect(waitsFor(0)).toBe(3 * TAP_MS);
  expect(waitsFor(5)).toBeGreaterThan(5 * TAP_MS);
  expect(waitsFor(5, [40, 0]), 'a hand that slips').toBeGreaterThan(5 * TAP_MS);
  expect(waitsFor(5, [120, 0]), 'two hands').toBeGreaterThan(5 * TAP_MS);
  expect(waitsFor(100)).toBeLessThan(13 * TAP_MS);
  expect(waitsFor(100, [120, 240]), 'taps elsewhere').toBe(3 * TAP_MS);

  // The page was busy with the new view, and hears the second pat only after it has drawn that.
  const settled = vi.fn();
  const came = performance.now();
  tap(0);
  vi.advanceTimersByTime(600);
  afterArrival(settled, 0);
  vi.advanceTimersByTime(100);
  tap(0, undefined, came + TAP_MS);
  vi.advanceTimersByTime(400);
  expect(settled, 'a busy page').not.toHaveBeenCalled();
  vi.advanceTimersByTime(400);
  expect(settled).toHaveBeenCalled();

  // Beside a resting thumb the browser sends no clicks, and one comes after some pats.
  const press = vi.fn();
  const hear = firstOfPats(press);
  const button = () => hear({ timeStamp: performance.now() } as Event);
  for (let pats = 0; pats < 3; pats++) tap(0);
  button();
  expect(press).toHaveBeenCalledOnce();
  tap(0);
  button();
  expect(press).toHaveBeenCalledOnce();

  // Two fingers drum on it side by side.
  vi.advanceTimersByTime(1000);
  const target = { closest: () => ({ className: 'round back' }) };
  for (const x of [0, 46, 0, 46]) {
    tap(x, target);
    button();
  }
  expect(press).toHaveBeenCalledTimes(2);
});
