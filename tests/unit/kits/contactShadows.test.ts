import { type Group, type InstancedMesh, Matrix4, Vector3 } from 'three';
import { beforeEach, expect, it } from 'vitest';
import type { ActivityStage } from '../../../src/activities/ActivityStage';
import { groundScenery, groundThings, stands } from '../../../src/activities/kits/contactShadows';
import { mergeStaticMeshes } from '../../../src/activities/kits/mergeScenery';
import { testStage } from '../testStage';

const TABLE = 1;
let stage: ActivityStage;
let room: Group;

beforeEach(() => {
  stage = testStage();
  room = stage.worldGroup();
  stage.box(room, 0xffffff, 0, -0.5, 0, 20, 1, 20, 0.1);
  stage.box(room, 0xffffff, 0, TABLE / 2, 0, 4, TABLE, 4, 0.1);
});

/** The places and the darkness of the shadows in the next frame. */
function shadows() {
  stage.scene.updateMatrixWorld();
  (stage.scene.onBeforeRender as () => void)();
  const spots = stage.root.getObjectByName('soft-spots') as InstancedMesh;
  const place = new Matrix4();
  return Array.from({ length: spots.count }, (_, i) => {
    spots.getMatrixAt(i, place);
    const [x, y, z] = new Vector3().setFromMatrixPosition(place).toArray();
    return { x, y, z, strength: spots.geometry.getAttribute('strength').getX(i) };
  });
}

function ball(x: number, y: number, z = 0): Group {
  const thing = stage.worldGroup(x, y, z);
  stage.sphere(thing, 0xff0000, 0, 0.5, 0, 0.5);
  return thing;
}

it('lays a shadow under things on a table or on the floor, and none under things in the air', () => {
  groundThings(stage, ball(0, TABLE), ball(1, TABLE), ball(5, 0), ball(-5, 2));
  const found = shadows();
  expect(found.map(({ x }) => x)).toEqual([0, 1, 5].map(x => expect.closeTo(x, 1)));
  expect(found.map(({ y }) => y)).toEqual([TABLE, TABLE, 0].map(y => expect.closeTo(y, 1)));
});

it('follows a thing, fades as it is lifted, and ends with it', () => {
  const thing = ball(0, TABLE);
  groundThings(stage, thing);
  const [{ strength }] = shadows();
  thing.position.y += 0.15;
  expect(shadows()[0].strength).toBeLessThan(0.9 * strength);
  thing.position.y += 2;
  expect(shadows()).toEqual([]);
  thing.position.set(5, 0, 3);
  expect(shadows()).toEqual([
    { x: expect.closeTo(5), y: expect.closeTo(0, 1), z: expect.closeTo(3), strength },
  ]);
  thing.visible = false;
  expect(shadows()).toEqual([]);
  thing.visible = true;
  stage.remove(thing);
  expect(shadows()).toEqual([]);
});

it('keeps the shadows of merged scenery until it is removed', () => {
  const place = stage.worldGroup();
  place.add(stands(ball(1, TABLE)), stands(ball(5, 0)), ball(-5, 0));
  groundScenery(stage, place);
  mergeStaticMeshes(stage, place);
  expect(shadows().map(({ x }) => x)).toEqual([expect.closeTo(1), expect.closeTo(5)]);
  stage.remove(place);
  expect(shadows()).toEqual([]);
});

it('lays a shadow under each foot of a rack, and a single one under a beam that lies on the floor', () => {
  const rack = stage.worldGroup(0, TABLE);
  for (const x of [-1.5, 0, 1.5]) stage.box(rack, 0xff0000, x, 0.5, 0, 0.2, 1, 0.2, 0.02);
  stage.box(rack, 0xff0000, 0, 1, 0, 3.2, 0.1, 0.2, 0.02);
  const beam = stage.worldGroup(5, 0);
  stage.box(beam, 0xff0000, 0, 0.2, 0, 2, 0.4, 0.3, 0.02);
  groundThings(stage, rack, beam);
  expect(shadows().map(({ x }) => x)).toEqual([-1.5, 0, 1.5, 5].map(x => expect.closeTo(x, 1)));
});
