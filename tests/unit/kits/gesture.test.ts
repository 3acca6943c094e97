import { Object3D, PerspectiveCamera, Quaternion, Vector3 } from 'three';
import { describe, expect, it } from 'vitest';
import {
  FocusTracker,
  layoutMatches,
  PoseTransfer,
  ResultTimer,
  SpinCounter,
} from '../../../src/activities/kits/gesture';

it('waits for the window that had no focus', () => {
  const focus = new FocusTracker(false);
  expect([focus.ready, focus.sources]).toEqual([false, ['window']]);
  focus.set('window', true);
  expect(focus.ready).toBe(true);
});

it.each([
  [400, 300, 2, true],
  [400.2, 300, 2, true],
  [400.3, 300, 2, false],
  [400, 300, 0, false],
])('a layout of %d by %d at density %d fits 800 by 600: %s', (W, H, density, fits) => {
  expect(layoutMatches(W, H, 800, 600, density)).toBe(fits);
});

it('pauses a result where it is', () => {
  const timer = new ResultTimer();
  timer.pause(10);
  timer.start(1000, 2000);
  timer.pause(2000);
  expect(timer.progress(5000)).toBe(0.5);
  timer.resume(3000);
  expect([3000, 4000].map(now => timer.progress(now))).toEqual([0.5, 1]);
  timer.finish();
  expect([timer.active, timer.progress(3500)]).toEqual([false, 0.75]);
});

describe('turns of a finger', () => {
  /** Follows a circle from one angle to another, in parts of a half turn, and returns each sample's count. */
  const circle = (spin: SpinCounter, from: number, to: number, samples = 20) =>
    Array.from({ length: samples + 1 }, (_, i) => {
      const angle = (from + ((to - from) * i) / samples) * Math.PI;
      return spin.sample(100 + 40 * Math.cos(angle), 100 + 40 * Math.sin(angle));
    });

  it('count each half turn as it is completed, either way', () => {
    const spin = new SpinCounter(100, 100);
    expect(circle(spin, 0, 1.05, 21).indexOf(1)).toBe(20);
    expect(spin.fired).toBe(1);
    expect(spin.residual).toBeCloseTo(0.05 * Math.PI);
    const back = circle(spin, 1.05, -2);
    expect(back.reduce((sum, count) => sum + count, 0)).toBe(-3);
    expect([spin.fired, spin.finish()]).toEqual([4, 0]);
  });

  it('count once when short but clear', () => {
    const quarter = new SpinCounter(100, 100);
    circle(quarter, 0, 0.5);
    expect([quarter.fired, quarter.turning, quarter.finish()]).toEqual([0, true, 1]);
    circle(quarter, 0.5, 0);
    expect(quarter.finish()).toBe(0);
  });

  it('ignore what happens on the centre, and take the short way round', () => {
    const spin = new SpinCounter(100, 100);
    spin.sample(140, 100);
    spin.sample(105, 100);
    spin.sample(60, 100);
    expect(spin.angle).toBe(0);
    spin.sample(100, 140);
    spin.sample(140, 100);
    spin.sample(100, 60);
    expect(spin.angle).toBeCloseTo(-1.5 * Math.PI);
  });
});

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
