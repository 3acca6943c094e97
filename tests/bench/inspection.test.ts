// Tests what a game tells outside tools: its controls, in the field that its family uses, and the place of the thing in
// the child's hand.

import { expect, it } from 'vitest';
import type { ActivityId } from '../../src/core/activityIds';
import { HabitatScene } from '../../src/islands/habitat/HabitatScene';
import { SCENE_LOADERS } from '../../src/shell/sceneLoaders';
import { ChildsHand } from './childsHand';
import { awaitMove, perform } from './helpPlayer';
import { type OpenGame, openGame, type Point } from './openGame';

interface Control extends Point {
  name: string;
}

/** The field with a game's controls, by the first letters of the game's id. */
const LISTS: Record<string, string> = {
  bubbles: 'friends',
  memory: 'shells',
  icecream: 'objects',
  drawing: 'controls',
  music: 'interactions',
  garden: 'targets',
  pirate: 'targets',
  fireflies: 'interactions',
  'g-jungle': 'controls',
  'g-underwater': 'controls',
  'g-cloud': 'objects',
  'g-cotton': 'objects',
  'g-dragon': 'objects',
  'g-': 'inputs',
};
/** Within this many moves of the help there is something to carry, if there ever is. */
const MOVES = 12;
/** The told place may be this far from the finger, in layout pixels. */
const NEAR = 40;

function controlsOf({ id, scene }: OpenGame): Control[] {
  const [, list] = Object.entries(LISTS).find(([start]) => id.startsWith(start))!;
  return (scene.getState() as Record<string, Control[]>)[list];
}

/**
 * The told place of the thing in the hand. In two games that thing is in no list: the scoop of ice cream and the wand.
 */
function heldIn(game: OpenGame, name: string): Point {
  const state = game.scene.getState() as { held: { projected: Point }; wand: Point };
  if (game.id === 'icecream') return state.held.projected;
  if (game.id === 'bubbles') return state.wand;
  return controlsOf(game).find(control => name.endsWith(control.name))!;
}

function awaitCarry(game: OpenGame) {
  for (let moves = 0; moves < MOVES; moves++) {
    const move = awaitMove(game);
    if (move.end && move.gesture === 'drag') return { ...move, end: move.end };
    perform(game, move);
    game.run(1500);
  }
  return;
}

it.each([...SCENE_LOADERS.keys()])(
  '%s tells its controls, and where the thing in the hand is',
  async (id: ActivityId) => {
    const game = await openGame(id, { width: 1280, height: 800 });
    try {
      const move = awaitCarry(game);
      const fields = { x: expect.any(Number), visible: true, interactive: true, world: expect.any(Array) };
      expect(controlsOf(game)).toContainEqual(expect.objectContaining(fields));
      if (!move) return;
      const half = { x: (move.start.x + move.end.x) / 2, y: (move.start.y + move.end.y) / 2 };
      game.press(1, move.start);
      game.run(100);
      game.move(1, half);
      game.run(100);
      const { x, y } = heldIn(game, move.from);
      expect(Math.hypot(x - half.x, y - half.y)).toBeLessThan(NEAR);
      const { scene } = game;
      if (!(scene instanceof HabitatScene)) return;
      const controls = controlsOf(game);
      expect([scene.snapshots(), scene.runtimeState().controls]).toEqual([controls, controls]);
    } finally {
      game.close();
    }
  },
);

it.each([
  ['underwater-coral', [], 'bed-0 bed-1 bed-2 debris-0 debris-1 debris-2 pot-0 pot-1 pot-2 basket food'],
  ['underwater-orchestra', [], 'instrument-0 instrument-1 instrument-2 instrument-3 listen free'],
  ['underwater-pearls', ['pattern-0', 'clam-0'], 'clam-1 clam-2 pearl-0-0 pearl-0-1 slot-0'],
  [
    'underwater-tides',
    [],
    'socket-1 socket-4 socket-7 supply-straight supply-bend basket debris-0 debris-1 release',
  ],
  ['jungle-spa', [], 'patch-0 patch-1 patch-2 hose sponge towel'],
  ['jungle-bridges', [], 'gap-0 gap-1 gap-2 plank-0 plank-1 plank-2 guide mallet'],
  ['jungle-nursery', [], 'pot-0 plant-0 pot-1 plant-1 pot-2 plant-2 mist butterfly basket'],
  ['jungle-choir', [], 'bird-0 bird-1 bird-2 bird-3 listen'],
  [
    'jungle-ferry',
    [],
    'seat-0 seat-1 seat-2 friend-0 friend-1 friend-2 friend-3 route-0 route-1 tiller launch',
  ],
  ['jungle-picnic', ['fruit-0'], 'fruit-0 bowl-0 bird-0 fruit-1 bowl-1 bird-1 fruit-2 bowl-2 bird-2 divider'],
] as const)('%s: after %j the things that play a part are enabled', async (name, moves, enabled) => {
  const child = await ChildsHand.open(`g-${name}`);
  child.tap(...moves);
  const { controls } = child.state as unknown as { controls: { id: string; enabled: boolean }[] };
  child.game.close();
  expect(controls.flatMap(({ id, enabled }) => (enabled ? id : [])).join(' ')).toBe(enabled);
});

it('a shelter can be touched before any friend has a bubble, a friend at home no more', async () => {
  const child = await ChildsHand.open('bubbles', undefined, 'bubble');
  const canBeTouched = () => {
    const { friends, homes } = child.state as unknown as Record<string, { interactive: boolean }[]>;
    return { friend: friends[0].interactive, shelter: homes[0].interactive };
  };
  expect(canBeTouched()).toEqual({ friend: true, shelter: true });
  child.carry('wand', '0');
  child.carry('0', 'home-0');
  expect(canBeTouched()).toEqual({ friend: false, shelter: true });
  child.game.close();
});

it('the fireflies tell flowers, sources and controls', async () => {
  const game = await openGame('fireflies', { width: 1280, height: 800 });
  const told = controlsOf(game).map(control => {
    const { type, index } = control as unknown as { type: string; index: number };
    return `${type} ${index}`;
  });
  game.close();
  const counted = (type: string, count: number) => Array.from({ length: count }, (_, i) => `${type} ${i}`);
  expect(told.sort()).toEqual([...counted('control', 2), ...counted('flower', 6), ...counted('source', 3)]);
});

it('the sky games also tell how large their signs are seen', async () => {
  const game = await openGame('g-cloud-weather', { width: 1280, height: 800 });
  const [sign] = game.scene.signs;
  expect(sign).toBeDefined();
  const recipe = controlsOf(game).find(({ name }) => name === 'g-cloud-weather-recipe-0');
  game.close();
  expect(recipe).toMatchObject({ width: expect.any(Number), height: expect.any(Number), interactive: false });
});
