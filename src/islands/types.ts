// The records through which an island and its activities are known to the rest of the game.

import type Phaser from 'phaser';
import type { ActivityId } from '../core/activityIds';
import type { TextMap } from '../i18n';
import type { IslandMapContext } from '../world/types';

/** The class of an activity's scene; the shell makes it the only scene of a new 2D game. */
export type SceneClass = new () => Phaser.Scene;

export interface ActivityEntry {
  id: ActivityId;
  name: TextMap;
  icon: string;
  load(): Promise<SceneClass>;
}

export interface PackIsland {
  id: `isle-${string}`;
  name: TextMap;
  /** Hovers above the sea. */
  floating?: true;
  activities: readonly ActivityEntry[];
  buildMap(context: IslandMapContext): void;
}

export interface IslandPack {
  islands: readonly PackIsland[];
}
