// One sea friend in the water: it idles at its spot, travels home or back, and rests in its shelter.

import { type Camera, Quaternion, Vector3 } from 'three';
import { clamp01, ease } from '../../world/kit/easing';
import type { SeaFriend } from '../adventureRules';
import type { Point } from '../critters/spot';
import { travelProgress } from '../kits/playClock';
import type { FriendArt } from './friends';
import { headingTo, idleSwim, turnBetween } from './swimming';

const { cos, min, PI, sin } = Math;
const SCALE = { free: 1, home: 0.65 };
/** In ms. */
const TRIP = { home: 460, back: 300, calm: 120 };
const TRIP_ARC = 0.2;
const TURN_SPEED = 5;
/** In radians. */
const GLANCE = 0.3;
const FINS = { swing: 0.1, speed: 4 };
const RIM = { chosen: 0.95, rest: 0.65 };
/** A new bubble is blown up in this many seconds. */
const BLOWING = 0.28;
/** The bubble that the child has chosen breathes. */
const PULSE = { size: 0.035, speed: 5 };
const NO_TURN = new Quaternion();

interface Trip {
  from: Vector3;
  fromScale: number;
  fromQuaternion: Quaternion;
  heading: number;
  to: Point;
  /** In ms of the play clock. */
  started: number;
  duration: number;
}

export interface Moment {
  /** In ms of the play clock. */
  now: number;
  /** In seconds since the scene was made. */
  time: number;
  step: number;
  calm: boolean;
  camera: Camera;
}

export class Swimmer {
  private trip: Trip | null = null;
  private blown = 0;
  private chosen = false;

  constructor(
    readonly art: FriendArt,
    private readonly base: Point,
    private readonly index: number,
  ) {}

  get travelling(): boolean {
    return this.trip !== null;
  }

  /** Sets off from wherever it is now, also from the child's hand. */
  travel(to: Point, home: boolean, now: number, calm: boolean): void {
    const { root, body } = this.art;
    this.trip = {
      from: root.position.clone(),
      fromScale: root.scale.x,
      fromQuaternion: root.quaternion.clone(),
      heading: body.rotation.y,
      to,
      started: now,
      duration: calm ? TRIP.calm : home ? TRIP.home : TRIP.back,
    };
  }

  travelBack({ now, time, calm }: Moment): void {
    this.travel(idleSwim(this.base, this.index, time, calm).position, false, now, calm);
  }

  /** True when this step ends a trip. A carried friend hangs under the finger; only its fins move. */
  swim({ bubbled, home }: SeaFriend, seat: Point, carried: boolean, moment: Moment): boolean {
    const scale = home ? SCALE.home : SCALE.free;
    const wasTravelling = this.travelling;
    if (this.trip) this.followTrip(this.trip, scale, moment.now);
    else if (!carried) this.rest(home ? seat : null, scale, moment);
    this.lookAtChild();
    this.moveFins(moment);
    this.showBubble(bubbled && (!home || this.travelling), moment);
    return wasTravelling && !this.travelling;
  }

  choose(chosen: boolean): void {
    this.chosen = chosen;
    this.art.rim.material.opacity = chosen ? RIM.chosen : RIM.rest;
  }

  private followTrip(trip: Trip, scale: number, now: number): void {
    const { root, body } = this.art;
    const { from, to, heading } = trip;
    const part = travelProgress(trip.started, now, trip.duration);
    const eased = ease(part);
    root.position.copy(from).lerp(new Vector3(to.x, to.y, to.z), eased);
    root.position.y += TRIP_ARC * sin(PI * part);
    root.scale.setScalar(trip.fromScale + (scale - trip.fromScale) * eased);
    root.quaternion.copy(trip.fromQuaternion).slerp(NO_TURN, eased);
    body.rotation.y = heading + eased * turnBetween(heading, headingTo(from, to, heading));
    if (part === 1) this.trip = null;
  }

  private rest(seat: Point | null, scale: number, { time, step, calm }: Moment): void {
    const { root, body } = this.art;
    const { position, heading } = idleSwim(this.base, this.index, time, calm);
    const { x, y, z } = seat ?? position;
    root.position.set(x, y, z);
    root.scale.setScalar(scale);
    root.quaternion.identity();
    if (seat) return;
    body.rotation.y += turnBetween(body.rotation.y, heading) * (calm ? 1 : min(1, TURN_SPEED * step));
  }

  /** With a glance to where it swims. */
  private lookAtChild(): void {
    const { body, frontal } = this.art;
    const heading = body.rotation.y;
    if (frontal) frontal.rotation.y = GLANCE * cos(heading) - heading;
  }

  private moveFins({ time, calm }: Moment): void {
    if (calm) return;
    this.art.fins.forEach((fin, index) => {
      fin.rotation.x = FINS.swing * sin(FINS.speed * time + index);
    });
  }

  private showBubble(visible: boolean, { camera, time, step, calm }: Moment): void {
    const { bubble, root } = this.art;
    this.blown = visible ? clamp01(this.blown + (calm ? 1 : step / BLOWING)) : 0;
    bubble.visible = visible;
    // Swells a little over its size before it rests.
    const swell = 0.16 * sin(PI * this.blown);
    const pulse = this.chosen && !calm ? PULSE.size * sin(PULSE.speed * time) : 0;
    bubble.scale.setScalar(0.4 + 0.6 * this.blown + swell + pulse);
    bubble.quaternion.copy(root.quaternion).invert().multiply(camera.quaternion);
  }
}
