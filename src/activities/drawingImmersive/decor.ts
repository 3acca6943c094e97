// What makes the cottage a painter's home: panelled and dotted walls, curtains, bunting, a rug, and paint wherever
// it fell.

import { CircleGeometry, type Group, type Mesh, type Object3D, Shape, ShapeGeometry } from 'three';
import { addGroup } from '../../world/kit/addParts';
import { hangingCord, rodBetween, tubeAlong } from '../../world/kit/drawn';
import { SIDES, TAU, withoutShadows } from '../../world/kit/shapes';
import type { ActivityStage } from '../ActivityStage';
import { DRAWING_PALETTE } from './rules';

interface Opening {
  x: number;
  width: number;
  bottom: number;
  top: number;
}

/** The front of the back wall. */
const WALL_Z = -4.7;
const PANELS = { top: 4.1, colors: [0x6fc4c0, 0x84d0c9], rail: 0xfff0d2 };
const DOTS = { from: 4.8, to: 13, pitch: 0.62, radius: 0.1, color: 0xffe9d2 };
const CURTAIN = { folds: 5, colors: [0xf0796a, 0xfff0dc] };
const RUG = [0x3fa3a6, 0xffe2ab, 0xf5846f, 0xffc95c, 0x74c9b4];
const [, RED, YELLOW, GREEN, BLUE, VIOLET] = DRAWING_PALETTE;

/** A splash of paint on the floor: colour, x, z and size. */
type Splash = readonly [color: number, x: number, z: number, size: number];
const FLOOR_SPLASHES: readonly Splash[] = [
  [RED, -11, 1.4, 0.6],
  [BLUE, -9.6, 4.6, 0.5],
  [YELLOW, -11.6, -2, 0.5],
  [GREEN, 0, 5, 0.45],
  [VIOLET, -0.2, -2.9, 0.4],
];
const TABLE_SPLASHES: Record<'wide' | 'upright', readonly Splash[]> = {
  wide: [
    [BLUE, 1.5, 4.6, 0.28],
    [GREEN, 3.7, 2.5, 0.22],
  ],
  upright: [[RED, -0.9, 11.7, 0.22]],
};
/** Prints of painted hands on the panels: colour, x and y. */
const HANDPRINTS: readonly (readonly [number, number, number])[] = [
  [YELLOW, -11.6, 2.5],
  [RED, -10.6, 2.9],
  [YELLOW, 9.9, 2.9],
  [RED, 11, 3.4],
  [VIOLET, 12.5, 3.2],
];

/** Boards up to a child's height all along the wall, and dots above them beside the window. */
export function makeWallCovering(stage: ActivityStage, room: Group, { x: middle, width }: Opening): void {
  const wall = addGroup(room);
  const { top, colors, rail } = PANELS;
  for (let board = 0; board < 28; board++) {
    stage.box(wall, colors[board % 2], board - 13.5, top / 2, WALL_Z, 0.96, top, 0.08, 0.02);
  }
  stage.box(wall, rail, 0, top, WALL_Z, 28, 0.2, 0.2, 0.05);
  for (const side of SIDES) {
    stage.box(wall, colors[0], 13.98 * side, top / 2, 8, 0.1, top, 26, 0.02);
    stage.box(wall, rail, 13.94 * side, top, 8, 0.2, 0.2, 26, 0.05);
  }
  const paint = addGroup(wall, 0, 0, WALL_Z + 0.01);
  const { from, to, pitch, radius, color } = DOTS;
  for (let row = 0; from + row * pitch < to; row++) {
    for (let x = -13.5 + (row % 2) * pitch; x < 14; x += 2 * pitch) {
      if (Math.abs(x - middle) > width / 2 + 0.2) disc(stage, paint, color, x, from + row * pitch, radius);
    }
  }
  for (const print of HANDPRINTS) makeHandprint(stage, paint, ...print);
  withoutShadows(wall);
}

