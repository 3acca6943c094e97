// Levers, buttons and some wheels give way to the finger, and spring back when it is gone.

import type { Object3D } from 'three';
import { settings } from '../../../../core/settings';
import type { ControlFeel } from './controls';

/** How far a lever leans when it is all the way down, in radians. */
const LEVER_SWING = 0.75;
const BUTTON_DEPTH = 0.06;
/** How fast a control springs back, for a second. */
const SPRING = 14;
const AT_REST = 0.002;

export class ControlSprings {
  /** How far each control is from its rest: wheels in radians, others as a part of the whole way. */
  private readonly bent = new Map<string, number>();
  private readonly rests = new WeakMap<Object3D, number>();

  /** Once a frame, with the step in seconds; `held` is how far the finger has it. */
  pose(name: string, feel: ControlFeel, held: number | undefined, step: number): void {
    const bent = held ?? this.springBack(this.bent.get(name) ?? 0, step);
    this.bent.set(name, bent);
    if ('hub' in feel) feel.wind(bent);
    else if ('arm' in feel) this.move(feel.arm, feel.arm.rotation, 'x', LEVER_SWING * bent);
    else this.move(feel.cap, feel.cap.position, 'z', -BUTTON_DEPTH * bent);
  }

  /** It is at rest from now on. */
  forget(name: string): void {
    this.bent.delete(name);
  }

  private springBack(bent: number, step: number): number {
    const left = bent * Math.exp(-SPRING * step);
    return Math.abs(left) < AT_REST || settings.reducedMotion ? 0 : left;
  }

  private move(part: Object3D, vector: { x: number; z: number }, axis: 'x' | 'z', by: number): void {
    const { rests } = this;
    if (!rests.has(part)) rests.set(part, vector[axis]);
    vector[axis] = rests.get(part)! + by;
  }
}
