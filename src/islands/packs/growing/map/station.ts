// What the file `station` in each game's folder tells: where the game's station is on the island, and how to build it.

import type { Group } from 'three';
import type { MeshKit } from '../../../../world/kit/meshKit';
import type { Animate } from '../../../../world/types';
import { GROUND } from './terrain';

export interface Station {
  x: number;
  z: number;
  /** Builds the station in a group that stands on the ground. */
  furnish(kit: MeshKit, group: Group, animate: Animate): void;
}

export const STATION = { height: 0.62, label: 3.3, ring: 1.15 };
/** The height of the ground around a station, in the station's own space. */
export const GROUND_BELOW = GROUND - STATION.height;
