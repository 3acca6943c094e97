import { Box3, type Object3D, Vector3 } from 'three';
import { afterEach, expect, it } from 'vitest';
import { ChildsHand } from './childsHand';
import { touchablesOf } from './things';

let child: ChildsHand;
afterEach(() => child.game.close());

const NOWHERE = { x: 320, y: 60 };

it('grows a bouquet past wrong moves, a second finger, a turned tablet and a call', async () => {
  child = await ChildsHand.open('garden');
  const { game } = child;
  expect(child.says).toBe('Choose a seed. Plant it in a bed.');
  child.tap('can', 'bed-0');
  expect(child.says).toBe('Plant a seed here first.');
  child.carry('seed-1', NOWHERE);
  expect(child.says).toBe('Try a garden bed.');
  child.tap('seed-2', 'bed-0');
  child.hold('seed-1', child.at('bed-1'));
  game.tap(child.at('bed-2'), 2);
  game.lift(1);
  game.run(500);
  expect(child.state).toMatchObject({ beds: [{ kind: 2 }, { kind: 1 }, null] });

  child.carry('can', 'bed-0');
  expect(child.state).toMatchObject({ beds: [{ water: 1, pest: true }, { water: 0 }, null] });
  child.carry('pest-0', NOWHERE);
  expect(child.says).toBe('A hungry caterpillar! Take it to the leaf.');
  child.hold('pest-0', child.at('leaf'));
  game.call(1000);
  game.lift(1);
  expect(child.state).toMatchObject({ beds: [{ pest: true }, {}, null] });
  child.tap('pest-0', 'can', 'bed-0', 'bed-0');
  expect(child.says).toBe('This plant has enough water.');

  // A turned tablet ends the pouring, but the plant has been watered all the same.
  game.tap(child.at('bed-1'));
  game.turn(400, 640);
  expect(child.state).toMatchObject({ beds: [{ water: 2, pest: false }, { water: 1 }, null] });
  child.tap('cloud', 'can', 'bed-1');
  expect(child.state).toMatchObject({ beds: [{ ready: true }, { ready: true }, null] });

  // A flower that was let go beside the basket stays chosen.
  child.carry('bed-0', NOWHERE);
  expect(child.state).toMatchObject({ tool: 'flower', bouquet: [] });
  child.tap('basket');
  child.carry('bed-1', 'basket');
  expect(child.state).toMatchObject({ bouquet: [2, 1] });
  child.tap('seed-0', 'bed-2', 'can', 'bed-2', 'bed-2');
  child.carry('bed-2', 'basket');
  expect(game.hasSticker).toBe(true);

  child.tap('seed-0', 'bed-1');
  expect(child.state).toMatchObject({ bouquet: [], beds: [null, { kind: 0 }, null] });
});

it.each([
  ['turns the tablet', () => child.game.turn(400, 640)],
  ['goes home', () => child.game.scene.leave()],
  [
    'taps an empty bed faster than a frame',
    () => {
      child.game.press(1, child.at('bed-0'));
      // The reward has come with the press, which does nothing else.
      expect(child.game.scene.touchables!.current).toBe(null);
      child.game.lift(1);
    },
  ],
])('a child who %s while the last flower flies has the sticker', async (_, interrupt) => {
  child = await ChildsHand.open('garden');
  for (const bed of ['bed-0', 'bed-1', 'bed-2']) {
    child.tap('seed-0', bed, 'can', bed);
    if (bed === 'bed-0') child.tap('pest-0');
    child.tap(bed);
  }
  child.tap('cloud');
  child.carry('bed-0', 'basket');
  child.carry('bed-1', 'basket');
  child.hold('bed-2', child.at('basket'));
  child.game.lift(1);
  expect(child.game.hasSticker).toBe(false);
  interrupt();
  child.game.run(100);
  expect(child.game.hasSticker).toBe(true);
  expect(child.state).toMatchObject({ bouquet: [0, 0, 0], completed: true });
});

it.each([
  [1, 'Give your plant a drink.'],
  [2, 'A hungry caterpillar! Take it to the leaf.'],
])('the sun asks for water only where a plant needs it, here after %i drinks', async (drinks, says) => {
  child = await ChildsHand.open('garden');
  child.carry('seed-0', 'bed-0');
  for (let drink = 0; drink < drinks; drink++) child.carry('can', 'bed-0');
  child.tap('cloud');
  expect(child.says).toBe(says);
});

it.each([
  [390, 844],
  [844, 390],
  [1280, 800],
])('the can waters where it was seen to, and the cloud can be pushed, on %d × %d', async (width, height) => {
  child = await ChildsHand.open('garden', { width, height });
  const { game } = child;
  const cloud = child.at('cloud');
  game.press(1, cloud);
  game.move(1, { x: cloud.x + 30, y: cloud.y });
  expect(child.state).toMatchObject({ sunny: true });
  game.lift(1);
  for (const bed of [0, 1, 2]) {
    child.tap(`seed-${bed}`, `bed-${bed}`);
    game.tap(child.at('can'));
    game.tap(child.at(`bed-${bed}`));
    game.run(900);
    const pouring = game.scene.touchables!.seen().find(({ name }) => name === 'garden-can')!;
    game.run(2500);
    child.carry('can', pouring);
    expect((child.state as { beds: { water: number }[] }).beds[bed]).toMatchObject({ water: 2 });
  }
});

it('a picked flower lands where it then stands in the basket', async () => {
  child = await ChildsHand.open('garden');
  const { game } = child;
  child.tap('cloud', 'seed-0', 'bed-0', 'can', 'bed-0', 'pest-0', 'can', 'bed-0');
  const { art } = game.scene as unknown as { art: { plants: Object3D[]; bouquet: Object3D } };
  const [plant] = art.plants;
  const middleOf = (thing: Object3D) => new Box3().setFromObject(thing, true).getCenter(new Vector3());
  let landed = new Vector3();
  game.everyFrame = () => {
    if (art.plants[0] === plant) landed = game.scene.stage.asDrawn(() => middleOf(plant));
  };
  child.tap('bed-0', 'basket');
  expect(landed.distanceTo(middleOf(art.bouquet))).toBeLessThan(0.05);
});

it('a can that a finger brings pours only once it has come over the bed', async () => {
  child = await ChildsHand.open('garden');
  const { game } = child;
  child.tap('seed-0', 'bed-0');
  const { art } = game.scene as unknown as { art: { droplets: Object3D[] } };
  const onItsWay = new Set<boolean>();
  game.everyFrame = () => {
    if (art.droplets[0].visible) onItsWay.add(touchablesOf(game).flies('garden-can'));
  };
  child.carry('can', 'bed-0');
  expect([...onItsWay]).toEqual([false]);
});
