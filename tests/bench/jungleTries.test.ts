// Plays the jungle games as the help never does: with wrong moves, a second finger, a call, a turned tablet and a
// second visit.

import { expect, it } from 'vitest';
import { tryOut } from './tryingChild';

const LOW = { width: 844, height: 390 };

it('a picnic is served past wrong moves, a second finger, a call and a turned tablet', async () => {
  const { hand, game, tap, carry, hold, becomes, awaits } = await tryOut('g-jungle-picnic', {
    width: 640,
    height: 400,
  });
  // Wrapped fruit cannot be cut. The chosen knife unwraps it first, then cuts; carried there, it cuts as well.
  carry('divider', 'fruit-0');
  becomes({ opened: [false, false, false], mistakes: 0 });
  tap('divider', 'fruit-0', 'fruit-0', 'fruit-1', 'fruit-2');
  becomes({ opened: [true, true, true], cut: [true, false, false] });
  carry('divider', 'fruit-1');
  carry('divider', 'fruit-2');
  becomes({ cut: [true, true, true], selected: '' });

  // A fruit that the toucan does not want stays on its board.
  carry('portion-2-0', 'bowl-0');
  becomes({ bowls: [[], [], []], mistakes: 1 });
  hold('portion-0-0', 'bowl-0');
  game.tap(hand.at('portion-1-0'), 2);
  becomes({ carrying: true });
  game.lift(1);
  game.run(2500);
  tap('portion-1-0', 'bowl-0');
  becomes({ bowls: [[0, 1], [], []], selected: '', mistakes: 1 });

  // Another toucan shakes its head. A call takes the bowl out of the hand.
  carry('bowl-0', 'bird-2');
  hold('bowl-0', 'bird-0');
  game.call(1000);
  game.run(2500);
  becomes({ eating: null, served: [false, false, false], mistakes: 1 });

  // A piece that was chosen before does not keep the bowl from its toucan.
  tap('portion-2-0');
  carry('bowl-0', 'bird-0');
  game.turn(400, 640);
  awaits({ served: [true, false, false] });
  becomes({ bowls: [[], [], []], selected: '' });

  hand.playOn();
  tap('again');
  becomes({ round: 1, done: false, opened: [false, false, false], mistakes: 0 });
});

it('a chosen knife unwraps and cuts a fruit also by quick taps', async () => {
  const { hand, game, tap, becomes } = await tryOut('g-jungle-picnic', LOW);
  tap('divider');
  const fruit = hand.at('fruit-1');
  for (let taps = 0; taps < 4; taps++) {
    game.tap(fruit);
    game.run(150);
  }
  becomes({ opened: [false, true, false], cut: [false, true, false], mistakes: 0 });
});

it('parrots teach their tunes past a call, a wrong note and a turned tablet, and keep the choir of the child', async () => {
  const kept = new Map<string, string>();
  const { hand, game, tap, carry, becomes, awaits } = await tryOut('g-jungle-choir', { ...LOW, kept });
  const listen = () => {
    game.tap(hand.at('listen'));
    awaits({ phase: 'answer' });
  };
  const sing = (parrots: readonly number[]) => {
    for (const parrot of parrots) tap(`bird-${parrot}`);
  };
  tap('bird-3');
  game.tap(hand.at('listen'));
  game.call(1000);
  becomes({ phase: 'ready' });

  listen();
  sing([0, 3]);
  becomes({ mistakes: 1 });
  game.turn(390, 844);
  becomes({ phase: 'answer', step: 1, cue: 'bird-1' });
  sing([1, 0]);
  for (const lesson of [1, 2]) {
    awaits({ phase: 'ready', lesson });
    listen();
    sing((hand.state as unknown as { tune: number[] }).tune);
  }
  awaits({ phase: 'arrange' });

  // A parrot is seated by a drag, or by a tap on it and one on the perch. Two seated parrots change places.
  carry('bird-2', 'perch-0');
  becomes({ perches: [2, null, null, null] });
  for (const [perch, parrot] of [0, 1, 3].entries()) tap(`bird-${parrot}`, `perch-${perch + 1}`);
  becomes({ perches: [2, 0, 1, 3] });
  carry('bird-3', 'perch-0');
  becomes({ perches: [3, 0, 1, 2] });
  // Who then chooses a parrot is not told to mix up the choir again.
  tap('bird-1');
  becomes({ selected: 1, cue: 'perform' });
  tap('perform');
  awaits({ phase: 'free' });
  game.run(4000);
  expect(game.hasSticker).toBe(true);
  game.close();

  // When the game opens again, the finished work is there, and its sticker is granted.
  const later = await tryOut('g-jungle-choir', { ...LOW, kept });
  later.awaits({ phase: 'free', perches: [3, 0, 1, 2], savedCreation: true });
  later.game.run(4000);
  later.tap('again');
  later.becomes({ round: 1, phase: 'ready', lesson: 0, tune: [1, 2, 1], cue: 'listen' });
});

