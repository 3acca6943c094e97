import { Group, Object3D, PerspectiveCamera, Ray, Vector3 } from 'three';
import { describe, expect, it } from 'vitest';
import type { ActivityStage } from '../../../src/activities/ActivityStage';
import { applyCarryPose, beginCarry, carryPoseAt } from '../../../src/activities/kits/carry';

describe('carrying', () => {
  const W = 800;
  const H = 600;
  const camera = new PerspectiveCamera(50, W / H, 0.1, 100);
  camera.position.set(0, 4, 10);
  camera.lookAt(0, 0, 0);
  camera.updateMatrixWorld();
  const stage = {
    camera,
    project(object: Object3D) {
      const { x, y } = object.getWorldPosition(new Vector3()).project(camera);
      return { x: ((x + 1) * W) / 2, y: ((1 - y) * H) / 2 };
    },
    screenRay(x: number, y: number) {
      const through = new Vector3((2 * x) / W - 1, 1 - (2 * y) / H, 0.5).unproject(camera);
      return new Ray(camera.position.clone(), through.sub(camera.position).normalize());
    },
  } as unknown as ActivityStage;

  it('keeps the finger at its place on the prop and the prop as large to the eye', () => {
    const shelf = new Group();
    shelf.position.set(1, 0, -2);
    shelf.scale.setScalar(2);
    const prop = new Object3D();
    prop.position.set(0.5, 0.2, 0);
    prop.scale.set(0.4, 0.5, 0.6);
    shelf.add(prop);
    const before = stage.project(prop);
    const grip = beginCarry(stage, prop, before.x - 12, before.y + 7);

    const pose = carryPoseAt(stage, 288, 207, grip);
    applyCarryPose(prop, pose);
    const { x, y } = stage.project(prop);
    expect([x, y]).toEqual([expect.closeTo(300, 3), expect.closeTo(200, 3)]);
    const worldScale = prop.getWorldScale(new Vector3());
    expect(worldScale.distanceTo(pose.scale)).toBeLessThan(1e-9);
    expect(worldScale.x / 3).toBeCloseTo(0.8 / grip.depth, 9);
    expect(prop.scale.x).toBeCloseTo(pose.scale.x / 2, 9);
  });
});
