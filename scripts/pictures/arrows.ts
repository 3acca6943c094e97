// Carved wooden signs that lead somewhere: back, next and once more; and the gem that starts the play.
import { inside, line, MATERIALS, type Point, rounded, slab, solid } from './paint';

const GRAIN = MATERIALS.wood.side;

const ARROW: readonly Point[] = [
  [16, 122],
  [122, 22],
  [122, 74],
  [238, 74],
  [238, 170],
  [122, 170],
  [122, 222],
];

/** The sign is turned before it is lit, so that both arrows catch the light from the same side. */
function arrow(turn: string): string {
  const outline = `<path d="${rounded(ARROW, [36, 26, 6, 28, 28, 6, 26])}" ${turn}/>`;
  const grain =
    line(
      'M40 106C90 94 150 108 250 96M30 128C100 116 130 134 250 122M50 150C110 138 160 154 250 146',
      GRAIN,
      4,
      0.3,
    ) + line('M84 76C98 68 112 64 124 62M78 176C94 184 110 188 124 192', GRAIN, 4, 0.26);
  return (
    slab('wood', outline, 14) +
    inside(outline, `<g ${turn}>${grain}</g>`) +
    solid('gold', `<circle cx="206" cy="122" r="12" ${turn}/>`)
  );
}

export const back = arrow('');
export const next = arrow('transform="translate(256 0) scale(-1 1)"');

const FRAME: readonly Point[] = [
  [44, 12],
  [242, 122],
  [44, 232],
];
const GEM: readonly Point[] = [
  [72, 60],
  [184, 122],
  [72, 184],
];
export const play =
  slab('gold', `<path d="${rounded(FRAME, 46)}"/>`, 12) + solid('leaf', `<path d="${rounded(GEM, 24)}"/>`);

export const replay = slab(
  'wood',
  '<path d="M206 66A98 98 0 1 0 222 154A23 23 0 0 0 178 140A52 52 0 1 1 168 94Z"/><path d="M232 20Q238 16 238 26L234 112Q234 122 224 122L140 112Q130 110 138 102Z"/>',
  12,
);
