// The sweet express: two treats of the right sort go aboard, two switches lead the golden rails to the station that
// waits, and the train brings them there.

import { Vector3 } from 'three';
import { counters } from '../../../../core/counters';
import { settings } from '../../../../core/settings';
import { translations as text } from '../../../../i18n';
import type { Point } from '../../../../world/kit/drawn';
import { SIDES } from '../../../../world/kit/shapes';
import type { FieldOptions } from '../FieldGame';
import { FieldGame } from '../FieldGame';
import { SKY_COLORS } from '../kit';
import { laneRoute, laneRoutePose } from '../laneRoute';
import { cargoReady, remainingSupply, switchToTurn, trainRoute } from '../rules';
import { Lamb } from '../stage/Lamb';
import { isCompactLandscape, isLandscape } from '../views';
import { railway, SOAR } from '../ways';

/** Stations and treats are numbered alike: their colours, and the forms of the sweets. */
const STATIONS = [0, 1, 2] as const;
const STOCK = 2;
const LOAD = 2;
const COLOURS = {
  left: SKY_COLORS[4],
  ahead: SKY_COLORS[3],
  golden: 0xffd377,
  other: 0xd6c2dc,
  wheel: 0xf0c6da,
};
const SIZES = {
  order: 1.7,
  cargo: 1.55,
  stock: 0.8,
  aboard: 0.66,
  train: 1.5,
  switch: 1.6,
  bridge: 0.95,
  delivered: 1.15,
};
/** On a low screen the sign hangs before the roof's tip. */
const BELOW_CAPTIONS = new Vector3(0, -0.45, 0.8);
/** In the wagon, so that they stand on its floor. */
const ABOARD_HEIGHT = 0.14;
/** An arrow that points up reaches so much lower than one that lies. */
const UPRIGHT = 0.18;
/** How far along its track the little bridge lies, between the rails. */
const BRIDGE = { along: 0.84, lift: 0.12 };
/** The rails that lead to the station lie over the others. */
const GOLDEN_RAIL = { apart: 0.45, height: 0.27 };
/** When it leaves: ms and pitch. */
const WHISTLE = [
  [150, 587],
  [380, 784],
] as const;
/** On the tables beside the stations. */
const DELIVERED = { first: 1.1, apart: 0.9, y: 0.77, z: -5.5 };
/** The lamb that waves the train off. */
const LAMB = { wide: [-5.2, 0.15, 2.6], tall: [-3.3, 0.15, 2.6], size: 1.2, scarf: 0x6fb7c9 } as const;

const UNLOAD = text('islands.packs.sky.scenes.17942d05bd06');
const NEXT_TRIP = text('islands.packs.sky.scenes.84c1bb643518');
const SWITCH_TRACK = text('islands.packs.sky.scenes.ccaefd1c4fdc');
const TURN_TO_DRIVE = text('islands.packs.sky.scenes.f22260daeab3');
const LOAD_TWO = text('islands.packs.sky.scenes.0d2547ab6be9');
const FOLLOW_THE_RAIL = text('islands.packs.sky.scenes.a1c2d55c6709');
const DELIVER_BOTH = text('islands.packs.sky.scenes.f1fb66374797');
const LOAD_AND_TURN = text('islands.packs.sky.scenes.c0af1524265e');

const treat = (kind: number) => ({ color: SKY_COLORS[kind], variant: kind + 1 });
const stationX = (station: number) => 0.18 + 0.32 * station;

export class SweetExpress extends FieldGame {
  protected readonly buttonWords = { undo: UNLOAD, replay: NEXT_TRIP };
  private cargo: number[] = [];
  /** They keep their setting from one trip to the next. */
  private readonly switches: [number, number] = [0, 0];
  private arrived = false;
  private unloaded = 0;
  /** Where the treat was aboard that is just being unloaded. */
  private leaving?: Vector3;
  private lamb!: Lamb;

  constructor() {
    super('g-cotton-train');
  }

  override create(): void {
    super.create();
    const place = isLandscape(this.W, this.H) ? LAMB.wide : LAMB.tall;
    this.lamb = new Lamb(this.stage, place, LAMB.size, LAMB.scarf, () => this.node('train')?.object);
    this.stage.animate(time => {
      const swing = settings.reducedMotion ? 0 : Math.sin(2.2 * time);
      this.node('order')?.body.rotation.set(0, 0, 0.14 * swing);
    });
  }

  private get destination(): number {
    return this.round % STATIONS.length;
  }

  protected takeBack(): void {
    if (!this.arrived) this.cargo.pop();
  }

  protected begin(): void {
    this.cargo = [];
    this.arrived = false;
    this.unloaded = 0;
  }

  protected draw(): void {
    this.drawStations();
    for (const i of [0, 1]) this.drawSwitch(i);
    this.drawTrain();
    this.drawDelivered();
    const drive = { spin: 'once', words: TURN_TO_DRIVE, tap: () => this.go() } as const;
    this.piece('go', 'wheel', { color: COLOURS.wheel, ...drive });
    for (const kind of STATIONS) {
      const options: FieldOptions = {
        spot: [0.2 + 0.3 * kind, 0.885],
        ...treat(kind),
        size: SIZES.cargo,
        stockSize: SIZES.stock,
        carry: LOAD_TWO,
      };
      const left = remainingSupply(STOCK, this.cargo, kind);
      this.supply(`cargo-${kind}`, 'seed', left, options);
    }
    this.drawRails();
    this.pointOut();
  }

