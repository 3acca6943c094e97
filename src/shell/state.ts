// The shell's one state record and the way to the page's elements. No behaviour lives here, so every module
// of the shell may import it.

import type Phaser from 'phaser';
import type { ActivityId } from '../core/activityIds';
import type { IslandMap } from '../world/create';
import type { MapView } from '../world/types';

interface ShellState {
  currentView: MapView;
  /** Where Back leaves the underwater view for. */
  underwaterReturnView: MapView;
  /** The 3D map with its labels; none where it could not be made. */
  islandMap: IslandMap | null;
  currentActivity: ActivityId | null;
  activityGame: Phaser.Game | null;
  /** Bumped by every opening and closing; late work compares the number it took at its start. */
  openGeneration: number;
  /** Stickers that get no reward dialog any more. */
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
