import { afterEach, expect, it } from 'vitest';
import type { ActivityStage } from '../../src/activities/ActivityStage';
import type { ParlourArt } from '../../src/activities/iceCreamImmersiveScene/diorama';
import { ChildsHand } from './childsHand';
import { shownMove } from './helpPlayer';
import type { Point } from './openGame';

let child: ChildsHand;
afterEach(() => child.game.close());

const dessertAt = () => (child.state as { dessertPosition: number[] }).dessertPosition;

it('three friends are served by taps and drags, past a wrong order, a second finger, a turned tablet and a call', async () => {
  child = await ChildsHand.open('icecream');
  const { game } = child;
  const friend = child.at('bowl');
  child.tap('flavor-berry', 'flavor-mint');
  expect(child.says).toMatch(/^Look at your friend/);
  child.tap('undo');

  child.hold('flavor-vanilla', friend);
  game.tap(child.at('flavor-mint'), 2);
  expect(child.state).toMatchObject({ owner: { flavor: 'vanilla' }, recipe: { flavors: ['berry'] } });
  game.lift(1);
  game.turn(400, 640);
  game.run(1000);
  expect(child.state).toMatchObject({ recipe: { flavors: ['berry', 'vanilla'] } });

  child.tap('bowl', 'bowl', 'bowl', 'vessel-cup', 'topping-sprinkles');
  expect(child.state).toMatchObject({ recipe: { vessel: 'cup', transferred: true } });
  const home = dessertAt();
  child.hold('cone', child.at('customer'));
  expect(dessertAt()).not.toEqual(home);
  game.call(1000);
  expect(child.state).toMatchObject({ ordersServed: 0, owner: null, dessertPosition: home });
  child.tap('customer');
  expect(child.state).toMatchObject({ round: 1 });

  child.tap('flavor-blueberry', 'flavor-mint', 'bowl', 'bowl', 'bowl', 'vessel-cone');
  child.tap('topping-cherry', 'serve');
  expect(child.state).toMatchObject({ round: 2 });
  child.tap('flavor-mint', 'flavor-berry', 'flavor-vanilla', 'bowl', 'bowl', 'bowl');
  child.carry('bowl', 'vessel-cup');
  child.tap('topping-cherry');
  child.carry('cone', 'customer');
  expect(child.state).toMatchObject({ round: 3 });
  expect(game.hasSticker).toBe(true);
});

it('a bowl that is carried to the basin is washed after a wrong flavour, and only then', async () => {
  child = await ChildsHand.open('icecream');
  const washed = (flavors: string[]) => {
    child.carry('bowl', 'wash');
    expect(child.state).toMatchObject({ recipe: { flavors } });
  };
  child.tap('flavor-mint');
  washed([]);
  child.tap('flavor-berry', 'flavor-vanilla');
  washed(['berry', 'vanilla']);
  child.tap('bowl', 'bowl', 'bowl');
  washed(['berry', 'vanilla']);
  child.tap('flavor-mint', 'bowl', 'bowl', 'bowl');
  washed([]);
  // Once the wrong ice cream is in the cone, a tap on the bowl will do.
  child.tap('flavor-mint', 'bowl', 'bowl', 'bowl', 'bowl');
  expect(child.state).toMatchObject({ recipe: { flavors: ['mint'], transferred: true } });
  child.game.tap(child.sees('wash-also-0'));
  expect(child.state).toMatchObject({ recipe: { flavors: [], transferred: false } });
});

// On a small phone the cone and the cup stand so close that a drop lies near to both.
it.each([
  [320, 568],
  [568, 320],
])('ice cream goes into the vessel that it is dropped on, on %d × %d', async (width, height) => {
  for (const vessel of ['cone', 'cup']) {
    child = await ChildsHand.open('icecream', { width, height });
    child.tap('flavor-berry', 'flavor-vanilla', 'bowl', 'bowl', 'bowl');
    child.carry('bowl', `vessel-${vessel}`);
    expect(child.state).toMatchObject({ recipe: { vessel, transferred: true } });
    if (vessel === 'cone') child.game.close();
  }
});

