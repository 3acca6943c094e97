// A slow tablet stands still while it makes a program for a kind of material. It forgets the program with the last
// material of that kind. So no move may take the last one away and then bring another.

import type { Material, Mesh } from 'three';
import { expect, it } from 'vitest';
import { SCENE_LOADERS } from '../../src/shell/sceneLoaders';
import { awaitMove, perform } from './helpPlayer';
import { openGame } from './openGame';

const PACE_MS = 300;

/** What a program depends on, as far as the games' materials differ. */
const kindOf = (material: Material) => {
  const { type, side, vertexColors, transparent, map, fog } = material as Material & {
    map?: object;
    fog?: boolean;
  };
  return [type, side, vertexColors, transparent, Boolean(map), fog, material.customProgramCacheKey()].join();
};

it.each([...SCENE_LOADERS.keys()])('%s', async id => {
  const game = await openGame(id, { width: 844, height: 390 });
  const loaded = new Map<string, Set<Material>>();
  let again = 0;
  const load = (material: Material) => {
    const kind = kindOf(material);
    const same = loaded.get(kind);
    if (same?.has(material)) return;
    if (same?.size === 0) again++;
    loaded.set(kind, (same ?? new Set()).add(material));
    material.addEventListener('dispose', () => loaded.get(kind)!.delete(material));
  };
  game.everyFrame = () =>
    game.scene.stage.scene.traverseVisible(part => {
      for (const material of [(part as Mesh).material ?? []].flat()) load(material);
    });
  while (!game.hasSticker) {
    perform(game, awaitMove(game));
    game.run(PACE_MS);
  }
  game.close();
  // A new round may begin before the sticker comes, and bring back what the last one had at its start.
  expect(again).toBeLessThan(2);
});
