// Something of the garden in the child's hand, and its way home.

import type { Object3D } from 'three';
import { clamp01 } from '../../world/kit/easing';
import { hideShadows } from '../../world/kit/shapes';
import type { ActivityStage, ScreenPoint } from '../ActivityStage';
import {
  applyCarryPose,
  beginCarry,
  type CarryGrip,
  type CarryPose,
  carryPoseAt,
  glidePose,
  restoreCarry,
  worldPose,
} from '../kits/carry';

const HOME_SECONDS = 0.28;

/** Where the child let go of something. */
export interface HandPose extends CarryPose {
  /** To be called when it has left the child's eye: there it threw no shadow. */
  setDown(): void;
}

export class Carried {
  private readonly grip: CarryGrip;
  /** Once it is carried. */
  private setDown?: () => void;

  constructor(
    private readonly stage: ActivityStage,
    readonly model: Object3D,
    { x, y }: ScreenPoint,
  ) {
    this.grip = beginCarry(stage, model, x, y);
  }

  moveTo({ x, y }: ScreenPoint): void {
    this.setDown ??= hideShadows([this.model]);
    applyCarryPose(this.model, carryPoseAt(this.stage, x, y, this.grip));
  }

  /** Puts it back where it was taken from. Tells where the hand let go of it, if it was carried at all. */
  release(): HandPose | null {
    const { model, setDown } = this;
    if (!setDown) return null;
    const pose = worldPose(model);
    restoreCarry(model, this.grip);
    return { ...pose, setDown };
  }
}

/** Brings a thing that was let go back to where it stands now. */
export class WayHome {
  private readonly home: CarryPose;
  private elapsed = 0;

  constructor(
    readonly model: Object3D,
    private readonly hand: HandPose,
  ) {
    this.home = worldPose(model);
    this.advance(0);
  }

  /** True when it is there. */
  advance(step: number): boolean {
    this.elapsed += step;
    const part = clamp01(this.elapsed / HOME_SECONDS);
    applyCarryPose(this.model, glidePose(this.hand, this.home, part));
    if (part < 1) return false;
    this.hand.setDown();
    return true;
  }
}
