// The gem forge: three gems are set into a crown, which is heated, hammered shut, cooled, and worn.

import { translations } from '../../../../../i18n';
import type { Point } from '../../../../../world/kit/drawn';
import { DragonActivity } from '../../DragonActivity';
import { FANTASY_COLORS } from '../../kit';
import { socketMarks } from '../../rules';
import { FORGE } from './rules';

const PUMP = translations('islands.packs.fantasy.dragons.ea5eb07b9ca3');
const GLOW = [0xc58c48, 0xdc8145, 0xee9b56];
const CROWN = { forge: [0, 1.9225, 0], trough: [-2.8, 0.32, -3.7], head: [3, 2.1, -2.83] } as const;
/** Nearer to the child, gems are larger than on the crown. */
const ON_TABLE = 1.1;
/** Across the front of the crown. */
const SETTINGS = { apart: 0.42, radius: 0.75 };

export default class GemForge extends DragonActivity {
  constructor() {
    super('forge');
  }

  protected override arrange(): void {
    const { phase, steps, round, slots, done } = this.state;
    const marks = socketMarks(round);
    const heat = phase === FORGE.heat ? steps : phase === FORGE.hammer || phase === FORGE.cool ? 3 : 0;
    const crown = CROWN[done ? 'head' : phase === FORGE.crown ? 'trough' : 'forge'];
    const dragon = FANTASY_COLORS[(round + 1) % FANTASY_COLORS.length];
    this.prop('dragon', 'dragon', [3, 0, -3], { color: dragon, scale: 0.85, pet: true });
    this.prop('forge-embers', 'embers', [0, 0.22, 0.35], { variant: heat, active: false });
    this.prop('crown', 'crown', crown, {
      scale: 1.1,
      duration: 900,
      lift: 1.6,
      parent: done ? 'dragon' : undefined,
      carry: phase >= FORGE.cool,
      active: phase >= FORGE.hammer,
    });
    const onCrown = { parent: 'crown' };
    if (heat > 0)
      this.prop('hot-crown-band', 'heat', crown, {
        ...onCrown,
        scale: 1.1,
        color: GLOW[heat - 1],
        active: false,
      });
    for (const i of [0, 1, 2] as const) {
      const socket = slots.indexOf(i);
      const loose = socket < 0;
      const [x, y, z] = settingSpot(crown, socket);
      this.prop(`gem-${i}`, 'gem', loose ? [(i - 1) * 1.5, 0.8, 3.7] : [x, y - 0.285, z + 0.02], {
        color: FANTASY_COLORS[i + 1],
        mark: i,
        scale: loose ? ON_TABLE : 0.75,
        parent: loose ? undefined : 'crown',
        carry: loose,
        active: loose,
      });
      this.prop(`socket-${i}`, 'setting', settingSpot(crown, i), {
        ...onCrown,
        color: FANTASY_COLORS[marks[i] + 1],
        mark: marks[i],
        variant: phase >= FORGE.cool ? 2 : phase === FORGE.hammer ? steps : 0,
        active: phase === FORGE.set,
      });
    }
    const bellows = { rotation: Math.PI, active: phase === FORGE.heat, words: PUMP };
    this.prop('bellows', 'bellows', [2.5, -0.03, -1.5], bellows);
    this.prop('hammer', 'hammer', [-2.8, 0.8, 3.7], {
      carry: phase === FORGE.hammer,
      active: phase === FORGE.hammer,
    });
    this.prop('water', 'water', [-2.8, 0, -3.7], { variant: -1, scale: 2.3, active: phase === FORGE.cool });
  }
}

function settingSpot([x, y, z]: Point, i: number): Point {
  const aside = (i - 1) * SETTINGS.apart;
  return [x + aside, y + 0.5, z + Math.sqrt(SETTINGS.radius ** 2 - aside ** 2)];
}
