// The sugar spinner: two sugars go into the machine as the friend wishes, the wheel spins them to floss, and a stick and
// a bow make a treat of it.

import { Vector3 } from 'three';
import { counters } from '../../../../core/counters';
import { translations as text } from '../../../../i18n';
import { mixColours } from '../../../../world/kit/colours';
import { SKY_COLORS } from '../kit';
import type { PieceOptions } from '../PieceScene';
import { remainingSupply, SPINS, sameMultiset, treatSpun, wantsMore } from '../rules';
import { SkyActivity } from '../SkyActivity';
import { isLandscape } from '../views';
import { WALK } from '../ways';

/** By number, as all sugars: their colours, and the forms of the sweets that they are in. */
const RECIPES = [
  [0, 1],
  [2, 3],
  [1, 4],
] as const;
const SUGARS = [0, 1, 2, 3, 4] as const;
const STOCK = 2;
const GOLD = 0xffd377;
const SUGAR_SIZE = { wide: 1.75, tall: 1.45, wished: 1.6 };
/** How the floss looks on its stick, and before. */
const FLOSS = { treat: 1, loose: 2 };
/** So high above its place that it shows in the bowl from the first turn on. */
const FLUFF_LIFT = 0.55;
const CRANK_SIZE = 1.45;
const STICK_SIZE = 1.5;
/** On a stand, so that it shows behind the sugars. */
const BOW = { size: 1.6, stand: 0.55 };
/** Where the guest waits for the treat, and where they meet; points of the models' origins. */
const WAITING = [-4.1, 2.28, -2.6] as const;
const GUEST_SIZE = 1.43;
const AT_THE_TABLE = { guest: [-1.6, 2.27, 5.1], treat: [1.6, 3.2, 5.1] } as const;

const EMPTY_BOWL = text('islands.packs.sky.scenes.6c1a507d39f9');
const NEW_TREAT = text('islands.packs.sky.scenes.3562e89adc39');
const TURN_TO_SPIN = text('islands.packs.sky.scenes.79e80f08e45b');
const POUR_IT = text('islands.packs.sky.scenes.9320d56f8f5a');
const DIP_THE_STICK = text('islands.packs.sky.scenes.b5f8765d9b4c');
const LOOK_AT_PICTURE = text('islands.packs.sky.scenes.e0c22adbec0b');
const POUR_FIRST = text('islands.packs.sky.scenes.c035d8dcad71');
const SHARE_IT = text('islands.packs.sky.scenes.d9215e7ebf3f');
const ADD_A_BOW = text('islands.packs.sky.scenes.5d7df87b2b97');
const WRAP_IT = text('islands.packs.sky.scenes.8c6370422ab5');
const MATCH_AND_TURN = text('islands.packs.sky.scenes.4cbd6e0512b6');

/** Spun sugar is paler than the sweets that it is made of. */
const spun = (sugar: number) => mixColours(SKY_COLORS[sugar], 0xffffff, 0.3);

const look = (sugar: number) => ({ color: SKY_COLORS[sugar], variant: sugar + 1 });

export class SugarSpinner extends SkyActivity {
  protected readonly buttonWords = { undo: EMPTY_BOWL, replay: NEW_TREAT };
  private colors: number[] = [];
  private turns = 0;
  /** The floss is on the stick: a treat. */
  private wrapped = false;
  private decorated = false;
  private served = false;

  constructor() {
    super('g-cotton-spinner');
  }

  override create(): void {
    super.create();
    // The floss turns under the finger, as the wheel does.
    this.stage.animate(() =>
      this.node('fluff')?.body.rotation.set(0, -(this.wheelAngles.get('crank') ?? 0), 0),
    );
  }

  private get recipe(): readonly number[] {
    return RECIPES[this.round % RECIPES.length];
  }

  protected undo(): void {
    this.colors = [];
    this.turns = 0;
    this.wrapped = this.decorated = false;
  }

  protected begin(): void {
    this.undo();
    this.served = false;
  }

  protected draw(): void {
    const { recipe, wrapped, served } = this;
    for (const [i, sugar] of recipe.entries())
      this.piece(`recipe-${i}`, 'seed', { ...look(sugar), size: SUGAR_SIZE.wished });
    this.drawMachine();
    if (!wrapped) this.piece('stick', 'stick', { size: STICK_SIZE, carry: DIP_THE_STICK });
    if (!served) this.drawSugars();
    if (wrapped) this.drawTreat();
    this.drawGuest();
    this.pointOut();
  }

