// A picture puzzle of a bird. When all pieces are in place, the bird has a face and waits for a wing.

import { CircleGeometry, type Group, type Object3D } from 'three';
import { mixColours } from '../../../../../world/kit/colours';
import type { MeshKit } from '../../../../../world/kit/meshKit';
import { SIDES, withoutShadows } from '../../../../../world/kit/shapes';
import {
  CORAL,
  MAKER_COLORS,
  MAKER_PALETTE,
  namedGroup,
  PUZZLE_PIECE_LAYOUT,
  puzzlePiece,
  type WorkBuilder,
} from '../../pieces';
import { puzzleTurns } from './round';

const { PI } = Math;
const { brass, cream, wood } = MAKER_PALETTE;

const SOCKET = 0xc9bfa9;
/** How much an empty place has of its piece's colour: some pieces have the same shape. */
const SOCKET_TINT = 0.6;
const PICTURE = { sky: 0xbfe0ea, hill: 0xb4d79c, line: 0xb58a61, empty: 0xf3e7cc, whole: 0xfffaf0 };
/** The bird painted under the pieces, as ovals: x, y, half width, half height and turn. The last three are the tail. */
const BIRD = [
  [-0.1, -0.13, 1.1, 0.84, 0],
  [0.6, 0.35, 0.45, 0.62, -0.55],
  [0.97, 0.8, 0.36, 0.38, 0],
  [-1, 0.42, 0.42, 0.17, -0.35],
  [-0.92, 0.6, 0.42, 0.16, -0.75],
  [-0.72, 0.7, 0.4, 0.15, -1.15],
] as const;

/** The wing, as ovals of the same kind: three feathers side by side that overlap like tiles, and the upper part. */
const WING = [
  [-0.74, 0.03, 0.4, 0.16, 0.2],
  [-0.56, -0.08, 0.38, 0.16, 0.3],
  [-0.36, -0.15, 0.34, 0.16, 0.4],
  [-0.36, 0.07, 0.48, 0.2, -0.05],
] as const;
/** How much higher each part of the wing lies than the one before it. */
const TILE = 0.06;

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
    const holder = kit.group(root, x, y, 0.12);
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
    placed.push(holder);
  });
  if (isWhole) {
    const features = namedGroup(kit, root, BIRD_FEATURES);
    face(kit, features);
    birdWing(kit, features, state?.done ? MAKER_COLORS[state.selected] : undefined).position.set(
      0.15,
      0.15,
      0.48,
    );
  }
  return placed;
};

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
  kit.eyes(root, 0.97, 0.87, 0.33, 0.1, 0.05);
  for (const side of SIDES) {
    kit.sphere(root, 0xffffff, 0.985 + 0.1 * side, 0.89, 0.375, 0.015);
    const foot = kit.group(root, 0.59 * side - 0.16, -1.02, 0.3);
    kit.cylinder(foot, brass, 0, 0.17, -0.02, 0.035, 0.035, 0.34);
    for (const toe of [-1, 0, 1])
      kit.sphere(foot, brass, 0.08 * toe, 0, 0, 0.035, 0.12, 0.05).rotation.z = 0.8 * toe;
  }
  kit.cone(root, CORAL, 1.15, 0.65, 0.34, 0.12, 0.3).rotation.z = -PI / 2;
}

/** A wing whose origin is its shoulder. It points to the bird's tail. Without a colour it is the plain one. */
export function birdWing(kit: MeshKit, parent: Object3D, colour = PICTURE.empty): Group {
  const wing = namedGroup(kit, parent, 'puzzle-bird-wing');
  WING.forEach(([x, y, length, width, turn], part) => {
    const z = TILE * part;
    kit.sphere(wing, cream, x, y, z - 0.04, length + 0.035, width + 0.035, 0.07).rotation.z = turn;
    kit.sphere(wing, colour, x, y, z, length, width, 0.1).rotation.z = turn;
  });
  return wing;
}
