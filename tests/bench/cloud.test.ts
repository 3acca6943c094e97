// Plays the games of the cloud city with wrong and early moves, to their first reward.

import { Box3 } from 'three';
import { expect, it, vi } from 'vitest';
import type { SkyActivity } from '../../src/islands/packs/sky/SkyActivity';
import type { ChildsHand } from './childsHand';
import { tryOut } from './tryingChild';

const piece = ({ game }: ChildsHand, name: string) => (game.scene as SkyActivity).node(name)!;

it('mixes the weather of the pictures only, and sends it to the house', async () => {
  const { hand, tap, carry, becomes, call, turnTablet } = await tryOut('g-cloud-weather');
  tap('bowl', 'roof', 'mix');
  becomes({ ingredients: [], delivered: false, mistakes: 0 });
  carry('ingredient-2', 'bowl');
  becomes({ ingredients: [], mistakes: 1 });
  tap('ingredient-0');
  becomes({ selected: 'ingredient-0' });
  tap('bowl');
  becomes({ ingredients: [0], mistakes: 1 });
  carry('ingredient-0', 'bowl');
  carry('ingredient-1', 'roof');
  becomes({ ingredients: [0], mistakes: 2 });
  call('ingredient-1', 'bowl');
  becomes({ ingredients: [0] });

  carry('ingredient-1', 'bowl');
  tap('undo');
  turnTablet();
  becomes({ ingredients: [0], mistakes: 2 });
  carry('ingredient-1', 'bowl');
  tap('mix');
  becomes({ mixed: true });
  tap('weather', 'roof');
  becomes({ weatherApplied: true, earned: 1, busy: false });
  expect(hand.says).toBe('');
  // A finished round cannot be taken back.
  expect(() => hand.at('undo')).toThrow();
  tap('replay');
  becomes({ round: 1, earned: 1, ingredients: [], weatherApplied: false });
});

it('fits puffs into rings of their size, and sends up a cloud that has a bow', async () => {
  const { hand, tap, carry, becomes, call, turnTablet } = await tryOut('g-cloud-sculpt');
  carry('puff-0', 'slot-1');
  tap('slot-0');
  becomes({ filled: [false, false, false], mistakes: 2 });
  tap('puff-0', 'slot-0');
  call('puff-2', 'slot-1');
  becomes({ filled: [true, false, false], mistakes: 2 });
  tap('undo');
  becomes({ filled: [false, false, false] });
  for (const [puff, slot] of [0, 2, 1].entries()) carry(`puff-${puff}`, `slot-${slot}`);
  becomes({ filled: [true, true, true] });
  turnTablet();
  tap('sculpture');
  becomes({ displayed: false });
  carry('decorate', 'sculpture');
  tap('sculpture');
  becomes({ displayed: true, earned: 1, mistakes: 2 });
  expect(hand.says).toBe('');
});

it('all three puffs are seen flying together before there is a cloud, also when two taps have sent the last', async () => {
  const { hand, game, tap, carry } = await tryOut('g-cloud-sculpt');
  carry('puff-0', 'slot-0');
  carry('puff-2', 'slot-1');
  const places = ['puff-1', 'slot-0', 'slot-1'].map(name => hand.at(name));
  tap('puff-1');
  game.tap(hand.at('slot-2'));
  game.run(200);
  const { stage } = game.scene;
  const ways = [1, 0, 2].map((puff, i) => {
    const { x, y } = stage.asDrawn(() => stage.project(piece(hand, `joined-${puff}`).anchor));
    return Math.hypot(x - places[i].x, y - places[i].y);
  });
  expect(Math.min(...ways)).toBeGreaterThan(5);
  expect(piece(hand, 'sculpture').body.visible).toBe(false);
  game.run(400);
  expect(piece(hand, 'sculpture').body.visible).toBe(true);
});

it('flies the post only with the right parcel and all of the air, wherever the balloon is sent', async () => {
  const { hand, tap, carry, becomes, call, turnTablet } = await tryOut('g-cloud-balloon');
  tap('balloon', 'pump');
  carry('parcel-1', 'balloon');
  becomes({ parcel: -1, air: 0, mistakes: 2 });
  tap('parcel-0', 'balloon');
  tap('pump', 'pump', 'balloon');
  carry('balloon', 'roof-0');
  becomes({ parcel: 0, air: 2, flying: false, mistakes: 2 });
  tap('undo');
  becomes({ parcel: -1, air: 0 });
  call('parcel-0', 'balloon');
  carry('parcel-0', 'balloon');
  tap('pump', 'pump', 'pump', 'pump');
  turnTablet();
  expect(piece(hand, 'neighbour')).toBeUndefined();
  carry('balloon', 'roof-2');
  becomes({ flying: true, landed: true, delivered: true, destination: 0, earned: 1 });
  hand.game.run(1000);
  // A neighbour has come out for the parcel, and is still there after the tablet was turned.
  const size = () => piece(hand, 'neighbour').object.scale.x;
  expect(size()).toBeGreaterThan(1);
  turnTablet();
  expect(size()).toBeGreaterThan(1);
  // The balloon doesn't fly again after the turn, so the next round can begin at once.
  becomes({ busy: false });
  tap('replay');
  becomes({ round: 1 });
  expect(piece(hand, 'neighbour')).toBeUndefined();
});

