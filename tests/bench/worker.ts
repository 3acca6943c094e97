// One of the processes that measure games for run.ts.

import { SCENE_LOADERS } from '../../src/shell/sceneLoaders';
import { measure } from './measure';

process.on('message', async ({ id, width, height }: Parameters<typeof measure>[1] & { id: string }) => {
  process.send?.(await measure(id as Parameters<typeof measure>[0], { width, height }));
});
process.send?.([...SCENE_LOADERS.keys()]);
