import { beforeEach, expect, it, vi } from 'vitest';
import { watchPagePats } from '../../src/core/pagePats';
import { firstOfPats, showNewView, watchLatePresses } from '../../src/shell/arriving';

const FRAME_MS = 16;

let listeners: [string, (event: object) => void][];
beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'performance'] });
  listeners = [];
  vi.stubGlobal('window', {
    addEventListener: (type: string, listener: (event: object) => void) => listeners.push([type, listener]),
  });
  vi.stubGlobal('requestAnimationFrame', (draw: (now: number) => void) =>
    setTimeout(() => draw(performance.now()), FRAME_MS),
  );
  watchPagePats();
  watchLatePresses();
  showNewView();
  vi.advanceTimersByTime(10_000);
});

/** Sends an event to the page. Returns whether it reaches what lies there. */
function reaches(type: string, event: object): boolean {
  let stopped = false;
  let prevented = false;
  const stopImmediatePropagation = () => {
    stopped = true;
  };
  const preventDefault = () => {
    prevented = true;
  };
  for (const [heard, listen] of listeners)
    if (heard === type && !stopped) listen({ type, stopImmediatePropagation, preventDefault, ...event });
  if (type === 'click') expect(prevented, 'the browser follows no link').toBe(stopped);
  return !stopped;
}

/** A finger taps. The page may hear it later. Returns whether the tap presses anything. */
function tap(
  x = 0,
  { timeStamp = performance.now(), target }: { timeStamp?: number; target?: object } = {},
): boolean {
  const touch = { isTrusted: true, pointerId: 1, clientX: x, clientY: 0, timeStamp, target };
  const felt = [reaches('pointerdown', touch), reaches('touchstart', touch)];
  reaches('pointerup', touch);
  felt.push(reaches('click', { ...touch, detail: 1 }));
  expect(new Set(felt).size, 'all events of a tap share its fate').toBe(1);
  return felt[0];
}

/** Taps every 150 ms, at these places in turn. Returns which taps press something. */
function drum(taps: number, places = [0]): boolean[] {
  return Array.from({ length: taps }, (_, index) => {
    vi.advanceTimersByTime(150);
    return tap(places[index % places.length]);
  });
}

it.each([
  { hand: 'that pats', places: [0] },
  { hand: 'that slips', places: [40, 0] },
  { hand: 'that drums beside another one', places: [120, 0] },
])('a new view ignores a hand $hand, but not for ever', ({ places }) => {
  tap();
  showNewView();
  const felt = drum(20, places);
  expect(felt.slice(0, 9)).not.toContain(true);
  expect(felt.slice(11)).not.toContain(false);
});

it('a new view hears who has stopped patting, who goes on elsewhere, and the keyboard', () => {
  tap();
  showNewView();
  expect(drum(5, [120, 240])).toEqual([false, false, true, true, true]);
  showNewView();
  vi.advanceTimersByTime(400);
  expect(tap(120)).toBe(true);
  showNewView();
  expect(drum(1, [120])).toEqual([false]);
  expect(reaches('click', { detail: 0 })).toBe(true);
});

it('a busy page knows by their own time which touches were for the view before', () => {
  const start = performance.now();
  tap();
  vi.advanceTimersByTime(500);
  showNewView();
  // It hears the other pats with long gaps, and then a tap elsewhere that came before the new view was seen.
  const felt = [150, 300, 450, 600, 750].map(time => {
    vi.advanceTimersByTime(700);
    return tap(0, { timeStamp: start + time });
  });
  felt.push(tap(300, { timeStamp: start + 450 }), tap(600));
  expect(felt).toEqual([false, false, false, false, false, false, true]);
});

it('a press that has led to a new view clicks nothing there', () => {
  const touch = { isTrusted: true, pointerId: 1, clientX: 0, clientY: 0 };
  expect(reaches('pointerdown', { ...touch, timeStamp: performance.now() })).toBe(true);
  reaches('pointerup', { ...touch, timeStamp: performance.now() });
  showNewView();
  for (const type of ['mousedown', 'click'])
    expect(reaches(type, { detail: 1, timeStamp: performance.now() })).toBe(false);
});

it('a press that came too early silences no later one, even if a screen reader sends no "pointerdown"', () => {
  const press = () =>
    ['mousedown', 'click'].map(type => reaches(type, { detail: 1, timeStamp: performance.now() }));
  showNewView();
  expect(press()).toEqual([false, false]);
  vi.advanceTimersByTime(1000);
  expect(press()).toEqual([true, true]);
});

it('a browser whose time stamps have fallen behind, as after a sleep, is heard all the same', () => {
  showNewView();
  vi.advanceTimersByTime(1000);
  expect(tap(0, { timeStamp: performance.now() - 60_000 })).toBe(true);
});

it('a button hears one of its pats', () => {
  const press = vi.fn();
  const hear = firstOfPats(press);
  const button = () => hear({ timeStamp: performance.now() } as Event);
  // Beside a resting thumb the browser sends no clicks, and one comes after some pats.
  for (let pats = 0; pats < 3; pats++) tap();
  button();
  expect(press).toHaveBeenCalledOnce();
  tap();
  button();
  expect(press).toHaveBeenCalledOnce();

  // The keyboard presses it, too, once the hand has stopped.
  vi.advanceTimersByTime(1000);
  button();
  expect(press).toHaveBeenCalledTimes(2);

  // Two fingers drum on it side by side.
  const target = { closest: () => ({ className: 'round back' }) };
  for (const x of [0, 46, 0, 46]) {
    tap(x, { target });
    button();
  }
  expect(press).toHaveBeenCalledTimes(3);
});
