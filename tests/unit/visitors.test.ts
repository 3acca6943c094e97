import {
  BoxGeometry,
  Group,
  Mesh,
  MeshStandardMaterial,
  type Object3D,
  PerspectiveCamera,
  PlaneGeometry,
  Ray,
  Raycaster,
  Sprite,
  Vector3,
} from 'three';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { discOf, type Picture, type Taken } from '../../src/activities/guests/Room';
import type { PoseRequest } from '../../src/activities/guests/TimedGuest';
import { firstSolid, solidsUnder } from '../../src/activities/kits/solids';
import { VISITOR_RIGS } from '../../src/activities/visitors/kinds';
import { orientAlong, VisitorRigKit } from '../../src/activities/visitors/rigKit';
import {
  VisitorController,
  type VisitorKind,
  type VisitorOptions,
  type VisitorSpot,
} from '../../src/activities/visitors/VisitorController';

const KINDS = Object.keys(VISITOR_RIGS) as VisitorKind[];
const X = new Vector3(1, 0, 0);
const material = (color: number) => new MeshStandardMaterial({ color });
const half = () => 0.5;

describe('a rig', () => {
  const request = (phase: PoseRequest['phase'], t: number, more: Partial<PoseRequest> = {}): PoseRequest => ({
    phase,
    t,
    d: 2,
    age: t,
    reduced: false,
    startled: false,
    ...more,
  });
  const build = (kind: VisitorKind, more: Partial<VisitorSpot> = {}) => {
    const { root, ...rig } = VISITOR_RIGS[kind].build(new VisitorRigKit(material));
    const spot: VisitorSpot = { kind, at: new Vector3(3, 1, -2), along: X, ...more };
    rig.place(spot);
    return {
      root,
      begin: (phase: PoseRequest['phase']) => rig.begin?.(spot, request(phase, 0)),
      pose: (moment: PoseRequest) => rig.pose(moment, spot),
    };
  };
  const pictureOf = (root: Object3D) => {
    const parts: unknown[] = [];
    root.updateMatrixWorld(true);
    root.traverseVisible(({ matrixWorld }) => parts.push(matrixWorld.elements.map(n => +n.toFixed(6))));
    return parts;
  };

  it.each(KINDS)('of a %s holds one still pose in reduced motion while it answers a tap', kind => {
    const rig = build(kind);
    rig.pose(request('stay', 0, { reduced: true }));
    const resting = pictureOf(rig.root);
    rig.pose(request('stay', 4.9, { reduced: true }));
    expect(pictureOf(rig.root)).toEqual(resting);
    rig.begin('react');
    rig.pose(request('react', 0.1, { reduced: true }));
    const answering = pictureOf(rig.root);
    expect(answering).not.toEqual(resting);
    rig.pose(request('react', 1.3, { reduced: true }));
    expect(pictureOf(rig.root)).toEqual(answering);
  });

  it('of a crab walks one line over the ground that was found for it', () => {
    const rig = build('crab', { scale: 2, from: new Vector3(0.8, 1, -2), to: new Vector3(7.1, 1.2, -2) });
    rig.pose(request('arrive', 0.6));
    expect(rig.root.position.x).toBeLessThan(3 - 2);
    rig.begin('stay');
    rig.pose(request('stay', 0));
    expect(rig.root.position.toArray()).toEqual([3, 1, -2]);
    rig.begin('leave');
    rig.pose(request('leave', 1.2, { startled: true }));
    expect(rig.root.position.x).toBeGreaterThan(3 + 2 * 1.5);
    expect(rig.root.position.y).toBeGreaterThan(1.1);
  });

  it('of a mole is gone at once when startled, and sinks slowly when not', () => {
    const rig = build('mole');
    const shown = () => pictureOf(rig.root).length;
    rig.pose(request('stay', 1));
    const whole = shown();
    rig.pose(request('leave', 0.02));
    expect(shown()).toBe(whole);
    rig.pose(request('leave', 0.02, { startled: true }));
    expect(shown()).toBeLessThan(whole);
  });

  it('of a pufferfish without an exit does not turn as it leaves', () => {
    const at = new Vector3(3, 1, -2);
    const rig = build('puffer', { from: at, to: at });
    rig.pose(request('stay', 0));
    rig.begin('leave');
    for (const t of [0, 0.3, 1, 1.9]) {
      rig.pose(request('leave', t));
      expect(rig.root.rotation.y).toBeCloseTo(0);
    }
  });

  it('can face straight up', () => {
    const object = new Group();
    orientAlong(object, new Vector3(0, 2, 0));
    const [x, y] = [X, new Vector3(0, 1, 0)].map(axis => axis.clone().applyQuaternion(object.quaternion));
    expect(x.distanceTo(new Vector3(0, 1, 0))).toBeCloseTo(0);
    expect(y.distanceTo(new Vector3(0, 0, 1))).toBeCloseTo(0);
  });
});

