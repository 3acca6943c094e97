// The sticker book, the lifebuoy of the help button, the two peg dolls of the grown-ups' button, and the island of the
// button that leads home.
import { gloss, inside, leafShape, line, MATERIALS, type Point, rounded, slab, solid } from './paint';

const COVER = '<path d="M58 12H200Q222 12 222 34V186Q222 208 200 208H58Q32 208 32 184V36Q32 12 58 12Z"/>';
const PAGES = '<path d="M50 196H214V226H54Q40 226 40 211T50 196Z"/>';
const STAR = Array.from({ length: 10 }, (_, i): Point => {
  const radius = i % 2 ? 31 : 62;
  const angle = (i * Math.PI) / 5 - Math.PI / 2;
  return [144 + radius * Math.cos(angle), 113 + radius * Math.sin(angle)];
});
export const book = `<g transform="rotate(-5 128 124)">${
  solid('teal', '<path d="M50 40H222V222Q222 236 208 236H58Q32 236 32 210V40Z"/>') +
  solid('cream', PAGES) +
  line('M56 212H212', MATERIALS.cream.side, 3, 0.7) +
  solid('coral', '<path d="M172 200H196V246L184 236L172 246Z"/>') +
  solid('teal', COVER) +
  inside(
    COVER,
    `<path d="M20 0H66V230H20Z" fill="${MATERIALS.teal.side}" opacity=".5"/>` +
      '<path d="M20 44H66V62H20ZM20 158H66V176H20ZM184 0H240V56ZM184 220H240V164Z" fill="url(#gold)"/>',
  ) +
  solid('gold', `<path d="${rounded(STAR, 11)}"/>`)
}</g>`;

const at = (degrees: number, radius: number) => {
  const angle = (degrees * Math.PI) / 180;
  return `${(128 + radius * Math.cos(angle)).toFixed(1)} ${(122 + radius * Math.sin(angle)).toFixed(1)}`;
};
const QUARTERS = [45, 135, 225, 315];
const RING = 'd="M128 12A110 110 0 1 1 127.9 12ZM128 78A44 44 0 1 0 128.1 78Z"';
const ring = `<path fill-rule="evenodd" ${RING}/>`;
const stripes = QUARTERS.map(
  middle =>
    `<path d="M${at(middle - 25, 116)}A116 116 0 0 1 ${at(middle + 25, 116)}L${at(middle + 25, 40)}A40 40 0 0 0 ${at(middle - 25, 40)}Z" fill="url(#coral)"/>`,
).join('');
// The lifebuoy's rope hangs over each cream quarter, from band to band.
const rope = QUARTERS.map(
  middle => `M${at(middle + 25, 100)}Q${at(middle + 45, 132)} ${at(middle + 65, 100)}`,
).join('');
export const help =
  slab('cream', ring, 12) +
  solid('cream', ring + inside(`<path clip-rule="evenodd" ${RING}/>`, stripes)) +
  line(rope, MATERIALS.teal.dark, 13) +
  line(rope, MATERIALS.teal.light, 6);

function doll(
  x: number,
  top: number,
  head: number,
  width: number,
  cloth: 'teal' | 'coral',
  hair: string,
): string {
  const y = top + head;
  const face = `<circle cx="${x}" cy="${y}" r="${head}"/>`;
  const [left, right] = [x - width / 2, x + width / 2];
  const body = `M${left} 212C${left} ${y + head} ${x - head * 0.9} ${y + head * 0.7} ${x} ${y + head * 0.7}S${right} ${y + head} ${right} 212Q${right} 234 ${right - 22} 234H${left + 22}Q${left} 234 ${left} 212Z`;
  const eyes = [-1, 1]
    .map(side => `<circle cx="${x + side * head * 0.36}" cy="${y + head * 0.16}" r="${head * 0.13}"/>`)
    .join('');
  const cheeks = [-1, 1]
    .map(side => `<circle cx="${x + side * head * 0.58}" cy="${y + head * 0.42}" r="${head * 0.15}"/>`)
    .join('');
  return (
    solid(cloth, `<path d="${body}"/>`) +
    gloss(
      `M${left + width * 0.14} 196Q${left + width * 0.14} ${y + head * 1.9} ${left + width * 0.26} ${y + head * 1.55}`,
      width * 0.06,
    ) +
    solid(
      'wood',
      face +
        inside(
          face,
          `<path d="M${x - head} ${top - 4}H${x + head}V${y - head * 0.02}Q${x + head * 0.3} ${y - head * 0.2} ${x - head * 0.1} ${y - head * 0.62}Q${x - head * 0.4} ${y - head * 0.1} ${x - head} ${y}Z" fill="${hair}"/>`,
        ),
    ) +
    `<g fill="#36574F">${eyes}</g><g fill="${MATERIALS.coral.body}" opacity=".55">${cheeks}</g>` +
    line(
      `M${x - head * 0.26} ${y + head * 0.46}Q${x} ${y + head * 0.74} ${x + head * 0.26} ${y + head * 0.46}`,
      '#36574F',
      head * 0.13,
    )
  );
}
export const parents =
  doll(96, 8, 50, 140, 'teal', MATERIALS.bark.dark) + doll(190, 86, 39, 100, 'coral', MATERIALS.bark.side);

const CROWN: Point = [134, 70];
const FRONDS: readonly Point[] = [
  [14, 66],
  [44, 136],
  [226, 134],
  [244, 62],
  [176, 8],
  [80, 8],
];
const frond = (tip: Point) =>
  solid('leaf', `<path d="${leafShape(CROWN, tip, 46)}"/>`) +
  line(
    `M${CROWN}L${CROWN[0] + (tip[0] - CROWN[0]) * 0.78} ${CROWN[1] + (tip[1] - CROWN[1]) * 0.78}`,
    MATERIALS.leaf.side,
    4,
    0.4,
  );
export const island =
  slab('sea', '<ellipse cx="128" cy="200" rx="118" ry="34"/>', 10) +
  `<ellipse cx="128" cy="202" rx="104" ry="25" fill="#FFFFFF" opacity=".55"/>` +
  solid('gold', '<path d="M34 198C46 166 94 152 132 152S212 166 222 198C208 216 54 218 34 198Z"/>') +
  solid(
    'bark',
    '<path d="M112 180C130 142 132 108 122 70L146 66C160 104 160 144 150 182Q130 188 112 180Z"/>',
  ) +
  line('M130 102L152 98M132 126L156 123M127 150L155 149', MATERIALS.bark.side, 5, 0.45) +
  FRONDS.map(frond).join('') +
  solid('bark', '<circle cx="122" cy="84" r="13"/><circle cx="148" cy="86" r="13"/>');
