// Balloon post: the parcel of the house with the sign goes into the basket, three pumps fill the balloon, and it flies
// there by itself.

import { counters } from '../../../../core/counters';
import { translations as text } from '../../../../i18n';
import { FieldGame } from '../FieldGame';
import { SKY_COLORS } from '../kit';
import { balloonReady, envelopeScale, PUMPS } from '../rules';

const HOUSES = [0, 1, 2];
const NONE = -1;
const EMPTY_COLOUR = SKY_COLORS[3];
/** In the balloon's measure; a parcel keeps its size wherever it is. */
const BASKET = -0.54;
const BALLOON_SIZE = 1.815;
const PARCEL_SIZE = 0.91;
const SIGN_SIZE = 0.9;
/** The rings that show the pumps hang over the pump, where its handle hides none. */
const GAUGE = { size: 0.48, lift: 0.95 };
const FLIGHT = { rise: 3, riseMs: 700, height: 5, z: -6, crossMs: 1100, dropMs: 600 };

const UNLOAD = text('islands.packs.sky.scenes.17942d05bd06');
const NEXT_POST = text('islands.packs.sky.scenes.16477fa07258');
const PUMP = text('islands.packs.sky.scenes.4f33d8a5a973');
const INTO_THE_BASKET = text('islands.packs.sky.scenes.a6ba4335a5e5');
const FIND_THE_PARCEL = text('islands.packs.sky.scenes.cae2a49606ee');
const PARCEL_FIRST = text('islands.packs.sky.scenes.9d443f99ca17');
const FILL_THE_RINGS = text('islands.packs.sky.scenes.2ce9a5629c1b');
const UP_AND_AWAY = text('islands.packs.sky.scenes.92b3cad15bc2');
const FULL = text('islands.packs.sky.scenes.934da3090169');
const CHOOSE_AND_PUMP = text('islands.packs.sky.scenes.a3ba13ee6813');

export class BalloonPost extends FieldGame {
  protected readonly buttonWords = { undo: UNLOAD, replay: NEXT_POST };
  /** In the basket. */
  private parcel = NONE;
  private air = 0;
  /** It has set off, it has risen, it has reached the house. */
  private flying = false;
  private landed = false;
  private delivered = false;

  constructor() {
    super('g-cloud-balloon');
  }

  private get destination(): number {
    return this.round % HOUSES.length;
  }

  protected takeBack(): void {
    if (this.flying) return;
    this.parcel = NONE;
    this.air = 0;
  }

  protected begin(): void {
    this.flying = this.landed = this.delivered = false;
    this.takeBack();
  }

  protected draw(): void {
    const { destination, parcel, air } = this;
    for (const i of HOUSES) {
      const roof = {
        color: SKY_COLORS[i],
        tap: () => this.land(),
        takes: { balloon: () => this.send() },
      };
      this.piece(`roof-${i}`, 'house', { ...roof, spot: [0.2 + 0.3 * i, 0.13] });
    }
    const sign = { color: SKY_COLORS[destination], size: SIGN_SIZE };
    this.piece('address', 'parcel', { ...sign, spot: [0.2 + 0.3 * destination, 0.04] });
    for (const i of HOUSES)
      if (i !== parcel)
        this.piece(`parcel-${i}`, 'parcel', {
          spot: [0.18 + 0.3 * i, 0.8],
          color: SKY_COLORS[i],
          scale: 0.7,
          carry: INTO_THE_BASKET,
        });
    this.drawBalloon();
    const pump = { color: 0x88c8d4, words: PUMP, tap: () => this.pump() };
    this.piece('pump', 'pump', pump);
    for (let i = 0; i < PUMPS; i++) {
      const full = { color: i < air ? 0xffb93c : 0xb8c7db, size: GAUGE.size };
      this.piece(`air-${i}`, 'ring', full).object.position.y += GAUGE.lift;
    }
    this.pointOut();
  }

  private drawBalloon(): void {
    const { parcel, air } = this;
    const color = parcel === NONE ? EMPTY_COLOUR : SKY_COLORS[parcel];
    const balloon = this.piece('balloon', 'balloon', {
      spot: [0.43, 0.44],
      color,
      scale: 1.1,
      carry: true,
      tap: () => this.lift(),
      takes: { parcel: i => this.loadCargo(i) },
    });
    balloon.object.getObjectByName('envelope')?.scale.setScalar(envelopeScale(air));
    if (parcel !== NONE && !this.delivered) {
      this.piece('cargo', 'parcel', { color });
      this.mount('cargo', 'balloon', [0, BASKET, 0], PARCEL_SIZE / BALLOON_SIZE);
    }
    if (this.landed) this.crossOver();
    else if (this.flying) {
      const { x, y, z } = balloon.home;
      this.moveResult('balloon', [x, y + FLIGHT.rise, z], {
        ms: FLIGHT.riseMs,
        done: () => this.arriveAbove(),
      });
    }
  }

  /** To the house, and down with the parcel beside it. */
  private crossOver(): void {
    const house = this.node(`roof-${this.destination}`)!.home.x;
    const above = [house, FLIGHT.height, FLIGHT.z] as const;
    this.moveResult('balloon', above, { ms: FLIGHT.crossMs, done: () => this.deliver() });
    if (!this.delivered) return;
    this.piece('delivered', 'parcel', {
      color: SKY_COLORS[this.destination],
      size: PARCEL_SIZE,
      at: [house, FLIGHT.height + BASKET * BALLOON_SIZE, FLIGHT.z],
    });
    const ground = [house + 1.1, 0.15 + 0.34 * PARCEL_SIZE, -5.8] as const;
    this.moveResult('delivered', ground, { ms: FLIGHT.dropMs });
  }

  private arriveAbove(): void {
    this.landed = true;
    this.redraw();
  }

  protected override get arriving(): boolean {
    return this.flying && !this.delivered;
  }

  private deliver(): void {
    if (this.delivered) return;
    this.delivered = true;
    this.redraw();
    this.rewardRound();
  }

  private pointOut(): void {
    const { parcel, air } = this;
    if (this.landed) this.guide('replay');
    else if (parcel === NONE) this.guide(`parcel-${this.destination}`, 'balloon');
    else this.guide(air < PUMPS ? 'pump' : 'balloon');
    this.say(this.flying ? UP_AND_AWAY : air === PUMPS ? FULL : CHOOSE_AND_PUMP);
  }

  private loadCargo(parcel: number): void {
    if (this.flying) return;
    if (parcel !== this.destination) return this.hint(FIND_THE_PARCEL);
    this.parcel = parcel;
    this.redraw();
  }

  private pump(): void {
    if (this.flying) return;
    if (this.parcel === NONE) return this.hint();
    if (this.air < PUMPS) {
      counters.progress();
      this.air++;
    }
    this.redraw();
    this.sparkle('pump');
  }

  private get full(): boolean {
    return balloonReady(this.parcel, this.destination, this.air);
  }

  private lift(): void {
    if (this.flying) return;
    if (!this.full) return this.notYet(this.parcel === NONE ? PARCEL_FIRST : FILL_THE_RINGS);
    this.flying = true;
    this.redraw();
  }

  /** The balloon is dropped on a house: it flies to the right one, as soon as it can. */
  private send(): void {
    if (this.full) this.lift();
    else this.land();
  }

  private land(): void {
    if (!this.landed) this.notYet();
  }

  override getState() {
    const { destination, parcel, air, flying, landed, delivered } = this;
    return this.snapshot({ destination, parcel, air, flying, landed, delivered });
  }
}
