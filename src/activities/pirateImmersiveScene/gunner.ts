// Finds what the child means to hit, turns the cannon to it, and shows the flight before the shot.

import { Vector3 } from 'three';
import type { ActivityStage, ScreenPoint } from '../ActivityStage';
import type { ControlZones } from '../kits/controlZones';
import { type AimLock, aimAhead, aimAtWater, type PirateAim, type Traffic } from './aim';
import { AimTrail } from './aimTrail';
import { boatName, gullName } from './controls';
import type { PirateDeckArt } from './diorama';
import type { Fleet } from './fleet';
import type { Flock } from './gulls';

/** How near to a target's middle a press must be, in layout pixels and as a part of the boat's zone. */
const NEAR = { boat: 31, boatPart: 0.75, gull: 32 };

export class Gunner {
  private readonly trail: AimTrail;

  constructor(
    private readonly stage: ActivityStage,
    private readonly art: PirateDeckArt,
    private readonly fleet: Fleet,
    private readonly flock: Flock,
    private readonly controls: ControlZones,
  ) {
    this.trail = new AimTrail(stage);
  }

  get muzzle(): Vector3 {
    return this.art.cannon.muzzle.getWorldPosition(new Vector3());
  }

  get showsAim(): boolean {
    return this.trail.root.visible;
  }

  /** The nearest boat or gull that a finger can mean there. */
  lockAt(point: ScreenPoint): AimLock | null {
    const { fleet, flock, art, stage } = this;
    const ray = stage.screenRay(point.x, point.y);
    const distance = (name: string, reach: (width: number) => number) => {
      const { x, y, width } = this.controls.get(name)!.zone;
      const away = Math.hypot(x - point.x, y - point.y);
      return away < reach(width) ? away : Number.POSITIVE_INFINITY;
    };
    const boats = fleet.boats.flatMap(({ inSight, down }, index) => {
      if (!inSight || down || !fleet.reached(index, ray, art.occluders[0])) return [];
      const reach = (width: number) => Math.max(NEAR.boat, NEAR.boatPart * width);
      return { lock: { kind: 'boat' as const, index }, away: distance(boatName(index), reach) };
    });
    const gulls = flock.gulls.flatMap(({ inSight }, index) => {
      if (!inSight) return [];
      return { lock: { kind: 'gull' as const, index }, away: distance(gullName(index), () => NEAR.gull) };
    });
    const [nearest] = [...boats, ...gulls].sort((a, b) => a.away - b.away);
    return nearest && nearest.away < Number.POSITIVE_INFINITY ? nearest.lock : null;
  }

  /** Turns the cannon to a target, or to the water under a point of the screen. */
  takeAim(lock: AimLock | null, { x, y }: ScreenPoint, traffic: Traffic): PirateAim {
    const line = this.stage.screenRay(x, y);
    const aim = () => (lock ? aimAhead(lock, this.muzzle, traffic) : aimAtWater(line, this.muzzle));
    // The first turn moves the muzzle.
    for (let turn = 0; turn < 2; turn++) {
      const { point, arc } = aim();
      this.art.turnCannon(point, arc);
    }
    return aim();
  }

  /** Aims where the finger points now: the boats sail on under it. */
  showAim(finger: ScreenPoint, traffic: Traffic): void {
    const { point, arc, lock } = this.takeAim(this.lockAt(finger), finger, traffic);
    this.trail.show(this.muzzle, point, arc, lock !== null);
  }

  hideAim(): void {
    this.trail.hide();
  }
}
