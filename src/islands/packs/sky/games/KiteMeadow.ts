// The kite meadow: two bows on the kite's tail, two turns of the string, and it flies from ring to ring.

import { counters } from '../../../../core/counters';
import { settings } from '../../../../core/settings';
import { translations as text } from '../../../../i18n';
import { SKY_COLORS } from '../kit';
import { BOWS, kiteReady, STRING_TURNS } from '../rules';
import { SkyActivity } from '../SkyActivity';
import { Lamb } from '../stage/Lamb';
import { addPinwheels } from '../stage/pinwheels';
import { isLandscape } from '../views';
import { SOAR } from '../ways';

const LOOPS = 5;
/** Where the rings float, one after another, as parts of the stage. */
const RINGS = [
  [0.7, 0.22],
  [0.3, 0.14],
  [0.74, 0.48],
  [0.42, 0.32],
  [0.75, 0.18],
] as const;
const TAKE_OFF = [0.3, 0.55] as const;
const BOW_COLOUR = 2;
/** A wide screen shows the whole meadow: there the kite flies large and low, with its middle in the ring. */
const WIDE = { kite: 1.95, ring: 1.9, across: 19, low: 4.7, up: 7.5 };
/** Large enough for a phone. */
const BOW_SIZE = 1.15;

/** Its place, its size and its scarf. */
const LAMB = [[2.5, 0.13, -0.4], 1.25, 0x6fb7c9] as const;
/** On the counter, where every screen shows them. */
const PINWHEELS = [2.45, 0.76, 6] as const;

const LAND = text('islands.packs.sky.scenes.a3b2032c96a2');
const NEW_FLIGHT = text('islands.packs.sky.scenes.6041eee989f4');
const LET_OUT = text('islands.packs.sky.scenes.fbb7074f48dd');
const THROUGH_THE_RING = text('islands.packs.sky.scenes.301daf8ac2ee');
const TIE_BOWS = text('islands.packs.sky.scenes.176ea8dc25e0');
const SOFT_GUST = text('islands.packs.sky.scenes.0ecff3c05cc1');
const BOWS_AND_STRING_FIRST = text('islands.packs.sky.scenes.32f13894729f');
const TAKE_OFF_FIRST = text('islands.packs.sky.scenes.009a3ee53492');
const FIVE_LOOPS = text('islands.packs.sky.scenes.a1d3a6293c66');
const FLY_ON = text('islands.packs.sky.scenes.dd2cd9413eb4');
const READY = text('islands.packs.sky.scenes.a1a747e9fcf4');
const TIE_AND_TURN = text('islands.packs.sky.scenes.4a2a7fd5af8b');

export class KiteMeadow extends SkyActivity {
  protected readonly buttonWords = { undo: LAND, replay: NEW_FLIGHT };
  /** Bows on the kite's tail. */
  private tail = 0;
  /** Turns of the spool since the kite stood on the ground. */
  private lift = 0;
  /** Rings flown through in this round. */
  private ring = 0;
  private flying = false;
  /** Where it flies: the place of the last ring. */
  private kitePlace: readonly [number, number] = TAKE_OFF;

  private lamb!: Lamb;

  constructor() {
    super('g-cloud-kites');
  }

  override create(): void {
    super.create();
    const { stage } = this;
    this.lamb = new Lamb(stage, ...LAMB, () => this.node('kite')?.object);
    addPinwheels(stage, PINWHEELS, LOOPS, () => this.ring);
    stage.animate(time => {
      if (settings.reducedMotion) return;
      this.node('ring')?.object.rotation.set(0, 0, 0.06 * Math.sin(time));
      this.node('kite')?.body.rotation.set(0, 0, 0.09 * Math.sin(1.7 * time));
    });
  }

  private get ringPosition(): readonly [number, number] {
    return RINGS[this.ring % RINGS.length];
  }

  protected undo(): void {
    this.flying = false;
    this.lift = 0;
    this.kitePlace = TAKE_OFF;
  }

  protected begin(): void {
    this.undo();
    this.tail = this.ring = 0;
  }

