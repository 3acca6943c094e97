// The craft studio: a room with four open windows on a garden, shelves on both sides, and holes for the mice.

import { Color, type Object3D, TorusGeometry } from 'three';
import type { ActivityStage } from '../../../../activities/ActivityStage';
import { ball, tubeAlong, wreath } from '../../../../world/kit/drawn';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { SIDES, withoutShadows } from '../../../../world/kit/shapes';
import { MAKER_KINDS, type MakerKind } from '../kinds';
import { toyYardTree } from '../map/grounds';
import { MAKER_COLORS, makerColor } from '../pieces';
import { decorOf } from './decor';
import { CLAY, CREAM, LIGHT_WOOD, WOOD } from './furniture';
import { windowView } from './windowView';

const { floor, PI } = Math;

const CEILING = [0xfaedd2, 0xf3e2c2];
/** The back wall and the openings in it. */
const BACK = { z: -7, windows: [-6, -2, 2, 6], sill: 2.95, lintel: 6.25, top: 9 };

export function makerStudioRoom(kit: MeshKit, world: Object3D, kind: MakerKind): void {
  const room = kit.group(world);
  room.name = 'maker-studio-room';
  // The walls cast no shadows: the light comes through them onto the work.
  const shell = kit.group(room);
  walls(kit, shell, new Color(decorOf(kind).wall ?? CREAM));
  for (const x of BACK.windows) openWindow(kit, shell, x);
  ceiling(kit, shell);
  floorBoards(kit, shell);
  decorate(kit, shell, MAKER_KINDS.indexOf(kind));
  withoutShadows(shell);
  rug(kit, room, MAKER_COLORS[MAKER_KINDS.indexOf(kind) % MAKER_COLORS.length]);
  SIDES.forEach((side, i) => {
    stockedShelf(kit, room, 6.4 * side, kind, 3 * i);
  });
  for (const side of SIDES) plant(kit, room, 7.1 * side);
  for (const [x, z, turn] of MOUSE_HOLES) mouseHole(kit, room, x, z, turn);
  outside(kit, world);
  windowView(kit, world);
}

/** No seam is at x = 0: it would lead straight away from the camera and flicker through the things on the floor. */
function floorBoards(kit: MeshKit, room: Object3D): void {
  for (let k = 0; k < 13; k++) {
    const shade = [0xcfa97c, 0xc49c6f, 0xd8b488][(5 * k) % 3];
    kit.box(room, shade, 1.3 * (k - 6), -0.03, 8, 1.28, 0.06, 32, 0.01);
  }
}

/** A rug in front of the bench, where tall screens show much of the floor. */
function rug(kit: MeshKit, room: Object3D, colour: number): void {
  [colour, CREAM, colour, 0xe3cfa8].forEach((shade, ring) => {
    const size = 1 - 0.2 * ring;
    const round = kit.cylinder(room, shade, 0, 0.01 + 0.012 * ring, 6.9, size, size, 0.02);
    round.scale.set(3.1, 1, 1.75);
  });
}

function walls(kit: MeshKit, room: Object3D, paint: Color): void {
  const colour = paint.getHex();
  // The sun does not reach the left wall, so it has a lighter colour.
  const sides = new Map(
    SIDES.map(side => [
      side,
      paint
        .clone()
        .multiplyScalar(side < 0 ? 1.3 : 0.96)
        .getHex(),
    ]),
  );
  const piece = (x: number, from: number, to: number, width: number) => {
    kit.box(room, colour, x, (from + to) / 2, BACK.z, width, to - from, 0.4, 0.02).name = 'studio-wall';
  };
  piece(0, 0, BACK.sill, 23);
  piece(0, BACK.lintel, BACK.top, 23);
  for (const x of [-4, 0, 4]) piece(x, BACK.sill, BACK.lintel, 1.45);
  for (const side of SIDES) {
    piece(9.35 * side, BACK.sill, BACK.lintel, 4.3);
    kit.box(room, sides.get(side)!, 8 * side, 4.5, 11, 0.4, 9, 38, 0.02).name = 'studio-side-wall';
    kit.box(room, LIGHT_WOOD, 7.76 * side, 0.22, 11, 0.1, 0.44, 36, 0.02);
  }
  kit.box(room, LIGHT_WOOD, 0, 0.22, -6.76, 15.6, 0.44, 0.1, 0.02);
  // Panelling below the windows; the boards differ a little in colour.
  for (let k = 0; k < 15; k++) {
    const shade = [0xefe3c9, 0xe9dcc0, 0xf4e9d1][(7 * k) % 3];
    kit.box(room, shade, 1.04 * (k - 7), 1.32, -6.77, 1.01, 1.72, 0.06, 0.03);
  }
  kit.box(room, CREAM, 0, 2.25, -6.74, 15.6, 0.13, 0.14, 0.03);
}

