// The rules of the eighteen makers' games: one pure step from a state to the next. A wrong move counts a mistake and
// changes nothing else; a move that means nothing changes nothing at all.

import type { MakerKind } from '../kinds';
import {
  BRIDGE_HEIGHTS,
  CASTLE_HEIGHTS,
  CRATE_WEIGHTS,
  dyeClothMixes,
  dyeMixIndex,
  gearSizesByAxle,
  isCargoReady,
  LOCK_ORDER,
  lighthouseMirrorTurns,
  loomRowColors,
  marbleRampTargets,
  puzzleTurns,
  robotRoute,
  SIGNAL_ORDER,
  trainTrackFits,
} from './rounds';
import { DYE, KITE, type MakerAction, type MakerState, newMakerState, PRINT, sameCells } from './state';

const LAST_INDEX = 20;
const MOST_UNDONE = 12;
const MOST_MOVES = 8;
const HANDLE_TURNS = 4;
const THREE = 3;

/** Changes the copy of a state that it is given. */
type Step = (state: MakerState, i: number) => void;
/** What can be done in one phase. */
type Moves = Partial<Record<'place' | 'turn' | 'act' | 'undo', Step>>;

/** Always a new record, but for a work that is done or an index that cannot be. */
export function applyMakerAction(state: MakerState, { type, i = 0 }: MakerAction): MakerState {
  if (type === 'again') return newMakerState(state.kind, state.round + 1);
  if (state.done || !Number.isInteger(i) || i < 0 || i > LAST_INDEX) return state;
  const next = copyOf(state);
  if (type === 'pick') next.selected = i;
  else movesOf(next)[type]?.(next, i);
  return next;
}

function copyOf(state: MakerState): MakerState {
  const { cells, aux, history, blockColors } = state;
  const copy = { ...state, cells: [...cells], aux: [...aux], history: history.map(earlier => [...earlier]) };
  if (blockColors) copy.blockColors = blockColors.map(tower => [...tower]);
  return copy;
}

function movesOf({ kind, phase }: MakerState): Moves {
  const phases = PHASES[kind];
  return phases[Math.min(phase, phases.length - 1)];
}

// What the kinds have in common

const mistake = (state: MakerState): void => {
  state.mistakes++;
};

const finish = (state: MakerState): void => {
  state.done = true;
};

const begin =
  (phase: number, aux?: readonly number[]): Step =>
  state => {
    state.phase = phase;
    if (aux) state.aux = [...aux];
  };

const UNPAINTED = [-1, -1, -1];
const UNUSED = [0, 0, 0];

/** There are only so many places. */
const among =
  (count: number, step: Step): Step =>
  (state, i) => {
    if (i < count) step(state, i);
  };

const check =
  (isRight: (state: MakerState) => boolean, then: Step): Step =>
  (state, i) => {
    if (isRight(state)) then(state, i);
    else mistake(state);
  };

type Slots = 'cells' | 'aux';

/** Each place takes the piece of its own number. */
const match =
  (slots: Slots, whenFull: Step): Step =>
  (state, i) => {
    const places = state[slots];
    if (i >= places.length) return;
    if (state.selected !== i) return mistake(state);
    places[i] = i;
    if (!places.includes(-1)) whenFull(state, i);
  };

/** The same for parts that are only there or not. */
const attach =
  (count: number, whenFull: Step): Step =>
  (state, i) => {
    const { selected, aux } = state;
    if (i >= count) return;
    if (selected !== i) return mistake(state);
    while (aux.length < i) aux.push(0);
    aux[i] = 1;
    if (aux.length === count && !aux.includes(0)) whenFull(state, i);
  };

/** Any colour may go anywhere. */
const fill =
  (slots: Slots, choices: number, whenFull?: Step): Step =>
  (state, i) => {
    const places = state[slots];
    if (i >= places.length) return;
    places[i] = state.selected % choices;
    if (!places.includes(-1)) whenFull?.(state, i);
  };

