// Invites an activity's critters and the small life around its scenery, in one call from `create`.

import { settings } from '../../core/settings';
import type { BaseActivity } from '../BaseActivity';
import type { Hand } from '../hand/Hand';
import type { AmbientSet } from './ambience';
import type { ControlRect } from './clearance';
import type { CritterSpot } from './spot';
import { bindCritterTaps, CritterVisits, controlRects } from './visits';

export interface Invitation {
  spots: readonly CritterSpot[];
  ambience: AmbientSet;
  /** Visitors keep clear of its things, and come only while it rests. */
  hand?: Pick<Hand<unknown>, 'seen'> & Partial<Pick<Hand<unknown>, 'current'>>;
  /** The child is busy: nobody comes, and no tap reaches a visitor. */
  blocked?(): boolean;
  /** What must stay free besides the scene's press zones. */
  keepClear?(): readonly ControlRect[];
  /** Whether a press there belongs to the game although no press zone lies there. */
  taken?(x: number, y: number): boolean;
}

/** Returns what moves them all on by a frame; the scene calls it as long as it is not paused. */
export function inviteCritters(scene: BaseActivity, invitation: Invitation): (step: number) => void {
  const { spots, ambience, hand, keepClear, taken } = invitation;
  const blocked = () => (hand?.current ?? null) !== null || (invitation.blocked?.() ?? false);
  const visits = new CritterVisits(
    {
      stage: scene.stage,
      W: scene.W,
      H: scene.H,
      controls: () => [...controlRects(scene), ...(hand?.seen() ?? []), ...(keepClear?.() ?? [])],
      blocked,
      reducedMotion: () => settings.reducedMotion,
    },
    spots,
  );
  // After the hand, which has taken the press if it was for a thing.
  bindCritterTaps(scene, visits, taken);
  scene.onCleanup(() => visits.dispose());
  return step => {
    visits.update(step);
    ambience.update(step, settings.reducedMotion);
  };
}
