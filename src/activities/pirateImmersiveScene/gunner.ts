// Turns the cannon to what the child means to hit, and shows the flight before the shot.

import { Vector3 } from 'three';
import type { ScreenPoint } from '../../core/screenPoint';
import type { ActivityStage } from '../ActivityStage';
import { type AimLock, aimAhead, aimAtWater, type PirateAim, type Traffic } from './aim';
import { AimTrail } from './aimTrail';
import type { PirateDeckArt } from './diorama';

export class Gunner {
  private readonly trail: AimTrail;
  private aimed: PirateAim | null = null;

  constructor(
    private readonly stage: ActivityStage,
    private readonly art: PirateDeckArt,
  ) {
    this.trail = new AimTrail(stage);
  }

  get muzzle(): Vector3 {
    return this.art.cannon.muzzle.getWorldPosition(new Vector3());
  }

  /** The aim that the trail shows, if it is visible. */
  get aim(): PirateAim | null {
    return this.trail.root.visible ? this.aimed : null;
  }

  /** Turns the cannon to a target, or to the water under a point of the screen. */
  resolveAim(lock: AimLock | null, { x, y }: ScreenPoint, traffic: Traffic): PirateAim {
    const line = this.stage.screenRay(x, y);
    const aim = () => (lock ? aimAhead(lock, this.muzzle, traffic) : aimAtWater(line, this.muzzle));
    // Twice, since the first turn moves the muzzle.
    for (let turn = 0; turn < 2; turn++) {
      const { point, arc } = aim();
      this.art.orientCannon(point, arc);
    }
    return aim();
  }

  /** Aims where the finger points. Call this every frame, since the boats sail on under the finger. */
  drawAim(lock: AimLock | null, finger: ScreenPoint, traffic: Traffic): void {
    this.aimed = this.resolveAim(lock, finger, traffic);
    const { point, arc } = this.aimed;
    this.trail.show(this.muzzle, point, arc, lock !== null);
  }

  hideAim(): void {
    this.trail.hide();
  }
}
