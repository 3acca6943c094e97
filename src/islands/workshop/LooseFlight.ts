// A thing that was let go flies by itself: to its place, where its move counts once it has landed, or home.

import type { Object3D } from 'three';
import { applyCarryPose, type CarryPose, localPose, restoreCarry } from '../../activities/kits/carry';
import { settings } from '../../core/settings';
import { clamp01 } from '../../world/kit/easing';

interface Flight<Move> {
  object: Object3D;
  /** In the world; the part goes from 0 to 1. */
  pose(part: number): CarryPose;
  ms: number;
  /** What it means when it has landed; nothing on the way home. */
  move?: Move;
}

/** After a mistake a thing hops home, so that it is seen; otherwise it just goes back. */
export const MISTAKEN_HOMEWARD = { ms: 420, hop: 0.5 };

export class LooseFlight<Move> {
  private flight?: Flight<Move> & { home: CarryPose; began: number };

  /** Something flies, to its place or home. */
  get active(): boolean {
    return this.flight !== undefined;
  }

  /** A thing is on its way to its place. */
  get placing(): boolean {
    return this.flight?.move !== undefined;
  }

  start(flight: Flight<Move>): void {
    this.flight = { ...flight, home: localPose(flight.object), began: performance.now() };
    this.update(this.flight.began);
  }

  /** Once a frame, with the time in ms. Returns the flight at its end; the thing stays there until it is landed. */
  update(now: number): Flight<Move> | undefined {
    const { flight } = this;
    if (!flight) return;
    const { object, pose, ms, move, began } = flight;
    const part = settings.reducedMotion && !move ? 1 : clamp01((now - began) / ms);
    applyCarryPose(object, pose(part), { facing: true });
    return part < 1 ? undefined : flight;
  }

  /** What flies stands as the work was built. */
  land(): void {
    const { flight } = this;
    this.flight = undefined;
    if (flight) restoreCarry(flight.object, flight.home);
  }

  /** For a thing that is gone with its work. */
  forget(): void {
    this.flight = undefined;
  }
}
