// A sailing boat with mast, sail, cabin and rings.

import { boatPart, CABIN, MAKER_PALETTE, MAST, SAIL, type WorkBuilder } from '../pieces';
import { openHull } from './hull';

const { wood } = MAKER_PALETTE;

export const boat: WorkBuilder = (kit, root) => {
  // The hull, rig and rings all hang under this one group, which is also the sole mover, so moving
  // it carries the whole boat.
  const group = kit.group(root);
  openHull(kit, group);
  boatPart(kit, group, MAST, wood).position.set(0.04, -0.08, 0);
  boatPart(kit, group, SAIL, 0xf3cf6d);
  boatPart(kit, group, CABIN, 0xd47c64).position.set(-0.62, -0.08, 0);
  // Each ring sits at z 0.66, just outside its wooden block at z 0.55.
  for (const x of [-0.7, 0, 0.7]) {
    kit.box(group, wood, x, 0.2, 0.55, 0.05, 0.22, 0.18, 0.02);
    kit.torus(group, 0xf4dba4, x, 0.06, 0.66, 0.14, 0.045);
  }
  return [group];
};
