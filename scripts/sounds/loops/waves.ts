// The sound of the sea: each wave rises, breaks, runs up the sand and sinks into it.

import { air } from '../instruments';
import { filter, type Line, line, noise, type Signal, samples } from '../signal';

const SECONDS = 36;

/** For each wave: the second at which it breaks, its size, and its place between left (-1) and right (1). */
const WAVES = [
  [3.4, 1, -0.3],
  [10.8, 0.72, 0.4],
  [17.2, 0.92, -0.1],
  [24.6, 0.6, 0.5],
  [30.6, 0.8, -0.5],
] as const;

interface Movement {
  /** In seconds after the wave breaks. */
  begins: number;
  length: number;
  pitch: Line;
  level: Line;
}

const MOVEMENTS: readonly Movement[] = [
  // The wave rises, far off and low.
  { begins: -3, length: 5.5, pitch: line('0:170 3:430 5.5:220'), level: line('0:0 2.9:.5 5.5:0') },
  // It breaks.
  { begins: -0.15, length: 3, pitch: line('0:480 .4:1150 3:600'), level: line('0:0 .45:.5 1.2:.24 3:0') },
  // It runs up the beach.
  {
    begins: 0.3,
    length: 4.2,
    pitch: line('0:1000 1.6:1800 4.2:1300'),
    level: line('0:0 .9:.26 2:.17 4.2:0'),
  },
  // It sinks away, and the sand fizzes.
  { begins: 1.6, length: 5, pitch: line('0:2400 5:3600'), level: line('0:0 1.3:.09 2.5:.06 5:0') },
];

/** Noise that loops without a seam: the filter runs twice, so that it begins in the state in which it ends. */
function endless(pitch: number): Signal {
  const once = noise(SECONDS);
  const twice = new Float64Array(once.length * 2);
  twice.set(once);
  twice.set(once, once.length);
  return filter(twice, 'band', pitch, 0.5).slice(once.length);
}

export function waves(): Signal[] {
  return [-1, 1].map(ear => {
    const foam = endless(1500);
    const sea = endless(320).map((sample, index) => sample * 0.16 + foam[index]! * 0.022);
    for (const [breaks, size, side] of WAVES) {
      const near = size * (1 + 0.35 * ear * side);
      for (const { begins, length, pitch, level } of MOVEMENTS) {
        const swell = air(length, pitch, 0.6, level);
        const start = samples(SECONDS + breaks + begins);
        swell.forEach((sample, index) => {
          sea[(start + index) % sea.length]! += sample * near;
        });
      }
    }
    return sea;
  });
}
