// The watering can flies to a bed, waters it, and comes home. It runs on the page's clock: a pour that goes on while
// the game sleeps is over when it wakes.

import { Vector3 } from 'three';
import { clamp01, ease } from '../../world/kit/easing';
import { type CarryPose, worldPose } from '../kits/carry';
import type { HandPose } from './carried';
import type { GardenArt } from './diorama';

const { sin, cos, PI } = Math;
const MS = { full: 1800, calm: 450 };
const TILT = 0.7;

export class Pour {
  /** From 0 to 1. */
  fraction = 0;
  private readonly startedAt = performance.now();
  private readonly duration: number;
  private readonly home: CarryPose;
  private readonly from: CarryPose;
  private readonly above: Vector3;
  private readonly soil: Vector3;

  /** The can sets off from the child's hand, or from the bench. */
  constructor(
    private readonly art: GardenArt,
    bed: number,
    calm: boolean,
    private readonly hand: HandPose | null,
  ) {
    this.home = worldPose(art.can);
    this.from = hand ?? this.home;
    this.duration = calm ? MS.calm : MS.full;
    this.soil = art.beds[bed].position.clone().add(new Vector3(0, 0.3, 0));
    this.above = this.soil.clone().add(new Vector3(1.05, 2.1, 0.1));
  }

  /** True when it is over. */
  advance(): boolean {
    const { art, from, above, home } = this;
    const r = clamp01((performance.now() - this.startedAt) / this.duration);
    this.fraction = r;
    const out = clamp01(r / 0.25);
    const back = clamp01((r - 0.8) / 0.2);
    art.can.position.lerpVectors(from.position, above, ease(out)).lerp(home.position, ease(back));
    art.can.scale.lerpVectors(from.scale, home.scale, ease(out));
    art.can.rotation.y = art.canYaw * (1 - out + back);
    art.can.rotation.z = TILT * sin(clamp01((r - 0.15) / 0.7) * PI);
    if (out === 1) this.hand?.setDown();
    this.rain(r);
    if (r < 1) return false;
    art.restCan();
    return true;
  }

  private rain(r: number): void {
    const { art, soil } = this;
    const tip = art.spout.getWorldPosition(new Vector3());
    art.droplets.forEach((drop, index, all) => {
      drop.visible = r > 0.25 && r < 0.82;
      const fall = (4 * r + index / all.length) % 1;
      drop.position.lerpVectors(tip, soil, fall);
      drop.position.x += 0.12 * fall * sin(2.4 * index);
      drop.position.z += 0.12 * fall * cos(2.4 * index);
    });
  }
}
