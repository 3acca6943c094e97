// The weather kitchen: two weathers go into the cloud bowl as the picture shows, are mixed, and rain, shine or blow on
// the garden of the little house.

import type { Object3D } from 'three';
import { counters } from '../../../../core/counters';
import { settings } from '../../../../core/settings';
import { translations as text } from '../../../../i18n';
import type { FieldOptions } from '../FieldGame';
import { FieldGame } from '../FieldGame';
import { SKY_COLORS } from '../kit';
import { remainingSupply, sameMultiset, wantsMore } from '../rules';
import { isCompactLandscape } from '../views';

/** By number; a weather's model and colour follow its number, too. */
const WEATHER_KINDS = ['sun', 'rain', 'wind'] as const;
const WIND = 2;
const RECIPES = [
  [0, 1],
  [1, 2],
  [0, 2],
] as const;
const STOCK = 2;
/** Large enough to be told apart on a phone. */
const INGREDIENT = { usual: 0.95, compact: 1.35 };
const OUT_OF_THE_BOWL = 0.55;
/** Above the house. */
const DELIVERED = [3.4, 5, -5.5] as const;

const UNDO = text('islands.packs.sky.scenes.675036bd3758');
const NEW_SKY = text('islands.packs.sky.scenes.fb1ce5c57b94');
const TURN_TO_MIX = text('islands.packs.sky.scenes.cbe199247c50');
const PUT_IT_IN = text('islands.packs.sky.scenes.0ab9bb9a2fde');
const SEND_IT = text('islands.packs.sky.scenes.e786ad9497eb');
const LOOK_AT_PICTURES = text('islands.packs.sky.scenes.3fb02bc79a62');
const LOOK_AT_SHAPES = text('islands.packs.sky.scenes.33abc3e7a119');
const READY = text('islands.packs.sky.scenes.420974d187a8');
const COPY_AND_MIX = text('islands.packs.sky.scenes.18e34dcdbe4b');

export class WeatherKitchen extends FieldGame {
  protected readonly buttonWords = { undo: UNDO, replay: NEW_SKY };
  private ingredients: number[] = [];
  private mixed = false;
  private delivered = false;
  /** The cloud has reached the house, and the garden shows it. */
  private weatherApplied = false;

  constructor() {
    super('g-cloud-weather');
  }

  override create(): void {
    super.create();
    this.stage.animate(time => {
      const turns = this.weatherApplied && this.recipe.includes(WIND) && !settings.reducedMotion;
      if (turns) this.pinwheel?.rotation.set(0, 0, 2 * time);
    });
  }

  private get recipe(): readonly number[] {
    return RECIPES[this.round % RECIPES.length];
  }

  private get pinwheel(): Object3D | undefined {
    return this.node('garden')?.object.getObjectByName('garden-pinwheel');
  }

  protected takeBack(): void {
    this.ingredients.pop();
    this.mixed = false;
  }

  protected begin(): void {
    this.ingredients = [];
    this.mixed = this.delivered = this.weatherApplied = false;
  }

  protected draw(): void {
    const { recipe, ingredients, mixed, W, H } = this;
    const look = (kind: number) => ({ color: SKY_COLORS[kind], variant: kind === WIND ? 1 : 0 });
    for (const [i, kind] of recipe.entries()) this.piece(`recipe-${i}`, WEATHER_KINDS[kind], look(kind));
    const deliver = () => this.deliver();
    const house = { color: 0xbac4ea, tap: deliver, takes: { weather: deliver } };
    this.piece('roof', 'house', house);
    const takes = { ingredient: (kind: number) => this.pour(kind) };
    this.piece('bowl', 'bowl', { takes });
    for (const [i, kind] of mixed ? [] : ingredients.entries())
      this.piece(`added-${i}`, WEATHER_KINDS[kind], {
        ...look(kind),
      }).object.position.y += OUT_OF_THE_BOWL;
    const mix = { color: 0xb2a5e3, spin: 'once', words: TURN_TO_MIX, tap: () => this.mix() } as const;
    this.piece('mix', 'wheel', mix);
    for (const [kind, weather] of WEATHER_KINDS.entries()) {
      const left = remainingSupply(STOCK, ingredients, kind);
      const size = isCompactLandscape(W, H) ? INGREDIENT.compact : INGREDIENT.usual;
      const options: FieldOptions = { spot: [0.2 + 0.3 * kind, 0.81], ...look(kind), size, carry: PUT_IT_IN };
      this.supply(`ingredient-${kind}`, weather, left, options);
    }
    if (mixed) {
      const color = recipe.map(kind => SKY_COLORS[kind]);
      this.piece('weather', 'cloud', { color, carry: SEND_IT });
      if (this.delivered) this.moveResult('weather', DELIVERED, { ms: 700, done: () => this.applyWeather() });
    }
    const weathers = recipe.reduce((bits, kind) => bits | (1 << kind), 0);
    this.piece('garden', 'garden', { variant: this.weatherApplied ? weathers : 0 });
    this.pointOut();
  }

  private pointOut(): void {
    const { recipe, ingredients } = this;
    if (this.delivered) this.guide('replay');
    else if (this.mixed) this.guide('weather', 'roof');
    else if (ingredients.length === recipe.length) this.guide('mix');
    else this.guide(`ingredient-${recipe.find(kind => !ingredients.includes(kind))}`, 'bowl');
    this.say(this.mixed ? READY : COPY_AND_MIX);
  }

  private pour(kind: number): void {
    const { recipe, ingredients } = this;
    const full = this.mixed || ingredients.length === recipe.length;
    if (full || remainingSupply(STOCK, ingredients, kind) === 0) return this.notYet();
    if (!wantsMore(ingredients, recipe, kind)) return this.hint(LOOK_AT_PICTURES);
    ingredients.push(kind);
    counters.progress();
    this.redraw();
    this.sparkle('bowl');
  }

  private mix(): void {
    if (this.delivered) return;
    if (!sameMultiset(this.ingredients, this.recipe)) return this.notYet(LOOK_AT_SHAPES);
    if (!this.mixed) counters.progress();
    this.mixed = true;
    this.redraw();
    this.sparkle('mix');
  }

  private deliver(): void {
    if (this.delivered) return;
    if (!this.mixed) return this.notYet();
    this.delivered = true;
    this.redraw();
  }

  protected override get arriving(): boolean {
    return this.delivered && !this.weatherApplied;
  }

  /** The cloud has arrived. Every redraw sends it there again. */
  private applyWeather(): void {
    if (this.weatherApplied) return;
    this.weatherApplied = true;
    this.redraw();
    this.rewardRound();
  }

  override getState() {
    const { ingredients, recipe, mixed, delivered, weatherApplied } = this;
    return this.snapshot({ ingredients, recipe, mixed, delivered, weatherApplied });
  }
}
