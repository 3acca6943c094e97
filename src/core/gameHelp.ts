// The terms in which an activity tells the help its next move: a gesture at one control, or from one to another.

import type { CatalogKey } from './locales';
import type { ScreenPoint } from './screenPoint';

export type HelpGesture = 'tap' | 'drag' | 'turn' | 'scrub' | 'hold';

/** A control's name, or a point in the scene's layout pixels. */
export type HelpReference = string | ScreenPoint;

export interface HelpMove {
  from: HelpReference;
  to?: HelpReference;
  gesture?: HelpGesture;
}

/** A control, with its centre and size in the scene's layout pixels. */
export interface HelpTarget extends ScreenPoint {
  name: string;
  w: number;
  h: number;
}

/** The word for each gesture that the child sees and hears. */
export const GESTURE_WORDS = {
  tap: 'core.gameHelp.1a0b97fc61d5',
  drag: 'core.gameHelp.757f3f873b3f',
  turn: 'core.gameHelp.b451eb7e6fe9',
  scrub: 'core.gameHelp.39f1a448a647',
  hold: 'core.gameHelp.74d998a813fb',
} as const satisfies Record<HelpGesture, CatalogKey>;
