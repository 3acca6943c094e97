import { Camera, Vector3 } from 'three';
import { ease } from '../../world/kit/easing';
import { type CarryPose, localPose } from './carry';

/** Eases an object to a pose that may move meanwhile; it arrives exactly there. Times are in seconds. */
export class PoseTransfer {
  private from: CarryPose;
  private shown: CarryPose;
  private readonly view = new Camera();
  private destination?: Vector3;
  private segmentStart = 0;

  constructor(
    source: CarryPose,
    camera: Camera,
    private readonly duration: number,
  ) {
    this.from = localPose(source);
    this.shown = localPose(source);
    this.remember(camera);
  }

  sample(target: CarryPose, elapsed: number, camera: Camera): CarryPose {
    const span = Math.max(1e-6, this.duration - this.segmentStart);
    const part = ease((elapsed - this.segmentStart) / span);
    this.shown = {
      position: this.from.position.clone().lerp(target.position, part),
      quaternion: this.from.quaternion.clone().slerp(target.quaternion, part),
      scale: this.from.scale.clone().lerp(target.scale, part),
    };
    this.destination = target.position.clone();
    this.remember(camera);
    return localPose(this.shown);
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
    this.shown = localPose(this.from);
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
