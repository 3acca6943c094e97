import { Mesh, SphereGeometry, Vector3 } from 'three';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { ActivityStage } from '../../src/activities/ActivityStage';
import { AmbientSet } from '../../src/activities/critters/ambience';
import { type CritterHost, CritterVisits } from '../../src/activities/critters/CritterVisits';
import { CRITTERS, type CritterSpot } from '../../src/activities/critters/kinds';
import { BirdFlock } from '../../src/activities/critters/life/birds';
import { bothWays } from '../../src/activities/critters/makeSpots';
import { arcPoint, pointAlongPath } from '../../src/activities/critters/ways';
import { drawingCritterSpots } from '../../src/activities/drawingImmersive/critters';
import { firefliesCritterSpots } from '../../src/activities/Fireflies/critters';
import { gardenCritterSpots } from '../../src/activities/gardenImmersiveScene/critters';
import type { Taken } from '../../src/activities/guests/Room';
import { iceCreamCritterSpots } from '../../src/activities/iceCreamImmersiveScene/critters';
import { vinePoint } from '../../src/activities/Music/critters';
import { playTone } from '../../src/core/sound';
import { testStage } from './testStage';

vi.mock('../../src/core/sound', () => ({ playTone: vi.fn(() => vi.fn()) }));

const at = (x: number, y: number, z: number) => ({ x, y, z });

function stageOf(W = 800, H = 600): ActivityStage {
  const stage = testStage(W, H);
  stage.setPerspective({ fov: 50, position: [0, 6, 14], target: [0, 1, 0] });
  return stage;
}

const SPOTS: CritterSpot[] = [
  { kind: 'frog', water: at(-1, 0, 0), edge: at(1, 0.2, 0), scale: 0.8 },
  { kind: 'hedgehog', path: [at(-3, 0, 1), at(3, 0, 1)], scale: 0.8 },
  { kind: 'ladybird', perch: at(0, 1, 0), from: at(4, 4, 0), away: at(-4, 4, 0), scale: 0.6 },
  { kind: 'owl', perch: at(0, 1, -1), from: at(5, 4, 0), away: at(-5, 4, 0), scale: 0.8 },
  { kind: 'dolphin', mode: 'leap', from: at(-6, 0, -2), to: at(6, 0, -2), scale: 0.8 },
];

const [, , , OWL, DOLPHIN] = SPOTS;

