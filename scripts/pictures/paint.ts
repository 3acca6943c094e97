// Makes flat shapes look solid, for the pictures of the buttons: with a few materials, one light from the top left and
// one soft shadow. A picture is written as plain shapes on a sheet of 256 × 256.

interface Material {
  light: string;
  body: string;
  dark: string;
  /** The colour of the side of a thick piece, and of shaded parts. */
  side: string;
}

export const MATERIALS = {
  wood: { light: '#FAD59A', body: '#E2A566', dark: '#BF7C45', side: '#8B522B' },
  bark: { light: '#C98D58', body: '#A86B3F', dark: '#84502E', side: '#5F3820' },
  coral: { light: '#FFB199', body: '#F58270', dark: '#DE5F55', side: '#A8403F' },
  leaf: { light: '#B6E68C', body: '#75C36F', dark: '#429A63', side: '#2A6B4F' },
  gold: { light: '#FFF0AE', body: '#FFD56B', dark: '#F0A93A', side: '#B5741F' },
  cream: { light: '#FFFFFA', body: '#FFF6E2', dark: '#F2DFBB', side: '#C6A57A' },
  teal: { light: '#62C2B6', body: '#318D85', dark: '#1F645F', side: '#173C37' },
  sea: { light: '#D3F6F8', body: '#8BDAE6', dark: '#4DB2CC', side: '#2B7E9C' },
  lilac: { light: '#DDD9F2', body: '#B6B4DC', dark: '#8F90C4', side: '#5F6398' },
} satisfies Record<string, Material>;

export type MaterialName = keyof typeof MATERIALS;

const paints = Object.entries(MATERIALS)
  .map(
    ([name, { light, body, dark, side }]) => `
<linearGradient id="${name}" gradientUnits="userSpaceOnUse" x1="60" y1="16" x2="190" y2="236">
  <stop offset="0" stop-color="${light}"/><stop offset=".5" stop-color="${body}"/><stop offset="1" stop-color="${dark}"/>
</linearGradient>
<filter id="${name}-form" x="-20%" y="-20%" width="140%" height="140%" color-interpolation-filters="sRGB">
  <feOffset in="SourceAlpha" dx="-7" dy="-10"/><feGaussianBlur stdDeviation="7" result="away"/>
  <feFlood flood-color="${side}" flood-opacity=".62"/><feComposite in2="SourceAlpha" operator="in"/><feComposite in2="away" operator="out" result="shade"/>
  <feOffset in="SourceAlpha" dx="6" dy="8"/><feGaussianBlur stdDeviation="5" result="toward"/>
  <feFlood flood-color="${light}" flood-opacity=".9"/><feComposite in2="SourceAlpha" operator="in"/><feComposite in2="toward" operator="out" result="glow"/>
  <feOffset in="SourceAlpha" dx="2.2" dy="3"/><feGaussianBlur stdDeviation=".8" result="near"/>
  <feFlood flood-color="#FFFFFF" flood-opacity=".75"/><feComposite in2="SourceAlpha" operator="in"/><feComposite in2="near" operator="out" result="rim"/>
  <feComposite in="shade" in2="SourceGraphic" operator="atop" result="shaded"/>
  <feComposite in="glow" in2="shaded" operator="atop" result="lit"/>
  <feComposite in="rim" in2="lit" operator="atop"/>
</filter>`,
  )
  .join('');

const shadow = `<filter id="ground" x="-20%" y="-20%" width="140%" height="140%" color-interpolation-filters="sRGB">
  <feDropShadow dx="3" dy="6" stdDeviation="5" flood-color="#173C37" flood-opacity=".38"/>
</filter>`;

/** A whole picture, ready to render. */
export function sheet(shapes: string, viewBox = '0 0 256 256'): string {
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="${viewBox}"><defs>${paints}${shadow}</defs>${shapes}</svg>`;
}

/** Shapes with a soft shadow on the ground behind them. */
export function grounded(shapes: string): string {
  return `<g filter="url(#ground)">${shapes}</g>`;
}

/** Shapes of one material, lit as one rounded body. A shape with a fill of its own keeps it. */
export function solid(material: MaterialName, shapes: string): string {
  return `<g fill="url(#${material})" filter="url(#${material}-form)">${shapes}</g>`;
}

/** Like `solid`, but as thick as a board, with the side visible below. */
export function slab(material: MaterialName, shapes: string, depth = 12): string {
  let side = '';
  for (let y = depth; y > 0; y -= 2) side += `<g transform="translate(0 ${y})">${shapes}</g>`;
  return `<g fill="${MATERIALS[material].side}">${side}</g>${solid(material, shapes)}`;
}

let clips = 0;

/** Details that are cut off at an outline, such as grain or stripes. */
export function inside(outline: string, details: string): string {
  clips += 1;
  return `<clipPath id="clip${clips}">${outline}</clipPath><g clip-path="url(#clip${clips})">${details}</g>`;
}

export function line(d: string, colour: string, width: number, opacity = 1): string {
  return `<path d="${d}" fill="none" stroke="${colour}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round" opacity="${opacity}"/>`;
}

/** A streak of light on a polished piece. */
export function gloss(d: string, width: number): string {
  return line(d, '#FFFFFF', width, 0.5);
}

export type Point = readonly [x: number, y: number];

/** A polygon with rounded corners, as path data. */
export function rounded(points: readonly Point[], radius: number | readonly number[]): string {
  const parts = points.map((corner, i) => {
    const before = points[(i + points.length - 1) % points.length];
    const after = points[(i + 1) % points.length];
    const r = typeof radius === 'number' ? radius : radius[i];
    const [a, b] = [before, after].map(other => {
      const length = Math.hypot(other[0] - corner[0], other[1] - corner[1]);
      const t = Math.min(r / length, 0.5);
      return `${(corner[0] + (other[0] - corner[0]) * t).toFixed(1)} ${(corner[1] + (other[1] - corner[1]) * t).toFixed(1)}`;
    });
    return `${i === 0 ? 'M' : 'L'}${a}Q${corner[0]} ${corner[1]} ${b}`;
  });
  return `${parts.join('')}Z`;
}

/** Path data of a leaf from its stalk to its tip. */
export function leafShape([x, y]: Point, [tipX, tipY]: Point, width: number): string {
  const [dx, dy] = [tipX - x, tipY - y];
  const length = Math.hypot(dx, dy);
  const [nx, ny] = [(-dy / length) * width * 0.66, (dx / length) * width * 0.66];
  const at = (t: number, side: number) =>
    `${(x + dx * t + nx * side).toFixed(1)} ${(y + dy * t + ny * side).toFixed(1)}`;
  return `M${x} ${y}C${at(0.12, 1)} ${at(0.62, 1.1)} ${tipX} ${tipY}C${at(0.62, -1.1)} ${at(0.12, -1)} ${x} ${y}Z`;
}
