// A canal lock with a boat between its gates.

import { SIDES } from '../../../../world/kit/shapes';
import { MAKER_PALETTE, type WorkBuilder } from '../pieces';
import { openHull } from './hull';

const { cream, slate } = MAKER_PALETTE;

export const lock: WorkBuilder = (kit, root) => {
  const stone = 0xa9b0ad;
  // The water's top face. The water box and the ship are both placed from it, so changing it moves
  // them together.
  const level = 0.06;
  kit.box(root, 0x8d9691, 0, -0.55, 0, 3.2, 0.2, 3.2, 0.04);
  kit.box(root, 0x4b9caf, 0, level - 0.1, 0, 2.7, 0.2, 2.7, 0.02).name = 'lock-water';
  for (const side of SIDES) {
    kit.box(root, stone, 1.5 * side, -0.05, 0, 0.28, 1.2, 3.2, 0.05);
    for (let i = 0; i < 5; i++)
      kit.box(root, 0xcfd3cc, 1.5 * side, 0.58, 0.64 * (i - 2), 0.4, 0.1, 0.58, 0.03);
  }
  // Mooring marks on the wall that the viewer sees.
  for (let i = 0; i < 5; i++) kit.box(root, cream, -1.35, 0.3, 0.45 * i - 1.2, 0.04, 0.16, 0.08, 0.01);
  const gates = (['near', 'far'] as const).map(which => {
    const gate = kit.group(root, 0, 0, which === 'near' ? 1.35 : -1.35);
    gate.name = `lock-${which}-gate`;
    // A leaf's group sits at the wall and acts as the hinge, while its boards reach 1.32 inwards
    // from there. At rotation 0 the two leaves close the canal with a gap of 0.06 in the middle.
    for (const side of SIDES) {
      const leaf = kit.group(gate, 1.35 * side);
      leaf.name = 'lock-gate-leaf';
      kit.box(leaf, 0xa17750, -0.66 * side, 0.02, 0, 1.32, 0.85, 0.14, 0.03);
      for (const y of [-0.2, 0.24]) kit.box(leaf, 0xd8b07e, -0.66 * side, y, 0, 1.28, 0.09, 0.17, 0.02);
      // The opposite signs swing both leaves towards -z, so the gates start open, each leaf lying
      // along its wall.
      leaf.rotation.y = (-side * Math.PI) / 2;
    }
    return gate;
  });
  const ship = kit.group(root, 0, level + 0.18, 0.2);
  // The hull is built along x, so a quarter turn points it down the canal.
  ship.rotation.y = Math.PI / 2;
  // The small scale applies to the hull alone. The cabin, roof and funnel go straight into the
  // ship and are given in full size.
  const scaled = kit.group(ship);
  scaled.scale.setScalar(0.46);
  openHull(kit, scaled);
  kit.box(ship, 0xd78462, -0.12, 0.14, 0, 0.36, 0.3, 0.26, 0.04);
  kit.box(ship, cream, -0.12, 0.31, 0, 0.44, 0.06, 0.34, 0.02);
  kit.cylinder(ship, slate, 0.18, 0.2, 0, 0.06, 0.06, 0.36);
  // Near gate, far gate, ship. The leaves are reached through their gate.
  return [...gates, ship];
};
