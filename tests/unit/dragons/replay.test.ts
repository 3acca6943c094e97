import { type BufferGeometry, Mesh } from 'three';
import { expect, it, vi } from 'vitest';
import { DragonProps } from '../../../src/islands/packs/fantasy/DragonProps';
import { DRAGON_GAMES } from '../../../src/islands/packs/fantasy/dragonGames';
import { dragonScene } from '../../../src/islands/packs/fantasy/scenes';
import { testStage } from '../testStage';

vi.mock('phaser', () => ({ Scene: class {} }));

/** Counts the shapes in the graphics memory: each is there from when it is first drawn until it is disposed of. */
function shapesSeen(stage: ReturnType<typeof testStage>) {
  const held = new Set<BufferGeometry>();
  return () => {
    stage.root.traverse(part => {
      if (!(part instanceof Mesh) || held.has(part.geometry)) return;
      const { geometry } = part;
      held.add(geometry);
      const forget = () => {
        held.delete(geometry);
        geometry.removeEventListener('dispose', forget);
      };
      geometry.addEventListener('dispose', forget);
    });
    return held.size;
  };
}

it.each(DRAGON_GAMES)('%s keeps no shape of the rounds that it has put away', kind => {
  const stage = testStage();
  const hand = { cancel() {}, brings: () => false };
  const scene = Object.assign(new (dragonScene(kind))(), { stage, W: 800, H: 600, hand, status: {} });
  const play = scene as unknown as {
    props: DragonProps;
    state: { round: number };
    redraw(): void;
    replay(): void;
  };
  play.props = new DragonProps(scene);
  play.redraw();
  const shapes = shapesSeen(stage);
  const atFirst = shapes();
  expect(atFirst).toBeGreaterThan(5);
  for (let round = 1; round <= 36; round++) {
    play.replay();
    shapes();
  }
  expect(play.state.round).toBe(36);
  expect(shapes()).toBe(atFirst);
});
