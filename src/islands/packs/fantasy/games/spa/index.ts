// The scale spa: a muddy dragon is brushed, rinsed and dried, and gets its three lost scales back.

import type { Point } from '../../../../../world/kit/drawn';
import { DragonActivity } from '../../DragonActivity';
import { FANTASY_COLORS } from '../../kit';
import { socketMarks } from '../../rules';
import { SPA } from './rules';

const DRAGON: Point = [0, 0.1, -0.5];
/** How the bucket hops over the dragon on its way to the back. */
const OVER_DRAGON = { lift: 3, duration: 750 };

export default class ScaleSpa extends DragonActivity {
  protected override readonly worksInPassing = ['brush'];

  constructor() {
    super('spa');
  }

  protected override arrange(): void {
    const { phase, steps, round, used, slots } = this.state;
    const marks = socketMarks(round);
    this.prop('dragon', 'dragon', DRAGON, { color: FANTASY_COLORS[round % 3], scale: 1.2, pet: true });
    if ((phase === SPA.rinse && steps > 0) || phase === SPA.dry) {
      const variant = phase === SPA.dry ? 2 : steps;
      this.prop('wet-coat', 'wet', DRAGON, { scale: 1.2, variant, parent: 'dragon', active: false });
    }
    for (const i of [0, 1, 2] as const) {
      if (phase === SPA.brush && !used.includes(i)) {
        const place: Point = [(i - 1) * 0.65, 1.2 + 0.4 * (i % 2), 0.25];
        // Flat against the dragon's front.
        this.prop(`mud-${i}`, 'mud', place, { scale: 1.3, parent: 'dragon' }).object.rotation.x = Math.PI / 2;
      }
      if (phase < SPA.mend) continue;
      const at = slots.indexOf(i);
      const loose = at < 0;
      this.prop(`scale-${i}`, 'scale', loose ? [(i - 1) * 2, 0.8, 3.7] : scaleSpot(at), {
        color: FANTASY_COLORS[i + 1],
        mark: i,
        parent: loose ? undefined : 'dragon',
        carry: loose,
        active: loose,
      });
      const socket = this.prop(`socket-${i}`, 'socket', socketSpot(i), {
        color: FANTASY_COLORS[marks[i] + 1],
        mark: marks[i],
        scale: 0.7,
        parent: 'dragon',
        active: phase === SPA.mend && slots[i] === undefined,
      });
      // Against the belly, so that its sign faces the child.
      socket.object.rotation.x = 1.25;
    }
    this.tools();
  }

  /** The tools move to the back when they have done their work, and make room for the scales. */
  private tools(): void {
    const { phase, steps } = this.state;
    const z = phase < SPA.mend ? 3.7 : -3.6;
    const only = (when: number) => ({ tool: true, carry: phase === when, active: phase === when });
    this.prop('brush', 'brush', [-2.4, 0.8, z], only(SPA.brush));
    const variant = phase === SPA.rinse ? steps + 1 : phase > SPA.rinse ? 3 : 1;
    this.prop('water', 'water', [0, 0.8, z], { variant, ...OVER_DRAGON, ...only(SPA.rinse) });
    this.prop('towel', 'towel', [2.4, 0.8, z], { color: 0xda9b9f, ...only(SPA.dry) });
  }
}

const socketSpot = (i: number): Point => [(i - 1) * 0.6, 1.4, 0.35];
/** The scale's middle lies on the socket's. */
const scaleSpot = (i: number): Point => [(i - 1) * 0.6, 1.05, 0.38];
