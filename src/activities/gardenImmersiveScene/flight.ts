import { type Object3D, Vector3 } from 'three';
import { clamp01 } from '../../world/kit/easing';
import type { ActivityStage } from '../ActivityStage';

const CALM_SECONDS = 0.18;
const HOP = { full: 1.1, calm: 0.15 };

/** Carries something through the air in a small arc: a caterpillar to its leaf, a flower to the basket. */
export class Flight {
  private readonly from: Vector3;
  private readonly duration: number;
  private readonly hop: number;
  private elapsed = 0;

  constructor(
    stage: ActivityStage,
    readonly model: Object3D,
    private readonly to: Vector3,
    seconds: number,
    calm: boolean,
  ) {
    this.from = model.getWorldPosition(new Vector3());
    this.duration = calm ? CALM_SECONDS : seconds;
    this.hop = calm ? HOP.calm : HOP.full;
    stage.root.attach(model);
  }

  /** True when it has landed. */
  advance(step: number): boolean {
    this.elapsed += step;
    const part = clamp01(this.elapsed / this.duration);
    this.model.position.lerpVectors(this.from, this.to, part);
    this.model.position.y += this.hop * Math.sin(part * Math.PI);
    return part === 1;
  }
}