it('a child who stirs with the heel of the hand on the wash keeps the bowl full', async () => {
  child = await ChildsHand.open('icecream', { width: 390, height: 844 });
  child.tap('flavor-berry');
  const { game } = child;
  const bowl = child.at('bowl');
  const wash = child.at('wash');
  game.press(1, bowl);
  game.run(50);
  game.press(2, wash);
  game.run(800);
  game.move(1, { x: bowl.x + 30, y: bowl.y });
  game.lift(1);
  game.lift(2);
  expect(child.state).toMatchObject({ recipe: { flavors: ['berry'] } });
});

it('on a wide screen the next order is seen before the next friend is at the counter', async () => {
  child = await ChildsHand.open('icecream', { width: 1280, height: 720 });
  child.tap('flavor-berry', 'flavor-vanilla', 'bowl', 'bowl', 'bowl', 'vessel-cup', 'topping-cherry');
  child.game.tap(child.at('customer'));
  child.game.run(800);
  expect(() => child.at('order')).toThrow();
  child.game.run(500);
  expect(child.at('order')).toMatchObject({ x: expect.any(Number) });
});

it.each([
  ['pulled to a cone', () => child.at('vessel-cone')],
  ['stirred too little', () => ({ x: child.at('bowl').x + 20, y: child.at('bowl').y })],
])('a bowl that is %s shows that it wants stirring', async (_, to) => {
  child = await ChildsHand.open('icecream', { width: 1280, height: 720 });
  child.tap('flavor-berry');
  child.carry('bowl', to());
  expect(child.state).toMatchObject({ hint: 'bowl', recipe: { stirred: 0, transferred: false } });
});

it('a waiting child whose filled cup nobody ordered hears about the wash, to which the help leads', async () => {
  child = await ChildsHand.open('icecream', { width: 390, height: 844 });
  child.tap('flavor-mint', 'bowl', 'bowl', 'bowl', 'vessel-cup');
  expect(shownMove(child.game)).toMatchObject({
    from: 'icecream-wash',
    says: 'Look at your friend’s picture. You can undo or wash the bowl.',
  });
});

it('who stirs at the rim of the bowl does not press the friend behind it', async () => {
  child = await ChildsHand.open('icecream', { width: 844, height: 390 });
  const { game } = child;
  child.tap('flavor-berry', 'flavor-vanilla');
  const { x, y, width, height } = game.scene.touchables!.seen().find(({ name }) => name === 'icecream-bowl')!;
  for (const up of [0, 0.2, 0.35]) {
    game.tap({ x: x + 0.47 * width, y: y - up * height });
    game.run(1000);
  }
  expect(child.state).toMatchObject({ recipe: { stirred: 3 } });
  expect(game.tally.wrong).toBe(0);
});

it('a child who taps quickly is heard each time, also while the ice cream and its topping fly', async () => {
  child = await ChildsHand.open('icecream', { width: 390, height: 844 });
  const taps = [
    'flavor-berry',
    'flavor-vanilla',
    'bowl',
    'bowl',
    'bowl',
    'vessel-cone',
    'topping-cherry',
    'customer',
  ];
  for (const name of taps) {
    child.game.tap(child.sees(name));
    child.game.run(120);
  }
  expect(child.state).toMatchObject({ accepted: true, recipe: { topping: 'cherry' } });
});

it('a scoop that a tap takes is seen on its way into the bowl', async () => {
  child = await ChildsHand.open('icecream');
  const { game } = child;
  const [tub, bowl] = [child.at('flavor-berry'), child.at('bowl')];
  const { stage, art } = game.scene as unknown as { stage: ActivityStage; art: ParlourArt };
  const awayFrom = ({ x, y }: Point) => {
    const scoop = stage.asDrawn(() => stage.project(art.newest!));
    return Math.hypot(scoop.x - x, scoop.y - y);
  };
  game.tap(tub);
  expect(awayFrom(tub)).toBeLessThan(awayFrom(bowl) / 2);
  game.run(400);
  expect(awayFrom(bowl)).toBeLessThan(20);
});
