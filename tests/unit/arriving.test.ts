import { expect, it, vi } from 'vitest';
import { afterArrival, watchPats } from '../../src/shell/arriving';

const TAP_MS = 200;

it('what has appeared waits for a hand that pats, but not for ever', () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'performance'] });
  const listeners: ((event: object) => void)[] = [];
  vi.stubGlobal('window', {
    addEventListener: (_type: string, listener: (event: object) => void) => listeners.push(listener),
  });
  vi.stubGlobal('requestAnimationFrame', (draw: () => void) => setTimeout(draw, 16));
  watchPats();
  /** A finger comes down and lifts. */
  const tap = () => {
    for (const listen of listeners) listen({ clientX: 0, clientY: 0, timeStamp: performance.now() });
  };
  /** Returns how long the new view waits while the hand taps so often. */
  const waitsFor = (taps: number) => {
    const settle = vi.fn();
    afterArrival(settle, 0);
    for (let time = 0; ; time += TAP_MS) {
      if (settle.mock.calls.length) return time;
      if (time < taps * TAP_MS) tap();
      vi.advanceTimersByTime(TAP_MS);
    }
  };
  expect(waitsFor(0)).toBe(TAP_MS);
  expect(waitsFor(5)).toBeGreaterThan(5 * TAP_MS);
  expect(waitsFor(100)).toBeLessThan(10 * TAP_MS);
});
