// The loose pieces of Toybox Town: castle blocks, the wooden bird's parts, track, a robot's buttons and arrows, and
// what a kite is made of.

import { CylinderGeometry, type Group, type Object3D, Shape, TorusGeometry } from 'three';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { SIDES } from '../../../../world/kit/shapes';
import { namedGroup } from './namedGroup';
import { BLUE, CORAL, MAKER_PALETTE, PURPLE } from './palette';
import { thin } from './thin';

const { cos, PI, sin } = Math;
const { cream, wood, darkWood, slate, brass } = MAKER_PALETTE;
const GLASS = 0x7fa9b8;

export function castleBlock(kit: MeshKit, parent: Object3D, colour: number): Group {
  const block = namedGroup(kit, parent, 'castle-block-piece');
  kit.box(block, colour, 0, 0, 0, 0.72, 0.55, 0.7, 0.07);
  kit.box(block, cream, 0, 0, 0.35, 0.36, 0.3, 0.05, 0.02);
  kit.box(block, GLASS, 0, 0, 0.37, 0.26, 0.2, 0.03, 0.01);
  for (const [width, height] of [
    [0.03, 0.2],
    [0.26, 0.03],
  ])
    kit.box(block, cream, 0, 0, 0.38, width, height, 0.03, 0.005);
  return block;
}

export function castleRoof(kit: MeshKit, parent: Object3D): Group {
  const roof = namedGroup(kit, parent, 'castle-roof-piece');
  kit.cone(roof, PURPLE, 0, 0, 0, 0.62, 0.6);
  kit.torus(roof, cream, 0, -0.29, 0, 0.61, 0.025).rotation.x = PI / 2;
  kit.sphere(roof, brass, 0, 0.3, 0, 0.06);
  return roof;
}

/** The middle, half width and half height of each part of the bird on its board. The last one is the head. */
export const PUZZLE_PIECE_LAYOUT = [
  [-0.65, 0.3, 0.52, 0.48],
  [0.43, 0.3, 0.52, 0.48],
  [-0.65, -0.55, 0.52, 0.32],
  [0.43, -0.55, 0.52, 0.32],
  [0.97, 0.8, 0.3, 0.32],
] as const;

/** A flat piece of wood, painted up to its edge. */
export function puzzlePiece(kit: MeshKit, parent: Object3D, index: number, colour: number): Group {
  const piece = namedGroup(kit, parent, 'puzzle-piece');
  const [, , width, height] = PUZZLE_PIECE_LAYOUT[index];
  for (const [shade, edge, z, depth] of [
    [darkWood, 0, -0.03, 0.14],
    [colour, 0.03, 0.04, 0.02],
  ]) {
    const disc = new CylinderGeometry(1, 1, depth, 40).rotateX(PI / 2);
    kit.mesh(piece, shade, disc, 0, 0, z).scale.set(width - edge, height - edge, 1);
  }
  puzzleDirectionArrow(kit, piece, cream).position.z = 0.05;
  return piece;
}

/** An arrow that shows, on a piece or in its empty place, which way the piece points. */
export function puzzleDirectionArrow(kit: MeshKit, parent: Object3D, colour: number): Group {
  const arrow = namedGroup(kit, parent, 'puzzle-direction');
  kit.box(arrow, colour, 0, -0.07, 0.045, 0.075, 0.2, 0.09, 0.02);
  const tip = new Shape().moveTo(-0.11, 0.015).lineTo(0.11, 0.015).lineTo(0, 0.18).closePath();
  kit.mesh(arrow, colour, thin(tip, 0.09), 0, 0, 0).name = 'puzzle-direction-tip';
  return arrow;
}

const TRACK_GAUGE = 0.17;
const RAIL_Z = 0.1;

