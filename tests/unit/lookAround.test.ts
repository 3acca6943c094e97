import { MathUtils, OrthographicCamera, PerspectiveCamera, Vector3 } from 'three';
import { describe, expect, it } from 'vitest';
import { CameraLook, LookAroundMotion } from '../../src/activities/lookAround';

const { degToRad, radToDeg } = MathUtils;
/** A sample of a device that is held upright and turned to the left, in degrees. */
const turned = (alpha: number, screen = 0) =>
  ({ kind: 'orientation', alpha, beta: 90, gamma: 0, screen }) as const;
const pull = (x: number, z = 9.8) => ({ kind: 'gravity', x, y: 0, z, screen: 0 }) as const;

function yawAfter(motion: LookAroundMotion, seconds: number): number {
  return radToDeg(motion.step(seconds).yaw);
}

describe('the look-around motion', () => {
  it.each([
    ['within the dead zone', 0.6, 0],
    ['past it', 10, (10 - 0.65) * 0.7],
    ['to the right', -10, -(10 - 0.65) * 0.7],
    ['beyond the limit', 60, 15],
  ])('follows a turn %s', (_, angle, offset) => {
    const motion = new LookAroundMotion();
    motion.sample(turned(40));
    expect(yawAfter(motion, 1)).toBe(0);
    motion.sample(turned(40 + angle));
    expect(yawAfter(motion, 2)).toBeCloseTo(offset, 4);
  });

  it('tells a tilt in the frame of the screen, however that is turned', () => {
    const tilt = (screen: number) => {
      const motion = new LookAroundMotion();
      motion.sample(turned(0, screen));
      motion.sample({ ...turned(0, screen), beta: 100 });
      const { yaw, pitch } = motion.step(2);
      return [yaw, pitch].map(angle => Math.round(radToDeg(angle) * 10) / 10 + 0);
    };
    expect(tilt(0)).toEqual([0, 6.5]);
    expect(tilt(180)).toEqual([0, -6.5]);
    expect(tilt(90)[1]).toBe(0);
    expect(Math.abs(tilt(90)[0])).toBe(6.5);
  });

  it('holds still against jitter', () => {
    const motion = new LookAroundMotion();
    motion.sample(turned(0));
    for (let i = 0; i < 200; i++) motion.sample(turned(i % 2 ? 2.3 : -2.3));
    expect(yawAfter(motion, 1)).toBe(0);
  });

  it('drops what no calm hand can send and never mixes the two kinds', () => {
    const motion = new LookAroundMotion();
    motion.sample(turned(0));
    motion.sample(turned(20));
    const before = yawAfter(motion, 1);
    motion.sample(turned(Number.NaN));
    motion.sample(pull(0, 5.9));
    motion.sample(pull(0, 13.1));
    expect(yawAfter(motion, 0)).toBe(before);
    motion.sample(pull(0));
    expect(yawAfter(motion, 0)).toBe(0);
    motion.sample(pull(-9.8 * Math.tan(degToRad(10))));
    expect(yawAfter(motion, 2)).toBeGreaterThan(5);
  });

  it('re-centres after three seconds at the limit, without a jump, also inside one long frame', () => {
    const motion = new LookAroundMotion();
    motion.sample(turned(0));
    motion.sample(turned(60));
    const atEdge = yawAfter(motion, 2.99);
    expect(atEdge).toBeCloseTo(15, 6);
    expect(yawAfter(motion, 0.02)).toBeCloseTo(15, 0);
    expect(yawAfter(motion, 8)).toBeLessThan(0.1);

    const asleep = new LookAroundMotion();
    asleep.sample(turned(0));
    asleep.sample(turned(60));
    expect(yawAfter(asleep, 11.01)).toBeCloseTo(yawAfter(motion, 0), 6);
  });

  it('glides exactly to rest once switched off, and a night costs no time', () => {
    const motion = new LookAroundMotion();
    motion.sample(turned(0));
    motion.sample(turned(60));
    motion.step(2);
    motion.setEnabled(false);
    motion.sample(turned(60));
    expect(yawAfter(motion, 1 / 9)).toBeCloseTo(15 / Math.E, 5);
    expect(yawAfter(motion, Number.NaN)).toBeGreaterThan(5);
    expect(yawAfter(motion, -1)).toBeGreaterThan(5);
    expect(motion.step(1.1)).toEqual({ yaw: 0, pitch: 0 });
    const start = performance.now();
    motion.step(1e9);
    expect(performance.now() - start).toBeLessThan(50);
  });
});

describe('the looking camera', () => {
  const target = new Vector3(0, 1, 0);
  const look = (camera: PerspectiveCamera | OrthographicCamera) => {
    camera.position.set(0, 4, 10);
    camera.lookAt(target);
    const rig = new CameraLook(camera, target);
    rig.motion.sample(turned(0));
    rig.motion.sample(turned(60));
    rig.update(2);
    return { rig, inView: target.clone().project(camera) };
  };

  it('turns a perspective camera in place', () => {
    const camera = new PerspectiveCamera();
    const { rig, inView } = look(camera);
    expect(camera.position.toArray()).toEqual([0, 4, 10]);
    expect(inView.x).toBeGreaterThan(0.1);
    rig.motion.sample(null);
    rig.update(0);
    expect(target.clone().project(camera).x).toBeCloseTo(0, 6);
  });

  it('lets an orthographic camera orbit its target', () => {
    const camera = new OrthographicCamera(-5, 5, 5, -5);
    const { inView } = look(camera);
    expect(camera.position.x).toBeGreaterThan(1);
    expect([inView.x, inView.y].map(Math.abs).every(value => value < 1e-6)).toBe(true);
  });
});
