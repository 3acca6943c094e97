// Plays the games of the cotton-candy island to their first reward, with wrong and early moves, taps in place of
// carrying, undo, a call and a turned tablet.

import { expect, it, onTestFinished } from 'vitest';
import { settings } from '../../src/core/settings';
import type { SkyActivity } from '../../src/islands/packs/sky/SkyActivity';
import { ChildsHand } from './childsHand';
import { tryOut } from './tryingChild';

it('spins a treat of the right two sugars only, and only when it has a bow', async () => {
  const { hand, tap, carry, becomes, turnTablet } = await tryOut('g-cotton-spinner');
  tap('crank');
  carry('sugar-2', 'spinner');
  becomes({ colors: [], turns: 0, mistakes: 1 });
  tap('sugar-0');
  becomes({ selected: 'sugar-0' });
  tap('spinner');
  becomes({ colors: [0], mistakes: 1 });
  carry('sugar-0', 'spinner');
  carry('sugar-1', 'spinner');
  becomes({ colors: [0, 1], mistakes: 2 });

  tap('crank', 'crank', 'crank');
  turnTablet();
  carry('stick', 'spinner');
  becomes({ turns: 3, wrapped: false });
  tap('crank');
  carry('stick', 'spinner');
  becomes({ wrapped: true });
  tap('treat');
  carry('bow', 'treat');
  becomes({ decorated: true, served: false, mistakes: 2 });
  tap('treat');
  becomes({ served: true, earned: 1 });
  expect(hand.says).toBe('');
});

it('leads a vine through its hoops in order, waters it and picks its flowers', async () => {
  const { tap, carry, becomes, call } = await tryOut('g-cotton-vines');
  tap('hoop-0');
  carry('seed-2', 'pot');
  becomes({ planted: true, seed: 2, hoops: 0, mistakes: 0 });
  carry('water', 'pot');
  carry('seed-0', 'pot');
  tap('hoop-1');
  becomes({ seed: 2, hoops: 0, water: 0, mistakes: 1 });
  tap('hoop-0');
  becomes({ hoops: 1 });
  // A vine grows as soon as it is in its hoop.
  call('tip', 'hoop-2');
  becomes({ hoops: 2 });
  tap('undo');
  becomes({ planted: true, seed: 2, hoops: 0 });

  for (const hoop of [0, 2, 1]) carry('tip', `hoop-${hoop}`);
  becomes({ hoops: 3 });
  carry('water', 'pot');
  carry('water', 'pot');
  becomes({ water: 2 });
  tap('fruit-1');
  becomes({ selected: 'fruit-1' });
  tap('basket');
  becomes({ picked: [false, true, false] });
  for (const flower of [2, 0]) carry(`fruit-${flower}`, 'basket');
  becomes({ picked: [true, true, true], earned: 1, mistakes: 1 });
});

it('builds a house of any three biscuits, changes one, and has a friend in', async () => {
  const { tap, carry, becomes, turnTablet } = await tryOut('g-cotton-build');
  tap('site');
  carry('roof', 'site');
  carry('sweet', 'site');
  becomes({ stack: { layers: [], roof: false }, decorations: 0, mistakes: 0 });
  for (const size of [2, 2, 0, 1]) carry(`biscuit-${size}`, 'site');
  becomes({ stack: { layers: [2, 2, 0] }, mistakes: 1 });
  tap('undo');
  becomes({ stack: { layers: [2, 2], cream: true } });
  tap('biscuit-1');
  becomes({ selected: 'biscuit-1' });
  tap('layer-1');
  becomes({ stack: { layers: [2, 2, 1] } });

  turnTablet();
  carry('roof', 'layer-2');
  becomes({ stack: { layers: [2, 2, 1], roof: true } });
  for (let sweets = 0; sweets < 3; sweets++) carry('sweet', 'roof-done');
  becomes({ decorations: 3 });
  tap('friend');
  becomes({ invited: true, earned: 1 });
});

it('cares for a friend with the right tool for each spot, and lets it change its bow', async () => {
  const { tap, carry, becomes, call, turnTablet } = await tryOut('g-cotton-groom');
  carry('food', 'friend');
  becomes({ fed: false, mistakes: 0 });
  carry('sponge', 'tangle-0');
  becomes({ tangles: [true, true, true], mistakes: 1 });
  // A tap finds the right tool by itself.
  tap('sponge');
  becomes({ selected: 'sponge' });
  tap('tangle-0');
  becomes({ tangles: [false, true, true], mistakes: 1 });
  carry('sponge', 'stain-1');
  becomes({ stains: [true, false] });
  // A brush cleans what it touches.
  call('brush', 'tangle-2');
  becomes({ tangles: [false, true, false] });

  turnTablet();
  carry('brush', 'tangle-1');
  tap('stain-0');
  becomes({ tangles: [false, false, false], stains: [false, false] });
  tap('friend', 'bow-2');
  becomes({ bow: 2, cuddled: false });
  carry('bow-0', 'friend');
  becomes({ bow: 0 });
  tap('food');
  becomes({ selected: 'food' });
  tap('friend');
  becomes({ fed: true });
  tap('undo');
  becomes({ bow: -1, fed: true });
  tap('heart');
  becomes({ cuddled: true, earned: 1, mistakes: 1 });
  tap('replay');
  becomes({ round: 1, tangles: [true, true, true], stains: [true, true], bow: -1, fed: false });
});

