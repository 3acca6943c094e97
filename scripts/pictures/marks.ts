// The marks for yes and no: a tick of two leaves, and a cross of two nailed boards.
import { gloss, inside, leafShape, line, MATERIALS, type Point, slab, solid } from './paint';

const VEIN = MATERIALS.leaf.side;

/** A thick leaf with its veins. */
function leaf(stalk: Point, tip: Point, width: number): string {
  const shape = `<path d="${leafShape(stalk, tip, width)}"/>`;
  const [dx, dy] = [tip[0] - stalk[0], tip[1] - stalk[1]];
  const length = Math.hypot(dx, dy);
  const at = (along: number, across: number) =>
    `${stalk[0] + dx * along - (dy / length) * across} ${stalk[1] + dy * along + (dx / length) * across}`;
  const sides = [0.26, 0.44, 0.62].map(
    t => `M${at(t + 0.14, width * 0.42)}L${at(t, 0)}L${at(t + 0.14, -width * 0.42)}`,
  );
  return (
    slab('leaf', shape, 9) +
    inside(shape, line(`M${at(0.04, 0)}L${at(0.84, 0)}`, VEIN, 6, 0.55) + line(sides.join(''), VEIN, 4, 0.3))
  );
}
export const check = leaf([98, 216], [14, 112], 66) + leaf([92, 220], [244, 24], 78);

const BOARD = '<rect x="99" y="0" width="58" height="244" rx="25"';
export const close =
  slab('coral', `${BOARD} transform="rotate(45 128 122)"/>`, 12) +
  slab('coral', `${BOARD} transform="rotate(-45 128 122)"/>`, 9) +
  gloss('M62 44L94 76', 10) +
  solid('gold', '<circle cx="128" cy="121" r="16"/>');
