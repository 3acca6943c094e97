// The egg hearth: three stones find their places, three vents warm the nest, and a baby dragon hatches.

import { translations } from '../../../../../i18n';
import type { Point } from '../../../../../world/kit/drawn';
import { DragonActivity } from '../../DragonActivity';
import { FANTASY_COLORS } from '../../kit';
import { socketMarks } from '../../rules';
import { HEARTH } from './rules';

const WARM_VENT = translations('islands.packs.fantasy.dragons.06eecbd885d0');
const HATCH = translations('islands.packs.fantasy.dragons.cfa8ffbb64ff');
const NEST: Point = [0, 0.685, -1];
const MOTHER: Point = [2.3, 0.55, -2.5];
/** Stones and their places lean back, so that their signs face the child. */
const LEAN = { stone: 0.5, socket: 0.22 };
const VENT = { open: 0x80b383, shut: 0xbda278 };

const eggSocketSpot = (i: number): Point => [(i - 1) * 1.5, 0.56, 1.1];

export default class EggHearth extends DragonActivity {
  constructor() {
    super('egg');
  }

  protected override arrange(): void {
    const { phase, steps, round, slots, turned, done } = this.state;
    const marks = socketMarks(round);
    const color = FANTASY_COLORS[round % 3];
    this.prop('nest', 'nest', [0, 0.55, -1], { scale: 1.35, active: false });
    for (const i of [0, 1, 2] as const) {
      const socket = slots.indexOf(i);
      const loose = socket < 0;
      const place: Point = loose ? [(i - 1) * 2, 0.8, 3.6] : eggSocketSpot(socket);
      const stone = this.prop(`stone-${i}`, 'stone', place, {
        color: FANTASY_COLORS[i],
        mark: i,
        carry: loose,
        active: loose,
        apart: phase === HEARTH.build,
      });
      stone.object.rotation.x = LEAN.stone;
      const mark = marks[i];
      const look = { color: FANTASY_COLORS[mark], mark };
      const bed = this.prop(`socket-${i}`, 'socket', eggSocketSpot(i), {
        ...look,
        active: phase === HEARTH.build,
        apart: phase === HEARTH.build,
      });
      bed.object.rotation.x = LEAN.socket;
      if (phase === HEARTH.build) continue;
      const open = turned.includes(i);
      this.prop(`vent-${i}`, 'vent', [(i - 1) * 1.5, 0.85, 1.1], {
        color: open ? VENT.open : VENT.shut,
        rotation: open ? Math.PI / 2 : 0,
        active: phase === HEARTH.warm && !open,
        words: WARM_VENT,
      });
    }
    if (phase < HEARTH.feed) {
      const variant = phase === HEARTH.hatch ? steps : 0;
      const hatches = { active: phase === HEARTH.hatch, words: HATCH };
      this.prop('egg', 'egg', NEST, { color, variant, scale: 1.4, ...hatches });
    } else {
      this.prop('baby', 'dragon', NEST, { color, scale: 0.85, pet: true });
      this.prop('shell', 'egg', [1.5, 0.55, -1], { color, variant: 3, scale: 0.5, active: false });
    }
    if (!done) this.prop('food', 'fruit', [2.8, 0.8, 3.6], { color: 0xc77152, carry: true, tool: true });
    // The mother watches over the nest.
    this.prop('mother', 'dragon', MOTHER, {
      color: FANTASY_COLORS[(round + 2) % FANTASY_COLORS.length],
      variant: 2,
      scale: 1.25,
      pet: true,
    });
  }
}
