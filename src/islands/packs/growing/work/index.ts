// What each orchard game builds its picture with.

import type { OrchardKind } from '../rules';
import { ciderWork } from './cider';
import { harvestWork } from './harvest';
import { marketWork } from './market';
import { nurseryWork } from './nursery';
import type { WorkBuilder } from './orchardWork';
import { pollinateWork } from './pollinate';
import { streamsWork } from './streams';

export const ORCHARD_WORKS: Readonly<Record<OrchardKind, WorkBuilder>> = {
  harvest: harvestWork,
  market: marketWork,
  nursery: nurseryWork,
  pollinate: pollinateWork,
  streams: streamsWork,
  cider: ciderWork,
};
