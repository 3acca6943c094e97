// The games of the orchard that are built.

import type { OrchardKind } from '../rules';
import { harvestWork } from './harvest';
import type { WorkBuilder } from './orchardWork';

export const ORCHARD_WORKS: Partial<Record<OrchardKind, WorkBuilder>> = {
  harvest: harvestWork,
};
