// In every makers' game, in each state, on every screen: whatever the help shows can be pressed, and leads to the
// finished work.

import { describe, expect, it } from 'vitest';
import type { ActivityStage } from '../../../src/activities/ActivityStage';
import { outlineOf } from '../../../src/activities/hand/outline';
import { cueTargets, makerHelpMove } from '../../../src/islands/packs/makers/help';
import { MAKER_KINDS } from '../../../src/islands/packs/makers/kinds';
import { makerLayout } from '../../../src/islands/packs/makers/layout';
import { applyMakerAction, type MakerState, newMakerState } from '../../../src/islands/packs/makers/rules';
import { benchView } from '../../../src/islands/packs/makers/setting/benchView';
import { buildMakerWork, type MakerWork } from '../../../src/islands/packs/makers/workbench';
import { testStage } from '../testStage';
import { frameTriangles } from './frameTriangles';

const SCREENS = [
  [390, 844],
  [844, 390],
  [1280, 720],
  [1024, 768],
] as const;
/** The sizes of the shell's header and of its help button in the lower corner, in layout pixels. */
const SHELL = { header: 56, help: 60, edge: 22 };
/** The most triangles of a work. Its surroundings may need as many again. */
const MOST_TRIANGLES = 80_000;

function stageFor(kind: MakerState['kind'], [W, H]: readonly [number, number]): ActivityStage {
  const stage = testStage(W, H);
  stage.setPerspective(benchView(makerLayout(W / H, kind), kind, W / H));
  return stage;
}

/** Makes the move that the help shows. */
function follow({ inputs }: MakerWork, state: MakerState): MakerState {
  const move = makerHelpMove(inputs, state);
  const find = (name: unknown) => inputs.find(input => input.name === name);
  const [from, to] = [find(move?.from), find(move?.to)];
  if (!from) throw new Error(`No help out of ${JSON.stringify(state)}`);
  const after = applyMakerAction(state, from.means);
  return to ? applyMakerAction(after, to.means) : after;
}

describe.each(MAKER_KINDS)('%s', kind => {
  it.each(SCREENS)('can be made by the help on %i × %i', (...screen) => {
    const stage = stageFor(kind, screen);
    const [W, H] = screen;
    for (const round of [0, 1]) {
      let state = newMakerState(kind, round);
      let previous: MakerState | undefined;
      for (let move = 0; !previous?.done; move++) {
        const work = buildMakerWork(stage, state, previous);
        expect(frameTriangles(work.root)).toBeLessThan(MOST_TRIANGLES);
        expect(new Set(work.inputs.map(({ name }) => name)).size).toBe(work.inputs.length);
        for (const input of cueTargets(work.inputs, state)) {
          const { x, y } = outlineOf(stage, input.object, new Set(), input.room)!.middle;
          const { header, help, edge } = SHELL;
          const reached = x > edge && x < W - edge && y > header && y < H - edge;
          expect({ input: input.name, x, y, reached }).toMatchObject({ reached: true });
          expect(x < W - help || y < H - help).toBe(true);
        }
        for (const part of [0, 0.4, 1]) {
          work.transition?.play(part);
          work.perform?.(part);
          work.idle?.(part, 0.02, false);
        }
        stage.remove(work.root);
        previous = state;
        state = follow(work, state);
        expect(state.mistakes).toBe(0);
        expect(move).toBeLessThan(60);
      }
      expect(state).toEqual(newMakerState(kind, round + 1));
    }
  });

  it('ends with the finished work and a button to make another', () => {
    const stage = stageFor(kind, SCREENS[2]);
    let state = newMakerState(kind);
    while (!state.done) state = follow(buildMakerWork(stage, state), state);
    const names = buildMakerWork(stage, state).inputs.map(({ name }) => name);
    expect(names.sort()).toEqual([`g-${kind}-act-0`, `g-${kind}-creation`]);
  });
});
