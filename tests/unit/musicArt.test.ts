import { Raycaster, Vector3 } from 'three';
import { beforeEach, expect, it } from 'vitest';
import type { ActivityStage } from '../../src/activities/ActivityStage';
import { musicCritterSpots } from '../../src/activities/Music/critters';
import { MusicClearingArt } from '../../src/activities/Music/diorama';
import { settings } from '../../src/core/settings';
import { testStage } from './testStage';

let stage: ActivityStage;
let art: MusicClearingArt;
beforeEach(() => {
  settings.reducedMotion = false;
  stage = testStage();
  art = new MusicClearingArt(stage);
});

const pass = (seconds: number) => {
  for (let time = 0; time < seconds; time += 0.05) stage.render(50);
};
const halos = () => art.fairies.map(({ halo }) => halo.visible);

it('has something under the feet of every critter that visits', () => {
  stage.scene.updateMatrixWorld(true);
  for (const spot of musicCritterSpots()) {
    if (!('perch' in spot)) continue;
    const { x, y, z } = spot.perch;
    const above = new Raycaster(new Vector3(x, y + 0.3, z), new Vector3(0, -1, 0));
    const [ground] = above.intersectObject(stage.root);
    const gap = ground.distance - 0.3;
    expect(Math.abs(gap), `${spot.kind} at ${x}, ${y}, ${z}`).toBeLessThan(0.06);
  }
});

it('lights the next fairy with her key, and beside her for a moment the one that sings', () => {
  art.hintFairy(3);
  pass(0.1);
  expect(art.keys.hintedNote).toBe(7);
  expect(halos()).toEqual([false, false, false, true, false]);
  art.flashFairy(1);
  pass(0.3);
  expect(halos()).toEqual([false, true, false, true, false]);
  pass(0.3);
  expect(halos()).toEqual([false, false, false, true, false]);
  art.clearFairies();
  pass(0.1);
  expect(halos()).not.toContain(true);
});

it('lets a held key sink slowly and a calm one at once', () => {
  const tilt = () => art.keys.pivots[4].rotation.x;
  art.key(4, true);
  pass(0.05);
  expect(tilt()).toBeGreaterThan(0.03);
  expect(tilt()).toBeLessThan(0.075);
  settings.reducedMotion = true;
  pass(0.05);
  expect(tilt()).toBeCloseTo(0.075, 6);
  art.key(4, false);
  pass(0.05);
  expect(tilt()).toBe(0);
});
