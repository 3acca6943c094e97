// Two games of the cotton-candy island, played by a child who tries things: the wrong tool, early moves, taps in place of
// carrying, a change of mind, a call and a turned tablet, to the first star.

import { it } from 'vitest';
import { turnTablet } from './helpPlayer';
import { openSkyGame } from './skyFixture';

it('cares for a friend with the right tool for each spot, and lets it change its bow', async () => {
  const { app, at, tap, carry, settles } = await openSkyGame('g-cotton-groom');
  await tap('friend');
  await carry('food', 'friend');
  await settles({ fed: false, mistakes: 0 });
  await carry('sponge', 'tangle-2');
  await settles({ tangles: [true, true, true], mistakes: 1 });
  // A tap finds the right tool by itself.
  await tap('sponge');
  await settles({ selected: 'sponge' });
  await tap('tangle-0');
  await settles({ tangles: [false, true, true], mistakes: 1 });
  await carry('sponge', 'stain-1');
  await settles({ stains: [true, false] });

  // A call takes the brush out of the hand.
  await app.hand.drag([await at('brush'), await at('tangle-2')], { steps: 4, lift: false });
  await settles({ dragging: { id: 'brush', moved: true } });
  await app.hide(true);
  await app.hand.up();
  await app.hide(false);
  await settles({ suspended: false, dragging: null, tangles: [false, true, true] });

  await turnTablet(app, 360, 640);
  await carry('brush', 'tangle-2');
  await settles({ tangles: [false, true, false] });
  await tap('tangle-1');
  await settles({ tangles: [false, false, false] });
  await tap('stain-0');
  await settles({ stains: [false, false] });

  await tap('bow-2');
  await settles({ bow: 2 });
  await carry('bow-0', 'friend');
  await settles({ bow: 0 });
  await tap('food');
  await settles({ selected: 'food' });
  await tap('friend');
  await settles({ fed: true });
  await tap('undo');
  await settles({ bow: -1, fed: true });
  await tap('heart');
  await settles({ cuddled: true, earned: 1, mistakes: 1 });
  await tap('replay');
  await settles({ round: 1, tangles: [true, true, true], stains: [true, true], bow: -1, fed: false });
});

it('drives two treats of the right sort over the switches to the station that waits', async () => {
  const { app, tap, carry, settles } = await openSkyGame('g-cotton-train');
  await tap('go');
  await tap('station-0');
  await carry('cargo-1', 'station-1');
  await settles({ cargo: [], arrived: false, mistakes: 0 });
  await carry('cargo-1', 'train');
  await settles({ cargo: [], mistakes: 1 });
  await tap('cargo-0');
  await settles({ selected: 'cargo-0' });
  await tap('train');
  await settles({ cargo: [0] });
  await carry('cargo-0', 'train');
  await settles({ cargo: [0, 0] });
  await tap('undo');
  await settles({ cargo: [0] });
  await turnTablet(app, 360, 640);
  await carry('cargo-0', 'train');
  await settles({ cargo: [0, 0] });

  await tap('switch-0');
  await settles({ switches: [1, 0], route: 1 });
  await tap('go');
  await settles({ arrived: false, mistakes: 1 });
  await tap('switch-0');
  await settles({ switches: [0, 0], route: 0 });
  await tap('go');
  await settles({ arrived: true });
  await tap('switch-1');
  await tap('station-2');
  await settles({ switches: [0, 0], unloaded: 0, mistakes: 2 });
  await tap('train');
  await settles({ unloaded: 1, earned: 0 });
  await carry('loaded-0', 'station-0');
  await settles({ unloaded: 2, earned: 1 });
  await tap('replay');
  await settles({ round: 1, destination: 1, cargo: [], arrived: false, unloaded: 0 });
});