it('the next friend does not finish the hops of the one before', async () => {
  const { hand, game, tap } = await tryOut('g-cotton-groom');
  tap('tangle-0', 'tangle-1', 'tangle-2', 'stain-0', 'stain-1', 'bow-0', 'food', 'friend');
  const height = () => (game.scene as SkyActivity).node('friend')!.body.position.y;
  game.tap(hand.at('heart'));
  game.run(1000);
  expect(height()).toBeGreaterThan(0.01);
  game.tap(hand.at('replay'));
  game.run(100);
  expect(hand.state).toMatchObject({ round: 1 });
  expect(height()).toBeCloseTo(0);
});

it("seats the singing friends past wrong seats and a call, and sings a song of the child's own", async () => {
  const { hand, tap, carry, becomes, turnTablet } = await tryOut('g-cotton-carousel');
  // The pipe falls silent in the middle of its song, and can be asked again.
  hand.game.tap(hand.at('listen'));
  hand.game.run(100);
  becomes({ listening: true });
  hand.game.call(1000);
  becomes({ listening: false });
  tap('note-1', 'seat-0');
  becomes({ notes: [], mistakes: 1 });
  carry('note-0', 'seat-0');
  carry('note-2', 'seat-2');
  tap('carousel');
  becomes({ notes: [0], mistakes: 2, spinning: false });

  tap('mode');
  becomes({ free: true, notes: [] });
  turnTablet();
  tap('note-2');
  hand.game.tap(hand.at('seat-0'));
  // The friend is still on its way to the seat.
  becomes({ notes: [2], busy: true });
  hand.game.run(1000);
  becomes({ busy: false });
  for (const seat of [1, 2, 3]) tap('note-2', `seat-${seat}`);
  becomes({ notes: [2, 2, 2, 2] });
  tap('carousel');
  becomes({ spinning: true, earned: 1 });
  expect(hand.says).toMatch(/^Your friends are dancing/);
});

it('drives two treats of the right sort over the switches to the station that waits', async () => {
  const { tap, carry, becomes, turnTablet } = await tryOut('g-cotton-train');
  tap('go', 'station-0');
  carry('cargo-1', 'station-1');
  becomes({ cargo: [], arrived: false, mistakes: 0 });
  carry('cargo-1', 'train');
  becomes({ cargo: [], mistakes: 1 });
  tap('cargo-0');
  becomes({ selected: 'cargo-0' });
  tap('train');
  carry('cargo-0', 'train');
  becomes({ cargo: [0, 0] });
  tap('undo');
  becomes({ cargo: [0] });
  turnTablet();
  carry('cargo-0', 'train');
  becomes({ cargo: [0, 0] });

  tap('switch-0');
  becomes({ switches: [1, 0], route: 1 });
  tap('go');
  becomes({ arrived: false, mistakes: 1 });
  tap('switch-0', 'go');
  becomes({ switches: [0, 0], route: 0, arrived: true });
  tap('switch-1', 'station-2');
  becomes({ switches: [0, 0], unloaded: 0, mistakes: 2 });
  tap('train');
  becomes({ unloaded: 1, earned: 0 });
  carry('loaded-0', 'station-0');
  becomes({ unloaded: 2, earned: 1 });
  tap('replay');
  becomes({ round: 1, destination: 1, cargo: [], arrived: false, unloaded: 0 });
});

it('a finger that rests on the turning carousel does not throw it back', async () => {
  const { hand } = await tryOut('g-cotton-carousel');
  const { game } = hand;
  const { wheelAngles } = game.scene as SkyActivity;
  for (const [seat, friend] of [0, 1, 2, 1].entries()) hand.carry(`note-${friend}`, `seat-${seat}`);
  hand.tap('carousel');
  game.run(3000);
  const { x, y } = hand.at('carousel');
  game.press(1, { x: x + 40, y });
  game.run(2000);
  const before = wheelAngles.get('carousel')!;
  game.move(1, { x: x + 40, y: y + 16 });
  game.run(40);
  expect(Math.abs(wheelAngles.get('carousel')! - before)).toBeLessThan(0.7);
  game.lift(1);
});

it.each([false, true])('the can waters the vine where it is seen pouring (calm motion: %s)', async calm => {
  settings.reducedMotion = calm;
  onTestFinished(() => {
    settings.reducedMotion = false;
  });
  const { hand, carry, becomes } = await tryOut('g-cotton-vines');
  const { game } = hand;
  const { stage } = game.scene;
  carry('seed-0', 'pot');
  for (const hoop of [0, 2, 1]) carry('tip', `hoop-${hoop}`);
  const can = (game.scene as SkyActivity).node('water')!;
  hand.hold('water', hand.at('pot'));
  game.lift(1);
  game.run(500);
  const pouring = stage.project(can.body);
  game.run(2000);
  carry('water', pouring);
  becomes({ water: 2 });
});

it.each([150, 300, 450])(
  'every knot and every stain is heard when they are tapped %i ms apart',
  async apart => {
    const child = await ChildsHand.open('g-cotton-groom', { width: 844, height: 390 });
    onTestFinished(() => child.game.close());
    for (const dirt of ['tangle-0', 'tangle-1', 'tangle-2', 'stain-0', 'stain-1']) {
      child.game.tap(child.at(dirt));
      child.game.run(apart);
    }
    expect(child.state).toMatchObject({ tangles: [false, false, false], stains: [false, false] });
  },
);
