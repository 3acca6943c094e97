// The station on the map: a turtle in its pool, beside a row of flat stones.

import { ball } from '../../../world/kit/drawn';
import { kit, type ReefStation, wideEyes } from '../station';

const STONES = [
  [0.45, 0.9],
  [0.78, 0.62],
  [0.72, 0.2],
  [0.8, -0.22],
  [0.6, -0.6],
  [0.72, -0.95],
] as const;

export const station: ReefStation = {
  width: 2.7,
  depth: 2.7,
  labelHeight: 1.95,
  build(group, animate) {
    kit.box(group, 0x75b6b5, 0, 0.28, 0, 2.2, 0.15, 2.2, 0.05);
    for (const x of [-1.1, 1.1]) kit.box(group, 0xc1bd9e, x, 0.48, 0, 0.18, 0.45, 2.4, 0.06);
    for (const [x, z] of STONES) ball(kit, group, 0xd7dcc1, [x, 0.37, z], 0.17, 0.08, 0.14);

    const turtle = kit.group(group, -0.25, 0.5, 0.1);
    ball(kit, turtle, 0x8fb99a, [0, 0.25, 0], 0.56, 0.3, 0.48);
    ball(kit, turtle, 0x527e6c, [0, 0.38, 0], 0.44, 0.25, 0.36);
    for (const x of [-0.5, 0.5])
      for (const z of [-0.28, 0.3]) ball(kit, turtle, 0x97c7a2, [x, 0.08, z], 0.23, 0.08, 0.16);
    ball(kit, turtle, 0x9dc7a6, [0, 0.25, 0.6], 0.25);
    wideEyes(turtle, 0, 0.3, 0.78);
    animate(turtle, time => {
      turtle.position.y = 0.5 + 0.03 * Math.sin(0.6 * time);
    });
  },
};
