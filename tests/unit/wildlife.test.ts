import { BoxGeometry, Group, Mesh, type Object3D, OrthographicCamera, Raycaster, Vector3 } from 'three';
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { settings } from '../../src/core/settings';
import { seededRandom } from '../../src/world/kit/random';
import { type HitMap, hit } from '../../src/world/map/hits';
import type { MapUpdate } from '../../src/world/types';
import { birdEntry, newBirdOrbit, orbitEntryPoint, orbitPoint } from '../../src/world/wildlife/birdOrbit';
import { avoidCoasts, type Coast } from '../../src/world/wildlife/coasts';
import { fishCycleOffset, fishPath, whaleRoute } from '../../src/world/wildlife/motion';
import { buildOcean } from '../../src/world/wildlife/ocean';
import type { Habitat, WildlifeMap, WildlifeRecord } from '../../src/world/wildlife/records';
import { nessieSpot } from '../../src/world/wildlife/serpent';
import { clearSkyline, type SkylinePlace } from '../../src/world/wildlife/skyline';
import { buildSplashes, type Splash, splashCurve } from '../../src/world/wildlife/splashes';
import {
  measureWildlife,
  nearestAnimal,
  react,
  screenAnimal,
  type TapMap,
  tapRadius,
} from '../../src/world/wildlife/taps';

describe('coasts', () => {
  const coast = { x: 0, z: 0, radius: 6 };
  const farFrom = (spot: { x: number; z: number }, { x, z }: Coast) => Math.hypot(spot.x - x, spot.z - z);

  test('a free point stays, one on land goes to the nearest shore', () => {
    expect(avoidCoasts(1, 2, [], 5)).toEqual({ x: 1, z: 2 });
    expect(avoidCoasts(9, 0, [coast], 2)).toEqual({ x: 9, z: 0 });
    expect(avoidCoasts(3, 0, [coast], 2)).toEqual({ x: 8, z: 0 });
    const centre = avoidCoasts(0, 0, [coast], 2);
    expect(Math.atan2(centre.z, centre.x)).toBeCloseTo(0.37 * Math.PI);
  });

  test('between overlapping coasts there is a way out', () => {
    const coasts = [coast, { x: 10, z: 0, radius: 6 }, { x: 5, z: 7, radius: 6 }];
    for (let x = -2; x < 12; x += 1.7)
      for (const other of coasts)
        expect(farFrom(avoidCoasts(x, 2, coasts, 1), other)).toBeGreaterThanOrEqual(other.radius + 1 - 1e-6);
  });
});

describe('ways through the sea', () => {
  test('a whale comes up, swims and dives on each of its four routes', () => {
    expect([0, 34, 68, 102, 136].map(time => whaleRoute(time).route)).toEqual([0, 1, 2, 3, 0]);
    expect(whaleRoute(10).y).toBeCloseTo(-0.17);
    expect([whaleRoute(0).y, whaleRoute(30).y]).toEqual([-1.65, expect.closeTo(-1.65)]);
    expect([whaleRoute(23).surface, whaleRoute(25).surface]).toEqual([true, false]);
  });

  test('a returning fish begins a cycle now, under water', () => {
    for (const index of [3, 88, 996]) {
      const offset = fishCycleOffset(123.4, index, 0);
      expect(fishPath(123.4 + offset + 0.001, index).presence).toBeLessThan(0.01);
      expect(fishPath(123.4 + offset + 5, index).presence).toBeGreaterThan(0.9);
    }
  });

  test('a gull flies in from afar and joins its orbit away from where it was startled', () => {
    const orbit = newBirdOrbit(seededRandom(7), 5);
    const startled = orbitPoint(orbit, 20);
    birdEntry(orbit, 20, 60, Math.random, startled, 4);
    const start = orbitEntryPoint(orbit, 20);
    const home = orbitPoint(orbit, 20);
    expect(Math.hypot(start.x - home.x, start.z - home.z)).toBeCloseTo(60);
    const joined = 20 + orbit.entry;
    expect(orbitEntryPoint(orbit, joined)).toEqual(orbitPoint(orbit, joined));
    const met = orbitPoint(orbit, joined);
    expect(Math.hypot(met.x - startled.x, met.z - startled.z)).toBeGreaterThan(4);
  });

  test('gulls clear the islands below them and sink back beyond', () => {
    const box = { minX: -5, maxX: 5, minY: 0, maxY: 6, minZ: -5, maxZ: 5, visible: true };
    expect(clearSkyline(0, 0, 4, [{ box }])).toBeCloseTo(6.9);
    expect(clearSkyline(9, 0, 4, [{ box }])).toBe(4);
    expect(clearSkyline(0, 0, 4, [{ box: { ...box, visible: false } }])).toBe(4);
  });
});

