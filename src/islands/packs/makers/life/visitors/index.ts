// The five animals that visit the workshops, each where its kind of place is.

import type { MakerVisitorKind } from '../../place';
import { type CatSite, CatVisitor } from './CatVisitor';
import { type DuckSite, DuckVisitor } from './DuckVisitor';
import type { MakerVisitor } from './MakerVisitor';
import { type MouseSite, MouseVisitor } from './MouseVisitor';
import { type PigeonSite, PigeonVisitor } from './PigeonVisitor';
import { type SquirrelSite, SquirrelVisitor } from './SquirrelVisitor';

export type VisitSite = CatSite | DuckSite | MouseSite | PigeonSite | SquirrelSite;

type Host = ConstructorParameters<typeof MakerVisitor>;

const VISITORS = {
  cat: CatVisitor,
  duck: DuckVisitor,
  mouse: MouseVisitor,
  pigeon: PigeonVisitor,
  squirrel: SquirrelVisitor,
};

/** It takes only sites of its own kind. */
export const createMakerVisitor = (kind: MakerVisitorKind, ...host: Host) =>
  new VISITORS[kind](...host) as MakerVisitor<VisitSite>;

export { DuckVisitor, PigeonVisitor };
