import { type Object3D, Vector3 } from 'three';
import { clamp01 } from '../../world/kit/easing';
import type { ActivityStage } from '../ActivityStage';
import { type CarryPose, worldPose } from '../kits/carry';
import type { HandPose } from './carried';

const CALM_SECONDS = 0.18;
const HOP = { full: 1.1, small: 0.15 };

interface Landing {
  position: Vector3;
  /** The size of what stays there. */
  scale: number;
}

/** Carries something through the air in a small arc: a caterpillar to its leaf, a flower to the basket. */
export class Flight {
  private readonly from: CarryPose;
  private readonly scale: Vector3;
  private readonly duration: number;
  private readonly hop: number;
  private elapsed = 0;

  /** It sets off from the child's hand, or from where it stands. */
  constructor(
    stage: ActivityStage,
    readonly model: Object3D,
    private readonly to: Landing,
    seconds: number,
    calm: boolean,
    hand: HandPose | null,
  ) {
    stage.root.attach(model);
    this.from = hand ?? worldPose(model);
    this.scale = new Vector3().setScalar(to.scale);
    this.duration = calm ? CALM_SECONDS : seconds;
    this.hop = calm || hand ? HOP.small : HOP.full;
    this.advance(0);
  }

  /** True when it has landed. */
  advance(step: number): boolean {
    this.elapsed += step;
    const part = clamp01(this.elapsed / this.duration);
    this.model.position.lerpVectors(this.from.position, this.to.position, part);
    this.model.position.y += this.hop * Math.sin(part * Math.PI);
    this.model.scale.lerpVectors(this.from.scale, this.scale, part);
    return part === 1;
  }
}
