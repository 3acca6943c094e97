// The kite meadow, as the child sees it: the kite, its tail and its string, the ring that it flies to next, and a lamb
// that watches.

import { settings } from '../../../../../core/settings';
import { translations as text } from '../../../../../i18n';
import type { Move } from '../../../../rounds/rules';
import { SKY_COLORS } from '../../kit';
import { SkyActivity } from '../../SkyActivity';
import { Lamb } from '../../stage/Lamb';
import { SOAR } from '../../ways';
import { bowSpot, gustSpot, kiteSpot, lambPlace, place, ringSpot, SPOOL, tiedBow } from './place';
import { type KiteRole, type KiteState, kiteReady, kiteRules, LOOPS } from './rules';

const COLOURS = { spool: 0xd9b892, gust: 0xc6d2e8, bows: [SKY_COLORS[2], SKY_COLORS[3]] };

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

export class KiteMeadow extends SkyActivity<KiteState, KiteRole> {
  protected readonly buttonWords = { undo: LAND, replay: NEW_FLIGHT };
  protected override readonly worksInPassing = ['kite'];
  private lamb!: Lamb;

  constructor() {
    super('g-cloud-kites', kiteRules, place);
  }

  override create(): void {
    super.create();
    const { stage } = this;
    this.lamb = new Lamb(stage, lambPlace, () => this.node('kite')?.object);
    stage.animate(time => {
      if (settings.reducedMotion) return;
      this.node('ring')?.object.rotation.set(0, 0, 0.06 * Math.sin(time));
      this.node('kite')?.body.rotation.set(0, 0, 0.09 * Math.sin(1.7 * time));
    });
  }

  protected draw(): void {
    const { roundState, screen, pieces } = this;
    const { round, ring, lift, flying } = roundState;
    pieces.piece('kite', 'kite', {
      ...kiteSpot(roundState, screen),
      color: SKY_COLORS[round % SKY_COLORS.length],
      way: SOAR,
      floats: true,
      role: 'kite',
      carry: true,
      tap: flying ? undefined : true,
    });
    this.drawBows();
    const spool = {
      color: COLOURS.spool,
      role: 'spool',
      tap: true,
      spin: 'each',
      also: ['kite-string'],
      words: LET_OUT,
      floats: true,
    } as const;
    pieces.piece('spool', 'wheel', { ...SPOOL, ...spool }).object.rotation.z = (lift * Math.PI) / 3;
    pieces.tether('kite-string', 'spool', 'kite');
    pieces.piece('ring', 'ring', {
      ...ringSpot(roundState, screen),
      identity: `ring-${round}-${ring}`,
      color: SKY_COLORS[ring % SKY_COLORS.length],
      floats: true,
      role: 'ring',
      tap: true,
      words: THROUGH_THE_RING,
    });
    const gust = { color: COLOURS.gust, tap: () => this.blow(), toy: true } as const;
    pieces.piece('gust', 'cloud', { ...gustSpot(screen), ...gust });
  }

  private drawBows(): void {
    const { roundState, screen, pieces } = this;
    for (const [n, color] of COLOURS.bows.entries()) {
      const waits = n - roundState.tail;
      if (waits === 0) {
        const bow = { role: 'tail', carry: TIE_BOWS, identity: `bow-${n}` } as const;
        pieces.piece('tail', 'bow', { ...bowSpot(false, screen), color, ...bow });
      } else if (waits > 0)
        pieces.piece('tail-reserve', 'bow', { ...bowSpot(true, screen), color, identity: `bow-${n}` });
      else {
        pieces.piece(`bow-${n}`, 'bow', { color });
        pieces.mount(`bow-${n}`, 'kite', ...tiedBow(n, screen));
      }
    }
  }

  protected story() {
    const { roundState } = this;
    if (roundState.flying) return roundState.ring === LOOPS ? FIVE_LOOPS : FLY_ON;
    return kiteReady(roundState) ? READY : TIE_AND_TURN;
  }

  protected override right({ to }: Move<KiteRole>): void {
    if (to === 'spool') this.progress('spool');
    if (to !== 'ring') return;
    // New pieces wait until the others have flown to their places. A kite in the hand has long flown on by then, and could be
    // right where the next ring pops up. So that one shows at once, well beside the kite.
    if (this.hand.carrying) this.node('ring')!.cameAt = this.now;
    this.progress('kite');
    this.lamb.cheer();
  }

  protected override early({ bring, to }: Move<KiteRole>): void {
    // All of the string is out, but the wheel stays a toy.
    if (to === 'spool' && !bring) this.sparkle('spool');
    else if (to === 'ring') this.notYet(kiteReady(this.roundState) ? READY : TAKE_OFF_FIRST);
    else this.notYet(to === 'kite' ? BOWS_AND_STRING_FIRST : undefined);
  }

  private blow(): void {
    this.note(330, 0.08);
    this.say(SOFT_GUST);
  }
}
