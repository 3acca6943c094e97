// Finds the scene of each dragon game in its folder.

import type { DragonActivity } from './DragonActivity';
import type { DragonGameKind } from './dragonGames';

type DragonScene = new () => DragonActivity;

const SCENES = import.meta.glob<DragonScene>('./games/*/index.ts', { eager: true, import: 'default' });

export const dragonScene = (kind: DragonGameKind): DragonScene => SCENES[`./games/${kind}/index.ts`];
