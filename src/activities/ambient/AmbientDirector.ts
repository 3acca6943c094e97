// Brings one small visitor at a time to a free place of the diorama, and passes taps on to it. Visitors never change
// the game: they only move and sound a few tones.

import type { ActivityStage } from '../ActivityStage';
import type { Ball } from '../guests/Guest';
import type { Room, Taken } from '../guests/Room';
import type { PlayTone, VisitorVoice } from '../guests/VisitorVoice';
import { type Habits, shuffled, Visits } from '../guests/Visits';
import { alive } from '../kits/solids';
import type { AmbientSpot, AmbientVisitor, VisitorPhase } from './AmbientVisitor';

export interface AmbientOptions {
  /** What visitors must keep clear of now. */
  taken(): readonly Taken[];
  /** While this is true, visitors stand still. */
  paused(): boolean;
  /** Reduced motion. */
  calm(): boolean;
  play: PlayTone;
  random?: () => number;
}

export interface AmbientState {
  kind?: string;
  phase: VisitorPhase;
  wait?: number;
  x?: number;
  y?: number;
  visible?: boolean;
  radius?: number;
}

export interface SpotDiagnosis {
  at: [x: number, y: number, z: number];
  x: number;
  y: number;
  r: number;
  inView: boolean;
  clear: boolean;
  usable: boolean;
  route: boolean;
  hidden: boolean;
}

/** In seconds; a stay is counted from the start of the arrival. */
export const AMBIENT_TIMING = { first: [9, 20], gap: [20, 45], stay: [14, 20], retry: [4, 8] } as const;

const HABITS: Habits = { ...AMBIENT_TIMING, reach: r => Math.max(40, r + 8), anybody: true };

export class AmbientDirector {
  private readonly visits: Visits<AmbientSpot, AmbientVisitor>;
  private readonly random: () => number;

  constructor(
    stage: ActivityStage,
    readonly visitors: readonly AmbientVisitor[],
    private readonly options: AmbientOptions,
    private readonly voice: VisitorVoice,
  ) {
    this.random = options.random ?? Math.random;
    const group = alive(stage.worldGroup());
    group.name = 'visitors';
    for (const { object } of visitors) group.add(object);
    this.visits = new Visits({
      guests: visitors,
      habits: HABITS,
      voice,
      picture: stage,
      taken: () => options.taken(),
      find: (visitor, room) =>
        shuffled(visitor.spots, this.random)
          .flatMap(spot => visitor.placesAt(spot))
          .find(spot => suits(visitor, spot, room)),
      calm: () => options.calm(),
      random: this.random,
    });
    stage.animate((_elapsed, step) => this.update(step));
  }

  get current(): AmbientVisitor | undefined {
    return this.visits.current;
  }

  update(dt: number): void {
    if (this.options.paused()) this.voice.hush();
    else this.visits.update(dt);
  }

  /** A press in layout pixels that started no control; true when it reached the visitor. */
  tap(x: number, y: number): boolean {
    return !this.options.paused() && this.visits.tap(x, y);
  }

  /** For tests and inspection, like `summon` and `state`: tells how well each spot of a kind would do now. */
  diagnose(kind: string): SpotDiagnosis[] {
    const room = this.visits.look();
    return this.visitors
      .filter(visitor => visitor.kind === kind)
      .flatMap(visitor =>
        visitor.spots.map(spot => {
          const way = wayOf(visitor, spot);
          const ball = way[Math.floor(way.length / 2)] ?? visitor.ballAt(spot.at);
          const { x, y, r } = room.disc(ball);
          const [left, up, near] = ball.middle.toArray().map(part => Math.round(part * 10) / 10);
          return {
            at: [left, up, near],
            x: Math.round(x),
            y: Math.round(y),
            r: Math.round(r),
            inView: room.fitsOnScreen(ball),
            clear: room.isFree(ball),
            usable: visitor.placesAt(spot).some(place => suits(visitor, place, room)),
            route: way.every(part => room.canPass(part)),
            hidden: room.hides(ball),
          };
        }),
      );
  }

  summon(kind: string): boolean {
    return this.visits.invite(kind);
  }

  get state(): AmbientState {
    const { current, disc, wait } = this.visits;
    if (!current || !disc) return { phase: 'away', wait };
    const { x, y, visible, r } = disc;
    return { kind: current.kind, phase: current.phase, x, y, visible, radius: r };
  }
}

const wayOf = (visitor: AmbientVisitor, spot: AmbientSpot): Ball[] =>
  visitor.samples(spot).map(point => visitor.ballAt(point));

/** Whether there is room for the visitor at this spot now. */
function suits(visitor: AmbientVisitor, spot: AmbientSpot, room: Room): boolean {
  const way = wayOf(visitor, spot);
  if (way.length > 0) return room.canTake(way);
  const ball = visitor.ballAt(spot.at);
  return room.canStay(ball) && room.fitsOnScreen({ ...ball, radius: visitor.spread });
}
