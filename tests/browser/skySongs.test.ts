// The kite meadow and the wind orchestra past what the help never does.

import { it } from 'vitest';
import { turnTablet } from './helpPlayer';
import { openSkyGame } from './skyFixture';

it('flies the kite past early moves, a quick spool, a turned tablet and a landing', async () => {
  const { app, tap, carry, turn, settles } = await openSkyGame('g-cloud-kites');
  await tap('kite');
  await tap('ring');
  await carry('tail', 'spool');
  await settles({ tail: 0, lift: 0, flying: false, mistakes: 0 });

  // A tap chooses, another brings it.
  await tap('tail');
  await tap('kite');
  await settles({ tail: 1 });
  // The kite goes to its new place meanwhile.
  await turn('spool');
  await settles({ lift: 1 });
  await turnTablet(app, 360, 640);
  await carry('tail', 'kite');
  await tap('spool');
  await settles({ tail: 2, lift: 2, flying: false });

  await tap('kite');
  await settles({ flying: true, ring: 0 });
  await carry('kite', 'ring');
  await settles({ ring: 1 });
  await tap('undo');
  await settles({ flying: false, lift: 0, tail: 2, ring: 1, mistakes: 0 });
});

it('plays the organ past early blowing, a reset, a turned tablet and a valve that closes again', async () => {
  const { app, tap, turn, settles } = await openSkyGame('g-cloud-orchestra');
  await tap('bell-2');
  await tap('blow');
  await tap('pipe-1');
  await settles({ turns: [0, 1, 0], played: false });
  await tap('undo');
  await settles({ turns: [0, 0, 0] });
  await turnTablet(app, 360, 640);

  for (const pipe of [0, 1, 1, 2, 2, 2]) await tap(`pipe-${pipe}`);
  // A whole turn opens it, and does not close it again.
  await turn('valve-0');
  for (const valve of [1, 2, 2]) await tap(`valve-${valve}`);
  await tap('blow');
  await settles({ turns: [1, 2, 3], valves: [true, true, false], played: false, mistakes: 0 });
  await tap('valve-2');
  await tap('blow');
  await settles({ played: true, earned: 1 });
  await tap('valve-2');
  await settles({ played: false, earned: 1 });
});
