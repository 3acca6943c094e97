// The gem forge: three gems are set into a crown, which is heated, hammered shut, cooled, and worn.

import { translations } from '../../../../../i18n';
import type { Point } from '../../../../../world/kit/drawn';
import { DragonActivity } from '../../DragonActivity';
import { FANTASY_COLORS } from '../../kit';
import { socketMarks } from '../../rules';
import { FORGE } from './rules';

const PUMP = translations('islands.packs.fantasy.dragons.ea5eb07b9ca3');
const GLOW = [0xc58c48, 0xdc8145, 0xee9b56];
const CROWN = { forge: [0, 1.91, 0], trough: [-2.8, 0.95, -3.7], head: [3, 2.14, -2.83] } as const;
/** So large that a finger finds each of its settings on a phone. */
const CROWN_SIZE = 1.5;
const GEM_SIZE = 1.1;
/** How high a gem hops on its way to the crown, and the crown on its own: it must pass under the roof. */
const HOP = { gem: 0.6, crown: 0.4 };
/** How high the middle of each gem is over its foot. */
const GEM_MIDDLE = [0.34, 0.25, 0.21];
/** How the settings lie across the front of the crown. */
const SETTINGS = { apart: 0.74, radius: 1.13, up: 0.42, size: 1.6 };
/** The variant of the embers that glow without a flame. */
const GLOWING = -1;

export default class GemForge extends DragonActivity {
  constructor() {
    super('forge');
  }

  protected override arrange(): void {
    const { phase, steps, round, slots, done } = this.state;
    const marks = socketMarks(round);
    const heat = phase === FORGE.heat ? steps : phase === FORGE.hammer || phase === FORGE.cool ? 3 : 0;
    const embers = phase === FORGE.crown ? GLOWING : heat;
    const crown = crownSpot(phase, done);
    const dragon = FANTASY_COLORS[(round + 1) % FANTASY_COLORS.length];
    this.prop('dragon', 'dragon', [3, 0, -3], { color: dragon, scale: 0.85, pet: true });
    this.prop('forge-embers', 'embers', [0, 0.22, 0.35], { variant: embers, active: false });
    this.prop('crown', 'crown', crown, {
      scale: CROWN_SIZE,
      duration: 900,
      lift: HOP.crown,
      parent: done ? 'dragon' : undefined,
      carry: phase >= FORGE.cool,
      active: phase >= FORGE.hammer,
    });
    const onCrown = { parent: 'crown' };
    if (heat > 0)
      this.prop('hot-crown-band', 'heat', crown, {
        ...onCrown,
        scale: CROWN_SIZE,
        color: GLOW[heat - 1],
        active: false,
      });
    for (const i of [0, 1, 2] as const) {
      const socket = slots.indexOf(i);
      const loose = socket < 0;
      const [x, y, z] = settingSpot(crown, socket);
      const place: Point = loose ? [(i - 1) * 1.5, 0.8, 3.7] : [x, y - GEM_MIDDLE[i] * GEM_SIZE, z + 0.02];
      this.prop(`gem-${i}`, 'gem', place, {
        color: FANTASY_COLORS[i + 1],
        mark: i,
        scale: GEM_SIZE,
        duration: 800,
        lift: HOP.gem,
        parent: loose ? undefined : 'crown',
        carry: loose,
        active: loose,
      });
      this.prop(`socket-${i}`, 'setting', settingSpot(crown, i), {
        ...onCrown,
        color: FANTASY_COLORS[marks[i] + 1],
        mark: marks[i],
        scale: SETTINGS.size,
        variant: phase >= FORGE.cool ? 2 : phase === FORGE.hammer ? steps : 0,
        active: phase === FORGE.set,
      });
    }
    const bellows = { rotation: 0.85 * Math.PI, active: phase === FORGE.heat, words: PUMP };
    this.prop('bellows', 'bellows', [2.5, -0.03, -1.5], bellows);
    this.prop('hammer', 'hammer', [-2.8, 0.8, 3.7], {
      tool: true,
      carry: phase === FORGE.hammer,
      active: phase === FORGE.hammer,
    });
    this.prop('water', 'water', [-2.8, 0, -3.7], { variant: -1, scale: 2.3, active: phase === FORGE.cool });
  }
}

const crownSpot = (phase: number, done: boolean): Point =>
  CROWN[done ? 'head' : phase === FORGE.crown ? 'trough' : 'forge'];

function settingSpot([x, y, z]: Point, i: number): Point {
  const aside = (i - 1) * SETTINGS.apart;
  return [x + aside, y + SETTINGS.up, z + Math.sqrt(SETTINGS.radius ** 2 - aside ** 2)];
}
