import { expect, it } from 'vitest';
import { gatherHelpTargets } from '../../src/shell/helpMoves';
import { ChildsHand } from './childsHand';
import { openGame } from './openGame';
import { Seen } from './seen';
import { SHAPES } from './shapes';

it.each(SHAPES)('a choir that has sung can learn new tunes on a screen of $width × $height', async size => {
  const game = await openGame('g-jungle-choir', size);
  try {
    const insides = game.scene as unknown as { state: object };
    insides.state = { ...insides.state, phase: 'free', perches: [0, 1, 2, 3] };
    // Waits until the reward has gone.
    game.run(4000);
    game.tap(gatherHelpTargets(game.scene).find(({ name }) => name === 'g-jungle-choir-again')!);
    game.run(100);
    expect(game.scene.getState()).toMatchObject({ round: 1, phase: 'ready' });
  } finally {
    game.close();
  }
});

it('on a phone the friends who have crossed the river are seen as large as before the trip', async () => {
  const child = await ChildsHand.open('g-jungle-ferry', { width: 390, height: 844 });
  const { game } = child;
  try {
    const size = () => new Seen(game).of('g-jungle-ferry-friend-0').length;
    const before = size();
    for (const friend of [0, 1, 2]) child.carry(`friend-${friend}`, `seat-${friend}`);
    child.tap('route-1', 'launch');
    game.run(8000);
    expect(child.state).toMatchObject({ phase: 'done' });
    expect(size()).toBeGreaterThanOrEqual(before);
  } finally {
    game.close();
  }
});

it('on a phone a child sees which parrot sings', async () => {
  const child = await ChildsHand.open('g-jungle-choir', { width: 390, height: 844 });
  const { game } = child;
  const size = (parrot: number) => new Seen(game).of(`g-jungle-choir-bird-${parrot}`).length;
  try {
    const quiet = size(0);
    game.tap(child.at('bird-0'));
    game.run(250);
    expect(size(0)).toBeGreaterThan(1.5 * quiet);
    expect(size(3)).toBeLessThan(1.2 * quiet);
    game.run(500);
    expect(size(0)).toBeLessThan(1.2 * quiet);
  } finally {
    game.close();
  }
});
