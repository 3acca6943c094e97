// Finds the function that builds each game's work, in the game's folder.

import type { OrchardKind } from '../kinds';
import type { WorkBuilder } from '../orchardWork';

const WORKS = import.meta.glob<WorkBuilder>('./*/index.ts', { eager: true, import: 'default' });

export const workOf = (kind: OrchardKind): WorkBuilder => WORKS[`./${kind}/index.ts`];
