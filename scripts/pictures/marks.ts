// Yes and no: a tick grown from two leaves, and a cross of two tied sticks.
import { leafShape, line, MATERIALS, slab, solid } from './paint';

const VEIN = MATERIALS.leaf.side;

export const check =
  slab('leaf', `<path d="${leafShape([100, 214], [24, 102], 70)}"/>`, 8) +
  line('M96 206L48 136', VEIN, 6, 0.5) +
  slab('leaf', `<path d="${leafShape([94, 216], [236, 22], 84)}"/>`, 8) +
  line('M98 208L204 66', VEIN, 6, 0.5);

const STICK = '<rect x="100" y="6" width="56" height="234" rx="26"';
export const close =
  slab('coral', `${STICK} transform="rotate(45 128 123)"/>`, 12) +
  slab('coral', `${STICK} transform="rotate(-45 128 123)"/>`, 8) +
  solid('cream', '<rect x="94" y="98" width="68" height="50" rx="16" transform="rotate(-45 128 123)"/>');
