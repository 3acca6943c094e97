// The rules of the bath: each patch of mud is rinsed, scrubbed and dried, in this order. A refused step returns the
// very state it was given.

import { put } from '../../../../habitat/put';
import type { HabitatRules } from '../../../../habitat/rules';
import { mistaken, type RoundState } from '../../../../rounds/rules';

export const BATH_TOOLS = ['hose', 'sponge', 'towel'] as const;
export type BathTool = (typeof BATH_TOOLS)[number];

/** How long the right tool must touch a patch for its next stage. */
export const BATH_STAGE_SECONDS = [0.65, 0.8, 0.6] as const;
export const SHOWER_SECONDS = 1.25;

export const PATCHES = [0, 1, 2] as const;
/** The stage of a patch that is gone. */
export const CLEAN = 3;

/** What the child can touch. */
export type BathThing = readonly [kind: 'patch', number: number] | readonly [kind: BathTool | 'again'];

export interface BathState extends RoundState {
  /** The stage of each patch: 0 muddy, 1 rinsed, 2 scrubbed, 3 clean. */
  patches: readonly number[];
  /** Seconds of the right touch towards each patch's next stage. */
  progress: readonly number[];
  /** All is clean, and the elephant showers itself. */
  celebrating: boolean;
  /** Seconds of the shower. */
  elapsed: number;
  done: boolean;
}

export function newBathState(round = 0): BathState {
  return {
    round,
    patches: PATCHES.map(() => 0),
    progress: PATCHES.map(() => 0),
    celebrating: false,
    elapsed: 0,
    done: false,
    mistakes: 0,
  };
}

/** A wrong tool is a mistake when `seconds` is 0, as on its arrival, and does nothing while it stays. */
export function washPatch(state: BathState, patch: number, tool: BathTool, seconds: number): BathState {
  const stage = state.patches[patch];
  if (state.done || state.celebrating || stage === undefined || stage === CLEAN) return state;
  if (tool !== BATH_TOOLS[stage]) return seconds === 0 ? mistaken(state) : state;
  if (seconds <= 0) return state;
  const touched = state.progress[patch] + seconds;
  if (touched < BATH_STAGE_SECONDS[stage]) return { ...state, progress: put(state.progress, patch, touched) };
  const patches = put(state.patches, patch, stage + 1);
  const celebrating = patches.every(reached => reached === CLEAN);
  return { ...state, patches, progress: put(state.progress, patch, 0), celebrating, elapsed: 0 };
}

export function advanceBath(state: BathState, seconds: number): BathState {
  if (!state.celebrating || state.done || seconds <= 0) return state;
  const elapsed = state.elapsed + seconds;
  return { ...state, elapsed, done: elapsed >= SHOWER_SECONDS };
}

export const bathRules: HabitatRules<BathState, BathThing> = {
  begin: last => newBathState(last && last.round + 1),

  /** The right tool does the whole work of a stage at once. */
  step(state, { bring, to: [place, patch] }) {
    const tool = BATH_TOOLS.find(tool => tool === bring?.[0]);
    if (place !== 'patch' || !tool) return state;
    const stage = state.patches[patch];
    return washPatch(state, patch, tool, tool === BATH_TOOLS[stage] ? BATH_STAGE_SECONDS[stage] : 0);
  },

  advance: advanceBath,

  next({ patches, celebrating }) {
    if (celebrating) return;
    const patch = patches.findIndex(stage => stage !== CLEAN);
    return { bring: [BATH_TOOLS[patches[patch]]], to: ['patch', patch], gesture: 'scrub' };
  },

  steps: ({ patches }) => patches,
  won: ({ celebrating }) => celebrating,
  finished: ({ done }) => done,
};