describe('taps', () => {
  const animal = (id: string, x: number, body: number, radius = 60) => ({ id, x, y: 0, body, radius });

  test.each([
    ['the nearer body edge', [animal('small', 0, 5), animal('large', 40, 30)], 15, 'large'],
    ['the nearer centre inside both', [animal('a', 0, 30), animal('b', 20, 30)], 12, 'b'],
    ['the first made on a tie', [animal('a', 0, 5), animal('b', 20, 5)], 10, 'a'],
    ['nobody out of reach', [animal('a', 0, 5)], 61, undefined],
  ])('go to %s', (_, candidates, x, id) => expect(nearestAnimal(candidates, x, 0)).toBe(id));

  test('small animals have a large tap circle', () => {
    expect([tapRadius('bird', 5), tapRadius('whale', 60)]).toEqual([42, 78]);
  });
});

/** A sea with two places, seen by the map's camera. */
function createSea() {
  const updates: MapUpdate[] = [];
  const camera = new OrthographicCamera(-20, 20, 15, -15, 0.1, 250);
  camera.position.set(22, 28, 35);
  camera.lookAt(0, 0, 0);
  camera.updateMatrixWorld();
  const sea = {
    root: new Group(),
    mainLand: new Group(),
    under: new Group(),
    future: [] as WildlifeMap['future'],
    animated: new Set<Object3D>(),
    camera,
    target: { x: 0, z: 0 },
    width: 800,
    height: 600,
    coasts: [{ x: 0, z: 0, radius: 6.3 }] as readonly Coast[],
    habitats: [] as Habitat[],
    skyline: [] as SkylinePlace[],
    wildlife: [] as WildlifeRecord[],
    pickables: [] as Mesh[],
    splashes: [] as Splash[],
    look: { view: 'island', detailIsland: 'main' },
    raycaster: new Raycaster(),
    canvas: { getBoundingClientRect: () => ({ left: 0, top: 0, width: 800, height: 600 }) },
    now: 0,
    actor(_: Object3D, update: MapUpdate) {
      updates.push(update);
    },
    wildlifeActor(_: Object3D, update: MapUpdate) {
      updates.push(update);
    },
    landmark() {},
    interactive() {},
    projectPoint(x: number, y: number, z: number) {
      const point = new Vector3(x, y, z).project(camera);
      return { x: (point.x + 1) * 400, y: (1 - point.y) * 300 };
    },
    /** Runs the animals' updates until a time, as the frames of the map do. */
    run(until: number, step = 0.25) {
      while (sea.now < until) {
        sea.now = Math.min(until, sea.now + step);
        for (const update of updates) update(sea.now);
      }
      sea.root.updateMatrixWorld();
      sea.under.updateMatrixWorld();
    },
  };
  sea.root.add(sea.mainLand);
  for (const [id, x] of [
    ['main', 0],
    ['reef', -15],
  ] as const)
    sea.future.push({ id, object: sea.mainLand, home: new Vector3(x, 0, 0) });
  const map = sea as unknown as TapMap & typeof sea;
  buildOcean(map);
  sea.splashes = buildSplashes(map);
  measureWildlife(map);
  sea.run(1);
  return map;
}

