// The sweet express, as the child sees it: the stations and the sign of the one that waits, the train with its load,
// the switches and their golden rails, the wheel, and a lamb that waves.

import { translations as text } from '../../../../../i18n';
import { SIDES } from '../../../../../world/kit/shapes';
import type { Move } from '../../../../rounds/rules';
import { bonbonLook, SKY_COLORS } from '../../kit';
import { SkyActivity } from '../../SkyActivity';
import { Lamb } from '../../stage/Lamb';
import { swingSign } from '../../stage/swingSign';
import { byRail, goldenRail, laneRoutePose } from './lanes';
import {
  aboard,
  bridgeSpot,
  deliveredSpot,
  lambPlace,
  place,
  signSpot,
  stationSpot,
  switchSpot,
  trainSpot,
  treatSpot,
  wheelSpot,
} from './place';
import {
  cargoReady,
  isDelivered,
  STATIONS,
  TREATS,
  type TrainRole,
  type TrainState,
  trainRoute,
  trainRules,
} from './rules';

const COLOURS = {
  left: SKY_COLORS[4],
  ahead: SKY_COLORS[3],
  golden: 0xffd377,
  other: 0xd6c2dc,
  wheel: 0xf0c6da,
};
/** The scale of the treats that wait behind the first of their sort. */
const STOCK_SIZE = 0.8;
/** The notes of the train's whistle at departure: when, in ms, and the pitch in Hz. */
const WHISTLE = [
  [150, 587],
  [380, 784],
] as const;

const UNLOAD = text('islands.packs.sky.scenes.17942d05bd06');
const NEXT_TRIP = text('islands.packs.sky.scenes.84c1bb643518');
const SWITCH_TRACK = text('islands.packs.sky.scenes.ccaefd1c4fdc');
const TURN_TO_DRIVE = text('islands.packs.sky.scenes.f22260daeab3');
const LOAD_TWO = text('islands.packs.sky.scenes.0d2547ab6be9');
const FOLLOW_THE_RAIL = text('islands.packs.sky.scenes.a1c2d55c6709');
const DELIVER_BOTH = text('islands.packs.sky.scenes.f1fb66374797');
const LOAD_AND_TURN = text('islands.packs.sky.scenes.c0af1524265e');

export class SweetExpress extends SkyActivity<TrainState, TrainRole> {
  protected readonly buttonWords = { undo: UNLOAD, replay: NEXT_TRIP };
  private lamb!: Lamb;

  constructor() {
    super('g-cotton-train', trainRules, place);
  }

  override create(): void {
    super.create();
    this.lamb = new Lamb(this.stage, lambPlace(this.screen), () => this.node('train')?.object);
    swingSign(this, 'order');
    this.stage.animate(() => this.faceTheChild());
  }

  /** The treats aboard face the child, whichever way the train turns. */
  private faceTheChild(): void {
    const { rotation } = this.node('train')!.object;
    for (const n of this.roundState.cargo.keys())
      this.node(`loaded-${n}`)?.object.rotation.set(0, -rotation.y, 0);
  }

  protected draw(): void {
    const { roundState, screen, pieces } = this;
    const { destination, cargo, unloaded } = roundState;
    for (const i of STATIONS) {
      const seat = deliveredSpot(unloaded, i).at;
      const station = { color: SKY_COLORS[i], role: 'station', number: i, tap: true, seat } as const;
      pieces.piece(`station-${i}`, 'house', { ...stationSpot(i), ...station });
    }
    const wanted = { ...bonbonLook(destination), endsWithRound: true } as const;
    pieces.piece('order', 'seed', { ...signSpot(destination), ...wanted, sign: true });
    for (const i of [0, 1]) this.drawSwitch(i);
    this.drawTrain();
    for (let n = 0; n < unloaded; n++)
      pieces.piece(`delivered-${n}`, 'seed', {
        ...deliveredSpot(n, destination),
        ...wanted,
        identity: TREATS.used(cargo, n),
      });
    const wheel = { role: 'wheel', tap: true, spin: 'once', also: ['train'], words: TURN_TO_DRIVE } as const;
    pieces.piece('go', 'wheel', { ...wheelSpot(screen), color: COLOURS.wheel, ...wheel });
    for (const i of STATIONS) {
      const treat = {
        ...bonbonLook(i),
        role: 'treat',
        number: i,
        carry: LOAD_TWO,
        stockSize: STOCK_SIZE,
      } as const;
      pieces.supply(`cargo-${i}`, 'seed', TREATS.left(cargo, i), { ...treatSpot(i, screen), ...treat });
    }
    this.drawRails();
  }

