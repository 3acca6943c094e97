// On a small phone the cone and the cup stand so close that a drop lies near to both.

import { expect, it } from 'vitest';
import { openGame } from './openGame';

it.each([
  [320, 568],
  [568, 320],
])('ice cream goes into the vessel that it is dropped on, on %d × %d', async (width, height) => {
  for (const vessel of ['cone', 'cup']) {
    const game = await openGame('icecream', { width, height });
    const state = () =>
      game.scene.getState() as {
        recipe: { vessel: string; transferred: boolean };
        objects: { name: string; x: number; y: number }[];
      };
    const at = (name: string) => state().objects.find(object => object.name === `icecream-${name}`)!;
    for (const thing of ['flavor-berry', 'flavor-vanilla', 'bowl', 'bowl', 'bowl']) {
      game.run(300);
      game.tap(at(thing));
    }
    game.run(300);
    game.drag([at('bowl'), at(`vessel-${vessel}`)]);
    expect(state().recipe).toMatchObject({ vessel, transferred: true });
    game.close();
  }
});
