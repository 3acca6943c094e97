// A hummingbird that swoops in and sips at a blossom; tapped, it loops the loop and darts off.

import { type Group, Vector3 } from 'three';
import type { Point } from '../../world/kit/drawn';
import type { VisitorTone, VisitorVoice } from '../guests/VisitorVoice';
import { type AmbientSpot, AmbientVisitor } from './AmbientVisitor';
import {
  arcLift,
  clampedSmoothstep,
  groundHeading,
  HEADING_ORDER,
  headingVector,
  turnToward,
} from './motion';
import { fuse, type ShapeKit } from './shapeKit';

const { sin, cos, max, min, PI } = Math;

const BELLY = 0xe7f2e6;
const THROAT = 0xe0566e;
const BEAK = 0x3a3633;
const WING = 0xa6dccb;

const ARRIVE_SECONDS = 1.1;
/** The part of its arrival after which it turns to its flower. */
const TURNS_AT = 0.85;
const DART_SECONDS = 1.3;
const LOOP_SECONDS = 0.85;
const HOVER_PITCH = 0.35;
const WING_RATE = { flight: 58, loop: 70 };

const CALM_TONES: VisitorTone[] = [[0, 1800, 0.05]];
const TONES: VisitorTone[] = [
  [0, 2300, 0.04],
  [0.07, 2700, 0.04],
  [0.14, 3100, 0.04],
];

const scratch = new Vector3();

/** Where it may hover instead, from its spot: above the blossom, or beside it. */
const ABOVE = [0.5, 1].flatMap(y => [0, -0.7, 0.7].map((x): Point => [x, y, 0]));

export class HummingbirdVisitor extends AmbientVisitor {
  private readonly wings: Group[];
  private readonly tail: Group;
  /** Where the current flight starts. */
  private readonly start = new Vector3();
  /** The heading it leaves by. */
  private exit = 0;

  constructor(
    kit: ShapeKit,
    spots: readonly AmbientSpot[],
    voice: VisitorVoice,
    private readonly size = 1,
    colour = 0x3fa58a,
  ) {
    super('hummingbird', 0.36 * size, spots, voice);
    const { object } = this;
    object.rotation.order = HEADING_ORDER;
    object.scale.setScalar(size);
    kit.sphere(object, colour, 0, 0, 0, 0.17, 0.11, 0.11);
    kit.sphere(object, BELLY, 0.01, -0.035, 0, 0.12, 0.075, 0.085);
    kit.sphere(object, colour, 0.15, 0.06, 0, 0.095);
    kit.sphere(object, THROAT, 0.17, 0, 0, 0.06, 0.05, 0.07);
    kit.cone(object, BEAK, 0.33, 0.06, 0, 0.017, 0.2).rotation.z = -PI / 2;
    const eyes = kit.eyes(object, 0.21, 0.09, 0.06, 0.022);
    this.tail = kit.group(object, -0.16, -0.01, 0);
    for (const side of [-1, 1])
      kit.sphere(this.tail, colour, -0.09, -0.02, 0.03 * side, 0.11, 0.022, 0.045).rotation.y = 0.3 * side;
    this.wings = [-1, 1].map(side => {
      const wing = kit.group(object, 0, 0.08, 0.07 * side);
      kit.sphere(wing, WING, -0.02, 0, 0.19 * side, 0.075, 0.014, 0.2);
      return wing;
    });
    fuse(this.tail);
    fuse(object, [...eyes, this.tail, ...this.wings]);
  }

  /** To the tips of its wings. */
  override get spread(): number {
    return 0.46 * this.size;
  }

  protected override get beside(): readonly Point[] {
    return ABOVE;
  }

  protected override enter(): void {
    const { at, from, side = 1 } = this.spot!;
    if (from) this.start.copy(from);
    else this.start.set(-6 * side, 2.5, 1.5).add(at);
    this.exit = side > 0 ? 0 : PI;
  }

  protected override cheer(calm: boolean): void {
    this.voice.say(calm ? CALM_TONES : TONES);
    this.start.copy(this.object.position);
  }

