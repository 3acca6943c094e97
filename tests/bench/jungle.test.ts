import { expect, it } from 'vitest';
import { gatherHelpTargets } from '../../src/shell/helpMoves';
import { openGame } from './openGame';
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
