// Loads each activity's scene class. Activities are imported only here, on demand, so the start page contains none.

import type { ActivityId } from '../core/activityIds';
import { PACK_ACTIVITIES } from '../islands';
import type { SceneClass } from '../islands/types';

type SceneLoader = () => Promise<SceneClass>;

export const SCENE_LOADERS: ReadonlyMap<ActivityId, SceneLoader> = new Map<ActivityId, SceneLoader>([
  ['bubbles', async () => (await import('../activities/bubblesImmersiveScene')).Bubbles],
  ['memory', async () => (await import('../activities/Memory')).Memory],
  ['icecream', async () => (await import('../activities/iceCreamImmersiveScene')).IceCream],
  ['drawing', async () => (await import('../activities/drawingImmersive')).Drawing],
  ['music', async () => (await import('../activities/Music')).Music],
  ['garden', async () => (await import('../activities/gardenImmersiveScene')).Garden],
  ['pirate', async () => (await import('../activities/pirateImmersiveScene')).Pirate],
  ['fireflies', async () => (await import('../activities/Fireflies')).Fireflies],
  ...PACK_ACTIVITIES.map(({ id, load }): [ActivityId, SceneLoader] => [id, load]),
]);
