// The app's emblem: a small boat that sails under a leaf.
import { leafShape, line, MATERIALS, type Point, slab, solid } from './paint';

const HULL =
  '<path d="M40 160Q36 148 50 148H206Q220 148 216 160C208 196 188 214 164 214H92C68 214 48 196 40 160Z"/>';
const STALK: Point = [126, 164];
const TIP: Point = [146, 10];
const VEIN = MATERIALS.leaf.side;

const sail =
  solid('leaf', `<path d="${leafShape(STALK, TIP, 116)}"/>`) +
  line('M126 160L142 40', VEIN, 7, 0.6) +
  line(
    'M137 78L112 60M137 78L166 64M133 108L98 86M133 108L172 90M129 136L98 116M129 136L164 120',
    VEIN,
    5,
    0.38,
  );

/** The boat alone, on any ground. */
export const boat = sail + slab('coral', HULL, 8) + line('M52 166H204', MATERIALS.cream.light, 9, 0.9);

const waves = (y: number, colour: string) =>
  `<path d="M-20 ${y}${'q19 -20 38 0t38 0'.repeat(4)}V270H-20Z" fill="${colour}"/>`;

/** The whole scene; corner 0 fills the square, for systems that cut the corners themselves. */
export function emblem(corner: number): string {
  return `<clipPath id="tile"><rect width="256" height="256" rx="${corner}"/></clipPath><g clip-path="url(#tile)">
<rect width="256" height="256" fill="url(#sea)"/><circle cx="62" cy="62" r="34" fill="${MATERIALS.gold.light}"/>
<g transform="translate(0 6)">${boat}</g>${waves(206, MATERIALS.sea.side)}${waves(228, MATERIALS.teal.body)}</g>`;
}
