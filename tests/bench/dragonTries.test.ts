// Plays the dragon games as the help never does, with the mistakes and interruptions that each of them invites.

import { expect, it } from 'vitest';
import type { DragonGameKind } from '../../src/islands/packs/fantasy/dragonGames';
import { awaitMove, playWhile } from './helpPlayer';
import { tryOut } from './tryingChild';

const open = async (kind: DragonGameKind, width = 640, height = 480) => {
  const child = await tryOut(`g-dragon-${kind}`, { width, height });
  const { game, hold, becomes } = child;
  return {
    ...child,
    hold(name: string, to: string) {
      hold(name, to);
      becomes({ dragging: { name, moved: true, carrying: true } });
    },
    release() {
      game.lift(1);
      game.run(2500);
    },
  };
};

it('the egg is warmed past a wrong stone, and a tablet turned with a stone in the hand', async () => {
  const { hand, game, tap, carry, hold, release, becomes } = await open('egg');
  carry('stone-1', 'socket-0');
  becomes({ mistakes: 1, used: [] });
  expect(hand.says).toMatch(/matching/);
  hold('stone-0', 'socket-0');
  game.turn(360, 640);
  release();
  becomes({ dragging: null, used: [], mistakes: 1 });

  // One tap chooses the stone, another brings it.
  tap('stone-0');
  becomes({ selected: 'stone-0', guide: ['stone-0', 'socket-0'] });
  tap('socket-0');
  becomes({ selected: '', used: [0] });
  expect(hand.says).toBe('');
  carry('stone-2', 'socket-2');
  becomes({ used: [0, 2] });
  tap('undo');
  becomes({ used: [0], mistakes: 1 });
});

it('biscuits are baked past the wrong stamp and a call with the right one in the hand', async () => {
  const { game, tap, carry, hold, becomes } = await open('bakery', 360, 640);
  for (const steps of [1, 2, 0]) {
    tap('dough');
    becomes({ steps });
  }
  carry('stamp-1', 'dough');
  becomes({ phase: 1, mistakes: 1 });
  hold('stamp-0', 'dough');
  game.call(1000);
  game.run(2500);
  becomes({ suspended: false, dragging: null, phase: 1, mistakes: 1 });
  carry('stamp-0', 'dough');
  becomes({ phase: 2 });
  tap('replay');
  becomes({ round: 1, phase: 0, mistakes: 0 });
});

it('the glider is built with two hands at once, and forgotten when the child leaves', async () => {
  const { hand, game, tap, hold, release, becomes } = await open('wings', 640, 360);
  const [tail, mount] = [hand.at('tail'), hand.at('mount-tail')];
  hold('wing-0', 'mount-wing-0');
  game.press(2, tail);
  game.run(100);
  game.move(2, mount);
  game.run(100);
  game.lift(2);
  becomes({ dragging: { name: 'wing-0' } });
  release();
  becomes({ dragging: null, used: [0], mistakes: 0 });
  tap('teacher');
  becomes({ petReactions: 1, mistakes: 0 });

  hold('wing-1', 'mount-wing-1');
  game.close();
  const later = await open('wings', 640, 360);
  later.becomes({ used: [], dragging: null, petReactions: 0 });
});

it('a dragon that is petted meanwhile is washed, and no button is taken for mud', async () => {
  const { hand, tap, carry, becomes } = await open('spa');
  carry('brush', 'replay');
  becomes({ dragging: null, used: [], mistakes: 0 });
  for (const [count, patch] of ['mud-2', 'mud-0'].entries()) {
    carry('brush', patch);
    expect((hand.state as unknown as { used: number[] }).used).toHaveLength(count + 1);
  }
  carry('brush', 'mud-1');
  becomes({ phase: 1, used: [], mistakes: 0 });
  tap('dragon');
  becomes({ petReactions: 1, phase: 1, mistakes: 0 });
  carry('water', 'dragon');
  becomes({ phase: 1, steps: 1 });
});

it('a brush on its way still cleans, though a call comes and the tablet is turned', async () => {
  const { hand, game, tap, becomes } = await open('spa');
  tap('brush');
  game.tap(hand.at('mud-0'));
  game.hide();
  game.turn(360, 640);
  game.show();
  becomes({ used: [0], mistakes: 0 });
});

it('gems are set past a wrong setting, and a chosen gem is let go when a call comes', async () => {
  const { game, tap, carry, becomes } = await open('forge', 360, 640);
  carry('gem-2', 'socket-0');
  becomes({ mistakes: 1, used: [] });
  tap('gem-1');
  becomes({ selected: 'gem-1' });
  game.call(1000);
  becomes({ suspended: false, selected: '' });
  for (const gem of [1, 2, 0]) carry(`gem-${gem}`, `socket-${gem}`);
  becomes({ phase: 1, used: [1, 2, 0], mistakes: 1 });
  tap('bellows');
  becomes({ steps: 1 });
});

it('the ferry does not sail with a list, and waits on its way until a call is over', async () => {
  const { hand, game, tap, carry, becomes, awaits } = await open('ferry', 640, 360);
  carry('cargo-0', 'well-0');
  carry('cargo-2', 'well-1');
  becomes({ used: [0, 2], guide: ['undo'] });
  tap('sail');
  becomes({ phase: 0, mistakes: 1 });
  tap('undo');
  becomes({ used: [0] });
  carry('cargo-1', 'well-1');
  tap('sail');
  becomes({ phase: 1, steps: 0, guide: ['boat'] });
  game.tap(hand.at('boat'));
  game.run(300);
  becomes({ phase: 1, guide: [] });
  game.hide();
  const { phase, steps, route } = hand.state as unknown as Record<string, number>;
  game.run(900);
  becomes({ phase, steps, route, suspended: true });
  game.show();
  awaits({ phase: 3, route: 3, mistakes: 0 });
});

it.each<[DragonGameKind, moves: number, thing: string, place: string, state: object]>([
  // The captain of the landed boat.
  ['ferry', 4, 'cargo-0', 'dock', { turned: [0] }],
  // The gates that the glider has flown through.
  ['wings', 7, 'glider', 'landing', { done: true }],
  // The fire below the bread.
  ['bakery', 8, 'dough', 'plate', { done: true }],
])(
  '%s after %i moves: two taps bring the %s to the %s, past what stands before them',
  async (kind, moves, thing, place, state) => {
    for (const beside of [-13, 13]) {
      const { hand, game, becomes } = await open(kind, 690, 745);
      playWhile(game, made => made < moves);
      awaitMove(game);
      for (const name of [thing, place]) {
        const at = hand.at(name);
        game.tap({ x: at.x, y: at.y + beside });
        game.run(2500);
      }
      becomes(state);
      game.close();
    }
  },
);
