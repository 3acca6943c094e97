// Shows one part of the map's scenery alone, from the map's camera. The address names the part, the point to look at,
// and the height of the world that the picture shows:
// &show=island&x=0&y=0&z=0&height=16&time=1&merge

import {
  Color,
  DirectionalLight,
  Group,
  HemisphereLight,
  type Mesh,
  type Object3D,
  OrthographicCamera,
  Scene,
  Vector3,
} from 'three';
import { createRenderer } from '../../src/world/kit/renderer';
import { buildDiscoveries } from '../../src/world/scenery/discoveries';
import { buildExtraIslands } from '../../src/world/scenery/extraIslands';
import { buildUnderwater } from '../../src/world/scenery/kingdom';
import { enrichUnderwater } from '../../src/world/scenery/kingdomDecor';
import { buildKingdomEntrance } from '../../src/world/scenery/kingdomEntrance';
import { buildIsland } from '../../src/world/scenery/mainIsland';
import { batchStaticMeshes } from '../../src/world/scenery/merge';
import type { FutureIsland } from '../../src/world/scenery/SceneryMap';
import { createSea } from '../../src/world/scenery/sea';
import type { MapUpdate } from '../../src/world/types';
import type { Coast } from '../../src/world/wildlife/coasts';
import { buildOcean } from '../../src/world/wildlife/ocean';
import type { Habitat, WildlifeMap, WildlifeRecord } from '../../src/world/wildlife/records';
import { buildSkyline, type SkylinePlace } from '../../src/world/wildlife/skyline';

const query = new URLSearchParams(location.search);
const number = (name: string, otherwise: number) => Number(query.get(name) ?? otherwise);
const show = query.get('show') ?? 'island';
const target = { x: number('x', 0), y: number('y', 0), z: number('z', 0) };

const scene = new Scene();
const root = new Group();
const under = new Group();
const mainLand = new Group();
scene.add(root, under);
root.add(mainLand);

const updates: MapUpdate[] = [];
const animated = new Set<Object3D>([mainLand]);
const future: FutureIsland[] = [];
const aspect = innerWidth / innerHeight;
const height = number('height', 16);
const camera = new OrthographicCamera(
  (-height * aspect) / 2,
  (height * aspect) / 2,
  height / 2,
  -height / 2,
  0.1,
  250,
);
camera.position.set(target.x + 22, target.y + 28, target.z + 35);
camera.lookAt(target.x, target.y, target.z);
camera.updateMatrixWorld();

const map = {
  scene,
  camera,
  target,
  width: innerWidth,
  height: innerHeight,
  coasts: [] as Coast[],
  habitats: [] as Habitat[],
  skyline: [] as SkylinePlace[],
  wildlife: [] as WildlifeRecord[],
  root,
  under,
  mainLand,
  future,
  animated,
  pickables: [] as Mesh[],
  actor(object, update, ...others) {
    updates.push(update);
    for (const part of [object, ...others]) animated.add(part);
  },
  wildlifeActor(object: Object3D, update: MapUpdate, ...others: Object3D[]) {
    map.actor(object, update, ...others);
  },
  projectPoint(x: number, y: number, z: number) {
    const point = new Vector3(x, y, z).project(camera);
    return { x: ((point.x + 1) * innerWidth) / 2, y: ((1 - point.y) * innerHeight) / 2 };
  },
  landmark() {},
  interactive(object, id) {
    object.traverse(part => {
      part.userData.landmark = id;
    });
  },
} satisfies WildlifeMap & Record<string, unknown>;

const sunken = show === 'kingdom';
if (sunken) {
  buildUnderwater(map);
  enrichUnderwater(map);
} else {
  root.add(createSea(map.actor, () => map.coasts));
  future.push({ id: 'main', object: mainLand, home: new Vector3() });
  buildIsland(map);
  buildKingdomEntrance(map);
  buildDiscoveries(map);
  await buildExtraIslands(map);
}
map.coasts = future.map(({ home, id }) => ({ x: home.x, z: home.z, radius: id ? 6.3 : 2.1 }));
buildOcean(map);
scene.updateMatrixWorld();
map.skyline = buildSkyline(future);
for (const { object, island } of map.habitats)
  object.visible = island.position.distanceTo(new Vector3(target.x, target.y, target.z)) < 42;
root.visible = !sunken;
under.visible = sunken;
scene.background = new Color(sunken ? 0x5ea7bd : 0x82d5df);

scene.add(new HemisphereLight(0xe6f5ff, 0x648f78, 1.25));
const sun = new DirectionalLight(0xfff2d0, 2.5);
sun.position.set(target.x - 14, target.y + 28, target.z + 12);
sun.target.position.set(target.x, target.y, target.z);
sun.castShadow = true;
sun.shadow.mapSize.set(1024, 1024);
Object.assign(sun.shadow.camera, { left: -25, right: 25, top: 25, bottom: -25 });
sun.shadow.normalBias = 0.035;
scene.add(sun, sun.target);

const renderer = createRenderer();
renderer.setSize(innerWidth, innerHeight);
document.body.append(renderer.domElement);

for (const update of updates) update(0);
if (query.has('merge')) await batchStaticMeshes(map);
for (const update of updates) update(number('time', 1));
renderer.render(scene, camera);
const { calls, triangles } = renderer.info.render;
document.title = `${show}: ${calls} draw calls, ${triangles} triangles`;
