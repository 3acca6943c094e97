// Small children don't tap once, they pat. A touch that follows another one at once, at the same place, is a pat: it
// belongs to the tap before it, even if something else lies under the finger by now. So does a touch elsewhere on the same
// thing, since a hand also drums with two fingers side by side.

import { apart, type ScreenPoint } from './screenPoint';

/**
 * A pat comes within this many ms after a finger has lifted, and within this many pixels of where it has just been. While
 * that finger is still down, the time counts from its touch.
 */
export const PAT = { ms: 350, reach: 24 };

/** What a tap was for, which tells what the pats after it do. */
export interface Tap {
  /** The name of the thing; undefined if nothing was there. */
  target?: string;
  button?: boolean;
  /** The game had no time for it. */
  early?: boolean;
  /** By the page's own clock, since the child sees what a tap does only once the game has heard it. */
  when: number;
}

interface Touch {
  finger: number;
  /** In a game, the name of the thing that the finger touched. */
  thing?: string;
  /** When the finger came down. */
  since: number;
  /** Where the finger has been lately: a hand that rubs may go on anywhere on its way. */
  been: readonly { at: ScreenPoint; when: number }[];
  /** When the finger has lifted; undefined while it is down. */
  lifted?: number;
  /** Pats go by the tap that they follow. */
  tap?: Tap;
  /** The number of that tap. */
  number: number;
}

const isRecent = (when: number | undefined, now: number) => when !== undefined && now - when < PAT.ms;

/**
 * All times but those of a `Tap` are the events' own time stamps, since a busy page may handle a touch long after it
 * came.
 */
export class Pats {
  /** Whether the latest touch is a pat. */
  follows = false;
  /** How many taps there have been, without the pats that followed them. */
  taps = 0;
  /** The touches of late, the latest first. */
  private touches: Touch[] = [];

  constructor(private readonly reach = PAT.reach) {}

  /** Whether a finger had lifted so recently, at that time, that the next touch could be a pat. */
  expected(now = performance.now()): boolean {
    return this.touches.some(({ lifted }) => isRecent(lifted, now));
  }

  /** Whether a hand still patted at that time, after the tap with this number. */
  goesOn(tap: number, when: number): boolean {
    return this.touches.some(
      ({ number, lifted, since }) => number === tap && isRecent(lifted ?? since, when),
    );
  }

  down(finger: number, at: ScreenPoint, when: number, thing?: string): void {
    const others = this.touches.filter(touch =>
      touch.lifted === undefined ? touch.finger !== finger : isRecent(touch.lifted, when),
    );
    const isThere = (other: Touch) =>
      (thing !== undefined && other.thing === thing) ||
      other.been.some(place => apart(place.at, at) < this.reach);
    const before = others.find(other => isRecent(other.lifted ?? other.since, when) && isThere(other));
    this.follows = before !== undefined;
    const { tap, number = ++this.taps }: Partial<Touch> = before ?? {};
    this.touches = [{ finger, thing, since: when, been: [{ at, when }], tap, number }, ...others];
  }

  move(finger: number, at: ScreenPoint, when: number): void {
    const touch = this.of(finger);
    if (touch) touch.been = [...touch.been.filter(place => isRecent(place.when, when)), { at, when }];
  }

  up(finger: number, at: ScreenPoint, when: number): void {
    this.move(finger, at, when);
    const touch = this.of(finger);
    if (touch) touch.lifted = when;
  }

  forget(): void {
    this.touches = [];
  }

  /** The finger has tapped nothing after all, so its next touch is a tap of its own. */
  forgetTap(finger: number): void {
    this.setTap(finger, undefined);
  }

  /** Tells what the finger has tapped, for the pats after it. */
  setTap(finger: number, tap: Tap | undefined): void {
    const touch = this.of(finger);
    if (touch) touch.tap = tap;
  }

  /** The latest touch of a finger. */
  of(finger: number): Touch | undefined {
    return this.touches.find(touch => touch.finger === finger);
  }
}
