// A rabbit that hops out from behind a bush, sits and looks about; tapped, it thumps its foot and zigzags away.

import { type Group, type Mesh, Vector3 } from 'three';
import type { Point } from '../../world/kit/drawn';
import type { VisitorTone, VisitorVoice } from '../guests/VisitorVoice';
import { type AmbientSpot, AmbientVisitor } from './AmbientVisitor';
import { arcLift, clampedSmoothstep, groundHeading, HEADING_ORDER, turnToward } from './motion';
import { fuse, type ShapeKit } from './shapeKit';

const { sin, max, min, abs, floor, PI } = Math;

const FUR = 0xc6a98d;
const CREAM = 0xf3e6d3;
const PINK = 0xeaa3a8;
const TAIL = 0xfdf8ef;

const HOP_SECONDS = 0.42;
const HOP_HEIGHT = 0.32;
const LONGEST_HOP = 1.3;
const ESCAPE = { hopSeconds: 0.34, hops: 6, stride: 0.8, zigzag: 0.45, startsAt: 1.6 };
const THUMP = { startsAt: 0.85, seconds: 0.3, lift: 0.12, turn: 0.5 };
/** How fast a rabbit that is tapped in mid-air comes down, in world units a second. */
const LANDING_SPEED = 3;
const FOOT_HEIGHT = 0.06;
const NOSE = { x: 0.035, y: 0.03 };
const EYE = { open: 0.035, closed: 0.006, closedSeconds: 0.12 };

const CALM_TONES: VisitorTone[] = [[0, 520, 0.08]];
const TONES: VisitorTone[] = [
  [0, 1100, 0.05],
  [0.08, 1250, 0.05],
  [1.15, 120, 0.09, 'triangle'],
  [1.45, 110, 0.09, 'triangle'],
];

/** Where it may sit instead, from its spot: beside it, or nearer to the child, in front of the hens. */
const ASIDE = [0, 1.7].flatMap(z => [0, -0.8, 0.8, -1.6, 1.6].map((x): Point => [x, 0, z]));

export class RabbitVisitor extends AmbientVisitor {
  private readonly body: Group;
  private readonly head: Group;
  private readonly nose: Mesh;
  private readonly ears: Group[];
  private readonly foot: Group;
  private readonly eyes: Mesh[];
  private path: Vector3[] = [];
  private hop = HOP_SECONDS;
  private facing = 0;
  private blinkAt = 2;

  constructor(
    kit: ShapeKit,
    spots: readonly AmbientSpot[],
    voice: VisitorVoice,
    private readonly size = 1,
  ) {
    super('rabbit', 0.62 * size, spots, voice);
    this.object.rotation.order = HEADING_ORDER;
    const body = kit.group(this.object);
    body.scale.setScalar(size);
    kit.sphere(body, FUR, -0.04, 0.33, 0, 0.36, 0.3, 0.27);
    kit.sphere(body, CREAM, 0.12, 0.27, 0, 0.22, 0.2, 0.19);
    kit.sphere(body, TAIL, -0.38, 0.36, 0, 0.1);
    for (const side of [-1, 1]) {
      kit.sphere(body, FUR, -0.12, 0.1, 0.17 * side, 0.19, 0.12, 0.1);
      kit.sphere(body, CREAM, 0.06, 0.04, 0.2 * side, 0.17, 0.045, 0.07);
      kit.sphere(body, FUR, 0.24, 0.08, 0.09 * side, 0.06, 0.08, 0.055);
    }
    this.foot = kit.group(body, -0.12, FOOT_HEIGHT, 0.2);
    kit.sphere(this.foot, CREAM, 0.18, -0.02, 0, 0.17, 0.045, 0.07);
    this.head = kit.group(body, 0.27, 0.55, 0);
    kit.sphere(this.head, FUR, 0, 0, 0, 0.2, 0.18, 0.18);
    kit.sphere(this.head, CREAM, 0.12, -0.06, 0, 0.1, 0.08, 0.12);
    this.eyes = kit.eyes(this.head, 0.13, 0.05, 0.1, EYE.open);
    this.nose = kit.sphere(this.head, PINK, 0.2, -0.02, 0, NOSE.x, NOSE.y, 0.04);
    this.ears = [-1, 1].map(side => {
      const ear = kit.group(this.head, -0.05, 0.12, 0.075 * side);
      ear.rotation.x = -0.12 * side;
      kit.sphere(ear, FUR, 0, 0.22, 0, 0.06, 0.24, 0.045);
      kit.sphere(ear, PINK, 0.025, 0.2, 0, 0.032, 0.17, 0.025);
      return fuse(ear);
    });
    fuse(this.head, [...this.ears, ...this.eyes, this.nose]);
    fuse(body, [this.foot, this.head]);
    this.body = body;
  }

  protected override get height(): number {
    return 0.4 * this.size;
  }

  protected override get beside(): readonly Point[] {
    return ASIDE;
  }

  protected override enter(): void {
    const { at, from = at, heading } = this.spot!;
    this.layPath(from, at);
    this.facing = from === at ? heading : groundHeading(from, at);
    this.object.scale.setScalar(1);
    this.sitUp();
  }

