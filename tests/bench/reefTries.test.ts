// Plays the reef games as the help never does: with wrong notes and pearls, a call, a turned tablet and a second visit.

import { expect, it } from 'vitest';
import { awaitMove, perform } from './helpPlayer';
import { tryOut } from './tryingChild';

const SCREEN = { width: 844, height: 390 };

it('the octopus teaches its tunes past a call, a wrong note and a turned tablet, and forgets them on "again"', async () => {
  const { hand, game, tap, becomes, awaits } = await tryOut('g-underwater-orchestra', SCREEN);
  const listen = () => {
    game.tap(hand.at('listen'));
    awaits({ mode: 'repeat' });
  };
  const play = (notes: readonly number[]) => {
    for (const note of notes) tap(`instrument-${note}`);
  };
  // The first tune begins by itself.
  awaits({ mode: 'listen' });
  game.call(1000);
  becomes({ mode: 'ready', cue: 'listen', audio: { pending: 0 } });

  listen();
  play([3, 0]);
  becomes({ step: 1, mistakes: 1, cue: 'instrument-1' });
  game.turn(390, 844);
  becomes({ mode: 'repeat', step: 1, cue: 'instrument-1' });
  play([1, 0]);
  awaits({ mode: 'ready', lesson: 1, ensemble: 1, cue: 'listen' });
  tap('player-0');

  for (const ensemble of [2, 3]) {
    listen();
    play((hand.state as unknown as { tune: number[] }).tune);
    awaits({ mode: ensemble === 3 ? 'free' : 'ready', ensemble });
  }
  becomes({ cue: 'again' });
  game.run(4000);
  expect(game.hasSticker).toBe(true);
  game.tap(hand.at('listen'));
  game.run(300);
  expect((hand.state as unknown as { audio: { pending: number } }).audio.pending).toBeGreaterThan(0);
  game.tap(hand.at('again'));
  becomes({ round: 1, mode: 'ready', ensemble: 0, audio: { pending: 0 } });
  awaits({ mode: 'listen' });
});

it('a necklace is threaded past wrong pearls, a call and a turned tablet, and kept in the gallery', async () => {
  const kept = new Map<string, string>();
  const { game, tap, carry, hold, becomes, awaits } = await tryOut('g-underwater-pearls', {
    ...SCREEN,
    kept,
  });
  tap('pattern-2', 'clam-1', 'clam-2');
  becomes({ phase: 'thread', pattern: 2, cue: 'pearl-1-0' });

  carry('pearl-1-0', 'clam-0');
  becomes({ beads: [], mistakes: 0, selected: '' });
  carry('pearl-2-1', 'slot-0');
  becomes({ beads: [], mistakes: 1 });
  tap('pearl-1-0');
  becomes({ selected: 'pearl-1-0', cue: 'slot-0' });
  tap('slot-0');
  becomes({ beads: [{ color: 1, shape: 0 }] });

  hold('pearl-2-1', 'slot-1');
  game.call(1000);
  game.run(2500);
  becomes({ selected: '', cue: 'pearl-2-1' });
  carry('pearl-2-1', 'slot-1');
  game.turn(390, 844);
  carry('pearl-1-0', 'slot-2');
  carry('pearl-2-1', 'slot-3');
  becomes({ phase: 'present' });

  tap('wearable', 'undo');
  becomes({ phase: 'thread', selected: '', cue: 'pearl-2-1' });
  carry('pearl-2-1', 'slot-3');
  tap('wearable', 'friend');
  awaits({ phase: 'done' });
  game.run(4000);
  expect(game.hasSticker).toBe(true);
  tap('again');
  becomes({ round: 1, phase: 'choose', beads: [], cue: 'pattern-1' });
  game.close();

  const later = await tryOut('g-underwater-pearls', { ...SCREEN, kept });
  later.tap('gallery');
  later.becomes({ designs: [{ pattern: 2, friend: 0 }], phase: 'done', pattern: 2, cue: 'again' });
});

it('a necklace that is being given is seen all the way, although the tablet is turned', async () => {
  const { hand, game } = await tryOut('g-underwater-pearls', { width: 390, height: 844 });
  const state = () => hand.state as unknown as { phase: string; necklace: { visible: boolean } };
  while (state().phase !== 'swim') perform(game, awaitMove(game));
  game.turn(844, 390);
  for (; state().phase === 'swim'; game.run(100)) expect(state().necklace.visible).toBe(true);
});
