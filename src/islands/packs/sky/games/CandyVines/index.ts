// The candy vine, as the child sees it: the seeds and the pot, the vine with its tip, the hoops and their flowers, the
// can and the basket, and a gardener who looks on.

import { counters } from '../../../../../core/counters';
import { translations as text } from '../../../../../i18n';
import type { Move } from '../../../../rounds/rules';
import { SKY_COLORS } from '../../kit';
import type { SkyNode } from '../../Pieces';
import { SkyActivity } from '../../SkyActivity';
import { ToolTrip } from '../../ToolTrip';
import {
  canSpot,
  flowerSpot,
  HOOPS,
  hoopSpot,
  inTheBasket,
  leafSpot,
  OVER_THE_POT,
  place,
  SPOTS,
  seedSpot,
  tipSpot,
} from './place';
import { isWoven, passedHoops, type VineRole, type VineState, vineRipe, vineRules } from './rules';
import { Vine, vineStemPath } from './Vine';

const COLOURS = { passed: 0x8ccda1, next: 0xffd377, later: 0xd7b5d7, stem: 0x79b782, drops: 0x6fb9d6 };
/** The leaf model as the vine's tip, and the star model as a flower. */
const VARIANTS = { tip: 1, flower: 1 };
/** How long the can is away to pour, how far it leans, and after how many ms the drops fall. */
const POUR = { ms: 1100, lean: 0.6, after: 420 };

/** The parts of the vine, which may be watered in place of its pot. */
const VINE = ['tip', 'growing-stem', ...HOOPS.map((_, i) => `leaf-${i}`)];

const UNTWINE = text('islands.packs.sky.scenes.de26bf6c3388');
const NEW_VINE = text('islands.packs.sky.scenes.4660fd445192');
const PLANT_IT = text('islands.packs.sky.scenes.b76726673651');
const GUIDE_THE_TIP = text('islands.packs.sky.scenes.e3976b825b53');
const WATER_IT = text('islands.packs.sky.scenes.ca375f7eedab');
const INTO_THE_BASKET = text('islands.packs.sky.scenes.e8cc2b91b801');
const CHOOSE_A_SEED = text('islands.packs.sky.scenes.82e39aba19f1');
const THROUGH_THE_HOOP = text('islands.packs.sky.scenes.530f908299d8');
const TWO_DRINKS = text('islands.packs.sky.scenes.5371c0f4eb49');
const PICK_THREE = text('islands.packs.sky.scenes.2dd809ce2ee9');

export class CandyVines extends SkyActivity<VineState, VineRole> {
  protected readonly buttonWords = { undo: UNTWINE, replay: NEW_VINE };
  protected override readonly worksInPassing = ['tip'];
  private readonly vine = new Vine();
  private readonly pouring = new ToolTrip(POUR.ms, POUR.lean);

  constructor() {
    super('g-cotton-vines', vineRules, place);
  }

  override create(): void {
    super.create();
    this.stage.animate(() => {
      this.pouring.pose(this.node('water')!, this.now);
      this.vine.grow(this.now);
    });
  }

  protected override pressPiece(piece: SkyNode): void {
    if (piece.name === 'water') this.pouring.take(piece);
    super.pressPiece(piece);
  }

  protected draw(): void {
    const { roundState, screen, pieces } = this;
    const { planted, seed: sown } = roundState;
    pieces.piece('pot', 'pot', { ...SPOTS.pot, role: 'pot', also: VINE, seat: OVER_THE_POT });
    this.drawHoops();
    for (const seed of [0, 1, 2]) {
      const color = SKY_COLORS[seed];
      const waiting = { ...seedSpot(seed, screen), role: 'seed', number: seed, carry: PLANT_IT } as const;
      pieces.piece(`seed-${seed}`, 'seed', { color, ...(planted && seed === sown ? SPOTS.sown : waiting) });
    }
    if (planted) this.drawVine();
    else this.vine.clear();
    pieces.piece('water', 'water', { ...canSpot(screen), role: 'water', carry: WATER_IT });
    pieces.piece('basket', 'basket', { ...SPOTS.basket, role: 'basket' });
    this.drawFlowers();
    const greeting = { tap: () => this.note(660, 0.15), toy: true } as const;
    pieces.piece('gardener', 'animal', {
      ...SPOTS.gardener,
      color: SKY_COLORS[3],
      variant: 2,
      ...greeting,
    });
  }

