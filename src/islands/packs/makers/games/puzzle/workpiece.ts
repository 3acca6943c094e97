// A picture puzzle of a bird. When all pieces are in place, the bird has a face and waits for a wing.

import { CircleGeometry, type Group, type Object3D, Shape, ShapeGeometry, Vector2 } from 'three';
import { mixColours } from '../../../../../world/kit/colours';
import type { MeshKit } from '../../../../../world/kit/meshKit';
import { SIDES, TAU, withoutShadows } from '../../../../../world/kit/shapes';
import {
  MAKER_COLORS,
  MAKER_PALETTE,
  namedGroup,
  PUZZLE_PIECE_LAYOUT,
  puzzlePiece,
  thin,
  type WorkBuilder,
} from '../../pieces';
import { puzzleTurns } from './round';

const { abs, cos, PI, sqrt } = Math;
const { cream, wood } = MAKER_PALETTE;

const SOCKET = 0xc9bfa9;
/** How much an empty place has of its piece's colour: some pieces have the same shape. */
const SOCKET_TINT = 0.6;
const PICTURE = { sky: 0xbfe0ea, hill: 0xb4d79c, line: 0xb58a61, empty: 0xf3e7cc, whole: 0xffdf94 };
/** The bird painted under the pieces, as ovals: x, y, half width, half height and turn. The last three are the tail. */
const BIRD = [
  [-0.1, -0.18, 1.15, 0.98, 0],
  [0.6, 0.35, 0.45, 0.62, -0.55],
  [0.97, 0.8, 0.36, 0.38, 0],
  [-1, 0.42, 0.42, 0.17, -0.35],
  [-0.92, 0.6, 0.42, 0.16, -0.75],
  [-0.72, 0.7, 0.4, 0.15, -1.15],
] as const;

const BEAK = 0xf0a04c;
const HEAD = 4;

/** What the finished bird has besides its pieces: face, feet and wing. */
export const BIRD_FEATURES = 'puzzle-bird-features';

export const workpiece: WorkBuilder = (kit, root, state) => {
  kit.box(root, wood, 0, 0, -0.2, 2.9, 2.4, 0.3, 0.1);
  kit.box(root, cream, 0, 0, 0, 2.65, 2.15, 0.1, 0.04);
  const isWhole = !state || state.phase > 0;
  picture(kit, root, isWhole ? PICTURE.whole : PICTURE.empty);
  const turns = puzzleTurns(state?.round ?? 0);
  const placed: Object3D[] = [];
  PUZZLE_PIECE_LAYOUT.forEach(([x, y, width, height], piece) => {
    // Where two pieces meet, the later one lies on top.
    const holder = kit.group(root, x, y, 0.12 + 0.02 * piece);
    holder.rotation.z = (turns[piece] * PI) / 2;
    if (state && state.cells[piece] < 0) {
      holder.name = `puzzle-socket-${piece}`;
      kit.sphere(holder, PICTURE.line, 0, 0, 0.02, width + 0.025, height + 0.025, 0.035);
      const tint = mixColours(SOCKET, MAKER_COLORS[piece], SOCKET_TINT);
      kit.sphere(holder, tint, 0, 0, 0.04, width, height, 0.035);
      return;
    }
    holder.name = `hinged-puzzle-piece-${piece}`;
    const arrow = puzzlePiece(kit, holder, piece, MAKER_COLORS[piece]).getObjectByName('puzzle-direction');
    arrow!.visible = !isWhole;
    if (isWhole && piece !== HEAD)
      blossom(kit, holder, MAKER_COLORS[piece], 0, 0, 0.06).scale.set(width, height, 1);
    placed.push(holder);
  });
  if (isWhole) {
    const features = namedGroup(kit, root, BIRD_FEATURES);
    face(kit, features);
    birdWing(kit, features, state?.done ? state.selected : undefined).position.set(0.15, 0.12, 0.27);
  }
  return placed;
};

