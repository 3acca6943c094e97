// The sugar spinner, as the child sees it: the machine and its wheel, the sugars, the treat that comes of them, and the
// friend who waits for it.

import { translations as text } from '../../../../../i18n';
import type { Move } from '../../../../rounds/rules';
import { bonbonLook, SKY_COLORS } from '../../kit';
import { SkyActivity } from '../../SkyActivity';
import { shrinksAway, WALK } from '../../ways';
import { AT_THE_TABLE, flossSpot, inTheBowl, place, RIBBON, SPOTS, sugarSpot, wishSpot } from './place';
import { type SpinnerRole, type SpinnerState, STOCK, SUGARS, spinnerRules, treatSpun } from './rules';

const COLOURS = { crank: 0xd5b1dc, bow: 0xffd377, guest: SKY_COLORS[2] };
/** The variants of the sugar model: floss on its stick, and loose floss in the machine. */
const FLOSS = { treat: 1, loose: 2 };
const SHARING_MS = 700;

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

/** Spun sugar is striped in the colours of the sweets that it is made of. */
const stripes = (sugars: readonly number[]) => sugars.map(sugar => SKY_COLORS[sugar]);

export class SugarSpinner extends SkyActivity<SpinnerState, SpinnerRole> {
  protected readonly buttonWords = { undo: EMPTY_BOWL, replay: NEW_TREAT };

  constructor() {
    super('g-cotton-spinner', spinnerRules, place);
  }

  override create(): void {
    super.create();
    // The floss turns with the wheel.
    this.stage.animate(() =>
      this.node('fluff')?.body.rotation.set(0, -(this.wheelAngles.get('crank') ?? 0), 0),
    );
  }

  protected draw(): void {
    const { roundState, pieces } = this;
    const { recipe, wrapped, served } = roundState;
    for (const [i, sugar] of recipe.entries())
      pieces.piece(`recipe-${i}`, 'seed', { ...bonbonLook(sugar), ...wishSpot(i), sign: true });
    this.drawMachine();
    if (!wrapped) pieces.piece('stick', 'stick', { ...SPOTS.stick, role: 'stick', carry: DIP_THE_STICK });
    else if (!served) pieces.piece('stick', 'stick', SPOTS.dippedStick);
    for (const sugar of SUGARS) this.drawSugar(sugar);
    if (wrapped) this.drawTreat();
    this.drawGuest();
  }

  private drawSugar(sugar: number): void {
    const { roundState, screen, pieces } = this;
    const left = STOCK.left(roundState.colors, sugar);
    const sweet = { ...bonbonLook(sugar), ...sugarSpot(sugar, screen) };
    const waiting = { ...sweet, role: 'sugar', number: sugar, carry: POUR_IT } as const;
    if (!roundState.served) return pieces.supply(`sugar-${sugar}`, 'seed', left, waiting);
    // The sweets that are left make room for the friend at the table.
    for (const name of left) pieces.piece(name, 'seed', { ...sweet, ...shrinksAway(sweet.size) });
  }

  private drawMachine(): void {
    const { roundState, pieces } = this;
    const { colors, turns, wrapped } = roundState;
    const bowl = { color: SKY_COLORS[colors[0] ?? 0], role: 'spinner' } as const;
    pieces.piece('spinner', 'spinner', { ...bowl, ...SPOTS.spinner }).object.rotation.y = 0.1;
    if (turns === 0) {
      for (const [i, sugar] of colors.entries()) {
        pieces.piece(`loaded-sugar-${i}`, 'seed', { ...bonbonLook(sugar), identity: STOCK.used(colors, i) });
        pieces.mount(`loaded-sugar-${i}`, 'spinner', ...inTheBowl(i));
      }
    } else if (!wrapped) {
      const floss = { color: stripes(colors), variant: FLOSS.loose, role: 'spinner' } as const;
      const { object } = pieces.piece('fluff', 'sugar', { ...floss, ...flossSpot(turns) });
      object.rotation.y = 0.7 * turns;
    }
    const wheel = {
      role: 'crank',
      tap: true,
      spin: 'each',
      also: ['spinner', 'fluff'],
      words: TURN_TO_SPIN,
    } as const;
    pieces.piece('crank', 'wheel', { ...SPOTS.crank, color: COLOURS.crank, ...wheel });
  }

  private drawTreat(): void {
    const { roundState, pieces } = this;
    const { colors, decorated, served } = roundState;
    const floss = { color: stripes(colors), variant: FLOSS.treat };
    const treat = { ...floss, role: 'treat', tap: true, identity: 'fluff' } as const;
    pieces.piece('treat', 'sugar', { ...SPOTS.treat, ...treat });
    if (decorated) {
      pieces.piece('ribbon', 'bow', { color: COLOURS.bow, identity: 'bow' });
      pieces.mount('ribbon', 'treat', ...RIBBON);
    } else
      pieces.piece('bow', 'bow', { ...SPOTS.bow, color: COLOURS.bow, role: 'bow', carry: true, tap: true });
    if (served) pieces.moveResult('treat', AT_THE_TABLE.treat, { ms: SHARING_MS });
  }

  /** A friend waits for the treat, and comes to the table when it is shared. */
  private drawGuest(): void {
    const { pieces } = this;
    const { size, at } = SPOTS.waitingGuest;
    const guest = { color: COLOURS.guest, size };
    if (!this.roundState.served) {
      const greeting = { tap: () => this.note(660, 0.15), toy: true } as const;
      pieces.piece('customer', 'animal', { ...guest, at, ...greeting }).object.rotation.y = 0.35;
      return;
    }
    pieces.piece('guest', 'animal', { ...guest, identity: 'customer' });
    pieces.moveResult('guest', AT_THE_TABLE.guest, {
      ms: SHARING_MS,
      way: WALK,
      done: () => pieces.touch('guest'),
    });
  }

  protected story() {
    const { decorated, wrapped } = this.roundState;
    if (decorated) return SHARE_IT;
    if (wrapped) return ADD_A_BOW;
    return treatSpun(this.roundState) ? WRAP_IT : MATCH_AND_TURN;
  }

  protected override right({ bring, to }: Move<SpinnerRole>): void {
    if (bring === 'sugar' || to === 'crank') this.progress(to);
  }

  protected override wrong(): void {
    this.hint(LOOK_AT_PICTURE);
  }

  protected override early({ bring, to }: Move<SpinnerRole>): void {
    if (this.roundState.served) return;
    if (bring || to !== 'crank') this.notYet();
    // No more sugar is left to spin, but the wheel stays a toy.
    else if (this.roundState.turns > 0) this.sparkle('crank');
    else this.notYet(POUR_FIRST);
  }
}
