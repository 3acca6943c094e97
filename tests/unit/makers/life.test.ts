import { Group, type Object3D } from 'three';
import { describe, expect, it, vi } from 'vitest';
import { MAKER_KINDS, type MakerKind } from '../../../src/islands/packs/makers/kinds';
import { MAKER_VISITORS, MakerLife } from '../../../src/islands/packs/makers/life';
import { SOLID_NAMES } from '../../../src/islands/packs/makers/life/ground';
import { SWAYING } from '../../../src/islands/packs/makers/life/movingScenery';
import { placeOf } from '../../../src/islands/packs/makers/place';
import { buildMakerSetting } from '../../../src/islands/packs/makers/setting';
import { objectsNamed } from '../../../src/world/kit/objectsNamed';
import { testStage } from '../testStage';

const FRAME = 0.05;
const SCREENS = [
  [390, 844],
  [844, 390],
  [1280, 720],
] as const;

function workshop(kind: MakerKind, [W, H]: readonly [number, number], calm = false) {
  const stage = testStage(W, H);
  const { world } = buildMakerSetting(stage, kind);
  const voice = vi.fn();
  const life = new MakerLife(stage, world, kind, {
    voice,
    calm: () => calm,
    playing: () => false,
    taken: () => [],
    hero: () => new Group(),
  });
  const run = (until: () => boolean) => {
    for (let seconds = 0; !until(); seconds += FRAME) {
      if (seconds > 40) throw new Error(`It stays ${life.visitor?.state}`);
      life.update(FRAME);
    }
  };
  return { life, voice, run, world };
}

const isWhole = (world: Object3D) => {
  let whole = true;
  world.traverse(({ position, quaternion, scale }) => {
    whole &&= [...position.toArray(), ...quaternion.toArray(), ...scale.toArray()].every(Number.isFinite);
  });
  return whole;
};

describe.each(MAKER_KINDS)('%s', kind => {
  it.each(SCREENS)('has room for a visitor on %i × %i', (...screen) => {
    const { life } = workshop(kind, screen);
    const places = MAKER_VISITORS[kind].map(visitor => life.places(visitor).length);
    expect(Math.max(...places)).toBeGreaterThan(0);
  });

  it.each([false, true])('is visited by animals that answer a tap and go (calm motion: %s)', calm => {
    const { life, voice, run, world } = workshop(kind, SCREENS[2], calm);
    for (const visitor of MAKER_VISITORS[kind]) {
      for (const tapped of [true, false]) {
        expect(life.force(visitor), visitor).toBe(true);
        expect(life.force(visitor), visitor).toBe(false);
        expect(life.tap(life.visitor!)).toBe(false);
        run(() => life.visitor?.state === 'idle');
        voice.mockClear();
        const { x, y } = life.visitor!;
        expect(life.tap({ x: x + 200, y })).toBe(false);
        if (tapped) expect(life.tap({ x, y }), visitor).toBe(true);
        run(() => life.visitor === null);
        expect(voice.mock.calls.length > 0, visitor).toBe(tapped);
        expect(isWhole(world), visitor).toBe(true);
      }
    }
  });
});

it('lets a cat that was tapped late sleep on when its visit should be over', () => {
  const { life, run } = workshop('loom', SCREENS[2]);
  const wait = (seconds: number) => {
    for (let time = 0; time < seconds; time += FRAME) life.update(FRAME);
  };
  life.force('cat');
  wait(11.5);
  expect(life.tap(life.visitor!)).toBe(true);
  run(() => life.visitor?.state === 'sleep');
  wait(6);
  expect(life.visitor?.state).toBe('sleep');
});

it('finds everything that it looks for by name', () => {
  const worlds = MAKER_KINDS.map(kind => ({
    setting: placeOf(kind).setting,
    world: buildMakerSetting(testStage(), kind).world,
  }));
  const isSomewhere = (name: string, setting?: string) =>
    worlds.some(
      place => (!setting || place.setting === setting) && objectsNamed(place.world, name).length > 0,
    );
  const others = ['maker-cloud', 'harbour-glint', 'harbour-moored-boat', 'harbour-beacon', 'harbour-chimney'];
  const holes = ['studio-mouse-hole', 'toy-yard-mouse-gap'];
  expect([...Object.keys(SWAYING), ...others, ...holes].filter(name => !isSomewhere(name))).toEqual([]);
  for (const [setting, names] of Object.entries(SOLID_NAMES))
    expect(names.filter(name => !isSomewhere(name, setting))).toEqual([]);
});

it('marks its living things for outside tools', () => {
  const { life, world } = workshop('boat', SCREENS[2]);
  const marks: string[] = [];
  world.traverse(({ userData: { alive, bird, perches } }) => {
    if (bird) marks.push(`${alive} ${bird} ${perches?.length ?? ''}`);
  });
  expect(new Set(marks)).toEqual(new Set(['true gull ', 'true perched 3']));
  expect([life.force('cat'), life.force(), life.visitor?.kind]).toEqual([false, true, 'duck']);
});