/** Little flags over the windows, and the children's paintings on the side walls. */
function decorate(kit: MeshKit, room: Object3D, first: number): void {
  const [z, top] = [-6.6, 6.75];
  for (const middle of [-5.25, -1.75, 1.75, 5.25]) {
    const sag = (x: number) => top - 0.5 * (1 - ((x - middle) / 1.75) ** 2);
    const points = [-1.75, -0.9, 0, 0.9, 1.75].map(dx => [middle + dx, sag(middle + dx), z] as const);
    tubeAlong(kit, room, CREAM, points, 0.02, 10, 4);
    for (let k = 0; k < 6; k++) {
      const x = middle + 0.56 * (k - 2.5);
      const flag = kit.cone(room, makerColor(first + k), x, sag(x) - 0.22, z + 0.02, 0.24, 0.42);
      flag.rotation.z = PI;
      flag.scale.z = 0.08;
    }
  }
  for (const side of SIDES)
    for (let k = 0; k < 3; k++) {
      const painting = kit.group(room, 7.75 * side, 4.6 + 0.25 * (k % 2), 2.6 - 2.9 * k);
      painting.rotation.y = (-side * PI) / 2;
      kit.box(painting, LIGHT_WOOD, 0, 0, 0, 1.7, 1.3, 0.1, 0.04);
      kit.box(painting, 0xfaf3e2, 0, 0, 0.05, 1.46, 1.06, 0.06, 0.01);
      MOTIFS[(k + (side > 0 ? 1 : 0)) % MOTIFS.length](kit, painting, makerColor(first + 2 * k + 1));
    }
}

type Motif = (kit: MeshKit, painting: Object3D, colour: number) => void;

const flat = (kit: MeshKit, painting: Object3D, colour: number, x: number, y: number, rx: number, ry = rx) =>
  ball(kit, painting, colour, [x, y, 0.085], rx, ry, 0.015);

/** The children's paintings: the sun over a meadow, a flower, and a fish. */
const MOTIFS: readonly Motif[] = [
  (kit, painting, colour) => {
    flat(kit, painting, 0x9dbb79, 0, -0.36, 0.66, 0.15);
    flat(kit, painting, colour, 0.22, 0.16, 0.24);
  },
  (kit, painting, colour) => {
    kit.box(painting, 0x86a873, 0, -0.26, 0.08, 0.05, 0.46, 0.02, 0.005);
    wreath(5, 0.2, (x, y) => flat(kit, painting, colour, x, y + 0.14, 0.12, 0.16));
    flat(kit, painting, 0xf3dc9a, 0, 0.14, 0.11).position.z = 0.1;
  },
  (kit, painting, colour) => {
    flat(kit, painting, colour, -0.06, 0, 0.36, 0.21);
    flat(kit, painting, colour, 0.38, 0, 0.14, 0.2);
    flat(kit, painting, 0x3e505b, -0.26, 0.05, 0.04).position.z = 0.1;
  },
];

function openWindow(kit: MeshKit, room: Object3D, x: number): void {
  const window = kit.group(room, x, 4.6, -6.74);
  window.name = 'studio-open-window';
  const bar = (bx: number, by: number, width: number, height: number) => {
    kit.box(window, CREAM, bx, by, 0, width, height, 0.16, 0.03).name = 'studio-window-frame';
  };
  for (const side of SIDES) {
    bar(1.27 * side, 0, 0.16, 3.4);
    bar(0, 1.62 * side, 2.6, 0.16);
  }
  bar(0, 0, 0.07, 3.2);
  bar(0, 0.5, 2.5, 0.07);
  kit.box(room, WOOD, x, 2.85, -6.5, 2.8, 0.14, 0.6, 0.04).name = 'studio-window-sill';
}

function ceiling(kit: MeshKit, room: Object3D): void {
  for (const x of [-7, -3.5, 3.5, 7]) {
    kit.box(room, WOOD, x, 8, 10.3, 0.3, 0.35, 34, 0.05);
    for (const z of [-6.35, 27]) kit.box(room, WOOD, x, 4, z, 0.26, 8, 0.26, 0.05);
  }
  kit.box(room, 0xe9dcc0, 0, 8.5, 10, 17, 0.2, 36, 0.02).name = 'studio-ceiling';
  // The ceiling shines a little: no light reaches it, and tall screens would show much dark brown.
  for (const colour of CEILING) kit.solid(colour).emissive.set(0x8f7f66);
  for (let k = 0; k < 13; k++)
    kit.box(room, CEILING[k % 2], 1.4 * (k - 6), 8.37, 10, 1.36, 0.06, 34, 0.01).name =
      'studio-ceiling-plank';
}

