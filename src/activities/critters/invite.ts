// Sets up an activity's visitors and the small life around its scenery, in one call from `create`.

import type { Input } from 'phaser';
import type { ScreenPoint } from '../../core/screenPoint';
import { settings } from '../../core/settings';
import type { BaseActivity } from '../BaseActivity';
import { takenIn } from '../guests/Room';
import type { Touchables } from '../hand/Touchables';
import type { AmbientSet } from './ambience';
import { CritterVisits } from './CritterVisits';
import type { CritterSpot } from './kinds';

interface Invitation {
  spots: readonly CritterSpot[];
  ambience: AmbientSet;
  /** Visitors come only while the hand is idle, and answer a tap only where it hits none of the game's things. */
  hand: Pick<Touchables<unknown>, 'at'> & { current?: unknown };
  /** The child is busy: nobody comes, and no tap reaches a visitor. */
  blocked?(): boolean;
}

/**
 * Returns a function that moves them all on by a frame. The scene calls it in every frame in which it is not paused.
 */
export function inviteCritters(scene: BaseActivity, invitation: Invitation): (step: number) => void {
  const { spots, ambience, hand } = invitation;
  const visits = new CritterVisits(
    {
      stage: scene.stage,
      taken: () => takenIn(scene),
      blocked: () => Boolean(hand.current) || (invitation.blocked?.() ?? false),
      reducedMotion: () => settings.reducedMotion,
    },
    spots,
  );
  bindCritterTaps(scene, visits, point => hand.at(point) !== undefined);
  scene.onCleanup(() => visits.dispose());
  return step => {
    visits.update(step);
    ambience.update(step, settings.reducedMotion);
  };
}

function bindCritterTaps(
  scene: BaseActivity,
  visits: CritterVisits,
  overControlAt: (point: ScreenPoint) => boolean,
): void {
  scene.input.on('pointerdown', (pointer: Input.Pointer) => {
    const point = scene.scenePoint(pointer);
    visits.tap(point.x, point.y, overControlAt(point));
  });
}
