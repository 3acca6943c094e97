// A sailing boat with mast, sail, cabin and rings.

import {
  boatPart,
  CABIN,
  MAKER_COLORS,
  MAKER_PALETTE,
  MAST,
  namedGroup,
  SAIL,
  type WorkBuilder,
} from '../../pieces';
import { openHull } from '../../pieces/hull';

const { wood } = MAKER_PALETTE;
/** The colours of the sail, the cabin and the rings before the child paints them. */
const PLAIN = [0xf3cf6d, 0xd47c64, 0xf4dba4];

export const workpiece: WorkBuilder = (kit, root, state) => {
  const group = kit.group(root);
  const isFitted = (part: number) => !state || state.cells[part] >= 0;
  const paint = PLAIN.map((plain, i) => MAKER_COLORS[state?.aux[i] ?? -1] ?? plain);
  openHull(kit, group);
  if (isFitted(MAST)) boatPart(kit, group, MAST, wood).position.set(0.04, -0.08, 0);
  if (isFitted(SAIL)) boatPart(kit, group, SAIL, paint[0]);
  if (isFitted(CABIN)) boatPart(kit, group, CABIN, paint[1]).position.set(-0.62, -0.08, 0);
  const rings = namedGroup(kit, group, state ? 'boat-rings' : '');
  for (const x of [-0.7, 0, 0.7]) {
    kit.box(group, wood, x, 0.2, 0.55, 0.05, 0.22, 0.18, 0.02);
    kit.torus(rings, paint[2], x, 0.06, 0.66, 0.14, 0.045);
  }
  return [group];
};
