// Whatever moves is seen. A part that its merge was not told of lies in another mesh, and only an empty group moves on.

import { Object3D } from 'three';
import { afterAll, expect, it } from 'vitest';
import { SCENE_LOADERS } from '../../src/shell/sceneLoaders';
import { isMesh } from '../../src/world/kit/shapes';
import { perform, shownMove } from './helpPlayer';
import { openGame } from './openGame';
import { OpenMap } from './openMap';

const SIZE = { width: 1280, height: 720 };
const LOOKS = 12;
const LOOK_MS = 250;

/** Where each part was first hung up: that line has to tell its merge. */
const made = new Map<Object3D, string>();
const { add } = Object3D.prototype;
Object3D.prototype.add = function (...parts) {
  const line = new Error().stack?.match(/src\/(?!world\/kit)[^)\s]+/)?.[0] ?? '';
  for (const part of parts) if (!made.has(part)) made.set(part, line);
  return add.apply(this, parts);
};
afterAll(() => {
  Object3D.prototype.add = add;
});

const poseOf = ({ position, quaternion, scale }: Object3D) =>
  [...position, ...quaternion, ...scale].map(part => part.toFixed(3)).join();

function isSeen(part: Object3D): boolean {
  let top = part;
  while (top.parent) top = top.parent;
  let shows = false;
  part.traverse(node => {
    shows ||= isMesh(node) || 'isPoints' in node || 'isLight' in node;
  });
  return shows && 'isScene' in top;
}

/** The lines that made what still moves when it is no longer seen. What leaves the picture moves once at most. */
function lostParts(run: (ms: number) => void, play?: () => void): string[] {
  const lost = new Map<Object3D, number>();
  for (let look = 0; look < LOOKS; look++) {
    const before = [...made.keys()].map(part => [part, poseOf(part)] as const);
    run(LOOK_MS);
    for (const [part, pose] of before)
      if (poseOf(part) !== pose && !isSeen(part)) lost.set(part, (lost.get(part) ?? 0) + 1);
    play?.();
  }
  return [...new Set([...lost].filter(([, looks]) => looks > 1).map(([part]) => made.get(part)!))];
}

/** Points to aim at, which are nothing to be seen. */
const POINTS = /pirateImmersiveScene\/boat/;

it.each([...SCENE_LOADERS.keys()])('%s', async id => {
  made.clear();
  const game = await openGame(id, SIZE);
  game.run(500);
  const play = () => {
    const move = shownMove(game);
    if (move && game.listens) perform(game, move);
  };
  const lost = lostParts(ms => game.run(ms), play);
  expect(lost.filter(line => !POINTS.test(line))).toEqual([]);
  game.close();
});

it('the sea', async () => {
  made.clear();
  const sea = await OpenMap.open(SIZE);
  expect(lostParts(ms => sea.run(ms))).toEqual([]);
  sea.close();
});
