// What an island and its activities tell the rest of the game.

import type { BaseActivity } from '../activities/BaseActivity';
import type { ActivityId } from '../core/activityIds';
import type { TextMap } from '../i18n';
import type { IslandMapContext } from '../world/types';

/** The class of an activity's scene; the shell makes it the only scene of a new 2D game. */
export type SceneClass = new () => BaseActivity & { create(): void };

export interface ActivityEntry {
  id: ActivityId;
  name: TextMap;
  icon: string;
  load(): Promise<SceneClass>;
}

export interface PackIsland {
  id: `isle-${string}`;
  name: TextMap;
  /** Whether the island hovers above the sea. */
  floating?: true;
  activities: readonly ActivityEntry[];
  buildMap(context: IslandMapContext): void;
}

export interface IslandPack {
  islands: readonly PackIsland[];
}
