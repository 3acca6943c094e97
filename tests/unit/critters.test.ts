import { type Camera, Group, MeshStandardMaterial, PerspectiveCamera, Vector3 } from 'three';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { ActivityStage } from '../../src/activities/ActivityStage';
import { AmbientSet } from '../../src/activities/critters/ambience';
import { spotOnScreen } from '../../src/activities/critters/clearance';
import { BirdFlock } from '../../src/activities/critters/life/birds';
import { bothWays } from '../../src/activities/critters/makeSpots';
import { buildCritter, CRITTER_KINDS } from '../../src/activities/critters/models';
import { CritterSchedule } from '../../src/activities/critters/schedule';
import {
  arcPoint,
  type CritterSpot,
  type DolphinSpot,
  pointAlongPath,
} from '../../src/activities/critters/spot';
import { type CritterHost, CritterVisits } from '../../src/activities/critters/visits';
import { drawingCritterSpots } from '../../src/activities/drawingImmersive/critters';
import { firefliesCritterSpots } from '../../src/activities/Fireflies/critters';
import { gardenCritterSpots } from '../../src/activities/gardenImmersiveScene/critters';
import { iceCreamCritterSpots } from '../../src/activities/iceCreamImmersiveScene/critters';
import { vinePoint } from '../../src/activities/Music/critters';
import { playTone } from '../../src/core/sound';

vi.mock('../../src/core/sound', () => ({ playTone: vi.fn(() => vi.fn()) }));

const at = (x: number, y: number, z: number) => ({ x, y, z });

function fakeStage(W = 800, H = 600): ActivityStage {
  const camera: Camera = new PerspectiveCamera(50, W / H, 0.1, 250);
  camera.position.set(0, 6, 14);
  camera.lookAt(0, 1, 0);
  camera.updateMatrixWorld(true);
  const materials = new Map<number, MeshStandardMaterial>();
  const material = (color: number) => {
    const known = materials.get(color) ?? new MeshStandardMaterial({ color });
    materials.set(color, known);
    return known;
  };
  return { W, H, camera, root: new Group(), material } as unknown as ActivityStage;
}

const SPOTS: CritterSpot[] = [
  { kind: 'frog', water: at(-1, 0, 0), edge: at(1, 0.2, 0), scale: 0.8 },
  { kind: 'hedgehog', path: [at(-3, 0, 1), at(3, 0, 1)], scale: 0.8 },
  { kind: 'ladybird', perch: at(0, 1, 0), from: at(4, 4, 0), away: at(-4, 4, 0), scale: 0.6 },
  { kind: 'owl', perch: at(0, 1, -1), from: at(5, 4, 0), away: at(-5, 4, 0), scale: 0.8 },
  { kind: 'dolphin', mode: 'leap', from: at(-6, 0, -2), to: at(6, 0, -2), scale: 0.8 },
];

describe('a visit', () => {
  let host: CritterHost;
  let reduced = false;
  let blocked = false;
  const visitsOf = (spots = SPOTS) => new CritterVisits(host, spots, () => 0.5);
  const run = (visits: CritterVisits, seconds: number, until = () => false) => {
    for (let time = 0; time < seconds && !until(); time += 0.05) visits.update(0.05);
  };
  beforeEach(() => {
    reduced = false;
    blocked = false;
    const stage = fakeStage();
    host = {
      stage,
      W: 800,
      H: 600,
      controls: () => [],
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
      run(visits, 40, () => visits.current === null);
      expect(visits.current).toBeNull();
      expect(visits.modelOf(spot.kind)?.visible).toBe(false);
      expect(visits.state().wait).toBeGreaterThanOrEqual(20);
    }
  });

  it('waits while the child is busy, and a tap on a control never reaches the animal', () => {
    const visits = visitsOf([SPOTS[3]]);
    blocked = true;
    run(visits, 60);
    expect(visits.current).toBeNull();
    blocked = false;
    run(visits, 30, () => visits.current?.phase === 'stay');
    const { x, y } = visits.state().screen!;
    expect(visits.tap(x, y, true)).toBe(false);
    expect(visits.tap(x + 100, y, false)).toBe(false);
    expect(visits.tap(x, y, false)).toBe(true);
  });

  it('tries the next kind when every place of the due one is covered', () => {
    host.controls = () => [{ x: 400, y: 300, width: 800, height: 600 }];
    const visits = visitsOf();
    run(visits, 15, () => visits.state().wait === 4);
    expect(visits.state()).toMatchObject({ kind: null, wait: 4 });
  });

  it('sits still and leaves without a flight under calm motion', () => {
    reduced = true;
    const visits = visitsOf([SPOTS[2]]);
    visits.start('ladybird');
    expect(visits.current?.phase).toBe('stay');
    const before = visits.state().world;
    run(visits, 5);
    expect(visits.state().world).toEqual(before);
    run(visits, 12, () => visits.current?.phase !== 'stay');
    expect(visits.current).toBeNull();
  });

  it('leaps and flies the right way up, to either side', () => {
    const leap = SPOTS[4] as DolphinSpot;
    for (const spot of [leap, { ...leap, from: leap.to, to: leap.from }]) {
      const visits = visitsOf([spot]);
      visits.start('dolphin');
      const nose = () => visits.modelOf('dolphin')!.getWorldDirection(new Vector3()).y;
      run(visits, 0.3);
      expect(nose()).toBeGreaterThan(0.4);
      run(visits, 1);
      expect(nose()).toBeLessThan(-0.4);
    }
    const visits = visitsOf([SPOTS[3]]);
    visits.start('owl');
    run(visits, 1);
    for (const wing of visits.model('owl').wings) {
      wing.updateMatrix();
      const tip = wing.children[0].position.clone().applyMatrix4(wing.matrix);
      expect(Math.abs(tip.x)).toBeGreaterThan(Math.abs(wing.position.x));
    }
  });

  it('comes fast and alone when the address asks for one kind', () => {
    vi.stubGlobal('location', { search: '?critters=owl' });
    const visits = visitsOf();
    run(visits, 1.6);
    expect(visits.current?.kind).toBe('owl');
    expect((globalThis as { __critters?: { state(): unknown } }).__critters?.state()).toMatchObject({
      kind: 'owl',
    });
    visits.dispose();
    expect((globalThis as { __critters?: { state(): unknown } }).__critters?.state()).toBeUndefined();
  });
});

