// Gears on a board with axles and a crank.

import type { Object3D } from 'three';
import type { MeshKit } from '../../../../../world/kit/meshKit';
import { SIDES } from '../../../../../world/kit/shapes';
import { CORAL, MAKER_PALETTE, makerGear, namedGroup, sittingBird, type WorkBuilder } from '../../pieces';
import type { MakerState } from '../../rules/state';
import { gearAxlePositions, gearPitchRadius, gearSizesByAxle, gearTeeth } from './round';

const { cream, wood, darkWood, brass } = MAKER_PALETTE;
const { PI } = Math;

/** The board is a duller blue than any gear. */
const BOARD = 0x557596;
/** The axle that the crank turns. */
export const DRIVEN = 2;

/** How far the rims roll in half a turn of the crank. */
export const gearStride = (round: number): number => PI * gearPitchRadius(gearSizesByAxle(round)[DRIVEN]);

const MIDDLE = 1;

/** The middle gear starts half a tooth further, so that its teeth lie in the gaps of its neighbours. */
const gearMeshOffset = (axle: number, size: number) => (axle === MIDDLE ? PI / gearTeeth(size) : 0);

/** The angle of a gear whose rim has rolled so far. Neighbours turn in opposite directions. */
function gearTurnAngle(axle: number, size: number, travel: number): number {
  const turn = travel / gearPitchRadius(size);
  return gearMeshOffset(axle, size) + (axle === MIDDLE ? -turn : turn);
}

type Train = Pick<MakerState, 'round' | 'cells'>;
const wholeTrain = (round: number): Train => ({ round, cells: gearSizesByAxle(round) });

/** Turns the gears that are fitted, and the crank, to where their rims have rolled by `travel`. */
export function rollGears(movers: readonly Object3D[], travel: number, train = wholeTrain(0)): void {
  const sizes = gearSizesByAxle(train.round);
  const axles = [...sizes.keys()].filter(axle => train.cells[axle] >= 0);
  movers.forEach((mover, i) => {
    const axle = axles[i] ?? DRIVEN;
    mover.rotation.z = gearTurnAngle(axle, sizes[axle], travel);
  });
}

export const workpiece: WorkBuilder = (kit, root, state) => {
  const train = state ?? wholeTrain(0);
  board(kit, root);
  const places = gearAxlePositions(train.round);
  const movers: Object3D[] = places.flatMap(([x], axle) => {
    const pin = kit.cylinder(root, brass, x, 0, 0.16, 0.045, 0.045, 0.62);
    pin.rotation.x = PI / 2;
    pin.name = `gear-axle-${axle}`;
    kit.torus(root, cream, x, 0, 0, 0.1, 0.03);
    const size = train.cells[axle];
    if (size < 0) return [];
    const gear = makerGear(kit, root, size);
    gear.position.set(x, 0, 0.18);
    return [gear];
  });
  const crank = namedGroup(kit, root, 'gear-drive-crank');
  crank.position.set(places[DRIVEN][0], 0, 0.48);
  kit.box(crank, brass, 0.15, 0, 0, 0.38, 0.09, 0.07, 0.03);
  kit.sphere(crank, brass, 0, 0, 0.02, 0.085, 0.085, 0.06);
  kit.cylinder(crank, wood, 0.31, 0, 0.08, 0.035, 0.035, 0.14).rotation.x = PI / 2;
  kit.sphere(crank, CORAL, 0.31, 0, 0.16, 0.1);
  movers.push(crank);
  rollGears(movers, (state?.step ?? 0) * gearStride(train.round), train);
  if (state) sittingBird(kit, root, [-0.95, 1.39, -0.1], 0.75, 0.4);
  return movers;
};

function board(kit: MeshKit, root: Object3D): void {
  kit.box(root, BOARD, 0, 0, -0.27, 2.8, 2.4, 0.5, 0.12).name = 'gear-backboard';
  kit.box(root, wood, 0, -1.25, -0.1, 3, 0.2, 1.1, 0.06);
  for (const side of SIDES) {
    kit.box(root, darkWood, 1.36 * side, 0, -0.06, 0.14, 2.36, 0.16, 0.04);
    kit.box(root, darkWood, 0, 1.14 * side, -0.06, 2.8, 0.14, 0.16, 0.04);
    for (const end of SIDES) kit.sphere(root, brass, 1.36 * side, 1.14 * end, 0.04, 0.05, 0.05, 0.025);
  }
}
