// Finds the things to touch for the next right move. The help's hand shows them, and rings mark them.

import type { HelpMove } from '../../../core/gameHelp';
import {
  applyMakerAction,
  isRightMove,
  type MakerAction,
  type MakerState,
  makerHint,
  sameAction,
} from './rules';
import type { MakerInput } from './workbench';

const isPlace = ({ means }: MakerInput) => means.type === 'place';

const means = (action: MakerAction) => (input: MakerInput) => sameAction(input.means, action);

function toolFor(inputs: readonly MakerInput[], pick: number | undefined): MakerInput | undefined {
  return pick === undefined ? undefined : inputs.find(means({ type: 'pick', i: pick }));
}

function controlFor(inputs: readonly MakerInput[], action: MakerAction): MakerInput | undefined {
  const fitting = inputs.filter(means(action));
  return fitting.find(({ creation }) => !creation) ?? fitting[0];
}

/** The next right move: a loose piece and its place, or only a control. */
function nextMove(inputs: readonly MakerInput[], state: MakerState): { from?: MakerInput; to?: MakerInput } {
  const { pick, action } = makerHint(state);
  const tool = toolFor(inputs, pick);
  const target = controlFor(inputs, action);
  return tool && target && action.type === 'place' ? { from: tool, to: target } : { from: target };
}

export function makerHelpMove(inputs: readonly MakerInput[], state: MakerState): HelpMove | null {
  const { from, to } = nextMove(inputs, state);
  if (!from) return null;
  if (to) return { from: from.name, to: to.name };
  return { from: from.name, gesture: from.feel?.way === 'turn' ? 'turn' : 'tap' };
}

/** What to point at after a mistake: the right piece, or the right place if that piece is in hand already. */
export function nextPlace(inputs: readonly MakerInput[], state: MakerState): MakerInput | undefined {
  const { pick, action } = makerHint(state);
  const tool = pick === state.selected ? undefined : toolFor(inputs, pick);
  return tool ?? inputs.find(means(action));
}

/** The things to mark with rings: the next one to touch, or several if they are equally right. */
export function cueTargets(
  inputs: readonly MakerInput[],
  state: MakerState,
  held?: MakerInput,
  waiting?: MakerInput,
): MakerInput[] {
  if (held && !held.loose?.()) return [];
  const { from, to } = nextMove(inputs, state);
  const tool = held ?? waiting;
  const places = inputs.filter(input => tool && isPlace(input) && input.takes?.(tool.means) === 'right');
  if (places.length > 0) return [places.find(place => place === to) ?? places[0]];
  if (held || !from) return [];
  const alike = to
    ? inputs.filter(({ installed, means }) => !installed && to.takes?.(means) === 'right')
    : inputs.filter(input => isPlace(from) && isPlace(input) && endsPhase(state, input.means));
  return alike.length > 1 && alike.includes(from) ? alike : [from];
}

function endsPhase(state: MakerState, action: MakerAction): boolean {
  const { done, phase } = applyMakerAction(state, action);
  return isRightMove(state, action) && (done || phase !== state.phase);
}
