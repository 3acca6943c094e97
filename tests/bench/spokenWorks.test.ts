// A child who can't read does what it hears, with the thing that the words name. That is often the work itself, and not the
// button or the wheel beside it.

import { it } from 'vitest';
import type { ActivityId } from '../../src/core/activityIds';
import { awaitMove, perform } from './helpPlayer';
import { tryOut } from './tryingChild';

it.each<[ActivityId, heard: string, thing: string, becomes: object]>([
  ['g-boat', 'Launch the boat', 'act-0-also-0', { done: true }],
  ['g-lock', 'Close the gate', 'act-0-also-0', { step: 1 }],
  ['g-lock', 'Turn to pump water', 'act-1-also-0', { step: 2 }],
  ['g-lock', 'Open the gate', 'act-2-also-0', { step: 5 }],
  ['g-bridge', 'Raise each support to its dotted height.', 'target-2-also-0', { cells: [0, 0, 1] }],
  ['g-bridge', 'Send the little car', 'act-0-also-0', { done: true }],
  ['g-loom', 'Hang it up', 'act-0-also-0', { done: true }],
  ['g-pottery', 'Warm the kiln', 'act-0-also-0', { done: true }],
  ['g-dye', 'Mix the colours', 'act-0-also-0', { phase: 1, mistakes: 0 }],
  ['g-dye', 'Mix the colours', 'target-2', { phase: 1, mistakes: 0 }],
  ['g-dye', 'Turn to squeeze the cloth', 'act-0-also-0', { phase: 2 }],
  ['g-mosaic', 'Turn to add grout', 'target-0', { phase: 1, cells: [0, 1, 2, 3, 4, 5, 0, 1, 2] }],
  ['g-musicbox', 'Turn to play the tune', 'target-0', { phase: 1, cells: [0, 1, 2, 3, 0, 1, 2, 3] }],
  ['g-musicbox', 'Save your music box', 'act-0-also-0', { done: true }],
  ['g-train', 'Off we go!', 'act-0-also-1', { done: true }],
  ['g-blocks', 'Try it!', 'target-1', { phase: 1, mistakes: 0 }],
  ['g-blocks', 'Raise the flags', 'act-0-also-0', { done: true }],
  ['g-kite', 'Fly the kite', 'act-0-also-0', { phase: 4 }],
  ['g-cloud-bridges', 'Walk across', 'go-also-0', { crossed: 1, mistakes: 0 }],
  ['g-cloud-kites', 'Turn to let out the string', 'spool-also-0', { lift: 1 }],
  ['g-cotton-spinner', 'Turn the wheel to spin the sugar', 'crank-also-0', { turns: 1 }],
  ['g-cotton-train', 'Turn the wheel to drive', 'go-also-0', { arrived: true }],
  ['g-cloud-weather', 'Turn to mix the weather', 'mix-also-0', { mixed: true }],
  ['g-dragon-ferry', 'Set sail!', 'sail-also-0', { phase: 1 }],
])('%s, "%s": %s will do', async (id, heard, thing, becomes) => {
  const { hand, game, hears, awaits } = await tryOut(id, { width: 1024, height: 768 });
  hears(heard);
  game.tap(hand.sees(thing));
  awaits(becomes);
});

it.each<[ActivityId, heard: string, thing: string, becomes: object]>([
  ['g-loom', 'Hang it up', 'act-0-also-0', { done: true }],
  ['g-cotton-train', 'Turn the wheel to drive', 'go-also-0', { arrived: true }],
  ['g-underwater-tides', 'Let the turtle swim', 'release-also-0', { phase: 'swim' }],
  ['g-jungle-bridges', 'Call the monkey across', 'guide-also-0', { phase: 'cross' }],
  // Who drags a tile off the panel doesn't mean the grout.
  ['g-mosaic', 'Turn to add grout', 'act-0-also-0', { phase: 0, mistakes: 0 }],
])('%s, "%s": who pushes %s along is understood', async (id, heard, thing, becomes) => {
  const { hand, game, hears, awaits } = await tryOut(id, { width: 1024, height: 768 });
  hears(heard);
  const { x, y } = hand.sees(thing);
  game.drag([
    { x, y },
    { x: x + 260, y: y - 40 },
  ]);
  game.run(1000);
  awaits(becomes);
});

it("the potter's wheel spins under a finger that goes round it, and a tap on the pot still shapes it", async () => {
  const { hand, game, tap, awaits, becomes } = await tryOut('g-pottery', { width: 1024, height: 768 });
  tap('target-0');
  becomes({ phase: 0, cells: [2, 1, 1] });
  const { x, y } = hand.sees('act-0-also-0');
  const round = [0, 1, 2, 3, 4, 5, 6].map(step => (step * Math.PI) / 3);
  game.drag(round.map(angle => ({ x: x + 95 * Math.cos(angle), y: y + 40 * Math.sin(angle) })));
  awaits({ phase: 1, cells: [2, 1, 1] });
});

it.each<[ActivityId, heard: string, thing: string, places: readonly string[], becomes: object]>([
  [
    'g-kite',
    'Guide your kite through the glowing wind rings.',
    'kite',
    ['target-0', 'target-2'],
    { step: 2, mistakes: 0 },
  ],
  [
    'g-loom',
    'Match the next colour. Send the shuttle through the glowing side.',
    'tool-0',
    ['target-2-also-4'],
    { step: 1, mistakes: 0 },
  ],
  ['g-loom', 'Add three soft tassels.', 'tool-0', ['target-2-also-1'], { aux: [0, 0, 1], mistakes: 0 }],
  ['g-blocks', 'Put a roof on every tower.', 'tool-1', ['target-1-also-0'], { aux: [0, 2, 0], mistakes: 0 }],
  [
    'g-cotton-carousel',
    'Put this friend in an empty seat.',
    'note-0',
    ['seat-0-also-1'],
    { notes: [0], mistakes: 0 },
  ],
  [
    'g-orchard-cider',
    'Carry clean apples into the hopper.',
    'apple-0',
    ['hopper-also-1'],
    { slots: [0, -1, -1] },
  ],
  ['g-cotton-vines', 'Give the woven vine two drinks.', 'water', ['pot-also-0', 'pot-also-1'], { water: 2 }],
])('%s, "%s": %s is carried to %j', async (id, heard, thing, places, becomes) => {
  const { hand, game, hears, carry, awaits } = await tryOut(id, { width: 1024, height: 768 });
  hears(heard);
  for (const place of places) {
    awaitMove(game);
    carry(thing, hand.sees(place));
  }
  awaits(becomes);
});

it('a full mosaic is still changed by a tile that is taken anew', async () => {
  const { game, tap, becomes } = await tryOut('g-mosaic', { width: 1024, height: 768 });
  for (let move = awaitMove(game); move.end; move = awaitMove(game)) {
    perform(game, move);
    game.run(2500);
  }
  tap('tool-5', 'target-0');
  becomes({ phase: 0, cells: [5, 1, 2, 3, 4, 5, 0, 1, 2] });
});

it('a tap on the finished work shows it once more, and does not throw it away', async () => {
  const { hand, game, becomes } = await tryOut('g-boat', { width: 1024, height: 768 });
  for (; !game.hasSticker; game.run(2500))
    if (!('done' in hand.state && hand.state.done)) perform(game, awaitMove(game));
  game.run(2500);
  game.tap(hand.sees('creation'));
  becomes({ round: 0, done: true, playing: true });
});