it('schedules the kinds in turn, and one long frame brings a visit little nearer', () => {
  const schedule = new CritterSchedule(['frog', 'owl'], () => 0);
  expect(schedule.tick(8.9, false)).toBeNull();
  expect(schedule.remaining).toBeCloseTo(8.75);
  const due = () => {
    for (let step = 0; step < 400; step++) {
      const kind = schedule.tick(0.25, false);
      if (kind) return kind;
    }
  };
  expect([due(), schedule.retry(), due(), schedule.finished(), due()]).toEqual([
    'frog',
    undefined,
    'owl',
    undefined,
    'frog',
  ]);
});

it.each([
  [400, 300, true],
  [400, 85, false],
  [400, 565, false],
  [20, 300, false],
  [730, 530, false],
  [Number.NaN, 300, false],
])('a visitor at %d, %d may show: %s', (x, y, shows) => {
  expect(spotOnScreen({ x, y, visible: true }, 14, 800, 600, [], 4)).toBe(shows);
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
    expect(drawingCritterSpots(fakeStage(1000, 700))).toHaveLength(10);
    const heights = [fakeStage(700, 700), fakeStage(390, 800), fakeStage(1000, 700)].map(
      stage => (drawingCritterSpots(stage)[0] as { perch: { y: number } }).perch.y,
    );
    expect(heights.map(height => Number(height.toFixed(2)))).toEqual([10.48, 10.03, 8.53]);
    expect(iceCreamCritterSpots(fakeStage(390, 800)).filter(spot => spot.kind === 'dolphin')).toHaveLength(2);
    expect(iceCreamCritterSpots(fakeStage()).filter(spot => spot.kind === 'dolphin')).toHaveLength(4);
    const grove = { pond, perches: [at(-9, 5, 2)] };
    expect(kinds(firefliesCritterSpots(fakeStage(719, 1000), grove))).toEqual(['frog', 'owl', 'hedgehog']);
    expect(kinds(firefliesCritterSpots(fakeStage(720, 1000), grove))).toEqual(['owl', 'hedgehog']);
    const garden = (landscape: boolean) => gardenCritterSpots(fakeStage(), { landscape, spread: 1, pond });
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

it('every animal has its handles', () => {
  const legs = CRITTER_KINDS.map(kind => {
    const { eyes, wings, legs: ownLegs } = buildCritter(fakeStage(), kind);
    return [kind, eyes.length, wings.length, ownLegs.length];
  });
  expect(legs).toEqual([
    ['frog', 2, 0, 4],
    ['hedgehog', 2, 0, 4],
    ['ladybird', 2, 2, 0],
    ['dolphin', 2, 0, 0],
    ['owl', 2, 2, 2],
  ]);
});

it('a flock waits, passes from the far end, and rests under calm motion', () => {
  const set = new AmbientSet();
  const flock = set.add(new BirdFlock(fakeStage(), at(-10, 5, 0), at(10, 5, 0), { first: 5, duration: 10 }));
  set.update(4.9, false);
  expect(flock.flying).toBe(false);
  set.update(0.2, false);
  expect(flock.flying).toBe(true);
  set.update(-1, false);
  expect(set.clock).toBeCloseTo(5.1);
  set.update(0, true);
  expect(flock.flying).toBe(false);
});
