// The look-around button: a spyglass that swings, as the view follows the device, or one that rests on a stand.
import { MATERIALS, slab, solid } from './paint';

const tubes = (turn: string) =>
  solid('gold', `<rect x="8" y="92" width="44" height="52" rx="12" ${turn}/>`) +
  solid('wood', `<rect x="40" y="82" width="84" height="72" rx="12" ${turn}/>`) +
  solid('gold', `<rect x="104" y="72" width="26" height="92" rx="10" ${turn}/>`) +
  solid('teal', `<rect x="122" y="66" width="88" height="104" rx="12" ${turn}/>`) +
  solid('gold', `<rect x="198" y="52" width="46" height="132" rx="20" ${turn}/>`) +
  `<ellipse cx="229" cy="118" rx="10" ry="48" fill="${MATERIALS.sea.body}" ${turn}/>` +
  `<ellipse cx="227" cy="102" rx="5" ry="24" fill="#FFFFFF" opacity=".85" ${turn}/>`;

const SWING =
  '<path d="M58 196C96 226 146 224 182 194L166 176Q160 166 173 165L234 162Q246 162 244 174L234 230Q230 242 220 233L204 217C156 256 86 258 40 218A14 14 0 0 1 58 196Z"/>';

export const look = slab('coral', SWING, 6) + tubes('transform="translate(-6 -28) rotate(-27 126 118)"');

export const lookFixed =
  slab(
    'bark',
    '<path d="M110 122H146L200 224Q206 238 192 238H178Q170 238 166 230L128 168L90 230Q86 238 78 238H64Q50 238 56 224Z"/>',
    4,
  ) + tubes('transform="translate(0 -36)"');
