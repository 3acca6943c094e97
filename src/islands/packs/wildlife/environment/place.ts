// The description of the place where a jungle game is played: how it is seen, and what stands and lives there.

import type { CatmullRomCurve3, Group, Object3D } from 'three';
import type { VisitorKind } from '../../../../activities/visitors/VisitorController';
import type { Point } from '../../../../world/kit/drawn';
import type { Motion } from '../../../habitat/motion';
import type { JungleKit } from './JungleKit';
import type { SpotFinder } from './viewpoints';

/** x and z. */
type GroundSpot = readonly [x: number, z: number];
/** A place in the picture: across and down it, from 0 to 1, and the thing's height as a part of its shorter side. */
export type Placing = readonly [across: number, down: number, size: number];

export interface JunglePlace {
  name: string;
  /** Where the camera stands on wide and on tall screens, and what it looks at. */
  views: Readonly<Record<'wide' | 'tall' | 'target', Point>>;
  /** The part of a wide screen's view that the game needs, and how much higher than its middle this part lies. */
  near: readonly [part: number, up: number];
  /** The distance is hazy. Where clouds are in view, haze would hide them. */
  hazy?: true;
  /** The game is played high up among the treetops. */
  aloft?: true;
  /** The height of the ground that reaches to the hills, and of the land on which plants and animals stand. */
  ground?: number;
  land?: number;
  /** The hills leave a valley open in the middle, where the water runs. */
  valley?: true;
  /** A broad river lies where other places have their path. */
  river?: true;
  /** The z of the sprouts and pebbles before the stage. Without it sprouts grow at its sides only. */
  front?: number;
  /** Flowers and toadstools grow beside the sprouts and pebbles. */
  flowerBeds?: true;
  /** Bushes besides those that every place has. */
  bushes?: readonly (readonly [x: number, z: number, size: number])[];
  /** What looks in at the edges of the picture. A sloth's branch is for places that have no room for a sloth. */
  frame: {
    parrot?: { wide: Placing; tall: Placing };
    slothBranch?: { wide?: Placing; tall?: Placing };
    /** How far across a wide picture the butterfly hovers, from 0 to 1. */
    butterfly?: number;
  };
  butterflies: readonly [GroundSpot, GroundSpot];
  dragonfly?: Point;
  /** Builds the place's own scenery. */
  build(glade: Glade): void;
  /** Animals and movements besides those of every place. */
  life?(kit: JungleKit, parent: Group): Motion[];
  /** The visitors, in the order in which they take turns. */
  visitors: readonly VisitorKind[];
  /** Names the spots for visitors, besides the trees. */
  spots(find: SpotFinder): void;
}

/** The butterfly hovers over the flowers at the left or the right edge, opposite the parrot. */
export const LEFT = 0.085;
export const RIGHT = 0.915;
export const FAR_MEADOW: JunglePlace['butterflies'] = [
  [-2.5, 8.8],
  [2.6, 9.6],
];

const GROUND = -0.02;
/** The ground of a place that is `aloft`: so far below the game the trees grow. */
const FAR_BELOW = -3;

export const groundLevel = ({ ground, aloft }: JunglePlace) => ground ?? (aloft ? FAR_BELOW : GROUND);
export const landLevel = (place: JunglePlace) => place.land ?? groundLevel(place);

/** What all builders of the scenery need. */
export interface Glade {
  root: Object3D;
  place: JunglePlace;
  kit: JungleKit;
  /** The height of the ground on which things stand. */
  level: number;
  /** Where a brook runs in front. It is built last, but nothing else may stand in it. */
  brook?: CatmullRomCurve3;
  /** Builders add what they want to be called each frame, except with calm motion. */
  motions: Motion[];
  /** Things that are not merged with the rest, since they move by themselves or are often out of view. */
  apart: Object3D[];
}
