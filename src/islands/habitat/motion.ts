// What moves in the scenery by itself. Where each thing is depends on the seconds played alone.

import { settings } from '../../core/settings';

/** Poses the moving things as they are after so many seconds of play. */
export type Motion = (age: number) => void;

/** All these motions as one. With calm motion everything stays where it is. */
export function calmly(motions: readonly Motion[]): Motion {
  const move: Motion = age => {
    for (const motion of motions) motion(age);
  };
  move(0);
  return age => {
    if (!settings.reducedMotion) move(age);
  };
}
