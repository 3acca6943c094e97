// Two games of the cotton-candy island, played by a child who tries things: the wrong tool, early moves, taps in place of
// carrying, a change of mind, a call and a turned tablet, to the first star.

import { afterAll, afterEach, expect, it } from 'vitest';
import { type App, closeAll } from './harness';
import { openToPlay, turnTablet } from './helpPlayer';

let app: App;
let game: string;
afterEach(() => app.close());
afterAll(closeAll);

async function open(id: string): Promise<void> {
  game = id;
  app = await openToPlay(id, { width: 640, height: 480 });
}

const at = (piece: string) => app.control(`${game}-${piece}`);
const tap = async (piece: string) => app.hand.tap(await at(piece));
const carry = async (piece: string, to: string) =>
  app.hand.drag([await at(piece), await at(to)], { steps: 4 });
const becomes = (state: object) =>
  expect.poll(() => app.state<object>(), { timeout: 10_000 }).toMatchObject({ busy: false, ...state });

it('cares for a friend with the right tool for each spot, and lets it change its bow', async () => {
  await open('g-cotton-groom');
  await tap('friend');
  await carry('food', 'friend');
  await becomes({ fed: false, mistakes: 0 });
  await carry('sponge', 'tangle-0');
  await becomes({ tangles: [true, true, true], mistakes: 1 });
  // A tap finds the right tool by itself.
  await tap('sponge');
  await becomes({ selected: 'sponge' });
  await tap('tangle-0');
  await becomes({ tangles: [false, true, true], mistakes: 1 });
  await carry('sponge', 'stain-1');
  await becomes({ stains: [true, false] });

  // A call takes the brush out of the hand.
  await app.hand.drag([await at('brush'), await at('tangle-2')], { steps: 4, lift: false });
  await becomes({ dragging: { id: 'brush', moved: true } });
  await app.hide(true);
  await app.hand.up();
  await app.hide(false);
  await becomes({ suspended: false, dragging: null, tangles: [false, true, true] });

  await turnTablet(app, 360, 640);
  await carry('brush', 'tangle-2');
  await becomes({ tangles: [false, true, false] });
  await tap('tangle-1');
  await becomes({ tangles: [false, false, false] });
  await tap('stain-0');
  await becomes({ stains: [false, false] });

  await tap('bow-2');
  await becomes({ bow: 2 });
  await carry('bow-0', 'friend');
  await becomes({ bow: 0 });
  await tap('food');
  await becomes({ selected: 'food' });
  await tap('friend');
  await becomes({ fed: true });
  await tap('undo');
  await becomes({ bow: -1, fed: true });
  await tap('heart');
  await becomes({ cuddled: true, earned: 1, mistakes: 1 });
  await tap('replay');
  await becomes({ round: 1, tangles: [true, true, true], stains: [true, true], bow: -1, fed: false });
});

it('drives two treats of the right sort over the switches to the station that waits', async () => {
  await open('g-cotton-train');
  await tap('go');
  await tap('station-0');
  await carry('cargo-1', 'station-1');
  await becomes({ cargo: [], arrived: false, mistakes: 0 });
  await carry('cargo-1', 'train');
  await becomes({ cargo: [], mistakes: 1 });
  await tap('cargo-0');
  await becomes({ selected: 'cargo-0' });
  await tap('train');
  await becomes({ cargo: [0] });
  await carry('cargo-0', 'train');
  await becomes({ cargo: [0, 0] });
  await tap('undo');
  await becomes({ cargo: [0] });
  await turnTablet(app, 360, 640);
  await carry('cargo-0', 'train');
  await becomes({ cargo: [0, 0] });

  await tap('switch-0');
  await becomes({ switches: [1, 0], route: 1 });
  await tap('go');
  await becomes({ arrived: false, mistakes: 1 });
  await tap('switch-0');
  await becomes({ switches: [0, 0], route: 0 });
  await tap('go');
  await becomes({ arrived: true });
  await tap('switch-1');
  await tap('station-2');
  await becomes({ switches: [0, 0], unloaded: 0, mistakes: 2 });
  await tap('train');
  await becomes({ unloaded: 1, earned: 0 });
  await carry('loaded-0', 'station-0');
  await becomes({ unloaded: 2, earned: 1 });
  await tap('replay');
  await becomes({ round: 1, destination: 1, cargo: [], arrived: false, unloaded: 0 });
});
