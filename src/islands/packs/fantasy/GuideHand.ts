// The hand that shows the next move: it taps a prop, or leads it to its place.

import { MathUtils, type Object3D, type PerspectiveCamera, Quaternion, Vector3 } from 'three';
import type { ActivityStage } from '../../../activities/ActivityStage';
import { settings } from '../../../core/settings';
import { clamp01 } from '../../../world/kit/easing';
import { withoutShadows } from '../../../world/kit/shapes';

/** How the hand goes from a thing to its place, in ms. */
const WAY = { cycle: 3200, rest: 600, travel: 1800 };
/**
 * The hand's length on the screen in layout pixels, and in its model. It points from below, so that it hides no friend's
 * face, and from so far that its finger doesn't hide the sign of a small place.
 */
const SIZE = { pixels: 48, length: 0.8, below: 0.7 };
/** How much nearer to the camera than the thing the hand floats, as a part of the distance. */
const NEARER = 0.35;
/** Turns the flat hand towards the child, with its finger up and a little to the left, as a right hand taps. */
const HAND_TURN = new Quaternion()
  .setFromAxisAngle(new Vector3(0, 0, 1), 0.5)
  .multiply(new Quaternion().setFromAxisAngle(new Vector3(1, 0, 0), Math.PI / 2));

export class GuideHand {
  constructor(
    private readonly stage: ActivityStage,
    private readonly hand: Object3D,
  ) {
    hand.visible = false;
    stage.root.add(withoutShadows(hand));
  }

  /** Call it once a frame. Without `from`, the hand is hidden. */
  show(from?: Object3D, to?: Object3D): void {
    const { hand, stage } = this;
    hand.visible = from !== undefined;
    if (!from) return;
    const camera = stage.camera as PerspectiveCamera;
    const point = from.getWorldPosition(hand.position);
    if (to) point.lerp(to.getWorldPosition(new Vector3()), settings.reducedMotion ? 0 : partOfWay());
    point.lerp(camera.position, NEARER);
    const slope = Math.tan(MathUtils.degToRad(camera.fov) / 2);
    const pixel = (2 * slope * Math.max(0.1, point.distanceTo(camera.position))) / stage.H;
    const size = (SIZE.pixels * pixel) / SIZE.length;
    hand.scale.setScalar(size);
    hand.quaternion.copy(camera.quaternion).multiply(HAND_TURN);
    point.addScaledVector(new Vector3(0, 0, 1).applyQuaternion(hand.quaternion), SIZE.below * size);
  }
}

const partOfWay = () => clamp01(((performance.now() % WAY.cycle) - WAY.rest) / WAY.travel);