/** Each of the three pieces is there once; one that is replaced is free again. */
const fitUnique = (whenFull: Step): Step =>
  among(THREE, (state, i) => {
    const { selected, aux } = state;
    const piece = selected + 1;
    if (piece > THREE || aux.includes(piece)) return mistake(state);
    aux[i] = piece;
    if (!aux.includes(0)) whenFull(state, i);
  });

const notch =
  (notches: number, then?: Step): Step =>
  (state, i) => {
    const { cells } = state;
    if (i >= cells.length) return;
    cells[i] = (cells[i] + 1) % notches;
    then?.(state, i);
  };

const count =
  (steps: number, then: Step): Step =>
  (state, i) => {
    state.step++;
    if (state.step === steps) then(state, i);
  };

const answer =
  (order: readonly number[]): Step =>
  (state, i) => {
    if (i === order[state.step]) count(order.length, finish)(state, i);
    else mistake(state);
  };

const isFull = ({ cells }: MakerState): boolean => !cells.includes(-1);

// What only one kind has

function fitGear(state: MakerState, axle: number): void {
  const { selected, cells, round } = state;
  if (selected !== gearSizesByAxle(round)[axle]) return mistake(state);
  cells[axle] = selected;
  if (isFull(state)) state.phase = 1;
}

function workLock(state: MakerState, control: number): void {
  answer(LOCK_ORDER)(state, control);
  state.phase = [1, 4, 5].filter(step => state.step >= step).length;
}

function loadCrate({ cells, selected }: MakerState, side: number): void {
  if (selected < cells.length) cells[selected] = side;
}

function weave(state: MakerState): void {
  const { selected, cells, round, step } = state;
  if (selected !== loomRowColors(round)[step]) return mistake(state);
  cells[step] = selected;
  count(cells.length, begin(1, UNUSED))(state, 0);
}

function addDye({ aux }: MakerState, i: number): void {
  const dye = i % 3;
  if (aux.length < 2 && !aux.includes(dye)) aux.push(dye);
}

const emptyBowl = begin(DYE.mix, []);

function hangCloth(state: MakerState): void {
  state.cells.push(dyeMixIndex(state.aux));
  emptyBowl(state, 0);
  count(THREE, finish)(state, 0);
}

function layTile(state: MakerState, tile: number): void {
  state.history = [...state.history, [...state.cells]].slice(-MOST_UNDONE);
  fill('cells', 6)(state, tile);
}

/** The mosaic's grout, the music box's tune; then the work is done. */
const tryOut = check(isFull, state => {
  if (state.phase === 0) state.phase = 1;
  else finish(state);
});

const goAlongTrack: Step = (state, i) => {
  if (state.cells.every((turns, piece) => trainTrackFits(piece, turns))) begin(1, UNPAINTED)(state, i);
};

function addBlock(state: MakerState, tower: number): void {
  if (state.cells[tower] >= CASTLE_HEIGHTS[tower]) return mistake(state);
  state.blockColors ??= [[], [], []];
  state.blockColors[tower].push(state.selected % 3);
  state.cells[tower]++;
}

function takeBlock({ cells, blockColors }: MakerState, tower: number): void {
  cells[tower] = Math.max(0, cells[tower] - 1);
  blockColors?.[tower].pop();
}

function turnPiece({ selected, cells, aux }: MakerState): void {
  if (cells[selected] === -1) aux[selected] = (aux[selected] + 1) % 4;
}

/** However the child has turned it, a piece slips into its outline. */
function fitPiece(state: MakerState, piece: number): void {
  match('cells', begin(1))(state, piece);
  if (state.cells[piece] === piece) state.aux[piece] = puzzleTurns(state.round)[piece];
}

const chooseLast: Step = (state, i) => {
  state.selected = i % 3;
  finish(state);
};

const followProgram: Step = (state, i) => {
  if (robotRoute(state.cells).complete) begin(1, UNUSED)(state, i);
};

function addMove(state: MakerState, i: number): void {
  if (state.cells.length >= MOST_MOVES) return;
  const program = [...state.cells, i % 4];
  if (robotRoute(program).route.length <= program.length) return mistake(state);
  state.cells = program;
  followProgram(state, i);
}