  private drawStations(): void {
    const { destination } = this;
    for (const i of STATIONS) {
      const unload = () => this.unload(i);
      const station = { color: SKY_COLORS[i], tap: unload, takes: { loaded: unload } };
      this.piece(`station-${i}`, 'house', { ...station, spot: [stationX(i), 0.12] });
    }
    const order = { ...treat(destination), size: SIZES.order };
    const { object } = this.piece('order', 'seed', { ...order, spot: [stationX(destination), 0.01] });
    if (isCompactLandscape(this.W, this.H)) object.position.add(BELOW_CAPTIONS);
  }

  private drawSwitch(i: number): void {
    const turned = this.switches[i] === 1;
    const { object } = this.piece(`switch-${i}`, 'arrow', {
      color: turned ? COLOURS.ahead : COLOURS.left,
      size: SIZES.switch,
      words: SWITCH_TRACK,
      tap: () => this.flip(i),
    });
    object.rotation.z = turned ? Math.PI / 2 : Math.PI;
    if (turned) object.position.y += UPRIGHT * SIZES.switch;
  }

  private drawTrain(): void {
    const { destination, cargo, arrived, unloaded } = this;
    const unload = () => this.unload(destination);
    const spot = [arrived ? stationX(destination) : 0.45, arrived ? 0.24 : 0.59] as const;
    const { object, home } = this.piece('train', 'train', {
      spot,
      color: SKY_COLORS[destination],
      size: SIZES.train,
      takes: { cargo: (kind, tapped) => (tapped && arrived ? unload() : this.loadCargo(kind)) },
      tap: () => arrived && unload(),
    });
    object.rotation.y = laneRoutePose(destination, arrived ? 1 : 0).heading;
    if (arrived) this.moveResult('train', home.toArray(), { way: railway(destination) });
    for (const [n, kind] of cargo.slice(unloaded).entries()) {
      const key = `loaded-${n}`;
      this.piece(key, 'seed', { ...treat(kind), ...(arrived && { carry: true, tap: unload }) });
      this.mount(key, 'train', [-1.35, ABOARD_HEIGHT, (n - 0.5) * 0.35], SIZES.aboard);
      // Its front to the child.
      this.node(key)!.object.rotation.y = -object.rotation.y;
    }
  }

  private drawDelivered(): void {
    const { destination, unloaded } = this;
    const side = destination === 2 ? -1 : 1;
    for (let n = 0; n < unloaded; n++) {
      const x = (destination - 1) * 4 + side * (DELIVERED.first + DELIVERED.apart * n);
      const at: Point = [x, DELIVERED.y, DELIVERED.z];
      this.piece(`delivered-${n}`, 'seed', { ...treat(destination), size: SIZES.delivered, at });
      if (n === unloaded - 1 && this.leaving)
        this.moveResult(`delivered-${n}`, at, { from: this.leaving, way: SOAR });
    }
    this.leaving = undefined;
  }

  private drawRails(): void {
    const route = trainRoute(this.switches);
    for (const i of STATIONS) {
      const bridge = { color: i === route ? COLOURS.golden : COLOURS.other, size: SIZES.bridge };
      const { object } = this.piece(`rail-${i}`, 'bridge', { ...bridge, spot: [stationX(i), 0.3] });
      const { position, heading } = laneRoutePose(i, BRIDGE.along);
      object.position.set(position.x, object.position.y + BRIDGE.lift, position.z);
      object.rotation.y = heading;
    }
    const { apart, height } = GOLDEN_RAIL;
    for (const side of SIDES) {
      const rail = laneRoute(route).points.map(({ x, z }): Point => [x + apart * side, height, z]);
      this.link(`golden-rail-${side}`, rail, COLOURS.golden);
    }
  }

  private pointOut(): void {
    const { destination, cargo, switches, arrived, unloaded } = this;
    const wrong = switchToTurn(switches, destination);
    if (unloaded === LOAD) this.guide('replay');
    else if (arrived) this.guide('loaded-0', `station-${destination}`);
    else if (cargo.length < LOAD) this.guide(`cargo-${destination}`, 'train');
    else this.guide(wrong === null ? 'go' : `switch-${wrong}`);
    this.say(arrived ? DELIVER_BOTH : LOAD_AND_TURN);
  }

  private flip(i: number): void {
    if (this.arrived) return;
    this.switches[i] = 1 - this.switches[i];
    this.redraw();
  }

  private loadCargo(kind: number): void {
    const { cargo, arrived, destination } = this;
    const full = arrived || cargo.length === LOAD;
    if (full || remainingSupply(STOCK, cargo, kind) === 0) return this.notYet();
    if (kind !== destination) return this.hint();
    cargo.push(kind);
    counters.progress();
    this.redraw();
    this.sparkle('train');
  }

  private go(): void {
    const { cargo, switches, destination } = this;
    if (this.arrived) return;
    if (!cargoReady(cargo, destination) || trainRoute(switches) !== destination)
      return this.notYet(FOLLOW_THE_RAIL);
    this.arrived = true;
    counters.progress();
    this.redraw();
    this.sparkle('train');
    this.toot();
  }

  private toot(): void {
    for (const [ms, pitch] of WHISTLE) this.later(ms, () => this.note(pitch, 0.16));
  }

  private unload(station: number): void {
    if (this.unloaded === LOAD) return;
    if (!this.arrived) return this.notYet();
    if (station !== this.destination) return this.hint();
    this.leaving = this.node('loaded-0')?.object.getWorldPosition(new Vector3());
    this.unloaded++;
    counters.progress();
    this.redraw();
    this.sparkle(`station-${station}`);
    this.lamb.cheer();
    if (this.unloaded === LOAD) this.rewardRound();
  }

  override getState() {
    const { cargo, switches, destination, arrived, unloaded } = this;
    return this.snapshot({ cargo, switches, destination, route: trainRoute(switches), arrived, unloaded });
  }
}
