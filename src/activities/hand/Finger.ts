// A finger that is down on the game, and what it has done so far.

import { PAT } from '../../core/Pats';
import { apart, type ScreenPoint } from '../../core/screenPoint';

/** How far a finger may travel and still tap, in layout pixels, unless the game says otherwise. */
const TOUCH_SLOP = 14;
/** A thumb that holds the tablet may roll this far without wanting anything, in layout pixels. */
const THUMB_ROLL = 40;
/** A finger that has been down or still for this long may only be resting. */
const REST_MS = 600;
/** A small child's tap may take this long. */
const SLOW_TAP_MS = 1200;
/** A finger that moves less than this counts as still, in layout pixels. */
const TREMBLE = 4;

export class Finger {
  /** The name of the thing that it pressed; empty if there was none. */
  target = '';
  /** It came down as a pat that does nothing. */
  wasIgnoredPat = false;
  /** It came down soon after the finger that had the press, before that moved. So its lying still means nothing. */
  mayBeHeel = false;
  /** It only lay there while another finger played. Now it gets the press only if it moves farther than a thumb rolls. */
  mustMove = false;
  /** In layout pixels. */
  last: ScreenPoint;
  /** The farthest that it has been from its start. */
  travel = 0;
  private readonly since = performance.now();
  /** Where it was when it last moved, and since when it has been still. */
  private still: { at: ScreenPoint; since: number };

  constructor(
    readonly id: number,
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

  /** Whether it has been down for too long to be a quick tap. */
  get lingers(): boolean {
    return this.age > REST_MS;
  }

  /** Whether it has been down for too long to be even a slow tap. */
  get stays(): boolean {
    return this.age > SLOW_TAP_MS;
  }

  /** Whether it has gone too far to be a tap. */
  get moved(): boolean {
    return this.travel > this.slop;
  }

  /** Whether it would be a quick tap if it lifted now. */
  get isTap(): boolean {
    return !this.isIgnoredPat && !this.moved && !this.lingers;
  }

  /** Whether its movement asks for the press. */
  get setsOff(): boolean {
    return this.mustMove ? this.travel > THUMB_ROLL : this.moved;
  }

  /** Whether it may be a thumb that holds the tablet: it lies still, and has rolled at most. */
  get mayBeThumb(): boolean {
    return this.travel <= THUMB_ROLL && performance.now() - this.still.since > REST_MS;
  }

  /** Whether it pats where pats do nothing. A finger that moves or stays no longer pats. */
  get isIgnoredPat(): boolean {
    return this.wasIgnoredPat && !this.moved && this.age <= PAT.ms;
  }
}
