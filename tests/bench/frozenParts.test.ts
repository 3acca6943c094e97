// Finds parts that should move, but stand still: a merge that wasn't told of a moving part has taken its shapes into a
// still mesh, and only an empty group moves.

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
const SEEN = 0.001;

/** Each part with the place in the code that first added it to another one, as an error, whose stack tells the line. */
const made = new Map<Object3D, Error>();
/** The objects that have parts. Other empty objects only mark a point, and need not be visible. */
const holders = new Set<Object3D>();
const { add } = Object3D.prototype;
Object3D.prototype.add = function (...parts) {
  const here = new Error();
  for (const part of parts) if (!made.has(part)) made.set(part, here);
  holders.add(this);
  return add.apply(this, parts);
};
afterAll(() => {
  Object3D.prototype.add = add;
});

/** The line of code that made the part, and that has to tell the merge of it. */
const lineOf = ({ stack }: Error) => stack?.match(/src\/(?!world\/kit)[^)\s]+/)?.[0] ?? '';

const poseOf = ({ position, quaternion, scale }: Object3D) => ({
  position: position.clone(),
  quaternion: quaternion.clone(),
  scale: scale.clone(),
});

/** Whether a part has moved so far that a child would see it. */
const hasMoved = (now: Object3D, { position, quaternion, scale }: ReturnType<typeof poseOf>) =>
  now.position.distanceTo(position) > SEEN ||
  now.scale.distanceTo(scale) > SEEN ||
  now.quaternion.angleTo(quaternion) > SEEN;

/** All parts of the scene that are visible themselves or have visible parts. */
function seenParts(): Set<Object3D> {
  const seen = new Set<Object3D>();
  for (const part of made.keys()) {
    if (!isMesh(part) && !('isPoints' in part) && !('isLight' in part)) continue;
    const line: Object3D[] = [];
    let node: Object3D | null = part;
    for (; node && !seen.has(node); node = node.parent) line.push(node);
    if (node || 'isScene' in line[line.length - 1]) for (const one of line) seen.add(one);
  }
  return seen;
}

/** The lines of code that made parts that move, but never show anything. */
function lostParts(run: (ms: number) => void, play?: () => void): string[] {
  const moved = new Set<Object3D>();
  const seen = new Set<Object3D>();
  for (let look = 0; look < LOOKS; look++) {
    const before = [...made.keys()].map(part => [part, poseOf(part)] as const);
    run(LOOK_MS);
    for (const [part, pose] of before) if (hasMoved(part, pose)) moved.add(part);
    for (const part of seenParts()) seen.add(part);
    play?.();
  }
  const lost = [...moved].filter(part => !seen.has(part) && (isMesh(part) || holders.has(part)));
  return [...new Set(lost.map(part => lineOf(made.get(part)!)))];
}

it.each([...SCENE_LOADERS.keys()])('%s: all that moves can be seen', async id => {
  made.clear();
  holders.clear();
  const game = await openGame(id, SIZE);
  game.run(500);
  const play = () => {
    const move = shownMove(game);
    if (move && game.listens) perform(game, move);
  };
  expect(lostParts(ms => game.run(ms), play)).toEqual([]);
  game.close();
});

it('the sea: all that moves can be seen', async () => {
  made.clear();
  holders.clear();
  const sea = await OpenMap.open(SIZE);
  expect(lostParts(ms => sea.run(ms))).toEqual([]);
  sea.close();
});
