import type { Object3D } from 'three';
import type { ActivityStage, ScreenPoint } from '../ActivityStage';
import { applyCarryPose, beginCarry, type CarryGrip, carryPoseAt, restoreCarry } from '../kits/carry';

/** Something of the garden in the child's hand. */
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

  /** Puts it back where it was taken from. */
  release(): void {
    if (this.lifted) restoreCarry(this.model, this.grip);
    for (const part of this.shadows) part.castShadow = true;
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
