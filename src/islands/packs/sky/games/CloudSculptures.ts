// Cloud sculptures: puffs of three sizes go into the rings that they fit, become a cloud like the example, get a bow, and
// rise into the sky.

import { counters } from '../../../../core/counters';
import { translations as text } from '../../../../i18n';
import { mixColours } from '../../../../world/kit/colours';
import { FieldGame } from '../FieldGame';
import { SKY_COLORS } from '../kit';
import { alreadyPlaced, sizeFits } from '../rules';

/** Little, middle and big: the sizes that the three rings want, round by round. */
const SIZES = [
  [0, 2, 1],
  [1, 0, 2],
  [2, 1, 0],
] as const;
const puffScale = (size: number) => 0.52 + 0.24 * size;
/** An empty ring lies around the place of its puff. */
const RING = { around: 1.75, lean: 0.15 };
const WHITE = 0xffffff;
/** The cloud takes the bow's colour, and the bow still shows on it. */
const paler = (colour: number) => mixColours(colour, WHITE, 0.3);
const IN_THE_SKY = [0, 5.8, -3.5] as const;

const UNSHAPE = text('islands.packs.sky.scenes.b9a9b9ed5f00');
const NEW_CLOUD = text('islands.packs.sky.scenes.6b929cacf93f');
const FIND_A_RING = text('islands.packs.sky.scenes.f9db1aad1571');
const SEND_IT_UP = text('islands.packs.sky.scenes.508386894140');
const GIVE_IT_A_BOW = text('islands.packs.sky.scenes.93f0c4cf0ecf');
const FIT_THE_PUFFS = text('islands.packs.sky.scenes.87c8a41c66ec');

export class CloudSculptures extends FieldGame {
  protected readonly buttonWords = { undo: UNSHAPE, replay: NEW_CLOUD };
  private filled = [false, false, false];
  private decorated = false;
  private displayed = false;

  constructor() {
    super('g-cloud-sculpt');
  }

  private get sizes(): readonly number[] {
    return SIZES[this.round % SIZES.length];
  }

  private get whole(): boolean {
    return !this.filled.includes(false);
  }

  protected takeBack(): void {
    this.filled = [false, false, false];
    this.decorated = false;
  }

  protected begin(): void {
    this.takeBack();
    this.displayed = false;
  }

  protected draw(): void {
    const shape = this.round % 3;
    if (!this.displayed) this.piece('example', 'cloud', { color: 0xd2def4, variant: shape });
    if (this.whole) this.drawSculpture(shape);
    else this.drawRings();
    for (const size of [0, 1, 2]) {
      if (alreadyPlaced(this.sizes, this.filled, size)) continue;
      const puff = { color: WHITE, scale: puffScale(size), carry: FIND_A_RING };
      this.piece(`puff-${size}`, 'cloud', { ...puff, spot: [0.2 + 0.3 * size, 0.77] });
    }
    this.pointOut();
  }

  private drawRings(): void {
    for (const [i, size] of this.sizes.entries()) {
      const full = this.filled[i];
      const slot = this.piece(`slot-${i}`, full ? 'cloud' : 'ring', {
        color: full ? WHITE : 0xb4c7df,
        scale: puffScale(size) * (full ? 1 : RING.around),
        takes: { puff: puff => this.fill(puff, i) },
        tap: () => this.hint(),
      });
      if (!full) slot.object.rotation.z = RING.lean;
    }
  }

  private drawSculpture(shape: number): void {
    const { decorated } = this;
    const bow = SKY_COLORS[this.round % SKY_COLORS.length];
    const decorate = () => this.decorate();
    this.piece('sculpture', 'cloud', {
      color: decorated ? paler(bow) : WHITE,
      variant: shape,
      takes: { decorate },
      tap: () => this.finish(),
    });
    if (decorated) {
      this.piece('sculpture-bow', 'bow', { color: bow });
      this.mount('sculpture-bow', 'sculpture', [0.36, 0.36, 0.45], 0.55);
    } else {
      this.piece('decorate', 'bow', { color: bow, carry: true, tap: decorate });
    }
    if (this.displayed) this.moveResult('sculpture', IN_THE_SKY, { ms: 1000 });
  }

  private pointOut(): void {
    const empty = this.filled.indexOf(false);
    if (this.displayed) this.guide('replay');
    else if (empty >= 0) this.guide(`puff-${this.sizes[empty]}`, `slot-${empty}`);
    else if (this.decorated) this.guide('sculpture');
    else this.guide('decorate', 'sculpture');
    this.say(this.decorated ? SEND_IT_UP : this.whole ? GIVE_IT_A_BOW : FIT_THE_PUFFS);
  }

  private fill(puff: number, ring: number): void {
    const { sizes, filled } = this;
    const used = filled[ring] || alreadyPlaced(sizes, filled, puff);
    if (used || !sizeFits(puff, sizes[ring])) return this.hint();
    filled[ring] = true;
    counters.progress();
    this.redraw();
    this.sparkle(`slot-${ring}`);
  }

  private decorate(): void {
    this.decorated = true;
    this.redraw();
  }

  private finish(): void {
    if (this.displayed) return;
    if (!this.decorated) return this.notYet();
    this.displayed = true;
    this.redraw();
    this.rewardRound();
  }

  override getState() {
    const { sizes, filled, decorated, displayed } = this;
    return this.snapshot({ sizes, filled, decorated, displayed });
  }
}
