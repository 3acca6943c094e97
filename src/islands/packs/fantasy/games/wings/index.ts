// The wing school: a glider gets its wings and its tail, flies through three gates and lands.

import type { Thing } from '../../../../../activities/hand/Hand';
import { translations } from '../../../../../i18n';
import type { Point } from '../../../../../world/kit/drawn';
import { DragonActivity } from '../../DragonActivity';
import { FANTASY_COLORS } from '../../kit';
import { isWide } from '../../views';
import { gatePlacement, gliderHeading, gliderSpot, landedHeading, wingLandingPoint } from './flight';
import { PARTS, SCHOOL } from './rules';

const LAUNCH = translations('islands.packs.fantasy.dragons.11c814eb8b1f');
/** Where each part and its mount sit on the glider. */
const FIXED: readonly Point[] = [
  [-0.4, 0.3, 0],
  [0.4, 0.3, 0],
  [0, 0.3, 0.9],
];
const MOUNTS: readonly Point[] = [
  [-0.8, 0.4, 0],
  [0.8, 0.4, 0],
  [0, 0.4, 0.9],
];
/** How high a part hops on its way, since it turns then. */
const OVER_DECK = 0.8;
const PASSED = 0x8eaf7c;
/** How much larger the glider is on its tower, where it is what the child has achieved. */
const LANDED = 1.3;
/** Where the teacher stands by the landing tower. */
const BESIDE = { wide: [3.4, 1.6], tall: [-0.3, 3.6] } as const;
const FLIGHT = { duration: 1500, lift: 1.5 };

export default class WingSchool extends DragonActivity {
  constructor() {
    super('wings');
  }

  protected override get away() {
    if (!this.state.done) return 0;
    return this.state.round % 2 ? 1 : -1;
  }

  /** The gates want an order, not a shape. */
  protected override get correction(): string {
    return this.state.phase === SCHOOL.mount ? super.correction : this.goalInWords;
  }

  /** However far a child pushes the finished glider, it is launched. */
  protected override refused(thing?: Thing<string>): void {
    if (thing?.means === 'glider' && this.state.phase === SCHOOL.launch) this.accept('glider', 'glider');
    else super.refused(thing);
  }

  protected override arrange(): void {
    const { phase, round, route, used, done } = this.state;
    const { W, H } = this;
    const spot = gliderSpot(round, route, done, W, H);
    const size = done ? LANDED : 1;
    const onGlider = ([x, y, z]: Point): Point => [
      spot[0] + size * x,
      spot[1] + size * y,
      spot[2] + size * z,
    ];
    const heading = done ? landedHeading(round) : gliderHeading(round, route);
    this.prop('glider', 'glider', spot, {
      color: FANTASY_COLORS[round % 3],
      scale: 1.2 * size,
      rotation: heading,
      carry: phase >= SCHOOL.launch,
      active: phase >= SCHOOL.launch,
      words: phase === SCHOOL.launch ? LAUNCH : undefined,
    });
    const wings = FANTASY_COLORS[(round + 1) % FANTASY_COLORS.length];
    PARTS.forEach((name, k) => {
      const loose = !used.includes(k);
      const tail = name === 'tail';
      this.prop(name, tail ? 'tail' : 'wing', loose ? [(k - 1) * 2.5, 0.12, 3.8] : onGlider(FIXED[k]), {
        color: wings,
        variant: k,
        scale: (tail ? 1 : 0.65) * (loose ? 1 : size),
        rotation: tail && !loose ? Math.PI : 0,
        parent: loose ? undefined : 'glider',
        lift: OVER_DECK,
        carry: loose,
        active: loose,
      });
      this.prop(`mount-${name}`, 'socket', onGlider(MOUNTS[k]), {
        color: wings,
        scale: 0.65 * size,
        parent: 'glider',
        active: loose,
      });
    });
    for (const i of [0, 1, 2]) {
      const { place, ...pose } = gatePlacement(round, i);
      const flown = i < route;
      this.prop(`gate-${i}`, 'gate', place, {
        ...pose,
        color: flown ? PASSED : FANTASY_COLORS[i],
        mark: flown ? 0 : undefined,
        active: (phase === SCHOOL.fly && !flown) || (phase === SCHOOL.launch && i === 0),
        // A press on a gate that has been flown through means what is seen in it.
        apart: !flown,
      });
    }
    const [x, y, z] = wingLandingPoint(round, W, H);
    const side = Math.sign(x);
    // The teacher looks on from the side where the first gate leaves room, and flies after the glider that has landed.
    const [aside, before] = isWide(W, H) ? BESIDE.wide : BESIDE.tall;
    const beside: Point = done ? [x - aside * side, 0, z + before] : [-3.4 * side, 0.11, -1];
    const color = FANTASY_COLORS[(round + 4) % FANTASY_COLORS.length];
    this.prop('teacher', 'dragon', beside, { color, scale: 0.85, pet: true, ...FLIGHT });
    this.prop('landing', 'plate', [x, y - 0.192, z], {
      color: 0xe5c15c,
      scale: 1.6,
      active: phase === SCHOOL.land,
    });
  }
}
