// A bridge over the canal.

import { TorusGeometry } from 'three';
import { SIDES } from '../../../../world/kit/shapes';
import { bridgeDeck, CORAL, MAKER_PALETTE, type WorkBuilder } from '../pieces';

const { cream, wood, darkWood, slate } = MAKER_PALETTE;

export const bridge: WorkBuilder = (kit, root) => {
  kit.box(root, 0x5aa9b8, 0, -1.06, 0, 3, 0.16, 1.6, 0.03);
  for (const side of SIDES) {
    kit.box(root, 0xa9b0ad, 1.9 * side, -0.97, 0, 1.35, 0.34, 1.6, 0.04);
    kit.box(root, 0x93b873, 1.9 * side, -0.45, 0, 1.35, 0.71, 1.6, 0.1);
    kit.box(root, 0xe8d6ac, 1.9 * side, -0.045, 0, 1.35, 0.1, 0.95, 0.03).name = 'bridge-road';
    for (const z of [-0.54, 0.54]) {
      for (const x of [1.4, 1.9, 2.4]) kit.box(root, wood, x * side, 0.18, z, 0.08, 0.42, 0.08, 0.02);
      kit.box(root, cream, 1.9 * side, 0.42, z, 1.3, 0.08, 0.07, 0.03);
    }
  }
  // The piers differ in height but end at one level: the middle one runs from -0.895 up by 0.72
  // and the outer ones from -0.535 up by 0.36, and both reach -0.175. Change a height and its base
  // must change with it.
  [0.36, 0.72, 0.36].forEach((height, k) => {
    const x = 0.82 * (k - 1);
    const base = k === 1 ? -0.895 : -0.535;
    // The footing fills the space from -1.06 up to the pier's base. For the middle pier it is
    // 0.165 tall, centred at -0.9775.
    kit.cylinder(root, 0xa9b0ad, x, (base - 1.06) / 2, 0, 0.3, 0.36, base + 1.06);
    kit.box(root, darkWood, x, base + height / 2, 0, 0.42, height, 0.7, 0.04).name = `bridge-pier-${k}`;
    const deck = bridgeDeck(kit, root);
    deck.position.set(x, -0.1, 0);
    // The decks are not among the movers, so this index is what tells one from another.
    deck.userData.slot = k;
  });
  // At 0.205 the wheels, which reach 0.2 below the car's origin, touch the road's top at 0.005.
  const car = kit.group(root, -2, 0.205);
  kit.box(car, CORAL, 0, 0, 0, 0.62, 0.2, 0.36, 0.07);
  kit.box(car, cream, -0.03, 0.17, 0, 0.34, 0.2, 0.32, 0.06);
  for (const x of [-0.18, 0.18])
    for (const z of [-0.18, 0.18]) {
      const wheel = kit.mesh(car, slate, new TorusGeometry(0.06, 0.04, 6, 12), x, -0.1, z);
      wheel.scale.z = 0.8;
    }
  return [car];
};