  private drawHoops(): void {
    const { path, hoops, planted } = this.roundState;
    for (const i of HOOPS.keys()) {
      const when = path.indexOf(i) - hoops;
      const color = COLOURS[when < 0 ? 'passed' : when === 0 && planted ? 'next' : 'later'];
      const ahead = when >= 0 && ({ role: 'hoop', number: i, tap: true } as const);
      this.pieces.piece(`hoop-${i}`, 'ring', { ...hoopSpot(i), color, floats: true, ...ahead });
    }
  }

  private drawVine(): void {
    const { roundState, pieces, stage } = this;
    const passed = passedHoops(roundState);
    const grows = !isWoven(roundState) && ({ role: 'tip', carry: GUIDE_THE_TIP } as const);
    const tip = { color: SKY_COLORS[roundState.seed], variant: VARIANTS.tip, floats: true };
    pieces.piece('tip', 'leaf', { ...tipSpot(passed.at(-1)), ...tip, ...grows });
    for (const [i, hoop] of passed.entries()) pieces.piece(`leaf-${i}`, 'leaf', leafSpot(hoop));
    pieces.link('growing-stem', vineStemPath(passed), COLOURS.stem, (stem, curve) =>
      this.vine.dress(stage, stem, curve, roundState.water, this.now),
    );
  }

  private drawFlowers(): void {
    const { roundState, pieces } = this;
    for (const [i, picked] of roundState.picked.entries()) {
      const flower = {
        color: SKY_COLORS[(roundState.seed + i) % SKY_COLORS.length],
        variant: VARIANTS.flower,
      };
      if (picked) {
        pieces.piece(`picked-${i}`, 'star', { ...flower, identity: `fruit-${i}` });
        pieces.mount(`picked-${i}`, 'basket', ...inTheBasket(i));
      } else if (vineRipe(roundState)) {
        const ripe = { floats: true, role: 'flower', number: i, carry: INTO_THE_BASKET } as const;
        pieces.piece(`fruit-${i}`, 'star', { ...flowerSpot(i), ...flower, ...ripe });
      }
    }
  }

  protected story() {
    const { roundState } = this;
    if (!roundState.planted) return CHOOSE_A_SEED;
    if (!isWoven(roundState)) return THROUGH_THE_HOOP;
    return vineRipe(roundState) ? PICK_THREE : TWO_DRINKS;
  }

  protected override right({ bring, to, at }: Move<VineRole>): void {
    if (bring === 'seed') return;
    if (bring === 'water') {
      counters.progress();
      this.pour();
      // The flowers open when the drops fall.
      const flowers = HOOPS.flatMap((_, i) => this.node(`fruit-${i}`) ?? []);
      for (const flower of flowers) flower.cameAt = this.now + POUR.after;
    } else this.progress(to === 'hoop' ? `hoop-${at}` : to);
    if (vineRules.finished(this.roundState)) this.pieces.touch('gardener');
  }

  protected override early({ bring, to }: Move<VineRole>): void {
    // The vine needs no more water, but the can stays a toy.
    if (bring === 'water' && to === 'pot' && vineRipe(this.roundState)) this.pour();
    else this.notYet();
  }

  private pour(): void {
    this.sparkle('pot');
    this.pouring.go(OVER_THE_POT, this.now);
    this.later(POUR.after, () => this.popAt(this.node('pot')!.anchor, COLOURS.drops, 8));
  }
}
