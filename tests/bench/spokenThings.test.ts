// A child who can't read does what it hears, with the thing that the words name. That brings it on as well as the thing
// that the ring shows, and undoes nothing.

import { expect, it, vi } from 'vitest';
import type { Hand } from '../../src/activities/hand/Hand';
import type { ActivityId } from '../../src/core/activityIds';
import { awaitMove, perform } from './helpPlayer';
import type { OpenGame } from './openGame';
import { tryOut } from './tryingChild';

it.each<[ActivityId, heard: string, thing: string, becomes: object]>([
  ['drawing', 'Hang your picture up', 'sheet-0', { sheets: [{ hung: true }, {}, {}, {}], sheetIndex: 1 }],
  ['drawing', 'Hang your picture up', 'sheet-2', { sheets: [{ hung: true }, {}, {}, {}], sheetIndex: 2 }],
  ['g-underwater-tides', 'Let the turtle swim', 'release-also-0', { phase: 'swim', stopAt: -1 }],
  ['g-underwater-orchestra', 'Listen to the tune', 'listen-also-0', { mode: 'listen' }],
  ['g-jungle-bridges', 'Call the monkey across', 'guide-also-0', { phase: 'cross', mistakes: 0 }],
  ['g-jungle-nursery', 'Tap to shade the plant', 'bloom-0', { shade: [true, false, false], selected: '' }],
  ['g-jungle-nursery', 'Tap to shade the plant', 'pot-0', { shade: [true, false, false] }],
  ['g-orchard-nursery', 'Rub to cover the seed', 'soil-pile-1', { phase: 3 }],
  ['g-orchard-nursery', 'Tie the sapling', 'stake-also-1', { done: true }],
  ['g-orchard-streams', 'Hold or turn the wheel to pump', 'gate-2', { step: 1, slots: [-1, -1, 1] }],
  [
    'g-orchard-streams',
    'Open the gate to the thirsty tree, then hold the pump.',
    'gate-2-also-0',
    { slots: [-1, -1, 1] },
  ],
  ['g-orchard-market', 'Turn toward the matching fruit sign.', 'steer-0-also-0', { step: 1, mistakes: 0 }],
])('%s, "%s": %s will do', async (id, heard, thing, becomes) => {
  const { hand, game, hears, awaits } = await tryOut(id, { width: 1024, height: 768 });
  perform(game, hears(heard), hand.sees(thing));
  awaits(becomes);
});

const stirsIn = ({ scene }: OpenGame) => vi.spyOn(scene.touchables as Hand<unknown>, 'touch');

it('who taps another thing that the words could name sees the right one stir', async () => {
  const reef = await tryOut('bubbles', { width: 1024, height: 768 });
  reef.hand.playOn();
  let stirs = stirsIn(reef.game);
  // "Tap the shell for a new reef": the octopuses live in a shell, too.
  reef.game.tap(reef.game.scene.touchables!.seen().find(({ name }) => name === 'bubble-home-1')!);
  expect(stirs).toHaveBeenCalledWith('bubbles-replay');
  reef.game.close();

  const { game, tap, becomes } = await tryOut('g-orchard-pollinate', { width: 1024, height: 768 });
  tap('bee');
  stirs = stirsIn(game);
  // "Now tap where it goes": a bee might go to its hive.
  const { stage } = game.scene;
  game.tap(stage.project(stage.root.getObjectByName('orchard-hive')!));
  expect(stirs).toHaveBeenCalledWith('g-orchard-pollinate-flower-0');
  becomes({ chosen: 'bee', mistakes: 0 });
});

it('"Take the last piece back": a tap on the wrong piece does it, and so does a finger that drags it out', async () => {
  const { hand, game, carry, becomes } = await tryOut('g-underwater-tides', { width: 1024, height: 768 });
  for (let move = awaitMove(game); !move.from.includes('supply'); move = awaitMove(game)) {
    perform(game, move);
    game.run(2500);
  }
  const end = awaitMove(game).end!;
  for (const takeBack of [() => game.tap(end), () => game.drag([end, { x: end.x, y: end.y + 150 }])]) {
    carry('supply-bend', end);
    becomes({ pieces: [{ kind: 'bend' }] });
    takeBack();
    becomes({ pieces: [] });
    game.run(2500);
  }
  expect(hand.state).toMatchObject({ mistakes: 0 });
});
