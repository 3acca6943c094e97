// The five boats as the child sees them: where they are, which are down, which can be aimed at.

import { Vector3 } from 'three';
import type { ActivityStage } from '../ActivityStage';
import { type BoatLane, type BoatPosition, boatAimPoint, boatPosition } from '../pirateSailing';
import type { Traffic } from './aim';
import { type BoatArt, makeBoat, poseBoat } from './boat';
import type { Voyage } from './rules';
import { type Blocker, boatBlocker, boatInSight } from './sight';

const { sin } = Math;
/** A boat hides another only from a lane that is clearly nearer. */
const NEARER = 1;

interface BoatTarget {
  /** In each voyage another boat sails in this lane. */
  art: BoatArt;
  at: BoatPosition;
  down: boolean;
  inSight: boolean;
  blocker: Blocker;
}

export class Fleet {
  /** By their lanes, the nearest first. */
  readonly boats: BoatTarget[];
  private readonly byColour: ReadonlyMap<number, BoatArt>;

  constructor(
    private readonly stage: ActivityStage,
    lanes: readonly BoatLane[],
  ) {
    this.byColour = new Map(lanes.map(({ color }) => [color, makeBoat(stage, color)]));
    this.boats = lanes.map(lane => {
      const art = this.byColour.get(lane.color)!;
      return { art, at: boatPosition(lane, 0), down: false, inSight: false, blocker: boatBlocker(art.root) };
    });
  }

  sail({ lanes, time, calm }: Traffic, voyage: Voyage, step: number): void {
    this.boats.forEach((boat, index) => {
      boat.art = this.byColour.get(lanes[index].color)!;
      boat.at = boatPosition(lanes[index], time, calm);
      boat.down = voyage.downPasses[index] === boat.at.pass;
      poseBoat(boat.art, boat.at, boat.down, voyage.treasures[index], step);
      boat.art.wake.scale.x = 1 + 0.06 * sin(1.5 * time + index);
      boat.blocker = boatBlocker(boat.art.root);
    });
  }

  look({ lanes, time, calm }: Traffic, occluders: readonly Blocker[]): void {
    const { camera, W, H } = this.stage;
    this.boats.forEach((boat, index) => {
      const { x, y, z } = boatAimPoint(lanes[index], time, calm);
      const blockers = [...occluders, ...this.before(index)];
      boat.inSight = boat.at.sailing && boatInSight(camera, new Vector3(x, y, z), W, H, blockers);
    });
  }

  private before(index: number): Blocker[] {
    const { z } = this.boats[index].at;
    return this.boats.filter(({ at }) => at.sailing && at.z > z + NEARER).map(({ blocker }) => blocker);
  }
}
