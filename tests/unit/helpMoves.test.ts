import { describe, expect, it, vi } from 'vitest';
import { CORE_ACTIVITY_IDS } from '../../src/core/activityIds';
import type { HelpTarget } from '../../src/core/gameHelp';
import { HELP_GOALS } from '../../src/core/helpGuides';
import { PACK_ACTIVITIES } from '../../src/islands';
import {
  gatherHelpTargets,
  type HelpScene,
  handPose,
  helpHoles,
  helpWobbleFilter,
  nextMove,
  resolveHelpMove,
} from '../../src/shell/helpMoves';
import { cueSpeech } from '../../src/shell/nextMoveCue';

const zone = (name: string, x: number, y: number, more: object = {}) => ({
  name,
  type: 'Zone',
  x,
  y,
  width: 30,
  height: 80,
  active: true,
  visible: true,
  input: { enabled: true },
  ...more,
});
const sceneOf = (list: object[], more: Partial<HelpScene> = {}): HelpScene => ({
  game: { canvas: { width: 1600, height: 1200 } },
  registry: { get: () => 2 },
  children: { list },
  ...more,
});
const target = (name: string, x: number, y: number, size = 44): HelpTarget => ({
  name,
  x,
  y,
  w: size,
  h: size,
});

it('gathers what the child can press, once a place, at least as large as a finger', () => {
  const scene = sceneOf([
    zone('a', 100, 100),
    zone('same place', 103, 102),
    zone('off', 200, 100, { input: { enabled: false } }),
    zone('hidden', 300, 100, { visible: false }),
    zone('outside', 801, 100),
    { name: 'picture', type: 'Image', x: 400, y: 100, active: true },
    zone('scaled', 500, 100, { scaleX: -2 }),
  ]);
  expect(gatherHelpTargets(scene)).toEqual([
    { name: 'a', x: 100, y: 100, w: 44, h: 80 },
    { name: 'scaled', x: 500, y: 100, w: 60, h: 80 },
  ]);
});

it('resolves a move by names and points, and drops one that names nothing', () => {
  const targets = [target('a', 10, 10)];
  const scene = sceneOf([zone('quiet', 50, 60, { input: null })]);
  expect(resolveHelpMove(scene, targets, { from: 'a' })?.gesture).toBe('tap');
  expect(resolveHelpMove(scene, targets, { from: 'a', to: 'quiet' })).toMatchObject({
    gesture: 'drag',
    to: { x: 50, y: 60 },
  });
  expect(resolveHelpMove(scene, targets, { from: { x: 5, y: 6 }, gesture: 'scrub' })).toMatchObject({
    from: { name: '', x: 5, y: 6, w: 44 },
  });
  expect(resolveHelpMove(scene, targets, { from: 'a', to: 'nowhere' })).toBeNull();
  const failing = sceneOf([], {
    helpMove() {
      throw new Error('broken');
    },
  });
  expect(nextMove(failing, [])).toBeNull();
});

describe('the hand', () => {
  const drag = { from: target('a', 0, 0), to: target('b', 100, 40), gesture: 'drag' as const };
  it('carries from one control to the other and fades', () => {
    expect(handPose(drag, 0, false)).toEqual({ x: 0, y: 0, pressed: false, opacity: 1 });
    expect(handPose(drag, 1300, false)).toMatchObject({ x: 50, y: 20, pressed: true });
    expect(handPose(drag, 2470, false)).toMatchObject({
      x: 100,
      y: 40,
      pressed: false,
      opacity: expect.closeTo(0.5),
    });
  });
  it('rests half-way with calm motion', () => {
    expect(handPose(drag, 777, true)).toEqual({ x: 50, y: 20, pressed: true, opacity: 1 });
  });
});

it('cuts holes that neither meet nor leave the picture', () => {
  const [a, b] = helpHoles([target('a', 100, 100), target('b', 140, 100)], 800, 600);
  expect(a.rx).toBeCloseTo(20.8);
  expect(b.ry).toBeCloseTo(20.8);
  expect(helpHoles([target('edge', 5, 300)], 800, 600)[0]).toMatchObject({ rx: 14, ry: 32 });
  expect(helpHoles([target('big', 300, 300, 200), target('small', 340, 300)], 800, 600)[1].rx).toBe(32);
});

it('tells a scene only what has changed in its wobble', () => {
  const helpWobble = vi.fn();
  const scene = sceneOf([], { helpWobble });
  const filter = helpWobbleFilter();
  filter(scene, ['a'], []);
  filter(scene, ['a'], []);
  filter(null, [], []);
  filter(scene, [], ['a']);
  expect(helpWobble.mock.calls).toEqual([
    [['a'], []],
    [[], ['a']],
  ]);
});

it.each([
  ['  Stir with the spoon.  ', 'Turn!', 'Stir with the spoon.'],
  ['Fourteen chars', 'Tap!', 'Tap'],
  [undefined, 'Drag!', 'Drag'],
])('speaks an instruction or the gesture: %s', (status, word, spoken) => {
  expect(cueSpeech(status, word)).toBe(spoken);
});

it('every activity has its goal', () => {
  const ids = [...CORE_ACTIVITY_IDS, ...PACK_ACTIVITIES.map(({ id }) => id)];
  expect([...HELP_GOALS.keys()].sort()).toEqual(ids.sort());
});
