// The banks at both edges of the picture frame the reef's games. They must hide nothing that is played with.

import { expect, it } from 'vitest';
import { openGame } from './openGame';
import { Seen } from './seen';
import { SHAPES } from './shapes';
import { namedThings } from './things';

it.each([
  'g-underwater-orchestra',
  'g-underwater-pearls',
  'g-underwater-tides',
  'g-underwater-coral',
] as const)('%s stands free between its banks', async id => {
  for (const size of SHAPES) {
    const game = await openGame(id, size);
    game.run(300);
    const things = namedThings(game);
    // Also those that come later, such as the shell for a new round.
    for (const { object } of things) object.visible = true;
    const sizes = () => {
      const seen = new Seen(game);
      return things.map(({ name }) => `${name} ${seen.of(name).length}`);
    };
    const between = sizes();
    game.scene.stage.root.traverse(node => {
      if (node.name.endsWith('-near-reef')) node.visible = false;
    });
    expect.soft(between, `${size.width}x${size.height}`).toEqual(sizes());
    game.close();
  }
});