describe('an animal that is tapped', () => {
  beforeEach(() => {
    settings.reducedMotion = false;
    vi.spyOn(Math, 'random').mockImplementation(seededRandom(3));
  });

  const record = (map: TapMap, id: string) => map.wildlife.find(animal => animal.id === id)!;
  const sunken = (map: TapMap) =>
    map.wildlife.filter(animal => animal.sea && animal.y < -0.4).map(animal => animal.id);

  test('is numbered in the order of making', () => {
    const ids = createSea().wildlife.map(animal => animal.id);
    expect(ids.slice(0, 2)).toEqual(['wildlife:nessie-0', 'wildlife:fish-1']);
    expect(ids.slice(11, 16)).toEqual([
      'wildlife:bird-11',
      'wildlife:bird-12',
      'wildlife:bird-13',
      'wildlife:whale-14',
      'wildlife:fish-15',
    ]);
  });

  test.each([
    'wildlife:nessie-0',
    'wildlife:fish-1',
    'wildlife:bird-11',
    'wildlife:whale-14',
    'wildlife:fish-15',
  ])('%s escapes, stays away for a while and comes back, moving or calm', id => {
    for (const calm of [false, true]) {
      const map = createSea();
      settings.reducedMotion = calm;
      map.run(8);
      const animal = record(map, id);
      react(map, id);
      react(map, id);
      expect([animal.state, animal.taps]).toEqual(['escape', 1]);
      const left = map.now;
      map.run(left + 7);
      expect(animal.taps).toBe(1);
      map.run(left + 30);
      expect(animal.state).toBe('roam');
      expect(animal.object.visible).toBe(true);
      expect(animal.since).toBeGreaterThan(left + 4);
      expect(animal.object.scale.x).toBeGreaterThan(0.5);
    }
  });

  test('motion reduced after a return loses no animal', () => {
    const map = createSea();
    map.run(8);
    for (const { id } of map.wildlife) react(map, id);
    map.run(20);
    settings.reducedMotion = true;
    map.run(60);
    const lost = map.wildlife.filter(
      animal => animal.object.parent !== map.under && Math.hypot(animal.x, animal.z) > 20,
    );
    expect(lost).toEqual([]);
    expect(sunken(map)).toEqual([]);
  });

  test('motion reduced at any time leaves no fish under water and no foam on the sea', () => {
    for (let seconds = 1; seconds < 20; seconds += 3) {
      const map = createSea();
      map.run(seconds);
      react(map, 'wildlife:nessie-0');
      settings.reducedMotion = true;
      map.run(seconds + 1);
      expect(sunken(map)).toEqual([]);
      expect(map.splashes.filter(splash => splash.object.visible)).toEqual([]);
      settings.reducedMotion = false;
    }
  });

  test('makes one splash where it meets the water, none with reduced motion', () => {
    const map = createSea();
    map.run(8);
    react(map, 'wildlife:bird-11');
    react(map, 'wildlife:fish-1');
    expect(map.splashes.filter(splash => splash.object.visible)).toHaveLength(0);
    react(map, 'wildlife:nessie-0');
    expect(map.splashes.filter(splash => splash.object.visible)).toHaveLength(1);
    settings.reducedMotion = true;
    react(map, 'wildlife:whale-14');
    expect(map.splashes.filter(splash => splash.object.visible)).toHaveLength(1);
    expect(splashCurve(-0.1, 1).opacity).toBe(0);
  });

  test('cannot be tapped while it is away or under water', () => {
    const map = createSea();
    map.run(8);
    const serpent = record(map, 'wildlife:nessie-0');
    const seen = screenAnimal(map, serpent, 800, 600);
    expect(seen?.body).toBeGreaterThan(15);
    serpent.object.position.y = -4;
    map.root.updateMatrixWorld();
    expect(screenAnimal(map, serpent, 800, 600)).toBeUndefined();
  });
});

test('a gull over a station leaves it the taps that miss the gull itself', () => {
  const map = createSea();
  const gull = map.wildlife.find(animal => animal.kind === 'bird')!;
  for (const { object } of map.wildlife) object.visible = object === gull.object;
  const { x, y } = screenAnimal(map, gull, 800, 600)!;
  const press = (aside: number) =>
    hit(map as unknown as HitMap, { clientX: x + aside, clientY: y, pointerType: 'touch' } as PointerEvent);
  expect([press(0), press(35)]).toEqual([gull.id, gull.id]);

  const station = new Mesh(new BoxGeometry(60, 0.1, 60));
  station.userData.landmark = 'drawing';
  map.root.add(station);
  map.root.updateMatrixWorld();
  map.pickables.push(station);
  expect([press(0), press(35)]).toEqual([gull.id, 'drawing']);
});

test('the serpent surfaces where the child sees it, well away from where it dived', () => {
  const map = createSea();
  for (let seed = 0; seed < 40; seed++) {
    const spot = nessieSpot(map, { x: 9, z: 5 }, seededRandom(seed));
    const { x, y } = map.projectPoint(spot.x, 0, spot.z);
    expect(Math.hypot(spot.x - 9, spot.z - 5)).toBeGreaterThanOrEqual(8);
    expect(x > 100 && x < 700 && y > 100 && y < 500).toBe(true);
  }
});
