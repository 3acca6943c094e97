// The buttons that lead somewhere: carved wooden signs for back, next and "play again", and the gem that starts the
// game.
import { inside, line, MATERIALS, type Point, rounded, slab, solid } from './paint';

const GRAIN = MATERIALS.wood.side;

const ARROW: readonly Point[] = [
  [14, 122],
  [122, 18],
  [122, 72],
  [240, 72],
  [240, 172],
  [122, 172],
  [122, 226],
];

/** A wooden arrow. It is turned before it is lit, so that the light comes from the same side for both directions. */
function arrow(turn: string): string {
  const outline = `<path d="${rounded(ARROW, [38, 28, 6, 30, 30, 6, 28])}" ${turn}/>`;
  const grain =
    line(
      'M44 104C90 92 150 106 250 94M32 127C70 121 96 122 118 128S176 132 250 120M50 150C110 138 160 154 250 146',
      GRAIN,
      4.5,
      0.3,
    ) +
    line(
      'M84 76C98 68 112 64 124 62M78 176C94 184 110 188 124 192M150 118Q164 106 178 116',
      GRAIN,
      4.5,
      0.26,
    );
  return (
    slab('wood', outline, 14) +
    inside(outline, `<g ${turn}>${grain}</g>`) +
    solid('gold', `<circle cx="207" cy="120" r="13" ${turn}/>`)
  );
}

export const back = arrow('');
export const next = arrow('transform="translate(256 0) scale(-1 1)"');

const FRAME: readonly Point[] = [
  [40, 4],
  [250, 122],
  [40, 240],
];
const GEM: readonly Point[] = [
  [62, 40],
  [206, 122],
  [62, 204],
];
const gem = `<path d="${rounded(GEM, 30)}"/>`;
const HEART: Point = [106, 118];
export const play =
  slab('gold', `<path d="${rounded(FRAME, 50)}"/>`, 12) +
  solid('leaf', gem) +
  inside(
    gem,
    `<path d="M62 40L${HEART} 206 122Z" fill="#FFFFFF" opacity=".3"/><path d="M62 204L${HEART} 206 122Z" fill="${MATERIALS.leaf.side}" opacity=".28"/>`,
  );

const MIDDLE: Point = [122, 124];
const RADIUS = 76;
const HALF_WIDTH = 24;
const TIP_ANGLE = -0.95;

function onRing(angle: number, radius: number): Point {
  return [MIDDLE[0] + radius * Math.cos(angle), MIDDLE[1] + radius * Math.sin(angle)];
}

/** A ring that runs clockwise into an arrow head, with a gap between head and tail. */
function circling(): string {
  const start = 0.42;
  const [outer, inner] = [RADIUS + HALF_WIDTH, RADIUS - HALF_WIDTH];
  const band = `M${onRing(start, outer)}A${outer} ${outer} 0 1 1 ${onRing(TIP_ANGLE, outer)}L${onRing(TIP_ANGLE, inner)}A${inner} ${inner} 0 1 0 ${onRing(start, inner)}A${HALF_WIDTH} ${HALF_WIDTH} 0 0 1 ${onRing(start, outer)}Z`;
  const [x, y] = onRing(TIP_ANGLE, RADIUS);
  const tip: Point = [x - 78 * Math.sin(TIP_ANGLE + 0.16), y + 78 * Math.cos(TIP_ANGLE + 0.16)];
  const head = rounded(
    [onRing(TIP_ANGLE - 0.05, RADIUS + 56), tip, onRing(TIP_ANGLE - 0.05, RADIUS - 56)],
    18,
  );
  return `<path d="${band}"/><path d="${head}"/>`;
}
/** Grain that follows the bend of the wood, from one angle to another. */
function bentGrain(radius: number, from: number, to: number): string {
  const long = to - from > Math.PI ? 1 : 0;
  return `M${onRing(from, radius)}A${radius} ${radius} 0 ${long} 1 ${onRing(to, radius)}`;
}
export const replay =
  slab('wood', circling(), 13) +
  line(bentGrain(68, 0.9, 3.1) + bentGrain(66, 3.6, 5.1) + bentGrain(85, 1.7, 4.5), GRAIN, 4.5, 0.3);
