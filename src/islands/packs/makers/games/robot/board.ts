// The robot's board: eight tiles around a flower bed, and a friend's house behind the last one.

import { type Object3D, Shape } from 'three';
import { ball } from '../../../../../world/kit/drawn';
import type { MeshKit } from '../../../../../world/kit/meshKit';
import { SIDES } from '../../../../../world/kit/shapes';
import {
  BLUE,
  CORAL,
  MAKER_COLORS,
  MAKER_PALETTE,
  makerPiece,
  sittingBird,
  thin,
  YELLOW,
} from '../../pieces';
import { hillside } from '../../workbench/hillside';
import { WORK_CREAM, WORK_TRAY_COLOR, type WorkBench } from '../../workbench/WorkBench';
import { TILE_STEP } from './courier';
import { robotRoute } from './round';

const { darkWood } = MAKER_PALETTE;

const SIZE = 3.5;
const GOAL = 2;
const FLOWER_BED = 4;
const HOUSE = { front: 0.25, wall: 0xf6e3c0, door: 0x77a5ae, pane: 0xa6d7de };
const GRASS = 0x95b47e;
const BUSH = 0x82a975;

/** The board leans towards the child by `lean`, in radians; the house and the friend stand upright. */
export function robotBoard(bench: WorkBench, lean: number): void {
  const { kit, hero, state } = bench;
  hillside(bench, SIZE, SIZE, lean);
  kit.box(hero, WORK_TRAY_COLOR, 0, 0.1, 0, SIZE, 0.2, SIZE, 0.06);
  for (let v = 0; v < 9; v++) {
    const tile = kit.group(hero, ((v % 3) - 1) * TILE_STEP, 0.22, (Math.floor(v / 3) - 1) * TILE_STEP);
    kit.box(tile, v === FLOWER_BED ? GRASS : WORK_CREAM, 0, 0, 0, 0.97, 0.12, 0.97, 0.05);
    if (v === FLOWER_BED) flowerBed(kit, tile);
    if (v === GOAL) kit.torus(tile, YELLOW, 0, 0.07, 0, 0.3, 0.04).rotation.x = Math.PI / 2;
  }
  trail(kit, hero, state.cells);
  const upright = kit.group(hero, 1.05, 0.1, -2.1);
  upright.rotation.x = -lean;
  house(kit, upright);
  const friend = sittingBird(kit, hero, [1.62, 0.27, -1.3], 0.32);
  friend.rotation.x = -lean;
}

/** An arrow for each step of the program, on the tile where the step begins. */
function trail(kit: MeshKit, board: Object3D, moves: readonly number[]): void {
  const { route } = robotRoute(moves);
  moves.forEach((move, i) => {
    const [x, y] = route[i];
    const sign = kit.group(board, (x - 1) * TILE_STEP, 0.3, (y - 1) * TILE_STEP);
    sign.rotation.x = -Math.PI / 2;
    makerPiece(kit, sign, 'arrow', move, BLUE).scale.set(0.45, 0.62, 0.2);
  });
}

function flowerBed(kit: MeshKit, tile: Object3D): void {
  ball(kit, tile, BUSH, [0, 0.2, 0], 0.3, 0.3, 0.28);
  for (const i of [0, 1, 2]) {
    const x = 0.17 * (i - 1);
    ball(kit, tile, MAKER_COLORS[i], [x, 0.46 - 1.6 * x * x, 0.12], 0.075);
  }
  for (const x of SIDES)
    for (const z of SIDES) ball(kit, tile, BUSH, [0.36 * x, 0.07, 0.36 * z], 0.09, 0.07, 0.09);
}

function house(kit: MeshKit, place: Object3D): void {
  const { front, wall, door, pane } = HOUSE;
  kit.box(place, wall, 0, 0.2, 0, 0.95, 1.2, 0.5, 0.05);
  const gable = new Shape().moveTo(-0.62, 0).lineTo(0.62, 0).lineTo(0, 0.5).closePath();
  kit.mesh(place, CORAL, thin(gable, 0.64), 0, 0.78, -0.32);
  kit.box(place, door, -0.2, 0.38, front, 0.3, 0.66, 0.05, 0.02);
  ball(kit, place, YELLOW, [-0.11, 0.38, front + 0.03], 0.025);
  kit.box(place, WORK_CREAM, 0.22, 0.5, front, 0.32, 0.32, 0.04, 0.015);
  kit.box(place, pane, 0.22, 0.5, front + 0.015, 0.25, 0.25, 0.04, 0.015);
  ball(kit, place, YELLOW, [0, 0.98, front + 0.08], 0.09, 0.09, 0.03);
  kit.cylinder(place, darkWood, 0.33, 1.15, -0.1, 0.07, 0.07, 0.34);
}
