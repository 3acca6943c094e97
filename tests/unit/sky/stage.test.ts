import type { Object3D, Vector3 } from 'three';
import { afterAll, expect, it, vi } from 'vitest';
import { settings } from '../../../src/core/settings';
import { buildSkyStage } from '../../../src/islands/packs/sky/stage';
import { screenOf, skyView } from '../../../src/islands/packs/sky/views';
import { skyVisitors } from '../../../src/islands/packs/sky/visitors';
import { testStage } from '../testStage';
import { SKY_PLACES } from './skyPlaces';

afterAll(() => vi.unstubAllGlobals());

const count = (root: Object3D, name: string) => {
  let found = 0;
  root.traverse(node => {
    if (node.name === name) found++;
  });
  return found;
};

it.each([...SKY_PLACES])('%s has a deck whose life stirs, and visitors', (_game, place) => {
  const stage = testStage();
  stage.setPerspective(skyView(screenOf(stage.W, stage.H), place.views).camera);
  const root = buildSkyStage(stage, place);
  const { setting } = place;
  const cotton = setting === 'cotton';
  expect(count(root, 'sky-edge-cloud')).toBe(22);
  expect(count(root, 'sky-plant')).toBe(cotton || setting === 'hall' ? 12 : 0);
  const flowers: Vector3[] = root.userData.flowers;
  expect(flowers).toHaveLength(cotton ? 16 : 0);

  const cloud = root.getObjectByName('sky-edge-cloud')!;
  const height = cloud.position.y;
  stage.render(50);
  expect(cloud.position.y).not.toBe(height);

  const visitors = skyVisitors(stage, setting, flowers, {
    taken: () => [],
    paused: () => false,
    calm: () => settings.reducedMotion,
    play: () => undefined,
  });
  for (const { kind, spots } of visitors.visitors) {
    expect(spots.length, kind).toBeGreaterThan(3);
    expect(visitors.summon(kind), kind).toBe(true);
    const visitor = visitors.current!;
    for (let time = 0; time < 4; time += 0.05) visitors.update(0.05);
    expect(visitor.phase, kind).toBe('stay');
    expect(visitor.tap(false), kind).toBe(true);
    for (let time = 0; time < 20; time += 0.05) visitors.update(0.05);
    expect(visitor.phase, kind).toBe('away');
  }
});
