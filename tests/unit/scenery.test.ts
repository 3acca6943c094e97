import { Box3, Group, type Mesh, type Object3D, Raycaster, Scene, Vector3 } from 'three';
import { beforeAll, describe, expect, test, vi } from 'vitest';
import { PACK_ISLANDS } from '../../src/islands';
import { buildDiscoveries } from '../../src/world/scenery/discoveries';
import { buildExtraIslands } from '../../src/world/scenery/extraIslands';
import { landmarkFootprints } from '../../src/world/scenery/footprints';
import { buildUnderwater } from '../../src/world/scenery/kingdom';
import { enrichUnderwater } from '../../src/world/scenery/kingdomDecor';
import { buildKingdomEntrance } from '../../src/world/scenery/kingdomEntrance';
import { buildIsland } from '../../src/world/scenery/mainIsland';
import { batchStaticMeshes } from '../../src/world/scenery/merge';
import type { FutureIsland } from '../../src/world/scenery/SceneryMap';
import type { Landmark, MapUpdate, MapView } from '../../src/world/types';

async function buildScenery() {
  const updates: MapUpdate[] = [];
  const map = {
    scene: new Scene(),
    root: new Group(),
    under: new Group(),
    mainLand: new Group(),
    future: [] as FutureIsland[],
    animated: new Set<Object3D>(),
    pickables: [] as Mesh[],
    landmarks: [] as Landmark[],
    actor(object: Object3D, update: MapUpdate, ...others: Object3D[]) {
      updates.push(update);
      for (const part of [object, ...others]) map.animated.add(part);
    },
    landmark(id: string, position: Vector3, view: MapView) {
      map.landmarks.push({ id, position, view });
    },
    interactive(object: Object3D, id: string) {
      object.traverse(part => {
        part.userData.landmark = id;
      });
    },
  };
  map.scene.add(map.root, map.under);
  map.root.add(map.mainLand);
  map.animated.add(map.mainLand);
  buildIsland(map);
  buildKingdomEntrance(map);
  buildDiscoveries(map);
  buildUnderwater(map);
  enrichUnderwater(map);
  await buildExtraIslands(map);
  for (const update of updates) update(0);
  await batchStaticMeshes(map);
  map.scene.updateMatrixWorld();
  return map;
}

describe('the scenery of the whole map', () => {
  let map: Awaited<ReturnType<typeof buildScenery>>;
  beforeAll(async () => {
    map = await buildScenery();
  });

  /** What a tap on a point of the ground chooses, seen from straight above. */
  const tap = (x: number, z: number) =>
    new Raycaster(new Vector3(x, 40, z), new Vector3(0, -1, 0)).intersectObjects(map.pickables, false)[0]
      ?.object.userData.landmark;

  test('every place of every view has its label', () => {
    const ids = (view: MapView) => map.landmarks.filter(place => place.view === view).map(place => place.id);
    expect(ids('sea')).toHaveLength(10);
    expect(ids('island')).toEqual([
      'music',
      'fireflies',
      'drawing',
      'icecream',
      'garden',
      'portal',
      'pirate',
    ]);
    expect(ids('underwater')).toEqual([
      'memory',
      'bubbles',
      'g-underwater-orchestra',
      'g-underwater-pearls',
      'g-underwater-tides',
      'g-underwater-coral',
    ]);
    for (const { id, activities } of PACK_ISLANDS)
      expect(ids(id)).toEqual(activities.map(activity => activity.id));
    const pearls = map.landmarks.find(place => place.id === 'g-underwater-pearls');
    expect(pearls?.position.toArray()).toEqual([0, 2.59, 3.7]);
  });

  test('a tap finds the station, the island behind its flowers, and the reef through its dome', () => {
    expect([tap(2.7, 1), tap(-3, 7.8), tap(0.5, 1), tap(-15, 10.5)]).toEqual([
      'icecream',
      'pirate',
      'main',
      'reef',
    ]);
  });

  test('few meshes are left to draw', () => {
    const meshes = (object: Object3D) => {
      let count = 0;
      object.traverse(part => {
        if ((part as Mesh).isMesh) count++;
      });
      return count;
    };
    expect(meshes(map.mainLand)).toBeLessThan(60);
    expect(meshes(map.under)).toBeLessThan(100);
    expect(meshes(map.root)).toBeLessThan(320);
  });
});

test('an island whose own map fails still opens its games, and so do all others', async () => {
  const complaint = vi.spyOn(console, 'error').mockImplementation(() => {});
  const [broken] = PACK_ISLANDS;
  const failing = vi.spyOn(broken, 'buildMap').mockImplementation(({ root, animate }) => {
    root.add(new Group());
    animate(new Group(), () => {
      throw new Error('a part of the failed map still moves');
    });
    throw new Error('broken');
  });
  const { landmarks } = await buildScenery();
  failing.mockRestore();
  for (const { id, activities } of PACK_ISLANDS) {
    const stations = landmarks.filter(place => place.view === id).map(place => place.id);
    expect(stations.sort()).toEqual(activities.map(activity => activity.id).sort());
  }
  expect(complaint).toHaveBeenCalledOnce();
  complaint.mockRestore();
});

test('a station leaves its screen box to the labels of its own view', () => {
  const modelBounds = new Map([['music', new Box3(new Vector3(-1, 0, -1), new Vector3(1, 4, 1))]]);
  const position = new Vector3();
  const landmarks: Landmark[] = [
    { id: 'main', position, view: 'sea' },
    { id: 'music', position, view: 'island' },
  ];
  const projectPoint = (x: number, y: number) => ({ x: 100 + 10 * x, y: 100 - 10 * y });
  expect(landmarkFootprints({ view: 'sea', landmarks, modelBounds, projectPoint })).toEqual([]);
  expect(landmarkFootprints({ view: 'island', landmarks, modelBounds, projectPoint })).toEqual([
    { id: 'music', x: 90, y: 60, w: 20, h: 40, gx: 100, gy: 100 },
  ]);
});
