// The pieces of which the makers' works are made, by their kinds. Every builder adds one group at the parent's origin
// and returns it.

import { Box3, CylinderGeometry, type Group, type Object3D, Vector3 } from 'three';
import type { MeshKit } from '../../../../world/kit/meshKit';
import type { MakerState } from '../rules/state';
import { makerGear } from './gears';
import { boatPart, bridgeDeck, crate, SAIL } from './harbour';
import { namedGroup } from './namedGroup';
import { makerColor } from './palette';
import { loomTassel, mosaicTile, musicToken, paintPot, stamp, yarnSpool } from './studio';
import {
  arrow,
  castleBlock,
  castleRoof,
  kiteRibbon,
  kiteSpar,
  puzzlePiece,
  ribbon,
  robotButton,
  trackTile,
} from './toys';

export * from './bird';
export { cogWheel, gearOutline, makerGear } from './gears';
export * from './harbour';
export { namedGroup } from './namedGroup';
export * from './palette';
export * from './studio';
export * from './thin';
export * from './toys';

/** Builds the work of a state, or a finished one without a state. Returns its moving parts in a fixed order. */
export type WorkBuilder = (kit: MeshKit, root: Group, state?: MakerState) => Object3D[];

type PieceBuilder = (kit: MeshKit, parent: Object3D, index: number, colour: number) => Group;

const PIECES = new Map<string, PieceBuilder>(
  Object.entries({
    boatpart: (kit, parent, part) => boatPart(kit, parent, part, part === SAIL ? 0xf3cf6d : 0xd47c64),
    gear: makerGear,
    crate,
    'bridge-deck': bridgeDeck,
    paint: paintPot,
    yarn: yarnSpool,
    'loom-tassel': (kit, parent, _, colour) => loomTassel(kit, parent, colour),
    stamp,
    tile: mosaicTile,
    'music-token': (kit, parent, _, colour) => musicToken(kit, parent, colour),
    rail: (kit, parent, index) => trackTile(kit, parent, index === 1),
    block: (kit, parent, _, colour) => castleBlock(kit, parent, colour),
    'castle-roof': castleRoof,
    puzzlepart: puzzlePiece,
    'robot-button': (kit, parent, _, colour) => robotButton(kit, parent, colour),
    arrow,
    'kite-spar': kiteSpar,
    'kite-ribbon': (kit, parent, _, colour) => kiteRibbon(kit, parent, colour),
    ribbon,
  } satisfies Record<string, PieceBuilder>),
);

export const PIECE_KINDS = [...PIECES.keys()];

/** Builds a piece. `index` selects the variant, and also the colour if none is given. */
export function makerPiece(
  kit: MeshKit,
  parent: Object3D,
  pieceKind: string,
  index = 0,
  colour = makerColor(index),
): Group {
  return (PIECES.get(pieceKind) ?? token)(kit, parent, index, colour);
}

/** A round figure with eyes: the piece for any unknown kind. */
function token(kit: MeshKit, parent: Object3D, _: number, colour: number): Group {
  const group = kit.group(parent);
  kit.sphere(group, colour, 0, 0, 0, 0.35, 0.35, 0.3);
  kit.eyes(group, 0, 0.05, 0.29, 0.1, 0.035);
  return group;
}

/** A disc, a square or a triangle. Each goes with the colour of the same index. */
export function shapeMark(
  kit: MeshKit,
  parent: Object3D,
  index: number,
  colour = 0xfff6e0,
  size = 0.16,
): Group {
  const mark = namedGroup(kit, parent, `shape-mark-${index}`);
  const corner = [24, 4, 3][index % 3];
  const radius = [0.55, 0.672, 0.68][index % 3] * size;
  const plate = new CylinderGeometry(radius, radius, 0.03, corner).rotateX(Math.PI / 2);
  plate.rotateZ(corner === 4 ? Math.PI / 4 : Math.PI / 2);
  kit.mesh(mark, colour, plate, 0, corner === 3 ? -0.08 * size : 0, 0);
  return mark;
}

/** Moves an object up or down until its lowest point lies at a height of the world. */
export function placeBottomAt(object: Object3D, height: number): void {
  object.updateWorldMatrix(true, true);
  const bounds = new Box3().setFromObject(object);
  if (bounds.isEmpty()) return;
  const place = object.getWorldPosition(new Vector3());
  place.y += height - bounds.min.y;
  object.position.copy(object.parent ? object.parent.worldToLocal(place) : place);
  object.updateWorldMatrix(true, true);
}
