import { BoxGeometry, Mesh, Object3D, PerspectiveCamera } from 'three';
import { describe, expect, it } from 'vitest';
import { CueSizer } from '../../../src/islands/habitat/cueRing';
import { GameplayObserver, type GameplaySample } from '../../../src/islands/habitat/GameplayObserver';

describe('counting a habitat game', () => {
  const start: GameplaySample = { round: 0, steps: [0, 1], mistakes: 0, complete: false };
  it.each<[string, Partial<GameplaySample>, string[]]>([
    ['nothing new', {}, []],
    ['two steps at once', { steps: [1, 2] }, ['progress']],
    ['a step that was not there before', { steps: [0, 1, 1] }, []],
    ['a step back', { steps: [0, 0] }, []],
    [
      'a mistake and the end',
      { mistakes: 1, steps: [1, 1], complete: true },
      ['retry', 'progress', 'complete'],
    ],
    ['another round', { round: 1, steps: [1, 1], mistakes: 2 }, ['replay']],
  ])('tells %s', (_, change, told) => {
    const calls: string[] = [];
    const note = (name: string) => () => {
      calls.push(name);
    };
    const sink = {
      collecting: true,
      replay: note('replay'),
      retry: note('retry'),
      progress: note('progress'),
      complete: note('complete'),
    };
    const observer = new GameplayObserver(sink);
    observer.observe(start);
    observer.observe({ ...start, ...change });
    expect(calls).toEqual(told);
    // Without consent nothing is remembered, so the next sample counts as the first.
    sink.collecting = false;
    observer.observe(start);
    sink.collecting = true;
    observer.observe({ ...start, round: 9 });
    expect(calls).toEqual(told);
  });
});

it('the ring leaves the thing clear, and is never too small to see', () => {
  const camera = new PerspectiveCamera(48, 1, 0.1, 100);
  camera.position.z = 10;
  camera.updateMatrixWorld();
  const H = 600;
  const pixels = (size: number) => {
    const thing = new Mesh(new BoxGeometry(size, size, size));
    const ring = new Object3D();
    new CueSizer().place(ring, { name: 'thing', object: thing }, { camera, H }, 3, true);
    return (ring.scale.x * H) / (10 * Math.tan((24 * Math.PI) / 180));
  };
  const across = (size: number) => (size * Math.sqrt(2) * H) / (2 * 10 * Math.tan((24 * Math.PI) / 180));
  expect(pixels(0.1)).toBeCloseTo(56, 6);
  expect(pixels(2)).toBeCloseTo(across(2) + 16, 6);
});
