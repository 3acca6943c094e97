// Plays as a wild child does, who drums, drags anything anywhere, uses two fingers and is interrupted. Afterwards
// nothing may be broken, and the help must still lead to the sticker.

import { seededRandom } from '../../../src/world/kit/random';
import { awaitMove, perform, shownMove } from '../helpPlayer';
import type { OpenGame, Point } from '../openGame';
import { namedThings } from '../things';

const WILD_ACTS = 40;
/** In which act the tablet is turned, with a thing in the hand. Only once, since building the scene anew takes long. */
const TURNED_AT = 11;
/** The id of the finger that stands for the palm. */
const PALM = 9;
/**
 * What shows that the game still goes on. One of these is enough: another win, two new rounds or, in a game without
 * rounds, this many right moves.
 */
const GOES_ON = { wins: 1, rounds: 2, right: 15 };
const MOST_MOVES = 90;
const REST_MS = 1000;
/** In these games the next target comes and goes by itself. */
export const SAILS_ON: ReadonlySet<string> = new Set(['pirate']);

/** Returns what is wrong after wild play. */
export function playWildly(game: OpenGame, seed = 3): string[] {
  game.liftAll();
  const child = new WildChild(game, seed);
  for (let act = 0; act < WILD_ACTS; act++) {
    if (act === TURNED_AT) child.interrupted(() => child.turn());
    else child.act();
    // Every other time a right move, so that the wild play reaches every phase.
    const move = game.listens ? shownMove(game) : null;
    if (move && act % 2) perform(game, move);
    game.run(200);
  }
  child.liftPalm();
  try {
    return [
      ...whatIsLost(game, 'a call', () => game.call(2000)),
      ...whatIsLost(game, 'a turned tablet', () => child.turn()),
      ...(goesOn(game) ? [] : ['cannot be won']),
    ].map(fault => `after wild play: ${fault}`);
  } catch (error) {
    return [`after wild play: ${(error as Error).message}`];
  }
}

/** Checks that the next move is the same after an interruption. A thing that was only chosen may be forgotten. */
function whatIsLost(game: OpenGame, by: string, happens: () => void): string[] {
  if (SAILS_ON.has(game.id)) return [];
  const next = () => {
    game.run(REST_MS);
    const { from, to } = awaitMove(game);
    return to || from;
  };
  const before = next();
  happens();
  const after = next();
  return before === after ? [] : [`${by} leads from ${before} back to ${after}`];
}

function goesOn(game: OpenGame): boolean {
  const { right, rounds } = game.tally;
  const { wins } = game;
  for (let move = 0; move < MOST_MOVES; move++) {
    const [won, begun, made] = [game.wins - wins, game.tally.rounds - rounds, game.tally.right - right];
    if (won >= GOES_ON.wins || begun >= GOES_ON.rounds || made >= GOES_ON.right) return true;
    perform(game, awaitMove(game));
    game.run(500);
  }
  return false;
}

class WildChild {
  private readonly random: () => number;
  private readonly acts = [
    () => this.game.tap(this.anywhere()),
    () => this.game.tap(this.anyThing()),
    () => this.game.drag([this.anyThing(), this.anywhere()]),
    () => this.game.drag([this.anyThing(), this.anyThing()]),
    () => this.twoFingers(),
    () => this.drum(),
    () => this.restPalm(),
    () => this.interrupted(() => this.game.call(1000)),
    () => this.interrupted(() => this.game.lookAway(1000)),
    () => this.interrupted(() => this.game.cancel(1)),
    () => {
      this.game.hide();
      this.game.run(3000);
      this.game.show();
    },
  ];

  constructor(
    private readonly game: OpenGame,
    seed: number,
  ) {
    this.random = seededRandom(seed);
  }

  act(): void {
    this.one(this.acts)();
  }

  private one<T>(choices: readonly T[]): T {
    return choices[Math.floor(this.random() * choices.length)];
  }

  private anywhere(): Point {
    const { width, height } = this.game.size;
    return { x: width * this.random(), y: height * this.random() };
  }

  private anyThing(): Point {
    const things = namedThings(this.game).filter(({ usable }) => usable);
    return things.length ? this.game.scene.stage.project(this.one(things).middle) : this.anywhere();
  }

  private twoFingers(): void {
    const { game } = this;
    game.press(1, this.anyThing());
    game.run(this.one([0, 100, 900]));
    game.press(2, this.anyThing());
    game.move(1, this.anyThing());
    game.run(100);
    game.move(2, this.anyThing());
    game.run(100);
    const first = this.one([1, 2]);
    game.lift(first);
    game.run(this.one([0, 300]));
    game.lift(3 - first);
  }

  /** Lays the palm somewhere else, where it stays. */
  private restPalm(): void {
    this.game.lift(PALM);
    this.game.press(PALM, this.one([this.anywhere(), this.anyThing()]));
  }

  liftPalm(): void {
    this.game.lift(PALM);
  }

  private drum(): void {
    const place = this.anyThing();
    for (let beat = 0; beat < 6; beat++) this.game.tap(place);
  }

  /** Lets something happen while a thing is in the hand. */
  interrupted(happens: () => void): void {
    const { game } = this;
    const move = shownMove(game);
    game.press(1, move?.start ?? this.anyThing());
    game.run(100);
    game.move(1, this.anywhere());
    game.run(100);
    happens();
    game.run(100);
    game.lift(1);
  }

  turn(): void {
    const { width, height } = this.game.size;
    this.game.turn(height, width);
  }
}
