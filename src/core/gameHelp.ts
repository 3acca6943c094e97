// How an activity tells its next move: from a named control or a point, perhaps to another, by a gesture.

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
