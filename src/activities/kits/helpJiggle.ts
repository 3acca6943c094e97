// Makes the things that the help points at squash and twist gently, those of the next move the most.

import { type Object3D, type Quaternion, Vector3 } from 'three';

const NEXT_STRENGTH = 1;
const SHOWN_STRENGTH = 0.45;
const SPEED = 7;
const SQUASH = 0.07;
/** Radians. */
const TWIST = 0.14;
const PHASE_STEP = 1.7;
const UP = new Vector3(0, 1, 0);

/** A control's name and the object that shows it. */
export interface WobbleTarget {
  name: string;
  object: Object3D;
}

interface Wobble {
  /** The pose to wobble about, and the one set last: whatever else it has now was set by somebody else. */
  baseQ: Quaternion;
  baseS: Vector3;
  appliedQ: Quaternion;
  appliedS: Vector3;
  phase: number;
}

export class HelpJiggle {
  private readonly items = new Map<Object3D, Wobble>();
  private names: readonly string[] = [];
  private next: readonly string[] = [];

  want(names: readonly string[], next: readonly string[] = []): void {
    this.names = names;
    this.next = next;
  }

  get active(): boolean {
    return this.names.length > 0 || this.next.length > 0;
  }

  /** Once a frame, with the time in seconds. The targets are asked for only when something wobbles. */
  update(targets: () => readonly WobbleTarget[], time: number, reduced: boolean): void {
    if (!this.active && this.items.size === 0) return;
    const strengths = this.active && !reduced ? this.strengths(targets()) : new Map<Object3D, number>();
    for (const object of this.items.keys()) if (!strengths.has(object)) this.settle(object);
    let phase = 0;
    for (const [object, strength] of strengths) {
      let wobble = this.items.get(object);
      if (!wobble) {
        phase += PHASE_STEP;
        wobble = newWobble(object, phase);
        this.items.set(object, wobble);
      }
      pose(object, wobble, strength, time);
    }
  }

  /** Puts an object back to its own pose. Call it before that pose is read, as when the object is picked up. */
  settle(object: Object3D): void {
    const wobble = this.items.get(object);
    if (!wobble) return;
    this.items.delete(object);
    if (object.quaternion.equals(wobble.appliedQ)) object.quaternion.copy(wobble.baseQ);
    if (object.scale.equals(wobble.appliedS)) object.scale.copy(wobble.baseS);
  }

  clear(): void {
    for (const object of this.items.keys()) this.settle(object);
    this.want([]);
  }

  private strengths(targets: readonly WobbleTarget[]): Map<Object3D, number> {
    const strengths = new Map<Object3D, number>();
    for (const { name, object } of targets) {
      const strength = this.next.includes(name)
        ? NEXT_STRENGTH
        : this.names.includes(name)
          ? SHOWN_STRENGTH
          : 0;
      if (strength > (strengths.get(object) ?? 0)) strengths.set(object, strength);
    }
    return strengths;
  }
}

function newWobble({ quaternion, scale }: Object3D, phase: number): Wobble {
  return {
    baseQ: quaternion.clone(),
    baseS: scale.clone(),
    appliedQ: quaternion.clone(),
    appliedS: scale.clone(),
    phase,
  };
}

function pose(object: Object3D, wobble: Wobble, strength: number, time: number): void {
  if (!object.quaternion.equals(wobble.appliedQ)) wobble.baseQ.copy(object.quaternion);
  if (!object.scale.equals(wobble.appliedS)) wobble.baseS.copy(object.scale);
  const beat = SPEED * time + wobble.phase;
  const squash = SQUASH * strength * Math.sin(beat);
  const twist = TWIST * strength * Math.sin(beat / 2);
  wobble.appliedS.set(1 + squash, 1 - squash, 1 + squash).multiply(wobble.baseS);
  wobble.appliedQ.setFromAxisAngle(UP, twist).premultiply(wobble.baseQ);
  object.scale.copy(wobble.appliedS);
  object.quaternion.copy(wobble.appliedQ);
}
