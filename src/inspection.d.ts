// The hooks that the game publishes on the page's global object for outside tools. Nothing in the game reads
// them.

import type { ActivityStage } from './activities/ActivityStage';
import type { HelpMove, HelpTarget } from './core/gameHelp';
import type { MapView } from './world/types';

/** What a tool may ask of a running activity. */
export interface InspectedScene {
  sys: { settings: { key: string } };
  stage?: ActivityStage;
  /** A plain record of the play; each thing stands there where it is seen. */
  getState(): unknown;
  helpMove?(): HelpMove | null | undefined;
  /** What the child can use now, and where: the way to find a control by its name. */
  helpTargets?(): HelpTarget[];
}

interface InspectedGame {
  canvas: HTMLCanvasElement;
  scene: { getScenes(active: true): InspectedScene[] };
}

declare global {
  var __island: { game(): InspectedGame | null; view(): MapView };
  // biome-ignore lint/suspicious/noExplicitAny: the map's records differ by member
  var __islandWorld: any;
}
