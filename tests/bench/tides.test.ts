import { afterEach, expect, it } from 'vitest';
import { ChildsHand } from './childsHand';

let child: ChildsHand;
afterEach(() => child.game.close());

it('a log that was chosen can be thrown away while the turtles swim towards it, and only that one', async () => {
  child = await ChildsHand.open('g-underwater-tides', { width: 1024, height: 768 });
  const { game } = child;
  child.tap('debris-0');
  game.tap(child.at('release'));
  game.run(300);
  expect(child.state).toMatchObject({ phase: 'swim', debris: [0, 1] });
  expect(() => child.at('debris-1')).toThrow();
  game.tap(child.at('basket'));
  game.run(300);
  expect(child.state).toMatchObject({ phase: 'build', debris: [1] });

  // Without a chosen log they swim on.
  game.tap(child.at('release'));
  game.run(300);
  game.tap({ x: child.game.size.width / 2, y: 300 });
  expect(child.state).toMatchObject({ phase: 'swim', debris: [1], selected: null });
});
