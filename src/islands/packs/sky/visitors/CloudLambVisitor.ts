// A small lamb that sails in on its own cloud; tapped, it bounces, bleats and sails off in a trail of puffs.

import { type Group, type Mesh, type Object3D, Vector3 } from 'three';
import { type AmbientSpot, AmbientVisitor } from '../../../../activities/ambient/AmbientVisitor';
import { fuse, type ShapeKit } from '../../../../activities/ambient/shapeKit';
import type { VisitorTone, VisitorVoice } from '../../../../activities/guests/VisitorVoice';
import { SIDES } from '../../../../world/kit/shapes';

const { sin, min, PI } = Math;

const SIZE = 2.1;
const SEAT = 0.42;
const ARRIVE_SECONDS = 3.2;
const LEAVE_SECONDS = 6;
const BOUNCES = { seconds: 1.1, each: 0.55, end: 6.2 };
const HOP = { every: 5.2, seconds: 0.45, height: 0.1 };
const BLINK = { every: 3.7, seconds: 0.12, closed: 0.16 };
const PUFF = { count: 7, every: 0.22, seconds: 1.6, gone: 9 };

const TONES: VisitorTone[] = [
  [0.12, 340, 0.07, 'triangle'],
  [0.19, 300, 0.07, 'triangle'],
  [0.26, 345, 0.07, 'triangle'],
  [0.33, 300, 0.07, 'triangle'],
  [0.4, 330, 0.16, 'triangle'],
];
const CALM_TONES: VisitorTone[] = [[0, 330, 0.12, 'triangle']];

const CLOUD = [
  [-0.5, 0, 0, 0.42],
  [0, 0.1, 0, 0.55],
  [0.5, -0.02, 0, 0.42],
  [-0.2, -0.1, 0.28, 0.38],
  [0.28, -0.12, 0.24, 0.36],
  [0, -0.05, -0.3, 0.4],
] as const;
const FLEECE = [
  [0, 0.27, 0, 0.26],
  [-0.2, 0.3, 0, 0.2],
  [0.18, 0.32, 0, 0.2],
  [0, 0.4, 0.12, 0.18],
  [0, 0.4, -0.12, 0.18],
  [-0.08, 0.44, 0, 0.2],
  [-0.36, 0.36, 0, 0.09],
] as const;

interface Puff {
  mesh: Mesh;
  /** Seconds since it left the cloud. */
  age: number;
}

export class CloudLambVisitor extends AmbientVisitor {
  private readonly body: Group;
  private readonly lamb: Group;
  private readonly head: Group;
  private readonly ears: readonly Object3D[];
  private readonly eyes: readonly { eye: Mesh; open: number }[];
  private readonly puffs: Puff[];
  private puffWait = 0;
  /** Where the present motion started, and the direction in which the lamb will leave. */
  private readonly start = new Vector3();
  private readonly way = new Vector3();

  constructor(kit: ShapeKit, spots: readonly AmbientSpot[], voice: VisitorVoice) {
    super('lamb', 1.05 * SIZE, spots, voice);
    this.body = kit.group(this.object);
    this.body.scale.setScalar(SIZE);
    for (const [x, y, z, r] of CLOUD) kit.sphere(this.body, 0xffffff, x, y, z, r, 0.72 * r, 0.85 * r);

    this.lamb = kit.group(this.body, 0, SEAT, 0);
    for (const x of [-0.17, 0.17])
      for (const z of [-0.1, 0.1]) kit.cylinder(this.lamb, 0x6d5c58, x, 0.02, z, 0.035, 0.2);
    for (const [x, y, z, r] of FLEECE) kit.sphere(this.lamb, 0xfbf6ec, x, y, z, r);

    this.head = kit.group(this.lamb, 0.33, 0.44, 0);
    kit.sphere(this.head, 0xf1d9c6, 0.06, 0, 0, 0.15, 0.13, 0.12);
    kit.sphere(this.head, 0xfbf6ec, 0.02, 0.11, 0, 0.11, 0.08, 0.1);
    kit.sphere(this.head, 0xe7a2a7, 0.2, -0.04, 0, 0.025, 0.02, 0.03);
    this.eyes = kit.eyes(this.head, 0.15, 0.03, 0.065, 0.025).map(eye => ({ eye, open: eye.scale.y }));
    this.ears = SIDES.map(side => {
      const ear = kit.group(this.head, -0.02, 0.04, 0.14 * side);
      kit.sphere(ear, 0xe8c4b2, 0, 0, 0, 0.08, 0.03, 0.05).rotation.x = 0.5 * side;
      return ear;
    });
    fuse(this.head, [...this.ears, ...this.eyes.map(({ eye }) => eye)]);
    fuse(this.lamb, [this.head]);
    fuse(this.body, [this.lamb]);

    this.puffs = Array.from({ length: PUFF.count }, () => {
      const mesh = kit.sphere(this.object, 0xffffff, 0, 0, 0, 0.1);
      mesh.castShadow = mesh.visible = false;
      return { mesh, age: PUFF.gone };
    });
  }

