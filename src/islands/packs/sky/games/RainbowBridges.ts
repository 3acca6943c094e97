// Rainbow bridges: three bridges of different lengths close the gaps between four islets, and a friend walks across.

import { counters } from '../../../../core/counters';
import { translations as text } from '../../../../i18n';
import { FieldGame } from '../FieldGame';
import { SKY_COLORS } from '../kit';
import { signX } from '../places';
import { alreadyPlaced, bridgeLayout, plankFits } from '../rules';
import { isLandscape } from '../views';
import { WALK } from '../ways';

/** Short, middle and long: the bridges that the gaps want, round by round. */
const GAPS = [
  [0, 2, 1],
  [2, 0, 1],
] as const;
const NO_GAP_CLOSED = [false, false, false];
/** An empty ring is stretched to its gap's length. */
const RING_WIDTH = 1.28;

/** Towards the path, with its face still to the child. */
const LOOKS_AHEAD = 0.55;

const REBUILD = text('islands.packs.sky.scenes.de81ab8273a0');
const NEW_PATH = text('islands.packs.sky.scenes.92e91e34d7c4');
const WALK_ACROSS = text('islands.packs.sky.scenes.26d88890e13d');
const SAME_LENGTH = text('islands.packs.sky.scenes.af013ea0d1f6');
const MADE_A_PATH = text('islands.packs.sky.scenes.ff4bc69d852c');
const FIT_AND_WALK = text('islands.packs.sky.scenes.c6060f824042');

export class RainbowBridges extends FieldGame {
  protected readonly buttonWords = { undo: REBUILD, replay: NEW_PATH };
  private built = [...NO_GAP_CLOSED];
  /** The friend stands on the islet of this number. */
  private crossed = 0;

  constructor() {
    super('g-cloud-bridges');
  }

  private get gaps(): readonly number[] {
    return GAPS[this.round % GAPS.length];
  }

  protected takeBack(): void {
    this.built = [...NO_GAP_CLOSED];
    this.crossed = 0;
  }

  protected begin(): void {
    this.takeBack();
  }

  protected draw(): void {
    const { gaps, built, crossed } = this;
    const { centres, lengths, joins } = bridgeLayout(gaps);
    for (const [i, centre] of centres.entries()) {
      this.piece(`islet-${i}`, 'islet', {});
      this.placeX(`islet-${i}`, centre);
    }
    for (const [i, kind] of gaps.entries()) {
      const gap = this.piece(`gap-${i}`, built[i] ? 'bridge' : 'ring', {
        color: SKY_COLORS[kind],
        variant: kind,
        scale: 1.3,
        takes: { plank: plank => this.fit(plank, i) },
        tap: () => this.hint(),
      });
      if (!built[i]) gap.object.scale.x = lengths[i] / RING_WIDTH;
      else this.piece(`pin-${i}`, 'star', { color: SKY_COLORS[4] });
      for (const key of [`gap-${i}`, `pin-${i}`]) this.placeX(key, joins[i]);
    }
    for (const kind of [0, 1, 2])
      if (!alreadyPlaced(gaps, built, kind))
        this.piece(`plank-${kind}`, 'bridge', {
          color: SKY_COLORS[kind],
          variant: kind,
          carry: SAME_LENGTH,
        });
    this.drawWalker(centres[crossed]);
    const cross = () => this.cross();
    this.piece('go', 'arrow', { color: 0x93cdb8, words: WALK_ACROSS, tap: cross });
    if (!isLandscape(this.W, this.H)) this.placeX('go', signX(false));
    this.pointOut();
  }

  private drawWalker(x: number): void {
    const { crossed } = this;
    const friend = { color: 0xffebbf, way: WALK, tap: () => this.cross() };
    const walker = this.piece('walker', 'animal', friend);
    if (crossed > 0) walker.object.rotation.y = LOOKS_AHEAD;
    this.placeX('walker', x);
  }

  private pointOut(): void {
    const { gaps, built, crossed } = this;
    const empty = built.indexOf(false);
    if (crossed === gaps.length) this.guide('replay');
    else if (built[crossed]) this.guide('go');
    else this.guide(`plank-${gaps[empty]}`, `gap-${empty}`);
    this.say(crossed === gaps.length ? MADE_A_PATH : FIT_AND_WALK);
  }

  private fit(plank: number, gap: number): void {
    const { gaps, built } = this;
    if (built[gap] || !plankFits(plank, gaps[gap]) || alreadyPlaced(gaps, built, plank)) return this.hint();
    built[gap] = true;
    counters.progress();
    this.redraw();
    this.sparkle(`gap-${gap}`);
    this.sparkle(`pin-${gap}`);
  }

  private cross(): void {
    const { gaps, built } = this;
    if (this.crossed === gaps.length) return;
    if (!built[this.crossed]) return this.notYet();
    this.crossed++;
    counters.progress();
    this.redraw();
    this.sparkle('walker');
    if (this.crossed === gaps.length) this.rewardRound();
  }

  override getState() {
    const { gaps, built, crossed } = this;
    return this.snapshot({ gaps, built, pinned: built, crossed });
  }
}
