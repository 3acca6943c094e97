// The shell's shared state, and `element`, which finds the page's elements. Every module of the shell may import it.

import type Phaser from 'phaser';
import type { ActivityId } from '../core/activityIds';
import type { IslandMap } from '../world/createWorldMap';
import type { MapView } from '../world/types';

interface ShellState {
  currentView: MapView;
  /** The view that Back leads to from the underwater view. */
  underwaterReturnView: MapView;
  /** The 3D map with its labels. Null while it is being made, and on devices that can't show 3D. */
  islandMap: IslandMap | null;
  currentActivity: ActivityId | null;
  activityGame: Phaser.Game | null;
  /** Counts the openings and closings of activities, so that work which ends late can see that it is outdated. */
  openGeneration: number;
  /** The stickers that have had their reward dialog, or were won on an earlier visit. */
  celebratedStickers: Set<ActivityId>;
  helpOverlayClose: (() => void) | null;
  titleStarted: boolean;
  stickerBookPage: number;
}

export const shell: ShellState = {
  currentView: 'sea',
  underwaterReturnView: 'sea',
  islandMap: null,
  currentActivity: null,
  activityGame: null,
  openGeneration: 0,
  celebratedStickers: new Set(),
  helpOverlayClose: null,
  titleStarted: false,
  stickerBookPage: 0,
};

/** An element of the page skeleton, by its id. */
export function element<T extends HTMLElement = HTMLElement>(id: string): T {
  return document.getElementById(id) as T;
}
