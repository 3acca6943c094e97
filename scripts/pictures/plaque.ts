// The board behind the names on the map. The page stretches this square picture over names that are some 3.5 times as
// wide as high. So the board is drawn in that shape and squeezed: stretched again, its corners and edges are even.
import { MATERIALS, solid } from './paint';

const ASPECT = 3.5;
const { light, body } = MATERIALS.cream;

export const plaque = `<linearGradient id="paper" x2="0" y2="1"><stop stop-color="${light}"/><stop offset="1" stop-color="${body}"/></linearGradient>
<linearGradient id="rim" x2="0" y2="1"><stop stop-color="${MATERIALS.wood.light}"/><stop offset="1" stop-color="${MATERIALS.wood.body}"/></linearGradient>
<g transform="scale(${1 / ASPECT} 1)">${solid('wood', '<rect x="12" y="8" width="872" height="230" rx="96" fill="url(#rim)"/>')}
<rect x="28" y="25" width="840" height="194" rx="80" fill="url(#paper)"/></g>`;