/** A square piece of track, upright: straight from bottom to top, or a bend from its top to its right edge. */
export function trackTile(kit: MeshKit, parent: Object3D, straight: boolean): Group {
  const tile = kit.group(parent);
  const half = 0.425;
  kit.box(tile, wood, 0, 0, 0, 2 * half, 2 * half, 0.16, 0.05);
  const bolt = kit.cylinder(tile, brass, -0.34, -0.34, 0.08, 0.04, 0.04, 0.04);
  bolt.rotation.x = PI / 2;
  const sleeper = (x: number, y: number, turn: number) => {
    kit.box(tile, cream, x, y, 0.085, 0.5, 0.09, 0.05, 0.02).rotation.z = turn;
  };
  if (straight) {
    for (const y of [-0.27, 0, 0.27]) sleeper(0, y, 0);
    for (const side of SIDES)
      kit.box(tile, slate, TRACK_GAUGE * side, 0, RAIL_Z, 0.05, 2 * half, 0.06, 0.015);
    return tile;
  }
  for (let k = 0; k < 4; k++) {
    const angle = PI + ((k + 0.5) * PI) / 8;
    sleeper(half + half * cos(angle), half + half * sin(angle), angle);
  }
  for (const side of SIDES) {
    const rail = new TorusGeometry(half + TRACK_GAUGE * side, 0.028, 6, 14, PI / 2);
    kit.mesh(tile, slate, rail, half, half, RAIL_Z).rotation.z = PI;
  }
  return tile;
}

export function robotButton(kit: MeshKit, parent: Object3D, colour: number): Group {
  const button = namedGroup(kit, parent, 'robot-button-piece');
  kit.sphere(button, colour, 0, 0, 0, 0.1, 0.1, 0.06);
  kit.sphere(button, cream, -0.03, 0.035, 0.05, 0.02);
  return button;
}

/** An arrow that points up, right, down or left, by `direction` from 0 to 3. */
export function arrow(kit: MeshKit, parent: Object3D, direction: number, colour: number): Group {
  const sign = kit.group(parent);
  kit.box(sign, colour, 0, -0.2, 0, 0.16, 0.6, 0.16, 0.05);
  kit.cone(sign, colour, 0, 0.29, 0, 0.31, 0.43);
  sign.rotation.z = (-direction * PI) / 2;
  return sign;
}

/** A stick of the kite's frame: 0 is the upright one, 1 lies across it. */
export function kiteSpar(kit: MeshKit, parent: Object3D, crosswise: number): Group {
  const spar = namedGroup(kit, parent, 'kite-spar');
  spar.userData.slot = crosswise;
  const [length, knobs, colour] = crosswise ? [1.7, 0.65, BLUE] : [2.4, 0.95, CORAL];
  const stick = kit.group(spar);
  if (crosswise) stick.rotation.z = PI / 2;
  kit.box(stick, wood, 0, 0, 0, 0.06, length, 0.06, 0.02);
  for (const side of SIDES) {
    kit.sphere(stick, cream, 0, knobs * side, 0.02, 0.05);
    for (const part of [0.25, 0.55])
      kit.box(stick, colour, 0, knobs * part * side, 0, 0.07, 0.12, 0.07, 0.02);
  }
  return spar;
}

export function kiteRibbon(kit: MeshKit, parent: Object3D, colour: number): Group {
  const ribbon = namedGroup(kit, parent, 'kite-ribbon');
  band(kit, ribbon, colour, 0.1, 0.08, -0.24);
  bow(kit, ribbon, colour, 0.08, 0.11);
  return ribbon;
}

export function ribbon(kit: MeshKit, parent: Object3D, _: number, colour: number): Group {
  const group = kit.group(parent);
  band(kit, group, colour, 0.23, 0.4, -0.4);
  bow(kit, group, colour, 0.2, 0.13);
  return group;
}

/** A band of ribbon with a notch in its lower end. */
function band(kit: MeshKit, parent: Object3D, colour: number, width: number, top: number, end: number): void {
  const half = width / 2;
  const outline = new Shape()
    .moveTo(-half, top)
    .lineTo(half, top)
    .lineTo(half, end)
    .lineTo(0, end + half)
    .lineTo(-half, end)
    .closePath();
  kit.mesh(parent, colour, thin(outline, 0.03), 0, 0, -0.015);
}

function bow(kit: MeshKit, parent: Object3D, colour: number, y: number, size: number): void {
  for (const side of SIDES) {
    const loop = kit.sphere(
      parent,
      colour,
      0.85 * size * side,
      y + 0.15 * size,
      0.03,
      size,
      0.5 * size,
      0.04,
    );
    loop.rotation.z = 0.35 * side;
  }
  kit.sphere(parent, colour, 0, y, 0.05, 0.36 * size, 0.36 * size, 0.045);
}
