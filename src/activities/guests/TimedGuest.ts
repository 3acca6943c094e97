// A guest whose phases have known lengths: it arrives, stays, reacts to a tap, and leaves. Its `Animal` is a body that
// can be posed for each moment of them. With reduced motion it appears and vanishes at once, and reacts in one still
// pose.

import { type Group, type Object3D, Vector3, type Vector3Like } from 'three';
import type { Ball, Guest, Phase } from './Guest';
import type { VisitorTone, VisitorVoice } from './VisitorVoice';
import { pickInRange, type Range } from './Visits';

export interface PoseRequest {
  phase: Phase;
  /** Seconds since the phase began, and the length of the phase. */
  t: number;
  d: number;
  /** Seconds since the visit began. */
  age: number;
  reduced: boolean;
  /** Whether it was tapped in this visit. */
  startled: boolean;
}

/** The lengths of its phases. A phase that is left out is skipped. */
export interface Seconds {
  arrive?: number;
  stay: number | Range;
  react: number;
  leave?: number;
  /** It leaves as part of its reaction to a tap, so that no phase "leave" follows. */
  fleesAtOnce?: boolean;
  /** Lengths under reduced motion. */
  calm?: { stay?: number; react?: number };
}

export interface Animal<Place> {
  root: Group;
  /** The middle of the body. */
  center: Object3D;
  /** The body's radius while the root has a scale of 1. */
  radius: number;
  /** The tones of its reaction to a tap. */
  cues: readonly VisitorTone[];
  /** Called when a visit to this place begins. */
  place(place: Place): void;
  /** Called when a phase begins; "away" means that the visit is over. */
  begin?(place: Place, request: PoseRequest): void;
  pose(request: PoseRequest, place: Place): void;
  /** Whether a tap reaches it now. Without this it is reached whenever it arrives or stays. */
  hears?(request: PoseRequest): boolean;
}

const UP = new Vector3(0, 1, 0);

const NEXT: Record<Phase, Phase> = {
  away: 'arrive',
  arrive: 'stay',
  stay: 'leave',
  react: 'leave',
  leave: 'away',
};

export class TimedGuest<Place> implements Guest<Place> {
  phase: Phase = 'away';
  /** Seconds since the phase began. */
  t = 0;
  startled = false;
  place?: Place;
  private age = 0;
  private seconds!: Seconds;
  private stayFor = 0;

  constructor(
    readonly kind: string,
    readonly animal: Animal<Place>,
    private readonly secondsAt: (place: Place) => Seconds,
    private readonly voice: VisitorVoice,
    private readonly random: () => number = Math.random,
  ) {
    animal.root.visible = false;
  }

  get away(): boolean {
    return this.phase === 'away';
  }

  get ball(): Ball {
    const { root, center, radius } = this.animal;
    root.updateWorldMatrix(true, true);
    return { middle: center.getWorldPosition(new Vector3()), radius: radius * root.scale.x };
  }

  /** The ball around its body if its feet were here. */
  ballAt({ x, y, z }: Vector3Like, scale: number, up = UP): Ball {
    const { center, radius } = this.animal;
    const middle = new Vector3(x, y, z).addScaledVector(up, center.position.y * scale);
    return { middle, radius: radius * scale };
  }

  begin(place: Place, calm: boolean): void {
    this.place = place;
    this.seconds = this.secondsAt(place);
    const { stay } = this.seconds;
    this.stayFor = typeof stay === 'number' ? stay : pickInRange(stay, this.random);
    this.age = 0;
    this.startled = false;
    this.animal.root.visible = true;
    this.animal.place(place);
    this.enter('arrive', calm);
    this.step(0, calm);
  }

  step(dt: number, calm: boolean): void {
    if (this.away) return;
    this.t += dt;
    this.age += dt;
    for (let length = this.length(calm); this.t >= length; length = this.length(calm)) {
      const late = this.t - length;
      const goes = this.phase === 'react' && this.seconds.fleesAtOnce;
      this.enter(goes ? 'away' : NEXT[this.phase], calm);
      if (this.away) return;
      this.t = late;
    }
    this.animal.pose(this.request(calm), this.place!);
  }

  tap(calm: boolean): boolean {
    const { animal, phase } = this;
    const settled = phase === 'arrive' || phase === 'stay';
    if (!settled || !animal.root.visible || animal.hears?.(this.request(calm)) === false) return false;
    this.startled = true;
    this.enter('react', calm);
    this.voice.say(animal.cues);
    this.step(0, calm);
    return true;
  }

  leave(calm: boolean): void {
    if (this.phase === 'stay' && this.seconds.leave) this.enter('leave', calm);
  }

  private enter(phase: Phase, calm: boolean): void {
    this.phase = phase;
    this.t = 0;
    this.animal.begin?.(this.place!, this.request(calm));
    if (phase === 'away') this.animal.root.visible = false;
  }

  private length(calm: boolean): number {
    const { arrive = 0, react, leave = 0, calm: still } = this.seconds;
    switch (this.phase) {
      case 'arrive':
        return calm ? 0 : arrive;
      case 'stay':
        return (calm && still?.stay) || this.stayFor;
      case 'react':
        return (calm && still?.react) || react;
      case 'leave':
        return calm ? 0 : leave;
      default:
        return Number.POSITIVE_INFINITY;
    }
  }

  private request(calm: boolean): PoseRequest {
    const { phase, t, age, startled } = this;
    return { phase, t, d: this.length(calm), age, reduced: calm, startled };
  }
}
