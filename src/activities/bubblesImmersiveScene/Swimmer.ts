// One sea friend in the water: it idles at its spot, or rests in its shelter.

import type { Camera, Vector3Like } from 'three';
import { clamp01 } from '../../world/kit/easing';
import type { SeaFriend } from '../adventureRules';
import type { FriendArt } from './friends';
import { headingTo, idleSwim, type Seat, turnBetween } from './swimming';

const { cos, min, PI, sin } = Math;
const SCALE = { free: 1, home: 0.65 };
const TURN_SPEED = 5;
/** How far a friend that faces the child glances to the side, in radians. */
const GLANCE = 0.3;
const FINS = { swing: 0.1, speed: 4 };
const RIM = { chosen: 0.95, rest: 0.65 };
/** How many seconds a new bubble takes to grow. */
const BLOWING = 0.28;
/** A chosen bubble swells and shrinks. */
const PULSE = { size: 0.035, speed: 5 };

export interface Moment {
  /** In seconds since the wave began. */
  time: number;
  step: number;
  calm: boolean;
  camera: Camera;
}

export class Swimmer {
  private blown = 0;
  private chosen = false;
  private wasUnderway = false;
  /** The direction in which the friend last swam. */
  private heading = 0;

  constructor(
    readonly art: FriendArt,
    private readonly base: Vector3Like,
    private readonly index: number,
  ) {}

  /** Turns the friend towards its goal. */
  lookTo(from: Vector3Like, to: Vector3Like): void {
    this.heading = headingTo(from, to, this.art.body.rotation.y);
  }

  /** Poses the friend for a frame. Returns true if it has just come home; until then its bubble stays around it. */
  swim({ bubbled, home }: SeaFriend, seat: Seat | undefined, underway: boolean, moment: Moment): boolean {
    const arrived = home && this.wasUnderway && !underway;
    this.wasUnderway = underway;
    this.rest(seat, underway, moment);
    this.lookAtChild();
    this.moveFins(moment);
    this.showBubble(bubbled && (!home || underway), moment);
    return arrived;
  }

  choose(chosen: boolean): void {
    this.chosen = chosen;
    this.art.rim.material.opacity = chosen ? RIM.chosen : RIM.rest;
  }

  private rest(seat: Seat | undefined, underway: boolean, { time, step, calm }: Moment): void {
    const { root, body } = this.art;
    const { position, heading } = idleSwim(this.base, this.index, time, calm);
    const { x, y, z } = seat ?? position;
    root.position.set(x, y, z);
    root.scale.setScalar(seat ? SCALE.home : SCALE.free);
    if (!underway) this.heading = seat?.heading ?? heading;
    body.rotation.y += turnBetween(body.rotation.y, this.heading) * (calm ? 1 : min(1, TURN_SPEED * step));
  }

  /** Keeps a frontal friend facing the child, with a glance to where it swims. */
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
    // A new bubble grows a little too large first.
    const swell = 0.16 * sin(PI * this.blown);
    const pulse = this.chosen && !calm ? PULSE.size * sin(PULSE.speed * time) : 0;
    bubble.scale.setScalar(0.4 + 0.6 * this.blown + swell + pulse);
    bubble.quaternion.copy(root.quaternion).invert().multiply(camera.quaternion);
  }
}
