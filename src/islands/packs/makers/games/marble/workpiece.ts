// A marble run: three ramps that tilt, a cup at their end, and the marble as far as the ramps let it roll.

import type { Object3D, Vector3 } from 'three';
import { turned } from '../../../../../world/kit/drawn';
import type { MeshKit } from '../../../../../world/kit/meshKit';
import { SIDES } from '../../../../../world/kit/shapes';
import {
  CORAL,
  MAKER_COLORS,
  MAKER_PALETTE,
  namedGroup,
  PURPLE,
  sittingBird,
  type WorkBuilder,
} from '../../pieces';
import type { MakerState } from '../../rules/state';
import { marblePathPoint, marbleRampHeight, marbleRampTilt, marbleReach } from './pose';

const { darkWood, linen, brass } = MAKER_PALETTE;

const RADIUS = 0.2;
/** The height of the bird that watches from the ground. */
export const WATCHER_Y = -1.97;

/** The run whose guides are shown: once a round is done, its last one. */
export const shownRun = ({ round, step, done }: MakerState): number => round + step - Number(done);

/** Sets the marble to a place, turned as if it had rolled there. */
export function placeMarble(marble: Object3D, place: Vector3): void {
  marble.position.copy(place);
  marble.rotation.z = -place.x / RADIUS;
}

export const workpiece: WorkBuilder = (kit, root, state) => {
  for (const side of SIDES) {
    kit.box(root, darkWood, 1.1 * side, -0.44, -0.8, 0.13, 3.58, 0.13, 0.04).name = 'marble-support-post';
    kit.box(root, darkWood, 1.1 * side, -2.2, -0.6, 0.24, 0.12, 0.9, 0.04).name = 'marble-support-foot';
  }
  const ramps = [0, 1, 2].map(i => {
    const y = marbleRampHeight(i);
    kit.box(root, darkWood, 0, y, -0.8, 2.2, 0.1, 0.1, 0.03).name = 'marble-support-crossbar';
    kit.cylinder(root, darkWood, 0, y, -0.4, 0.06, 0.06, 0.8).rotation.x = Math.PI / 2;
    const ramp = kit.group(root, 0, y);
    ramp.name = `marble-ramp-${i}`;
    ramp.rotation.z = state ? marbleRampTilt(i, state.cells[i], shownRun(state)) : i === 1 ? 0.18 : -0.18;
    kit.box(ramp, MAKER_COLORS[i], 0, 0, 0, 2.45, 0.15, 0.6, 0.05);
    for (const side of SIDES) kit.box(ramp, linen, 0, 0.08, 0.32 * side, 2.45, 0.2, 0.05, 0.02);
    kit.box(ramp, MAKER_COLORS[i], 0, -0.01, 0.35, 2.5, 0.17, 0.05, 0.02);
    return ramp;
  });
  catchCup(kit, root);
  if (state) {
    sittingBird(kit, root, [-1.7, WATCHER_Y, 0.25], 1, 0.75).name = 'marble-watcher';
    // The watcher's nest.
    kit.torus(root, darkWood, -1.7, -2.14, 0.25, 0.3, 0.11).rotation.x = Math.PI / 2;
  }
  const ball = namedGroup(kit, root, 'rolling-marble');
  kit.sphere(ball, brass, 0, 0, 0, RADIUS);
  if (state)
    for (const tilt of SIDES) kit.torus(ball, CORAL, 0, 0, 0, RADIUS - 0.012, 0.03).rotation.y = 0.8 * tilt;
  const movers = [...ramps, ball];
  placeMarble(ball, marblePathPoint(movers, state ? marbleReach(state) : 0));
  return movers;
};

function catchCup(kit: MeshKit, root: Object3D): void {
  const cup = kit.group(root, 1.25, -0.8);
  cup.name = 'marble-catch-cup';
  turned(kit, cup, PURPLE, [
    [0, -1.42],
    [0.4, -1.42],
    [0.47, -1.075],
    [0.42, -1.075],
    [0.35, -1.37],
    [0, -1.37],
  ]);
}
