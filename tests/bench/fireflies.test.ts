import { afterEach, expect, it } from 'vitest';
import { ChildsHand } from './childsHand';

let child: ChildsHand;
afterEach(() => child.game.close());

const lit = () => (child.state as { lit: boolean[] }).lit.flatMap((on, index) => (on ? [index] : []));

it.each([
  [640, 400],
  [400, 640],
])(
  'all friends come home past wrong moves, a second finger, a turned tablet and a call, on %d × %d',
  async (width, height) => {
    child = await ChildsHand.open('fireflies', { width, height });
    const { game } = child;
    expect(child.says).toMatch(/^Carry a firefly to the open flower/);
    const lanterns = [0, 1, 2, 3, 4, 5].map(index => child.at(`lantern-${index}`));
    game.tap(lanterns[3]);
    expect(child.state).toMatchObject({ selected: -1, mistakes: 0 });

    // Three wrong places: a flower of another shape, one that has its firefly already, and no flower at all.
    child.carry('source-2', lanterns[0]);
    expect(child.state).toMatchObject({ lastResult: 'kind', mistakes: 1, selected: 2 });
    expect(child.says).toMatch(/^That flower has a different shape/);
    game.tap(lanterns[2]);
    child.carry('source-2', lanterns[2]);
    expect(child.state).toMatchObject({ lastResult: 'order', mistakes: 2 });
    child.carry('source-1', { x: 30, y: 30 });
    expect(child.state).toMatchObject({ lastResult: 'outside', mistakes: 2, selected: 1 });
    game.tap({ x: 30, y: 30 });
    expect(child.state).toMatchObject({ selected: -1 });
    expect(lit()).toEqual([2]);

    // A second finger neither drops the firefly nor takes another one.
    child.hold('source-1', lanterns[5]);
    game.tap({ x: 20, y: height - 20 }, 2);
    game.tap(child.at('source-0'), 2);
    expect(child.state).toMatchObject({ drag: { kind: 1, moved: true } });
    game.move(1, lanterns[3]);
    game.lift(1);
    expect(lit()).toEqual([2, 3]);

    child.hold('source-0', lanterns[0]);
    game.call(1000);
    expect(child.state).toMatchObject({ drag: null, selected: -1 });
    game.lift(1);
    expect(lit()).toEqual([2, 3]);

    game.turn(height, width);
    expect(lit()).toEqual([2, 3]);
    child.playOn();
    expect(lit()).toEqual([0, 1, 2, 3, 4, 5]);
  },
);

it('the lanterns sing when all are home, once more for the mushroom, and the leaf lights a new trail', async () => {
  child = await ChildsHand.open('fireflies');
  const { game } = child;
  const sung = new Set<string>();
  game.everyFrame = () => {
    const { songPosition } = child.state as { songPosition: number };
    if (songPosition >= 0) sung.add(game.listens ? 'for the child' : 'under the sticker');
  };
  child.playOn();
  game.run(5000);
  game.everyFrame = undefined;
  expect([...sung]).toEqual(['for the child']);
  game.run(5000);
  expect(child.state).toMatchObject({ singing: false });
  expect(child.says).toMatch(/^All six friends are home/);

  // A turned tablet neither wins again nor sings.
  game.turn(400, 640);
  game.run(1000);
  expect(game.wins).toBe(1);
  expect(child.state).toMatchObject({ completed: true, singing: false });
  game.tap(child.at('listen'));
  expect(child.state).toMatchObject({ singing: true });
  game.call(100);
  expect(child.state).toMatchObject({ singing: false });

  child.tap('replay');
  expect(child.state).toMatchObject({ completed: false, pattern: [2, 0, 1, 2, 1, 0], lastResult: 'replay' });
  expect(lit()).toEqual([]);
});
