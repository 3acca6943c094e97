// What each jungle game tells about the place where it is played: how it is seen, what stands and what lives there.

import type { Group, Object3D } from 'three';
import type { VisitorKind } from '../../../../activities/visitors/controller';
import type { Point } from '../../../../world/kit/drawn';
import type { JungleKit } from './JungleKit';
import type { SpotFinder } from './viewpoints';

/** x and z. */
type GroundSpot = readonly [x: number, z: number];
/** Across and down the picture, from 0 to 1, and the height as a part of its shorter side. */
export type Placing = readonly [across: number, down: number, size: number];

export interface JunglePlace {
  name: string;
  /** From where wide and tall screens look, and at what. */
  views: Readonly<Record<'wide' | 'tall' | 'target', Point>>;
  /** The part of a wide view that the game needs, and how much higher it lies. */
  near: readonly [part: number, up: number];
  /** Haze lies over the water; elsewhere it would hide the clouds. */
  hazy?: true;
  /** The play is high up among the treetops. */
  aloft?: true;
  /** The height of the ground that reaches to the hills, and of the land on which plants and animals stand. */
  ground?: number;
  land?: number;
  /** Water runs away between the hills. */
  valley?: true;
  /** A broad river lies where others have their path. */
  river?: true;
  /** How far from the middle the sprouts and pebbles before the stage lie. */
  front?: number;
  /** Flowers and toadstools beside them. */
  flowerBeds?: true;
  /** More bushes than everywhere, with their sizes. */
  bushes?: readonly (readonly [x: number, z: number, size: number])[];
  /** What looks in at the edges of the picture; a branch where the place itself has no room for a sloth. */
  frame: {
    parrot?: { wide: Placing; tall: Placing };
    slothBranch?: { wide?: Placing; tall?: Placing };
    /** Across a wide picture. */
    butterfly?: number;
  };
  butterflies: readonly [GroundSpot, GroundSpot];
  dragonfly?: Point;
  /** Sets up what stands there. */
  build(glade: Glade): void;
  /** What lives there besides the life of every clearing. */
  life?(kit: JungleKit, parent: Group): Motion[];
  /** In the order of their turns. */
  visitors: readonly VisitorKind[];
  /** Where they may turn up, besides on the trees. */
  spots(find: SpotFinder): void;
}

/** Where a butterfly hovers over the flowers at one edge, across from the parrot. */
export const LEFT = 0.07;
export const RIGHT = 0.935;
export const FAR_MEADOW: JunglePlace['butterflies'] = [
  [-2.5, 8.8],
  [2.6, 9.6],
];

const GROUND = -0.02;
/** So far below the play among the treetops the trees grow. */
const FAR_BELOW = -3;

export const groundLevel = ({ ground, aloft }: JunglePlace) => ground ?? (aloft ? FAR_BELOW : GROUND);
export const landLevel = (place: JunglePlace) => place.land ?? groundLevel(place);

/** Poses what it animates at an age in seconds. */
export type Motion = (age: number) => void;

/** What the builders of the scenery are given. */
export interface Glade {
  root: Object3D;
  place: JunglePlace;
  kit: JungleKit;
  /** Where things stand. */
  level: number;
  /** What moves whatever the motion setting says. */
  motions: Motion[];
  /** What is not to be one mesh with the rest: it moves by itself, or is out of many pictures. */
  apart: Object3D[];
}
