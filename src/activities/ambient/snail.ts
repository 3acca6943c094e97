// A snail that creeps along a rim and leaves a shining trail; tapped, it hides in its shell, then hurries on.

import { type Group, type Mesh, MeshStandardMaterial, Vector3 } from 'three';
import type { VisitorTone, VisitorVoice } from '../guests/VisitorVoice';
import { type AmbientSpot, AmbientVisitor } from './AmbientVisitor';
import { clampedSmoothstep, groundHeading, HEADING_ORDER } from './motion';
import { fuse, type ShapeKit } from './shapeKit';

const { sin, max, min } = Math;

const SKIN = 0xd8c994;
const STALK = 0xcdbd86;
const EYEBALL = 0xf6f1e4;
const PUPIL = 0x3e3b40;
const SHELL = 0xc98b5c;
const SPIRAL = 0xeac38e;

/** World units a second. */
const SPEED = { stay: 0.11, leave: 0.22, hurry: 0.3 };
const RISE_SECONDS = 1.4;
const SINK_SECONDS = 1.2;
/** The scale of what cannot be seen yet. */
const HIDDEN = 0.01;
/**
 * It sinks only this part of the way to its hiding place, and shrinks meanwhile: below a rim there is often nothing but
 * air, where it would be seen hanging.
 */
const SINKS = 0.3;
const TRAIL = { marks: 18, spacing: 0.07, seconds: 9, fastFading: 6, behind: 0.3, height: 0.004 };
const OLD = 99;
/** When the parts of its reaction to a tap end, in seconds. */
const WITHDRAWN = 0.35;
const PEEKS = 1.6;
const OUT_AGAIN = 2.8;

const CALM_TONES: VisitorTone[] = [[0, 700, 0.06]];
const TONES: VisitorTone[] = [
  [0, 880, 0.05],
  [0.06, 660, 0.05],
  [1.7, 990, 0.05],
  [2.5, 1180, 0.05],
];

export class SnailVisitor extends AmbientVisitor {
  private readonly body: Group;
  private readonly foot: Group;
  private readonly stalks: Group;
  private readonly shell: Group;
  private readonly trail: { mesh: Mesh; age: number }[];
  private laid = 0;
  private travelled = 0;
  /** 0 to 1: how far it has sunk out of sight at the end. */
  private dip = 0;
  /** How deep it still was if the tap came while it rose. */
  private tappedAt = 0;
  private readonly dir = new Vector3();
  private span = 0;
  private yaw = 0;
  private readonly hide = new Vector3();

  constructor(
    kit: ShapeKit,
    spots: readonly AmbientSpot[],
    voice: VisitorVoice,
    private readonly size = 1,
  ) {
    super('snail', 0.42 * size, spots, voice);
    this.body = kit.group(this.object);
    this.body.rotation.order = HEADING_ORDER;
    this.body.scale.setScalar(size);
    this.foot = kit.group(this.body);
    kit.sphere(this.foot, SKIN, 0.04, 0.07, 0, 0.42, 0.08, 0.13);
    kit.sphere(this.foot, SKIN, 0.34, 0.17, 0, 0.13, 0.12, 0.11);
    this.stalks = kit.group(this.foot, 0.37, 0.25, 0);
    for (const side of [-1, 1]) {
      const tip = new Vector3(0.07, 0.18, 0.08 * side);
      kit.rod(this.stalks, STALK, new Vector3(0, 0, 0.04 * side), tip, 0.018);
      kit.sphere(this.stalks, EYEBALL, 0.075, 0.2, 0.085 * side, 0.04);
      kit.sphere(this.stalks, PUPIL, 0.1, 0.205, 0.09 * side, 0.02);
    }
    this.shell = kit.group(this.body, -0.04, 0.27, 0);
    kit.sphere(this.shell, SHELL, 0, 0, 0, 0.23, 0.23, 0.16);
    for (const side of [-1, 1]) {
      kit.ring(this.shell, SPIRAL, 0, 0, 0.13 * side, 0.15).scale.z *= 0.6;
      kit.ring(this.shell, SPIRAL, 0, 0, 0.155 * side, 0.085).scale.z *= 0.6;
    }
    fuse(this.shell);
    fuse(this.stalks);
    fuse(this.foot, [this.stalks]);
    const shine = new MeshStandardMaterial({
      color: 0xe6f1f4,
      roughness: 0.08,
      metalness: 0.55,
      transparent: true,
      opacity: 0.62,
      depthWrite: false,
    });
    this.trail = Array.from({ length: TRAIL.marks }, () => {
      const mesh = kit.mesh(
        this.object,
        kit.geometry.sphere,
        shine,
        0,
        0,
        0,
        0.001,
        TRAIL.height,
        0.001,
        false,
      );
      mesh.name = 'visitor-snail-trail';
      mesh.visible = false;
      return { mesh, age: OLD };
    });
  }

  protected override get height(): number {
    return 0.22 * this.size;
  }

  protected override enter(): void {
    const { at, to = at, from, heading } = this.spot!;
    this.dir.subVectors(to, at);
    this.span = this.dir.length();
    this.dir.normalize();
    this.yaw = this.span > 0 ? groundHeading(at, to) : heading;
    if (from) this.hide.subVectors(from, at);
    else this.hide.set(0, -0.3, -0.18);
    this.travelled = this.dip = this.laid = this.tappedAt = 0;
    for (const mark of this.trail) {
      mark.age = OLD;
      mark.mesh.visible = false;
    }
    this.foot.scale.setScalar(1);
    this.stalks.scale.setScalar(HIDDEN);
    this.stalks.rotation.set(0, 0, 0);
    this.shell.rotation.z = 0;
  }

