// The makers' colours and the loose pieces that their works are put together from. Every builder adds one named
// group at the parent's origin and returns it.

import {
  Box3,
  CylinderGeometry,
  ExtrudeGeometry,
  type Group,
  type Mesh,
  type Object3D,
  Path,
  Shape,
  Vector3,
} from 'three';
import { wreath } from '../../../world/kit/drawn';
import type { MeshKit } from '../../../world/kit/meshKit';
import { SIDES, TAU } from '../../../world/kit/shapes';
import type { MakerState } from './rules';

/** The six choices, by index: coral, blue, yellow, purple, green and pink. */
export const MAKER_COLORS = [0xe9887d, 0x77bcb9, 0xeac768, 0xaa96ce, 0x8dc27a, 0xe9a7c8] as const;
/**
 * Names go by position, so reordering the list changes what they mean. The sixth colour has no
 * name here and is reached by index.
 */
export const [CORAL, BLUE, YELLOW, PURPLE, GREEN] = MAKER_COLORS;
export const MAKER_PALETTE = {
  cream: 0xffedc9,
  wood: 0xc1956e,
  darkWood: 0xb58a61,
  linen: 0xf4e4bd,
  slate: 0x4d6771,
  brass: 0xe1b658,
  gold: 0xd8b563,
} as const;
/** The mixes of two dyes: purple, green and orange. */
export const SECONDARY_DYE_COLORS = [0xaa96ce, 0x8dc27a, 0xe7ab71] as const;

/** Centre and half extents of the bird puzzle's pieces; the last is the head. */
export const PUZZLE_PIECE_LAYOUT = [
  [-0.65, 0.3, 0.52, 0.48],
  [0.43, 0.3, 0.52, 0.48],
  [-0.65, -0.55, 0.52, 0.32],
  [0.43, -0.55, 0.52, 0.32],
  [0.97, 0.8, 0.3, 0.32],
] as const;

const { cream, wood, slate, brass } = MAKER_PALETTE;

/** Builds the work that a state shows, or else a finished one, and returns its moving parts in a fixed order. */
export type WorkBuilder = (kit: MeshKit, root: Group, state?: MakerState) => Object3D[];

function namedGroup(kit: MeshKit, parent: Object3D, name: string): Group {
  const group = kit.group(parent);
  group.name = name;
  return group;
}

/** Moves an object up or down until its lowest point lies at a height of the world. */
export function placeBottomAt(object: Object3D, height: number): void {
  // The box and the position are measured in world space, so the matrices of parents and children
  // must be current first.
  object.updateWorldMatrix(true, true);
  const bounds = new Box3().setFromObject(object);
  // An object without geometry has an empty box whose lowest point is infinite, which would ruin
  // the position. It stays where it is.
  if (bounds.isEmpty()) return;
  const place = object.getWorldPosition(new Vector3());
  // A lowest point at 0.2 and a height of 0.55 raise the object by 0.35.
  place.y += height - bounds.min.y;
  // The position is relative to the parent, so the world point is converted back. This also holds
  // under a moved, turned or scaled parent.
  object.position.copy(object.parent ? object.parent.worldToLocal(place) : place);
  object.updateWorldMatrix(true, true);
}

/** The loose pieces by their kinds. */
const PIECES: Readonly<
  Record<string, (kit: MeshKit, parent: Object3D, index: number, colour: number) => Group>
> = {
  // The colour passed in is ignored: a sail gets its own and the other parts share one, which the
  // mast does not use. SAIL is declared further down, which works because this function runs only
  // when a piece is built.
  boatpart: (kit, parent, part) => boatPart(kit, parent, part, part === SAIL ? 0xf3cf6d : 0xd47c64),
  paint: paintPot,
};

/** The index picks the variant, and the colour where none is named. */
export function makerPiece(
  kit: MeshKit,
  parent: Object3D,
  pieceKind: string,
  index = 0,
  colour: number = MAKER_COLORS[index % MAKER_COLORS.length],
): Group {
  // The kind must be a key of the table above, or the call throws.
  return PIECES[pieceKind](kit, parent, index, colour);
}

