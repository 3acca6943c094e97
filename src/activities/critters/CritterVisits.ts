// Lets a small animal visit a core activity now and then. It comes only while the child is not busy, stays a while,
// answers a tap with a little show, and leaves.

import { playTone } from '../../core/sound';
import type { Point } from '../../world/kit/drawn';
import type { ActivityStage } from '../ActivityStage';
import type { Phase } from '../guests/Guest';
import { MOST_GROWTH, type Room, type Taken } from '../guests/Room';
import { TimedGuest } from '../guests/TimedGuest';
import { VisitorVoice } from '../guests/VisitorVoice';
import { type Habits, shuffled, Visits } from '../guests/Visits';
import { alive } from '../kits/solids';
import { CRITTER_KINDS, CRITTERS, type CritterKind, type CritterSpot } from './kinds';
import { SplashRing } from './SplashRing';

/** What an activity tells its visitors. */
export interface CritterHost {
  stage: ActivityStage;
  /** What visitors must keep clear of now. */
  taken(): readonly Taken[];
  /** The child is busy: nobody comes, and no tap reaches a visitor. */
  blocked(): boolean;
  reducedMotion(): boolean;
}

/** What the page's inspection hook reports, for tests. */
export interface CritterState {
  kind: CritterKind | null;
  phase: Phase | null;
  visible: boolean;
  screen: { x: number; y: number; radius: number; visible: boolean } | null;
  world: Point | null;
  wait: number;
  taps: number;
}

/** In seconds. */
export const CRITTER_TIMING = { first: [9, 18], gap: [20, 45] } as const;
export const FAST_CRITTER_TIMING = { first: [1.5, 1.5], gap: [4, 4] } as const;

const HABITS: Pick<Habits, 'retry' | 'reach'> = {
  retry: [4, 4],
  reach: r => Math.min(96, Math.max(34, 1.35 * r)),
};

type Guest = TimedGuest<CritterSpot>;

/** The visits that the page's inspection hook reports. */
let current: CritterVisits | null = null;

export class CritterVisits {
  private readonly visits: Visits<CritterSpot, Guest>;
  private readonly voice = new VisitorVoice(playTone);
  private readonly splash: SplashRing;
  private taps = 0;

  constructor(
    host: CritterHost,
    private readonly spots: readonly CritterSpot[],
    private readonly random: () => number = Math.random,
    timing: Pick<Habits, 'first' | 'gap'> = CRITTER_TIMING,
  ) {
    const { stage, taken, blocked, reducedMotion } = host;
    this.splash = new SplashRing(stage, reducedMotion);
    const kinds = [...new Set(spots.map(({ kind }) => kind))];
    const wanted = inspectedCritter();
    const chosen = kinds.filter(kind => kind === wanted);
    this.visits = new Visits({
      guests: (chosen.length > 0 ? chosen : kinds).map(kind => this.guest(kind, stage)),
      habits: { ...HABITS, ...(wanted === null ? timing : FAST_CRITTER_TIMING) },
      voice: this.voice,
      picture: stage,
      taken,
      find: (guest, room) => this.find(guest, room, reducedMotion()),
      calm: reducedMotion,
      busy: blocked,
      random,
    });
    current = this;
    if (wanted !== null) Object.assign(globalThis, { __critters: { state: () => current?.state() } });
  }

  update(dt: number): void {
    if (!(dt > 0)) return;
    this.splash.update(dt);
    this.visits.update(dt);
  }

  /** Starts a visit now, if there is room. */
  start(kind: CritterKind): boolean {
    return this.visits.invite(kind);
  }

  /** A press in layout pixels; true when it reached the visitor. */
  tap(x: number, y: number, overControl: boolean): boolean {
    const answers = !overControl && this.visits.tap(x, y);
    if (answers) this.taps++;
    return answers;
  }

  state(): CritterState {
    const { current: guest, disc, wait } = this.visits;
    return {
      kind: (guest?.kind as CritterKind) ?? null,
      phase: guest?.phase ?? null,
      visible: guest?.animal.root.visible ?? false,
      screen: disc ? { x: disc.x, y: disc.y, radius: disc.r, visible: disc.visible } : null,
      world: guest?.animal.root.position.toArray() ?? null,
      wait: guest ? Number.POSITIVE_INFINITY : wait,
      taps: this.taps,
    };
  }

  dispose(): void {
    this.voice.hush();
    if (current === this) current = null;
  }

  private guest(kind: CritterKind, stage: ActivityStage): Guest {
    const { build, seconds } = CRITTERS[kind];
    const animal = build({
      stage,
      say: tones => this.voice.say(tones),
      splash: (at, size) => this.splash.begin(at, size),
    });
    animal.root.name = `visitor-${kind}`;
    stage.root.add(alive(animal.root));
    return new TimedGuest(kind, animal, seconds, this.voice, this.random);
  }

  private find(guest: Guest, room: Room, isCalm: boolean): CritterSpot | undefined {
    for (const spot of shuffled(this.spots, this.random)) {
      const placed = spot.kind === guest.kind && suited(guest, spot, room, isCalm);
      if (placed) return placed;
    }
  }
}

/** The spot for this animal, with a scale at which it is seen well, if there is room for it. */
function suited(guest: Guest, spot: CritterSpot, room: Room, isCalm: boolean): CritterSpot | undefined {
  const { restPoint, passes } = CRITTERS[spot.kind];
  if (restPoint) {
    const growth = room.growth(guest.ballAt(restPoint(spot), spot.scale));
    const placed = { ...spot, scale: spot.scale * Math.min(growth, MOST_GROWTH) };
    return room.canStay(guest.ballAt(restPoint(placed), placed.scale)) ? placed : undefined;
  }
  const way = passes!(spot).map(point => guest.ballAt(point, spot.scale));
  // Under reduced motion it only rests half-way.
  const shown = isCalm ? [way[Math.floor(way.length / 2)]] : way;
  return room.canTake(shown) ? spot : undefined;
}

/** The parameter "critters" of the page's address: a kind of animal, empty for any other text, or null without it. */
function inspectedCritter(): string | null {
  try {
    const value = new URLSearchParams(location.search).get('critters');
    return value === null || (CRITTER_KINDS as readonly string[]).includes(value) ? value : '';
  } catch {
    return null;
  }
}
