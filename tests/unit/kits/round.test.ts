import { Group, Object3D, PerspectiveCamera, Ray, Vector3 } from 'three';
import { describe, expect, it } from 'vitest';
import type { ActivityStage } from '../../../src/activities/ActivityStage';
import {
  ActionClock,
  AvailabilityTracker,
  AwardQueue,
  applyCarryPose,
  beginCarry,
  carryPoseAt,
  laneRoutePose,
  restoreCarry,
  travelProgress,
} from '../../../src/activities/kits/round';

describe('the action clock', () => {
  it('stands still in a pause, the first one counting', () => {
    const clock = new ActionClock();
    clock.resume(500);
    clock.pause(1000);
    clock.pause(1500);
    expect([clock.now(2000), clock.now(9000)]).toEqual([1000, 1000]);
    clock.resume(3000);
    expect([clock.now(3000), clock.now(4000)]).toEqual([1000, 2000]);
  });
});

describe('availability', () => {
  it('needs every source back, and a rebuild forgets only what it is told anew', () => {
    const play = new AvailabilityTracker();
    const [game, stage] = [new EventTarget(), new EventTarget()];
    play.blur('window');
    play.lost(game);
    play.rebuild(false, [
      { target: game, lost: false },
      { target: stage, lost: true },
    ]);
    expect([play.unavailable, play.lostContexts]).toEqual([true, 1]);
    play.restored(stage);
    expect(play.unavailable).toBe(true);
    play.focus('window');
    expect(play.unavailable).toBe(false);
    play.visibility(true);
    expect(play.unavailable).toBe(true);
  });
});

describe('awards', () => {
  it('come once a round, 700 ms and two playable frames later', () => {
    const awards = new AwardQueue<string>();
    awards.request(1, 'star', 0);
    awards.request(1, 'star', 10);
    expect(awards.pending).toBe(1);
    expect(awards.settle(800, false, false)).toEqual([]);
    expect(awards.settle(800, true, true)).toEqual([]);
    expect(awards.settle(800, true, false)).toEqual([]);
    expect(awards.settle(816, true, false)).toEqual(['star']);
    expect([awards.pending, awards.requested(1), awards.requested(2)]).toEqual([0, true, false]);
  });

  it('wait for a scene that was built anew', () => {
    const awards = new AwardQueue<string>();
    awards.request(1, 'star', 300);
    for (const now of [400, 500, 999]) expect(awards.settle(now, true, false)).toEqual([]);
    awards.rebuild(5000);
    expect(awards.settle(5699, true, false)).toEqual([]);
    expect(awards.settle(5700, true, false)).toEqual(['star']);
  });
});

describe('ways', () => {
  it('tells the part of a travel that is done', () => {
    expect([900, 1225, 1500].map(now => travelProgress(1000, now))).toEqual([0, 0.5, 1]);
  });

  it('leads three lanes from one start to three ends', () => {
    const ends = [0, 1, 2].map(lane => laneRoutePose(lane, 1).position.toArray());
    expect(ends).toEqual([
      [-4, 0, -5.5],
      [0, 0, -5.5],
      [4, 0, -5.5],
    ]);
    for (const t of [0, 0.4, 1]) expect(laneRoutePose(1, t).heading).toBeCloseTo(Math.PI / 2, 6);
    expect(laneRoutePose(2, 1 / 3).position.z).toBeCloseTo(0, 6);
  });
});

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
    prop.updateMatrix();
    const home = prop.matrix.clone();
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

    restoreCarry(prop, grip);
    expect(prop.matrix.compose(prop.position, prop.quaternion, prop.scale)).toEqual(home);
  });
});