/** With a brush in it. */
function paintPot(kit: MeshKit, parent: Object3D, _: number, colour: number): Group {
  const pot = kit.group(parent);
  kit.cylinder(pot, colour, 0, -0.1, 0, 0.33, 0.3, 0.55);
  kit.torus(pot, cream, 0, 0.17, 0, 0.32, 0.04).rotation.x = Math.PI / 2;
  // The handle runs from 0.17, at the pot's rim, to 0.67, where the bristles begin at 0.87 - 0.21
  // = 0.66.
  kit.cylinder(pot, wood, 0, 0.42, 0, 0.04, 0.05, 0.5);
  kit.sphere(pot, colour, 0, 0.87, 0, 0.14, 0.21, 0.1);
  return pot;
}

/** A disc, a square or a triangle: it goes with the colour of the same index. */
export function shapeMark(
  kit: MeshKit,
  parent: Object3D,
  index: number,
  colour = 0xfff6e0,
  size = 0.16,
): Group {
  const mark = namedGroup(kit, parent, `shape-mark-${index}`);
  const corner = [24, 4, 3][index % 3];
  // These radii reach to the corners, so the square's side is 0.672 * sqrt(2), about 0.95 of the
  // size.
  const radius = [0.55, 0.672, 0.68][index % 3] * size;
  // A cylinder stands along y; the quarter turn makes its flat side face +z. The number of sides
  // alone makes it a disc, a square or a triangle.
  const plate = new CylinderGeometry(radius, radius, 0.03, corner).rotateX(Math.PI / 2);
  // The corners of a four-sided cylinder lie on the axes. An eighth of a turn sets the square on a
  // flat side.
  if (corner === 4) plate.rotateZ(Math.PI / 4);
  kit.mesh(mark, colour, plate, 0, corner === 3 ? -0.08 * size : 0, 0);
  return mark;
}

export const [MAST, SAIL, CABIN] = [0, 1, 2];

/**
 * Mast and cabin stand with their foot at the group's origin: the mast is 1.8 high with its middle
 * at 0.9. The colour reaches just the sail and the cabin, and a part number other than MAST or
 * SAIL gives a cabin.
 */
export function boatPart(kit: MeshKit, parent: Object3D, part: number, colour: number): Group {
  const group = namedGroup(kit, parent, `boat-part-${part}`);
  if (part === MAST) {
    kit.cylinder(group, wood, 0, 0.9, 0, 0.055, 0.075, 1.8);
    kit.sphere(group, brass, 0, 1.83, 0, 0.09);
    kit.cylinder(group, brass, 0, 0.05, 0, 0.12, 0.14, 0.1);
  } else if (part === SAIL) {
    boatSail(kit, group, colour);
  } else {
    kit.box(group, colour, 0, 0.31, 0, 0.62, 0.62, 0.54);
    kit.box(group, cream, 0, 0.68, 0, 0.78, 0.12, 0.68, 0.05);
    kit.box(group, slate, 0, 0.35, 0.27, 0.34, 0.3, 0.05, 0.02);
    // The pane lies 0.02 further out than its frame, or the frame would hide it.
    kit.box(group, 0xa6d7de, 0, 0.35, 0.29, 0.25, 0.21, 0.05, 0.02);
  }
  return group;
}

/** With the boom along its foot; it stands to the right of a mast at the parent's origin. */
function boatSail(kit: MeshKit, parent: Object3D, colour: number): Mesh {
  // Lying along x, the boom reaches from 0.035 to 1.025, so its inner end is hidden inside the
  // mast.
  kit.cylinder(parent, wood, 0.53, 0.46, 0, 0.03, 0.03, 0.99).rotation.z = Math.PI / 2;
  const outline = new Shape()
    .moveTo(0.08, 0.49)
    .lineTo(0.08, 1.54)
    .quadraticCurveTo(0.61, 1.1, 1.01, 0.45)
    .closePath();
  return kit.mesh(parent, colour, thin(outline, 0.045), 0, 0, 0);
}

/** A flat shape with softly rounded edges, lying in the x-y plane. */
export function thin(outline: Shape, depth: number): ExtrudeGeometry {
  // The bevel comes on top of the depth at both faces: a depth of 0.045 gives 0.069 in all, from z
  // = -0.012 to 0.057. The outline grows by 0.012 too.
  return new ExtrudeGeometry(outline, {
    depth,
    bevelThickness: 0.012,
    bevelSize: 0.012,
    bevelSegments: 1,
    curveSegments: 8,
  });
}

/**
 * The pitch diameter divided by the number of teeth. The two formulas below must keep this ratio:
 * 0.6 / 12 for size 0 and 0.8 / 16 for size 1 both give 0.05.
 */
