// A child who tries things, for the tests of the sky games: wrong and early moves, taps in place of carrying, wheels, a call
// and a turned tablet. Each test has one, and it goes home by itself.

import { afterEach, expect } from 'vitest';
import type { ActivityId } from '../../src/core/activityIds';
import { ChildsHand } from './childsHand';
import type { Point } from './openGame';

const WHEEL_RADIUS = 30;

let child: ChildsHand | undefined;
afterEach(() => {
  child?.game.close();
  child = undefined;
});

export async function tryOut(id: ActivityId) {
  const hand = await ChildsHand.open(id, { width: 640, height: 480 });
  const { game } = hand;
  child = hand;
  return {
    hand,
    tap: (...names: string[]) => hand.tap(...names),
    carry: (name: string, to: string | Point) => hand.carry(name, to),
    becomes: (state: object) => expect(hand.state).toMatchObject(state),
    turnTablet: () => game.turn(360, 640),
    /** Once round. */
    turn(wheel: string) {
      const { x, y } = hand.at(wheel);
      const round = [0, 0.2, 0.4, 0.6, 0.8, 1].map(part => {
        const angle = 2 * Math.PI * part;
        return { x: x + WHEEL_RADIUS * Math.cos(angle), y: y + WHEEL_RADIUS * Math.sin(angle) };
      });
      game.drag(round);
      game.run(2500);
    },
    /** In the middle of a way. */
    call(name: string, to: string) {
      hand.hold(name, hand.at(to));
      expect(hand.state).toMatchObject({ dragging: { id: name, moved: true } });
      game.call(1000);
      expect(hand.state).toMatchObject({ dragging: null, suspended: false });
    },
  };
}