describe('a visit', () => {
  let picture: Picture;
  let taken: Taken[];
  let reduced: boolean;
  const sound = vi.fn();

  const solid = (x: number, y: number, z: number, w: number, h: number, d: number) => {
    const mesh = new Mesh(new BoxGeometry(w, h, d), material(0));
    mesh.position.set(x, y, z);
    picture.root.add(mesh);
    return mesh;
  };
  const spotOf = (kind: VisitorKind, x = 0, more: Partial<VisitorSpot> = {}): VisitorSpot => {
    const height = { crab: 0, mole: 0, chameleon: 1, puffer: 2, sloth: 3 }[kind];
    return { kind, at: new Vector3(x, height, 0), along: X, ...more };
  };
  const host = (spots: VisitorSpot[], more: Partial<VisitorOptions> = {}) =>
    new VisitorController({
      picture,
      material,
      kinds: [...new Set(spots.map(spot => spot.kind))],
      spots: () => spots,
      taken: () => taken,
      ground: mesh => mesh.userData.ground === true,
      sound,
      reduced: () => reduced,
      random: half,
      ...more,
    });
  const run = (visitors: VisitorController, seconds: number, until = () => false) => {
    for (let time = 0; time < seconds && !until(); time += 0.05) visitors.update(0.05);
  };
  const summoned = (visitors: VisitorController, kind?: VisitorKind) => {
    visitors.summon(kind);
    visitors.update(0.05);
    return visitors.state();
  };
  const seenAt = (x: number, y: number, z = 0) => {
    const disc = discOf(picture, { middle: new Vector3(x, y, z), radius: 1 });
    return { x: disc.x, y: disc.y };
  };

  beforeEach(() => {
    const camera = new PerspectiveCamera(50, 800 / 600, 0.1, 250);
    camera.position.set(0, 5, 11);
    camera.lookAt(0, 1, 0);
    picture = { camera, W: 800, H: 600, root: new Group() };
    taken = [];
    reduced = false;
    sound.mockClear();
    solid(0, -0.5, 0, 30, 1, 30).userData.ground = true;
    picture.root.add(new Sprite());
  });

  it('needs somebody to come, and brings the first between 14 and 26 seconds after the start', () => {
    expect(() => host([])).toThrow('A visitor schedule needs at least one kind');
    const waits = [0, 1].map(random => host([spotOf('crab')], { random: () => random }).state().wait);
    expect(waits).toEqual([14, 26]);
  });

  it.each(KINDS)('of a %s comes by itself, answers one tap with its tune, and goes, twice', kind => {
    const visitors = host([spotOf(kind)]);
    expect(visitors.state()).toMatchObject({ phase: 'away', wait: 20 });
    for (const visits of [1, 2]) {
      sound.mockClear();
      run(visitors, 40, () => visitors.state().phase === 'stay');
      expect(visitors.state()).toMatchObject({ kind, visits });
      expect(visitors.body?.visible).toBe(true);
      const { x, y, r } = visitors.screen()!;
      expect(visitors.tap({ x: x + Math.max(30, 1.25 * r) + 2, y })).toBe(false);
      expect(visitors.tap({ x: x + 29, y })).toBe(true);
      expect(visitors.tap({ x, y })).toBe(false);
      run(visitors, 10, () => visitors.state().phase === 'leave');
      expect(visitors.state().startled).toBe(true);
      expect(sound.mock.calls.length).toBeGreaterThan(4);
      run(visitors, 10, () => visitors.body === undefined);
      expect(picture.root.getObjectByName(`visitor-${kind}`)?.visible).toBe(false);
    }
  });

  it.each(KINDS)('of a %s ends, also when reduced motion begins in the middle of a phase', kind => {
    for (const phase of ['arrive', 'react', 'leave'] as const) {
      reduced = false;
      const visitors = host([spotOf(kind)]);
      summoned(visitors);
      run(visitors, 0.8 * VISITOR_RIGS[kind].seconds.arrive, () => phase === 'arrive');
      if (phase === 'react') visitors.tap(visitors.screen()!);
      run(visitors, 30, () => visitors.state().phase === phase);
      run(visitors, VISITOR_RIGS[kind].seconds[phase] / 2);
      expect(visitors.state().phase).toBe(phase);
      reduced = true;
      run(visitors, 20, () => visitors.body === undefined);
      expect(visitors.body).toBeUndefined();
    }
  });

  it('begins in its place with reduced motion, and stands still while the scene does', () => {
    reduced = true;
    const visitors = host([spotOf('sloth')]);
    visitors.update(0);
    expect(visitors.state().wait).toBe(20);
    expect(summoned(visitors).phase).toBe('stay');
  });

  it('ends quietly when a control comes to stand there, not when one passes', () => {
    const visitors = host([spotOf('chameleon')]);
    summoned(visitors);
    run(visitors, 5, () => visitors.state().phase === 'stay');
    const { x, y, r } = visitors.screen()!;
    const thing = (gap: number) => [{ corners: [{ x: x + 26 + gap * r, y }], r: 26 }];
    for (const [gap, seconds, phase] of [
      [0.5, 3, 'stay'],
      [0.7, 1.5, 'stay'],
      [0.5, 3, 'stay'],
      [0.5, 1.5, 'leave'],
    ] as const) {
      taken = thing(gap);
      run(visitors, seconds);
      expect(visitors.state()).toMatchObject({ phase, startled: false });
    }
  });

  it('ends when the picture moves on without the guest, not when the child tilts the tablet a little', () => {
    const visitors = host([spotOf('chameleon')]);
    summoned(visitors);
    run(visitors, 5, () => visitors.state().phase === 'stay');
    const { x, r } = visitors.screen()!;
    for (const [left, seconds, phase] of [
      [x - r / 2, 5, 'stay'],
      [x + r / 2, 3, 'stay'],
      [0, 1.5, 'stay'],
      [x + r / 2, 4.5, 'leave'],
    ] as const) {
      (picture.camera as PerspectiveCamera).setViewOffset(800, 600, left, 0, 800, 600);
      run(visitors, seconds);
      expect(visitors.state()).toMatchObject({ phase, startled: false });
    }
  });

  it('never starts over a control, out of the picture, behind scenery, or on a slope', () => {
    taken = [{ corners: [seenAt(0, 1)], r: 26 }];
    expect(summoned(host([spotOf('chameleon')]))).toMatchObject({ phase: 'away', wait: 5 });
    taken = [];
    expect(summoned(host([spotOf('chameleon', 30)])).phase).toBe('away');
    expect(summoned(host([spotOf('mole')], { ground: undefined })).phase).toBe('away');
    const wall = solid(0, 2, 3, 6, 4, 0.2);
    expect(summoned(host([spotOf('chameleon')])).phase).toBe('away');
    wall.visible = false;
    expect(summoned(host([spotOf('chameleon')])).phase).toBe('arrive');
    picture.root.children[0].rotation.z = 0.6;
    expect(summoned(host([spotOf('mole')])).phase).toBe('away');
  });

  it('takes another place than the last one if it can', () => {
    const visitors = host([-3, 0, 3].map(x => spotOf('mole', x)));
    const places = Array.from({ length: 6 }, () => {
      const { at } = summoned(visitors);
      run(visitors, 40, () => visitors.body === undefined);
      return at![0];
    });
    for (const [i, place] of places.entries()) expect(place).not.toBe(places[i - 1]);
  });

  it('of a walker begins wherever bare ground shows, if the game has no better place', () => {
    taken = [{ corners: [seenAt(0, 0)], r: 60 }];
    let dice = 0;
    const random = () => {
      dice = (dice + 0.37) % 1;
      return dice;
    };
    expect(summoned(host([spotOf('mole')], { random })).phase).toBe('arrive');
    expect(summoned(host([spotOf('chameleon', 0, { at: new Vector3() })], { random })).phase).toBe('away');
  });

  it('enlarges a small animal up to 1.8 times, and refuses a smaller one', () => {
    const natural = discOf(picture, { middle: new Vector3(0, 1.25, 0), radius: 0.42 }).r;
    const sizeOf = (scale: number) => host([spotOf('chameleon', 0, { scale })]).choose('chameleon')?.scale;
    expect(sizeOf(1)).toBe(1);
    expect(sizeOf(12 / natural)! * natural).toBeCloseTo(17, 0);
    expect(sizeOf(8 / natural)).toBeUndefined();
  });

  it('turns a crab round whose way is blocked on one side', () => {
    solid(1.9, 0.3, 0, 0.3, 0.6, 1);
    const placed = host([spotOf('crab')]).choose('crab');
    expect(placed?.along.x).toBe(-1);
    expect(placed?.from?.x).toBeCloseTo(1.1);
  });

  it('lets a pufferfish pass behind a control, never before it', () => {
    const passes = (depth?: number) => {
      taken = [{ corners: [seenAt(2.5, 2)], r: 20, depth }];
      return host([spotOf('puffer')]).choose('puffer') !== undefined;
    };
    expect([passes(), passes(40), passes(5)]).toEqual([false, false, true]);
  });

  it('finds the same ground in a large merged mesh as an exact ray, also after it changed', () => {
    const land = new PlaneGeometry(20, 20, 150, 150).rotateX(-Math.PI / 2);
    const position = land.getAttribute('position');
    const shape = (height: number) => {
      for (let i = 0; i < position.count; i++) {
        position.setY(i, height + 0.3 * Math.sin(position.getX(i)) * Math.cos(position.getZ(i)));
      }
      position.needsUpdate = true;
      land.computeBoundingBox();
      land.computeBoundingSphere();
    };
    const mesh = new Mesh(land, material(0));
    picture.root.add(mesh);
    const exact = new Mesh(land.clone(), mesh.material);
    const down = new Vector3(0, -1, 0);
    for (const height of [1, 2]) {
      shape(height);
      exact.geometry.copy(land);
      const solids = solidsUnder(picture.root);
      for (const [x, z] of [
        [0.1, 0.2],
        [-7.3, 4.1],
        [9.9, -9.9],
      ]) {
        const from = new Vector3(x, 60, z);
        const hit = firstSolid(solids, new Ray(from, down), 200, picture.camera);
        const [expected] = new Raycaster(from, down).intersectObject(exact);
        expect(hit?.mesh).toBe(mesh);
        expect(hit?.point.y).toBeCloseTo(expected.point.y, 5);
      }
    }
  });
});