const GEAR_MODULE = 0.05;
/**
 * Gears mesh only when they share this angle as well as the module.
 */
const PRESSURE_ANGLE = (25 * Math.PI) / 180;
/**
 * Two gears mesh when their centres are as far apart as the sum of their pitch radii: sizes 0 and
 * 1 need 0.3 + 0.4 = 0.7.
 */
export const gearPitchRadius = (size: number) => 0.3 + 0.1 * size;
export const gearTeeth = (size: number) => 12 + 4 * size;

/** Involute teeth of one module, so that gears of any two sizes mesh; a tooth points along +x. */
function gearOutline(size: number): { x: number; y: number }[] {
  const pitch = gearPitchRadius(size);
  const teeth = gearTeeth(size);
  // The involute starts on this circle. Below it the tooth runs straight down to the root, which
  // needs the base to be larger than the root. That holds for sizes 0 to 3; at size 3 it is 0.544
  // against 0.54.
  const base = pitch * Math.cos(PRESSURE_ANGLE);
  const root = pitch - 1.2 * GEAR_MODULE;
  const tip = pitch + 0.8 * GEAR_MODULE;
  const step = TAU / teeth;
  const involute = (radius: number) => {
    // On the base circle itself rounding could make the difference slightly negative, and the
    // square root would give NaN.
    const u = Math.sqrt(Math.max(0, (radius / base) ** 2 - 1));
    return u - Math.atan(u);
  };
  // Half of a tooth's angle at a radius. On the pitch circle a tooth takes half a step, less 0.008
  // of play along the arc. For size 0 that half angle is 0.118; it widens to 0.148 at the base and
  // narrows to 0.041 at the tip.
  const halfTooth = (radius: number) =>
    (Math.PI / teeth - 0.008 / pitch) / 2 + involute(pitch) - involute(radius);

  const outline: { x: number; y: number }[] = [];
  const add = (radius: number, angle: number) =>
    outline.push({ x: radius * Math.cos(angle), y: radius * Math.sin(angle) });
  const flank = (f: number) => base + ((tip - base) * f) / 7;
  // Goes round counterclockwise: the valley before a tooth, up one flank, over the tip and down
  // the other. The points must stay in this order, since makerGear joins them one after another.
  for (let k = 0; k < teeth; k++) {
    const centre = k * step;
    for (let f = 0; f <= 3; f++)
      add(root, centre - step + halfTooth(base) + ((step - 2 * halfTooth(base)) * f) / 3);
    add(base, centre - halfTooth(base));
    for (let f = 1; f <= 7; f++) add(flank(f), centre - halfTooth(flank(f)));
    // Starts at 1 because the flank has already placed the tip's first corner. The way down starts
    // at 6 for the same reason.
    for (let f = 1; f <= 4; f++) add(tip, centre - halfTooth(tip) + (2 * halfTooth(tip) * f) / 4);
    for (let f = 6; f >= 0; f--) add(flank(f), centre + halfTooth(flank(f)));
    add(root, centre + halfTooth(base));
  }
  return outline;
}

/**
 * The size also picks the colour, so it must be an index of MAKER_COLORS.
 */
export function makerGear(kit: MeshKit, parent: Object3D, size: number): Group {
  const gear = namedGroup(kit, parent, `maker-gear-${size}`);
  const shape = new Shape();
  gearOutline(size).forEach(({ x, y }, i) => {
    if (i) shape.lineTo(x, y);
    else shape.moveTo(x, y);
  });
  shape.closePath();
  // The axle hole. The slate ring, which covers radii from 0.043 to 0.093, hides its edge at
  // 0.055.
  shape.holes.push(new Path().absarc(0, 0, 0.055, 0, TAU, true));
  const teeth = new ExtrudeGeometry(shape, { depth: 0.18, bevelEnabled: false, curveSegments: 6 });
  // The extrusion runs from z = 0 to 0.18. Moving it back by half centres the gear, and its front
  // lies at 0.09, where the rings sit.
  kit.mesh(gear, MAKER_COLORS[size], teeth.translate(0, 0, -0.09), 0, 0, 0).name = 'gear-teeth';
  kit.torus(gear, cream, 0, 0, 0.09, 0.4 * gearPitchRadius(size), 0.045);
  kit.torus(gear, slate, 0, 0, 0.09, 0.068, 0.025);
  return gear;
}

