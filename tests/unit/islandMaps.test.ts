import { Box3, Group, type Mesh, type Object3D, type Vector3 } from 'three';
import { describe, expect, test } from 'vitest';
import { PACK_ACTIVITIES, PACK_ISLANDS } from '../../src/islands';
import { standInMap } from '../../src/islands/standInMap';
import { mergeStill } from '../../src/world/scenery/merge';
import type { Animate } from '../../src/world/types';

describe.each(PACK_ISLANDS.map(island => [island.id, island] as const))('the map of %s', (_, island) => {
  const root = new Group();
  const stations: { id: string; object: Object3D; label: Vector3 }[] = [];
  const movements: Parameters<Animate>[] = [];
  island.buildMap({
    root,
    game: (id, object, label) => stations.push({ id, object, label }),
    animate: (...movement) => movements.push(movement),
  });
  const pose = (time: number) => {
    for (const [, update] of movements) update(time);
    root.updateMatrixWorld(true);
  };

  test('has a station for every game, in their order, with its label above it', () => {
    pose(0);
    expect(stations.map(({ id }) => id)).toEqual(island.activities.map(({ id }) => id));
    for (const { id, object, label } of stations) {
      const bounds = new Box3().setFromObject(object);
      expect(Math.hypot(label.x, label.z), id).toBeLessThan(5);
      expect(label.x, id).toBeGreaterThan(bounds.min.x);
      expect(label.x, id).toBeLessThan(bounds.max.x);
      expect(bounds.min.y, id).toBeGreaterThan(0);
    }
  });

  test('keeps together while it moves, and leaves few meshes to draw', async () => {
    for (const time of [0, 7.3, 1000]) {
      pose(time);
      const { min, max } = new Box3().setFromObject(root);
      for (const side of [min.x, min.z, -max.x, -max.z]) expect(side, `after ${time} s`).toBeGreaterThan(-9);
      expect(max.y, `after ${time} s`).toBeLessThan(9);
    }
    await mergeStill([root], new Set(movements.flatMap(([object, , ...others]) => [object, ...others])));
    let meshes = 0;
    root.traverse(part => {
      if ((part as Mesh).isMesh) meshes++;
    });
    expect(meshes).toBeLessThan(80);
  });
});

test.each([1, 6, 7, 12])('an island whose own map fails has a pavilion for each of %d games', count => {
  const pavilions: Box3[] = [];
  const buildMap = standInMap(PACK_ACTIVITIES.slice(0, count), 0);
  buildMap({
    root: new Group(),
    game: (_, pavilion) => pavilions.push(new Box3().setFromObject(pavilion)),
    animate() {},
  });
  expect(pavilions).toHaveLength(count);
  pavilions.forEach((box, i) => {
    for (const other of pavilions.slice(i + 1)) expect(box.intersectsBox(other)).toBe(false);
  });
});
