import {
  BoxGeometry,
  type BufferGeometry,
  Mesh,
  type Object3D,
  SphereGeometry,
  Sprite,
  Vector3,
} from 'three';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import type { ActivityStage } from '../../src/activities/ActivityStage';
import { AmbientDirector, type AmbientOptions } from '../../src/activities/ambient/AmbientDirector';
import { type AmbientSpot, AmbientVisitor } from '../../src/activities/ambient/AmbientVisitor';
import { HummingbirdVisitor } from '../../src/activities/ambient/hummingbird';
import { RabbitVisitor } from '../../src/activities/ambient/rabbit';
import { ambientShapeKit } from '../../src/activities/ambient/shapeKit';
import { SnailVisitor } from '../../src/activities/ambient/snail';
import { discOf, type Taken } from '../../src/activities/guests/Room';
import { VisitorVoice } from '../../src/activities/guests/VisitorVoice';
import { testStage } from './testStage';

const STEP = 0.05;
const W = 1000;
const H = 700;
const at = new Vector3(-1, 1, 0);
const SPOT: AmbientSpot = {
  at,
  from: new Vector3(-2, 1, -1),
  to: new Vector3(0, 1, 0),
  heading: -1,
  side: -1,
};

let stage: ActivityStage;
let taken: Taken[];
let paused: boolean;
let calm: boolean;
const stop = vi.fn();
const play = vi.fn(() => stop);
const options = (): AmbientOptions => ({
  taken: () => taken,
  paused: () => paused,
  calm: () => calm,
  play,
  random: () => 0.5,
});

beforeEach(() => {
  vi.clearAllMocks();
  taken = [];
  paused = calm = false;
  stage = testStage(W, H);
  stage.setPerspective({ position: [0, 5, 14], target: [0, 1, 0] });
});

const KINDS = { rabbit: RabbitVisitor, snail: SnailVisitor, hummingbird: HummingbirdVisitor };
type Kind = keyof typeof KINDS;

function host(kind: Kind, spots = [SPOT]): AmbientDirector {
  const voice = new VisitorVoice(play);
  return new AmbientDirector(
    stage,
    [new KINDS[kind](ambientShapeKit(stage), spots, voice)],
    options(),
    voice,
  );
}

/** Runs frames until the condition holds. Returns how many seconds that took. */
function run(seconds: number, until = () => false): number {
  let time = 0;
  for (; time < seconds && !until(); time += STEP) stage.render(STEP * 1000);
  return time;
}

const tapFocus = (director: AmbientDirector) => director.tap(director.state.x!, director.state.y!);
const pose = (object: Object3D) => {
  const parts: number[] = [];
  object.traverse(part =>
    parts.push(...part.matrix.compose(part.position, part.quaternion, part.scale).elements),
  );
  return parts;
};

describe.each([
  { kind: 'rabbit', arrives: 0.84, tones: 4, gone: 3.64 },
  { kind: 'snail', arrives: 1.4, tones: 4, gone: 2.8 + 0.78 / 0.3 + 1 },
  { kind: 'hummingbird', arrives: 1.1, tones: 3, gone: 2.15 },
] as const)('a $kind', ({ kind, arrives, tones, gone }) => {
  it('comes by itself, stays a while and leaves', () => {
    const director = host(kind);
    const [visitor] = director.visitors;
    expect(run(30, () => visitor.object.visible)).toBeCloseTo(14.5, 0);
    expect(run(5, () => visitor.phase === 'stay')).toBeCloseTo(arrives, 0);
    expect(director.summon(kind)).toBe(false);
    expect(run(30, () => visitor.phase === 'leave')).toBeCloseTo(17 - arrives, 0);
    expect(tapFocus(director)).toBe(false);
    run(20, () => !director.current);
    expect(visitor.object.visible).toBe(false);
    expect(director.state.wait).toBeCloseTo(32.5, 0);
  });

  it('answers a tap with a show and its tones, then is gone', () => {
    const director = host(kind);
    const [visitor] = director.visitors;
    director.summon(kind);
    run(2.1);
    const { x, y } = director.state;
    expect(director.tap(x! + 90, y!)).toBe(false);
    expect(director.tap(x! + 35, y!)).toBe(true);
    expect(tapFocus(director)).toBe(false);
    expect(run(20, () => visitor.phase === 'away')).toBeCloseTo(gone, 0);
    expect(play).toHaveBeenCalledTimes(tones);
  });

  it('never jumps, whenever the tap comes, and when none does', () => {
    const director = host(kind);
    const [visitor] = director.visitors;
    const before = new Vector3();
    for (const tapped of [0.1, 0.3, 0.5, 0.8, 1.2, 3, undefined]) {
      director.summon(kind);
      run(tapped ?? 3);
      if (tapped) tapFocus(director);
      expect(visitor.phase).toBe(tapped ? 'react' : 'stay');
      let longest = 0;
      before.copy(visitor.focus);
      run(40, () => {
        longest = Math.max(longest, before.distanceTo(visitor.focus));
        before.copy(visitor.focus);
        return !director.current;
      });
      expect(longest / STEP).toBeLessThan(9);
    }
  });

  it('stands still while the game is paused, and its tones are cut for good', () => {
    const director = host(kind);
    const [visitor] = director.visitors;
    director.summon(kind);
    run(2);
    tapFocus(director);
    run(STEP);
    const heard = play.mock.calls.length;
    expect(heard).toBeGreaterThan(0);
    paused = true;
    const before = pose(visitor.object);
    run(60);
    expect(pose(visitor.object)).toEqual(before);
    expect(stop).toHaveBeenCalledTimes(heard);
    expect(tapFocus(director)).toBe(false);
    paused = false;
    run(20, () => !director.current);
    expect(play).toHaveBeenCalledTimes(heard);
  });

  it('sits at its place under calm motion, and vanishes at a tap with one tone', () => {
    calm = true;
    const director = host(kind);
    const [visitor] = director.visitors;
    director.summon(kind);
    const before = pose(visitor.object);
    run(5);
    expect(pose(visitor.object)).toEqual(before);
    expect(visitor.phase).toBe('stay');
    tapFocus(director);
    expect(visitor.object.visible).toBe(false);
    run(2 * STEP);
    expect(play).toHaveBeenCalledTimes(1);
    expect(director.current).toBeUndefined();
  });

  it.each(['react', 'leave'])('is gone when calm motion begins in the middle of "%s"', phase => {
    const director = host(kind);
    director.summon(kind);
    run(2);
    if (phase === 'react') tapFocus(director);
    else director.current?.leave(false);
    run(0.3);
    expect(director.current?.phase).toBe(phase);
    calm = true;
    run(STEP);
    expect(director.current).toBeUndefined();
    expect(director.state.wait).toBeGreaterThan(20);
  });
});