/** Eight painted petals of a lighter tint. */
function blossom(kit: MeshKit, parent: Object3D, colour: number, x: number, y: number, z: number): Group {
  const flower = kit.group(parent, x, y, z);
  const rim = Array.from({ length: 64 }, (_, k) => {
    const reach = 0.5 + 0.33 * sqrt(abs(cos((TAU * k) / 16)));
    return new Vector2(reach, 0).rotateAround(new Vector2(), (TAU * k) / 64);
  });
  kit.mesh(flower, mixColours(colour, 0xffffff, 0.45), new ShapeGeometry(new Shape(rim)), 0, 0, 0);
  kit.mesh(flower, colour, new CircleGeometry(0.3, 24), 0, 0, 0.01);
  return flower;
}

/** The picture painted on the board, with the bird in this colour. */
function picture(kit: MeshKit, root: Object3D, colour: number): void {
  const paint = kit.group(root, 0, 0, 0.05);
  kit.box(paint, PICTURE.sky, 0, 0, 0, 2.5, 2, 0.01, 0.004);
  kit.box(paint, PICTURE.hill, 0, -0.8, 0.002, 2.5, 0.4, 0.01, 0.004);
  const patch = new CircleGeometry(1, 40);
  BIRD.forEach(([x, y, width, height, turn]) => {
    [PICTURE.line, colour].forEach((shade, layer) => {
      const rim = layer ? 0 : 0.035;
      const part = kit.mesh(paint, shade, patch, x, y, 0.01 * (layer + 1));
      part.scale.set(width + rim, height + rim, 1);
      part.rotation.z = turn;
    });
  });
  withoutShadows(paint);
}

function face(kit: MeshKit, root: Object3D): void {
  kit.eyes(root, 0.97, 0.87, 0.27, 0.1, 0.05);
  for (const side of SIDES) {
    kit.sphere(root, 0xffffff, 0.985 + 0.1 * side, 0.89, 0.315, 0.015);
    kit.sphere(root, BEAK, 0.3 * side - 0.1, -1.13, 0.16, 0.16, 0.06, 0.12);
  }
  kit.cone(root, BEAK, 0.97, 0.72, 0.28, 0.1, 0.17).rotation.z = PI;
}

/**
 * A flat wing with three blossoms. Its origin is its shoulder, and it points to the bird's tail. Until the child has chosen
 * one, it is pale.
 */
export function birdWing(kit: MeshKit, parent: Object3D, choice?: number): Group {
  const wing = namedGroup(kit, parent, 'puzzle-bird-wing');
  const outline = new Shape()
    .moveTo(0.28, 0)
    .bezierCurveTo(0.28, 0.34, -0.1, 0.4, -0.4, 0.34)
    .bezierCurveTo(-0.6, 0.3, -0.8, 0.32, -0.98, 0.42)
    .quadraticCurveTo(-1.1, 0.16, -0.86, 0.1)
    .quadraticCurveTo(-0.98, -0.08, -0.68, -0.1)
    .quadraticCurveTo(-0.74, -0.29, -0.44, -0.23)
    .quadraticCurveTo(-0.4, -0.41, -0.12, -0.33)
    .bezierCurveTo(0.14, -0.31, 0.28, -0.2, 0.28, 0);
  const plate = thin(outline, 0.05);
  const colour = choice === undefined ? PICTURE.empty : MAKER_COLORS[choice];
  kit.mesh(wing, PICTURE.line, plate, 0.03, 0, 0).scale.set(1.09, 1.09, 1);
  kit.mesh(wing, colour, plate, 0, 0, 0.03);
  for (const [x, y, size] of [
    [-0.04, -0.02, 0.3],
    [-0.45, 0.08, 0.18],
    [-0.75, 0.22, 0.11],
  ])
    blossom(kit, wing, colour, x, y, 0.11).scale.setScalar(size);
  return wing;
}
