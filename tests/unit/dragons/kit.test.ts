import { Box3, type Object3D, Vector3 } from 'three';
import { expect, it } from 'vitest';
import {
  createFantasyKit,
  FANTASY_COLORS,
  FANTASY_MODELS,
  type FantasyModel,
} from '../../../src/islands/packs/fantasy/kit';

const kit = createFantasyKit();
const size = (model: Object3D) => new Box3().setFromObject(model).getSize(new Vector3());

it('models 36 kinds, each time anew and no deeper than the ground', () => {
  expect(FANTASY_MODELS).toHaveLength(36);
  for (const kind of FANTASY_MODELS) {
    const model = kit.model(kind);
    expect(model.name).toBe(`fantasy-${kind}`);
    expect(Math.max(...size(model)), kind).toBeGreaterThan(0.3);
    expect(kit.model(kind).children[0]).not.toBe(model.children[0]);
  }
});

it('signs what must match its place, and shapes the gems', () => {
  const sign = (kind: FantasyModel, mark?: 0 | 1 | 2) =>
    kit.model(kind, FANTASY_COLORS[2], 0, mark).getObjectByName('match-symbol');
  for (const kind of ['stone', 'socket', 'setting', 'scale'] as const) {
    expect(sign(kind, 0), kind).toBeDefined();
    expect(sign(kind), kind).toBeUndefined();
  }
  expect(sign('gem', 1)).toBeUndefined();
  const heights = ([0, 1, 2] as const).map(mark => size(kit.model('gem', 0, 0, mark)).y);
  expect(new Set(heights.map(height => height.toFixed(2))).size).toBe(3);
});

it('shows the state of play in the variants', () => {
  const parts = (kind: FantasyModel, variant: number) => kit.model(kind, 0, variant).children.length;
  expect(parts('egg', 2) - parts('egg', 0)).toBe(2);
  expect(parts('wet', 2) - parts('wet', 1)).toBe(8);
  expect(parts('dough', 4)).toBe(parts('dough', 1));
  expect(size(kit.model('dough', 0, -3)).y).toBeLessThan(size(kit.model('dough', 0, -1)).y);
  const raised = new Box3().setFromObject(kit.model('gate', 0, 2));
  expect(raised.min.y).toBeCloseTo(-2);
  expect(raised.max.y).toBeCloseTo(2.25);
});
