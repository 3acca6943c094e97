import {
  BoxGeometry,
  type BufferGeometry,
  DoubleSide,
  Group,
  type Material,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  type Object3D,
  Raycaster,
  SphereGeometry,
  Vector3,
} from 'three';
import { describe, expect, it, vi } from 'vitest';
import type { ActivityStage } from '../../../src/activities/ActivityStage';
import { mergeAround, mergeParts, mergeStaticMeshes } from '../../../src/activities/kits/mergeScenery';

const WHITE = new MeshStandardMaterial({ roughness: 0.85 });
const GREEN = new MeshStandardMaterial({ color: 0x66aa66, roughness: 0.85 });

function add(
  parent: Object3D,
  x: number,
  { geometry = new BoxGeometry() as BufferGeometry, material = WHITE as Material, marks = {} } = {},
): Mesh {
  const mesh = new Mesh(geometry, material);
  mesh.position.x = x;
  mesh.userData = marks;
  parent.add(mesh);
  return mesh;
}

function meshesUnder(root: Object3D): Mesh[] {
  const meshes: Mesh[] = [];
  root.traverse(node => {
    if (node instanceof Mesh) meshes.push(node);
  });
  return meshes;
}

const stage = () => ({ remove: vi.fn() }) as unknown as ActivityStage;

describe('merging scenery', () => {
  it('leaves moving parts in their places, with the still parts on them, and keeps marks', () => {
    const scenery = new Group();
    const cloud = new Group();
    const bee = new Group();
    const wing = new Group();
    wing.position.y = 2;
    scenery.add(cloud, bee);
    for (const x of [0, 1, 2]) add(cloud, x);
    const eye = add(cloud, 3);
    add(bee, 5, { material: GREEN });
    add(bee, 6).add(wing);
    add(wing, 0);
    add(wing, 1, { material: GREEN });
    add(scenery, 8, { marks: { ground: true } });
    add(scenery, 9, { marks: { ground: true } }).name = 'bank';

    const before = wing.getWorldPosition(new Vector3());
    mergeAround(stage(), scenery, [eye, bee, wing]);
    expect(meshesUnder(scenery)).toContain(eye);
    expect(bee.parent).toBe(scenery);
    expect(wing.parent?.parent).toBe(bee);
    expect(wing.getWorldPosition(new Vector3())).toEqual(before);
    // Left are the cloud, its eye, the ground, the bee and its wing.
    expect(meshesUnder(scenery)).toHaveLength(5);
    const ground = meshesUnder(scenery).filter(mesh => mesh.userData.ground);
    expect(ground).toHaveLength(1);
    expect(ground[0].geometry.index!.count).toBe(72);
    const bank = scenery.getObjectByName('bank');
    expect([bank?.position.x, bank?.userData]).toEqual([9, { ground: true }]);
  });

  it('leaves hidden and protected parts alone, and removes emptied groups', () => {
    const scenery = new Group();
    const [hidden, kept, plain] = [new Group(), new Group(), new Group()];
    hidden.visible = false;
    scenery.add(hidden, kept, plain);
    for (const group of [hidden, kept, plain]) for (const x of [0, 1]) add(group, x);
    mergeStaticMeshes(stage(), scenery, [kept]);
    expect(hidden.children).toHaveLength(2);
    expect(kept.children).toHaveLength(2);
    expect(plain.parent).toBeNull();
    expect(scenery.children).toHaveLength(3);
  });

  it('keeps both sides visible where they were', () => {
    const scenery = new Group();
    add(scenery, 0);
    add(scenery, 1);
    add(scenery, 2, { material: new MeshStandardMaterial({ roughness: 0.85, side: DoubleSide }) });
    mergeStaticMeshes(stage(), scenery);
    const sides = meshesUnder(scenery).map(({ material }) => (material as Material).side);
    expect(sides.sort()).toEqual([0, DoubleSide]);
  });

  it.each([true, false])('keeps the outside of a mirrored part outside (indexed: %s)', indexed => {
    const group = new Group();
    for (const x of [0, 3]) {
      const sphere = new SphereGeometry(1);
      add(group, x, { geometry: indexed ? sphere : sphere.toNonIndexed() });
    }
    group.children[1].scale.x = -1;
    mergeParts([group]);
    expect(group.children).toHaveLength(1);
    const hits = new Raycaster(new Vector3(3.2, 0.1, 5), new Vector3(0, 0, -1)).intersectObject(group);
    expect(hits).toHaveLength(1);
    expect(hits[0].point.z).toBeGreaterThan(0.9);
  });

  it("leaves geometries alone that can't be merged, without a warning", () => {
    const error = vi.spyOn(console, 'error').mockImplementation(() => {});
    const group = new Group();
    const material = new MeshBasicMaterial();
    add(group, 0, { material });
    add(group, 2, { material, geometry: new BoxGeometry().deleteAttribute('uv') });
    mergeParts([group]);
    expect(group.children).toHaveLength(2);
    expect(error).not.toHaveBeenCalled();
    error.mockRestore();
  });
});
