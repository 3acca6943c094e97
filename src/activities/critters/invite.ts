// Invites an activity's critters and the small life around its scenery, in one call from `create`.

import { settings } from '../../core/settings';
import type { BaseActivity } from '../BaseActivity';
import type { Touchables } from '../hand/Touchables';
import type { AmbientSet } from './ambience';
import type { ControlRect } from './clearance';
import type { CritterSpot } from './spot';
import { bindCritterTaps, CritterVisits, controlRects } from './visits';

interface Invitation {
  spots: readonly CritterSpot[];
  ambience: AmbientSet;
  /** Visitors keep clear of its things, and come only while it rests. */
  hand: Pick<Touchables<unknown>, 'seen' | 'at'> & { current?: unknown };
  /** The child is busy: nobody comes, and no tap reaches a visitor. */
  blocked?(): boolean;
}

/** Hardly a thing fills the corners of its rectangle. */
const FILLED = 0.7;

const heart = ({ x, y, width, height }: ControlRect): ControlRect => ({
  x,
  y,
  width: FILLED * width,
  height: FILLED * height,
});

/** Returns what moves them all on by a frame; the scene calls it as long as it is not paused. */
export function inviteCritters(scene: BaseActivity, invitation: Invitation): (step: number) => void {
  const { spots, ambience, hand } = invitation;
  const visits = new CritterVisits(
    {
      stage: scene.stage,
      W: scene.W,
      H: scene.H,
      controls: () => [...controlRects(scene), ...hand.seen().map(heart)],
      blocked: () => Boolean(hand.current) || (invitation.blocked?.() ?? false),
      reducedMotion: () => settings.reducedMotion,
    },
    spots,
  );
  bindCritterTaps(scene, visits, (x, y) => hand.at({ x, y }) !== undefined);
  scene.onCleanup(() => visits.dispose());
  return step => {
    visits.update(step);
    ambience.update(step, settings.reducedMotion);
  };
}
