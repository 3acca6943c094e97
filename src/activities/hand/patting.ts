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
  /** What it would be for if the game had time for it. */
  findAnyway(point: ScreenPoint): string | undefined;
  /** Whether the game has time for a press. */
  listens(): boolean;
  /** Whether this is a button. While another finger is down, only a quick tap presses a button. */
  isButton(target: string): boolean;
  /** Whether a pat on this target counts. `again`: it goes on with the tap before, or the child has seen what that did. */
  patCounts(target: string, again: boolean): boolean;
}

/** Finds what a finger presses now, and notes it for the pats that may follow. A pat may turn out to do nothing. */
export function aim(hooks: PatHooks, pats: Pats, finger: Finger, isPat = false): void {
  const touch = pats.of(finger.id);
  const when = performance.now();
  const target = hooks.find(finger.start);
  finger.target = target ?? '';
  finger.waits = isPat && !counts(hooks, touch?.tap, target) ? 'pats' : undefined;
  if (!touch || finger.waits) return;
  if (target !== undefined) touch.tap = { target, button: hooks.isButton(target), when };
  else if (!touch.tap && !hooks.listens())
    touch.tap = { target: hooks.findAnyway(finger.start), early: true, when };
}

/** Whether a pat on `target` does something. `tap` is the one that it follows. */
function counts(hooks: PatHooks, tap: Tap | undefined, target: string | undefined): boolean {
  // Each pat after a miss is a new try. So is the first one that the game can feel.
  if (!tap) return true;
  if (target === undefined) return false;
  const isSame = target === tap.target;
  if (isSame && tap.early) return true;
  const waited = performance.now() - tap.when;
  if (hooks.isButton(target)) return isSame && waited > BUTTON_MS && hooks.patCounts(target, true);
  const seen = waited > SEEN_MS;
  return (seen || !tap.button) && hooks.patCounts(target, isSame || seen);
}
