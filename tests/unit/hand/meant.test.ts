import { BoxGeometry, Mesh, Object3D, TorusGeometry } from 'three';
import { beforeEach, expect, it } from 'vitest';
import type { ActivityStage } from '../../../src/activities/ActivityStage';
import { type Meanable, meantAt } from '../../../src/activities/hand/meant';
import { testStage } from '../testStage';

/** The camera's distance: at depth 0 a world unit is 50 pixels wide, and (400, 300) is the middle of the picture. */
const DISTANCE = 600 / 50 / 2;
let stage: ActivityStage;

beforeEach(() => {
  stage = testStage(800, 600);
  stage.setPerspective({ fov: 90, position: [0, 0, DISTANCE], target: [0, 0, 0] });
});

const box = (x: number, width: number, z = 0): Meanable => {
  const object = new Mesh(new BoxGeometry(width, width, 0.01));
  object.position.set(x, 0, z);
  stage.root.add(object);
  return { object };
};
const at = (things: Meanable[], ...xs: number[]) =>
  things.indexOf(
    meantAt(
      stage,
      xs.map(x => ({ x, y: 300 })),
      things,
    ) as Meanable,
  );

it('a finger means the thing under it, even if the middle of another one is nearer', () => {
  // The things reach from 300 to 500 and from 510 to 560.
  const things = [box(0, 4), box(2.7, 1)];
  expect([305, 400, 495, 515].map(x => at(things, x))).toEqual([0, 0, 0, 1]);
});

it('a finger beside all things means the nearest one, if it is near enough; small things reach farther', () => {
  const things = [box(0, 2), box(4, 0.1)];
  // The large thing ends at 450, the middle of the small one is at 600.
  expect([470, 474, 570, 562].map(x => at(things, x))).toEqual([0, -1, 1, -1]);
});

it('a finger that just misses a small thing means it, not the large one behind it', () => {
  const things = [box(0, 8), box(0, 0.6, 0.1)];
  expect([400, 418, 440].map(x => at(things, x))).toEqual([1, 1, 0]);
});

it('a finger means the thing in front, even if the one behind it is a little smaller', () => {
  const things = [box(0, 1, 0.2), box(0.5, 0.9)];
  expect([385, 415, 440].map(x => at(things, x))).toEqual([0, 0, 1]);
});

it('where the rooms of two places overlap, a finger means the one whose middle is nearer', () => {
  const place = (x: number) => {
    const object = new Object3D();
    object.position.x = x;
    stage.root.add(object);
    return { object, room: 2 };
  };
  const things = [place(0), place(2)];
  expect([400, 445, 455, 500].map(x => at(things, x))).toEqual([0, 0, 1, 1]);
});

it('a finger means a part that lies on its thing, even if it touches the thing through a hole in the part', () => {
  const [friend, knot] = [box(0, 8), { object: new Mesh(new TorusGeometry(1, 0.05, 6, 32)) }];
  knot.object.position.set(0, 0, 0.1);
  expect([400, 455, 480].map(x => at([friend, knot], x))).toEqual([0, 0, 0]);
  friend.object.add(knot.object);
  expect([400, 455, 480].map(x => at([friend, knot], x))).toEqual([1, 1, 0]);
});

it('a finger on an idle thing means that one, not another beside it, but a small one that lies there', () => {
  // The idle thing reaches from 300 to 500, the one beside it from 510 to 560, and the small one on it from 465 to 475.
  const idle = { ...box(0, 4), last: true };
  const [beside, small] = [box(2.7, 1), box(1.4, 0.2, 0.1)];
  expect([495, 505].map(x => at([idle, beside], x))).toEqual([0, 1]);
  expect([450, 462, 470, 490].map(x => at([idle, beside, small], x))).toEqual([0, 2, 2, 0]);
});

it('a finger inside a ring means the ring', () => {
  const object = new Mesh(new TorusGeometry(2, 0.05, 6, 32));
  stage.root.add(object);
  expect(at([{ object }], 400)).toBe(0);
});

it('a place is found under the finger or under the thing that it carries', () => {
  expect(at([box(0, 1)], 600, 410)).toBe(0);
});

it('a finger means a wrong answer only if it lies on it and no right one is as near', () => {
  const right = box(0, 1);
  const wrong = { ...box(1.1, 1), wrong: true };
  // The right thing ends at 425, the wrong one begins at 430.
  expect([428, 432, 450, 485].map(x => at([right, wrong], x))).toEqual([0, 0, 1, -1]);
  // The small things reach from 380 to 420 and from 425 to 465.
  const small = [box(0, 0.8), { ...box(0.9, 0.8), wrong: true }];
  expect([427, 440].map(x => at(small, x))).toEqual([0, 1]);
});

it('a finger never means a hidden thing, and finds a place without a shape by its room', () => {
  const hidden = box(0, 4);
  hidden.object.visible = false;
  const place = { object: new Object3D(), room: 2 };
  stage.root.add(place.object);
  expect([400, 495, 530].map(x => at([hidden, place], x))).toEqual([1, 1, -1]);
});

it('of two wrong answers, a finger means the one that lies on the other', () => {
  const things = [box(0, 8), box(0, 0.6, 0.1)].map(thing => ({ ...thing, wrong: true }));
  // The small thing is a ring, through which the finger touches the large one.
  (things[1].object as Mesh).geometry = new TorusGeometry(0.3, 0.05);
  expect([400, 440].map(x => at(things, x))).toEqual([1, 0]);
});
