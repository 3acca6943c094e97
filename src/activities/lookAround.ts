// Lets an activity's camera turn a little with the device, as if the diorama were seen through a window:
// `LookAroundMotion` makes a calm offset of the device's samples, `CameraLook` poses the camera with it.

import { type Camera, Euler, MathUtils, OrthographicCamera, Quaternion, Vector3 } from 'three';
import type { MotionSample } from '../core/motion';
import { shortWay } from '../world/kit/modulo';

const { degToRad } = MathUtils;

const LIMIT = degToRad(15);
/** From here on the view counts as held at its limit. */
const EDGE = 0.98 * LIMIT;
const DEAD_ZONE = degToRad(0.65);
const GAIN = 0.7;
/** A hand is never still: smaller changes than these leave the view alone. */
const HOLD_SMOOTH = degToRad(1.2);
const HOLD_RAW = degToRad(2.5);
const SMOOTHING = 0.15;
const DWELL_SECONDS = 3;
/** Outside of these the device is shaken or falls. */
const MIN_GRAVITY = 6;
const MAX_GRAVITY = 13;
const LONGEST_PIECE_SECONDS = 1 / 60;
const CARRY_DECAY = 0.8;
const APPROACH = 9;
const AT_REST = 1e-5;
const NO_TIME = 1e-9;

const AXES = ['yaw', 'pitch'] as const;

interface LookAngles {
  yaw: number;
  pitch: number;
}

const zero = (): LookAngles => ({ yaw: 0, pitch: 0 });
const limited = (angle: number) => MathUtils.clamp(angle, -LIMIT, LIMIT);

const X_AXIS = new Vector3(1, 0, 0);
const Z_AXIS = new Vector3(0, 0, 1);
/** From a device lying on a table to a device held up. */
const HELD_UP = new Quaternion().setFromAxisAngle(X_AXIS, -Math.PI / 2);

type Orientation = Extract<MotionSample, { kind: 'orientation' }>;
type Gravity = Extract<MotionSample, { kind: 'gravity' }>;

export class LookAroundMotion {
  private enabled = true;
  private source?: 'orientation' | 'gravity';
  /** The device's pose that counts as looking straight ahead. */
  private neutral?: Quaternion;
  private gravityNeutral?: LookAngles;
  private latest?: Orientation | Gravity;
  private relative = zero();
  private held?: LookAngles;
  private smooth?: LookAngles;
  /** What was left of the offset at the last re-centring; it fades. */
  private carry = zero();
  private dwell = zero();
  private edgeDirection = zero();
  private target = zero();
  private readonly offset = zero();

  /** Switched off, the view glides back to rest. */
  setEnabled(enabled: boolean): void {
    if (enabled === this.enabled) return;
    this.enabled = enabled;
    this.forget();
  }

  reset(): void {
    this.forget();
    this.offset.yaw = 0;
    this.offset.pitch = 0;
  }

  sample(value: MotionSample): void {
    if (!this.enabled) return;
    if (!value) {
      this.reset();
      return;
    }
    if (Object.values(value).some(field => typeof field === 'number' && !Number.isFinite(field))) return;
    if (value.kind === 'gravity') {
      const magnitude = Math.hypot(value.x, value.y, value.z);
      if (magnitude < MIN_GRAVITY || magnitude > MAX_GRAVITY) return;
    }
    if (value.kind !== this.source) {
      this.reset();
      this.source = value.kind;
    }
    this.latest = { ...value };
    this.hold(value.kind === 'orientation' ? this.turnSinceNeutral(value) : this.tiltSinceNeutral(value));
    this.updateTarget();
  }

  /** Takes the latest pose as the new neutral; the view stays where it is and drifts back. */
  recenter(): void {
    if (!this.latest) return;
    this.carry = { ...this.offset };
    this.neutral = undefined;
    this.gravityNeutral = undefined;
    this.held = undefined;
    this.smooth = undefined;
    this.dwell = zero();
    this.sample(this.latest);
  }

  /** Returns its own record of the offset, good until the next step. */
  step(seconds: number): Readonly<LookAngles> {
    const time = Number.isFinite(seconds) ? Math.max(0, seconds) : 0;
    if (this.latest) this.follow(time);
    else for (const axis of AXES) this.offset[axis] *= Math.exp(-APPROACH * time);
    if (!this.enabled) {
      for (const axis of AXES) if (Math.abs(this.offset[axis]) < AT_REST) this.offset[axis] = 0;
    }
    return this.offset;
  }

