// Lets one small animal at a time visit an activity now and then, at a place that suits it. A tap makes it react and
// hurry off.

import type { Material, Mesh, Object3D, Vector3 } from 'three';
import type { Point } from '../../world/kit/drawn';
import type { Phase } from '../guests/Guest';
import { MOST_GROWTH, type Picture, type Room, type Taken } from '../guests/Room';
import { TimedGuest } from '../guests/TimedGuest';
import { VisitorVoice } from '../guests/VisitorVoice';
import { type Habits, shuffled, Visits } from '../guests/Visits';
import { alive } from '../kits/solids';
import { VISITOR_RIGS, type VisitorKind } from './kinds';
import { type Placed, VisitorRigKit, type VisitorSpot } from './rigKit';
import { Terrain } from './Terrain';

export type { VisitorKind } from './kinds';
export type { VisitorSpot } from './rigKit';

export interface VisitorOptions {
  picture: Picture;
  material(colour: number): Material;
  /** In the order of their turns. */
  kinds: readonly VisitorKind[];
  spots(): readonly VisitorSpot[];
  /** What visitors must keep clear of now. */
  taken(): readonly Taken[];
  ground?(mesh: Mesh): boolean;
  sound?(frequency: number, seconds: number, wave: OscillatorType): void;
  reduced?(): boolean;
  random?(): number;
}

export interface VisitorState {
  kind: VisitorKind;
  phase: Phase;
  t: number;
  wait: number;
  visits: number;
  startled: boolean;
  screen?: { x: number; y: number; r: number };
  at?: Point;
}

/** In seconds. `stay` is the time between arriving and leaving. */
export const VISITOR_TIMING = { first: [14, 26], gap: [20, 45], retry: [5, 5], stay: [10, 15] } as const;

const { stay, ...times } = VISITOR_TIMING;
const HABITS: Habits = { ...times, reach: r => Math.max(30, 1.25 * r) };

/** Two visits in a row are farther apart than this, if possible. */
const SAME_PLACE = 1;
/** How many free places are examined closely, and how many points of the screen are searched for bare ground. */
const MOST = { tries: 200, looks: 200 };

/**
 * A guest leaves if it is out of place at so many looks in a row, one every so many seconds: one of the child's things
 * stands too close to its middle, within `reach`, in parts of its radius, or its middle is out of the picture. Things
 * that only pass drive nobody away, and neither does a child who tilts the tablet for a moment.
 */
const MISPLACED = { reach: 0.6, looks: 4, seconds: 1 };

type Guest = TimedGuest<VisitorSpot>;

export class VisitorController {
  private readonly visits: Visits<VisitorSpot, Guest>;
  private readonly random: () => number;
  /** Where the last visit was. */
  private previous?: Vector3;
  /** Seconds since the last such look, and how many looks in a row found the guest out of place. */
  private sinceLook = 0;
  private misplaced = 0;

  constructor(private readonly options: VisitorOptions) {
    const { picture, kinds, taken, reduced = () => false } = options;
    if (kinds.length === 0) throw new Error('A visitor schedule needs at least one kind');
    this.random = options.random ?? Math.random;
    const kit = new VisitorRigKit(colour => options.material(colour));
    const voice = new VisitorVoice((...tone) => void options.sound?.(...tone));
    const guests = new Map(
      [...new Set(kinds)].map(kind => {
        const { build, seconds } = VISITOR_RIGS[kind];
        const rig = build(kit);
        rig.root.name = `visitor-${kind}`;
        picture.root.add(alive(rig.root));
        return [kind, new TimedGuest(kind, rig, () => ({ ...seconds, stay }), voice, this.random)];
      }),
    );
    this.visits = new Visits({
      guests: kinds.map(kind => guests.get(kind)!),
      habits: HABITS,
      voice,
      picture,
      taken,
      find: (guest, room) => this.find(guest, room),
      calm: reduced,
      random: this.random,
    });
  }

