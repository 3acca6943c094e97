// The watering can flies to a bed, waters it, and comes home. It goes by the page's clock: while the page is hidden, a
// pour comes to its end.

import { Vector3 } from 'three';
import { clamp01, ease } from '../../world/kit/easing';
import type { GardenArt } from './diorama';

const { sin, cos, PI } = Math;
const MS = { full: 1800, calm: 450 };
const TILT = 0.7;
/** The can reaches the bed after this part of the time. */
const THERE = 0.25;

/** Where the can stands over a bed's soil. */
export const canOver = (bed: Vector3) => bed.clone().add(new Vector3(1.05, 2.4, 0.1));

export class GardenPour {
  /** How much of the time is over, from 0 to 1. */
  fraction = 0;
  private readonly startedAt = performance.now();
  private readonly duration: number;
  private readonly home: Vector3;
  private readonly above: Vector3;
  private readonly soil: Vector3;

  /** If the child has `brought` the can, it flies on from the finger and not from the bench. */
  constructor(
    private readonly art: GardenArt,
    readonly bed: number,
    calm: boolean,
    private readonly brought: boolean,
  ) {
    this.duration = calm ? MS.calm : MS.full;
    this.home = art.can.position.clone();
    this.soil = art.beds[bed].position.clone().add(new Vector3(0, 0.3, 0));
    this.above = canOver(art.beds[bed].position);
    this.advance();
  }

  /** Returns true when the pour is over. */
  advance(): boolean {
    const { art, above, home, brought } = this;
    const r = clamp01((performance.now() - this.startedAt) / this.duration);
    this.fraction = r;
    const out = brought ? 1 : clamp01(r / THERE);
    const back = clamp01((r - 0.8) / 0.2);
    art.can.position.lerpVectors(home, above, ease(out)).lerp(home, ease(back));
    art.can.rotation.y = art.canYaw * (1 - out + back);
    art.can.rotation.z = TILT * sin(clamp01((r - 0.15) / 0.7) * PI);
    this.rain(r);
    return r === 1;
  }

  private rain(r: number): void {
    const { art, soil } = this;
    const tip = art.spout.getWorldPosition(new Vector3());
    art.droplets.forEach((drop, index, all) => {
      drop.visible = r > THERE && r < 0.82;
      const fall = (4 * r + index / all.length) % 1;
      drop.position.lerpVectors(tip, soil, fall);
      drop.position.x += 0.12 * fall * sin(2.4 * index);
      drop.position.z += 0.12 * fall * cos(2.4 * index);
    });
  }
}
