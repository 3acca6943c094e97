// The description of the place where a reef game is played: how it is seen, and what stands and lives there.

import type { Group } from 'three';
import type { ActivityStage } from '../../../activities/ActivityStage';
import type { Point } from '../../../world/kit/drawn';

export interface ReefPlace {
  /** The names of its scenery's nodes begin with it. */
  name: string;
  /** Where the camera stands on wide and on tall screens, and what it looks at. */
  views: Readonly<Record<'wide' | 'tall' | 'target', Point>>;
  /** The part of a wide screen's view that the game needs, and how much higher than its middle this part lies. */
  near: readonly [part: number, up: number];
  water: number;
  sand: number;
  /** How much of their colour and brightness the corals keep, so that the game's things stand out before them. */
  corals: Readonly<Record<'colour' | 'light', number>>;
  /** Where bubbles rise. */
  vents: readonly (readonly [x: number, z: number])[];
  /** How far to the side the fish swim behind the stage. */
  swimmers: number;
  /** The size of the crab that visits. */
  crabs: number;
  /** The banks at both edges of the picture. `least` is how far from the middle they stay at least. */
  banks: { least: number; build(stage: ActivityStage, bank: Group, side: -1 | 1): void };
  /** Builds the scenery behind the game. */
  build(stage: ActivityStage): void;
  /** The z at which the place's own floor ends, if it has one: the sand begins only there. */
  floorEnds?: number;
}

export const CALM_CORALS = { colour: 0.74, light: 0.92 };
/** The middle and the radii of a bank's rock. */
export const BANK: readonly [at: Point, radii: Point] = [
  [0, 0.4, 0],
  [2.2, 0.6, 2.1],
];
