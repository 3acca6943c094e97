import { expect, it } from 'vitest';
import {
  TRAIN_LOOP_LENGTH,
  trainLoopPoint,
  trainStopDistance,
} from '../../../src/islands/packs/makers/games/train/loop';
import { trainStartTurns, trainTrackTurns } from '../../../src/islands/packs/makers/games/train/round';

it('leads round without a jolt, the train always facing along the track', () => {
  const step = 0.01;
  for (let distance = -1; distance < TRAIN_LOOP_LENGTH; distance += step) {
    const [here, next] = [distance, distance + step].map(trainLoopPoint);
    expect(next.x - here.x).toBeCloseTo(step * Math.cos(here.heading), 3);
    expect(next.z - here.z).toBeCloseTo(-step * Math.sin(here.heading), 3);
  }
});

it('stops before the first piece that lies wrong, whatever comes after it', () => {
  const wrong = (...pieces: number[]) =>
    trainStopDistance(trainTrackTurns().map((turns, i) => turns + Number(pieces.includes(i))));
  expect(wrong()).toBe(TRAIN_LOOP_LENGTH);
  expect(wrong(4, 0)).toBe(0);
  expect(wrong(5, 3)).toBeCloseTo(1.05 - 0.38);
  expect(wrong(1, 0, 3)).toBeCloseTo(2.699 - 0.38, 3);
  expect(wrong(3)).toBeCloseTo(4.574 - 0.38, 3);
  expect(trainStopDistance(trainStartTurns(1))).toBeGreaterThan(0);
});
