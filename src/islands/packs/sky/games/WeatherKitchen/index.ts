// The weather kitchen, as the child sees it: the two pictures, the weathers and the bowl that they go into, the wheel
// that mixes them, and the house that the cloud is sent to.

import { settings } from '../../../../../core/settings';
import { translations as text } from '../../../../../i18n';
import type { Move } from '../../../../rounds/rules';
import { SKY_COLORS } from '../../kit';
import { SkyActivity } from '../../SkyActivity';
import { ingredientSpot, OVER_THE_HOUSE, pictureSpot, place, pouredSpot, SPOTS, twinBeside } from './place';
import { STOCK, WEATHERS, type WeatherRole, type WeatherState, WIND, weatherRules } from './rules';

const WEATHER_KINDS = ['sun', 'rain', 'wind'] as const;
const COLOURS = { house: 0xbac4ea, wheel: 0xb2a5e3 };
const FLIGHT_MS = 700;
/** How fast the garden's pinwheel turns, in radians a second. */
const BREEZE = 2;

const UNDO = text('islands.packs.sky.scenes.675036bd3758');
const NEW_SKY = text('islands.packs.sky.scenes.fb1ce5c57b94');
const TURN_TO_MIX = text('islands.packs.sky.scenes.cbe199247c50');
const PUT_IT_IN = text('islands.packs.sky.scenes.0ab9bb9a2fde');
const SEND_IT = text('islands.packs.sky.scenes.e786ad9497eb');
const LOOK_AT_PICTURES = text('islands.packs.sky.scenes.3fb02bc79a62');
const LOOK_AT_SHAPES = text('islands.packs.sky.scenes.33abc3e7a119');
const READY = text('islands.packs.sky.scenes.420974d187a8');
const COPY_AND_MIX = text('islands.packs.sky.scenes.18e34dcdbe4b');

const look = (weather: number) => ({ color: SKY_COLORS[weather], variant: weather === WIND ? 1 : 0 });

export class WeatherKitchen extends SkyActivity<WeatherState, WeatherRole> {
  protected readonly buttonWords = { undo: UNDO, replay: NEW_SKY };

  constructor() {
    super('g-cloud-weather', weatherRules, place);
  }

  override create(): void {
    super.create();
    this.stage.animate(time => {
      const { weatherApplied, recipe } = this.roundState;
      if (!weatherApplied || !recipe.includes(WIND) || settings.reducedMotion) return;
      this.node('garden')
        ?.object.getObjectByName('garden-pinwheel')
        ?.rotation.set(0, 0, BREEZE * time);
    });
  }

  protected draw(): void {
    const { roundState, pieces } = this;
    const { recipe, mixed, weatherApplied } = roundState;
    const house = { role: 'house', tap: true, seat: OVER_THE_HOUSE } as const;
    pieces.piece('roof', 'house', { ...SPOTS.house, color: COLOURS.house, ...house });
    this.drawBowl();
    this.drawCounter();
    if (mixed) this.drawWeather();
    // The garden's variant has a bit for each weather that has come.
    const weathers = recipe.reduce((bits, weather) => bits | (1 << weather), 0);
    pieces.piece('garden', 'garden', { ...SPOTS.garden, variant: weatherApplied ? weathers : 0 });
  }

  /** The bowl, the two pictures over it, and the wheel that mixes. */
  private drawBowl(): void {
    const { roundState, pieces } = this;
    const { recipe, ingredients, mixed } = roundState;
    for (const [i, weather] of recipe.entries())
      pieces.piece(`recipe-${i}`, WEATHER_KINDS[weather], {
        ...pictureSpot(i, weather),
        ...look(weather),
        sign: true,
      });
    pieces.piece('bowl', 'bowl', { ...SPOTS.bowl, role: 'bowl' });
    for (const [i, weather] of mixed ? [] : ingredients.entries())
      pieces.piece(`added-${i}`, WEATHER_KINDS[weather], {
        ...pouredSpot(i),
        ...look(weather),
        identity: STOCK.used(ingredients, i),
      });
    const wheel = { role: 'wheel', tap: true, spin: 'once', also: ['bowl'], words: TURN_TO_MIX } as const;
    pieces.piece('mix', 'wheel', { ...SPOTS.wheel, color: COLOURS.wheel, ...wheel });
  }

  private drawCounter(): void {
    for (const weather of WEATHERS) {
      const left = STOCK.left(this.roundState.ingredients, weather);
      const ingredient = { role: 'ingredient', number: weather, carry: PUT_IT_IN } as const;
      const seen = {
        ...ingredientSpot(weather, this.screen),
        ...look(weather),
        beside: twinBeside(weather, this.screen),
        stockSize: 0.8,
      };
      this.pieces.supply(`ingredient-${weather}`, WEATHER_KINDS[weather], left, { ...seen, ...ingredient });
    }
  }

  private drawWeather(): void {
    const { roundState, pieces } = this;
    const color = roundState.recipe.map(weather => SKY_COLORS[weather]);
    pieces.piece('weather', 'cloud', { ...SPOTS.weather, color, role: 'weather', carry: SEND_IT });
    if (roundState.delivered)
      pieces.moveResult('weather', OVER_THE_HOUSE, { ms: FLIGHT_MS, done: () => this.arrive() });
  }

  protected story() {
    return this.roundState.mixed ? READY : COPY_AND_MIX;
  }

  protected override right({ to }: Move<WeatherRole>): void {
    if (to === 'bowl') this.progress('bowl');
    else if (to === 'wheel') this.progress('mix');
  }

  protected override wrong(): void {
    this.hint(LOOK_AT_PICTURES);
  }

  protected override early({ bring, to }: Move<WeatherRole>): void {
    const { mixed, delivered } = this.roundState;
    if (delivered) return;
    // All is mixed, but the wheel stays a toy.
    if (to === 'wheel' && !bring) mixed ? this.sparkle('mix') : this.notYet(LOOK_AT_SHAPES);
    else this.notYet();
  }
}
