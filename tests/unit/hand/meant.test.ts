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

it('is what lies under the finger, whatever stands nearer to it by its middle', () => {
  // The things reach from 300 to 500 and from 510 to 560.
  const things = [box(0, 4), box(2.7, 1)];
  expect([305, 400, 495, 515].map(x => at(things, x))).toEqual([0, 0, 0, 1]);
});

it('is the nearest thing around the finger, but none that is too far away; small things reach further', () => {
  const things = [box(0, 2), box(4, 0.1)];
  // The large thing ends at 450, the middle of the small one is at 600.
  expect([470, 474, 570, 562].map(x => at(things, x))).toEqual([0, -1, 1, -1]);
});

it('is a small thing rather than the large one behind it when the finger has just missed it', () => {
  const things = [box(0, 8), box(0, 0.6, 0.1)];
  expect([400, 418, 440].map(x => at(things, x))).toEqual([1, 1, 0]);
});

it('is what the finger touches, also when the thing behind it is a little smaller', () => {
  const things = [box(0, 1, 0.2), box(0.5, 0.9)];
  expect([385, 415, 440].map(x => at(things, x))).toEqual([0, 0, 1]);
});

it('is the one whose middle is nearer where two overlap', () => {
  const place = (x: number) => {
    const object = new Object3D();
    object.position.x = x;
    stage.root.add(object);
    return { object, room: 2 };
  };
  const things = [place(0), place(2)];
  expect([400, 445, 455, 500].map(x => at(things, x))).toEqual([0, 0, 1, 1]);
});

it('is what lies on a thing, also when the finger goes through it to that thing', () => {
  const [friend, knot] = [box(0, 8), { object: new Mesh(new TorusGeometry(1, 0.05, 6, 32)) }];
  knot.object.position.set(0, 0, 0.1);
  expect([400, 455, 480].map(x => at([friend, knot], x))).toEqual([0, 0, 0]);
  friend.object.add(knot.object);
  expect([400, 455, 480].map(x => at([friend, knot], x))).toEqual([1, 1, 0]);
});

it('is nothing beside what the finger touches, though that can do nothing now, but what lies on it', () => {
  // The idle thing reaches from 300 to 500, the one beside it from 510 to 560, and the small one on it from 465 to 475.
  const idle = { ...box(0, 4), last: true };
  const [beside, small] = [box(2.7, 1), box(1.4, 0.2, 0.1)];
  expect([495, 505].map(x => at([idle, beside], x))).toEqual([0, 1]);
  expect([450, 462, 470, 490].map(x => at([idle, beside, small], x))).toEqual([0, 2, 2, 0]);
});

it('is a ring also for a finger that goes through it', () => {
  const object = new Mesh(new TorusGeometry(2, 0.05, 6, 32));
  stage.root.add(object);
  expect(at([{ object }], 400)).toBe(0);
});

it('is found by either the finger or what it carries', () => {
  expect(at([box(0, 1)], 600, 410)).toBe(0);
});

it('is a wrong answer only when the finger lies on it, and no right one is as near', () => {
  const right = box(0, 1);
  const wrong = { ...box(1.1, 1), wrong: true };
  // The right thing ends at 425, the wrong one begins at 430.
  expect([428, 432, 450, 485].map(x => at([right, wrong], x))).toEqual([0, 0, 1, -1]);
  // The small things reach from 380 to 420 and from 425 to 465.
  const small = [box(0, 0.8), { ...box(0.9, 0.8), wrong: true }];
  expect([427, 440].map(x => at(small, x))).toEqual([0, 1]);
});

it('is never what is hidden, and a place without a shape is found in its room', () => {
  const hidden = box(0, 4);
  hidden.object.visible = false;
  const place = { object: new Object3D(), room: 2 };
  stage.root.add(place.object);
  expect([400, 495, 530].map(x => at([hidden, place], x))).toEqual([1, 1, -1]);
});

it('is what lies on a thing, also when both answer wrongly', () => {
  const things = [box(0, 8), box(0, 0.6, 0.1)].map(thing => ({ ...thing, wrong: true }));
  // The small thing is a ring, through which the finger touches the large one.
  (things[1].object as Mesh).geometry = new TorusGeometry(0.3, 0.05);
  expect([400, 440].map(x => at(things, x))).toEqual([1, 0]);
});
