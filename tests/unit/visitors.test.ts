import {
  BoxGeometry,
  Group,
  Mesh,
  MeshStandardMaterial,
  type Object3D,
  PerspectiveCamera,
  PlaneGeometry,
  Raycaster,
  Sprite,
  Vector3,
} from 'three';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import {
  type AvoidDisc,
  VisitorController,
  type VisitorKind,
  type VisitorOptions,
  type VisitorSpot,
} from '../../src/activities/visitors/controller';
import { orientAlong, type PoseRequest, VisitorRigKit } from '../../src/activities/visitors/rigKit';
import { VISITOR_RIGS } from '../../src/activities/visitors/rigs';
import { VISITOR_PHASE_SECONDS, VisitorSchedule } from '../../src/activities/visitors/schedule';

const KINDS = Object.keys(VISITOR_RIGS) as VisitorKind[];
const X = new Vector3(1, 0, 0);
const material = (color: number) => new MeshStandardMaterial({ color });
const half = () => 0.5;

describe('the schedule', () => {
  it('needs a kind, brings the first visit after 14 to 26 seconds, and lets the kinds take turns', () => {
    expect(() => new VisitorSchedule([])).toThrow('A visitor schedule needs at least one kind');
    expect(new VisitorSchedule(KINDS, () => 0).wait).toBe(14);
    const schedule = new VisitorSchedule(['crab', 'puffer'], half);
    expect(schedule).toMatchObject({ kind: 'puffer', wait: 20 });
    expect(schedule.step(19.9)).toBeUndefined();
    expect(schedule.step(0.2)).toBe('due');
    schedule.postpone();
    expect(schedule).toMatchObject({ kind: 'crab', wait: 5 });
    expect(schedule.summon('mole')).toBe(false);
    expect(schedule.summon('puffer')).toBe(true);
    expect(schedule.step(0)).toBe('due');
    expect(schedule.begin()).toBe(true);
    expect(schedule.summon()).toBe(false);
    expect(schedule.step(60)).toBe('gone');
    expect(schedule).toMatchObject({ kind: 'crab', phase: 'away', wait: 32.5, visits: 1 });
  });

  it.each(KINDS)('always lets a %s go, also when reduced motion begins in the middle of a phase', kind => {
    const schedule = new VisitorSchedule([kind], half);
    for (const phase of ['arrive', 'react', 'leave'] as const) {
      schedule.summon();
      schedule.begin();
      if (phase === 'react') expect(schedule.tap()).toBe(true);
      if (phase === 'leave') schedule.dismiss();
      schedule.step(VISITOR_PHASE_SECONDS[kind][phase] / 2);
      expect(schedule.phase).toBe(phase);
      let gone = false;
      for (let time = 0; time < 20 && !gone; time += 0.1) gone = schedule.step(0.1, true) === 'gone';
      expect(gone).toBe(true);
    }
  });
});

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
    const rig = VISITOR_RIGS[kind](new VisitorRigKit(material));
    rig.place({ kind, at: new Vector3(3, 1, -2), along: X, ...more });
    return rig;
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

  it.each(KINDS)('of a %s does nothing before it has a place', kind => {
    const rig = VISITOR_RIGS[kind](new VisitorRigKit(material));
    const before = pictureOf(rig.root);
    rig.pose(request('react', 0.8));
    expect(pictureOf(rig.root)).toEqual(before);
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
  const W = 800;
  const H = 600;
  let root: Group;
  let controls: AvoidDisc[];
  let reduced: boolean;
  const sound = vi.fn();

  const solid = (x: number, y: number, z: number, w: number, h: number, d: number) => {
    const mesh = new Mesh(new BoxGeometry(w, h, d), material(0));
    mesh.position.set(x, y, z);
    root.add(mesh);
    return mesh;
  };
  const spotOf = (kind: VisitorKind, x = 0, more: Partial<VisitorSpot> = {}): VisitorSpot => {
    const height = { crab: 0, mole: 0, chameleon: 1, puffer: 2, sloth: 3 }[kind];
    return { kind, at: new Vector3(x, height, 0), along: X, ...more };
  };
  const host = (spots: VisitorSpot[], more: Partial<VisitorOptions> = {}) => {
    const camera = new PerspectiveCamera(50, W / H, 0.1, 250);
    camera.position.set(0, 5, 11);
    camera.lookAt(0, 1, 0);
    return new VisitorController({
      parent: root,
      material,
      kinds: [...new Set(spots.map(spot => spot.kind))],
      spots: () => spots,
      camera: () => camera,
      view: () => ({ W, H }),
      avoid: () => controls,
      scenery: () => root,
      ground: mesh => mesh.userData.ground === true,
      sound,
      reduced: () => reduced,
      random: half,
      ...more,
    });
  };
  const run = (visitors: VisitorController, seconds: number, until = () => false) => {
    for (let time = 0; time < seconds && !until(); time += 0.05) visitors.update(0.05);
  };
  const summoned = (visitors: VisitorController, kind?: VisitorKind) => {
    visitors.summon(kind);
    visitors.update(0.05);
    return visitors.state();
  };

  beforeEach(() => {
    root = new Group();
    controls = [];
    reduced = false;
    sound.mockClear();
    solid(0, -0.5, 0, 30, 1, 30).userData.ground = true;
    root.add(new Sprite());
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
      visitors.update(1.45);
      const { cues } = visitors.rig;
      expect(sound).toHaveBeenCalledTimes(cues.filter(([at]) => at <= 1.45).length);
      run(visitors, 10, () => visitors.state().phase === 'leave');
      expect(visitors.state().startled).toBe(true);
      expect(sound.mock.calls).toEqual(cues.map(([, ...tone]) => tone));
      run(visitors, 10, () => visitors.body === undefined);
      expect(root.getObjectByName(`visitor-${kind}`)?.visible).toBe(false);
    }
  });

  it('begins in its place with reduced motion, and stands still while the scene does', () => {
    reduced = true;
    const visitors = host([spotOf('sloth')]);
    visitors.update(0);
    expect(visitors.state().wait).toBe(20);
    expect(summoned(visitors).phase).toBe('stay');
  });

  it('ends quietly when a control comes near', () => {
    const visitors = host([spotOf('chameleon')]);
    summoned(visitors);
    run(visitors, 5, () => visitors.state().phase === 'stay');
    const { x, y, r } = visitors.screen()!;
    controls = [{ x: x + 26 + 0.7 * r, y, r: 26 }];
    visitors.update(0.05);
    expect(visitors.state().phase).toBe('stay');
    controls = [{ x: x + 26 + 0.4 * r, y, r: 26 }];
    visitors.update(0.05);
    expect(visitors.state()).toMatchObject({ phase: 'leave', startled: false });
  });

  it('never starts over a control, out of the picture, behind scenery, or on a slope', () => {
    const covered = host([spotOf('chameleon')]);
    const { x, y } = covered.disc(new Vector3(0, 1, 0), 1);
    controls = [{ x, y, r: 26 }];
    expect(summoned(covered)).toMatchObject({ phase: 'away', wait: 5 });
    controls = [];
    expect(summoned(host([spotOf('chameleon', 30)])).phase).toBe('away');
    expect(summoned(host([spotOf('mole')], { ground: undefined })).phase).toBe('away');
    const wall = solid(0, 2, 3, 6, 4, 0.2);
    expect(summoned(host([spotOf('chameleon')])).phase).toBe('away');
    wall.visible = false;
    expect(summoned(host([spotOf('chameleon')])).phase).toBe('arrive');
    root.children[0].rotation.z = 0.6;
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

  it('enlarges a small animal up to 1.8 times, and refuses a smaller one', () => {
    const visitors = host([spotOf('chameleon')]);
    const sizeOf = (scale: number) =>
      visitors.resolve(spotOf('chameleon', 0, { scale }), visitors.solids())?.scale;
    const natural = visitors.disc(new Vector3(0, 1.25, 0), 0.42).r;
    expect(sizeOf(1)).toBe(1);
    expect(sizeOf(12 / natural)! * natural).toBeCloseTo(17, 0);
    expect(sizeOf(8 / natural)).toBeUndefined();
  });

  it('turns a crab round whose way is blocked on one side', () => {
    solid(1.9, 0.3, 0, 0.3, 0.6, 1);
    const visitors = host([spotOf('crab')]);
    const placed = visitors.resolve(spotOf('crab'), visitors.solids());
    expect(placed?.along.x).toBe(-1);
    expect(placed?.from?.x).toBeCloseTo(1.1);
    solid(-1.5, 0.3, 0, 0.3, 0.6, 1);
    expect(visitors.resolve(spotOf('crab'), visitors.solids())).toBeUndefined();
  });

  it('lets a pufferfish pass behind a control, never before it', () => {
    const visitors = host([spotOf('puffer')]);
    const { x, y } = visitors.disc(new Vector3(2.5, 2, 0), 1);
    const passes = (depth?: number) => {
      controls = [{ x, y, r: 20, depth }];
      return visitors.resolve(spotOf('puffer'), visitors.solids()) !== undefined;
    };
    expect([passes(), passes(40), passes(5)]).toEqual([false, false, true]);
  });

  it('makes large scenery quick to search before the first comes, in no more than one step a frame', () => {
    const large = [0, 1].map(() => new Mesh(new PlaneGeometry(9, 9, 30, 30), material(0)));
    root.add(...large);
    const visitors = host([spotOf('mole')]);
    const quick = [0, 1, 2].map(() => {
      visitors.update(0.02);
      return large.filter(({ geometry }) => geometry.boundsTree).length;
    });
    expect(quick).toEqual([0, 1, 2]);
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
    root.add(mesh);
    const exact = new Mesh(land.clone(), mesh.material);
    const visitors = host([spotOf('mole')]);
    const down = new Vector3(0, -1, 0);
    for (const height of [1, 2]) {
      shape(height);
      exact.geometry.copy(land);
      const solids = visitors.solids();
      for (const [x, z] of [
        [0.1, 0.2],
        [-7.3, 4.1],
        [9.9, -9.9],
      ]) {
        const from = new Vector3(x, 60, z);
        const [hit] = visitors.cast(from, down, 200, solids);
        const [expected] = new Raycaster(from, down).intersectObject(exact);
        expect(hit.object).toBe(mesh);
        expect(hit.point.y).toBeCloseTo(expected.point.y, 5);
      }
    }
  });
});