  /** Moves the visit on by a frame, in seconds of the scene's own clock. */
  update(dt: number): void {
    this.visits.update(dt);
    if (this.visits.current?.phase === 'stay') this.lookAround(dt);
    else this.sinceLook = this.misplaced = 0;
  }

  private lookAround(dt: number): void {
    const { visits, options } = this;
    this.sinceLook += dt;
    if (this.sinceLook < MISPLACED.seconds) return;
    this.sinceLook = 0;
    const disc = visits.disc!;
    const isMisplaced = !disc.visible || visits.look().touches(disc, MISPLACED.reach * disc.r);
    this.misplaced = isMisplaced ? this.misplaced + 1 : 0;
    if (this.misplaced >= MISPLACED.looks) visits.current!.leave(options.reduced?.() ?? false);
  }

  /** Whether a press, in layout pixels, startled the visitor. */
  tap({ x, y }: { x: number; y: number }): boolean {
    return this.visits.tap(x, y);
  }

  /** The next visit begins with the next frame. */
  summon(kind?: VisitorKind): boolean {
    return this.visits.hurry(kind);
  }

  /** The root of the visitor that is shown. */
  get body(): Object3D | undefined {
    return this.visits.current?.animal.root;
  }

  state(): VisitorState {
    const { current, next, wait, count } = this.visits;
    const { kind, phase, t, startled, place } = current ?? next;
    const disc = this.screen();
    return {
      kind: kind as VisitorKind,
      phase,
      t,
      wait: current ? 0 : Math.max(0, wait),
      visits: count,
      startled: phase !== 'away' && startled,
      screen: disc && { x: Math.round(disc.x), y: Math.round(disc.y), r: Math.round(disc.r) },
      at: current && place?.at.toArray(),
    };
  }

  screen() {
    return this.visits.disc;
  }

  /** A place for a visitor of this kind, if the game leaves it one now. */
  choose(kind: VisitorKind): VisitorSpot | undefined {
    const guest = this.visits.guests.find(one => one.kind === kind);
    return guest && this.find(guest, this.visits.look());
  }

  private find(guest: Guest, room: Room): VisitorSpot | undefined {
    const terrain = new Terrain(room, this.options.ground ?? (() => false));
    const { way = (spot: Placed) => spot } = VISITOR_RIGS[guest.kind as VisitorKind];
    const ballAt = ({ at, scale, normal }: Placed) => guest.ballAt(at, scale, normal);
    let tries = 0;
    for (const spot of this.candidates(guest.kind as VisitorKind, terrain)) {
      const { scale = 1, along } = spot;
      const growth = room.growth(ballAt({ ...spot, scale }));
      if (growth > MOST_GROWTH) continue;
      const placed = { ...spot, scale: scale * growth, along: along.clone().normalize() };
      if (!room.isFree(ballAt(placed))) continue;
      if (++tries > MOST.tries) return;
      const taken = way(placed, terrain);
      if (!taken || !room.canStay(ballAt(taken))) continue;
      this.previous = taken.at;
      return taken;
    }
  }

  /**
   * The game's places in a random order, with the last visit's place at the end; then random points of the ground in
   * the picture.
   */
  private *candidates(kind: VisitorKind, terrain: Terrain): Generator<VisitorSpot> {
    const { random, previous } = this;
    const spots = this.options.spots().filter(spot => spot.kind === kind);
    const again = ({ at }: VisitorSpot) =>
      Number(previous !== undefined && at.distanceTo(previous) <= SAME_PLACE);
    yield* shuffled(spots, random).sort((a, b) => again(a) - again(b));
    if (!VISITOR_RIGS[kind].walks || spots.length === 0) return;
    const { W, H } = this.options.picture;
    for (let look = 0; look < MOST.looks; look++) {
      const at = terrain.groundAt(W * random(), H * random());
      if (at) yield { ...spots[look % spots.length], at };
    }
  }
}
