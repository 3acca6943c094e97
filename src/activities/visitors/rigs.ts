// The surprise visitors, each built from its own file.

import { buildChameleon } from './chameleon';
import { buildCrab } from './crab';
import { buildMole } from './mole';
import { buildPuffer } from './puffer';
import type { VisitorRig, VisitorRigKit } from './rigKit';
import type { VisitorKind } from './schedule';
import { buildSloth } from './sloth';

export const VISITOR_RIGS: Record<VisitorKind, (kit: VisitorRigKit) => VisitorRig> = {
  crab: buildCrab,
  puffer: buildPuffer,
  chameleon: buildChameleon,
  sloth: buildSloth,
  mole: buildMole,
};
