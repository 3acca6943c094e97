// What a child keeps and what helps it: the bound treasure book, the lifebuoy, the two peg dolls, the island.
import { inside, leafShape, line, MATERIALS, type Point, rounded, slab, solid } from './paint';

const COVER = '<path d="M62 22H200Q218 22 218 40V196Q218 214 200 214H62Q38 214 38 190V46Q38 22 62 22Z"/>';
const STAR = Array.from({ length: 10 }, (_, i): Point => {
  const radius = i % 2 ? 24 : 50;
  const angle = (i * Math.PI) / 5 - Math.PI / 2;
  return [140 + radius * Math.cos(angle), 116 + radius * Math.sin(angle)];
});
export const book = `<g transform="rotate(-5 128 124)">${
  slab('teal', COVER, 20) +
  `<path d="M58 214H214V224H58Q50 224 50 219T58 214Z" fill="${MATERIALS.cream.body}"/>` +
  solid('teal', COVER) +
  inside(COVER, `<path d="M30 10H70V230H30Z" fill="${MATERIALS.teal.side}" opacity=".45"/>`) +
  solid('gold', '<path d="M178 22H200Q218 22 218 40V62ZM178 214H200Q218 214 218 196V174Z"/>') +
  solid('gold', `<path d="${rounded(STAR, 9)}"/>`)
}</g>`;

function segment(middle: number): string {
  const at = (degrees: number, radius: number) => {
    const angle = (degrees * Math.PI) / 180;
    return `${(128 + radius * Math.cos(angle)).toFixed(1)} ${(122 + radius * Math.sin(angle)).toFixed(1)}`;
  };
  const [from, to] = [middle - 23, middle + 23];
  return `<path d="M${at(from, 110)}A110 110 0 0 1 ${at(to, 110)}L${at(to, 42)}A42 42 0 0 0 ${at(from, 42)}Z" fill="url(#coral)"/>`;
}
const RING =
  '<path fill-rule="evenodd" d="M128 16A106 106 0 1 1 127.900 16ZM128 76A46 46 0 1 0 128.100 76Z"/>';
export const help =
  slab('cream', RING, 10) + solid('cream', RING + [45, 135, 225, 315].map(segment).join(''));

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
  const body = `M${x - width / 2} 210C${x - width / 2} ${y + head} ${x - head * 0.9} ${y + head * 0.7} ${x} ${y + head * 0.7}S${x + width / 2} ${y + head} ${x + width / 2} 210Q${x + width / 2} 228 ${x + width / 2 - 18} 228H${x - width / 2 + 18}Q${x - width / 2} 228 ${x - width / 2} 210Z`;
  return (
    solid(cloth, `<path d="${body}"/>`) +
    solid('wood', face) +
    inside(
      face,
      `<path d="M${x - head} ${top - 4}H${x + head}V${y - head * 0.1}Q${x} ${y - head * 0.9} ${x - head} ${y}Z" fill="${hair}"/>`,
    ) +
    `<g fill="#36574F"><circle cx="${x - head * 0.36}" cy="${y + head * 0.16}" r="${head * 0.12}"/><circle cx="${x + head * 0.36}" cy="${y + head * 0.16}" r="${head * 0.12}"/></g>` +
    line(
      `M${x - head * 0.26} ${y + head * 0.46}Q${x} ${y + head * 0.72} ${x + head * 0.26} ${y + head * 0.46}`,
      '#36574F',
      head * 0.13,
    )
  );
}
export const parents =
  doll(96, 16, 46, 132, 'teal', MATERIALS.bark.dark) + doll(186, 84, 36, 96, 'coral', MATERIALS.bark.side);

const PALM: readonly Point[] = [
  [20, 70],
  [40, 128],
  [228, 128],
  [238, 66],
  [160, 14],
  [74, 18],
];
export const island =
  slab('sea', '<ellipse cx="128" cy="198" rx="112" ry="32"/>', 10) +
  solid('gold', '<path d="M40 196C52 166 96 154 132 154S208 168 218 196C204 212 60 214 40 196Z"/>') +
  solid('bark', '<path d="M118 176C132 140 134 108 124 70L142 66C156 104 156 144 148 178Z"/>') +
  solid('leaf', PALM.map(tip => `<path d="${leafShape([132, 68], tip, 40)}"/>`).join(''));