  protected override depart(): void {
    this.start.copy(this.object.position);
  }

  protected animate(_dt: number, calm: boolean): void {
    const { phase, t, object, spot } = this;
    if (calm) {
      object.position.copy(spot!.at);
      object.rotation.set(0, spot!.heading, HOVER_PITCH);
      for (const wing of this.wings) wing.rotation.x = 0;
      if (phase === 'arrive') this.go('stay');
    } else {
      this.flap(t);
      this.tail.rotation.z = 0.15 * sin(3 * t);
      if (phase === 'arrive') this.swoopIn(t);
      else if (phase === 'stay') this.sip(t);
      else if (phase === 'react' && t < LOOP_SECONDS) this.loop(t);
      else if (this.dart(phase === 'react' ? t - LOOP_SECONDS : t)) this.go('away');
    }
    this.focus.copy(object.position);
  }

  private flap(t: number, rate = WING_RATE.flight): void {
    const angle = 0.95 * sin(rate * t);
    this.wings[0].rotation.x = angle;
    this.wings[1].rotation.x = -angle;
  }

  private swoopIn(t: number): void {
    const { object, start, size } = this;
    const { at, heading } = this.spot!;
    const h = min(1, t / ARRIVE_SECONDS);
    object.position.lerpVectors(start, at, clampedSmoothstep(h));
    object.position.y += arcLift(h, 0.8 * size);
    const flight = groundHeading(start, at);
    if (h < TURNS_AT) {
      const slope = Math.atan2(at.y - start.y, Math.hypot(at.x - start.x, at.z - start.z));
      object.rotation.set(0, flight, 0.4 * slope);
    } else {
      object.rotation.set(0, turnToward(flight, heading, (h - TURNS_AT) / (1 - TURNS_AT)), HOVER_PITCH);
    }
    if (h === 1) this.go('stay');
  }

  private sip(t: number): void {
    const { object, size } = this;
    const { at, heading } = this.spot!;
    const sip = max(0, sin(2.4 * t)) ** 6;
    const sway = 0.04 * size * sin(1.3 * t);
    object.position.copy(at).addScaledVector(headingVector(heading, scratch), 0.13 * sip * size);
    object.position.x += sway * sin(heading);
    object.position.y += 0.035 * size * sin(3.3 * t);
    object.position.z += sway * cos(heading);
    object.rotation.set(0, heading, HOVER_PITCH - 0.25 * sip);
  }

  private loop(t: number): void {
    const { object, start, exit, size } = this;
    const radius = 0.5 * size;
    const angle = 2 * PI * max(0, (t - 0.1) / (LOOP_SECONDS - 0.1));
    const way = exit === 0 ? 1 : -1;
    object.position.copy(start);
    object.position.x += way * radius * sin(angle);
    object.position.y += radius - radius * cos(angle);
    object.rotation.set(0, turnToward(this.spot!.heading, exit, t / 0.1), angle);
    this.flap(t, WING_RATE.loop);
  }

  /** Darts off outwards and up. Returns true when it is gone. */
  private dart(t: number): boolean {
    const { object, start, exit, size } = this;
    object.rotation.set(0, turnToward(object.rotation.y, exit, min(1, 6 * t)), 0.15);
    object.position.copy(start).addScaledVector(headingVector(exit, scratch), max(0, t - 0.12) * 7 * size);
    object.position.y += t * t * 1.6 * size;
    return t > DART_SECONDS;
  }
}

/** Where a hummingbird hovers to sip: in front of the blossom, a little towards the middle. */
export function flowerPerch(head: Vector3, scale = 1.9): AmbientSpot {
  const side = head.x < 0 ? -1 : 1;
  const at = new Vector3(-0.45 * side, 0, 1)
    .normalize()
    .multiplyScalar(0.47 * scale)
    .add(head);
  at.y -= 0.12 * scale;
  const from = new Vector3(4.8 * side, 1.3, 0.6).multiplyScalar(scale).add(at);
  return { at, from, side, heading: groundHeading(at, head) };
}
