// What differs from round to round. Every table has one row for even rounds and one for odd ones.

/** 0 is a red apple's basket, 1 a pear's; 2 is no basket: the fruit is not ripe. */
const BASKETS = [
  [0, 1, 0, 1, 2, 2],
  [1, 0, 1, 0, 2, 2],
] as const;
const THIRST = [
  [2, 0, 1],
  [1, 2, 0],
] as const;
const POLLEN = [
  [0, 1, 0, 1],
  [1, 0, 1, 0],
] as const;
const BOTTLE_MARKS = [
  [0.9, 0.9],
  [0.6, 0.9],
] as const;
const CART_LOADS = [
  [0, 1, 0],
  [1, 0, 1],
] as const;
const TURNS = [
  [0, 1],
  [1, 0],
] as const;
const SEEDS = 3;

/** The basket of each of the six fruits on the tree, which also tells what kind of fruit it is. */
export const harvestBaskets = (round: number): readonly number[] => BASKETS[round % 2];

/** The channel of the tree that is thirsty at each step. */
export const streamOrder = (round: number): readonly number[] => THIRST[round % 2];

/** The colour of each open flower. */
export const pollenPairs = (round: number): readonly number[] => POLLEN[round % 2];

/** How full each bottle shall be. */
export const ciderBottleMarks = (round: number): readonly number[] => BOTTLE_MARKS[round % 2];

/** The fruit wanted at each place of the cart. */
export const marketFruit = (round: number): readonly number[] => CART_LOADS[round % 2];

/** The way at each fork: 0 left, towards the apple's sign, 1 right, towards the pear's. */
export const marketTurns = (round: number): readonly number[] => TURNS[round % 2];

/** The seed that the pot's leaf tag shows. */
export const nurserySeed = (round: number): number => round % SEEDS;