  protected override cheer(calm: boolean): void {
    this.voice.say(calm ? CALM_TONES : TONES);
    if (calm) return;
    const { side = 1, at } = this.spot!;
    const out = new Vector3(side, 0, 0.25).normalize();
    const across = new Vector3(-out.z, 0, out.x);
    const start = this.object.position.clone().setY(at.y);
    this.hop = ESCAPE.hopSeconds;
    this.path = [start];
    for (let k = 1; k <= ESCAPE.hops; k++) {
      const swerve = k % 2 ? ESCAPE.zigzag : -ESCAPE.zigzag;
      this.path.push(
        start
          .clone()
          .addScaledVector(out, ESCAPE.stride * k)
          .addScaledVector(across, swerve),
      );
    }
    this.sitUp();
  }

  protected override depart(): void {
    const { at, from = at } = this.spot!;
    this.layPath(at, from);
  }

  protected animate(dt: number, calm: boolean): void {
    const { phase, t, object } = this;
    if (calm) this.sitStill();
    else {
      this.blink(dt);
      if (phase === 'arrive' && this.hopping(t)) {
        this.sitUp();
        this.go('stay');
      } else if (phase === 'stay') this.lookAbout(t);
      else if (phase === 'leave' && this.hopping(t)) this.go('away');
      else if (phase === 'react') this.react(t, dt);
    }
    this.focus.copy(object.position);
    this.focus.y += this.height;
  }

  private layPath(from: Vector3, to: Vector3): void {
    const hops = max(2, Math.ceil(from.distanceTo(to) / LONGEST_HOP));
    this.path = Array.from({ length: hops + 1 }, (_, i) => from.clone().lerp(to, i / hops));
    this.hop = HOP_SECONDS;
  }

  private sitUp(): void {
    this.body.scale.setScalar(this.size);
    this.head.rotation.set(0, 0, 0);
    this.restFootAndNose();
  }

  private restFootAndNose(): void {
    this.foot.position.y = FOOT_HEIGHT;
    this.foot.rotation.z = 0;
    this.nose.scale.x = NOSE.x;
    this.nose.scale.y = NOSE.y;
  }

  private sitStill(): void {
    const { at, heading } = this.spot!;
    this.object.position.copy(at);
    this.object.rotation.y = this.facing = heading;
    this.body.scale.setScalar(this.size);
    if (this.phase === 'arrive') this.go('stay');
  }

  private blink(dt: number): void {
    this.blinkAt -= dt;
    if (this.blinkAt < -EYE.closedSeconds) this.blinkAt = 2 + 3 * Math.random();
    for (const eye of this.eyes) eye.scale.y = this.blinkAt < 0 ? EYE.closed : EYE.open;
  }

  /** Hops along its path. Returns true at the end. With `shrink` it dwindles over the last two hops. */
  private hopping(s: number, shrink = false): boolean {
    const { path, hop, object, body } = this;
    const hops = path.length - 1;
    const index = min(hops - 1, floor(s / hop));
    const progress = min(1, s / hop - index);
    const [from, to] = [path[index], path[index + 1]];
    object.position.lerpVectors(from, to, clampedSmoothstep(1.15 * progress));
    object.position.y += arcLift(progress, HOP_HEIGHT);
    if (from.x !== to.x || from.z !== to.z)
      this.facing = turnToward(this.facing, groundHeading(from, to), min(1, 4 * progress));
    object.rotation.y = this.facing;
    const onGround = progress < 0.15 || progress > 0.85;
    body.scale.y = body.scale.x * (onGround ? 0.9 : 1.06);
    for (const ear of this.ears) ear.rotation.z = -0.35 * sin(PI * progress);
    if (shrink) object.scale.setScalar(max(0.001, 1 - max(0, s - (hops - 2) * hop) / (2 * hop)));
    return s >= hops * hop;
  }

  private lookAbout(t: number): void {
    const { object, body, head, nose, size } = this;
    this.facing = turnToward(this.facing, this.spot!.heading, min(1, 2 * t));
    object.rotation.y = this.facing;
    body.scale.y = size * (1 + 0.018 * sin(3.1 * t));
    head.rotation.y = 0.35 * (sin(0.7 * t) + 0.5 * sin(1.9 * t));
    head.rotation.z = 0.08 * sin(0.9 * t);
    const sniffing = sin(0.8 * t) > 0.3;
    nose.scale.y = NOSE.y * (sniffing ? 1 + 0.3 * max(0, sin(14 * t)) : 1);
    this.ears.forEach((ear, k) => {
      ear.rotation.z = sin(1.3 * t + k) > 0.92 ? -0.4 : -0.05;
    });
  }

  private react(t: number, dt: number): void {
    const { object, nose, foot } = this;
    if (t >= ESCAPE.startsAt) {
      this.restFootAndNose();
      if (this.hopping(t - ESCAPE.startsAt, true)) this.go('away');
      return;
    }
    object.position.y = max(this.path[0].y, object.position.y - LANDING_SPEED * dt);
    nose.scale.x = NOSE.x * (1 + 0.35 * sin(40 * t));
    for (const ear of this.ears) ear.rotation.z = 0.15 + 0.08 * sin(20 * t);
    const thumping = t - THUMP.startsAt;
    const thump = thumping > 0 ? abs(sin((PI * thumping) / THUMP.seconds)) : 0;
    foot.position.y = FOOT_HEIGHT + THUMP.lift * thump;
    foot.rotation.z = THUMP.turn * thump;
  }
}
