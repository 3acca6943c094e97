// What the animals that visit a core activity have in common: what they are given, how they blink, and how they fly.

import type { Group, Object3D, Vector3Like } from 'three';
import { ease } from '../../world/kit/easing';
import type { ActivityStage } from '../ActivityStage';
import type { Animal, Seconds } from '../guests/TimedGuest';
import type { VisitorTone } from '../guests/VisitorVoice';
import { arcPoint, headingTo } from './ways';

/** Where an animal can visit. */
export interface Spot<Kind extends string> {
  kind: Kind;
  /** The animal's size there. */
  scale: number;
}

/** What an activity gives its animals. */
export interface Surroundings {
  stage: ActivityStage;
  say(tones: readonly VisitorTone[]): void;
  /** Rings and drops on the water. */
  splash(at: Vector3Like, size: number): void;
}

/** One kind of animal, in a file of its own. */
export interface Critter<Place> {
  build(surroundings: Surroundings): Animal<Place>;
  seconds(place: Place): Seconds;
  /** Where its feet are while it stays. */
  restPoint?(place: Place): Vector3Like;
  /** For an animal that only passes: points along its way. */
  passes?(place: Place): readonly Vector3Like[];
}

const SHUT = 0.15;
/** The yaw comes last, so that a pitch lifts the nose whichever way the animal heads. */
export const HEADING_ORDER = 'YXZ';

export function openEyes(eyes: readonly Group[], openness = 1): void {
  for (const eye of eyes) eye.scale.y = openness;
}

/** Shuts the eyes for a moment in each period. */
export function blink(eyes: readonly Group[], time: number, period: number): void {
  openEyes(eyes, time % period >= 0.13 ? 1 : SHUT);
}

export const shutEyes = (eyes: readonly Group[]) => openEyes(eyes, SHUT);

/** The yaw with which an animal at this point looks at the child. */
export const towardsChild = ({ camera }: ActivityStage, point: Vector3Like) =>
  headingTo(point, camera.position);

/** Puts an animal at this part of its flight, with its nose ahead. */
export function fly(
  animal: Object3D,
  from: Vector3Like,
  to: Vector3Like,
  lift: number,
  part: number,
  pitch: number,
): void {
  const { x, z } = arcPoint(from, to, lift, ease(part), animal.position);
  const ahead = arcPoint(from, to, lift, ease(Math.min(1, part + 0.02)), { x: 0, y: 0, z: 0 });
  const moves = Math.hypot(ahead.x - x, ahead.z - z) > 1e-5;
  if (moves) animal.rotation.set(pitch, headingTo(animal.position, ahead), 0, HEADING_ORDER);
}