export function castleBlock(kit: MeshKit, parent: Object3D, colour: number): Group {
  const block = namedGroup(kit, parent, 'castle-block-piece');
  kit.box(block, colour, 0, 0, 0, 0.72, 0.55, 0.7, 0.07);
  kit.box(block, cream, 0, 0, 0.35, 0.36, 0.3, 0.05, 0.02);
  return block;
}

export function castleRoof(kit: MeshKit, parent: Object3D): Group {
  const roof = namedGroup(kit, parent, 'castle-roof-piece');
  kit.cone(roof, PURPLE, 0, 0, 0, 0.62, 0.6);
  return roof;
}

/**
 * Takes just the half extents from the layout. The piece is built about the parent's origin, so
 * its centre in the puzzle has to be applied separately. The index must be 0 to 4.
 */
export function puzzlePiece(kit: MeshKit, parent: Object3D, index: number, colour: number): Group {
  const piece = namedGroup(kit, parent, 'puzzle-piece');
  const [, , width, height] = PUZZLE_PIECE_LAYOUT[index];
  kit.sphere(piece, colour, 0, 0, 0.04, width, height, 0.16);
  return piece;
}

export function robotButton(kit: MeshKit, parent: Object3D, colour: number): Group {
  const button = namedGroup(kit, parent, 'robot-button-piece');
  kit.sphere(button, colour, 0, 0, 0, 0.1, 0.1, 0.06);
  kit.sphere(button, cream, -0.03, 0.035, 0.05, 0.02);
  return button;
}

/** 0 stands upright, 1 lies across. */
export function kiteSpar(kit: MeshKit, parent: Object3D, crosswise: number): Group {
  const spar = namedGroup(kit, parent, 'kite-spar');
  spar.userData.slot = crosswise;
  const knobs = crosswise ? 0.65 : 0.95;
  // The stick is built upright in both cases and then turned by itself. The group stays unturned,
  // which is why the knobs choose their axis below.
  const stick = kit.box(spar, wood, 0, 0, 0, 0.06, crosswise ? 1.7 : 2.4, 0.06, 0.02);
  if (crosswise) stick.rotation.z = Math.PI / 2;
  for (const side of SIDES)
    kit.sphere(spar, cream, crosswise ? side * knobs : 0, crosswise ? 0 : side * knobs, 0.02, 0.05);
  return spar;
}

export function kiteRibbon(kit: MeshKit, parent: Object3D, colour: number): Group {
  const ribbon = namedGroup(kit, parent, 'kite-ribbon');
  kit.box(ribbon, colour, 0, -0.08, 0, 0.1, 0.32, 0.03, 0.01);
  for (const side of SIDES) kit.sphere(ribbon, colour, 0.11 * side, 0.08, 0, 0.11, 0.06, 0.03);
  return ribbon;
}

export function loomTassel(kit: MeshKit, parent: Object3D, colour: number): Group {
  const tassel = namedGroup(kit, parent, 'loom-tassel');
  for (const side of SIDES) kit.cylinder(tassel, colour, 0.04 * side, 0.25, 0, 0.02, 0.02, 0.3);
  kit.sphere(tassel, colour, 0, 0.09, 0, 0.09, 0.08, 0.08);
  // Subtracting 1.5 centres the four threads, at -0.075, -0.025, 0.025 and 0.075. Their upper ends
  // are hidden in the knot.
  for (let i = 0; i < 4; i++) kit.cylinder(tassel, colour, 0.05 * (i - 1.5), -0.12, 0, 0.02, 0.025, 0.35);
  return tassel;
}

export function bridgeDeck(kit: MeshKit, parent: Object3D): Group {
  const deck = namedGroup(kit, parent, 'bridge-deck-piece');
  kit.box(deck, wood, 0, 0, 0, 0.84, 0.15, 1.2, 0.04).name = 'bridge-deck';
  for (const side of SIDES) {
    kit.box(deck, cream, 0, 0.55, 0.54 * side, 0.84, 0.08, 0.07, 0.03);
    // The post reaches from 0.05, inside the deck, to 0.55, the middle of the rail, so no gap
    // shows at either end.
    kit.box(deck, cream, 0, 0.3, 0.54 * side, 0.08, 0.5, 0.07, 0.03);
  }
  return deck;
}