it('a bridge is built past planks that do not fit, a second finger, a call, an early monkey and a turned tablet', async () => {
  const { hand, game, tap, carry, hold, becomes, awaits } = await tryOut('g-jungle-bridges', LOW);
  // A plank that is too long comes home; a second finger does not disturb the one that carries.
  carry('plank-2', 'gap-0');
  becomes({ planks: [null, null, null], mistakes: 1, selected: '' });
  hold('plank-0', 'gap-0');
  game.tap(hand.at('guide'), 2);
  becomes({ phase: 'build' });
  game.lift(1);
  game.run(2500);
  becomes({ planks: [0, null, null] });

  // A call takes the plank out of the hand.
  hold('plank-1', 'gap-1');
  game.call(1000);
  game.run(2500);
  becomes({ planks: [0, null, null], mistakes: 1, selected: '' });

  // Two taps do it, too: the plank, then its gap. One knock fastens both ends.
  tap('plank-1');
  becomes({ selected: 'plank-1', cue: 'gap-1' });
  tap('gap-2');
  becomes({ selected: '', mistakes: 2 });
  tap('plank-1', 'gap-1', 'fasten-0-1');
  const loose = [false, false];
  becomes({ planks: [0, 1, null], fastened: [[true, true], loose, loose] });

  // Called too early, the monkey waits before the gap, also on a tablet that is turned meanwhile.
  game.tap(hand.at('guide'));
  game.turn(390, 844);
  awaits({ phase: 'wait' });
  becomes({ distance: 1.15, mistakes: 3, completed: false });
  carry('mallet', hand.sees('plank-1'));
  carry('plank-2', 'gap-2');
  tap('mallet');
  becomes({ cue: 'fasten-2-0' });
  tap('fasten-2-0', 'guide');
  awaits({ phase: 'done' });
  game.run(4000);
  expect(game.hasSticker).toBe(true);
  becomes({ mistakes: 3 });
  tap('again');
  becomes({ round: 1, phase: 'build', distance: 0, gapSizes: [3, 1, 2] });
});

it('an empty gap that is tapped stirs the plank that fits there, while planks can be laid', async () => {
  const { hand, game, tap, awaits } = await tryOut('g-jungle-bridges', LOW);
  const stirred = (gap: string) => {
    game.tap(hand.sees(gap));
    game.run(60);
    const heights = game.scene.stage.asDrawn(() =>
      [0, 1, 2].map(plank => game.scene.touchables!.thing(`g-jungle-bridges-plank-${plank}`)!.object.scale.y),
    );
    game.run(2500);
    return heights.flatMap((height, plank) => (height === 1 ? [] : plank));
  };
  expect([0, 1, 2].map(gap => stirred(`gap-${gap}`))).toEqual([[0], [1], [2]]);
  tap('plank-0', 'gap-0');
  game.tap(hand.at('guide'));
  game.run(100);
  expect(stirred('gap-2')).toEqual([]);
  awaits({ phase: 'wait' });
  expect(stirred('gap-2')).toEqual([2]);
});

