import { Box3, Vector3 } from 'three';
import { beforeEach, expect, it } from 'vitest';
import { beePath } from '../../src/activities/gardenImmersiveScene/bee';
import { GardenArt } from '../../src/activities/gardenImmersiveScene/diorama';
import { type GardenState, newGardenState } from '../../src/activities/gardenImmersiveScene/rules';
import { testStage } from './testStage';

let state: GardenState;
beforeEach(() => {
  state = newGardenState();
  state.beds[0] = { kind: 1, water: 1, pest: true };
});

function garden(W = 800, H = 600): GardenArt {
  const art = new GardenArt(testStage(W, H));
  art.sync(state);
  return art;
}

it('is found as it was left: plants at full size, and no cloud before a sun that shines', () => {
  state.sunny = true;
  const art = garden();
  art.animate(1, 0.02, state, false);
  expect(art.plants[0]?.scale.x).toBe(1);
  expect(art.cloud.visible).toBe(false);
});

it('lets a plant pop up when its look changes, not when it is drawn again', () => {
  const art = garden();
  const sizeAfter = (bed: (typeof state.beds)[0], calm = false) => {
    art.updatePlant(0, bed, state.sunny);
    art.animate(5, 0.02, state, calm);
    return art.plants[0]?.scale.x;
  };
  expect(sizeAfter({ kind: 1, water: 2, pest: false })).toBe(1);
  state.sunny = true;
  expect(sizeAfter({ kind: 1, water: 2, pest: false })).toBeLessThan(0.7);
  art.animate(5.6, 0.02, state, false);
  expect(art.plants[0]?.scale.x).toBeCloseTo(1);
  expect(sizeAfter({ kind: 1, water: 1, pest: false }, true)).toBeCloseTo(1);
});

it('shows each of its beds, tools and friends in every shape of screen', () => {
  for (const [W, H] of [
    [390, 844],
    [844, 390],
    [768, 1024],
    [1280, 720],
  ]) {
    const art = garden(W, H);
    const { stage, seeds, can, basket, leaf, beds, cloud } = art;
    stage.scene.updateMatrixWorld(true);
    for (const thing of [...seeds, can, basket, leaf, ...beds, cloud]) {
      const { x, y, visible } = stage.project(thing);
      expect(visible && x > 24 && x < W - 24 && y > 24 && y < H - 24, `${W} × ${H}: ${x}, ${y}`).toBe(true);
    }
  }
});

it.each([
  [320, 1024],
  [390, 844],
])('lets no thing on the bench stand in another, at %i by %i', (W, H) => {
  const { seeds, can, basket } = garden(W, H);
  const boxes = [...seeds, can, basket].map(thing => new Box3().setFromObject(thing, true));
  const inside = boxes.map(box => boxes.filter(other => other.intersectsBox(box)).length);
  expect(inside).toEqual([1, 1, 1, 1, 1]);
});

it('lets the bee look where it flies', () => {
  for (const time of [0, 1.3, 4, 7.7]) {
    const [now, next] = [time, time + 1e-4].map(t => new Vector3(...beePath(t).position));
    const way = next.sub(now).divideScalar(1e-4);
    const { velocity, yaw, pitch } = beePath(time);
    expect(way.distanceTo(new Vector3(...velocity))).toBeLessThan(0.001);
    const nose = new Vector3(Math.cos(pitch), Math.sin(pitch), 0).applyAxisAngle(new Vector3(0, 1, 0), yaw);
    expect(nose.angleTo(way)).toBeLessThan(0.001);
  }
  expect(beePath(3, true)).toEqual(beePath(9, true));
});
