// Tests the rules of the cloud city's games: which moves are right, wrong or only too early.

import { describe, expect, it } from 'vitest';
import { postRules } from '../../../src/islands/packs/sky/games/BalloonPost/rules';
import { sculptureRules } from '../../../src/islands/packs/sky/games/CloudSculptures/rules';
import { kiteRules } from '../../../src/islands/packs/sky/games/KiteMeadow/rules';
import { bridgeLayout } from '../../../src/islands/packs/sky/games/RainbowBridges/place';
import { bridgesRules } from '../../../src/islands/packs/sky/games/RainbowBridges/rules';
import { weatherRules } from '../../../src/islands/packs/sky/games/WeatherKitchen/rules';
import { orchestraRules } from '../../../src/islands/packs/sky/games/WindOrchestra/rules';
import { play } from '../playRounds';

describe('balloon post', () => {
  const load = (number: number) => ({ bring: 'parcel', number, to: 'balloon' }) as const;
  const [PUMP, FLY] = [{ to: 'pump' }, { to: 'balloon' }] as const;

  it('minds the wrong parcel and pumping for nothing, and flies only when it is full', () => {
    const { state, answers } = play(postRules, [
      ...[PUMP, FLY, load(2), load(0), PUMP, PUMP, FLY, { to: 'house', at: 0 } as const],
      ...[PUMP, PUMP, { bring: 'balloon', to: 'house', at: 2 } as const, PUMP, load(1)],
    ]);
    expect(answers).toBe('✗·✗✓✓✓··✓·✓··');
    expect(state).toMatchObject({ destination: 0, parcel: 0, air: 3, flying: true, mistakes: 2 });
    expect(postRules.undo(state)).toBe(state);
    expect(postRules.begin(state)).toMatchObject({ destination: 1, parcel: -1, air: 0, flying: false });
  });

  it('unloads parcel and air at once', () => {
    expect(postRules.undo(play(postRules, [load(0), PUMP]).state)).toMatchObject({ parcel: -1, air: 0 });
  });
});

describe('cloud sculptures', () => {
  const puff = (number: number, at: number) => ({ bring: 'puff', number, to: 'slot', at }) as const;

  it('mind a puff of another size and a ring that is full, and refuse what comes too early', () => {
    const { state, answers } = play(sculptureRules, [
      ...[puff(0, 1), puff(0, 0), puff(0, 0), { to: 'slot', at: 1 } as const, { to: 'bow' } as const],
      ...[puff(2, 1), puff(1, 2), { to: 'sculpture' } as const],
      ...[{ bring: 'bow', to: 'sculpture' } as const, { to: 'sculpture' } as const],
    ]);
    expect(answers).toBe('✗✓✗✗·✓✓·✓✓');
    expect(state).toMatchObject({ sizes: [0, 2, 1], decorated: true, displayed: true, mistakes: 3 });
    expect(sculptureRules.begin(state)).toMatchObject({ sizes: [1, 0, 2], decorated: false });
  });

  it('are unshaped at once', () => {
    const { state } = play(sculptureRules, [puff(2, 1), puff(0, 0)]);
    expect(sculptureRules.undo(state).filled).toEqual([false, false, false]);
  });
});

describe('kite meadow', () => {
  it('refuses what comes too early, and no move is wrong', () => {
    const { state, answers } = play(kiteRules, [
      { to: 'kite' },
      { to: 'ring' },
      { bring: 'tail', to: 'spool' },
      { bring: 'tail', to: 'kite' },
      { to: 'spool' },
      { to: 'kite' },
      { to: 'spool' },
      { to: 'spool' },
      { bring: 'tail', to: 'kite' },
      { bring: 'tail', to: 'kite' },
      { bring: 'kite', to: 'ring' },
      { to: 'kite' },
      { bring: 'kite', to: 'ring' },
    ]);
    expect(answers).toBe('···✓✓·✓·✓··✓✓');
    expect(state).toMatchObject({ tail: 2, lift: 2, ring: 1, flying: true, mistakes: 0 });
  });

  it('lands with its bows, and counts on in the next flight', () => {
    const ready = play(kiteRules, [
      { bring: 'tail', to: 'kite' },
      { bring: 'tail', to: 'kite' },
    ]);
    const flight = [
      { to: 'spool' },
      { to: 'spool' },
      { to: 'kite' },
      { to: 'ring' },
      { to: 'ring' },
    ] as const;
    const landed = kiteRules.undo(play(kiteRules, flight, ready.state).state);
    expect(landed).toMatchObject({ tail: 2, lift: 0, ring: 2, flying: false });
    const second = play(kiteRules, [...flight, { to: 'ring' }], landed).state;
    expect(kiteRules.finished(second)).toBe(true);
    expect(kiteRules.next(second)).toEqual({ bring: 'kite', to: 'ring' });
  });
});

