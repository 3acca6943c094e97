// The six places of the jungle as data: what their games and their scenery agree on.

import type { Object3D } from 'three';
import type { VisitorKind } from '../../../../activities/visitors/controller';
import type { JungleKit } from './JungleKit';

export type JunglePlace = 'picnic' | 'spa' | 'bridges' | 'nursery' | 'choir' | 'ferry';

/** In the order of their turns. */
export const JUNGLE_VISITOR_KINDS: Readonly<Record<JunglePlace, readonly VisitorKind[]>> = {
  picnic: ['chameleon', 'crab'],
  spa: ['crab', 'chameleon'],
  bridges: ['chameleon', 'crab'],
  nursery: ['sloth', 'chameleon'],
  choir: ['chameleon', 'sloth'],
  ferry: ['crab', 'sloth', 'chameleon'],
};

const GROUND = -0.02;
/** The picnic table stands so high, and the ravine is so deep, that the trees grow far below the play. */
const GROUNDS: Partial<Record<JunglePlace, number>> = { picnic: -3, bridges: -5 };
export const BANK_TOP = -0.04;

/** The height of the ground that reaches to the hills. */
export const groundLevel = (place: JunglePlace) => GROUNDS[place] ?? GROUND;

/** The height on which plants and animals stand. */
export const landLevel = (place: JunglePlace) => (place === 'bridges' ? BANK_TOP : groundLevel(place));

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
