// The surprise visitors. A new one is a file and a row.

import { chameleon } from './chameleon';
import { crab } from './crab';
import { mole } from './mole';
import { puffer } from './puffer';
import type { Visitor } from './rigKit';
import { sloth } from './sloth';

const KINDS = { crab, puffer, chameleon, sloth, mole };

export type VisitorKind = keyof typeof KINDS;
export const VISITOR_RIGS: Record<VisitorKind, Visitor> = KINDS;
