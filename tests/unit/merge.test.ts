import {
  BoxGeometry,
  Group,
  Mesh,
  MeshStandardMaterial,
  type Object3D,
  Raycaster,
  Scene,
  Vector3,
} from 'three';
import { expect, test } from 'vitest';
import { firstHit } from '../../src/world/kit/firstHit';
import { makeUnpickable } from '../../src/world/kit/shapes';
import { batchStaticMeshes } from '../../src/world/scenery/merge';

const material = new MeshStandardMaterial();

function box(parent: Object3D, x: number, id?: string): Mesh {
  const mesh = new Mesh(new BoxGeometry(), material);
  mesh.position.x = x;
  if (id) mesh.userData.landmark = id;
  parent.add(mesh);
  return mesh;
}

function setUp() {
  const scene = new Scene();
  const root = new Group();
  const under = new Group();
  scene.add(root, under);
  return { scene, root, under, animated: new Set<Object3D>(), pickables: [] as Mesh[] };
}

function hits(map: ReturnType<typeof setUp>, x: number) {
  map.scene.updateMatrixWorld(true);
  const ray = new Raycaster(new Vector3(x, 9, 0.1), new Vector3(0, -1, 0));
  return ray.intersectObject(map.scene).map(hit => hit.object.userData.landmark);
}

const meshesOf = (object: Object3D) => {
  const meshes: Mesh[] = [];
  object.traverse(part => {
    if (part instanceof Mesh) meshes.push(part);
  });
  return meshes;
};

test('still parts merge by what a tap on them chooses; moving ones keep their own', async () => {
  const map = setUp();
  const boat = new Group();
  boat.position.x = 20;
  map.root.add(boat);
  map.animated.add(boat);
  for (const x of [0, 2, 4]) box(map.root, x, 'main');
  for (const x of [6, 8]) box(map.root, x);
  for (const x of [0, 2]) box(boat, x, 'pirate');
  await batchStaticMeshes(map);
  expect(meshesOf(map.scene)).toHaveLength(3);
  expect(map.pickables.map(mesh => mesh.userData.landmark).sort()).toEqual(['main', 'pirate']);
  expect(hits(map, 4)).toEqual(['main']);
  boat.position.x = 30;
  expect([hits(map, 22), hits(map, 32)]).toEqual([[], ['pirate']]);
});

test('hidden parts do not appear, unpickable ones stay so, mirrored ones keep their outside', async () => {
  const map = setUp();
  const hidden = new Group();
  hidden.visible = false;
  map.root.add(hidden);
  box(hidden, 0, 'main');
  for (const x of [2, 4]) box(map.root, x, 'main');
  for (const x of [2, 6]) makeUnpickable(box(map.root, x, 'main'));
  const mirrored = box(map.root, 8, 'main');
  mirrored.scale.x = -1;
  await batchStaticMeshes(map);

  const shown = meshesOf(map.root).filter(mesh => mesh.parent !== hidden);
  expect(shown).toHaveLength(2);
  const [ground] = shown.filter(mesh => map.pickables.includes(mesh));
  const ray = new Raycaster(new Vector3(0, 9, 0.1), new Vector3(0, -1, 0));
  expect(ray.intersectObjects(shown)).toEqual([]);
  expect(hits(map, 6)).toEqual([]);
  // The mirrored box isn't inside out: a ray from above first hits its top.
  ray.ray.origin.x = 8;
  const top = firstHit(ground, ray.ray);
  expect(top?.point.y).toBeCloseTo(0.5);
  expect(top?.normal.y).toBeCloseTo(1);
});

test('a part that carries others leaves them where they stood', async () => {
  const map = setUp();
  const stem = box(map.root, 0, 'main');
  stem.scale.set(1, 3, 1);
  const flag = box(stem, 5, 'main');
  map.animated.add(flag);
  box(map.root, 2, 'main');
  await batchStaticMeshes(map);
  map.scene.updateMatrixWorld(true);
  expect(flag.getWorldPosition(new Vector3()).x).toBe(5);
  expect(flag.getWorldScale(new Vector3()).y).toBe(3);
});
