// The rings that point at things: at the next move, at the thing that a tap has chosen, and after a mistake at the
// right place.

import { MeshBasicMaterial, MeshStandardMaterial, Vector3 } from 'three';
import type { ActivityStage } from '../../../activities/ActivityStage';
import { PointingRing } from '../../workshop/PointingRing';
import type { OrchardInput } from './orchardWork';

const AROUND = 1.3;
const NEXT = { around: 1.25, least: 0.3 };

export interface Pointed {
  next?: OrchardInput;
  chosen?: OrchardInput;
  meant?: OrchardInput;
}

export class MoveRings {
  private readonly next: PointingRing;
  private readonly chosen: PointingRing;
  private readonly meant: PointingRing;

  constructor(stage: ActivityStage) {
    const glow = { color: 0xffd36c, emissive: 0xffc455, emissiveIntensity: 0.6, opacity: 0.85 };
    const flat = { transparent: true, opacity: 0.9, depthTest: false };
    const shining = new MeshStandardMaterial({ ...flat, ...glow });
    this.next = new PointingRing(stage, 0.045, shining).named('orchard-next-cue');
    this.chosen = new PointingRing(stage, 0.08, new MeshBasicMaterial({ ...flat, color: 0xf1ce78 }));
    this.meant = new PointingRing(stage, 0.07, new MeshBasicMaterial({ ...flat, color: 0xffd56b }));
  }

  /** `now` is in ms; `calm` keeps the rings from pulsing. */
  show({ next, chosen, meant }: Pointed, now: number, calm: boolean): void {
    const beat = (depth: number, ms: number) => (calm ? 1 : 1 + depth * Math.sin(now / ms));
    const nextSize = Math.max(NEXT.least, NEXT.around * (next?.radius ?? 0));
    this.next.show(next?.object, nextSize * beat(0.08, 240), next?.room);
    this.chosen.show(chosen?.object, sizeOf(chosen));
    this.meant.show(meant?.object, sizeOf(meant) * beat(0.12, 120));
  }
}

const sizeOf = (input?: OrchardInput): number =>
  input ? AROUND * input.radius * input.object.getWorldScale(new Vector3()).x : 0;
