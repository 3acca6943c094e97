// What stands for a game on the island, in a file of the game's folder.

import type { Group } from 'three';
import type { MeshKit } from '../../../../world/kit/meshKit';
import type { Animate } from '../../../../world/types';
import { GROUND } from './terrain';

export interface Station {
  x: number;
  z: number;
  /** The group stands on the ground. */
  furnish(kit: MeshKit, group: Group, animate: Animate): void;
}

export const STATION = { height: 0.62, label: 3.3, ring: 1.15 };
/** Where the ground lies as seen from a station. */
export const GROUND_BELOW = GROUND - STATION.height;
