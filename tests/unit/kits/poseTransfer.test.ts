import { Object3D, PerspectiveCamera, Quaternion, Vector3 } from 'three';
import { describe, expect, it } from 'vitest';
import { PoseTransfer } from '../../../src/activities/kits/poseTransfer';

describe('a pose on its way', () => {
  const camera = (aspect: number, height = 4) => {
    const made = new PerspectiveCamera(50, aspect, 0.1, 100);
    made.position.set(0, height, 12);
    made.lookAt(0, 0, 0);
    made.updateMatrixWorld();
    return made;
  };
  const source = new Object3D();
  source.position.set(-3, 1, 2);
  const target = new Object3D();
  target.position.set(2, 0, -1);
  target.scale.setScalar(2);
  target.quaternion.setFromAxisAngle(new Vector3(0, 1, 0), 1);

  it('leaves from its source and arrives exactly, also after a change of camera', () => {
    const transfer = new PoseTransfer(source, camera(1), 0.45);
    expect(transfer.sample(target, 0, camera(1)).position).toEqual(source.position);
    transfer.sample(target, 0.2, camera(1));
    transfer.rebuild(camera(1.8, 7), 0.2);
    const arrived = transfer.sample(target, 0.45, camera(1.8, 7));
    expect(arrived.position.distanceTo(target.position)).toBeLessThan(1e-9);
    expect(arrived.quaternion.angleTo(target.quaternion)).toBeLessThan(1e-6);
    expect(arrived.scale).toEqual(target.scale);
  });

  it('does not jump when the camera is built anew', () => {
    const transfer = new PoseTransfer(source, camera(1.5), 1);
    const before = transfer.sample(target, 0.4, camera(1.5));
    transfer.rebuild(camera(1.5), 0.4);
    const same = transfer.sample(target, 0.4, camera(1.5));
    expect(same.position.distanceTo(before.position)).toBeLessThan(1e-6);
    expect(same.quaternion.angleTo(new Quaternion().copy(before.quaternion))).toBeLessThan(1e-6);

    const turned = camera(0.6);
    transfer.rebuild(turned, 0.4);
    const after = transfer.sample(target, 0.4, turned);
    const depth = (point: Vector3, view: PerspectiveCamera) =>
      point.clone().applyMatrix4(view.matrixWorldInverse).z;
    expect(depth(after.position, turned)).toBeCloseTo(depth(before.position, camera(1.5)), 6);
    expect(after.scale.x).toBeCloseTo(before.scale.x * 0.6, 6);
  });
});
