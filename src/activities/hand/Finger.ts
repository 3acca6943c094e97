// A finger that is down on the game, and what it has done so far.

import { PAT } from '../../core/Pats';
import { apart, type ScreenPoint } from '../../core/screenPoint';

/** How far a finger may travel and still tap, in layout pixels, unless the game says otherwise. */
const TOUCH_SLOP = 14;
/** A thumb that holds the tablet may roll this far without wanting anything, in layout pixels. */
const THUMB_ROLL = 40;
/** The heel of a hand lies at least so far below its finger, in layout pixels. */
const HEEL_BELOW = 100;
/** A finger that has gone round a larger area than this is turning something. In square layout pixels. */
const TURN_AREA = 1000;
/** A tap is quick if it takes no longer. A finger that hasn't moved for so long may be a thumb that holds the tablet. */
const QUICK_MS = 600;
/** A small child's tap may take this long. After that, a finger that hasn't moved only rests. */
const SLOW_TAP_MS = 1200;
/** A finger that moves less than this counts as still, in layout pixels. */
const TREMBLE = 8;

/** Why a finger can't have the press as soon as it is free. */
export type Wait =
  /** It pats where pats do nothing. If it moves or stays, it no longer pats. */
  | 'pats'
  /** It came down beside the one that had the press, and may be the heel of that hand. */
  | 'beside'
  /** It holds a thing while another finger plays. It may carry it afterwards. */
  | 'holds';

export class Finger {
  /** The name of the thing that it pressed; empty if there was none. */
  target = '';
  /** Undefined for the finger that has the press, and for one that is next. */
  waits?: Wait;
  /** In layout pixels. */
  last: ScreenPoint;
  /** The farthest that it has been from its start. */
  travel = 0;
  /** The area that it has gone round; clockwise is positive. */
  private area = 0;
  /** From where the glass feels the finger to `last`. They differ once another finger has gone on beside this one. */
  private shift: ScreenPoint = { x: 0, y: 0 };
  private readonly since = performance.now();
  /** Where it was when it last moved, and since when it has been still. */
  private still: { at: ScreenPoint; since: number };

  constructor(
    /** Changes if the tablet loses the finger for a moment, or if another finger goes on in its place. */
    public id: number,
    readonly start: ScreenPoint,
    private readonly slop = TOUCH_SLOP,
  ) {
    this.last = start;
    this.still = { at: start, since: this.since };
  }

  follow(at: ScreenPoint): void {
    const { start, last, shift } = this;
    const to = { x: at.x + shift.x, y: at.y + shift.y };
    this.area += ((last.x - start.x) * (to.y - start.y) - (last.y - start.y) * (to.x - start.x)) / 2;
    this.last = to;
    this.travel = Math.max(this.travel, apart(this.start, to));
    if (apart(this.still.at, to) > TREMBLE) this.still = { at: to, since: performance.now() };
  }

  /** Another finger goes on from here, though it is at this point beside it. */
  goOnFrom({ x, y }: ScreenPoint): void {
    this.shift = { x: this.last.x - x, y: this.last.y - y };
  }

  /** How long it has been down, in ms. */
  private get age(): number {
    return performance.now() - this.since;
  }

  /** Whether it has been down for too long to be a tap. */
  get outlastsTap(): boolean {
    return this.age > SLOW_TAP_MS;
  }

  /** Whether it has gone too far to be a tap. */
  get moved(): boolean {
    return this.travel > this.slop;
  }

  /** Whether it has gone round as on a wheel. */
  get goesRound(): boolean {
    return Math.abs(this.area) > TURN_AREA;
  }

  /** Whether it would be a quick tap if it lifted now. */
  get isTap(): boolean {
    return this.waits !== 'holds' && !this.isIgnoredPat && !this.moved && this.age <= QUICK_MS;
  }

  /** Whether its movement asks for the press. A finger that holds a thing may roll as a thumb does. */
  get setsOff(): boolean {
    return this.waits === 'holds' ? this.travel > THUMB_ROLL : this.moved;
  }

  /** Whether it may be a thumb that holds the tablet: it lies still, and has rolled at most. */
  get mayBeThumb(): boolean {
    return this.travel <= THUMB_ROLL && performance.now() - this.still.since > QUICK_MS;
  }

  /** Whether it may be the heel of the hand that `finger` belongs to: it lies below, and has slid a little. */
  mayBeHeelOf(finger: Finger): boolean {
    return this.moved && this.travel <= THUMB_ROLL && this.start.y - finger.start.y > HEEL_BELOW;
  }

  /** Whether it pats where pats do nothing. */
  get isIgnoredPat(): boolean {
    return this.waits === 'pats' && !this.moved && this.age <= PAT.ms;
  }
}
