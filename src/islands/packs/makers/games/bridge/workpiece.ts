// A bridge over the canal, on three posts that can be raised, and a car to cross it.

import { type Object3D, TorusGeometry } from 'three';
import { mixColours, shaded } from '../../../../../world/kit/colours';
import type { MeshKit } from '../../../../../world/kit/meshKit';
import { SIDES } from '../../../../../world/kit/shapes';
import {
  bridgeDeck,
  CORAL,
  MAKER_COLORS,
  MAKER_PALETTE,
  namedGroup,
  sittingBird,
  type WorkBuilder,
  YELLOW,
} from '../../pieces';
import { BRIDGE_HEIGHTS } from './round';

const { cream, wood, slate, brass } = MAKER_PALETTE;

const STONE = 0xa9b0ad;
const RIVER_BED = -1.06;
/** The height of the water: each post shines through it, however low the post stands. */
const SURFACE = -0.665;
const WATER = 0x5aa9b8;
/** How much a post grows with each turn of its crank. */
const NOTCH = 0.36;
/** The part of a notch that a post shows before the first turn. */
const STUB = 0.1;
const CAR_SCALE = 1.45;
export const PIER_BASES = [-0.535, -0.895, -0.535] as const;
export const pierX = (pier: number): number => 0.82 * (pier - 1);
export const pierHeight = (notches: number): number => NOTCH * (notches || STUB);
const PIER_TOP = -0.175;
export const DECK_Y = -0.1;

export const workpiece: WorkBuilder = (kit, root, state) => {
  kit.box(root, WATER, 0, RIVER_BED, 0, 3, 0.16, 1.6, 0.03);
  for (const side of SIDES) bank(kit, root, side);
  const heights = state?.cells ?? BRIDGE_HEIGHTS;
  const isLaid = (pier: number) => !state || state.phase > 1 || state.aux[pier] > 0;
  heights.forEach((notches, k) => {
    const x = pierX(k);
    const base = PIER_BASES[k];
    kit.cylinder(root, STONE, x, (base + RIVER_BED) / 2, 0, 0.3, 0.36, base - RIVER_BED);
    const height = pierHeight(notches);
    const post = kit.box(
      root,
      shaded(MAKER_COLORS[k], 0.78),
      x,
      base + height / 2,
      0,
      0.42,
      height,
      0.7,
      0.03,
    );
    post.name = `bridge-pier-${k}`;
    gauge(kit, namedGroup(kit, root, `bridge-gauge-${k}`, x), base);
    // On the water, the colour of the post below. The map shows no water here.
    if (state)
      kit.cylinder(root, mixColours(WATER, MAKER_COLORS[k], 0.5), x, SURFACE, 0, 0.5, 0.5, 0.004).scale.z =
        0.9;
    if (!isLaid(k)) return;
    const deck = bridgeDeck(kit, root);
    deck.position.set(x, DECK_Y, 0);
    deck.userData.slot = k;
  });
  const car = kit.group(root, -2, 0.205);
  // The car is large enough to be seen over the railing; its wheels stay on the road.
  const body = kit.group(car, 0, 0.2 * (CAR_SCALE - 1));
  body.scale.setScalar(CAR_SCALE);
  motorcar(kit, body, state !== undefined);
  return [car];
};

function bank(kit: MeshKit, root: Object3D, side: number): void {
  kit.box(root, STONE, 1.9 * side, -0.97, 0, 1.35, 0.34, 1.6, 0.04);
  kit.box(root, 0x93b873, 1.9 * side, -0.45, 0, 1.35, 0.71, 1.6, 0.1);
  kit.box(root, 0xe8d6ac, 1.9 * side, -0.045, 0, 1.35, 0.1, 0.95, 0.03).name = 'bridge-road';
  for (const z of [-0.54, 0.54]) {
    for (const x of [1.4, 1.9, 2.4]) kit.box(root, wood, x * side, 0.18, z, 0.08, 0.42, 0.08, 0.02);
    kit.box(root, cream, 1.9 * side, 0.42, z, 1.3, 0.08, 0.07, 0.03);
  }
}

/** A stick behind the post: a dotted line on it marks how high the post has to stand. */
function gauge(kit: MeshKit, stick: Object3D, base: number): void {
  const length = PIER_TOP - base;
  kit.box(stick, wood, 0, base + length / 2, -0.5, 0.06, length, 0.06, 0.01);
  kit.box(stick, wood, 0, PIER_TOP, -0.5, 0.46, 0.05, 0.05, 0.01);
  for (const dot of [-1.5, -0.5, 0.5, 1.5])
    kit.box(stick, cream, 0.12 * dot, PIER_TOP, -0.47, 0.07, 0.08, 0.08, 0.02);
}

/** A car that looks to the right. In its game (`near`) it has lamps, a windscreen and a bird at the wheel. */
function motorcar(kit: MeshKit, car: Object3D, near: boolean): void {
  kit.box(car, CORAL, 0, 0, 0, 0.62, 0.2, 0.36, 0.07);
  for (const x of [-0.18, 0.18])
    for (const z of [-0.18, 0.18]) {
      const wheel = kit.mesh(car, slate, new TorusGeometry(0.06, 0.04, 6, 12), x, -0.1, z);
      wheel.scale.z = 0.8;
      if (near) kit.sphere(car, cream, x, -0.1, z * 1.1, 0.05, 0.05, 0.03);
    }
  if (!near) {
    kit.box(car, cream, -0.03, 0.17, 0, 0.34, 0.2, 0.32, 0.06);
    return;
  }
  kit.box(car, cream, -0.21, 0.12, 0, 0.12, 0.14, 0.32, 0.04);
  kit.box(car, 0xbfe3ea, 0.24, 0.16, 0, 0.03, 0.16, 0.3, 0.01).rotation.z = 0.3;
  kit.box(car, cream, 0.31, -0.04, 0, 0.05, 0.07, 0.38, 0.02);
  for (const z of [-0.12, 0.12]) kit.sphere(car, YELLOW, 0.31, 0.03, z, 0.045);
  kit.sphere(car, brass, 0.15, 0.1, 0, 0.05, 0.03, 0.05);
  sittingBird(kit, car, [-0.06, 0.17, 0], 0.42, 1);
}
