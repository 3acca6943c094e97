// The dragon games past what the help never does: each with the mistakes and interruptions that its own things invite.

import { expect, it } from 'vitest';
import { childsHand } from './childsHand';
import type { App } from './harness';
import { turnTablet } from './helpPlayer';

interface DragonPlay {
  round: number;
  phase: number;
  steps: number;
  used: number[];
  route: number;
  mistakes: number;
  selected: string;
  suspended: boolean;
  dragging: { name: string; moved: boolean; carrying: boolean } | null;
  guide: string[];
  petReactions: number;
}

let app: App;
const hand = childsHand<DragonPlay>();
const { expectState, tap, carry, says } = hand;
const open = async (kind: string, width = 640, height = 480) => {
  app = await hand.open(`g-dragon-${kind}`, { width, height });
};
const inHand = (name: string) => expectState({ dragging: { name, moved: true, carrying: true } });

it('warms the egg past a wrong stone, and a tablet turned with a stone in the hand', async () => {
  await open('egg');
  await carry('stone-1', 'socket-0');
  await expectState({ mistakes: 1, used: [] });
  await says(/matching/);
  await carry('stone-0', 'socket-0', { lift: false });
  await inHand('stone-0');
  await turnTablet(app, 360, 640);
  await app.hand.up();
  await expectState({ dragging: null, used: [], mistakes: 1 });

  // A tap chooses, another brings it.
  await tap('stone-0');
  await expectState({ selected: 'stone-0', guide: ['stone-0', 'socket-0'] });
  await tap('socket-0');
  await expectState({ selected: '', used: [0] });
  await says(/^$/);
  await carry('stone-2', 'socket-2');
  await expectState({ used: [0, 2] });
  await tap('undo');
  await expectState({ used: [0], mistakes: 1 });
});

it('bakes past the wrong stamp and a call with the right one in the hand', async () => {
  await open('bakery', 360, 640);
  for (const steps of [1, 2, 0]) {
    await tap('dough');
    await expectState({ steps });
  }
  await carry('stamp-1', 'dough');
  await expectState({ phase: 1, mistakes: 1 });
  await carry('stamp-0', 'dough', { lift: false });
  await inHand('stamp-0');
  await app.hide(true);
  await app.hand.up();
  await app.hide(false);
  await expectState({ suspended: false, dragging: null, phase: 1, mistakes: 1 });
  await carry('stamp-0', 'dough');
  await expectState({ phase: 2 });
  await tap('replay');
  await expectState({ round: 1, phase: 0, mistakes: 0 });
});

it('builds the glider with two hands at once, and forgets it when the child leaves', async () => {
  await open('wings', 640, 360);
  const [tail, mount] = [await hand.control('tail'), await hand.control('mount-tail')];
  await carry('wing-0', 'mount-wing-0', { lift: false });
  await app.hand.drag([tail, mount], { steps: 3, finger: 1 });
  await inHand('wing-0');
  await app.hand.up();
  await expectState({ dragging: null, used: [0], mistakes: 0 });
  await tap('teacher');
  await expectState({ petReactions: 1, mistakes: 0 });

  await carry('wing-1', 'mount-wing-1', { lift: false });
  await inHand('wing-1');
  await app.back();
  await app.hand.cancel();
  await app.open('g-dragon-wings');
  await expectState({ used: [], dragging: null, petReactions: 0 });
});

it('washes a dragon that is petted meanwhile, and takes no button for mud', async () => {
  await open('spa');
  await carry('brush', 'replay');
  await expectState({ dragging: null, used: [], mistakes: 0 });
  for (const [count, patch] of ['mud-2', 'mud-0'].entries()) {
    await carry('brush', patch);
    await expect.poll(async () => (await hand.state()).used.length).toBe(count + 1);
  }
  await carry('brush', 'mud-1');
  await expectState({ phase: 1, used: [], mistakes: 0 });
  await tap('dragon');
  await expectState({ petReactions: 1, phase: 1, mistakes: 0 });
  await carry('water', 'dragon');
  await expectState({ phase: 1, steps: 1 });
});

it('sets the gems past a wrong setting, and lets go of a chosen gem when a call comes', async () => {
  await open('forge', 360, 640);
  await carry('gem-2', 'socket-0');
  await expectState({ mistakes: 1, used: [] });
  await tap('gem-1');
  await expectState({ selected: 'gem-1' });
  await app.hide(true);
  await app.hide(false);
  await expectState({ suspended: false, selected: '' });
  for (const gem of [1, 2, 0]) await carry(`gem-${gem}`, `socket-${gem}`);
  await expectState({ phase: 1, used: [1, 2, 0], mistakes: 1 });
  await tap('bellows');
  await expectState({ steps: 1 });
});

it('does not sail with a list, and waits on its way until a call is over', async () => {
  await open('ferry', 640, 360);
  await carry('cargo-0', 'well-0');
  await carry('cargo-2', 'well-1');
  await expectState({ used: [0, 2], guide: ['undo'] });
  await tap('sail');
  await expectState({ phase: 0, mistakes: 1 });
  await tap('undo');
  await expectState({ used: [0] });
  await carry('cargo-1', 'well-1');
  await tap('sail');
  await expectState({ phase: 1, guide: [] });
  await app.hide(true);
  const { phase, steps, route } = await hand.state();
  await app.pass(900);
  await expectState({ phase, steps, route, suspended: true });
  await app.hide(false);
  await expectState({ phase: 3, route: 3, mistakes: 0 });
});