it('an elephant is washed by holding and by tapping, past wrong tools, a call and a turned tablet', async () => {
  const { hand, game, tap, hold, becomes, awaits } = await tryOut('g-jungle-spa', {
    width: 640,
    height: 400,
  });
  const release = () => {
    game.lift(1);
    game.run(2500);
  };
  // A wrong tool counts once, however long it stays.
  hold('towel', 'patch-1');
  game.run(1500);
  release();
  becomes({ carrying: false, patches: [0, 0, 0], mistakes: 1 });

  // The water works while the finger stays; a call takes the hose away, and what was rinsed stays so.
  hold('hose', 'patch-1');
  game.run(300);
  const { progress, patches } = hand.state as unknown as { progress: number[]; patches: number[] };
  expect(progress[1] + patches[1]).toBeGreaterThan(0);
  game.call(1000);
  game.run(300);
  becomes({ progress, patches, contact: -1 });
  hold('hose', 'patch-1');
  awaits({ patches: [0, 1, 0] });
  game.move(1, { x: 40, y: 250 });
  release();

  // A tap chooses a tool, the next one says where. A wrong one is a mistake.
  tap('hose');
  becomes({ selected: 'hose', patches: [0, 1, 0] });
  const { mistakes } = hand.state as unknown as { mistakes: number };
  tap('patch-1');
  becomes({ patches: [0, 1, 0], mistakes: mistakes + 1 });
  tap('patch-0');
  becomes({ patches: [1, 1, 0] });
  // It stays chosen while the hand uses another one.
  hold('sponge', 'patch-0');
  awaits({ patches: [2, 1, 0] });
  release();
  tap('patch-2');
  becomes({ patches: [2, 1, 1], mistakes: mistakes + 1 });
  game.turn(400, 640);
  becomes({ patches: [2, 1, 1] });
  hand.playOn();
  becomes({ patches: [3, 3, 3] });
  tap('again');
  becomes({ round: 1, patches: [0, 0, 0], done: false, completed: false });
});

it('three friends come down the river past a sleeper, a call, the log and a turned tablet', async () => {
  const { hand, game, tap, carry, hold, becomes, awaits } = await tryOut('g-jungle-ferry', LOW);
  /** Pushes the tiller aside, far off its place. */
  const steer = (pixels: number) => {
    const { x, y } = hand.at('tiller');
    carry('tiller', { x: x + pixels, y });
  };
  carry('friend-3', 'seat-0');
  becomes({ seats: [null, null, null], mistakes: 1, selected: -1 });

  // A call takes a friend out of the hand; a second finger does not.
  hold('friend-0', 'seat-0');
  game.call(1000);
  game.run(2500);
  becomes({ seats: [null, null, null], selected: -1 });
  hold('friend-0', 'seat-0');
  game.tap(hand.at('route-0'), 2);
  game.lift(1);
  game.run(2500);
  becomes({ seats: [0, null, null], route: null });

  // Two taps do it, too: a friend, then its seat, also if the tablet is turned in between. A tap on a taken seat sends
  // the friend back.
  tap('friend-1');
  game.turn(390, 844);
  game.turn(LOW.width, LOW.height);
  becomes({ selected: 1, cue: 'seat-1' });
  tap('seat-2');
  becomes({ seats: [0, null, 1], selected: -1 });
  tap('seat-0');
  becomes({ seats: [null, null, 1], cue: 'friend-0' });
  carry('friend-0', 'seat-1');
  carry('friend-2', 'seat-0');
  becomes({ seats: [2, 0, 1], cue: 'route-1' });

  // The finger may slide off the tiller: only the direction counts. A tap changes to the other branch.
  steer(160);
  becomes({ route: 1, cue: 'launch' });
  tap('tiller');
  becomes({ route: 0 });
  game.tap(hand.at('launch'));
  game.turn(390, 844);
  awaits({ phase: 'wait', distance: 0.42, mistakes: 2, cue: 'route-1' });
  steer(-90);
  becomes({ phase: 'wait', route: 0 });
  tap('route-1');
  awaits({ phase: 'done' });
  game.run(4000);
  expect(game.hasSticker).toBe(true);
  tap('again');
  becomes({ round: 1, phase: 'board', seats: [null, null, null], route: null, mistakes: 0 });
});

it('an orchid grows by drags and taps, past wrong moves, a second finger, a call and a turned tablet', async () => {
  const { hand, game, tap, carry, hold, becomes } = await tryOut('g-jungle-nursery', LOW);
  carry('butterfly', 'pot-0');
  becomes({ mistakes: 1 });
  tap('plant-2');
  becomes({ selected: 'plant-2' });
  tap('pot-0', 'shade-0');
  becomes({ plants: [2, null, null], shade: [true, false, false] });

  // The can works while it is held, whatever the other hand does; a call takes it away, and the soil stays wet.
  hold('mist', 'pot-0');
  game.tap(hand.at('basket'), 2);
  game.run(300);
  const { moisture } = hand.state as unknown as { moisture: number[] };
  expect(moisture[0]).toBeGreaterThan(0.1);
  game.call(1000);
  game.run(300);
  becomes({ moisture, selected: '', carrying: false });

  game.turn(390, 844);
  becomes({ plants: [2, null, null], moisture, mistakes: 1 });
  // A bud stays on its stem.
  carry('bloom-0', 'basket');
  becomes({ mistakes: 2 });
  tap('mist', 'pot-0', 'butterfly', 'bloom-0');
  becomes({ growth: [1, 0, 0] });
  carry('bloom-0', 'basket');
  becomes({ harvested: [true, false, false] });
});

