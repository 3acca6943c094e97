// A canal lock: a basin between two gates, whose water lifts the boat. In its game a pump fills the basin.

import type { Object3D } from 'three';
import { tubeAlong } from '../../../../../world/kit/drawn';
import type { MeshKit } from '../../../../../world/kit/meshKit';
import { SIDES } from '../../../../../world/kit/shapes';
import { BLUE, CORAL, MAKER_PALETTE, namedGroup, sittingBird, type WorkBuilder, YELLOW } from '../../pieces';
import { openHull } from '../../pieces/hull';

const { cream, slate, brass } = MAKER_PALETTE;
const { PI } = Math;

const STONE = 0xa9b0ad;
const COPING = 0xcfd3cc;
const OAK = 0xa17750;
const PALE_OAK = 0xd8b07e;
const FOAM = 0xe6f6f5;
const WALL_X = 1.5;
const HINGE_X = 1.35;
const WATER_DEPTH = 0.1;
const FLOATS = 0.18;
/** A gate's top beam has the colour of the lever that moves it. `open` tells whether it is open after so many steps. */
const GATES = [
  { name: 'lock-near-gate', z: 1.35, colour: CORAL, open: (step: number) => step === 0 },
  { name: 'lock-far-gate', z: -1.35, colour: YELLOW, open: (step: number) => step >= 5 },
];

/** The height of the water after so many steps: the pump raises it three times. */
export const lockLevel = (step: number): number => -0.18 + 0.08 * Math.min(3, Math.max(0, step - 1));

/** Sets the water to a level, and the boat on it. */
export function floodLock(water: Object3D, boat: Object3D, level: number): void {
  water.position.y = level - WATER_DEPTH;
  boat.position.y = level + FLOATS;
}

/** Opens a gate by `open`, from 0 (shut) to 1 (along the walls, out of the boat's way). */
export function swingGate(gate: Object3D, open: number): void {
  for (const leaf of gate.children) leaf.rotation.y = (-Math.sign(leaf.position.x) * PI * open) / 2;
}

export const workpiece: WorkBuilder = (kit, root, state) => {
  kit.box(root, 0x8d9691, 0, -0.55, 0, 3.2, 0.1, 3.2, 0.03);
  // A block that fills the basin below the lowest water, so that nobody looks under the water.
  kit.box(root, 0x428a9c, 0, -0.345, 0, 2.68, 0.31, 2.68, 0.02);
  const water = kit.box(root, 0x4b9caf, 0, 0, 0, 2.7, 2 * WATER_DEPTH, 2.7, 0.02);
  water.name = 'lock-water';
  for (const side of SIDES) wall(kit, root, side);
  const gates = GATES.map(({ name, z, colour, open }) => {
    const gate = namedGroup(kit, root, name);
    gate.position.z = z;
    for (const side of SIDES) leaf(kit, gate, side, colour);
    swingGate(gate, !state || open(state.step) ? 1 : 0);
    return gate;
  });
  const boat = kit.group(root, 0, 0, 0.2);
  boat.rotation.y = PI / 2;
  launch(kit, boat);
  floodLock(water, boat, lockLevel(state?.step ?? 4));
  if (state) {
    spout(kit, root, water);
    // The boat points away from the child; its skipper looks back.
    sittingBird(kit, boat, [-0.36, 0.12, 0], 0.36, -PI / 2 - 0.35);
  }
  return [...gates, boat];
};