  private drawSwitch(i: number): void {
    const turned = this.roundState.switches[i] === 1;
    const color = turned ? COLOURS.ahead : COLOURS.left;
    const also = STATIONS.map(station => `rail-${station}`);
    const lever = {
      color,
      role: 'switch',
      number: i,
      tap: true,
      also,
      words: SWITCH_TRACK,
      floats: true,
    } as const;
    const { object } = this.pieces.piece(`switch-${i}`, 'arrow', { ...switchSpot(i, turned), ...lever });
    object.rotation.z = turned ? Math.PI / 2 : Math.PI;
  }

  private drawTrain(): void {
    const { roundState, pieces } = this;
    const { destination, cargo, arrived, unloaded } = roundState;
    // At the station both train and treats are at the end of their way: the next trip begins with others.
    const there = arrived && ({ tap: true, endsWithRound: true } as const);
    const engine = { color: SKY_COLORS[destination], role: 'train', ...there } as const;
    const { object, home } = pieces.piece('train', 'train', { ...trainSpot(roundState), ...engine });
    object.rotation.y = laneRoutePose(destination, arrived ? 1 : 0).heading;
    if (arrived) pieces.moveResult('train', home.toArray(), { way: byRail(destination) });
    const load = there && ({ ...there, role: 'loaded', carry: true } as const);
    for (const [n, sort] of cargo.slice(unloaded).entries()) {
      const identity = TREATS.used(cargo, unloaded + n);
      pieces.piece(`loaded-${n}`, 'seed', { ...bonbonLook(sort), ...load, identity });
      pieces.mount(`loaded-${n}`, 'train', ...aboard(n));
    }
  }

  private drawRails(): void {
    const { pieces } = this;
    const route = trainRoute(this.roundState.switches);
    for (const i of STATIONS) {
      const { heading, ...spot } = bridgeSpot(i);
      const color = i === route ? COLOURS.golden : COLOURS.other;
      pieces.piece(`rail-${i}`, 'bridge', { ...spot, color }).object.rotation.y = heading;
    }
    for (const side of SIDES) pieces.link(`golden-rail-${side}`, goldenRail(route, side), COLOURS.golden);
  }

  protected story() {
    return this.roundState.arrived ? DELIVER_BOTH : LOAD_AND_TURN;
  }

  protected override right({ bring, to }: Move<TrainRole>): void {
    if (to === 'switch') return;
    if (bring === 'treat') this.progress('train');
    else if (to === 'wheel') {
      this.progress('train');
      for (const [ms, pitch] of WHISTLE) this.later(ms, () => this.note(pitch, 0.16));
    } else {
      this.progress(`station-${this.roundState.destination}`);
      this.lamb.cheer();
    }
  }

  protected override early({ bring, to }: Move<TrainRole>): void {
    const { roundState } = this;
    if (isDelivered(roundState) || (roundState.arrived && !bring && to === 'wheel')) return;
    if (bring || to !== 'wheel') this.notYet();
    else if (!cargoReady(roundState)) this.notYet(LOAD_TWO);
    else {
      // The golden rail still leads to another station: the child hears that the track can be switched.
      this.notYet();
      this.say(FOLLOW_THE_RAIL);
    }
  }

  override report() {
    return this.snapshot({ ...this.roundState, route: trainRoute(this.roundState.switches) });
  }
}
