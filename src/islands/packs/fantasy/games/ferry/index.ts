// The treasure ferry: two chests of one weight keep the boat level. It sails through two locks and past three buoys, and
// is unloaded on the other side.

import { settings } from '../../../../../core/settings';
import { translations } from '../../../../../i18n';
import type { Point } from '../../../../../world/kit/drawn';
import { isRoundButton } from '../../../../rounds/RoundScene';
import { DragonActivity } from '../../DragonActivity';
import { FANTASY_COLORS } from '../../kit';
import { CHESTS, cargoWeight, FERRY, WELLS } from './rules';

const SET_SAIL = translations('islands.packs.fantasy.dragons.2c8e695b5ebc');
const OPEN_LOCK = translations('islands.packs.fantasy.dragons.6b703ce8c7ee');
/** The boat's place, by the number of buoys that it has passed. */
const BOAT: readonly Point[] = [
  [0, -0.05, 1],
  [-1, -0.05, -2],
  [1, -0.05, -5],
  [0, -0.05, -8],
];
const WELL_X = [-0.55, 0.55];
const DOCK_X = [-2, 2];
/** How far the boat leans for each unit of weight that one side has more, in radians. */
const ROLL = 0.06;
const SAIL_SIZE = 0.75;
/** How high a chest hops over the boat's rim and the edge of the quay. */
const OVER_RIM = 0.5;
/** How long the boat waits between two steps, in ms of play. */
const SAIL_PAUSE = 220;

/** The small chests wait in front of the big ones. */
const cargoHome = (i: number): Point => [i % 2 ? -2.45 : 2.45, 0.56, 3.45 - 1.05 * Math.floor(i / 2)];

export default class TreasureFerry extends DragonActivity {
  /** Sent on by a tap, the boat makes the next moves by itself, until a round button stops it. */
  private sentOn = false;
  /** When the boat came to rest after its last step, in ms of play; 0 while it does not wait for the next one. */
  private waitsSince = 0;

  constructor() {
    super('ferry');
  }

  private get afloat(): boolean {
    const { phase } = this.state;
    return phase === FERRY.locks || phase === FERRY.sail;
  }

  private get sailing(): boolean {
    return this.afloat && this.sentOn;
  }

  /**
   * The child follows the boat from the first buoy on: when the boat has landed, the far quay stands still. With calm
   * motion the view changes at once, and so not before the boat is there.
   */
  protected override get away() {
    const { phase, route } = this.state;
    const follows = this.sailing && route > 0 && !settings.reducedMotion;
    return phase === FERRY.unload || follows ? 1 : 0;
  }

  protected override findNext() {
    if (this.sailing) return [];
    return this.afloat ? ['boat'] : super.findNext();
  }

  /** A press on the boat says nothing, but a child who waits hears what it is for. */
  protected override instructionFor(): string {
    return this.afloat ? this.words(SET_SAIL) : super.instructionFor();
  }

  override accept(from: string, to: string): void {
    if (isRoundButton(to)) this.sentOn = false;
    super.accept(from, to);
  }

  /** The rules don't know what sends the boat on. */
  protected override leadsOn(to: string, again: boolean): boolean {
    const sends = again && this.afloat && this.node(to)?.tap !== undefined;
    return sends || super.leadsOn(to, again);
  }

  private readonly sailOn = () => {
    this.sentOn = true;
    this.feedbackTone();
    this.redraw();
  };

  protected override atRest(): void {
    const { now, sailing } = this;
    this.waitsSince = sailing ? this.waitsSince || now : 0;
    if (!sailing || now - this.waitsSince < SAIL_PAUSE) return;
    this.waitsSince = 0;
    const [thing, place = thing] = super.findNext();
    this.accept(thing, place);
  }

