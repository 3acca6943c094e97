import { describe, expect, it } from 'vitest';
import {
  bedReady,
  type GardenState,
  gardenHelpMove,
  harvestBed,
  movePestToLeaf,
  newGardenState,
  plantSeed,
  waterBed,
} from '../../src/activities/gardenImmersiveScene/rules';

/** Grows a flower to full bloom, of the kind with the bed's number. */
function grow(state: GardenState, index: number): void {
  plantSeed(state, index, index);
  waterBed(state, index);
  waterBed(state, index);
  movePestToLeaf(state, index);
  state.sunny = true;
}

function fullBouquet(): GardenState {
  const state = newGardenState();
  for (const index of [0, 1, 2]) {
    grow(state, index);
    harvestBed(state, index);
  }
  return state;
}

describe('refused steps change nothing', () => {
  const planted = () => {
    const state = newGardenState();
    plantSeed(state, 0, 1);
    return state;
  };
  const ripeAndFull = () => {
    const state = newGardenState();
    grow(state, 0);
    state.bouquet = [0, 1, 2];
    return state;
  };
  it.each<[string, () => GardenState, (state: GardenState) => unknown]>([
    ['planting into a fourth bed', newGardenState, state => plantSeed(state, 3, 0)],
    ['planting into bed -1', newGardenState, state => plantSeed(state, -1, 0)],
    ['planting a fourth kind', newGardenState, state => plantSeed(state, 0, 3)],
    ['planting half a kind', fullBouquet, state => plantSeed(state, 0, 1.5)],
    ['planting where something grows', planted, state => plantSeed(state, 0, 2)],
    ['watering an empty bed', newGardenState, state => waterBed(state, 0)],
    ['a third drink', ripeAndFull, state => waterBed(state, 0)],
    ['a caterpillar that is not there', planted, state => movePestToLeaf(state, 0)],
    ['picking what is not ripe', planted, state => harvestBed(state, 0)],
    ['picking into a full basket', ripeAndFull, state => harvestBed(state, 0)],
  ])('%s', (_, start, step) => {
    const state = start();
    const before = structuredClone(state);
    expect(step(state)).toBeFalsy();
    expect(state).toEqual(before);
  });
});

it('blooms only with two drinks, without a caterpillar, and in the sun', () => {
  const state = newGardenState();
  const bloom = () => bedReady(state.beds[1], state.sunny);
  plantSeed(state, 1, 2);
  waterBed(state, 1);
  waterBed(state, 1);
  state.sunny = true;
  expect(bloom()).toBe(false);
  movePestToLeaf(state, 1);
  expect(bloom()).toBe(true);
  state.sunny = false;
  expect(bloom()).toBe(false);
  state.sunny = true;
  expect(harvestBed(state, 1)).toBe(2);
  expect(state).toMatchObject({ beds: [null, null, null], bouquet: [2], harvested: 1, visitors: 1 });
});

it('brings one caterpillar a round, and never a second beside the first', () => {
  const state = fullBouquet();
  expect(state.visitors).toBe(1);
  const pests = () => state.beds.map(bed => bed?.pest ?? null);
  plantSeed(state, 0, 0);
  waterBed(state, 0);
  plantSeed(state, 1, 0);
  waterBed(state, 1);
  expect(pests()).toEqual([true, false, null]);

  // The next round begins while the caterpillar is still there.
  state.bouquet = [0, 0, 0];
  state.beds[1] = null;
  plantSeed(state, 1, 1);
  waterBed(state, 1);
  expect(pests()).toEqual([true, false, null]);
  movePestToLeaf(state, 0);
  plantSeed(state, 2, 1);
  waterBed(state, 2);
  expect(pests()).toEqual([false, false, true]);

  state.visitors = 3;
  movePestToLeaf(state, 2);
  expect(state).toMatchObject({ visitors: 3, beds: [{}, {}, { pest: false }] });
});

it('begins the next bouquet with the next seed, and keeps what still grows', () => {
  const state = fullBouquet();
  state.rewarded = true;
  grow(state, 2);
  expect(state).toMatchObject({ bouquet: [], round: 1, harvested: 3, rewarded: true });
  state.bouquet = [0, 1, 2];
  plantSeed(state, 0, 1);
  expect(state).toMatchObject({ bouquet: [], round: 2, sunny: false, visitorCame: false });
  expect(state.beds[2]).toEqual({ kind: 2, water: 2, pest: false });
  expect(bedReady(state.beds[2], state.sunny)).toBe(false);
});

it('helps from wherever the child is, to one bouquet after the other', () => {
  const state = newGardenState();
  const follow = () => {
    const { from, to } = gardenHelpMove(state)!;
    const index = (name: unknown) => Number(String(name).at(-1));
    if (from === 'garden-cloud') state.sunny = true;
    else if (from === 'garden-can') waterBed(state, index(to));
    else if (to === 'garden-leaf') movePestToLeaf(state, index(from));
    else if (to === 'garden-basket') harvestBed(state, index(from));
    else plantSeed(state, index(to), index(from));
  };
  for (let moves = 0; moves < 60 && state.harvested < 9; moves++) follow();
  expect(state).toMatchObject({ harvested: 9, round: 2 });

  const ripe = newGardenState();
  grow(ripe, 0);
  expect(gardenHelpMove(ripe)).toEqual({ from: 'garden-bed-0', to: 'garden-basket' });
  expect(gardenHelpMove(ripe, 0)).toEqual({ from: 'garden-basket' });
  ripe.bouquet = [0, 0, 0];
  expect(gardenHelpMove(ripe, 0)).toEqual({ from: 'garden-seed-1', to: 'garden-bed-1' });
});