  private get side(): number {
    return this.spot!.side ?? 1;
  }

  protected override get height(): number {
    return 0.5 * SIZE;
  }

  protected override enter(): void {
    const { at, from, to } = this.spot!;
    if (to) this.way.subVectors(to, at).normalize();
    else this.way.set(this.side, 0.1, -0.12).normalize();
    if (from) this.start.copy(from);
    else this.start.set(7 * this.side, 0.5, 0).add(at);
    this.sit();
    for (const puff of this.puffs) {
      puff.age = PUFF.gone;
      puff.mesh.visible = false;
    }
  }

  protected override cheer(calm: boolean): void {
    this.voice.say(calm ? CALM_TONES : TONES);
    this.start.copy(this.body.position);
  }

  protected override depart(): void {
    this.start.copy(this.body.position);
  }

  protected animate(dt: number, calm: boolean): void {
    const { body, phase, t } = this;
    body.rotation.set(0, this.spot!.heading, 0);
    if (calm) {
      this.sit();
      body.position.copy(this.spot!.at);
      this.head.rotation.set(0, 0, 0);
      for (const { eye, open } of this.eyes) eye.scale.y = open;
      if (phase === 'arrive') this.go('stay');
    } else {
      this.lookAbout(t);
      if (phase === 'arrive') this.sailIn(dt, t);
      else if (phase === 'stay') this.rest(dt, t);
      else if (phase === 'leave') {
        this.sail(t, 1);
        this.trail(dt, t > 0.4);
        if (t >= LEAVE_SECONDS) this.go('away');
      } else this.bounceOff(dt, t);
    }
    this.focus.copy(body.position);
    this.focus.y += this.height;
  }

  private sit(): void {
    this.lamb.position.y = SEAT;
    this.lamb.scale.setScalar(1);
  }

  private lookAbout(t: number): void {
    this.head.rotation.set(0, 0.4 * sin(0.45 * t), 0.12 * sin(0.8 * t));
    const closed = t % BLINK.every < BLINK.seconds;
    for (const { eye, open } of this.eyes) eye.scale.y = open * (closed ? BLINK.closed : 1);
    this.ears.forEach((ear, k) => {
      ear.rotation.z = 0.25 * sin(1.7 * t + k);
    });
  }

  private sailIn(dt: number, t: number): void {
    const part = min(1, t / ARRIVE_SECONDS);
    this.body.position.lerpVectors(this.start, this.spot!.at, 1 - (1 - part) ** 3);
    this.body.position.y += 0.12 * sin(1.3 * t);
    this.trail(dt, false);
    if (part === 1) this.go('stay');
  }

  private rest(dt: number, t: number): void {
    this.body.position.copy(this.spot!.at);
    this.body.position.y += 0.12 * sin(1.3 * t);
    this.body.rotation.z = 0.04 * sin(0.9 * t);
    const hop = min(1, (t % HOP.every) / HOP.seconds);
    this.lamb.position.y = SEAT + HOP.height * sin(PI * hop);
    this.trail(dt, false);
  }

  private bounceOff(dt: number, t: number): void {
    const { body, lamb } = this;
    if (t < BOUNCES.seconds) {
      const up = sin((PI * (t % BOUNCES.each)) / BOUNCES.each);
      lamb.position.y = SEAT + 0.45 * up;
      lamb.scale.set(1 + 0.08 * (1 - up), 1 - 0.12 * (1 - up) + 0.08 * up, 1);
      body.position.copy(this.start);
      body.position.y -= 0.06 * (1 - up);
    } else {
      this.sit();
      this.sail(t - BOUNCES.seconds, 1.6);
      body.rotation.z = 0.06 * sin(3 * t);
    }
    this.trail(dt, true);
    if (t >= BOUNCES.end) this.go('away');
  }

  /** The cloud sails off, and gathers speed. */
  private sail(t: number, speed: number): void {
    this.body.position.copy(this.start).addScaledVector(this.way, (1.8 * speed * t * t) / (t + 1.2));
    this.body.position.y += 0.1 * sin(2 * t);
  }

  private trail(dt: number, emit: boolean): void {
    this.puffWait -= dt;
    if (emit && this.puffWait <= 0) {
      this.puffWait = PUFF.every;
      const oldest = this.puffs.reduce((old, puff) => (puff.age > old.age ? puff : old));
      oldest.age = 0;
      oldest.mesh.visible = true;
      const { x, y, z } = this.body.position;
      oldest.mesh.position.set(x - 0.9 * SIZE * this.side, y - 0.1 * SIZE, z);
    }
    for (const puff of this.puffs) {
      if (!puff.mesh.visible) continue;
      puff.age += dt;
      const left = 1 - puff.age / PUFF.seconds;
      puff.mesh.visible = left > 0;
      puff.mesh.position.y += 0.25 * dt;
      puff.mesh.scale.setScalar((0.12 + 0.22 * puff.age) * SIZE * min(1, 3 * left));
    }
  }
}
