import { expect, it } from 'vitest';
import { MAKER_KINDS } from '../../../src/islands/packs/makers/kinds';
import { buildMakerSetting } from '../../../src/islands/packs/makers/setting';
import { testStage } from '../testStage';
import { frameTriangles } from './frameTriangles';

it.each(MAKER_KINDS)('%s is set where the work has most of a frame to itself', kind => {
  const { world } = buildMakerSetting(testStage(844, 390), kind);
  expect(frameTriangles(world)).toBeLessThan(150_000);
});
