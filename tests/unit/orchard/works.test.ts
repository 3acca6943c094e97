import { Vector3 } from 'three';
import { beforeEach, describe, expect, it } from 'vitest';
import type { ActivityStage } from '../../../src/activities/ActivityStage';
import { outlineOf } from '../../../src/activities/hand/outline';
import { ORCHARD_CAPTIONS } from '../../../src/islands/packs/growing/content';
import { workOf } from '../../../src/islands/packs/growing/games';
import { marketCartRoute } from '../../../src/islands/packs/growing/games/market/cartRoute';
import { ORCHARD_KINDS } from '../../../src/islands/packs/growing/kinds';
import type { OrchardWork } from '../../../src/islands/packs/growing/orchardWork';
import {
  applyOrchardAction,
  earnsResult,
  newOrchardState,
  type OrchardAction,
  type OrchardState,
  orchardHint,
} from '../../../src/islands/packs/growing/rules';
import { playView } from '../../../src/islands/packs/growing/scenery/view';
import { testStage } from '../testStage';

let stage: ActivityStage;
beforeEach(() => {
  stage = testStage(1000, 700);
  stage.setPerspective({ fov: 48, position: [0, 5.4, 14.2], target: [0, 2, -1] });
});

const build = (state: OrchardState, previous?: OrchardState) => workOf(state.kind)(stage, state, previous);

/** What a finger touches first for a move. */
const firstTouched = ({ inputs }: OrchardWork, { type, i }: OrchardAction) =>
  inputs.find(
    ({ gesture, means }) => gesture !== 'target' && means.type === type && (i ?? means.i) === means.i,
  );

/** The places of all visible parts. */
const pose = ({ root }: OrchardWork) => {
  const parts: unknown[] = [];
  root.updateWorldMatrix(true, true);
  root.traverseVisible(({ matrixWorld }) => {
    parts.push(...matrixWorld.elements.map(value => Math.round(value * 1e4) + 0));
  });
  return parts;
};

describe.each(ORCHARD_KINDS)('%s', kind => {
  it('shows every next move, and its shows end as the state is', () => {
    for (const round of [0, 1, 2]) {
      let state = newOrchardState(kind, round);
      let previous: OrchardState | undefined;
      for (let moves = 0; !state.done; moves++) {
        const work = build(state);
        const hint = orchardHint(state)!;
        const source = firstTouched(work, hint);
        expect(source, JSON.stringify(hint)).toBeDefined();
        expect(source?.name).toBe(`g-orchard-${kind}-${source?.id}`);
        if (hint.type === 'drop') {
          const place = work.inputs.find(
            ({ gesture, means }) => gesture === 'target' && means.target === hint.target,
          );
          const to =
            work.landing?.(source!, place!).position ?? place!.object.getWorldPosition(new Vector3());
          expect(to.toArray().every(Number.isFinite)).toBe(true);
        } else {
          work.preview?.(source!, 0.4);
          work.preview?.(source!, 0);
          expect(pose(work)).toEqual(pose(build(state)));
        }
        expect(new Set(work.inputs.map(({ id }) => id)).size).toBe(work.inputs.length);
        // What is not carried says what it does.
        for (const { id, gesture } of work.inputs)
          if (gesture !== 'drag' && gesture !== 'target')
            expect(ORCHARD_CAPTIONS).toHaveProperty(id.replace(/-\d+$/, ''));

        previous = state;
        state = applyOrchardAction(state, { amount: 0.6, ...hint });
        const played = build(state, previous);
        if (['gate', 'water'].includes(hint.type)) for (const part of [0, 0.5, 1]) played.settle?.(part);
        if (earnsResult(previous, state)) for (const part of [0, 0.5, 1]) played.perform?.(part);
        expect(pose(played)).toEqual(pose(build(state)));
        if (moves > 60) throw new Error(`${kind} does not end`);
      }
    }
  });
});

/** Smaller things are hard for a child to see and to take, in layout pixels. */
const FINGER = 40;

it.each(ORCHARD_KINDS)('%s: what comes next is large enough for a finger on tablets held sideways', kind => {
  stage = testStage(1024, 768);
  stage.setPerspective(playView(1024 / 768, kind));
  for (let state = newOrchardState(kind); !state.done; ) {
    const hint = orchardHint(state)!;
    const { name, object, room } = firstTouched(build(state), hint)!;
    const { width, height } = outlineOf(stage, object, new Set(), room)!;
    expect(Math.max(width, height), name).toBeGreaterThan(FINGER);
    state = applyOrchardAction(state, { amount: 1, ...hint });
  }
});

describe('harvest', () => {
  it('lands a fruit where the basket then shows it', () => {
    let state = newOrchardState('harvest');
    for (const i of [0, 2]) {
      state = applyOrchardAction(state, { type: 'twist', i, amount: 1 });
      const { inputs, landing } = build(state);
      const [fruit, basket] = [`fruit-${i}`, 'basket-0'].map(id => inputs.find(input => input.id === id)!);
      const { position } = landing!(fruit, basket);
      state = applyOrchardAction(state, { type: 'drop', i, target: 0 });
      const places: Vector3[] = [];
      build(state).root.traverse(part => {
        if (part.name === 'orchard-fruit') places.push(part.getWorldPosition(new Vector3()));
      });
      expect(Math.min(...places.map(place => place.distanceTo(position)))).toBeCloseTo(0);
    }
  });
});

describe('market', () => {
  it('drives from stop to stop without a jump of cart or wheels', () => {
    for (const round of [0, 1]) {
      for (const step of [1, 2]) {
        const start = marketCartRoute(round, step, 0);
        const end = marketCartRoute(round, step, 1);
        const before = marketCartRoute(round, step - 1, 1);
        expect(start.position.distanceTo(before.position)).toBeCloseTo(0);
        expect(start.heading).toBeCloseTo(before.heading);
        expect(end.distance).toBeCloseTo(start.position.distanceTo(end.position));
        // The cart's front points in the direction in which it drives.
        const ahead = new Vector3(Math.cos(end.heading), 0, -Math.sin(end.heading));
        expect(ahead.dot(end.position.clone().sub(start.position).normalize())).toBeCloseTo(1);
      }
      for (const stop of [0, 1]) {
        const rest = marketCartRoute(round, stop, 1);
        const [away, back] = [0.5, 1].map(part => marketCartRoute(round, stop, part, true));
        expect(away.position.distanceTo(rest.position)).toBeCloseTo(1.3);
        expect(back.position.distanceTo(rest.position)).toBeCloseTo(0);
        expect(back.heading).toBeCloseTo(rest.heading);
        expect(back.distance).toBeCloseTo(2 * Math.PI * 0.65);
      }
    }
  });
});
