// The types of the global variables that `shell/inspection` publishes for tests and tools.

import type { ActivityStage } from './activities/ActivityStage';
import type { HelpMove, HelpTarget } from './core/gameHelp';
import type { MapView } from './world/types';

/** The parts of a running activity that a tool may use. */
export interface InspectedScene {
  sys: { settings: { key: string } };
  stage?: ActivityStage;
  /** The state of play as a plain record, with the places where things are drawn. */
  getState(): unknown;
  helpMove?(): HelpMove | null | undefined;
  /** The controls that the child can use now, with their names and places. */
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
