// A friend's visit: the friend walks in, waits with an order, takes the treat with a heart, and leaves with it. A
// restart keeps the visit's times, so that a turned tablet doesn't send the friend back.

import { Quaternion, Vector3 } from 'three';
import { flightPose } from '../hand/flightPose';
import type { ParlourArt } from './diorama';
import { type HandoffFrame, handoffFrame, type IceCreamState, type IceCreamVessel } from './rules';

/** The friends' speed, in world units a second. */
const WALK = 12;
const DEPARTURE_DISTANCE = 5;

export class FriendVisit {
  /**
   * When the last treat began its way to the friend, and when the friend had left with it, in ms of the page's clock,
   * since the friend goes on while the page is hidden; and how much of that is done, from 0 to 1.
   */
  handoffStartedAt = 0;
  handoffCompletedAt: number | null = null;
  handoffProgress = 0;
  /** Where the treat began its way to the friend. */
  readonly handoffStart = new Vector3();
  private handoffStartScale = 1;
  private arrivalTime = 0;

  arrive(): void {
    this.arrivalTime = 0;
  }

  /** The order can be read, and begun, while the friend still walks up to the counter. */
  wait(art: ParlourArt, time: number, step: number, reduced: boolean): void {
    this.arrivalTime += step;
    const home = art.layout.customerPosition[0];
    const away = reduced ? 0 : Math.max(0, art.doors.right - home - WALK * this.arrivalTime);
    art.recipe.visible = true;
    art.heart.visible = false;
    art.customer.position.x = home + away;
    art.poseCustomer(time, away > 0, reduced);
    art.walkOff(time, WALK * step);
  }

  giveTreat({ dessert }: ParlourArt, now: number): void {
    this.handoffStart.copy(dessert.position);
    this.handoffStartScale = dessert.scale.x;
    this.handoffStartedAt = now;
    this.handoffCompletedAt = null;
    this.handoffProgress = 0;
  }

  /** After a restart, the treat is in the friend's hand at once. */
  resumeHandoff(art: ParlourArt, vessel: IceCreamVessel): void {
    this.handoffStart.copy(art.handoffPosition(vessel));
    this.handoffStartScale = 1;
  }

  handOver(art: ParlourArt, state: IceCreamState, time: number, now: number, reduced: boolean): HandoffFrame {
    const frame = handoffFrame(state, this.handoffStartedAt, now, reduced);
    const { customer, dessert, heart } = art;
    const { vessel } = state.recipe;
    this.handoffProgress = frame.progress;
    if (frame.finished) this.handoffCompletedAt = now;

    art.recipe.visible = false;
    customer.position.x = art.layout.customerPosition[0] - frame.departure * DEPARTURE_DISTANCE;
    heart.visible = frame.reaction;
    heart.position.x = customer.position.x;
    heart.scale.setScalar(reduced ? 1 : 0.7 + 0.3 * Math.sin(frame.progress * Math.PI));
    art.poseCustomer(time, frame.departure > 0, reduced);

    const pose = (position: Vector3, scale: number) => ({
      position,
      scale: new Vector3().setScalar(scale),
      quaternion: new Quaternion(),
    });
    const from = pose(this.handoffStart, this.handoffStartScale);
    const treat = flightPose({ from, to: pose(art.handoffPosition(vessel), 1) }, frame.travel);
    dessert.position.copy(treat.position);
    dessert.scale.copy(treat.scale);
    art.cones[vessel].position.copy(dessert.position);
    art.cones[vessel].scale.copy(dessert.scale);
    return frame;
  }
}
