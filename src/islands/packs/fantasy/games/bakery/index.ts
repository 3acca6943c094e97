// The ember bakery: dough is kneaded, stamped and baked over a fire that wants air, for a dragon who waits.

import { translations } from '../../../../../i18n';
import type { Point } from '../../../../../world/kit/drawn';
import { DragonActivity } from '../../DragonActivity';
import { FANTASY_COLORS } from '../../kit';
import { BAKERY, wantedStamp } from './rules';

const KNEAD = translations('islands.packs.fantasy.dragons.89f9afd9f893');
const PUMP = translations('islands.packs.fantasy.dragons.ea5eb07b9ca3');
const DOUGH_SPOTS: Record<'table' | 'oven' | 'plate', Point> = {
  table: [-0.5, 1.2, 1.7],
  oven: [-0.5, 0.46875, -2.8],
  // The loaf sinks into the plate, since its bottom is round.
  plate: [3.4, 0.67, 0.8],
};
/** How the dough passes over the edges of the tables. */
const OVER_TABLES = { lift: 0.2, duration: 700 };
const stampSpot = (i: number): Point => [[-2, 0.8, 1.8][i], 1.175, 2.4];
/** The bellows stand far enough aside that the first stamp doesn't hide them. */
const BELLOWS: Point = [-2.8, 1.17, 1.2];

export default class EmberBakery extends DragonActivity {
  constructor() {
    super('bakery');
  }

  protected override arrange(): void {
    const { phase, steps, round, done } = this.state;
    const wanted = wantedStamp(round);
    const heat = phase === BAKERY.heat ? steps + 1 : phase > BAKERY.heat ? 4 : 0;
    this.prop('oven', 'oven', [-0.5, 0, -4], {
      scale: 1.25,
      variant: heat,
      active: phase === BAKERY.load,
      // A press on the fire below the baked bread means the bread.
      apart: phase !== BAKERY.serve,
    });
    const customer = FANTASY_COLORS[(round + 2) % FANTASY_COLORS.length];
    this.prop('customer', 'dragon', [3.05, 0.79, -1.55], { color: customer, scale: 0.7, pet: true });
    this.prop('plate', 'plate', [3.4, 0.79, 0.8], { color: 0xe8d7b4, active: phase === BAKERY.serve });
    const [kneaded, smooth, stamped, baked] = [-1 - steps, 0, 1 + wanted, 4 + wanted];
    this.prop('dough', 'dough', DOUGH_SPOTS[done ? 'plate' : phase > BAKERY.load ? 'oven' : 'table'], {
      scale: 1.2,
      variant: [kneaded, smooth, stamped, stamped, baked][phase],
      ...OVER_TABLES,
      carry: phase === BAKERY.load || phase === BAKERY.serve,
      active: !done && phase !== BAKERY.heat,
      words: phase === BAKERY.knead ? KNEAD : undefined,
    });
    for (const i of [0, 1, 2])
      this.prop(`stamp-${i}`, 'stamp', stampSpot(i), {
        color: FANTASY_COLORS[i],
        variant: i,
        tool: true,
        carry: phase === BAKERY.stamp,
        active: phase === BAKERY.stamp,
      });
    const recipe = { color: FANTASY_COLORS[wanted], variant: wanted, scale: 0.75, active: false };
    this.prop('recipe', 'stamp', [1.5, 1.2, 1], recipe);
    const bellows = { rotation: 1.2, active: phase === BAKERY.heat, words: PUMP };
    this.prop('bellows', 'bellows', BELLOWS, bellows);
  }
}
