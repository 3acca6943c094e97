// The living sea: what the shell may ask of it.

import type { MapView } from '../types';

export interface WorldMap {
  readonly canvas: HTMLCanvasElement;
  /** True from the moment a travel is announced until its camera move ends. */
  readonly busy: boolean;
  /** Written by the shell while an activity is open. */
  paused: boolean;
  readonly helpVisible: boolean;
  toggleHelp(): void;
  go(view: MapView): void;
  enterIsland(): void;
  enterKingdom(): void;
  enterExtra(islandId: string): void;
  /** Records for outside inspection, read by nothing in the app. */
  readonly inspection: Record<string, unknown>;
}
