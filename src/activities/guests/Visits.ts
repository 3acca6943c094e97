// Schedules a game's guests, one at a time: who comes next and when, when a guest is asked to leave, and whether a tap
// reaches it.

import { levelsOf } from '../../world/kit/firstHit';
import type { BaseActivity } from '../BaseActivity';
import { type Solid, solidsUnder } from '../kits/solids';
import type { Guest } from './Guest';
import { discOf, type Picture, Room, type Taken, type VisitorDisc } from './Room';
import type { VisitorVoice } from './VisitorVoice';

export type Range = readonly [low: number, high: number];

export const pickInRange = ([low, high]: Range, random: () => number) => low + (high - low) * random();

/** Times are in seconds. */
export interface Habits {
  /** The wait before the first visit, and between two visits. */
  first: Range;
  gap: Range;
  /** The wait after a guest has found no room. */
  retry: Range;
  /** From a guest's arrival until it is asked to leave. Without this, guests leave by themselves. */
  stay?: Range;
  /** How far from its middle a tap reaches a guest of this radius; both in layout pixels. */
  reach(radius: number): number;
  /**
   * Any guest that has room may come. Without this they take turns, and after one without room the next one tries
   * later.
   */
  anybody?: true;
}

export interface Host<Place, Own extends Guest<Place>> {
  /** In the order of their turns. */
  guests: readonly Own[];
  habits: Habits;
  voice: VisitorVoice;
  picture: Picture;
  /** What guests must keep clear of now. */
  taken(): readonly Taken[];
  /** A place for this guest now, if there is one. */
  find(guest: Own, room: Room): Place | undefined;
  /** Reduced motion. */
  calm(): boolean;
  /** The child should not be disturbed now: no guest comes, and none reacts to a tap. */
  busy?(): boolean;
  random?: () => number;
}

/** A frame counts for at most this many seconds towards the next visit. */
const LONGEST_STEP = 0.25;
/** How many seconds before the first guest the search for room is prepared: long enough for a hundred slow frames. */
const AHEAD = 6;

export class Visits<Place, Own extends Guest<Place> = Guest<Place>> {
  current?: Own;
  /** Seconds until the next guest may come. */
  wait: number;
  /** Visits that have begun. */
  count = 0;
  /** The guests without repetitions: one that has several turns is listed several times. */
  private readonly everybody: ReadonlySet<Own>;
  private readonly random: () => number;
  private turn: number;
  private stay = Number.POSITIVE_INFINITY;
  /** The scenery that the search for room is not yet prepared for. */
  private unprepared?: Solid[];

  constructor(private readonly host: Host<Place, Own>) {
    const { guests, habits, random = Math.random } = host;
    this.everybody = new Set(guests);
    this.random = random;
    this.turn = Math.floor(random() * guests.length) % guests.length;
    this.wait = pickInRange(habits.first, random);
  }

  get guests(): readonly Own[] {
    return this.host.guests;
  }

  /** Whose turn is next, if they take turns. */
  get next(): Own {
    return this.host.guests[this.turn];
  }

  update(dt: number): void {
    const { current, host } = this;
    const calm = host.calm();
    host.voice.step(dt);
    for (const guest of this.everybody) guest.step(dt, calm);
    if (!current) this.countDown(dt);
    else if (current.away) this.end();
    else {
      this.stay -= dt;
      if (this.stay <= 0) current.leave(calm);
    }
  }

  /** Starts a visit now, if there is room: of the named kind, or of a guest whose turn it is. */
  invite(kind?: string): boolean {
    const { guests, habits } = this.host;
    const isUnknown = kind !== undefined && guests.every(guest => guest.kind !== kind);
    if (this.current || isUnknown) return false;
    const isAsked = (guest: Own) => (kind ? guest.kind === kind : habits.anybody || guest === this.next);
    if (shuffled(guests.filter(isAsked), this.random).some(guest => this.startVisit(guest))) return true;
    this.postpone(habits.retry);
    return false;
  }

  /** Lets the next guest come with the next frame, or the guest of the named kind. */
  hurry(kind?: string): boolean {
    const turn = kind === undefined ? this.turn : this.host.guests.findIndex(guest => guest.kind === kind);
    if (this.current || turn < 0) return false;
    this.turn = turn;
    this.wait = 0;
    return true;
  }

  /** The room that the game leaves for guests at this moment. */
  look(): Room {
    return new Room(this.host.picture, this.host.taken());
  }

  /** Where the guest is seen. */
  get disc(): VisitorDisc | undefined {
    return this.current && discOf(this.host.picture, this.current.ball);
  }

  /** Whether a press, in layout pixels, reached the guest. */
  tap(x: number, y: number): boolean {
    const { current, host, disc } = this;
    if (!current || !disc?.visible || host.busy?.()) return false;
    if (Math.hypot(x - disc.x, y - disc.y) > host.habits.reach(disc.r)) return false;
    return current.tap(host.calm());
  }

  private countDown(dt: number): void {
    if (this.host.busy?.()) return;
    this.wait -= Math.min(dt, LONGEST_STEP);
    if (this.wait <= 0) this.invite();
    else if (this.wait < AHEAD) this.prepare();
  }

  /** Prepares one mesh a frame. All at once would make the frame long in which the first guest comes. */
  private prepare(): void {
    this.unprepared ??= solidsUnder(this.host.picture.root);
    const solid = this.unprepared.pop();
    if (solid) levelsOf(solid.mesh.geometry);
  }

  private startVisit(guest: Own): boolean {
    const { host } = this;
    const place = host.find(guest, this.look());
    if (place === undefined) return false;
    this.current = guest;
    this.count++;
    const { stay } = host.habits;
    this.stay = stay ? pickInRange(stay, this.random) : Number.POSITIVE_INFINITY;
    guest.begin(place, host.calm());
    return true;
  }

  private end(): void {
    this.current = undefined;
    this.postpone(this.host.habits.gap);
  }

  /** Passes the turn on to the next guest, who waits this long. */
  private postpone(time: Range): void {
    this.wait = pickInRange(time, this.random);
    this.turn = (this.turn + 1) % this.host.guests.length;
  }
}

/**
 * Whether a press may be for a guest: the child can play, and the hand, which is asked first, has not taken the press.
 */
export const visitorTapAllowed = ({ playTime, touchables }: BaseActivity) =>
  !playTime.paused && !touchables?.current;

export function shuffled<T>(list: readonly T[], random: () => number): T[] {
  const mixed = [...list];
  for (let i = mixed.length - 1; i > 0; i--) {
    const j = Math.floor(random() * (i + 1));
    [mixed[i], mixed[j]] = [mixed[j], mixed[i]];
  }
  return mixed;
}
