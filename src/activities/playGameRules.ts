// The pure rules of the pairs game's deck, and the flavours of the ice cream. A refused step returns the very record it
// was given.

/** In the order of the tubs on the counter. */
export const ICE_CREAM_FLAVORS = ['berry', 'vanilla', 'mint', 'blueberry'] as const;
export type IceCreamFlavor = (typeof ICE_CREAM_FLAVORS)[number];

const MOST_PAIRS = 6;

export interface DeckRound {
  /** Friend kinds in board order, each kind twice. */
  deck: number[];
  /** Open cards without a match yet, in the order opened; two at the most. */
  faceUp: number[];
  /** Found cards, a pair's two side by side. */
  matched: number[];
}

export function dealDeck(pairs: number, random: () => number = Math.random): number[] {
  const count = Math.min(MOST_PAIRS, Math.max(1, Math.floor(pairs)));
  const deck = Array.from({ length: 2 * count }, (_, index) => Math.floor(index / 2));
  for (let card = deck.length - 1; card > 0; card--) {
    const other = Math.min(card, Math.max(0, Math.floor(random() * (card + 1))));
    [deck[card], deck[other]] = [deck[other], deck[card]];
  }
  return deck;
}

export function newDeckRound(deck: readonly number[]): DeckRound {
  return { deck: [...deck], faceUp: [], matched: [] };
}

export function flipCard(round: DeckRound, index: number): DeckRound {
  const { deck, faceUp, matched } = round;
  const exists = Number.isInteger(index) && index >= 0 && index < deck.length;
  if (!exists || faceUp.length === 2 || faceUp.includes(index) || matched.includes(index)) return round;
  const open = [...faceUp, index];
  const found = open.length === 2 && deck[open[0]] === deck[open[1]];
  return found ? { deck, faceUp: [], matched: [...matched, ...open] } : { deck, faceUp: open, matched };
}

export function hideCards(round: DeckRound): DeckRound {
  return round.faceUp.length === 2 ? { ...round, faceUp: [] } : round;
}
