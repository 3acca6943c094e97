// Tells which pats do something. That goes by the tap that they follow, so each touch keeps what it was for.

import type { Pats } from '../../core/Pats';
import type { ScreenPoint } from '../../core/screenPoint';

/** Of the pats on a button one counts in so many ms, so that the child sees what each has done. */
const BUTTON_MS = 600;

export interface PatHooks {
  /** Returns what a press there would be for, without changing anything. If that is nothing, the finger stays free. */
  find(point: ScreenPoint): string | undefined;
  /** Whether this is a button. While another finger is down, only a quick tap presses a button. */
  isButton(target: string): boolean;
  /** Whether a press on something would do anything now. */
  listens(): boolean;
  /** What a press there would be for if the game had time for it. */
  lies(point: ScreenPoint): string | undefined;
  /** Whether a pat on this target counts. `again` tells whether the tap before was for the same target. */
  patCounts(target: string, again: boolean): boolean;
}

/** Finds what a finger presses now, and keeps that for the pats that may follow. */
export function aim(hooks: PatHooks, pats: Pats, pointer: number, at: ScreenPoint): string | undefined {
  const touch = pats.of(pointer);
  const when = performance.now();
  const target = hooks.find(at);
  if (touch && target !== undefined) touch.tap = { target, button: hooks.isButton(target), when };
  else if (touch && !touch.tap && !hooks.listens()) touch.tap = { target: hooks.lies(at), early: true, when };
  return target;
}

/** Whether a finger that has just come down only pats where pats do nothing. */
export function isIdlePat(hooks: PatHooks, pats: Pats, pointer: number, at: ScreenPoint): boolean {
  const tap = pats.of(pointer)?.tap;
  // Each pat after a miss is a new try. So is the first one that the game can feel.
  if (!pats.follows || !tap) return false;
  const target = hooks.find(at);
  if (target === undefined) return true;
  const again = target === tap.target;
  if (again && tap.early) return false;
  // What a button has brought about waits for a tap of its own, even if that has the button's name.
  const pressedAgain = again && hooks.isButton(target) && performance.now() - tap.when > BUTTON_MS;
  return (tap.button && !pressedAgain) || !hooks.patCounts(target, again);
}