/** A shelf with two rows of three things that the workshop uses. */
function stockedShelf(kit: MeshKit, room: Object3D, x: number, kind: MakerKind, firstColour: number): void {
  const shelf = kit.group(room, x, 0, -3.3);
  shelf.name = 'studio-side-shelf';
  const { stock = liddedBox, showpieces } = decorOf(kind);
  for (const y of [0.45, 1.65, 2.85]) kit.box(shelf, WOOD, 0, y, 0, 2.5, 0.13, 0.85, 0.04);
  for (const side of SIDES) kit.box(shelf, 0xa67f59, 1.2 * side, 1.5, 0, 0.13, 3, 0.8, 0.04);
  for (let k = 0; k < 6; k++) {
    const colour = MAKER_COLORS[(k + firstColour) % MAKER_COLORS.length];
    const item = kit.group(shelf, 0.74 * ((k % 3) - 1), 0.52 + 1.2 * floor(k / 3), 0.04);
    stock(kit, item, colour);
  }
  showpieces?.[x < 0 ? 0 : 1](kit, kit.group(shelf, x < 0 ? -0.65 : 0.65, 2.92, -0.05));
}

function liddedBox(kit: MeshKit, item: Object3D, colour: number): void {
  kit.box(item, colour, 0, 0.22, 0, 0.54, 0.44, 0.5, 0.04);
  kit.box(item, CREAM, 0, 0.47, 0, 0.59, 0.1, 0.55, 0.04);
}

function plant(kit: MeshKit, room: Object3D, x: number): void {
  const pot = kit.group(room, x, 0, 1);
  pot.name = 'studio-plant';
  kit.cylinder(pot, CLAY, 0, 0.35, 0, 0.42, 0.3, 0.7);
  kit.torus(pot, 0xd9a07c, 0, 0.7, 0, 0.4, 0.06).rotation.x = PI / 2;
  for (let k = 0; k < 4; k++) {
    const leaf = kit.group(pot, 0, 0.7, 0);
    leaf.name = 'studio-plant-leaf';
    leaf.rotation.set(0.35, (k * PI) / 2 + 0.5, 0.3, 'YXZ');
    ball(kit, leaf, k % 2 ? 0x7da36f : 0x8fb57b, [0, 0.75, 0], 0.22, 0.75, 0.08);
  }
}

/** The mouse holes: x, z, and the turn of the way out. */
const MOUSE_HOLES = [
  [-5, -6.8, -PI / 2],
  [-3, -6.8, -PI / 2],
  [3, -6.8, -PI / 2],
  [-7.8, -1.3, 0],
  [7.8, -0.6, PI],
] as const;

/** A mouse hole. Its x axis leads out of the wall. */
function mouseHole(kit: MeshKit, room: Object3D, x: number, z: number, turn: number): void {
  const hole = kit.group(room, x, 0, z);
  hole.name = 'studio-mouse-hole';
  hole.rotation.y = turn;
  ball(kit, hole, 0x5c4a3e, [0.02, 0, 0], 0.02, 0.27, 0.21);
  const rim = kit.mesh(hole, LIGHT_WOOD, new TorusGeometry(0.23, 0.04, 6, 16, PI), 0.03, 0, 0);
  rim.rotation.y = PI / 2;
  rim.scale.y = 1.2;
}

function outside(kit: MeshKit, world: Object3D): void {
  for (const [x, z, scale] of [
    [-6.8, -13, 1.7],
    [-1.8, -16, 1.6],
    [3, -14, 1.8],
    [7, -17, 2],
  ])
    toyYardTree(kit, world, x, z, scale);
  for (const x of [-7, -2, 3, 7]) {
    ball(kit, world, 0x86a873, [x, 0.2, -10], 1.3, 0.7, 0.7);
    for (let k = 0; k < 4; k++)
      ball(kit, world, MAKER_COLORS[k], [x + 0.5 * (k - 1.5), 0.95, -9.6], 0.22, 0.2, 0.2);
  }
}

/** Warm light for a studio. The room is small, so that its shadows can be sharp. */
export function lightMakerStudio({ skyLight, sun }: ActivityStage): void {
  skyLight.color.set(0xfff8e8);
  skyLight.intensity = 2.2;
  sun.color.set(0xfff2dc);
  sun.intensity = 3.1;
  sun.position.set(-4, 7, 5);
  sun.target.position.set(0, 2, -2);
  const { shadow } = sun;
  Object.assign(shadow.camera, { left: -9, right: 9, bottom: -9, top: 9, near: 0.2, far: 35 });
  shadow.camera.updateProjectionMatrix();
  shadow.normalBias = 0.015;
}
