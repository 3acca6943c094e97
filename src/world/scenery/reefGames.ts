// The five reef game stations of the underwater kingdom, each on its pedestal.

import { Vector3 } from 'three';
import { UNDERWATER_ACTIVITIES } from '../../islands/underwater';
import { kit, type ReefStation, tube } from '../../islands/underwater/station';
import { ball } from '../kit/drawn';
import type { IslandMapContext } from '../types';

/** The centres of the underwater kingdom's five reef game stations. */
const REEF_STATION_SPOTS: readonly (readonly [x: number, z: number])[] = [
  [-3.8, -2.2],
  [-3.6, 2.1],
  [0, 3.7],
  [3.6, 1.6],
  [3.7, -2.6],
];
/** Other things stand no nearer to a station than this. */
const REEF_STATION_CLEARANCE = 1.7;
const GROUND = 0.34;
const PEDESTAL = { colour: 0xcabf9f, height: 0.24 };

/** A scallop with its pearl, and bubbles that rise from it. */
const bubbles: ReefStation = {
  width: 2.4,
  depth: 1.9,
  labelHeight: 2.4,
  build(group, animate) {
    ball(kit, group, 0xc7add6, [0, 0.28, 0], 1.05, 0.22, 0.78);
    ball(kit, group, 0xd8c4e5, [0, 1.05, -0.5], 1, 0.8, 0.16).rotation.x = -0.3;
    for (let k = -2; k <= 2; k++)
      tube(group, 0xf7e0d5, 0.035, [
        [0.1 * k, 0.3, 0],
        [0.26 * k, 0.9, -0.47],
        [0.3 * k, 1.65, -0.7],
      ]);
    ball(kit, group, 0xf8e7d4, [0, 0.47, 0.15], 0.38);
    for (let i = 0; i < 3; i++) {
      const height = 0.85 + 0.35 * i;
      const bubble = ball(kit, group, 0xb5e5df, [(i - 1) * 0.55, height, 0.2], 0.18 + 0.035 * i);
      animate(bubble, time => {
        bubble.position.y = height + 0.07 * Math.sin(time + i);
      });
    }
  },
};

/** In the order of REEF_STATION_SPOTS. */
const STATIONS = [{ id: 'bubbles', station: bubbles }, ...UNDERWATER_ACTIVITIES];

export function buildReefGames({ root, animate, game }: IslandMapContext): void {
  STATIONS.forEach(({ id, station }, index) => {
    const [x, z] = REEF_STATION_SPOTS[index];
    const group = kit.group(root, x, GROUND, z);
    group.name = id;
    const { width, depth, labelHeight, build } = station;
    const { colour, height } = PEDESTAL;
    kit.box(group, colour, 0, height / 2, 0, width, height, depth, 0.08).castShadow = false;
    build(group, animate);
    game(id, group, group.position.clone().add(new Vector3(0, labelHeight, 0)));
  });
}

export function nearReefStation(x: number, z: number): boolean {
  return REEF_STATION_SPOTS.some(([sx, sz]) => Math.hypot(x - sx, z - sz) < REEF_STATION_CLEARANCE);
}
