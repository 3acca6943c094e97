// The mixture's leap into the vessel, out of the child's hand or straight from the bowl, and its bounce there.

import { Vector3 } from 'three';
import { playTone } from '../../core/sound';
import type { IceCreamFlavor } from '../playGameRules';
import type { ParlourArt } from './diorama';

const DURATION_MS = { calm: 120, dragged: 320, tapped: 680 };
const ABOVE_BOWL = 0.35;
const BOUNCE = { seconds: 0.3, growth: 0.12 };

export class ScoopFlight {
  private leap: { from: Vector3; started: number; duration: number } | null = null;
  /** Stage time of the last landing. */
  private landedAt = Number.NEGATIVE_INFINITY;

  constructor(private readonly art: ParlourArt) {}

  get flying(): boolean {
    return this.leap !== null;
  }

  start(flavors: readonly IceCreamFlavor[], hand: Vector3 | null, now: number, reduced: boolean): void {
    const { art } = this;
    const bowl = art.anchors.get('bowl')!.getWorldPosition(new Vector3());
    bowl.y += ABOVE_BOWL;
    const duration = reduced ? DURATION_MS.calm : hand ? DURATION_MS.dragged : DURATION_MS.tapped;
    this.leap = { from: hand ?? bowl, started: now, duration };
    art.startFlight(flavors);
    art.poseFlight(this.leap.from, art.scoopLanding(), 0);
  }

  stop(): void {
    this.leap = null;
    this.art.flyer.visible = false;
  }

  advance(time: number, now: number, reduced: boolean): void {
    const { leap, art } = this;
    if (!leap) {
      const sinceLanding = Math.min(1, (time - this.landedAt) / BOUNCE.seconds);
      const growth = reduced ? 0 : BOUNCE.growth * Math.sin(sinceLanding * Math.PI);
      art.dessertTop?.scale.setScalar(1 + growth);
      return;
    }
    const part = (now - leap.started) / leap.duration;
    art.poseFlight(leap.from, art.scoopLanding(), part);
    if (part < 1) return;
    this.leap = null;
    this.landedAt = time;
    playTone(640, 0.08);
  }
}
