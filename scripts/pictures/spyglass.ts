// The spyglass: it swings about with the device, or rests on its stand.
import { line, MATERIALS, slab, solid } from './paint';

const tubes = (turn: string) =>
  solid('gold', `<rect x="8" y="92" width="44" height="52" rx="12" ${turn}/>`) +
  solid('wood', `<rect x="40" y="82" width="84" height="72" rx="12" ${turn}/>`) +
  solid('gold', `<rect x="104" y="72" width="26" height="92" rx="10" ${turn}/>`) +
  solid('teal', `<rect x="122" y="66" width="88" height="104" rx="12" ${turn}/>`) +
  solid('gold', `<rect x="198" y="52" width="46" height="132" rx="20" ${turn}/>`) +
  `<ellipse cx="229" cy="118" rx="10" ry="48" fill="${MATERIALS.sea.body}" ${turn}/>` +
  `<ellipse cx="227" cy="102" rx="5" ry="24" fill="#FFFFFF" opacity=".85" ${turn}/>`;

const swing =
  '<path d="M92 214C128 232 164 224 190 200L176 184Q170 174 182 174L234 172Q244 172 242 182L232 232Q229 242 221 234L207 218C172 248 124 254 82 234A11 11 0 0 1 92 214Z"/>';

export const look =
  solid('coral', swing) + tubes('transform="translate(-4 -22) rotate(-30 126 118) scale(.98)"');

export const lookFixed =
  slab(
    'bark',
    '<path d="M104 140H152L200 224Q206 238 192 238H178Q170 238 166 230L128 168L90 230Q86 238 78 238H64Q50 238 56 224Z"/>',
    4,
  ) +
  tubes('transform="translate(0 -36)"') +
  line('', 'none', 0);
