// The main island: plinth, palms, path and trees, and the places where its activities begin.

import { type Group, Vector3 } from 'three';
import { surfRing } from '../kit/coastline';
import type { Point } from '../kit/drawn';
import { createMeshKit } from '../kit/meshKit';
import { harmonicOutline } from '../kit/outlines';
import { seededRandom } from '../kit/random';
import { TAU } from '../kit/shapes';
import { cottage } from './cottage';
import { fireflyFlowers } from './fireflyFlowers';
import { iceCreamCart } from './iceCreamCart';
import { islandCat } from './islandCat';
import { jetty } from './jetty';
import { mapGroup, mapSphere, withBatchKit } from './mapMeshes';
import { musicTree } from './musicTree';
import { palmTree } from './palmTree';
import { pearlShell } from './pearlShell';
import { planter } from './planter';
import { flower, tree } from './plants';
import { plinth, plinthHeight } from './plinth';
import type { SceneryMap } from './SceneryMap';
import { ship } from './ship';

export const MAIN_ISLAND_RADIUS = 6;
const FLOWER_COLOURS = [0xffd98a, 0xf3b5b9, 0xf9eed3];
const PALMS = [
  { x: -4.2, z: 3, height: 3.4, lean: 0.55, turn: -2.52 },
  { x: 5.2, z: -2.2, height: 2.6, lean: 0.5, turn: 0.38 },
];
const TREES = [
  [-4, -1, 1.05],
  [-3, -3, 0.9],
  [3.8, -1, 0.85],
  [1.5, -3.5, 0.7],
  [-4.5, 0.7, 0.65],
] as const;

export function buildIsland(map: SceneryMap): void {
  const body = mapGroup(map.mainLand);
  const kit = createMeshKit({ batch: true });
  withBatchKit(kit, () => {
    plinth(body, MAIN_ISLAND_RADIUS);
    surfRing(kit, map.mainLand, harmonicOutline(4.45), map.actor, 0.98, 1.24);
    PALMS.forEach(({ x, z, height, lean, turn }, p) => {
      const { crowns } = palmTree(kit, body, x, 0.8, z, height, lean, turn);
      crowns.forEach((crown, c) => {
        map.actor(crown, time => {
          crown.rotation.x = 0.05 * Math.sin(time * (0.8 + 0.23 * c) + p);
          crown.rotation.z = 0.06 * Math.sin(time * (0.6 + 0.17 * c) + 2 * p);
        });
      });
    });
    // What is built after this carries no id of its own: taps on it reach the ground behind.
    map.interactive(body, 'main');
    map.landmark('main', new Vector3(0, 1.2, 3.8), 'sea');

    path(body);
    flowerBeds(body);
    for (const [x, z, scale] of TREES) tree(body, x, z, scale);
    stations(map, body);
    jetty(map.mainLand, -3, 5, map.actor);
    islandCat(body, -1.35, 1, 1.1, map.actor);
  });
}

function path(body: Group): void {
  for (let i = 0; i < 39; i++) {
    const angle = (i / 39) * TAU;
    const stone = mapSphere(
      body,
      0xffebc4,
      3.8 * Math.cos(angle),
      1.05,
      2.65 * Math.sin(angle),
      0.32,
      0.035,
      0.23,
    );
    stone.rotation.y = angle;
    stone.castShadow = false;
  }
}

function flowerBeds(body: Group): void {
  const draw = seededRandom(4);
  for (let i = 0; i < 28; i++) {
    const angle = draw() * TAU;
    const distance = 3 + draw() * 2.3;
    const x = distance * Math.cos(angle);
    const z = distance * Math.sin(angle) * 0.7;
    flower(
      body,
      x,
      z,
      FLOWER_COLOURS[i % FLOWER_COLOURS.length],
      0.12,
      plinthHeight(MAIN_ISLAND_RADIUS, x, z),
    );
  }
}

function stations(map: SceneryMap, body: Group): void {
  const { actor } = map;
  const station = (id: string, at: Point, label: Point, build: (group: Group) => void) => {
    const group = mapGroup(body, ...at);
    build(group);
    map.interactive(group, id);
    map.landmark(id, new Vector3(...label), 'island');
  };
  station('music', [-0.4, 1, -2.1], [-0.4, 4.5, -2.1], group => musicTree(group, actor));
  station('fireflies', [-2.7, 0, 3.5], [-2.7, 2.1, 3.5], group =>
    fireflyFlowers(group, actor, (x, z) => plinthHeight(MAIN_ISLAND_RADIUS, x - 2.7, z + 3.5)),
  );
  station('drawing', [-3, 1, 1.1], [-3, 2.55, 1.1], cottage);
  station('icecream', [2.7, 1, 1], [3, 3, 1.1], iceCreamCart);
  station('garden', [0, 0, 2.7], [0, 1.8, 3.2], group => planter(group, actor));
  station('portal', [4.3, 0.9, -0.3], [5, 1.2, -0.3], pearlShell);

  const boat = ship(map.mainLand, -3, -0.28, 7.8);
  actor(boat, time => {
    boat.position.y = -0.28 + 0.045 * Math.sin(time);
    boat.rotation.z = 0.04 * Math.sin(0.7 * time);
  });
  map.interactive(boat, 'pirate');
  map.landmark('pirate', new Vector3(-3, 1.8, 8), 'island');
}
