// How flowers grow: planted, watered twice, freed of a caterpillar, warmed by the sun, and picked for a bouquet of
// three. Each step changes the one record in place and tells whether it applied; a refused step changes nothing.

import type { HelpMove } from '../../core/gameHelp';
import type { Answer } from '../hand/answer';
import type { FlowerKind } from '../kits/flowers';

export type { FlowerKind };

export interface GardenBed {
  kind: FlowerKind;
  /** Drinks received, up to `DRINKS`. */
  water: number;
  /** A caterpillar sits on the plant. */
  pest: boolean;
}

export interface GardenState {
  /** Always three; an empty bed is null. */
  beds: (GardenBed | null)[];
  /** The cloud has been moved away in this round. */
  sunny: boolean;
  /** The flowers in the basket, in the order they were picked. */
  bouquet: FlowerKind[];
  /** Flowers picked since the app started. */
  harvested: number;
  /** Bouquets begun after the first one. */
  round: number;
  /** Caterpillars that can be seen on the big leaf. */
  visitors: number;
  /** The sticker has been won since the app started. */
  rewarded: boolean;
  /** This round's one caterpillar has already come. */
  visitorCame: boolean;
}

/** What the child can touch. A flower in bloom goes by its bed. */
export type GardenThing =
  | readonly [kind: 'seed', flower: FlowerKind]
  | readonly [kind: 'bed' | 'pest', bed: number]
  | readonly [kind: 'can' | 'basket' | 'cloud' | 'leaf' | 'bee'];

export const DRINKS = 2;
const BOUQUET_SIZE = 3;
export const MOST_VISITORS = 3;
const LAST_STAGE = 3;

export function newGardenState(): GardenState {
  return {
    beds: [null, null, null],
    sunny: false,
    bouquet: [],
    harvested: 0,
    round: 0,
    visitors: 0,
    rewarded: false,
    visitorCame: false,
  };
}

/** The one garden. It outlives the scene: whoever comes back finds it as it was left, until the app reloads. */
export const gardenState = newGardenState();

export function bedReady(bed: GardenBed | null | undefined, sunny: boolean): boolean {
  return Boolean(bed && bed.water >= DRINKS && !bed.pest && sunny);
}

/** What comes next for a bed, on its way to the basket. */
export function nextHint(
  bed: GardenBed | null | undefined,
  sunny: boolean,
): 'seed' | 'pest' | 'water' | 'sun' | 'harvest' {
  if (!bed) return 'seed';
  if (bed.pest) return 'pest';
  if (bed.water < DRINKS) return 'water';
  return sunny ? 'harvest' : 'sun';
}

export const bouquetFull = ({ bouquet }: GardenState) => bouquet.length >= BOUQUET_SIZE;

/** Planting while the bouquet is full begins the next one; what still grows in the other beds stays. */
export function plantSeed(state: GardenState, index: number, kind: number): boolean {
  if (state.beds[index] !== null || !isFlowerKind(kind)) return false;
  if (bouquetFull(state)) {
    state.bouquet = [];
    state.round++;
    state.sunny = false;
    state.visitorCame = false;
  }
  state.beds[index] = { kind, water: 0, pest: false };
  return true;
}

/** A plant's first drink brings the round's caterpillar, unless one sits in the garden already. */
export function waterBed(state: GardenState, index: number): boolean {
  const bed = state.beds[index];
  if (!bed || bed.water >= DRINKS) return false;
  if (bed.water === 0 && !state.visitorCame && !state.beds.some(other => other?.pest)) {
    bed.pest = state.visitorCame = true;
  }
  bed.water++;
  return true;
}

export function movePestToLeaf(state: GardenState, index: number): boolean {
  const bed = state.beds[index];
  if (!bed?.pest) return false;
  bed.pest = false;
  state.visitors = Math.min(MOST_VISITORS, state.visitors + 1);
  return true;
}

/** The picked kind, or null when there is nothing to pick or no room for it. */
export function harvestBed(state: GardenState, index: number): FlowerKind | null {
  const bed = state.beds[index];
  if (!bed || !bedReady(bed, state.sunny) || bouquetFull(state)) return null;
  state.bouquet.push(bed.kind);
  state.beds[index] = null;
  state.harvested++;
  return bed.kind;
}

/** What comes of bringing a thing to a place. */
export function gardenAnswer(state: GardenState, thing: GardenThing, place: GardenThing): Answer {
  const { beds, sunny } = state;
  if (place[0] === 'bed') {
    const bed = beds[place[1]];
    if (thing[0] === 'seed') return bed ? 'early' : 'right';
    if (thing[0] === 'can') return bed && bed.water < DRINKS ? 'right' : 'early';
  }
  if (place[0] === 'leaf' && thing[0] === 'pest') return 'right';
  if (place[0] !== 'basket' || thing[0] !== 'bed' || !bedReady(beds[thing[1]], sunny)) return;
  return bouquetFull(state) ? 'early' : 'right';
}

/** What the help shows next; `picked` is the bed whose ripe flower the child has chosen, or -1. */
export function gardenHelpMove(state: GardenState, picked = -1): HelpMove | null {
  const { beds, sunny } = state;
  const first = (wanted: (bed: GardenBed | null) => boolean) => {
    const index = beds.findIndex(wanted);
    return index < 0 ? null : index;
  };

  const pest = first(bed => Boolean(bed?.pest));
  if (pest !== null) return { from: `garden-pest-${pest}`, to: 'garden-leaf' };
  if (!bouquetFull(state)) {
    if (bedReady(beds[picked], sunny)) return { from: 'garden-basket' };
    const ready = first(bed => bedReady(bed, sunny));
    if (ready !== null) return { from: `garden-bed-${ready}`, to: 'garden-basket' };
  }
  const thirsty = first(bed => bed !== null && bed.water < DRINKS);
  if (thirsty !== null) return { from: 'garden-can', to: `garden-bed-${thirsty}` };
  if (!sunny && beds.some(Boolean)) return { from: 'garden-cloud' };
  const empty = first(bed => bed === null);
  return empty === null ? null : { from: `garden-seed-${empty}`, to: `garden-bed-${empty}` };
}

// For outside tools: the game needs neither of these

/** Growth stages run from 0 to 3. */
export const growPlant = (stage: number) => Math.min(LAST_STAGE, stage + 1);

export const gardenBloomed = (stages: readonly number[]) =>
  stages.length === BOUQUET_SIZE && stages.every(stage => stage === LAST_STAGE);

function isFlowerKind(kind: number): kind is FlowerKind {
  return kind === 0 || kind === 1 || kind === 2;
}