describe('rainbow bridges', () => {
  const lay = (number: number, at: number) => ({ bring: 'bridge', number, to: 'gap', at }) as const;
  const GO = { to: 'arrow' } as const;

  it('mind a bridge of another length, and lead only as far as they reach', () => {
    const { state, answers } = play(bridgesRules, [
      ...[GO, lay(1, 0), lay(0, 0), lay(2, 0), { to: 'gap', at: 1 } as const, lay(1, 2)],
      ...[{ to: 'friend' } as const, GO, lay(2, 1), GO, GO, GO],
    ]);
    expect(answers).toBe('·✗✓✗✗✓✓·✓✓✓·');
    expect(state).toMatchObject({ gaps: [0, 2, 1], crossed: 3, mistakes: 3 });
    expect(bridgesRules.begin(state)).toMatchObject({ gaps: [2, 0, 1], crossed: 0 });
  });

  it('are taken away at once, and the friend comes back', () => {
    const { state } = play(bridgesRules, [lay(0, 0), GO, lay(1, 2)]);
    expect(bridgesRules.undo(state)).toMatchObject({ built: [false, false, false], crossed: 0 });
  });

  it('set the islets as far apart as the bridges between them', () => {
    const { centres, joins } = bridgeLayout([0, 2, 1]);
    expect(centres).toEqual([-3.765, -1.645, 1.255, 3.765].map(x => expect.closeTo(x)));
    expect(joins).toEqual([-2.705, -0.195, 2.51].map(x => expect.closeTo(x)));
  });
});

describe('weather kitchen', () => {
  const pour = (number: number) => ({ bring: 'ingredient', number, to: 'bowl' }) as const;
  const [MIX, SEND] = [{ to: 'wheel' }, { to: 'house' }] as const;

  it('minds a weather that is not in the pictures, and mixes only what is', () => {
    const { state, answers } = play(weatherRules, [
      ...[MIX, SEND, pour(2), pour(0), pour(0), { bring: 'ingredient', number: 1, to: 'house' } as const],
      ...[MIX, pour(1), pour(1), SEND, MIX, MIX, pour(0)],
      ...[{ bring: 'weather', to: 'bowl' } as const, { bring: 'weather', to: 'house' } as const, SEND],
    ]);
    expect(answers).toBe('··✗✓✗··✓··✓···✓·');
    expect(state).toMatchObject({ ingredients: [0, 1], mixed: true, delivered: true, mistakes: 2 });
    expect(weatherRules.begin(state)).toMatchObject({ recipe: [1, 2], ingredients: [], mixed: false });
  });

  it('takes the last weather out of the bowl again, also when it was mixed', () => {
    const { state } = play(weatherRules, [pour(0), pour(1), MIX]);
    expect(weatherRules.undo(state)).toMatchObject({ ingredients: [0], mixed: false });
  });
});

describe('wind orchestra', () => {
  const turn = (at: number) => ({ to: 'pipe', at }) as const;
  const open = (at: number) => ({ to: 'valve', at }) as const;
  const BLOW = { to: 'breeze' } as const;

  it('plays only when every pipe is joined and every valve open, and can be changed afterwards', () => {
    const { state, answers } = play(orchestraRules, [
      ...[BLOW, turn(0), turn(1), turn(1), turn(2), turn(2), turn(2), BLOW],
      ...[open(0), open(1), open(2), open(2), BLOW, open(2), BLOW, BLOW],
    ]);
    expect(answers).toBe('·✓✓✓✓✓✓·✓✓✓✓·✓✓·');
    expect(state).toMatchObject({ turns: [1, 2, 3], valves: [true, true, true], played: true, mistakes: 0 });
    const changed = play(orchestraRules, [...[0, 0, 0, 0].map(turn), open(1)], state).state;
    expect(changed).toMatchObject({ turns: [1, 2, 3], valves: [true, false, true], played: false });
    expect(orchestraRules.undo(changed).turns).toEqual([0, 0, 0]);
  });
});
