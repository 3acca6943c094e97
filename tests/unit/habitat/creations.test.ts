import { describe, expect, it, vi } from 'vitest';
import { forgetArrangement } from '../../../src/islands/packs/wildlife/creations';
import {
  restoreOrchids,
  saveOrchids,
} from '../../../src/islands/packs/wildlife/jungle/OrchidNursery/creation';
import { newOrchidState } from '../../../src/islands/packs/wildlife/jungle/OrchidNursery/rules';
import { restoreChoir, saveChoir } from '../../../src/islands/packs/wildlife/jungle/ParrotChoir/creation';
import { newChoirState } from '../../../src/islands/packs/wildlife/jungle/ParrotChoir/rules';
import { deviceStorage } from '../deviceStorage';

const ORCHIDS = 'quillmere-jungle-orchids-v1';
const CHOIR = 'quillmere-jungle-choir-v1';

describe('the gardens and choirs that are kept', () => {
  const records = deviceStorage();

  it('come back finished, and are forgotten when asked', () => {
    const garden = { ...newOrchidState(2), plants: [2, 0, 1], done: true };
    expect(saveOrchids(garden)).toBe(true);
    expect(records.get(ORCHIDS)).toBe('{"version":1,"round":2,"order":[2,0,1]}');
    const restored = restoreOrchids();
    expect(restored).toMatchObject({
      round: 2,
      plants: [2, 0, 1],
      done: true,
      harvested: [true, true, true],
    });

    const choir = { ...newChoirState(1), lesson: 2, phase: 'free' as const, perches: [3, 1, 0, 2] };
    expect(saveChoir({ ...choir, phase: 'perform' })).toBe(true);
    expect(restoreChoir()).toEqual(choir);
    forgetArrangement('choir');
    expect([restoreChoir(), restoreOrchids()]).toEqual([null, restored]);
  });

  it('are kept only when they are finished and whole', () => {
    const free = { ...newChoirState(), phase: 'free' as const };
    expect(saveOrchids({ ...newOrchidState(), plants: [0, 1, 2] })).toBe(false);
    expect(saveChoir({ ...newChoirState(), phase: 'arrange', perches: [0, 1, 2, 3] })).toBe(false);
    expect(saveChoir({ ...free, perches: [0, 1, 2, null] })).toBe(false);
    expect(saveChoir({ ...free, round: 1_000_001, perches: [0, 1, 2, 3] })).toBe(false);
    expect(records.size).toBe(0);
    vi.stubGlobal('localStorage', undefined);
    expect(saveChoir({ ...free, perches: [0, 1, 2, 3] })).toBe(false);
    expect(restoreChoir()?.perches).toEqual([0, 1, 2, 3]);
    for (const kind of ['choir', 'nursery'] as const) expect(() => forgetArrangement(kind)).not.toThrow();
  });

  it.each([
    ['{"version":1,"round":1000000,"order":[1,0,2],"name":"Mia"}', true],
    ['{"version":1,"round":1000001,"order":[1,0,2]}', false],
    ['{"version":1,"round":-1,"order":[1,0,2]}', false],
    ['{"version":1,"round":2.5,"order":[1,0,2]}', false],
    ['{"version":"1","round":0,"order":[1,0,2]}', false],
    ['{"version":1,"round":0,"order":[1,1,2]}', false],
    ['{"version":1,"round":0,"order":[1,0,3]}', false],
    ['{"version":1,"round":0,"order":[1,0,-1]}', false],
    ['{"version":1,"round":0,"order":[1,0,2,3]}', false],
    ['{"version":1,"round":0,"order":[1,0.5,2]}', false],
    ['{"version":1,"round":0,"order":"102"}', false],
    ['null', false],
    ['{', false],
    ['', false],
  ])('read %s: %s', (text, accepted) => {
    records.set(ORCHIDS, text);
    expect(restoreOrchids() !== null).toBe(accepted);
    expect(records.get(ORCHIDS)).toBe(text);
  });

  it('are not even read when the text is far too long', () => {
    const text = '{"version":1,"round":0,"order":[0,1,2,3]}';
    records.set(CHOIR, text.padEnd(1024));
    expect(restoreChoir()).not.toBeNull();
    records.set(CHOIR, text.padEnd(1025));
    expect(restoreChoir()).toBeNull();
  });
});
