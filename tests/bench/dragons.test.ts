import { expect, it } from 'vitest';
import { gatherHelpTargets } from '../../src/shell/helpMoves';
import { openGame } from './openGame';

it('points with one hand: the guide of the dragon games hides while the help is open', async () => {
  const game = await openGame('g-dragon-egg', { width: 640, height: 480 });
  const { scene } = game;
  const guides = () => {
    game.run(100);
    return scene.stage.root.getObjectByName('fantasy-guide')?.visible;
  };
  expect(guides()).toBe(true);
  scene.helpWobble(gatherHelpTargets(scene).map(({ name }) => name));
  expect(guides()).toBe(false);
  scene.helpWobble([]);
  expect(guides()).toBe(true);
  game.close();
});
