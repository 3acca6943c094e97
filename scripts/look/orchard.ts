// Shows the orchard's games after some moves by the help, in three shapes of screen. The address may name the games,
// the numbers of moves and the round. "held" is the part of the next gesture that has been made, "played" the part of
// the last move's animation:
// orchard&kind=cider&moves=0,3,7&round=1&held=0.5&played=0.3

import { ActivityStage } from '../../src/activities/ActivityStage';
import { workOf } from '../../src/islands/packs/growing/games';
import { ORCHARD_KINDS, type OrchardKind } from '../../src/islands/packs/growing/kinds';
import { applyOrchardAction, newOrchardState, orchardHint } from '../../src/islands/packs/growing/rules';
import { orchardAgainSign, orchardScenery } from '../../src/islands/packs/growing/scenery';
import { keepPicture } from './keepPicture';

const SCREENS = [
  [360, 780],
  [640, 296],
  [640, 360],
];

const query = new URLSearchParams(location.search);
const number = (name: string, otherwise: number) => Number(query.get(name) ?? otherwise);
const kinds = (query.get('kind')?.split(',') ?? ORCHARD_KINDS) as OrchardKind[];
const counts = (query.get('moves') ?? '0').split(',').map(Number);

for (const kind of kinds) {
  for (const moves of counts) for (const [width, height] of SCREENS) showWork(kind, moves, width, height);
}

function showWork(kind: OrchardKind, moves: number, width: number, height: number): void {
  const stage = new ActivityStage(width, height, document.body, 0xffffff, () => false);
  orchardScenery(stage, kind);
  let state = newOrchardState(kind, number('round', 0));
  let previous = state;
  for (let made = 0; made < moves && !state.done; made++) {
    previous = state;
    state = applyOrchardAction(state, { amount: 1, ...orchardHint(state)! });
  }
  const work = workOf(kind)(stage, state, previous);
  const played = number('played', 1);
  work?.settle?.(played);
  if (played < 1) work?.perform?.(played);
  if (state.done && work) orchardAgainSign(work.kit, work.root, kind);
  const hint = orchardHint(state);
  const source = work?.inputs.find(({ means }) => means.type === hint?.type && means.i === hint.i);
  if (source && query.has('held')) work?.preview?.(source, number('held', 0));

  keepPicture(stage, kind);
  stage.dispose();
}