  protected override arrange(): void {
    const { phase, round, route, slots, done } = this.state;
    // The landed boat and its captain stand before the middle of the dock. A press on them means what is behind or beside them.
    const hidesDock = phase === FERRY.unload && !done;
    const boat = BOAT[route];
    const inBoat = (x: number, y: number): Point => [boat[0] + x, boat[1] + y, boat[2]];
    const tap = this.afloat ? this.sailOn : undefined;
    const { object } = this.prop('boat', 'boat', boat, {
      scale: 1.15,
      active: this.afloat && !this.sailing,
      apart: !hidesDock,
      tap,
    });
    const [left, right] = [0, 1].map(well => (slots[well] === undefined ? 0 : cargoWeight(slots[well])));
    object.rotation.z = ROLL * (left - right);
    for (const i of CHESTS) this.cargo(i, inBoat);
    for (const i of WELLS)
      this.prop(`well-${i}`, 'socket', inBoat(WELL_X[i], 0.342), {
        color: FANTASY_COLORS[3],
        parent: 'boat',
        active: phase === FERRY.load && slots[i] === undefined,
      });
    // The arrow is there as long as it does something.
    if (phase < FERRY.unload && !this.sailing)
      this.prop('sail', 'arrow', [0, 0.6, 4], {
        color: 0x5a9295,
        scale: SAIL_SIZE,
        rotation: Math.PI / 2,
        words: SET_SAIL,
        tap,
        also: this.afloat ? undefined : 'boat',
      });
    for (const i of [0, 1]) {
      const look = {
        color: FANTASY_COLORS[i],
        active: phase === FERRY.locks && !this.sailing,
        words: OPEN_LOCK,
      };
      this.prop(`lock-${i}`, 'lock', [0, this.isOpen(i) ? -2.3 : 0.1, -3 - 3 * i], look);
    }
    for (const i of [0, 1, 2]) {
      const look = { color: FANTASY_COLORS[i], active: this.afloat && !this.sailing, tap };
      this.prop(`buoy-${i}`, 'buoy', [i % 2 ? 2.55 : -2.55, 0, -2 - 3 * i], look);
    }
    this.prop('dock', 'plate', [0, 0.6, -11.5], {
      color: 0xd9b65d,
      scale: 1.8,
      room: 2.5,
      active: phase === FERRY.unload,
    });
    // A friend who waits for the treasure.
    const friend = { color: FANTASY_COLORS[(round + 4) % FANTASY_COLORS.length], scale: 1.2, pet: true };
    this.prop('friend', 'dragon', [3.55, 0.6, -12], friend);
    const bow: Point = [boat[0], boat[1] + 0.57, boat[2] - 0.75];
    const captain = { color: FANTASY_COLORS[5], scale: 0.42, parent: 'boat', pet: true, active: !hidesDock };
    this.prop('captain', 'dragon', bow, captain);
  }

  private cargo(i: number, inBoat: (x: number, y: number) => Point): void {
    const { phase, slots, turned } = this.state;
    const weight = cargoWeight(i);
    const well = slots.indexOf(i);
    const unloaded = turned.includes(i);
    const loaded = well >= 0 && !unloaded;
    const place = unloaded
      ? ([DOCK_X[well], 0.56, -11.5] as const)
      : loaded
        ? inBoat(WELL_X[well], 0.282)
        : cargoHome(i);
    this.prop(`cargo-${i}`, 'chest', place, {
      color: FANTASY_COLORS[weight],
      variant: weight - 1,
      scale: weight === 2 ? 0.9 : 0.72,
      parent: loaded ? 'boat' : undefined,
      lift: OVER_RIM,
      carry: phase === FERRY.load ? well < 0 : phase === FERRY.unload && loaded,
      active: phase === FERRY.load ? well < 0 : phase === FERRY.unload && loaded,
    });
  }

  private isOpen(lock: number): boolean {
    const { phase, round, steps } = this.state;
    if (phase !== FERRY.locks) return phase > FERRY.locks;
    return steps > (lock === round % 2 ? 0 : 1);
  }
}