it('asks for rainbow bridges by rings of their length, and the friend looks where they lead', async () => {
  const { hand, tap, carry, becomes, turnTablet } = await tryOut('g-cloud-bridges');
  const lengths = () =>
    [0, 1, 2].map(i => {
      const { min, max } = new Box3().setFromObject(piece(hand, `gap-${i}`).model);
      return max.x - min.x;
    });
  const [short, middle, long] = [1, 1.39, 1.78].map(length => expect.closeTo(length));
  expect(lengths()).toEqual([short, long, middle]);

  tap('go');
  carry('plank-1', 'gap-0');
  becomes({ built: [false, false, false], crossed: 0, mistakes: 1 });
  carry('plank-0', 'gap-0');
  tap('go', 'walker');
  becomes({ crossed: 1 });
  expect(piece(hand, 'walker').object.rotation.y).toBeCloseTo(Math.PI / 2);
  turnTablet();
  tap('plank-2', 'gap-1');
  carry('plank-1', 'gap-2');
  tap('walker', 'go');
  becomes({ crossed: 3, earned: 1, mistakes: 1 });
  expect(hand.says).toMatch(/^You made a path/);
  expect(piece(hand, 'walker').object.rotation.y, 'the friend looks at the child').toBe(0);
  tap('replay');
  expect(lengths()).toEqual([long, short, middle]);
});

it('the next bridge can be brought also before a slow tablet has drawn the friend across', async () => {
  const { hand, game, carry, becomes } = await tryOut('g-cloud-bridges');
  carry('plank-0', 'gap-0');
  const [plank, gap] = [hand.at('plank-2'), hand.at('gap-1')];
  game.tap(hand.at('go'));
  game.run(100);
  const now = vi.spyOn(performance, 'now').mockReturnValue(performance.now() + 2000);
  game.press(1, plank);
  game.move(1, gap);
  game.lift(1);
  now.mockRestore();
  game.run(3000);
  becomes({ built: [true, true, false], mistakes: 0 });
});

it('flies the kite past early moves, a quick spool, a turned tablet and a landing', async () => {
  const { tap, carry, turn, becomes, turnTablet } = await tryOut('g-cloud-kites');
  tap('kite', 'ring');
  carry('tail', 'spool');
  becomes({ tail: 0, lift: 0, flying: false, mistakes: 0 });
  tap('tail', 'kite');
  becomes({ tail: 1 });
  // Works while the kite is still moving to its new place.
  turn('spool');
  becomes({ lift: 1 });
  turnTablet();
  carry('tail', 'kite');
  tap('spool');
  becomes({ tail: 2, lift: 2, flying: false });
  tap('kite');
  becomes({ flying: true, ring: 0 });
  carry('kite', 'ring');
  becomes({ ring: 1 });
  tap('undo');
  becomes({ flying: false, lift: 0, tail: 2, ring: 1, mistakes: 0 });
});

it('shows the next ring as soon as the kite in the hand has flown through one', async () => {
  const { hand, game, tap, carry, becomes } = await tryOut('g-cloud-kites');
  carry('tail', 'kite');
  carry('tail', 'kite');
  tap('spool', 'spool', 'kite');
  const ring = () => piece(hand, 'ring');
  game.press(1, hand.at('kite'));
  for (const flown of [1, 2, 3, 4]) {
    game.slide(1, game.scene.stage.project(ring().object), 20);
    becomes({ ring: flown });
    expect(ring().body.visible).toBe(true);
    game.run(1000);
    becomes({ ring: flown });
  }
});

it('plays the organ past early blowing, a reset, a turned tablet and a valve that closes again', async () => {
  const { hand, tap, turn, becomes, turnTablet } = await tryOut('g-cloud-orchestra');
  tap('bell-2', 'blow', 'pipe-1');
  becomes({ turns: [0, 1, 0], played: false });
  tap('undo');
  becomes({ turns: [0, 0, 0] });
  turnTablet();
  tap('pipe-0', 'pipe-1', 'pipe-1', 'pipe-2', 'pipe-2', 'pipe-2');
  // One whole turn opens a valve and doesn't close it again.
  turn('valve-0');
  tap('valve-1', 'valve-2', 'valve-2', 'blow');
  becomes({ turns: [1, 2, 3], valves: [true, true, false], played: false, mistakes: 0 });
  tap('valve-2', 'blow');
  becomes({ played: true, earned: 1 });
  expect(hand.says).toMatch(/^The sky is singing/);
  tap('valve-2');
  becomes({ played: false, earned: 1 });
});
