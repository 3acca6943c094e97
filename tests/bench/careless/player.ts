// A process that `Players` starts. It first sends the ids of all games, then measures a game for each message.

import type { ActivityId } from '../../../src/core/activityIds';
import { SCENE_LOADERS } from '../../../src/shell/sceneLoaders';
import { measure } from './measure';
import type { Job } from './Players';

process.on('message', async ({ id, effort, ...size }: Job) => {
  process.send?.(await measure(id as ActivityId, size, effort));
});
process.send?.([...SCENE_LOADERS.keys()]);