/** A wall of the basin, with coping stones, a ladder down to the water, and rings to moor at. */
function wall(kit: MeshKit, root: Object3D, side: number): void {
  kit.box(root, STONE, WALL_X * side, 0, 0, 0.28, 1.2, 3.2, 0.04);
  const inside = (WALL_X - 0.14) * side;
  for (let i = 0; i < 5; i++) {
    const z = 0.64 * (i - 2);
    kit.box(root, COPING, WALL_X * side, 0.61, z, 0.4, 0.14, 0.6, 0.03);
    for (let row = 0; row < 3; row++) {
      const shade = [0xb9bfb8, 0x9fa7a3, 0xb1b6ab][(i + row) % 3];
      const stone = kit.box(
        root,
        shade,
        inside,
        0.42 - 0.24 * row,
        z + (row % 2 ? 0.16 : -0.1),
        0.03,
        0.2,
        0.56,
        0.01,
      );
      stone.castShadow = false;
    }
    kit.box(root, cream, inside - 0.02 * side, 0.46, 0.45 * i - 1.2, 0.04, 0.12, 0.08, 0.01);
  }
  for (const z of [-0.62, -0.4]) kit.box(root, slate, inside - 0.05 * side, 0.08, z, 0.04, 1.05, 0.04, 0.01);
  for (let rung = 0; rung < 7; rung++)
    kit.box(root, slate, inside - 0.05 * side, 0.5 - 0.14 * rung, -0.51, 0.03, 0.03, 0.22, 0.01);
}

/** Half of a gate: boards between beams, a brace, and iron straps at the hinge. */
function leaf(kit: MeshKit, gate: Object3D, side: number, colour: number): void {
  const half = namedGroup(kit, gate, 'lock-gate-leaf');
  half.position.x = HINGE_X * side;
  const middle = -0.66 * side;
  kit.box(half, OAK, middle, 0.02, 0, 1.32, 0.85, 0.14, 0.03);
  for (let board = 0; board < 5; board++)
    kit.box(
      half,
      board % 2 ? 0xb08459 : 0x99704a,
      (-0.14 - 0.26 * board) * side,
      0.02,
      0,
      0.235,
      0.8,
      0.16,
      0.01,
    );
  for (const y of [-0.2, 0.24]) kit.box(half, PALE_OAK, middle, y, 0, 1.28, 0.09, 0.2, 0.02);
  kit.box(half, PALE_OAK, middle, 0.02, 0, 1.2, 0.07, 0.19, 0.02).rotation.z = -0.33 * side;
  kit.box(half, colour, middle, 0.48, 0, 1.32, 0.12, 0.22, 0.04);
  for (const y of [-0.2, 0.24]) kit.box(half, slate, -0.12 * side, y, 0, 0.2, 0.06, 0.22, 0.01);
}

function launch(kit: MeshKit, boat: Object3D): void {
  const hull = openHull(kit, boat);
  hull.scale.setScalar(0.46);
  hull.position.y = -0.05;
  kit.box(boat, 0xd78462, 0.02, 0.14, 0, 0.36, 0.3, 0.28, 0.04);
  kit.box(boat, cream, 0.02, 0.31, 0, 0.46, 0.06, 0.36, 0.02);
  for (const side of SIDES) kit.box(boat, 0xa6d7de, 0.02, 0.18, 0.14 * side, 0.2, 0.13, 0.02, 0.01);
  kit.box(boat, 0xa6d7de, -0.165, 0.18, 0, 0.02, 0.13, 0.16, 0.01);
  kit.cylinder(boat, slate, 0.1, 0.42, 0, 0.055, 0.06, 0.22);
  kit.cylinder(boat, CORAL, 0.1, 0.46, 0, 0.062, 0.062, 0.06);
}

/** The pump's spout. Its jet shows while the water rises. */
function spout(kit: MeshKit, root: Object3D, water: Object3D): void {
  tubeAlong(
    kit,
    root,
    BLUE,
    [
      [1.4, 0.5, 0],
      [1.22, 0.52, 0],
      [1.1, 0.44, 0],
      [1.08, 0.28, 0],
    ],
    0.085,
    12,
  );
  kit.torus(root, brass, 1.08, 0.28, 0, 0.085, 0.03).rotation.x = PI / 2;
  const jet = namedGroup(kit, water, 'lock-jet');
  jet.position.set(1.08, WATER_DEPTH, 0);
  kit.cylinder(jet, 0xc5e8ee, 0, 0.2, 0, 0.055, 0.075, 0.42);
  for (let i = 0; i < 6; i++) {
    const angle = (i * PI) / 3;
    kit.sphere(jet, FOAM, 0.13 * Math.cos(angle), 0, 0.13 * Math.sin(angle), 0.07, 0.035, 0.07);
  }
  jet.visible = false;
}