describe('a visit', () => {
  let host: CritterHost;
  let taken: Taken[];
  let reduced = false;
  let blocked = false;
  const visitsOf = (spots = SPOTS) => new CritterVisits(host, spots, () => 0.5);
  const run = (visits: CritterVisits, seconds: number, until = () => false) => {
    for (let time = 0; time < seconds && !until(); time += 0.05) visits.update(0.05);
  };
  const modelOf = (kind: string) => host.stage.root.getObjectByName(`visitor-${kind}`)!;
  beforeEach(() => {
    reduced = false;
    blocked = false;
    taken = [];
    host = {
      stage: stageOf(),
      taken: () => taken,
      blocked: () => blocked,
      reducedMotion: () => reduced,
    };
  });
  afterEach(() => {
    vi.unstubAllGlobals();
  });

  it.each(SPOTS)('of a $kind comes, answers a tap with notes, and ends hidden, again and again', spot => {
    const visits = visitsOf([spot]);
    for (const tapped of [false, true]) {
      vi.mocked(playTone).mockClear();
      expect(visits.start(spot.kind)).toBe(true);
      expect(visits.start(spot.kind)).toBe(false);
      if (tapped) {
        let answered = false;
        run(visits, 8, () => {
          const { screen } = visits.state();
          answered = screen !== null && visits.tap(screen.x, screen.y, false);
          return answered;
        });
        expect(answered).toBe(true);
        run(visits, 1);
        expect(playTone).toHaveBeenCalled();
      }
      run(visits, 40, () => visits.state().kind === null);
      expect(visits.state()).toMatchObject({ kind: null, visible: false });
      expect(modelOf(spot.kind).visible).toBe(false);
      expect(visits.state().wait).toBeGreaterThanOrEqual(20);
    }
  });

  it('waits while the child is busy, however long that takes', () => {
    const visits = visitsOf([OWL]);
    run(visits, 5);
    const { wait } = visits.state();
    blocked = true;
    run(visits, 60, () => visits.state().kind !== null);
    expect(visits.state()).toMatchObject({ kind: null, wait });
    blocked = false;
    run(visits, wait + 0.1);
    expect(visits.state().kind).toBe('owl');
  });

  it('hears no tap on a control, none while the child is busy, and none beside the animal', () => {
    const visits = visitsOf([OWL]);
    visits.start('owl');
    run(visits, 5, () => visits.state().phase === 'stay');
    const { x, y } = visits.state().screen!;
    expect(visits.tap(x, y, true)).toBe(false);
    expect(visits.tap(x + 100, y, false)).toBe(false);
    blocked = true;
    expect(visits.tap(x, y, false)).toBe(false);
    blocked = false;
    expect(visits.tap(x, y, false)).toBe(true);
  });

  it('tries the next kind when every place of the due one is covered', () => {
    taken = [{ corners: [{ x: 400, y: 300 }], r: 800 }];
    const visits = visitsOf();
    run(visits, 15, () => visits.state().wait === 4);
    expect(visits.state()).toMatchObject({ kind: null, wait: 4 });
  });

  it('never begins where there is no place for anybody', () => {
    const visits = visitsOf([]);
    run(visits, 60, () => visits.state().kind !== null);
    expect(visits.state().kind).toBeNull();
  });

  it('sits still and leaves without a flight under calm motion', () => {
    reduced = true;
    const visits = visitsOf([SPOTS[2]]);
    visits.start('ladybird');
    expect(visits.state().phase).toBe('stay');
    const before = visits.state().world;
    run(visits, 5);
    expect(visits.state().world).toEqual(before);
    run(visits, 12, () => visits.state().phase !== 'stay');
    expect(visits.state().phase).toBeNull();
  });

  it('passes behind a thing, but does not rest there under calm motion', () => {
    const thing = new Mesh(new SphereGeometry(1));
    thing.position.set(0, 2.7, 4);
    host.stage.root.add(thing);
    const canCome = () => visitsOf([DOLPHIN]).start('dolphin');
    expect(canCome()).toBe(true);
    reduced = true;
    expect(canCome()).toBe(false);
    thing.removeFromParent();
    expect(canCome()).toBe(true);
  });

  it('leaps and flies the right way up, to either side', () => {
    const leap = DOLPHIN as Extract<CritterSpot, { kind: 'dolphin' }>;
    for (const spot of [leap, { ...leap, from: leap.to, to: leap.from }]) {
      host = { ...host, stage: stageOf() };
      const visits = visitsOf([spot]);
      visits.start('dolphin');
      const nose = () => modelOf('dolphin').getWorldDirection(new Vector3()).y;
      run(visits, 0.3);
      expect(nose()).toBeGreaterThan(0.4);
      run(visits, 1);
      expect(nose()).toBeLessThan(-0.4);
    }
  });

  it('comes fast and alone when the address asks for one kind', () => {
    vi.stubGlobal('location', { search: '?critters=owl' });
    const visits = visitsOf();
    const hook = () => (globalThis as { __critters?: { state(): unknown } }).__critters?.state();
    run(visits, 1.6);
    expect(visits.state().kind).toBe('owl');
    expect(hook()).toMatchObject({ kind: 'owl' });
    visits.dispose();
    expect(hook()).toBeUndefined();
  });
});

it('flies arcs and walks paths', () => {
  const out = at(0, 0, 0);
  expect(arcPoint(at(0, 2, 0), at(4, 2, 0), 1, 0.5, out)).toEqual(at(2, 3, 0));
  expect(arcPoint(at(0, 2, 0), at(4, 2, 0), 1, 7, out)).toEqual(at(4, 2, 0));
  const path = [at(0, 0, 0), at(3, 0, 0), at(3, 0, 1)];
  expect(pointAlongPath(path, 0.5)).toMatchObject({ x: 2, z: 0, heading: Math.PI / 2 });
  expect(pointAlongPath(path, 2)).toMatchObject({ x: 3, z: 1, heading: 0 });
});

