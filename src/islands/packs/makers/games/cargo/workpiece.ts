// A cargo boat with a crane. It tilts to its heavier side.

import type { Object3D } from 'three';
import { rodBetween } from '../../../../../world/kit/drawn';
import type { MeshKit } from '../../../../../world/kit/meshKit';
import { SIDES } from '../../../../../world/kit/shapes';
import {
  CORAL,
  crate,
  crateHeightScale,
  MAKER_COLORS,
  MAKER_PALETTE,
  namedGroup,
  sittingBird,
  type WorkBuilder,
  YELLOW,
} from '../../pieces';
import { openHull } from '../../pieces/hull';
import { CRATE_WEIGHTS, cargoSideWeight } from './round';

const { cream, wood, darkWood, slate, brass } = MAKER_PALETTE;

const CRATE_SCALE = 0.43;
const HOLD_FLOOR = -0.3475;
/** The rows of crates, from back to front. A row stands a step higher than the one in front, so none is hidden. */
const ROWS = { z: [-0.27, 0, 0.27], step: 0.28 };
const stepHeight = (row: number): number => ROWS.step * (ROWS.z.length - 1 - row);
const MOST_TILT = 0.16;
const TILT = 0.025;
/** The load of the boat on the map: it balances. */
const SHOWN_LOAD = CRATE_WEIGHTS.map((_, i) => i % 2);

export function cargoTilt(cells: readonly number[]): number {
  const [left, right] = [0, 1].map(side => cargoSideWeight(cells, side));
  return Math.min(MOST_TILT, Math.max(-MOST_TILT, TILT * (left - right)));
}

export const workpiece: WorkBuilder = (kit, root, state) => {
  const cells = state?.cells ?? SHOWN_LOAD;
  const boat = kit.group(root);
  boat.rotation.z = state ? cargoTilt(cells) : 0;
  const hull = openHull(kit, boat);
  hull.name = 'cargo-hull';
  hull.scale.set(1.15, 1, 1.15);
  hull.position.y = -0.3;
  SIDES.forEach((side, i) => {
    hold(kit, namedGroup(kit, boat, state ? `cargo-hold-${i}` : ''), side);
  });
  wheelhouse(kit, boat);
  crane(kit, boat);
  if (state) sittingBird(kit, boat, [-1.38, 0.14, 0], 0.6, 0.5);
  cells.forEach((side, i) => {
    if (side < 0) return;
    const slot = cells.slice(0, i).filter(other => other === side).length;
    const load = namedGroup(kit, boat, `cargo-crate-${i}`);
    const x = 0.72 + ((slot % 2) - 0.5) * 0.36;
    const row = Math.floor(slot / 2);
    load.position.set(side ? x : -x, HOLD_FLOOR + stepHeight(row), ROWS.z[row]);
    const height = CRATE_SCALE * crateHeightScale(i);
    const box = crate(kit, load, i, MAKER_COLORS[i]);
    box.name = 'cargo-load';
    box.scale.set(CRATE_SCALE, height, CRATE_SCALE);
    box.position.y = 0.35 * height;
  });
  return [boat];
};

/** The place for one side's crates: a frame, and the steps that the crates stand on. */
function hold(kit: MeshKit, boat: Object3D, side: number): void {
  for (const z of [-0.43, 0.43]) kit.box(boat, wood, 0.72 * side, -0.12, z, 0.84, 0.12, 0.06, 0.02);
  for (const x of [0.3, 1.14]) kit.box(boat, wood, x * side, -0.12, 0, 0.06, 0.12, 0.86, 0.02);
  for (const row of [0, 1]) {
    const height = stepHeight(row);
    kit.box(boat, wood, 0.72 * side, HOLD_FLOOR + height / 2, ROWS.z[row], 0.78, height, 0.27, 0.02);
  }
}

function wheelhouse(kit: MeshKit, boat: Object3D): void {
  kit.box(boat, cream, 0, 0.1, -0.3, 0.42, 0.6, 0.42, 0.06);
  kit.box(boat, CORAL, 0, 0.44, -0.3, 0.54, 0.1, 0.54, 0.04);
  kit.box(boat, slate, 0, 0.2, -0.09, 0.32, 0.22, 0.05, 0.02);
  for (const side of SIDES) kit.box(boat, 0xbfe3ea, 0.075 * side, 0.2, -0.07, 0.12, 0.16, 0.04, 0.02);
  kit.torus(boat, CORAL, 0, -0.06, -0.07, 0.07, 0.026);
  kit.cylinder(boat, slate, -0.12, 0.6, -0.36, 0.055, 0.065, 0.26);
  kit.cylinder(boat, YELLOW, -0.12, 0.64, -0.36, 0.062, 0.064, 0.07);
}

/** A crane at the stern. Its lattice arm reaches over the middle, with a weight behind and a hook in front. */
function crane(kit: MeshKit, boat: Object3D): void {
  kit.box(boat, darkWood, 1.22, -0.1, 0, 0.36, 0.1, 0.5, 0.03).name = 'cargo-stern-deck';
  kit.cylinder(boat, slate, 1.2, 0, 0, 0.11, 0.14, 0.12).name = 'cargo-crane-foot';
  kit.cylinder(boat, brass, 1.2, 0.7, 0, 0.05, 0.07, 1.8).name = 'cargo-crane-column';
  const [low, high] = [1.5, 1.66];
  for (const z of [-0.07, 0.07]) kit.box(boat, YELLOW, 0.72, low, z, 1.36, 0.045, 0.045, 0.015);
  rodBetween(kit, boat, YELLOW, [1.3, high, 0], [0.06, low + 0.03, 0], 0.024);
  for (let i = 0; i < 6; i++) {
    const x = 1.2 - 0.19 * i;
    const top = high - 0.024 * (i + 0.5);
    for (const z of [-0.07, 0.07]) rodBetween(kit, boat, YELLOW, [x, low, z], [x - 0.095, top, 0], 0.014);
  }
  kit.box(boat, slate, 1.4, low - 0.02, 0, 0.18, 0.2, 0.24, 0.04);
  kit.sphere(boat, CORAL, 1.2, 1.72, 0, 0.07);
  rodBetween(kit, boat, slate, [1.2, 1.72, 0], [0.14, low + 0.04, 0], 0.01);
  kit.cylinder(boat, slate, 0.12, low, 0, 0.06, 0.06, 0.1).rotation.x = Math.PI / 2;
  kit.cylinder(boat, slate, 0.12, 1.28, 0, 0.013, 0.013, 0.42);
  kit.box(boat, CORAL, 0.12, 1.06, 0, 0.1, 0.09, 0.07, 0.02);
  kit.torus(boat, slate, 0.12, 0.97, 0, 0.055, 0.018);
}
