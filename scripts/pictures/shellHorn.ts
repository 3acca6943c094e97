// The horn of a sea shell: it sounds, or a cork keeps it quiet.
import { inside, line, MATERIALS, type MaterialName, slab, solid } from './paint';

const WHORLS = [
  [34, 118, 15, 20],
  [58, 118, 24, 36],
  [88, 118, 32, 56],
] as const;

function horn(material: MaterialName): string {
  const { side } = MATERIALS[material];
  const whorls = WHORLS.map(([x, y, rx, ry]) =>
    solid(material, `<ellipse cx="${x}" cy="${y}" rx="${rx}" ry="${ry}"/>`),
  ).join('');
  const bell =
    '<path d="M92 58C120 52 134 34 146 14C176 26 184 70 184 118C184 166 176 212 146 224C134 204 120 186 92 180C74 150 74 88 92 58Z"/>';
  return (
    whorls +
    solid(material, bell) +
    inside(bell, line('M104 60C90 96 90 142 104 178M126 46C112 92 112 146 126 192', side, 6, 0.35))
  );
}

const mouth = '<ellipse cx="152" cy="119" rx="25" ry="88"/>';

export const sound =
  horn('coral') +
  solid('cream', '<ellipse cx="152" cy="119" rx="32" ry="104"/>') +
  `<g fill="${MATERIALS.coral.side}">${mouth}</g>` +
  solid(
    'gold',
    '<path d="M196 78A12 12 0 0 1 214 66C234 96 234 142 214 172A12 12 0 0 1 196 160C208 134 208 104 196 78Z"/>',
  );

export const mute =
  horn('lilac') +
  solid('cream', '<ellipse cx="152" cy="119" rx="32" ry="104"/>') +
  `<g fill="${MATERIALS.lilac.side}">${mouth}</g>` +
  slab(
    'wood',
    '<path d="M150 60L214 72Q228 76 228 90V148Q228 162 214 166L150 178Q134 150 134 119T150 60Z"/>',
    4,
  );
