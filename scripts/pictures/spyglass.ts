// The spyglass: it swings about with the device, or rests on its stand.
import { MATERIALS, slab, solid } from './paint';

const tubes = (turn: string) =>
  solid('gold', `<rect x="20" y="98" width="52" height="44" rx="12" ${turn}/>`) +
  solid('wood', `<rect x="62" y="86" width="76" height="68" rx="12" ${turn}/>`) +
  solid('teal', `<rect x="124" y="72" width="88" height="96" rx="16" ${turn}/>`) +
  solid('gold', `<rect x="196" y="62" width="36" height="116" rx="16" ${turn}/>`) +
  `<ellipse cx="226" cy="120" rx="8" ry="42" fill="${MATERIALS.sea.light}" ${turn}/>`;

export const look =
  tubes('transform="translate(0 -24) rotate(-28 128 120)"') +
  solid('coral', '<path d="M70 214Q128 250 190 214L176 196L236 186L220 244L206 230Q128 272 56 230Z"/>');

export const lookFixed =
  slab('bark', '<path d="M116 150H144L188 222Q192 234 178 234H166L130 176L94 234H82Q68 234 72 222Z"/>', 4) +
  tubes('transform="translate(0 -32)"');
