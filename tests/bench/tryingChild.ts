// For tests of a child who tries things: wrong and early moves, taps in place of carrying, wheels, a call and a turned
// tablet. `tryOut` opens a game, which closes by itself after the test.

import { afterEach, expect } from 'vitest';
import type { ActivityId } from '../../src/core/activityIds';
import { ChildsHand } from './childsHand';
import { awaitMove, type Move, perform } from './helpPlayer';
import type { OpenGameOptions, Point } from './openGame';

const WHEEL_RADIUS = 30;
const PATIENCE_MS = 30_000;

let child: ChildsHand | undefined;
afterEach(() => {
  child?.game.close();
  child = undefined;
});

export async function tryOut(id: ActivityId, options: OpenGameOptions = { width: 640, height: 480 }) {
  const hand = await ChildsHand.open(id, options);
  const { game } = hand;
  child = hand;
  return {
    hand,
    game,
    tap: (...names: string[]) => hand.tap(...names),
    carry: (name: string, to: string | Point) => hand.carry(name, to),
    /** Does what the help shows until a waiting child would hear these words. Returns the move that they ask for. */
    hears(words: string): Move {
      for (;;) {
        const move = awaitMove(game);
        if (move.says === words) return move;
        expect(game.hasSticker).toBe(false);
        perform(game, move);
        game.run(2500);
      }
    },
    becomes: (state: object) => expect(hand.state).toMatchObject(state),
    /** Lets time pass until the game's state has these fields. */
    awaits(state: object) {
      for (
        let ms = 0;
        ms < PATIENCE_MS && !expect.objectContaining(state).asymmetricMatch(hand.state);
        ms += 100
      )
        game.run(100);
      expect(hand.state).toMatchObject(state);
    },
    /** Moves a thing and leaves the finger on it. */
    hold: (name: string, to: string | Point) => hand.hold(name, typeof to === 'string' ? hand.at(to) : to),
    turnTablet: () => game.turn(360, 640),
    /** Turns a wheel once round. */
    turn(wheel: string) {
      const { x, y } = hand.at(wheel);
      const round = [0, 0.2, 0.4, 0.6, 0.8, 1].map(part => {
        const angle = 2 * Math.PI * part;
        return { x: x + WHEEL_RADIUS * Math.cos(angle), y: y + WHEEL_RADIUS * Math.sin(angle) };
      });
      game.drag(round);
      game.run(2500);
    },
    /** Lets a call come while a thing is being carried: it must be let go. */
    call(name: string, to: string) {
      hand.hold(name, hand.at(to));
      expect(hand.state).toMatchObject({ dragging: { id: name, moved: true } });
      game.call(1000);
      expect(hand.state).toMatchObject({ dragging: null, suspended: false });
    },
  };
}
