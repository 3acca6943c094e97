// What each reef game tells about the place where it is played: how it is seen, what stands and what lives there.

import type { Group } from 'three';
import type { ActivityStage } from '../../../activities/ActivityStage';
import type { Point } from '../../../world/kit/drawn';

export interface ReefPlace {
  /** The nodes of its scenery are named after it. */
  name: string;
  /** From where wide and tall screens look, and at what. */
  views: Readonly<Record<'wide' | 'tall' | 'target', Point>>;
  /** The part of a wide view that the game needs, and how much higher it lies. */
  near: readonly [part: number, up: number];
  water: number;
  sand: number;
  /** How much of their colour and light the corals keep, so that they are no louder than what swims before them. */
  corals: Readonly<Record<'colour' | 'light', number>>;
  /** x and z of where bubbles rise. */
  vents: readonly (readonly [x: number, z: number])[];
  /** How far to the side the fish swim behind the stage. */
  swimmers: number;
  /** The size of a crab that comes by. */
  crabs: number;
  /** The banks at both edges of the picture: never nearer to its middle than this, and what grows on one. */
  banks: { least: number; build(stage: ActivityStage, bank: Group, side: -1 | 1): void };
  /** What stands behind the game. */
  build(stage: ActivityStage): void;
  /** A floor of its own reaches to the child; so far there is no sand. */
  floorEnds?: number;
}

export const CALM_CORALS = { colour: 0.74, light: 0.92 };
/** Middle and radii of the rock that a bank is. */
export const BANK: readonly [at: Point, radii: Point] = [
  [0, 0.4, 0],
  [2.2, 0.6, 2.1],
];
