// The edges of the picture frame the reef's games, and so do the banks beside them. They must hide nothing that is
// played with.

import { expect, it } from 'vitest';
import { outlineOf } from '../../src/activities/hand/outline';
import { type OpenGame, openGame } from './openGame';
import { Seen } from './seen';
import { SHAPES } from './shapes';
import { type NamedThing, namedThings } from './things';

/** A window beside another app, and two that are almost square. */
const WINDOWS = [
  { width: 320, height: 1024 },
  { width: 690, height: 745 },
  { width: 800, height: 800 },
];

/** Lists the things that reach over an edge of the picture. */
function cutOff({ scene, size }: OpenGame, things: readonly NamedThing[]): string[] {
  const isWhole = ({ object }: NamedThing) => {
    const { middle, width, height } = outlineOf(scene.stage, object, new Set())!;
    const [left, top] = [middle.x - width / 2, middle.y - height / 2];
    return left >= 0 && top >= 0 && left + width <= size.width && top + height <= size.height;
  };
  return things.filter(thing => !isWhole(thing)).map(({ name }) => name);
}

it.each([
  'g-underwater-orchestra',
  'g-underwater-pearls',
  'g-underwater-tides',
  'g-underwater-coral',
] as const)('%s is seen as a whole', async id => {
  for (const size of [...SHAPES, ...WINDOWS]) {
    const game = await openGame(id, size);
    game.run(300);
    const things = namedThings(game);
    // Also those that come later, such as the shell for a new round.
    for (const { object } of things) object.visible = true;
    const sizes = () => {
      const seen = new Seen(game);
      return things.map(({ name }) => `${name} ${seen.of(name).length}`);
    };
    const screen = `${size.width}x${size.height}`;
    expect.soft(cutOff(game, things), screen).toEqual([]);
    const between = sizes();
    game.scene.stage.root.traverse(node => {
      if (node.name.endsWith('-near-reef')) node.visible = false;
    });
    expect.soft(between, screen).toEqual(sizes());
    game.close();
  }
});
