// How an activity tells its next move: from a named control or a point, perhaps to another, by a gesture.

import type { CatalogKey } from './locales';

export type HelpGesture = 'tap' | 'drag' | 'turn' | 'scrub' | 'hold';

/** A control's name, or a point in layout pixels of the scene. */
export type HelpReference = string | { x: number; y: number };

export interface HelpMove {
  from: HelpReference;
  to?: HelpReference;
  gesture?: HelpGesture;
}

/** A control: its centre and size in layout pixels of the scene. */
export interface HelpTarget {
  name: string;
  x: number;
  y: number;
  w: number;
  h: number;
}

/** The texts that name each gesture to the child. */
export const GESTURE_WORDS = {
  tap: 'core.gameHelp.1a0b97fc61d5',
  drag: 'core.gameHelp.757f3f873b3f',
  turn: 'core.gameHelp.b451eb7e6fe9',
  scrub: 'core.gameHelp.39f1a448a647',
  hold: 'core.gameHelp.74d998a813fb',
} as const satisfies Record<HelpGesture, CatalogKey>;
