import type { Object3D } from 'three';
import { beforeEach, describe, expect, it } from 'vitest';
import type { ActivityStage } from '../../../src/activities/ActivityStage';
import { orchardVisitors } from '../../../src/islands/packs/growing/ambience';
import { ORCHARD_KINDS, type OrchardKind } from '../../../src/islands/packs/growing/kinds';
import { orchardCameraView, orchardScenery } from '../../../src/islands/packs/growing/scenery';
import { objectsNamed } from '../../../src/world/kit/objectsNamed';
import { testStage } from '../testStage';

let stage: ActivityStage;
beforeEach(() => {
  stage = testStage(1000, 700);
});

const count = (root: Object3D, name: string) => objectsNamed(root, name).length;

const EVERYWHERE = { 'orchard-grass-tuft': 18, 'orchard-sky-cloud': 4 };
const ON_THE_LANE = { 'orchard-branched-tree': 8, 'orchard-cottage-chimney': 1 };
const FRIEND = { 'orchard-neighbour-head': 1, 'orchard-neighbour-eye': 2 };

it.each<[OrchardKind, Record<string, number>]>([
  ['harvest', ON_THE_LANE],
  ['pollinate', ON_THE_LANE],
  ['cider', ON_THE_LANE],
  ['streams', { 'orchard-branched-tree': 14 }],
  ['nursery', { 'orchard-neighbour-head': 2, 'orchard-branched-tree': 8, 'orchard-nursery-place': 1 }],
  [
    'market',
    { ...FRIEND, 'orchard-branched-tree': 9, 'orchard-cottage-chimney': 1, 'orchard-market-place': 1 },
  ],
])('%s keeps what its life is looked for by', (kind, expected) => {
  const root = orchardScenery(stage, kind);
  const names = { ...EVERYWHERE, ...expected };
  expect(Object.fromEntries(Object.keys(names).map(name => [name, count(root, name)]))).toEqual(names);
});

describe('visitors', () => {
  it.each(ORCHARD_KINDS)('of %s find a free place in the village', kind => {
    const { life } = orchardScenery(stage, kind).userData;
    const options = { taken: () => [], paused: () => false, calm: () => false, play: () => undefined };
    const director = orchardVisitors(stage, life, options);
    expect(director.visitors).toHaveLength(2);
    for (const { kind: visitor } of director.visitors)
      expect(
        director.diagnose(visitor).some(({ usable }) => usable),
        visitor,
      ).toBe(true);
  });
});

it('the camera comes nearer on wide screens and rises on tall ones', () => {
  expect(orchardCameraView(2, 'streams')).toMatchObject({ position: [0, 5.4, 10.8], fov: 44 });
  expect(orchardCameraView(1.5, 'streams')).toMatchObject({ position: [0, 5.4, 13], target: [0, 1.5, -1] });
  expect(orchardCameraView(0.5, 'cider')).toMatchObject({ position: [0, 6.2, 14.2], target: [0, 2, -1] });
});
