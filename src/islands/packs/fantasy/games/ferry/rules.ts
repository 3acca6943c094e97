// The rules of the treasure ferry: two chests of one weight keep the boat level. It sails through two locks and past
// three buoys, and is unloaded on the other side.

import type { Move } from '../../../../rounds/rules';
import { along, type DragonPhase, inPhases, isSame, nextPhase, wants } from '../../rules/phases';
import type { DragonState } from '../../rules/state';

export const FERRY = { load: 0, locks: 1, sail: 2, unload: 3 } as const;
export const CHESTS = [0, 1, 2, 3] as const;
export const WELLS = [0, 1] as const;

export const cargoWeight = (chest: number): 1 | 2 => (chest < 2 ? 1 : 2);

const SET_SAIL: Move = { to: 'sail' };
const UNDO: Move = { to: 'undo' };
const toWell = (chest: number, well: number): Move => ({ bring: `cargo-${chest}`, to: `well-${well}` });
const toDock = (chest: number): Move => ({ bring: `cargo-${chest}`, to: 'dock' });

function isBalanced({ slots: [left, right] }: DragonState): boolean {
  return left !== undefined && right !== undefined && cargoWeight(left) === cargoWeight(right);
}

const emptyWells = ({ slots }: DragonState) => WELLS.filter(well => slots[well] === undefined);

const load: DragonPhase = {
  next(state) {
    const { used } = state;
    if (used.length === WELLS.length) return isBalanced(state) ? SET_SAIL : UNDO;
    const [loaded] = used;
    const fits = (chest: number) => chest !== loaded && cargoWeight(chest) === cargoWeight(loaded ?? 0);
    return toWell(CHESTS.find(fits)!, emptyWells(state)[0]);
  },
  step(state, move) {
    if (isSame(move, SET_SAIL)) return isBalanced(state) ? nextPhase(state) : undefined;
    const well = emptyWells(state).find(well => move.to === `well-${well}`);
    const chest = CHESTS.find(chest => move.bring === `cargo-${chest}` && !state.used.includes(chest));
    if (well === undefined || chest === undefined) return;
    const slots = [...state.slots];
    slots[well] = chest;
    return { ...state, slots, used: [...state.used, chest] };
  },
};

const unload: DragonPhase = {
  next: ({ used, turned }) => toDock(used.find(chest => !turned.includes(chest))!),
  step(state, move) {
    const chest = state.used.find(chest => !state.turned.includes(chest) && isSame(move, toDock(chest)));
    if (chest === undefined) return;
    const after = { ...state, turned: [...state.turned, chest] };
    return after.turned.length < WELLS.length ? after : nextPhase(after);
  },
};

export const rules = inPhases([
  load,
  // In odd rounds the far lock opens first.
  wants(({ round, steps }) => ({ to: `lock-${(round + steps) % 2}` }), 2),
  along('boat', 'buoy'),
  unload,
]);
