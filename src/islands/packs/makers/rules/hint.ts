// The next right move of each game. From the start of a round, and out of every other state, the hints lead to a
// finished work.

import type { MakerKind } from '../kinds';
import {
  BRIDGE_HEIGHTS,
  CASTLE_HEIGHTS,
  CRATE_WEIGHTS,
  DYE_PAIRS,
  dyeClothMixes,
  gearSizesByAxle,
  isCargoReady,
  LOCK_ORDER,
  lighthouseMirrorTurns,
  loomRowColors,
  marbleRampTargets,
  ROBOT_WAY,
  robotRoute,
  SIGNAL_ORDER,
  trainTrackFits,
} from './rounds';
import type { MakerAction, MakerState } from './state';

export interface MakerHint {
  /** The piece, colour or tool to take in hand first. */
  pick?: number;
  action: MakerAction;
}

type Hint = (state: MakerState) => MakerHint;

export function makerHint(state: MakerState): MakerHint {
  if (state.done) return { action: { type: 'again' } };
  const phases = HINTS[state.kind];
  return phases[Math.min(state.phase, phases.length - 1)](state);
}

const act: Hint = () => ({ action: { type: 'act' } });
const turn = (i = 0): MakerHint => ({ action: { type: 'turn', i } });
const place = (i: number, pick?: number): MakerHint => ({
  ...(pick === undefined ? {} : { pick }),
  action: { type: 'place', i },
});

const turnOrAct =
  (targets: (state: MakerState) => readonly number[]): Hint =>
  state => {
    const wrong = targets(state).findIndex((target, i) => target !== state.cells[i]);
    return wrong < 0 ? act(state) : turn(wrong);
  };

/** The first empty place, and the piece or colour of its own number. */
const fillOrAct =
  (slots: 'cells' | 'aux', choices = Number.POSITIVE_INFINITY): Hint =>
  state => {
    const empty = state[slots].indexOf(-1);
    return empty < 0 ? act(state) : place(empty, empty % choices);
  };

/** The first piece that is still free, at the first empty place. */
const nextUnique: Hint = ({ aux }) =>
  place(
    aux.indexOf(0),
    [0, 1, 2].find(piece => !aux.includes(piece + 1)),
  );

const sendSignal: Hint = ({ step }) => place(SIGNAL_ORDER[step]);

const HINTS: Readonly<Record<MakerKind, readonly Hint[]>> = {
  boat: [fillOrAct('cells'), fillOrAct('aux'), act],
  gears: [
    ({ cells, round }) => {
      const axle = cells.indexOf(-1);
      return place(axle, gearSizesByAxle(round)[axle]);
    },
    () => turn(),
  ],
  lock: [({ step }) => ({ action: { type: 'act', i: LOCK_ORDER[step] } })],
  cargo: [
    state => {
      const { cells } = state;
      if (isCargoReady(cells)) return act(state);
      const side = (crate: number) => (crate < CRATE_WEIGHTS.length / 2 ? 0 : 1);
      const crate = cells.findIndex((at, crate) => at !== side(crate));
      return place(side(crate), crate);
    },
  ],
  lighthouse: [turnOrAct(({ round }) => lighthouseMirrorTurns(round)), sendSignal],
  bridge: [turnOrAct(() => BRIDGE_HEIGHTS), nextUnique, act],

  loom: [({ round, step }) => place(step % 2, loomRowColors(round)[step]), nextUnique, act],
  pottery: [act, fillOrAct('aux'), () => place(0, 0), act],
  print: [fillOrAct('cells'), ({ step }) => turn(step), act, () => place(0)],
  dye: [
    state => {
      const { aux, round, step } = state;
      const pair: readonly number[] = DYE_PAIRS[dyeClothMixes(round)[step]];
      if (aux.some(dye => !pair.includes(dye))) return { action: { type: 'undo' } };
      const missing = pair.find(dye => !aux.includes(dye));
      return missing === undefined ? act(state) : place(missing);
    },
    () => turn(),
    act,
  ],
  mosaic: [fillOrAct('cells', 6)],
  musicbox: [fillOrAct('cells', 4)],

  train: [
    state => {
      const wrong = state.cells.findIndex((turns, piece) => !trainTrackFits(piece, turns));
      return wrong < 0 ? act(state) : turn(wrong);
    },
    fillOrAct('aux'),
    act,
  ],
  blocks: [
    state => {
      const tower = CASTLE_HEIGHTS.findIndex((height, tower) => state.cells[tower] < height);
      return tower < 0 ? act(state) : place(tower, tower);
    },
    nextUnique,
    act,
  ],
  puzzle: [fillOrAct('cells'), () => place(0)],
  robot: [
    state => {
      const { cells } = state;
      if (robotRoute(cells).complete) return act(state);
      if (cells.some((move, i) => move !== ROBOT_WAY[i])) return { action: { type: 'undo' } };
      return place(ROBOT_WAY[cells.length]);
    },
    ({ aux }) => place(aux.indexOf(0), aux.indexOf(0)),
    act,
  ],
  marble: [turnOrAct(({ round, step }) => marbleRampTargets(round + step))],
  kite: [({ aux }) => place(aux[0] ? 1 : 0, aux[0] ? 1 : 0), fillOrAct('cells'), nextUnique, act, sendSignal],
};