  protected override cheer(calm: boolean): void {
    this.voice.say(calm ? CALM_TONES : TONES);
  }

  override tap(calm: boolean): boolean {
    const sunk = this.phase === 'arrive' ? this.sunk : 0;
    const answers = super.tap(calm);
    if (answers) this.tappedAt = sunk;
    return answers;
  }

  protected animate(dt: number, calm: boolean): void {
    const { phase, t } = this;
    if (calm) {
      this.foot.scale.setScalar(1);
      this.stalks.scale.setScalar(1);
      this.place(0);
      this.fade(dt);
      if (phase === 'arrive') this.go('stay');
    } else if (phase === 'arrive') {
      this.place(this.sunk);
      this.stalks.scale.setScalar(max(HIDDEN, 2 * (min(1, t / RISE_SECONDS) - 0.5)));
      this.fade(dt);
      if (t >= RISE_SECONDS) this.go('stay');
    } else if (phase === 'stay') {
      this.glide(SPEED.stay * dt);
      this.place(0);
      this.ripple(2.2);
      this.fade(dt);
    } else if (phase === 'leave') {
      this.ripple(3.4);
      this.creepAway(SPEED.leave * dt, dt / SINK_SECONDS, dt);
    } else if (phase === 'react') this.react(dt);
  }

  /** While it rises: 1 out of sight, 0 up on its path. */
  private get sunk(): number {
    return 1 - clampedSmoothstep(this.t / RISE_SECONDS);
  }

  /** Creeps on and lays its trail; true at the end of the path. */
  private glide(distance: number): boolean {
    if (this.travelled >= this.span) return true;
    this.travelled = min(this.span, this.travelled + distance);
    if (this.travelled > this.laid + TRAIL.spacing) {
      this.laid = this.travelled;
      let oldest = this.trail[0];
      for (const mark of this.trail) if (mark.age > oldest.age) oldest = mark;
      oldest.age = 0;
      oldest.mesh.visible = true;
    }
    return this.travelled >= this.span;
  }

  /** Creeps to the path's end, then sinks and shrinks, nose first. */
  private creepAway(distance: number, sinking: number, dt: number): void {
    if (this.glide(distance)) this.dip = min(1, this.dip + sinking);
    this.place(this.dip, -1);
    this.fade(dt, this.dip > 0);
    if (this.dip === 1) this.go('away');
  }

  private place(sink: number, tilt = 1): void {
    const { body, dir, size, focus } = this;
    focus.copy(this.spot!.at).addScaledVector(dir, this.travelled);
    for (const { mesh, age } of this.trail) {
      if (age > 0) continue;
      mesh.position.copy(focus).addScaledVector(dir, -TRAIL.behind * size);
      mesh.position.y += TRAIL.height;
      mesh.rotation.y = this.yaw;
    }
    body.position.copy(focus).addScaledVector(this.hide, SINKS * sink);
    body.scale.setScalar(size * max(HIDDEN, 1 - sink));
    body.rotation.set(0, this.yaw, tilt * sink * 0.9);
    focus.copy(body.position);
    focus.y += this.height;
  }

  private fade(dt: number, fast = false): void {
    for (const mark of this.trail) {
      if (!mark.mesh.visible) continue;
      mark.age += fast ? TRAIL.fastFading * dt : dt;
      const life = max(0, 1 - mark.age / TRAIL.seconds);
      const scale = min(1, 4 * mark.age + 0.4) * life * this.size;
      mark.mesh.scale.set(0.07 * scale, TRAIL.height, 0.055 * scale);
      mark.mesh.visible = life > 0;
    }
  }

  private ripple(rate: number): void {
    const { t, foot, stalks } = this;
    foot.scale.x = 1 + 0.07 * sin(rate * t);
    stalks.rotation.z = 0.12 * sin(1.7 * t);
    stalks.rotation.y = 0.25 * sin(1.1 * t);
  }

  private react(dt: number): void {
    const { t, foot, stalks, shell } = this;
    if (t >= OUT_AGAIN) {
      foot.scale.setScalar(1);
      stalks.scale.setScalar(1);
      shell.rotation.z = 0.05 * sin(9 * t);
      this.ripple(7);
      this.creepAway(SPEED.hurry * dt, dt, dt);
      return;
    }
    if (t < WITHDRAWN) {
      const e = t / WITHDRAWN;
      foot.scale.set(max(0.05, 1 - e), max(0.2, 1 - 0.8 * e), 1);
      stalks.scale.setScalar(max(HIDDEN, 1 - 2 * e));
      shell.rotation.z = 0.06 * sin(40 * t);
    } else if (t < PEEKS) {
      foot.scale.set(0.05, 0.2, 1);
      stalks.scale.setScalar(HIDDEN);
      shell.rotation.z = t > 1 && t < 1.25 ? 0.05 * sin(50 * t) : 0;
    } else {
      const e = (t - PEEKS) / (OUT_AGAIN - PEEKS);
      foot.scale.set(max(0.05, e), 0.2 + 0.8 * e, 1);
      stalks.scale.setScalar(max(HIDDEN, 0.7 * e));
      stalks.rotation.y = 0.4 * sin(5 * t);
    }
    this.place(this.tappedAt * (1 - clampedSmoothstep(t / WITHDRAWN)));
    this.fade(dt);
  }
}
