// Tells which pats do something. That goes by the tap that they follow, so each touch keeps what it was for.

import type { Pats, Tap } from '../../core/Pats';
import type { ScreenPoint } from '../../core/screenPoint';
import type { Finger } from './Finger';

/** Of the pats on a button one counts in so many ms, so that the child sees what each has done. */
const BUTTON_MS = 600;
/** After this time the child has seen what the tap has brought about. Who still pats then means what is there now. */
const SEEN_MS = 1200;

export interface PatHooks {
  /** Returns what a press there would be for, without changing anything. If that is nothing, the finger stays free. */
  find(point: ScreenPoint): string | undefined;
  /** Whether this is a button. While another finger is down, only a quick tap presses a button. */
  isButton(target: string): boolean;
  /** Whether a press on something would do anything now. */
  listens(): boolean;
  /** What a press there would be for if the game had time for it. */
  lies(point: ScreenPoint): string | undefined;
  /** Whether a pat on this target counts. `again`: it goes on with the tap before, or the child has seen what that did. */
  patCounts(target: string, again: boolean): boolean;
}

/** Finds what a finger presses now, and whether that is only a pat that does nothing. */
export function aim(hooks: PatHooks, pats: Pats, finger: Finger, isPat = false): void {
  const touch = pats.of(finger.pointer);
  const when = performance.now();
  const target = hooks.find(finger.start);
  finger.target = target ?? '';
  finger.wasIdlePat = isPat && !counts(hooks, touch?.tap, target);
  if (!touch || finger.wasIdlePat) return;
  if (target !== undefined) touch.tap = { target, button: hooks.isButton(target), when };
  else if (!touch.tap && !hooks.listens())
    touch.tap = { target: hooks.lies(finger.start), early: true, when };
}

function counts(hooks: PatHooks, tap: Tap | undefined, target: string | undefined): boolean {
  // Each pat after a miss is a new try. So is the first one that the game can feel.
  if (!tap) return true;
  if (target === undefined) return false;
  const again = target === tap.target;
  if (again && tap.early) return true;
  const waited = performance.now() - tap.when;
  if (hooks.isButton(target)) return again && waited > BUTTON_MS && hooks.patCounts(target, again);
  const seen = waited > SEEN_MS;
  return (seen || !tap.button) && hooks.patCounts(target, again || seen);
}
