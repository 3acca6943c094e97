import { afterEach, expect, it, vi } from 'vitest';
import { ChildsHand } from './childsHand';

interface MemoryState {
  deck: number[];
  matched: number[];
}

let child: ChildsHand;
afterEach(() => child.game.close());

/** Picks two free cards, of the same friend or of different ones. */
const pick = (same: boolean) => {
  const { deck, matched } = child.state as MemoryState;
  const free = [...deck.keys()].filter(card => !matched.includes(card));
  const other = free.find(card => card !== free[0] && (deck[card] === deck[free[0]]) === same)!;
  return [free[0], other];
};

it('is won past different friends, a second finger, a turned tablet and a call, and again on a larger board', async () => {
  child = await ChildsHand.open('memory');
  const { game } = child;
  const [first, different] = pick(false);
  const place = child.at(`card-${first}`);
  child.tap(`card-${first}`);
  game.tap(place);
  game.run(500);
  expect(child.state).toMatchObject({ phase: 'ready', faceUp: [first] });
  game.turn(400, 640);
  expect(child.state).toMatchObject({ faceUp: [first] });
  const third = child.at(`card-${pick(true)[1]}`);
  game.tap(child.at(`card-${different}`));
  game.tap(third, 2);
  expect(child.state).toMatchObject({ matched: [] });
  game.run(2500);
  expect(child.state).toMatchObject({ phase: 'ready', faceUp: [] });

  // A call does not keep the found friends from their balcony.
  const pair = pick(true);
  child.tap(`card-${pair[0]}`);
  const plate = child.at('size-6');
  game.tap(child.at(`card-${pair[1]}`));
  game.call(1000);
  expect(child.state).toMatchObject({ phase: 'ready', matched: pair });
  game.tap(plate);
  game.run(500);
  expect(child.state).toMatchObject({ pairs: 3, dive: 0 });
  child.playOn();
  expect(child.state).toMatchObject({ phase: 'complete', completed: true });

  child.tap('replay', 'size-6');
  expect(child.state).toMatchObject({ dive: 2, pairs: 6, completed: false });
});

it('a hand that drums on "again" gets a new board as large as the last one', async () => {
  child = await ChildsHand.open('memory');
  const { game } = child;
  child.playOn();
  const { x, y } = child.at('replay');
  for (const slip of [0, 35, -35, 0, 35, -35, 0, 35, -35]) {
    game.tap({ x: x + slip, y });
    game.run(120);
  }
  expect(child.state).toMatchObject({ dive: 1, pairs: 3, faceUp: [] });
});

it('the second shell opens also before a slow tablet has drawn the first one open', async () => {
  child = await ChildsHand.open('memory');
  const { game } = child;
  const pair = pick(true);
  const now = vi.spyOn(performance, 'now');
  for (const card of pair) {
    game.press(1, child.at(`card-${card}`));
    game.lift(1);
    now.mockReturnValue(performance.now() + 400);
  }
  now.mockRestore();
  game.run(2500);
  expect(child.state).toMatchObject({ matched: pair });
});