it('a can that was pouring stands upright on its stand in a pause', async () => {
  const { game, tap, hold } = await tryOut('g-jungle-nursery', LOW);
  const [can] = game.scene.touchables!.thing('g-jungle-nursery-mist')!.object.children;
  tap('plant-0', 'pot-0');
  hold('mist', 'pot-0');
  const leans: number[] = [];
  game.everyFrame = () => leans.push(can.rotation.z);
  game.run(300);
  expect(Math.min(...leans)).toBeLessThan(-0.5);
  leans.length = 0;
  game.lookAway(500);
  expect(Math.min(...leans)).toBeCloseTo(0);
});

it('who is sent to the things that lie or sit at the right place already, joins them', async () => {
  const ferry = await tryOut('g-jungle-ferry', LOW);
  ferry.tap('friend-0', 'seat-1', 'friend-1', 'friend-0');
  ferry.becomes({ seats: [1, 0, null], selected: -1 });
  ferry.carry('friend-2', 'friend-0');
  ferry.becomes({ seats: [1, 0, 2], mistakes: 0 });
  // Without anybody to join it, a friend goes back ashore.
  ferry.tap('friend-0');
  ferry.becomes({ seats: [1, null, 2] });
  ferry.game.close();

  const nursery = await tryOut('g-jungle-nursery', LOW);
  const { hand, game } = nursery;
  for (const pot of [0, 1]) {
    nursery.tap(`plant-${pot}`, `pot-${pot}`, `shade-${pot}`, 'mist', `pot-${pot}`, 'butterfly');
    nursery.tap(`bloom-${pot}`, `bloom-${pot}`);
    game.tap(pot === 0 ? hand.at('basket') : hand.sees('bloom-0'));
    game.run(2500);
  }
  nursery.becomes({ harvested: [true, true, false], mistakes: 0 });
});

it('what was let go beside every place is chosen, and a tap sends it on', async () => {
  const beside = { x: 40, y: 300 };
  const bridge = await tryOut('g-jungle-bridges', LOW);
  bridge.carry('plank-0', beside);
  bridge.becomes({ selected: 'plank-0', cue: 'gap-0', mistakes: 0 });
  bridge.tap('gap-0');
  bridge.becomes({ planks: [0, null, null], selected: '' });
  bridge.game.close();

  const ferry = await tryOut('g-jungle-ferry', LOW);
  ferry.carry('friend-1', beside);
  ferry.becomes({ selected: 1, cue: 'seat-0' });
  // The child may as well take something else.
  ferry.carry('friend-0', 'seat-2');
  ferry.becomes({ seats: [null, null, 0], selected: -1 });
  ferry.game.close();

  const picnic = await tryOut('g-jungle-picnic', LOW);
  picnic.tap('fruit-1');
  picnic.carry('divider', beside);
  picnic.tap('fruit-1');
  picnic.becomes({ cut: [false, true, false] });
  picnic.game.close();

  // A bud is not: the next tap on the basket would be a mistake.
  const nursery = await tryOut('g-jungle-nursery', LOW);
  nursery.carry('plant-0', 'pot-0');
  nursery.carry('bloom-0', beside);
  nursery.becomes({ selected: '', mistakes: 0 });
});

it('the finished orchids stay until the child grows new ones', async () => {
  const options = { width: 640, height: 400, kept: new Map<string, string>() };
  const first = await tryOut('g-jungle-nursery', options);
  first.hand.playOn();
  const { plants } = first.hand.state as unknown as { plants: number[] };
  first.game.close();

  const second = await tryOut('g-jungle-nursery', options);
  second.becomes({ round: 0, plants, done: true, savedCreation: true, completed: true, cue: 'again' });
  second.game.run(4000);
  second.tap('again');
  second.becomes({ round: 1 });
  // Another orchid than last time grows there, and nothing is left of the old one.
  second.tap(`plant-${(plants[0] + 1) % 3}`, 'pot-0');
  const { object } = second.game.scene.touchables!.thing('g-jungle-nursery-bloom-0')!;
  expect(object.children).toHaveLength(1);
  second.game.close();

  const third = await tryOut('g-jungle-nursery', options);
  third.becomes({ round: 0, done: false, plants: [null, null, null] });
});
