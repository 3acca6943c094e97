// The animals that visit the workshops, and where each may come. A new animal needs a file and a row here.

import type { Ground, VisitPlace } from '../ground';
import { CatVisitor, catPlaces } from './CatVisitor';
import { DuckVisitor, duckPlaces } from './DuckVisitor';
import type { MakerVisitor } from './MakerVisitor';
import { MouseVisitor, mousePlaces } from './MouseVisitor';
import { PigeonVisitor, pigeonPlaces } from './PigeonVisitor';
import { SquirrelVisitor, squirrelPlaces } from './SquirrelVisitor';

const VISITORS = {
  cat: { Visitor: CatVisitor, places: catPlaces },
  duck: { Visitor: DuckVisitor, places: duckPlaces },
  mouse: { Visitor: MouseVisitor, places: mousePlaces },
  pigeon: { Visitor: PigeonVisitor, places: pigeonPlaces },
  squirrel: { Visitor: SquirrelVisitor, places: squirrelPlaces },
};

export type MakerVisitorKind = keyof typeof VISITORS;
export type VisitSite = ReturnType<(typeof VISITORS)[MakerVisitorKind]['places']>[number]['site'];

/** The visitor accepts only sites of its own kind. */
export const createMakerVisitor = (
  kind: MakerVisitorKind,
  ...host: ConstructorParameters<typeof MakerVisitor>
) => new VISITORS[kind].Visitor(...host) as MakerVisitor<VisitSite>;

export const visitPlaces = (kind: MakerVisitorKind, ground: Ground): VisitPlace<VisitSite>[] =>
  VISITORS[kind].places(ground);

export { PigeonVisitor };