export function makeCurtains(stage: ActivityStage, room: Group, { x, width, bottom, top }: Opening): void {
  const z = WALL_Z + 0.45;
  const rod = top + 0.3;
  const reach = width / 2 + 1.5;
  rodBetween(stage, room, 0xa56e50, [x - reach, rod, z], [x + reach, rod, z], 0.09);
  const { folds, colors } = CURTAIN;
  for (const side of SIDES) {
    for (let fold = 0; fold < folds; fold++) {
      const at = x + side * (width / 2 + 0.15 + 0.26 * fold);
      stage.cylinder(room, colors[fold % 2], at, (rod + bottom) / 2, z, 0.15, 0.19, rod - bottom);
    }
  }
}

/** A string of little flags in the colours of the pots. */
export function makeBunting(stage: ActivityStage, room: Group, from: number, to: number, y: number): void {
  const bunting = addGroup(room, 0, 0, WALL_Z + 0.15);
  const at = hangingCord([from, y, 0], [to, y, 0], 0.5);
  tubeAlong(stage, bunting, 0xfff0d2, [0, 0.25, 0.5, 0.75, 1].map(at), 0.03, 16, 5);
  const pennant = new Shape();
  pennant.moveTo(-0.3, 0).lineTo(0, -0.7).lineTo(0.3, 0);
  const flags = Math.round((to - from) / 0.8);
  for (let flag = 0; flag < flags; flag++) {
    const color = DRAWING_PALETTE[1 + (flag % 5)];
    stage.mesh(bunting, color, new ShapeGeometry(pennant), ...at((flag + 0.5) / flags));
  }
}

/** Rings of wool under the easel, and round them what dripped from the brushes. */
export function makeRug(stage: ActivityStage, room: Group, x: number): void {
  const floor = makeSheet(room, 0.03);
  RUG.forEach((color, ring) => {
    disc(stage, floor, color, x, -1.2, 5.2 - 0.9 * ring, 3.6 - 0.62 * ring).position.z = 0.01 * (ring + 1);
  });
  for (const splash of FLOOR_SPLASHES) makeSplash(stage, floor, ...splash);
  withoutShadows(floor);
}

export function makeTableSplashes(stage: ActivityStage, room: Group, wide: boolean): void {
  const cloth = makeSheet(room, 3.06);
  for (const splash of TABLE_SPLASHES[wide ? 'wide' : 'upright']) makeSplash(stage, cloth, ...splash);
  withoutShadows(cloth);
}

/** A group that lies flat at a height. Its y axis points away from the child. */
function makeSheet(room: Group, height: number): Group {
  const sheet = addGroup(room, 0, height, 0);
  sheet.rotation.x = -TAU / 4;
  return sheet;
}

function makeSplash(stage: ActivityStage, sheet: Group, ...[color, x, z, size]: Splash): void {
  disc(stage, sheet, color, x, -z, size, 0.8 * size);
  for (let drop = 0; drop < 5; drop++) {
    const angle = 1.3 * drop + x;
    const far = size * (1.2 + 0.25 * (drop % 3));
    const radius = size * (0.12 + 0.05 * (drop % 3));
    disc(stage, sheet, color, x + far * Math.cos(angle), far * Math.sin(angle) - z, radius);
  }
}

function makeHandprint(stage: ActivityStage, wall: Object3D, color: number, x: number, y: number): void {
  const hand = addGroup(wall, x, y, 0.05);
  hand.rotation.z = 0.2 * Math.sin(5 * x);
  disc(stage, hand, color, 0, 0, 0.19, 0.2);
  // The thumb first, apart from the others.
  [-0.1, 0.95, 1.4, 1.8, 2.25].forEach((angle, finger) => {
    const reach = finger === 0 ? 0.26 : 0.36;
    const print = disc(stage, hand, color, reach * Math.cos(angle), reach * Math.sin(angle), 0.17, 0.055);
    print.rotation.z = angle;
  });
}

/** A round spot of paint in the plane of its parent. */
function disc(
  stage: ActivityStage,
  parent: Object3D,
  color: number,
  x: number,
  y: number,
  rx: number,
  ry = rx,
): Mesh {
  const round = stage.mesh(parent, color, new CircleGeometry(1, rx > 1 ? 48 : 14), x, y, 0);
  round.scale.set(rx, ry, 1);
  return round;
}