  protected draw(): void {
    this.drawKite();
    this.drawBows();
    const spool = {
      color: 0xd9b892,
      spin: 'each',
      words: LET_OUT,
      tap: () => this.letOut(),
    } as const;
    this.piece('spool', 'wheel', { ...spool, spot: [0.5, 0.8] }).object.rotation.z =
      (this.lift * Math.PI) / 3;
    this.tether('kite-string', 'spool', 'kite');
    const fly = () => this.fly();
    this.piece('ring', 'ring', {
      spot: this.ringPosition,
      color: SKY_COLORS[this.ring % SKY_COLORS.length],
      scale: 0.85,
      ...this.aloft(this.ringPosition, WIDE.ring),
      floats: true,
      words: THROUGH_THE_RING,
      tap: fly,
      takes: { kite: fly },
    });
    this.piece('gust', 'cloud', { spot: [0.57, 0.51], color: 0xc6d2e8, scale: 0.6, tap: () => this.blow() });
    this.pointOut();
  }

  private aloft([x, z]: readonly [number, number], size: number) {
    const at = [(x - 0.5) * WIDE.across, WIDE.low + WIDE.up * (TAKE_OFF[1] - z), -4 - 3 * z] as const;
    return isLandscape(this.W, this.H) && { at, size };
  }

  private drawKite(): void {
    const { lift, W, H } = this;
    const low = isLandscape(W, H) ? 3.7 : 2.6;
    this.piece('kite', 'kite', {
      spot: this.kitePlace,
      color: SKY_COLORS[this.round % SKY_COLORS.length],
      scale: 0.82,
      ...this.aloft(this.kitePlace, WIDE.kite),
      way: SOAR,
      // Over the spool, and higher with every turn of it.
      ...(!this.flying && { at: [-1.8, low + 0.25 * lift, 1.5 - 0.45 * lift] as const }),
      floats: true,
      carry: true,
      tap: () => this.choose(),
      takes: { tail: () => this.tie() },
    });
  }

  private drawBows(): void {
    const { tail, W, H } = this;
    const bow = (n: number) => ({ color: SKY_COLORS[BOW_COLOUR + n], size: BOW_SIZE });
    if (tail < BOWS) {
      const { home } = this.piece('tail', 'bow', { spot: [0.18, 0.8], ...bow(tail), carry: TIE_BOWS });
      if (tail === 0) {
        const { x, y, z } = home;
        this.piece('tail-reserve', 'bow', { ...bow(1), at: [x, y, z - 0.8] });
      }
    }
    for (let n = 0; n < tail; n++) {
      this.piece(`bow-${n}`, 'bow', bow(n));
      const along = [0.16 * Math.sin(0.8 * n), -0.95 - 0.3 * n, 0.06] as const;
      this.mount(`bow-${n}`, 'kite', along, isLandscape(W, H) ? 0.65 : 0.48);
    }
  }

  private pointOut(): void {
    const { tail, lift, flying } = this;
    if (flying) this.guide('kite', 'ring');
    else if (tail < BOWS) this.guide('tail', 'kite');
    else this.guide(lift < STRING_TURNS ? 'spool' : 'kite');
    this.say(flying ? FLY_ON : kiteReady(tail, lift) ? READY : TIE_AND_TURN);
  }

  private tie(): void {
    this.tail = Math.min(BOWS, this.tail + 1);
    this.redraw();
  }

  private letOut(): void {
    if (this.lift < STRING_TURNS) {
      counters.progress();
      this.lift++;
    }
    this.redraw();
    this.sparkle('spool');
  }

  private choose(): void {
    this.selected = 'kite';
    if (!this.flying) this.launch();
  }

  private launch(): void {
    if (!kiteReady(this.tail, this.lift)) return this.notYet(BOWS_AND_STRING_FIRST);
    this.flying = true;
    this.redraw();
  }

  private fly(): void {
    if (!this.flying) return this.notYet(TAKE_OFF_FIRST);
    this.kitePlace = this.ringPosition;
    this.ring++;
    counters.progress();
    this.redraw();
    this.sparkle('kite');
    this.lamb.cheer();
    if (this.ring !== LOOPS) return;
    this.rewardRound();
    this.say(FIVE_LOOPS);
  }

  private blow(): void {
    this.note(330, 0.08);
    this.say(SOFT_GUST);
  }

  override getState() {
    const { tail, lift, ring, flying } = this;
    return this.state({ tail, lift, ring, flying });
  }
}