describe('the places of each activity', () => {
  const kinds = (spots: CritterSpot[]) => [...new Set(spots.map(spot => spot.kind))];
  const pond = { x: 2, z: -2.3, rx: 0.55, rz: 0.36 };

  it('follow the shape of the screen', () => {
    const heights = [stageOf(700, 700), stageOf(390, 800), stageOf(1000, 700)].map(
      stage => (drawingCritterSpots(stage)[0] as { perch: { y: number } }).perch.y,
    );
    expect(heights.map(height => Number(height.toFixed(2)))).toEqual([10.48, 10.03, 8.53]);
    expect(iceCreamCritterSpots(stageOf(390, 800)).filter(spot => spot.kind === 'dolphin')).toHaveLength(2);
    expect(iceCreamCritterSpots(stageOf()).filter(spot => spot.kind === 'dolphin')).toHaveLength(4);
    const grove = { pond, perches: [at(-9, 5, 2)] };
    expect(kinds(firefliesCritterSpots(stageOf(719, 1000), grove))).toEqual(['frog', 'owl', 'hedgehog']);
    expect(kinds(firefliesCritterSpots(stageOf(720, 1000), grove))).toEqual(['owl', 'hedgehog']);
    const garden = (landscape: boolean) => gardenCritterSpots(stageOf(), { landscape, spread: 1, pond });
    expect(kinds(garden(true))).toEqual(['frog', 'hedgehog', 'ladybird']);
    expect(kinds(garden(false))).toEqual(['hedgehog', 'ladybird']);
  });

  it('walk both ways to the same rest, and sit on the vine', () => {
    const [, back] = bothWays({ kind: 'hedgehog', path: [at(0, 0, 0), at(1, 0, 0)], pause: 0.45, scale: 1 });
    expect(back).toMatchObject({ pause: 0.55, path: [at(1, 0, 0), at(0, 0, 0)] });
    expect(vinePoint(0)).toMatchObject({
      x: expect.closeTo(0),
      y: expect.closeTo(7.6),
      z: expect.closeTo(-5.9),
    });
  });
});

it.each(SPOTS)('a $kind is never without a pose, and rests in one under calm motion', spot => {
  const stage = stageOf();
  const { root, place, begin, pose } = CRITTERS[spot.kind].build({ stage, say() {}, splash() {} });
  const picture = () => {
    const parts: number[] = [];
    root.updateMatrixWorld(true);
    root.traverseVisible(({ matrixWorld }) => parts.push(...matrixWorld.elements));
    return parts;
  };
  place(spot);
  for (const phase of ['arrive', 'stay', 'react', 'leave'] as const)
    for (const reduced of [false, true]) {
      const request = { phase, d: 3, reduced, startled: phase === 'react' };
      begin?.(spot, { ...request, t: 0, age: 0 });
      const poses = [0, 0.7, 1.4, 2.9].map(t => {
        pose({ ...request, t, age: t }, spot);
        return picture();
      });
      expect(poses.flat().every(Number.isFinite)).toBe(true);
      if (reduced && phase === 'stay') expect(poses[3]).toEqual(poses[0]);
    }
});

it('a flock waits, passes from the far end, and rests under calm motion', () => {
  const set = new AmbientSet();
  const flock = set.add(new BirdFlock(stageOf(), at(-10, 5, 0), at(10, 5, 0), { first: 5, duration: 10 }));
  set.update(4.9, false);
  expect(flock.flying).toBe(false);
  set.update(0.2, false);
  expect(flock.flying).toBe(true);
  set.update(-1, false);
  expect(set.clock).toBeCloseTo(5.1);
  set.update(0, true);
  expect(flock.flying).toBe(false);
});