  /** Small pieces keep the glide the same at any frame rate; a re-centring falls on its exact moment. */
  private follow(seconds: number): void {
    let remaining = seconds;
    while (remaining > NO_TIME) {
      this.updateTarget();
      const atEdge = AXES.filter(axis => this.edgeDirection[axis] !== 0);
      const untilEdge = Math.min(...atEdge.map(axis => DWELL_SECONDS - this.dwell[axis]));
      if (untilEdge <= NO_TIME) {
        this.recenter();
        continue;
      }
      const piece = Math.min(remaining, LONGEST_PIECE_SECONDS, untilEdge);
      const decay = Math.exp(-CARRY_DECAY * piece);
      const approach = 1 - Math.exp(-APPROACH * piece);
      for (const axis of AXES) {
        const goal = limited(this.relative[axis] + this.carry[axis] * Math.sqrt(decay));
        this.offset[axis] += (goal - this.offset[axis]) * approach;
        this.carry[axis] *= decay;
        if (this.edgeDirection[axis] !== 0) this.dwell[axis] += piece;
      }
      remaining -= piece;
      if (AXES.some(axis => this.dwell[axis] >= DWELL_SECONDS - NO_TIME)) this.recenter();
    }
  }

  private updateTarget(): void {
    for (const axis of AXES) {
      this.target[axis] = limited(this.relative[axis] + this.carry[axis]);
      const side = Math.abs(this.target[axis]) >= EDGE ? Math.sign(this.target[axis]) : 0;
      if (side !== this.edgeDirection[axis]) this.dwell[axis] = 0;
      this.edgeDirection[axis] = side;
    }
  }

  private turnSinceNeutral({ alpha, beta, gamma, screen }: Orientation): LookAngles {
    const device = new Quaternion()
      .setFromEuler(new Euler(degToRad(beta), degToRad(alpha), -degToRad(gamma), 'YXZ'))
      .multiply(HELD_UP)
      .multiply(new Quaternion().setFromAxisAngle(Z_AXIS, -degToRad(screen)));
    this.neutral ??= device.clone().invert();
    const view = new Vector3(0, 0, -1).applyQuaternion(device.premultiply(this.neutral));
    return { yaw: Math.atan2(-view.x, -view.z), pitch: Math.asin(MathUtils.clamp(view.y, -1, 1)) };
  }

  private tiltSinceNeutral({ x, y, z, screen }: Gravity): LookAngles {
    const angle = degToRad(screen);
    const across = x * Math.cos(angle) + y * Math.sin(angle);
    const along = -x * Math.sin(angle) + y * Math.cos(angle);
    const raw = { yaw: -Math.atan2(across, Math.hypot(along, z)), pitch: Math.atan2(along, z) };
    this.gravityNeutral ??= raw;
    return {
      yaw: shortWay(raw.yaw - this.gravityNeutral.yaw),
      pitch: shortWay(raw.pitch - this.gravityNeutral.pitch),
    };
  }

  private hold(angles: LookAngles): void {
    if (!this.held || !this.smooth) {
      this.held = { ...angles };
      this.smooth = { ...angles };
    }
    for (const axis of AXES) {
      this.smooth[axis] += shortWay(angles[axis] - this.smooth[axis]) * SMOOTHING;
      if (
        Math.abs(shortWay(this.smooth[axis] - this.held[axis])) > HOLD_SMOOTH ||
        Math.abs(shortWay(angles[axis] - this.held[axis])) > HOLD_RAW
      ) {
        this.held[axis] = angles[axis];
        this.smooth[axis] = angles[axis];
      }
      const held = this.held[axis];
      this.relative[axis] = Math.sign(held) * Math.max(0, Math.abs(held) - DEAD_ZONE) * GAIN;
    }
  }

  private forget(): void {
    this.source = undefined;
    this.neutral = undefined;
    this.gravityNeutral = undefined;
    this.latest = undefined;
    this.held = undefined;
    this.smooth = undefined;
    this.relative = zero();
    this.carry = zero();
    this.dwell = zero();
    this.edgeDirection = zero();
    this.target = zero();
  }
}

export class CameraLook {
  readonly motion = new LookAroundMotion();
  private readonly restPosition = new Vector3();
  private readonly restQuaternion = new Quaternion();
  private readonly target = new Vector3();
  private readonly turn = new Quaternion();

  constructor(
    private camera: Camera,
    target: Vector3,
  ) {
    this.setPose(camera, target);
  }

  /** Takes the camera as it stands now as its pose at rest. */
  setPose(camera: Camera, target: Vector3): void {
    this.camera = camera;
    this.restPosition.copy(camera.position);
    this.restQuaternion.copy(camera.quaternion);
    this.target.copy(target);
    this.motion.reset();
  }

  /** An orthographic camera orbits its target, a perspective camera turns in place. */
  update(seconds: number): void {
    const { yaw, pitch } = this.motion.step(seconds);
    const { camera, turn } = this;
    camera.quaternion
      .setFromAxisAngle(camera.up, yaw)
      .multiply(this.restQuaternion)
      .multiply(turn.setFromAxisAngle(X_AXIS, pitch));
    camera.position.copy(this.restPosition);
    if (camera instanceof OrthographicCamera) {
      camera.position
        .set(0, 0, this.restPosition.distanceTo(this.target))
        .applyQuaternion(camera.quaternion)
        .add(this.target);
    }
    camera.updateMatrixWorld(true);
  }
}
