// The app's emblem: a small boat under leaves for sails.
import { grounded, inside, line, MATERIALS, slab, solid } from './paint';

const HULL =
  '<path d="M20 158Q16 148 28 151Q128 178 228 151Q240 148 236 158C222 204 196 222 160 222H96C60 222 34 204 20 158Z"/>';
const MAIN =
  '<path d="M134 20Q134 6 146 12C208 44 228 96 214 136Q211 146 200 148Q164 154 144 150Q134 148 134 138Z"/>';
const JIB =
  '<path d="M114 46Q114 34 104 42C62 70 40 104 42 134Q43 144 54 146Q82 152 104 150Q114 149 114 140Z"/>';
const VEIN = MATERIALS.leaf.side;

/** The boat alone, on any ground. */
export const boat =
  solid('wood', '<rect x="117" y="2" width="14" height="170" rx="7"/>') +
  solid('leaf', MAIN) +
  inside(
    MAIN,
    line(
      'M140 142Q176 96 164 44M150 128Q184 126 212 112M163 102Q186 96 206 80M168 74Q178 68 188 56',
      VEIN,
      6,
      0.45,
    ),
  ) +
  solid('gold', JIB) +
  inside(
    JIB,
    line('M108 142Q82 112 84 76M98 128Q72 130 46 118M86 104Q70 102 58 92', MATERIALS.gold.side, 6, 0.4),
  ) +
  slab('coral', HULL, 9) +
  line('M36 172Q128 196 220 172', MATERIALS.cream.light, 10, 0.92);

const waves = (y: number, shift: number, colour: string) =>
  `<path d="M${shift - 80} ${y}${'q20 -18 40 0t40 0'.repeat(6)}V270H-80Z" fill="${colour}"/>`;

/** The emblem on its background. With `corner` 0 it fills the square, for systems that round the corners themselves. */
export function emblem(corner: number): string {
  return `<clipPath id="tile"><rect width="256" height="256" rx="${corner}"/></clipPath><g clip-path="url(#tile)">
<rect width="256" height="256" fill="url(#sea)"/><circle cx="52" cy="54" r="26" fill="${MATERIALS.cream.light}" opacity=".9"/>
<g transform="translate(17 14) scale(.87)">${grounded(boat)}</g>${waves(200, 0, MATERIALS.sea.side)}${waves(224, -24, MATERIALS.teal.dark)}</g>`;
}
