// The rules of the weather kitchen: two weathers go into the cloud bowl as the pictures show, are mixed, and the cloud
// is sent to the garden of the little house.

import { inWords, mistaken, nextRound, type RoundRules, type RoundState } from '../../../../rounds/rules';
import { stockOf, wantsMore } from '../../supplies';

/** Sun, rain and wind. */
export const WEATHERS = [0, 1, 2] as const;
export const WIND = 2;
export const STOCK = stockOf('weather', 2);
/** The two weathers that the pictures show, round by round. */
const RECIPES = [
  [0, 1],
  [1, 2],
  [0, 2],
] as const;

export interface WeatherState extends RoundState {
  recipe: readonly number[];
  /** The weathers in the bowl, in the order in which they came. */
  ingredients: readonly number[];
  mixed: boolean;
  delivered: boolean;
  /** The cloud has reached the house, and the garden shows it. */
  weatherApplied: boolean;
}

export type WeatherRole = 'ingredient' | 'bowl' | 'wheel' | 'weather' | 'house';

/** Counting is enough, since the bowl only takes what is in the recipe. */
const isFull = ({ ingredients, recipe }: WeatherState): boolean => ingredients.length === recipe.length;

export const weatherRules: RoundRules<WeatherState, WeatherRole> = {
  goal: 3,

  begin(last) {
    const next = nextRound(last);
    const recipe = RECIPES[next.round % RECIPES.length];
    return { ...next, recipe, ingredients: [], mixed: false, delivered: false, weatherApplied: false };
  },

  step(state, move) {
    const { mixed, delivered } = state;
    if (delivered) return state;
    switch (inWords(move)) {
      case 'ingredient to bowl':
        return acceptPiece(state, move.number);
      case 'wheel':
        return isFull(state) && !mixed ? { ...state, mixed: true } : state;
      case 'house':
      case 'weather to house':
        return mixed ? { ...state, delivered: true } : state;
      default:
        return state;
    }
  },

  arrive: state => (state.delivered && !state.weatherApplied ? { ...state, weatherApplied: true } : state),

  undo(state) {
    const { ingredients } = state;
    return ingredients.length > 0 ? { ...state, ingredients: ingredients.slice(0, -1), mixed: false } : state;
  },

  next(state) {
    const { recipe, ingredients, mixed, delivered } = state;
    if (delivered) return undefined;
    if (mixed) return { bring: 'weather', to: 'house' };
    const missing = recipe.find(weather => !ingredients.includes(weather));
    return missing === undefined ? { to: 'wheel' } : { bring: 'ingredient', number: missing, to: 'bowl' };
  },

  finished: ({ weatherApplied }) => weatherApplied,
};

function acceptPiece(state: WeatherState, weather = 0): WeatherState {
  const { ingredients, recipe } = state;
  if (isFull(state) || STOCK.left(ingredients, weather).length === 0) return state;
  return wantsMore(ingredients, recipe, weather)
    ? { ...state, ingredients: [...ingredients, weather] }
    : mistaken(state);
}
