import { type Mesh, type Object3D, Vector3 } from 'three';
import { beforeEach, describe, expect, it } from 'vitest';
import type { ActivityStage } from '../../../src/activities/ActivityStage';
import ciderWork, {
  bottleSpec,
  platenAt,
  pressApplePose,
} from '../../../src/islands/packs/growing/games/cider';
import streamsWork from '../../../src/islands/packs/growing/games/streams';
import type { OrchardKind } from '../../../src/islands/packs/growing/kinds';
import type { OrchardWork } from '../../../src/islands/packs/growing/orchardWork';
import {
  applyOrchardAction,
  newOrchardState,
  type OrchardAction,
} from '../../../src/islands/packs/growing/rules';
import { testStage } from '../testStage';

let stage: ActivityStage;
beforeEach(() => {
  stage = testStage();
});

const played = (kind: OrchardKind, round: number, ...moves: OrchardAction[]) =>
  moves.reduce(applyOrchardAction, newOrchardState(kind, round));
const part = ({ root }: OrchardWork, name: string): Object3D => root.getObjectByName(name)!;
const input = ({ inputs }: OrchardWork, id: string) => inputs.find(each => each.id === id)!;

const CLEAN = [0, 1, 2].map(i => ({ type: 'scrub', i, amount: 1 }) as const);
const LOADED = [...CLEAN, ...[0, 1, 2].map(i => ({ type: 'drop', i, target: 0 }) as const)];
const PRESSED = [...LOADED, { type: 'press', amount: 1 } as const];

describe('cider', () => {
  it('lands an apple where the press then shows it, past the rim', () => {
    const work = ciderWork(stage, played('cider', 0, ...CLEAN));
    const { position, via } = work.landing!(input(work, 'apple-2'), input(work, 'hopper'));
    expect(Math.min(...via!.map(({ y }) => y))).toBeGreaterThan(2.5);
    const loaded = ciderWork(stage, played('cider', 0, ...CLEAN, { type: 'drop', i: 2, target: 0 }));
    const apple = part(loaded, 'orchard-press-apple-2');
    expect(apple.getWorldPosition(new Vector3()).distanceTo(position)).toBeCloseTo(0);
  });

  it('squashes the apples from when the platen reaches them, and leaves them so', () => {
    expect(pressApplePose(0, 0.3).scale.y).toBe(0.8);
    expect(pressApplePose(0, 1).scale.toArray()).toEqual([0.8, expect.closeTo(0.3), 0.8]);
    const half = ciderWork(stage, played('cider', 0, ...LOADED, { type: 'press', amount: 0.5 }));
    const { y } = part(half, 'orchard-press-platen').position;
    expect(y).toBeCloseTo(platenAt(0.5).platenY);
    half.preview!(input(half, 'press-wheel'), 2);
    expect(part(half, 'orchard-press-platen').position.y).toBeCloseTo(platenAt(1).platenY);
    expect(part(half, 'orchard-press-apple-1').scale.y).toBeCloseTo(0.3);
  });

  it('pours past the mark while the tap is held, and falls back to it', () => {
    const state = played('cider', 1, ...PRESSED, { type: 'tap', amount: 0.3 });
    const work = ciderWork(stage, state);
    const { dose, mark, capacity } = bottleSpec(1, 0);
    const top = (built: OrchardWork) => {
      const { position, scale } = part(built, 'orchard-bottle-liquid-0');
      return position.y + scale.y / 2;
    };
    expect(dose).toBe(0.6);
    expect(top(work)).toBeLessThan(mark);
    work.preview!(input(work, 'tap'), 5);
    expect(part(work, 'orchard-tap-stream').visible).toBe(true);
    expect(top(work)).toBeCloseTo(0.045 + 0.43 * capacity);
    const full = ciderWork(stage, applyOrchardAction(state, { type: 'tap', amount: 5 }));
    expect(top(full)).toBeCloseTo(mark);
    expect(part(full, 'orchard-bottle-1').position.x).toBe(0);
  });
});

describe('streams', () => {
  it('swings both gates, and lets water run in the open channel alone', () => {
    const before = played('streams', 0, { type: 'gate', i: 2 }, { type: 'pump', amount: 1 });
    const work = streamsWork(stage, applyOrchardAction(before, { type: 'gate', i: 0 }), before);
    const turns = () => [0, 1, 2].map(i => input(work, `gate-${i}`).object.rotation.z);
    expect(turns()).toEqual([0, 0, Math.PI / 2]);
    work.settle!(1);
    expect(turns()).toEqual([Math.PI / 2, 0, 0]);

    const water = [0, 1, 2].map(i => part(work, `orchard-channel-water-${i}`) as Mesh);
    expect(water.map(({ visible }) => visible)).toEqual([false, false, true]);
    work.preview!(input(work, 'pump'), 0.3);
    expect(water.map(({ visible }) => visible)).toEqual([true, false, false]);
    const { index, drawRange } = water[0].geometry;
    expect(drawRange.count / index!.count).toBeCloseTo(0.51);
    expect(drawRange.count % 3).toBe(0);
  });
});
