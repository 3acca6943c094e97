// The station on the map: a bench with a necklace on it.

import { ball, type Point } from '../../../world/kit/drawn';
import { TAU } from '../../../world/kit/shapes';
import { kit, type ReefStation, tube } from '../station';

export const station: ReefStation = {
  width: 2.4,
  depth: 1.8,
  labelHeight: 2.25,
  build(group) {
    const wood = 0xb99268;
    kit.box(group, wood, 0, 0.6, 0, 1.9, 0.85, 1.2, 0.05);
    kit.box(group, 0xe5c791, 0, 1.03, 0, 2, 0.14, 1.3, 0.05);
    kit.box(group, wood, 0, 1.5, -0.6, 1.9, 0.9, 0.13, 0.05).rotation.x = -0.2;
    for (const x of [-0.63, 0.63]) kit.box(group, 0xf0d9a4, x, 0.6, 0.62, 0.12, 0.9, 0.06, 0.03);

    const necklace = (turn: number, height: number): Point => [
      0.64 * Math.cos(turn * TAU),
      height,
      0.4 * Math.sin(turn * TAU),
    ];
    tube(
      group,
      0x735979,
      0.035,
      Array.from({ length: 17 }, (_, j) => necklace((j % 16) / 16, 1.18)),
    );
    const pearls = [0xf1c3a2, 0xb6a6d5, 0x89c9bf];
    for (let i = 0; i < 8; i++) ball(kit, group, pearls[i % 3], necklace(i / 8, 1.19), 0.14);
  },
};
