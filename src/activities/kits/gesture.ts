// Reads gestures and times what answers them: focus, turns round a centre, a result that can pause, and an
// easing that survives a change of camera.

import { Camera, MathUtils, type Quaternion, Vector3 } from 'three';
import { smoothstep } from './round';

/** How far a press may travel and still be a tap, in layout pixels. */
export const TOUCH_SLOP = 14;

/** Which of the page's window and the 2D game have lost the focus. */
export class FocusTracker {
  private readonly blurred = new Set<string>();

  constructor(hasFocus: boolean) {
    this.set('window', hasFocus);
  }

  get ready(): boolean {
    return this.blurred.size === 0;
  }

  get sources(): string[] {
    return [...this.blurred].sort();
  }

  set(source: string, focused: boolean): void {
    if (focused) this.blurred.delete(source);
    else this.blurred.add(source);
  }
}

/** Whether a scene's layout still fits its canvas; it does not between a resize and the restart after it. */
export function layoutMatches(
  W: number,
  H: number,
  canvasWidth: number,
  canvasHeight: number,
  density: number,
): boolean {
  return density > 0 && Math.round(W * density) === canvasWidth && Math.round(H * density) === canvasHeight;
}

/** Times an animation, in milliseconds of the page's clock. */
export class ResultTimer {
  startedAt = 0;
  pausedAt?: number;
  duration = 0;
  active = false;

  start(now: number, duration: number): void {
    this.startedAt = now;
    this.duration = duration;
    this.pausedAt = undefined;
    this.active = true;
  }

  pause(now: number): void {
    if (this.active) this.pausedAt ??= now;
  }

  resume(now: number): void {
    if (this.pausedAt === undefined) return;
    this.startedAt += now - this.pausedAt;
    this.pausedAt = undefined;
  }

  progress(now: number): number {
    if (this.duration === 0) return 0;
    return MathUtils.clamp(((this.pausedAt ?? now) - this.startedAt) / this.duration, 0, 1);
  }

  finish(): void {
    this.active = false;
    this.pausedAt = undefined;
  }
}

/** Counts the turns of a finger round a centre; clockwise is positive. */
export class SpinCounter {
  /** Radians turned in all. */
  angle = 0;
  /** Steps counted in all, either way. */
  fired = 0;
  private last?: number;
  private base = 0;

  /** `step` is the angle that counts; inside the `dead` radius a finger has no direction. */
  constructor(
    readonly cx: number,
    readonly cy: number,
    readonly step = Math.PI,
    readonly dead = 12,
  ) {}

  /** The turn since the last counted step. */
  get residual(): number {
    return this.angle - this.base;
  }

  get turning(): boolean {
    return Math.abs(this.angle) > 0.5;
  }

  /** The steps completed by this sample, with their sign. */
  sample(x: number, y: number): number {
    const dx = x - this.cx;
    const dy = y - this.cy;
    if (Math.hypot(dx, dy) < this.dead) {
      this.last = undefined;
      return 0;
    }
    const direction = Math.atan2(dy, dx);
    if (this.last !== undefined) {
      let turn = direction - this.last;
      if (turn > Math.PI) turn -= 2 * Math.PI;
      if (turn < -Math.PI) turn += 2 * Math.PI;
      this.angle += turn;
    }
    this.last = direction;

    const enough = this.step - 1e-9;
    let count = 0;
    while (this.residual >= enough) {
      this.base += this.step;
      count++;
    }
    while (this.residual <= -enough) {
      this.base -= this.step;
      count--;
    }
    this.fired += Math.abs(count);
    return count;
  }

  /** At release: a short but clear turn counts as one step its way. */
  finish(): number {
    return this.fired === 0 && Math.abs(this.angle) >= this.step / 2 ? Math.sign(this.angle) : 0;
  }
}

export interface Pose {
  position: Vector3;
  quaternion: Quaternion;
  scale: Vector3;
}

const copyPose = ({ position, quaternion, scale }: Pose): Pose => ({
  position: position.clone(),
  quaternion: quaternion.clone(),
  scale: scale.clone(),
});

/** Eases an object to a pose that may move meanwhile; it arrives exactly there. Times are in seconds. */
export class PoseTransfer {
  private from: Pose;
  private shown: Pose;
  private readonly view = new Camera();
  private destination?: Vector3;
  private segmentStart = 0;

  constructor(
    source: Pose,
    camera: Camera,
    private readonly duration: number,
  ) {
    this.from = copyPose(source);
    this.shown = copyPose(source);
    this.remember(camera);
  }

  sample(target: Pose, elapsed: number, camera: Camera): Pose {
    const span = Math.max(1e-6, this.duration - this.segmentStart);
    const ease = smoothstep(MathUtils.clamp((elapsed - this.segmentStart) / span, 0, 1));
    this.shown = {
      position: this.from.position.clone().lerp(target.position, ease),
      quaternion: this.from.quaternion.clone().slerp(target.quaternion, ease),
      scale: this.from.scale.clone().lerp(target.scale, ease),
    };
    this.destination = target.position.clone();
    this.remember(camera);
    return copyPose(this.shown);
  }

  /** After the camera changed: the object keeps its place on the screen beside its destination, and goes on. */
  rebuild(camera: Camera, elapsed: number): void {
    if (elapsed >= this.duration || !this.destination) return;
    camera.updateMatrixWorld();
    const { view, shown } = this;
    const [oldX, oldY] = scaleFactors(view);
    const [newX, newY] = scaleFactors(camera);
    const oldAspect = oldY / oldX;
    const newAspect = newY / newX;
    const room = Math.min(1, newAspect) / Math.min(1, oldAspect);

    const beside = shown.position.clone().project(view).sub(this.destination.clone().project(view));
    const place = this.destination.clone().project(camera);
    place.x += beside.x * (oldAspect / newAspect) * room;
    place.y += beside.y * room;
    const depth = shown.position.clone().applyMatrix4(view.matrixWorldInverse).z;
    place.z = new Vector3(0, 0, depth).applyMatrix4(camera.projectionMatrix).z;

    const turn = camera.quaternion.clone().multiply(view.quaternion.clone().invert());
    this.from = {
      position: place.unproject(camera),
      quaternion: turn.multiply(shown.quaternion),
      scale: shown.scale.clone().multiplyScalar((oldY / newY) * room),
    };
    this.segmentStart = elapsed;
    this.shown = copyPose(this.from);
    this.remember(camera);
  }

  private remember(camera: Camera): void {
    camera.updateMatrixWorld();
    this.view.copy(camera, false);
  }
}

/** How much a camera's picture enlarges across and upwards. */
function scaleFactors({ projectionMatrix: { elements } }: Camera): [x: number, y: number] {
  return [elements[0], elements[5]];
}