  private drawMachine(): void {
    const { colors, turns, wrapped } = this;
    const wrap = () => this.wrap();
    const bowl = SKY_COLORS[colors[0] ?? 0];
    const takes = { sugar: (sugar: number) => this.pour(sugar), stick: wrap };
    this.piece('spinner', 'spinner', { color: bowl, scale: 1.5, takes }).object.rotation.y = 0.1;
    if (turns === 0) {
      for (const [i, sugar] of colors.entries()) {
        this.piece(`loaded-sugar-${i}`, 'seed', look(sugar));
        this.mount(`loaded-sugar-${i}`, 'spinner', [(i - 0.5) * 0.55, 0.14, 0.25], 0.5);
      }
    } else if (!wrapped) {
      const floss = { color: colors.map(spun), variant: FLOSS.loose };
      const scale = 0.25 + 0.18 * turns;
      const fluff = this.piece('fluff', 'sugar', { ...floss, scale, takes: { stick: wrap } });
      fluff.object.position.y += FLUFF_LIFT;
      fluff.object.rotation.y = 0.7 * turns;
    }
    const spin = { spin: 'each', words: TURN_TO_SPIN, tap: () => this.spin() } as const;
    this.piece('crank', 'wheel', { color: 0xd5b1dc, size: CRANK_SIZE, ...spin });
  }

  private drawSugars(): void {
    const size = isLandscape(this.W, this.H) ? SUGAR_SIZE.wide : SUGAR_SIZE.tall;
    for (const sugar of SUGARS) {
      const left = remainingSupply(STOCK, this.colors, sugar);
      const options: PieceOptions = { spot: [0.1 + 0.2 * sugar, 0.82], ...look(sugar), size, carry: POUR_IT };
      this.supply(`sugar-${sugar}`, 'seed', left, options);
    }
  }

  private drawTreat(): void {
    const { colors, decorated, served } = this;
    const floss = { color: colors.map(spun), variant: FLOSS.treat, scale: 1.1 };
    this.piece('treat', 'sugar', {
      ...floss,
      takes: { bow: () => this.decorate() },
      tap: () => this.serve(),
    });
    if (decorated) {
      this.piece('ribbon', 'bow', { color: GOLD });
      this.mount('ribbon', 'treat', [0, -0.52, 0.4], 0.7);
    } else this.drawBow();
    if (served) this.moveResult('treat', AT_THE_TABLE.treat, { ms: 700 });
  }

  private drawBow(): void {
    const bow = { color: GOLD, size: BOW.size, carry: true, tap: () => this.decorate() } as const;
    this.piece('bow', 'bow', bow).object.position.y += BOW.stand;
  }

  /** Somebody waits for every treat, and comes to the table when it is shared. */
  private drawGuest(): void {
    const guest = { color: SKY_COLORS[2], size: GUEST_SIZE };
    if (!this.served) {
      const greet = () => this.note(660, 0.15);
      this.piece('customer', 'animal', { ...guest, at: WAITING, tap: greet }).object.rotation.y = 0.35;
      return;
    }
    this.piece('guest', 'animal', { ...guest, at: AT_THE_TABLE.guest });
    this.moveResult('guest', AT_THE_TABLE.guest, {
      ms: 700,
      from: new Vector3(...WAITING),
      way: WALK,
      done: () => this.touch('guest'),
    });
  }

  private pointOut(): void {
    const { recipe, colors, turns, wrapped, decorated } = this;
    const wanted = recipe.find(sugar => wantsMore(colors, recipe, sugar));
    const isSpun = treatSpun(colors, recipe, turns);
    if (this.served) this.guide('replay');
    else if (wanted !== undefined) this.guide(`sugar-${wanted}`, 'spinner');
    else if (!isSpun) this.guide('crank');
    else if (!wrapped) this.guide('stick', 'spinner');
    else if (!decorated) this.guide('bow', 'treat');
    else this.guide('treat');
    this.say(decorated ? SHARE_IT : wrapped ? ADD_A_BOW : isSpun ? WRAP_IT : MATCH_AND_TURN);
  }

  private pour(sugar: number): void {
    const { colors, recipe } = this;
    const full = this.wrapped || colors.length === recipe.length;
    if (full || remainingSupply(STOCK, colors, sugar) === 0) return this.notYet();
    if (!wantsMore(colors, recipe, sugar)) return this.hint(LOOK_AT_PICTURE);
    colors.push(sugar);
    counters.progress();
    this.redraw();
    this.sparkle('spinner');
  }

  private spin(): void {
    if (this.served) return;
    if (!sameMultiset(this.colors, this.recipe)) return this.notYet(POUR_FIRST);
    if (this.turns < SPINS) {
      this.turns++;
      counters.progress();
    }
    this.redraw();
    this.sparkle('crank');
  }

  private wrap(): void {
    if (this.served) return;
    if (!treatSpun(this.colors, this.recipe, this.turns)) return this.notYet();
    this.wrapped = true;
    this.redraw();
  }

  private decorate(): void {
    if (this.served) return;
    this.decorated = true;
    this.redraw();
  }

  private serve(): void {
    if (this.served) return;
    if (!this.decorated) return this.notYet();
    this.served = true;
    this.redraw();
    this.rewardRound();
  }

  override getState() {
    const { colors, recipe, turns, wrapped, decorated, served } = this;
    return this.state({ colors, recipe, turns, wrapped, decorated, served });
  }
}