it('shows the whole snail under calm motion, eyes and all', () => {
  calm = true;
  const director = host('snail');
  director.summon('snail');
  const small: number[] = [];
  director.visitors[0].object.traverseVisible(part => {
    if (part.scale.x < 0.5) small.push(part.scale.x);
  });
  expect(small).toEqual([]);
});

it('lets a snail on a short path sit at its end, its trail fade, and sink from there', () => {
  const short = { ...SPOT, to: at.clone().setX(-0.8) };
  const director = host('snail', [short]);
  const [snail] = director.visitors;
  const trail = () =>
    snail.object.children.filter(({ name, visible }) => name.endsWith('trail') && visible).length;
  director.summon('snail');
  run(4);
  expect(snail.focus.x).toBeCloseTo(-0.8);
  expect(trail()).toBe(2);
  run(9);
  expect(trail()).toBe(0);
  snail.leave(false);
  expect(run(5, () => snail.phase === 'away')).toBeCloseTo(1.2, 0);
});

it.each([-1, 1])('sends a hummingbird off on its own side (%d)', side => {
  const director = host('hummingbird', [{ at: new Vector3(side, 1, 0), heading: 0, side }]);
  const [bird] = director.visitors;
  director.summon('hummingbird');
  run(2);
  tapFocus(director);
  run(2);
  expect(bird.focus.x * side).toBeGreaterThan(5);
  expect(bird.focus.y).toBeGreaterThan(2);
});

describe('a place', () => {
  const seenAt = (x: number, y: number, z: number) => {
    const disc = discOf(stage, { middle: new Vector3(x, y, z), radius: 1 });
    return { x: disc.x, y: disc.y };
  };

  it('is tried again after 4 to 8 seconds when a control covers it and all around it', () => {
    const director = host('rabbit');
    taken = [{ corners: [seenAt(-1, 1, 0)], r: 300 }];
    expect(director.summon('rabbit')).toBe(false);
    expect(director.state.wait).toBe(6);
    taken = [{ corners: [seenAt(-1, 1, 0)], r: 10 }];
    run(6.1);
    expect(director.current?.kind).toBe('rabbit');
    expect(director.current?.spot?.at.x).not.toBe(-1);
  });

  it("behind scenery isn't used", () => {
    const director = host('rabbit');
    const wall = (geometry: BufferGeometry) => {
      const mesh = new Mesh(geometry);
      mesh.position.set(0, 2, 4);
      stage.root.add(mesh);
      return mesh;
    };
    const sprite = new Sprite();
    sprite.position.set(-0.5, 2.5, 7);
    sprite.scale.setScalar(5);
    stage.root.add(sprite);
    const usable = () => director.diagnose('rabbit')[0].usable;
    expect(usable()).toBe(true);
    for (const shape of [new BoxGeometry(12, 8, 0.2), new SphereGeometry(5, 64, 64)]) {
      const mesh = wall(shape);
      expect(usable()).toBe(false);
      mesh.visible = false;
      expect(usable()).toBe(true);
    }
  });

  it("isn't needed by a visitor that only passes: it may pass behind things, but not in front of them", () => {
    const way = [-2, -1, 0, 1, 2].map(x => new Vector3(x, 1, 0));
    class Glider extends AmbientVisitor {
      override samples = () => way;
      protected animate() {}
    }
    const voice = new VisitorVoice(play);
    const director = new AmbientDirector(stage, [new Glider('glider', 0.5, [SPOT], voice)], options(), voice);
    const usable = () => director.diagnose('glider')[0].usable;
    const there = { corners: [seenAt(0, 1, 0)], r: 10 };
    taken = [{ ...there, depth: 5 }];
    expect(usable()).toBe(true);
    taken = [{ ...there, depth: 30 }];
    expect(usable()).toBe(false);
  });
});

it('keeps the stops of the six newest tones', () => {
  const voice = new VisitorVoice(play);
  voice.say(Array.from({ length: 7 }, (_, k) => [0.1 * k, 440, 0.1] as const));
  voice.step(0.35);
  expect(play).toHaveBeenCalledTimes(4);
  voice.step(1);
  voice.hush();
  expect(stop).toHaveBeenCalledTimes(6);
});
