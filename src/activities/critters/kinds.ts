// Lists the animals that visit the core activities. A new animal is a file and a row here.

import type { Critter } from './critter';
import { dolphin } from './dolphin';
import { frog } from './frog';
import { hedgehog } from './hedgehog';
import { ladybird } from './ladybird';
import { owl } from './owl';

const KINDS = { frog, hedgehog, ladybird, dolphin, owl };

export type CritterKind = keyof typeof KINDS;
export type CritterSpot = Parameters<(typeof KINDS)[CritterKind]['seconds']>[0];

export const CRITTER_KINDS = Object.keys(KINDS) as CritterKind[];
/** The types are widened here: each animal is only given places of its own kind. */
export const CRITTERS = KINDS as Record<CritterKind, Critter<CritterSpot>>;
