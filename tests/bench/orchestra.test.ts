import { Vector3 } from 'three';
import { expect, it, onTestFinished } from 'vitest';
import type { BaseActivity } from '../../src/activities/BaseActivity';
import { gapTo, outlineOf } from '../../src/activities/hand/outline';
import { ChildsHand } from './childsHand';
import { awaitMove, perform } from './helpPlayer';
import { openGame } from './openGame';
import { SHAPES } from './shapes';

/** The middle and the radius of the glowing ring, in layout pixels. */
function ringOf({ stage }: BaseActivity) {
  const ring = stage.root.getObjectByName('next-step-cue')!;
  const edge = new Vector3(ring.scale.x, 0, 0).applyQuaternion(stage.camera.quaternion).add(ring.position);
  const [middle, rim] = [stage.project(ring), edge.project(stage.camera)];
  const { x, y } = middle;
  return { x, y, radius: Math.hypot(((rim.x + 1) * stage.W) / 2 - x, ((1 - rim.y) * stage.H) / 2 - y) };
}

it.each(SHAPES)('the ring holds one instrument alone on a screen of $width × $height', async size => {
  const game = await openGame('g-underwater-orchestra', size);
  try {
    const { scene } = game;
    const found = new Set<string>();
    for (let moves = 0; moves < 10; moves++) {
      const move = awaitMove(game);
      game.run(100);
      const { x, y, radius } = ringOf(scene);
      const held = scene.touchables!.seen().filter(one => Math.hypot(one.x - x, one.y - y) < radius);
      expect(held.map(({ name }) => name)).toEqual([move.from]);
      found.add(move.from);
      perform(game, move);
      game.run(1000);
    }
    expect(found.size).toBe(5);
  } finally {
    game.close();
  }
});

it.each(SHAPES)('a new player comes from behind the octopus on a screen of $width × $height', async size => {
  const game = await openGame('g-underwater-orchestra', size);
  try {
    const { stage, touchables } = game.scene;
    const player = touchables!.thing('g-underwater-orchestra-player-0')!.object;
    const [octopus] = touchables!.thing('g-underwater-orchestra-listen')!.also!;
    while (!player.visible) perform(game, awaitMove(game));
    const gap = () => gapTo(outlineOf(stage, octopus, new Set())!, stage.project(player));
    expect(gap()).toBe(0);
    game.run(2000);
    expect(gap()).toBeGreaterThan(0);
  } finally {
    game.close();
  }
});

it('the band stays where it is when its last tune is played once more', async () => {
  const child = await ChildsHand.open('g-underwater-orchestra');
  const { game } = child;
  onTestFinished(() => game.close());
  child.playOn();
  child.tap('listen');
  for (let notes = 0; notes < 5; notes++) {
    perform(game, awaitMove(game));
    game.run(100);
  }
  const { object } = game.scene.touchables!.thing('g-underwater-orchestra-player-2')!;
  expect(child.state).toMatchObject({ mode: 'bow' });
  expect(object.position.x).toBe(1.5);
});

it('a tune that a changed window cuts short waits until the child asks for it again', async () => {
  const child = await ChildsHand.open('g-underwater-orchestra');
  const { game } = child;
  onTestFinished(() => game.close());
  game.tap(child.at('listen'));
  game.run(1500);
  expect(child.state).toMatchObject({ mode: 'listen' });
  game.turn(320, 400);
  expect(child.state).toMatchObject({ mode: 'ready', cue: 'listen' });
  child.playOn();
  expect(child.state).toMatchObject({ mistakes: 0, ensemble: 3 });
});
