// Moves levers, buttons and wheels with the finger, and lets them spring back when it is gone.

import { settings } from '../../../../core/settings';
import type { MakerInput } from './work';

/** How fast a control springs back. */
const SPRING = 14;
const AT_REST = 0.002;

export class ControlSprings {
  /** How far each control is from its rest: wheels in radians, others as a part of their whole way. */
  private readonly bent = new Map<string, number>();
  /** How each control moves. A different control of the next phase may have the same name: it must start at rest. */
  private readonly ways = new Map<string, string>();
  private held?: string;

  at(name: string): number {
    return this.bent.get(name) ?? 0;
  }

  /** Tells how far the finger holds a control from its rest. */
  bend(name: string, by: number): void {
    this.held = name;
    this.bent.set(name, by);
  }

  /** Poses all controls. Called once a frame, with the step in seconds. */
  poseControls(controls: readonly MakerInput[], step: number): void {
    for (const { name, feel } of controls) {
      if (!feel) continue;
      if (this.ways.get(name) !== feel.way) this.bent.delete(name);
      this.ways.set(name, feel.way);
      const stays = name === this.held || (feel.way === 'turn' && feel.free);
      if (!stays) this.bent.set(name, springBack(this.at(name), step));
      feel.pose(this.at(name));
    }
    this.held = undefined;
  }
}

function springBack(bent: number, step: number): number {
  const left = bent * Math.exp(-SPRING * step);
  return Math.abs(left) < AT_REST || settings.reducedMotion ? 0 : left;
}
