// The echo of a small wooden room. All sounds get it, so that they seem to come from the same place.

import { type Layer, layers, RATE, type Signal, samples } from './signal';

const PATHS_MS = [23.1, 27.7, 31.3, 36.1, 41.9, 46.3, 52.7, 58.9];
/** How far the echo's paths change their length. If they stood still, some notes would echo louder than others. */
const SWAY_MS = 0.35;
const DARKNESS = 0.3;
const LEVEL = 0.35;

interface Path {
  samples: Signal;
  length: number;
  /** The part of the sound that is left after one way through the room. */
  keeps: number;
  sway: number;
  heard: number;
}

/** The echo alone, for the left and the right ear. `ring` is its length in seconds, `size` makes the room larger. */
export function echo(dry: Signal, ring: number, size = 1): [Signal, Signal] {
  const length = dry.length + samples(ring);
  const left = new Float64Array(length);
  const right = new Float64Array(length);
  const swing = samples(SWAY_MS / 1000);
  const paths = PATHS_MS.map((ms, index): Path => {
    const way = samples((ms * size) / 1000);
    return {
      samples: new Float64Array(way + 2 * swing + 2),
      length: way,
      keeps: 10 ** ((-3 * way) / (RATE * ring)),
      sway: (2 * Math.PI * (0.31 + 0.13 * index)) / RATE,
      heard: 0,
    };
  });
  for (let now = 0; now < length; now++) {
    let sum = 0;
    for (const path of paths) {
      const size = path.samples.length;
      const back = now + 2 * size - path.length - swing * Math.sin(path.sway * now);
      const whole = Math.floor(back);
      const before = path.samples[whole % size]!;
      const between = before + (path.samples[(whole + 1) % size]! - before) * (back - whole);
      path.heard = between * (1 - DARKNESS) + path.heard * DARKNESS;
      sum += path.heard;
    }
    const input = now < dry.length ? dry[now]! : 0;
    paths.forEach((path, index) => {
      const reflected = (path.heard - sum / 4) * path.keeps;
      path.samples[now % path.samples.length] = reflected + (index % 3 ? input : -input);
      const ear = index % 2 ? right : left;
      ear[now]! += path.heard * (index & 2 ? -LEVEL : LEVEL);
    });
  }
  return [left, right];
}

/** An effect with its echo. */
export function inRoom(dry: Signal, amount = 0.2, ring = 0.5, size = 0.8): Signal {
  return layers([0, dry], [0.004, echo(dry, ring, size)[0], amount] satisfies Layer);
}
