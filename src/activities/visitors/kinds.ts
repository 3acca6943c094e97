// Lists the surprise visitors. A new visitor is a file and a row here.

import { chameleon } from './chameleon';
import { crab } from './crab';
import { mole } from './mole';
import { puffer } from './puffer';
import type { Visitor } from './rigKit';
import { sloth } from './sloth';

const KINDS = { crab, puffer, chameleon, sloth, mole };

export type VisitorKind = keyof typeof KINDS;
export const VISITOR_RIGS: Record<VisitorKind, Visitor> = KINDS;
