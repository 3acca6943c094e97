// A finger that is down on the game, and what it has done so far.

import { PAT } from '../../core/Pats';
import { apart, type ScreenPoint } from '../../core/screenPoint';

/** How far a finger may travel and still tap, in layout pixels, unless the game says otherwise. */
const TOUCH_SLOP = 14;
/** A thumb that holds the tablet may roll this far without wanting anything, in layout pixels. */
const THUMB_ROLL = 40;
/** A finger that has been still for this long is resting; a shorter press is a tap. */
const REST_MS = 600;
/** A finger that moves less than this counts as still, in layout pixels. */
const TREMBLE = 4;

export class Finger {
  /** The name of the thing that it pressed; empty if there was none. */
  target = '';
  /** It came down as a pat that does nothing. */
  wasIdlePat = false;
  /** It had the press until another finger came to play. Moving it brings the press back. */
  gaveWay = false;
  /** In layout pixels. */
  last: ScreenPoint;
  /** The farthest that it has been from its start. */
  travel = 0;
  private readonly since = performance.now();
  /** Where it was when it last moved, and since when it has been still. */
  private still: { at: ScreenPoint; since: number };

  constructor(
    /** Its id. */
    readonly pointer: number,
    readonly start: ScreenPoint,
    private readonly slop = TOUCH_SLOP,
  ) {
    this.last = start;
    this.still = { at: start, since: this.since };
  }

  follow(to: ScreenPoint): void {
    this.last = to;
    this.travel = Math.max(this.travel, apart(this.start, to));
    if (apart(this.still.at, to) > TREMBLE) this.still = { at: to, since: performance.now() };
  }

  /** How long it has been down, in ms. */
  private get age(): number {
    return performance.now() - this.since;
  }

  /** Whether it has gone too far to be a tap. */
  get moved(): boolean {
    return this.travel > this.slop;
  }

  /** Whether it moves to play, while another finger has the press. One that gave way may be a thumb that only rolls. */
  get setsOff(): boolean {
    return this.gaveWay ? this.travel > THUMB_ROLL : this.moved;
  }

  /** Whether it may be a thumb that holds the tablet: it lies still, and has rolled at most. */
  get mayBeThumb(): boolean {
    return this.isStill && this.travel <= THUMB_ROLL;
  }

  /** Whether it pats where pats do nothing. A finger that moves or stays no longer pats. */
  get isIdlePat(): boolean {
    return this.wasIdlePat && !this.moved && this.age <= PAT.ms;
  }

  get isStill(): boolean {
    return performance.now() - this.still.since > REST_MS;
  }

  /** Whether it would be a tap if it lifted now. */
  get isTap(): boolean {
    return !this.isIdlePat && !this.moved && this.age <= REST_MS;
  }
}
