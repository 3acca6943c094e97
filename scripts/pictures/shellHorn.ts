// The sound button: a sea shell that sounds, or one with a cork in it.
import { gloss, inside, line, MATERIALS, type MaterialName, slab, solid } from './paint';

const CENTRE = [88, 142] as const;
const COIL = '<circle cx="88" cy="142" r="74"/>';
const BELL =
  '<path d="M64 72C98 66 132 58 162 18Q174 4 184 20C204 58 204 116 182 158Q172 172 160 160C150 148 144 146 128 146Z"/>';

/** The groove of the shell, which winds inwards from its opening, a little tighter with each turn. */
function groove(turns: number, from: number): string {
  const steps = Math.round(turns * 24);
  const points = Array.from({ length: steps + 1 }, (_, i) => {
    const angle = -0.25 + (i / 24) * 2 * Math.PI;
    const radius = from * 0.42 ** (i / 24);
    return `${(CENTRE[0] + radius * Math.cos(angle)).toFixed(1)} ${(CENTRE[1] + radius * Math.sin(angle)).toFixed(1)}`;
  });
  return `M${points.join('L')}`;
}

const stripes = Array.from({ length: 9 }, (_, i) => {
  const angle = 0.35 + i * 0.52;
  const at = (radius: number, turn: number) =>
    `${(CENTRE[0] + radius * Math.cos(angle + turn)).toFixed(1)} ${(CENTRE[1] + radius * Math.sin(angle + turn)).toFixed(1)}`;
  return `M${at(80, 0)}Q${at(62, 0.02)} ${at(47, -0.2)}`;
}).join('');

function horn(material: MaterialName): string {
  const { light, side } = MATERIALS[material];
  return (
    solid(material, COIL + BELL) +
    inside(COIL, line(stripes, light, 13, 0.75)) +
    line(groove(1.9, 58), side, 8, 0.75) +
    gloss('M36 116Q46 96 66 90M112 76Q128 70 140 58', 9) +
    solid('cream', '<ellipse cx="176" cy="88" rx="27" ry="76" transform="rotate(-3 176 88)"/>') +
    `<ellipse cx="178" cy="89" rx="16" ry="59" transform="rotate(-3 178 89)" fill="${side}"/>`
  );
}

/** A sound wave that leaves the shell's opening. */
const wave = (x: number, half: number, bulge: number) =>
  `<path d="M${x} ${90 - half}a12 12 0 0 1 21 -11Q${x + 24 + bulge} 90 ${x + 21} ${101 + half}a12 12 0 0 1 -21 -11Q${x + bulge} 90 ${x} ${90 - half}Z"/>`;

export const sound = horn('coral') + solid('teal', wave(206, 28, 16) + wave(234, 56, 28));

export const mute =
  horn('lilac') +
  slab(
    'wood',
    '<path d="M176 48L222 56Q236 59 236 72V106Q236 119 222 122L176 130Q164 112 164 89T176 48Z"/>',
    6,
  );
