import { BoxGeometry, Group, Mesh, MeshBasicMaterial } from 'three';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { ActivityStage, type FollowTarget } from '../../src/activities/ActivityStage';

const canvas = { setAttribute() {}, remove: vi.fn(), className: '' };
const renderer = {
  domElement: canvas,
  setPixelRatio() {},
  setSize() {},
  render: vi.fn(),
  dispose: vi.fn(),
  forceContextLoss: vi.fn(),
};
const motion = { subscribe: vi.fn(() => stopMotion) };
const stopMotion = vi.fn();
vi.mock('../../src/world/kit/renderer', () => ({ createRenderer: () => renderer }));
vi.mock('../../src/core/motion', () => ({ getDeviceMotion: () => motion }));

const W = 800;
const H = 600;
let looksAround = false;
let stage: ActivityStage;

beforeEach(() => {
  vi.stubGlobal('window', { devicePixelRatio: 1 });
  vi.clearAllMocks();
  looksAround = false;
  const parent = { prepend() {} } as unknown as HTMLElement;
  stage = new ActivityStage(W, H, parent, 0xffffff, () => looksAround);
});

describe('the stage in layout pixels', () => {
  it('puts the middle of the layout at the origin and its corner at the top left', () => {
    expect(stage.worldAt(W / 2, H / 2).length()).toBeCloseTo(0, 6);
    const corner = stage.group(0, 0);
    const { x, y } = stage.project(corner);
    expect([x, y].map(value => Math.round(value * 1000) / 1000 + 0)).toEqual([0, 0]);
  });

  it.each([0, 3])('finds the way back from a perspective view at depth %d', depth => {
    stage.setPerspective({ position: [3, 6, 12], target: [0, 1, 0] });
    const thing = stage.group(200, 150, depth);
    const { x, y, visible } = stage.project(thing);
    expect([x, y, visible]).toEqual([expect.closeTo(200, 3), expect.closeTo(150, 3), true]);
    thing.position.set(6, 12, 24);
    expect(stage.project(thing).visible).toBe(false);
  });

  it('counts a thing under a hidden group as unseen', () => {
    const group = stage.worldGroup();
    const thing = new Group();
    group.add(thing);
    expect(stage.project(thing).visible).toBe(true);
    group.visible = false;
    expect(stage.project(thing).visible).toBe(false);
  });
});

describe('the stage frame by frame', () => {
  it('caps a long step', () => {
    const update = vi.fn();
    stage.animate(update);
    stage.render(200);
    stage.render(20);
    expect(update.mock.calls).toEqual([
      [0.05, 0.05],
      [expect.closeTo(0.07), 0.02],
    ]);
  });

  it('pins a 3D thing to a 2D one until that is hidden or gone', () => {
    const shelf = { x: 0, y: 0, rotation: 0.5, visible: true, active: true, scene: {} };
    const target: FollowTarget = {
      x: 10,
      y: 20,
      rotation: 0.25,
      visible: true,
      active: true,
      scene: {},
      parentContainer: shelf,
      getWorldTransformMatrix: () => ({ tx: 300, ty: 200, scaleX: 2, scaleY: 3 }),
    };
    const thing = stage.follow(stage.worldGroup(), target, { scale: 2, angle: true });
    stage.render(16);
    const place = thing.position.clone();
    expect(stage.project(thing).x).toBeCloseTo(300, 3);
    expect(thing.scale.toArray()).toEqual([4, 6, 2]);
    expect(thing.rotation.z).toBeCloseTo(-0.75);
    shelf.visible = false;
    target.getWorldTransformMatrix = () => ({ tx: 0, ty: 0, scaleX: 1, scaleY: 1 });
    stage.render(16);
    expect(thing.visible).toBe(false);
    expect(thing.position).toEqual(place);
    shelf.visible = true;
    target.scene = undefined;
    stage.render(16);
    expect(thing.visible).toBe(false);
  });

  it('listens to the device only while it may', () => {
    looksAround = true;
    stage.render(16);
    stage.render(16);
    expect(motion.subscribe).toHaveBeenCalledTimes(1);
    looksAround = false;
    stage.render(16);
    expect(stopMotion).toHaveBeenCalledTimes(1);
  });
});

describe('the end of things on a stage', () => {
  it('keeps what others still use', () => {
    const shared = new BoxGeometry();
    const own = new BoxGeometry();
    const paint = new MeshBasicMaterial();
    const disposed: string[] = [];
    const watched = { shared, own, paint, colour: stage.material(0xff0000) };
    for (const [name, resource] of Object.entries(watched)) {
      resource.addEventListener('dispose', () => disposed.push(name));
    }
    const leaving = stage.worldGroup();
    stage.mesh(leaving, 0xff0000, shared);
    leaving.add(new Mesh(own, paint));
    stage.mesh(stage.root, 0x00ff00, shared);
    stage.remove(leaving);
    expect(disposed).toEqual(['own', 'paint']);
    stage.dispose();
    stage.dispose();
    expect(disposed.sort()).toEqual(['colour', 'own', 'paint', 'shared']);
    expect(renderer.forceContextLoss).toHaveBeenCalledTimes(1);
    stage.render(16);
    expect(renderer.render).not.toHaveBeenCalled();
  });
});
