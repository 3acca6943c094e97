// How a round stops while nobody can play, keeps its time, hands out its reward, and lets a prop be carried
// under the finger. All times are in milliseconds.

import { CatmullRomCurve3, MathUtils, type Object3D, type Quaternion, Vector3 } from 'three';
import type { ActivityStage } from '../ActivityStage';
import { pointUnderFinger } from './underFinger';

const AWARD_PAUSE_MS = 700;
/** A reward waits until the scene has been drawn this often. */
const AWARD_FRAMES = 2;
/** How far in front of the camera a carried prop hangs. */
const CARRY_DEPTH = 3;
const NEAREST_GRIP = 0.1;

/** Whether the child can play now: the game has the focus, the page is seen, both canvases can draw. */
export class AvailabilityTracker {
  private readonly blurred = new Set<string>();
  private hidden = false;
  private contexts = new Set<EventTarget>();

  get unavailable(): boolean {
    return this.blurred.size > 0 || this.hidden || this.contexts.size > 0;
  }

  get lostContexts(): number {
    return this.contexts.size;
  }

  blur(source: string): void {
    this.blurred.add(source);
  }

  focus(source: string): void {
    this.blurred.delete(source);
  }

  visibility(hidden: boolean): void {
    this.hidden = hidden;
  }

  lost(canvas: EventTarget): void {
    this.contexts.add(canvas);
  }

  restored(canvas: EventTarget): void {
    this.contexts.delete(canvas);
  }

  /** Takes the present state of a scene that was just built; lost focus stays lost. */
  rebuild(hidden: boolean, canvases: readonly { target: EventTarget; lost: boolean }[]): void {
    this.hidden = hidden;
    this.contexts = new Set(canvases.filter(canvas => canvas.lost).map(canvas => canvas.target));
  }
}

/** Action time: the wall clock without the pauses. */
export class ActionClock {
  private pausedAt?: number;
  private excluded = 0;

  now(wall: number): number {
    return (this.pausedAt ?? wall) - this.excluded;
  }

  pause(wall: number): void {
    this.pausedAt ??= wall;
  }

  resume(wall: number): void {
    if (this.pausedAt === undefined) return;
    this.excluded += wall - this.pausedAt;
    this.pausedAt = undefined;
  }
}

/** Hands out each round's reward once, a moment after the round is done. Its times are action time. */
export class AwardQueue<Goal> {
  private readonly rounds = new Set<number>();
  private queue: { goal: Goal; due: number; frames: number }[] = [];

  get pending(): number {
    return this.queue.length;
  }

  requested(round: number): boolean {
    return this.rounds.has(round);
  }

  request(round: number, goal: Goal, now: number): void {
    if (this.rounds.has(round)) return;
    this.rounds.add(round);
    this.queue.push({ goal, due: now + AWARD_PAUSE_MS, frames: 0 });
  }

  /** Lets a scene that was just built show itself before the reward comes. */
  rebuild(now: number): void {
    for (const award of this.queue) {
      award.due = Math.max(award.due, now + AWARD_PAUSE_MS);
      award.frames = 0;
    }
  }

  /** Once a frame: the goals whose reward is due now. */
  settle(now: number, available: boolean, busy: boolean): Goal[] {
    if (!available || busy) return [];
    const due = this.queue.filter(award => ++award.frames >= AWARD_FRAMES && now >= award.due);
    this.queue = this.queue.filter(award => !due.includes(award));
    return due.map(award => award.goal);
  }
}

export function travelProgress(start: number, now: number, duration = 450): number {
  return MathUtils.clamp((now - start) / duration, 0, 1);
}

export function smoothstep(t: number): number {
  return t * t * (3 - 2 * t);
}

/** One of three ways that start straight ahead and end at the left, in the middle or at the right. */
export function laneRoute(lane: number): CatmullRomCurve3 {
  const end = (lane - 1) * 4;
  return new CatmullRomCurve3([
    new Vector3(0, 0, 2),
    new Vector3(0, 0, 0),
    new Vector3(0.6 * end, 0, -2.5),
    new Vector3(end, 0, -5.5),
  ]);
}

/** The heading turns an object's +x axis along the route. */
export function laneRoutePose(lane: number, t: number): { position: Vector3; heading: number } {
  const route = laneRoute(lane);
  const { x, z } = route.getTangent(t);
  return { position: route.getPoint(t), heading: Math.atan2(-z, x) };
}

/** How a prop was held at pick-up. */
export interface CarryGrip {
  position: Vector3;
  scale: Vector3;
  quaternion: Quaternion;
  worldScale: Vector3;
  /** Distance in front of the camera. */
  depth: number;
  /** From the finger to the prop, in layout pixels. */
  offset: { x: number; y: number };
}

export interface CarryPose {
  position: Vector3;
  scale: Vector3;
}

/** Reads the prop's pose as its home: settle a help wobble on it first. */
export function beginCarry(stage: ActivityStage, object: Object3D, x: number, y: number): CarryGrip {
  const point = stage.project(object);
  const distance = object.getWorldPosition(new Vector3()).sub(stage.camera.position);
  const view = stage.camera.getWorldDirection(new Vector3());
  return {
    position: object.position.clone(),
    scale: object.scale.clone(),
    quaternion: object.quaternion.clone(),
    worldScale: object.getWorldScale(new Vector3()),
    depth: Math.max(NEAREST_GRIP, distance.dot(view)),
    offset: { x: point.x - x, y: point.y - y },
  };
}

/** The world pose under the finger: near the camera, as large to the eye as it was at pick-up. */
export function carryPoseAt(stage: ActivityStage, x: number, y: number, grip: CarryGrip): CarryPose {
  return {
    position: pointUnderFinger(stage, x + grip.offset.x, y + grip.offset.y, CARRY_DEPTH),
    scale: grip.worldScale.clone().multiplyScalar(CARRY_DEPTH / grip.depth),
  };
}

export function applyCarryPose(object: Object3D, { position, scale }: CarryPose): void {
  object.position.copy(position);
  object.scale.copy(scale);
  if (!object.parent) return;
  object.parent.updateWorldMatrix(true, false);
  object.parent.worldToLocal(object.position);
  object.scale.divide(object.parent.getWorldScale(new Vector3()));
}

export function restoreCarry(object: Object3D, { position, scale, quaternion }: CarryGrip): void {
  object.position.copy(position);
  object.scale.copy(scale);
  object.quaternion.copy(quaternion);
}