/** A tile's shape goes by its index: a square, a disc or a triangle. */
export function mosaicTile(kit: MeshKit, parent: Object3D, index: number): Group {
  const tile = kit.group(parent);
  const colour = MAKER_COLORS[index % MAKER_COLORS.length];
  // The order differs from shapeMark, where 0 is the disc and 1 the square. The cone lies on its
  // side and shows a triangle from the front.
  if (index % 3 === 0) kit.box(tile, colour, 0, 0, 0, 0.72, 0.72, 0.2, 0.06);
  else if (index % 3 === 1) kit.cylinder(tile, colour, 0, 0, 0, 0.43, 0.43, 0.2).rotation.x = Math.PI / 2;
  else kit.cone(tile, colour, 0, 0, 0, 0.43, 0.78).rotation.z = Math.PI / 2;
  return tile;
}

/** A crate with one, two or three weight dots. */
export function crate(kit: MeshKit, parent: Object3D, index: number): Group {
  const box = kit.group(parent);
  const weight = (index % 3) + 1;
  // The colour index does not wrap, unlike the weight, so the index must be 0 to 5.
  kit.box(box, MAKER_COLORS[index], 0, 0, 0, 0.8, 0.7, 0.6, 0.05);
  for (const x of [-0.27, 0.27]) kit.box(box, wood, x, 0, 0, 0.09, 0.73, 0.63, 0.02);
  kit.box(box, wood, 0, -0.12, 0.3, 0.8, 0.09, 0.04, 0.02);
  // The row is centred for any weight: two dots lie at -0.075 and 0.075, three at -0.15, 0 and
  // 0.15.
  for (let dot = 0; dot < weight; dot++)
    kit.sphere(box, cream, 0.15 * (dot - (weight - 1) / 2), 0.15, 0.31, 0.055);
  return box;
}

/** Heavier crates stand taller. */
export const crateHeightScale = (index: number) => [0.75, 1, 1.3][index % 3];

/** A ten-toothed wheel that faces +z. */
export function cogWheel(kit: MeshKit, parent: Object3D, radius = 0.65, colour: number = brass): Group {
  const wheel = kit.group(parent);
  kit.cylinder(wheel, colour, 0, 0, 0, radius, radius, 0.18).rotation.x = Math.PI / 2;
  wreath(10, radius, (x, y) => kit.box(wheel, colour, x, y, 0, 0.38 * radius, 0.3 * radius, 0.22, 0.05));
  kit.torus(wheel, cream, 0, 0, 0.09, 0.4 * radius, 0.05);
  kit.sphere(wheel, slate, 0, 0, 0.1, 0.16 * radius, 0.16 * radius, 0.05);
  return wheel;
}

/** A round bird that looks along +x. */
export function makerBird(
  kit: MeshKit,
  parent: Object3D,
  colour: number = cream,
): { root: Group; wings: Mesh[] } {
  const root = kit.group(parent);
  kit.sphere(root, colour, 0, 0, 0, 0.33, 0.25, 0.23);
  kit.sphere(root, colour, 0.22, 0.19, 0, 0.2);
  kit.cone(root, brass, 0.46, 0.18, 0, 0.07, 0.17).rotation.z = -Math.PI / 2;
  // The wing on the +z side comes first in the result, then the one on the -z side; the names
  // carry the same sign.
  const wings = [1, -1].map(side => {
    kit.sphere(root, slate, 0.3, 0.25, 0.17 * side, 0.035).name = `maker-bird-eye-${side}`;
    const wing = kit.sphere(root, BLUE, -0.06, 0.04, 0.16 * side, 0.22, 0.07, 0.14);
    wing.name = `maker-bird-wing-${side}`;
    return wing;
  });
  return { root, wings };
}

/**
 * Motif 0 is a flower with a linen heart, 1 an oval, and any other number a flattened cone that
 * looks like a triangle. They lie in the x-y plane.
 */
export function printMotif(kit: MeshKit, parent: Object3D, motif: number, colour: number): Group {
  const print = kit.group(parent);
  if (motif === 0) {
    wreath(5, 0.16, (x, y) => kit.sphere(print, colour, x, y, 0, 0.12, 0.14, 0.025));
    kit.sphere(print, MAKER_PALETTE.linen, 0, 0, 0.015, 0.07, 0.07, 0.025);
  } else if (motif === 1) {
    kit.sphere(print, colour, 0, 0, 0, 0.23, 0.17, 0.025);
  } else {
    kit.cone(print, colour, 0, 0, 0, 0.24, 0.43).scale.z = 0.12;
  }
  return print;
}
