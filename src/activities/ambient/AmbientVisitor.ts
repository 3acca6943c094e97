// The base of the small visitors of the orchard and the sky: the places where they may be, and the phases of a visit.
// Each kind adds its model and its motion.

import { Group, Vector3 } from 'three';
import type { Point } from '../../world/kit/drawn';
import type { Ball, Guest, Phase } from '../guests/Guest';
import type { VisitorVoice } from '../guests/VisitorVoice';

export type { Phase as VisitorPhase } from '../guests/Guest';

export interface AmbientSpot {
  /** Where the visitor settles. */
  readonly at: Vector3;
  readonly heading: number;
  /** -1 left of the middle, 1 right of it. */
  readonly side?: number;
  /** Where it comes from: behind a bush, out of the sky. */
  readonly from?: Vector3;
  /** The end of a path that starts at `at`. */
  readonly to?: Vector3;
}

export abstract class AmbientVisitor<Spot extends AmbientSpot = AmbientSpot> implements Guest<Spot> {
  phase: Phase = 'away';
  /** Seconds since the phase began. */
  t = 0;
  spot?: Spot;
  readonly object = new Group();
  /** The middle of the body; taps aim at it. */
  readonly focus = new Vector3();

  /** `reach` is the visitor's radius in world units. */
  constructor(
    readonly kind: string,
    readonly reach: number,
    readonly spots: readonly Spot[],
    protected readonly voice: VisitorVoice,
  ) {
    this.object.name = `visitor-${kind}`;
    this.object.visible = false;
  }

  /** How high the middle of the body is over its place. */
  protected get height(): number {
    return 0;
  }

  /** From the middle of the body to its farthest tip, in world units. All of this must be on the screen. */
  get spread(): number {
    return this.reach;
  }

  /** The ball around its body if it were at this place. */
  ballAt({ x, y, z }: Vector3): Ball {
    return { middle: new Vector3(x, y + this.height, z), radius: this.reach };
  }

  get ball(): Ball {
    return { middle: this.focus, radius: this.reach };
  }

  get away(): boolean {
    return this.phase === 'away';
  }

  begin(spot: Spot, calm: boolean): void {
    this.spot = spot;
    this.object.visible = true;
    this.go('arrive');
    this.enter(calm);
    this.animate(0, calm);
  }

  go(phase: Phase): void {
    this.phase = phase;
    this.t = 0;
    if (phase === 'away') this.object.visible = false;
  }

  step(dt: number, calm: boolean): void {
    // With reduced motion nobody is seen leaving: a visitor that is on its way out when it is switched on is gone at
    // once.
    if (calm && (this.phase === 'react' || this.phase === 'leave')) this.go('away');
    if (this.away) return;
    this.t += dt;
    this.animate(dt, calm);
  }

  /** Whether the visitor answers. */
  tap(calm: boolean): boolean {
    if (!this.settled) return false;
    this.go(calm ? 'away' : 'react');
    this.cheer(calm);
    return true;
  }

  leave(calm: boolean): void {
    if (this.phase !== 'stay') return;
    this.go(calm ? 'away' : 'leave');
    if (!calm) this.depart();
  }

  /** Whether it arrives or stays, and is not on its way out. */
  get settled(): boolean {
    return this.phase === 'arrive' || this.phase === 'stay';
  }

  /** How far from a spot it may settle instead, if something is in the way there. */
  protected get beside(): readonly Point[] {
    return [];
  }

  /** The places where it can settle at a spot, with the spot itself first. */
  placesAt(spot: Spot): Spot[] {
    return [
      spot,
      ...this.beside.map(([x, y, z]) => ({ ...spot, at: spot.at.clone().add(new Vector3(x, y, z)) })),
    ];
  }

  /** Points along the way of a visitor that only passes. */
  samples(_spot: Spot): readonly Vector3[] {
    return [];
  }

  protected enter(_calm: boolean): void {}

  protected cheer(_calm: boolean): void {}

  /** Prepares its way out, if nobody has tapped it. */
  protected depart(): void {}

  /**
   * Poses the model and `focus` for this moment of the phase. It also ends the phases: with "stay" after the arrival,
   * and "away" at last.
   */
  protected abstract animate(dt: number, calm: boolean): void;
}
