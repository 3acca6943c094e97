// Something of the garden in the child's hand, and its way home.

import { type Object3D, Vector3 } from 'three';
import { ease } from '../../world/kit/easing';
import type { ActivityStage, ScreenPoint } from '../ActivityStage';
import { applyCarryPose, beginCarry, type CarryGrip, carryPoseAt, restoreCarry } from '../kits/carry';

const HOME_SECONDS = 0.28;

/** Where a thing is in the world, and how large. */
export interface WorldPose {
  position: Vector3;
  scale: Vector3;
}

/** Where the child let go of something. */
export interface HandPose extends WorldPose {
  /** To be called when it has left the child's eye: there it threw no shadow. */
  setDown(): void;
}

export class Carried {
  private readonly grip: CarryGrip;
  private readonly shadows: Object3D[] = [];
  private lifted = false;

  constructor(
    private readonly stage: ActivityStage,
    readonly model: Object3D,
    { x, y }: ScreenPoint,
  ) {
    this.grip = beginCarry(stage, model, x, y);
  }

  moveTo({ x, y }: ScreenPoint): void {
    if (!this.lifted) this.hideShadows();
    this.lifted = true;
    applyCarryPose(this.model, carryPoseAt(this.stage, x, y, this.grip));
  }

  /** Puts it back where it was taken from. Tells where the hand let go of it, if it was carried at all. */
  release(): HandPose | null {
    if (!this.lifted) return null;
    const { model, shadows } = this;
    const position = model.getWorldPosition(new Vector3());
    const scale = model.getWorldScale(new Vector3());
    restoreCarry(model, this.grip);
    const setDown = () => {
      for (const part of shadows) part.castShadow = true;
    };
    return { position, scale, setDown };
  }

  /** What hangs near the eye would throw its shadow over half the garden. */
  private hideShadows(): void {
    this.model.traverse(part => {
      if (!part.castShadow) return;
      part.castShadow = false;
      this.shadows.push(part);
    });
  }
}

/** Brings a thing that was let go back to where it stands now. */
export class WayHome {
  private readonly position: Vector3;
  private readonly scale: Vector3;
  private readonly from: WorldPose;
  private elapsed = 0;

  constructor(
    readonly model: Object3D,
    private readonly hand: HandPose,
  ) {
    const { position, scale } = hand;
    this.position = model.position.clone();
    this.scale = model.scale.clone();
    const parent = model.parent!;
    this.from = {
      position: parent.worldToLocal(position.clone()),
      scale: scale.clone().divide(parent.getWorldScale(new Vector3())),
    };
    this.advance(0);
  }

  /** True when it is there. */
  advance(step: number): boolean {
    this.elapsed += step;
    const part = ease(this.elapsed / HOME_SECONDS);
    this.model.position.lerpVectors(this.from.position, this.position, part);
    this.model.scale.lerpVectors(this.from.scale, this.scale, part);
    if (part < 1) return false;
    this.hand.setDown();
    return true;
  }
}