function rollMarble(state: MakerState): void {
  if (!sameCells(state.cells, marbleRampTargets(state.round + state.step))) return;
  count(THREE, finish)(state, 0);
  if (!state.done) state.cells = [0, 0, 0];
}

/** A row for each phase; the last one also holds for those after it. */
const PHASES: Readonly<Record<MakerKind, readonly Moves[]>> = {
  boat: [
    { place: match('cells', begin(1, UNPAINTED)) },
    { place: fill('aux', 3, begin(2)) },
    { act: finish },
  ],
  gears: [{ place: among(THREE, fitGear) }, { turn: count(HANDLE_TURNS, finish) }],
  lock: [{ act: workLock }],
  cargo: [
    {
      place: among(2, loadCrate),
      undo: among(CRATE_WEIGHTS.length, ({ cells }, crate) => {
        cells[crate] = -1;
      }),
      act: check(({ cells }) => isCargoReady(cells), finish),
    },
  ],
  lighthouse: [
    {
      turn: notch(4),
      act: check(({ cells, round }) => sameCells(cells, lighthouseMirrorTurns(round)), begin(1)),
    },
    { place: answer(SIGNAL_ORDER) },
  ],
  bridge: [
    { turn: notch(4), act: check(({ cells }) => sameCells(cells, BRIDGE_HEIGHTS), begin(1, UNUSED)) },
    { place: fitUnique(begin(2)) },
    { act: finish },
  ],

  // Either side of the loom will do.
  loom: [{ place: among(2, weave) }, { place: fitUnique(begin(2)) }, { act: finish }],
  pottery: [
    { turn: notch(4), act: begin(1, UNPAINTED) },
    { place: fill('aux', 3, begin(2)) },
    {
      place(state) {
        state.step = state.selected % 3;
        state.phase = 3;
      },
    },
    { act: finish },
  ],
  print: [
    { place: fill('cells', 3, begin(PRINT.ink)) },
    { turn: count(THREE, begin(PRINT.press)) },
    {
      act(state) {
        state.step = 0;
        state.phase = PRINT.frame;
      },
    },
    { place: chooseLast },
  ],
  dye: [
    {
      place: addDye,
      act: check(
        ({ aux, round, step }) => dyeMixIndex(aux) === dyeClothMixes(round)[step],
        begin(DYE.squeeze),
      ),
      undo: emptyBowl,
    },
    { turn: begin(DYE.hang), undo: emptyBowl },
    { act: hangCloth, undo: emptyBowl },
  ],
  mosaic: [
    {
      place: among(9, layTile),
      undo(state) {
        state.cells = state.history.pop() ?? state.cells;
      },
      act: tryOut,
    },
  ],
  musicbox: [{ place: fill('cells', 4), act: tryOut }],

  train: [
    { turn: notch(4, goAlongTrack), act: goAlongTrack },
    { place: match('aux', begin(2)) },
    { act: finish },
  ],
  blocks: [
    {
      place: among(THREE, addBlock),
      undo: among(THREE, takeBlock),
      act: check(({ cells }) => sameCells(cells, CASTLE_HEIGHTS), begin(1, UNUSED)),
    },
    { place: fitUnique(begin(2)) },
    { act: finish },
  ],
  puzzle: [{ turn: turnPiece, place: fitPiece }, { place: chooseLast }],
  robot: [
    {
      place: addMove,
      undo({ cells }) {
        cells.pop();
      },
      act: followProgram,
    },
    { place: attach(THREE, begin(2)) },
    { act: finish },
  ],
  marble: [{ turn: notch(3, rollMarble), act: rollMarble }],
  kite: [
    { place: attach(2, begin(KITE.paint)) },
    { place: fill('cells', 3, begin(KITE.tie, UNUSED)) },
    { place: fitUnique(begin(KITE.launch)) },
    { act: begin(KITE.steer) },
    { place: answer(SIGNAL_ORDER) },
  ],
};
