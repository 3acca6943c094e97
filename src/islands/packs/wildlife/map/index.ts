// The jungle on the sea: its river and trees, and at every station the animal that waits there.

import { CatmullRomCurve3, type Object3D, Vector3 } from 'three';
import { ribbonAlong } from '../../../../world/kit/drawn';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { TAU } from '../../../../world/kit/shapes';
import type { IslandMapContext } from '../../../../world/types';
import { BIOME_PALETTES, BIOME_STATION_SPOTS, type Biome, WILDLIFE_CONFIGS } from '../config';
import { type AnimalRig, WildlifeKit } from '../kit';
import { jungleOutline, jungleTerrain } from './terrain';

const STATION = { height: 0.55, label: 2.65, ring: 1.15 };
const RIVER = [
  [0.1, 0.56, -5.1],
  [-1, 0.56, -1.5],
  [1.6, 0.56, 0.2],
  [4.4, 0.56, 3.1],
] as const;
const RIVER_HALF_WIDTH = 0.38;
const BUSH = 0.24;
const TREE_ANGLES = [2.5, 2.75, 3.5, 3.76, 4.18, 4.6, 5.02];
const FERNS = [
  [-4.8, -0.4],
  [4.7, 0.05],
  [-1.8, 4.5],
  [1.65, -4.8],
];

export function biomeMap({ root, game, animate }: IslandMapContext, biome: Biome): void {
  const kit = new WildlifeKit(true);
  const spots = BIOME_STATION_SPOTS[biome];
  const river = new CatmullRomCurve3(RIVER.map(point => new Vector3(...point)));
  jungleTerrain(kit.c, root, animate, river);
  watercourseRibbon(kit.c, root, BIOME_PALETTES[biome].water, river, RIVER_HALF_WIDTH);

  TREE_ANGLES.forEach((angle, k) => {
    const distance = Math.min(5, 0.9 * jungleOutline(Math.PI / 2 - angle));
    const tree = kit.plant(biome);
    tree.position.set(Math.sin(angle) * distance, 0.57, Math.cos(angle) * distance);
    tree.scale.setScalar(k % 2 ? 1.15 : 0.9);
    root.add(tree);
    animate(tree, time => {
      tree.rotation.z = 0.018 * Math.sin(0.7 * time + k);
    });
  });
  for (const [x, z] of FERNS)
    for (let i = 0; i < 5; i++) {
      const leaf = kit.c.group(root, x, 0.6, z);
      leaf.rotation.y = 1.2 * i;
      kit.c.sphere(leaf, 0x4c9458, 0.34, 0.16, 0, 0.4, 0.04, 0.11).rotation.z = 0.45;
    }

  WILDLIFE_CONFIGS.filter(config => config.biome === biome).forEach((config, k) => {
    const [x, z] = spots[k];
    const station = kit.landmark(config);
    station.name = config.id;
    station.position.set(x, STATION.height, z);
    root.add(station);
    game(config.id, station, new Vector3(x, STATION.label, z), STATION.ring);
    const animal = station.userData.animated;
    const { head, wings } = animal.userData.rig as AnimalRig;
    const idle = (time: number) => {
      if (head) head.rotation.z = 0.035 * Math.sin(1.3 * time + k);
      else
        wings.forEach((wing, side) => {
          wing.rotation.y = (side ? -0.3 : 0.3) * Math.sin(3 * time + k);
        });
    };
    animate(station, idle, ...(head ? [head] : wings));
    for (let stone = 1; stone <= 4; stone++)
      kit.c.sphere(root, 0xc9b585, (x * stone) / 5, 0.565, (z * stone) / 5, 0.22, 0.035, 0.17).castShadow =
        false;
  });

  const water = river.getSpacedPoints(40);
  for (let j = 0; j < 18; j++) {
    const distance = 2.1 + 0.55 * (j % 6);
    const x = Math.sin(2.4 * j) * distance;
    const z = Math.cos(2.4 * j) * distance;
    const free = spots.every(([spotX, spotZ]) => Math.hypot(x - spotX, z - spotZ) >= 1.25);
    const dry = water.every(at => Math.hypot(x - at.x, z - at.z) >= RIVER_HALF_WIDTH + BUSH);
    if (free && dry) kit.c.sphere(root, 0x689257, x, 0.62, z, BUSH, 0.16, 0.2).rotation.y = (j * TAU) / 5;
  }
}

function watercourseRibbon(
  kit: MeshKit,
  parent: Object3D,
  colour: number,
  river: CatmullRomCurve3,
  halfWidth: number,
): void {
  const ribbon = ribbonAlong(kit, parent, colour, river, halfWidth, RIVER[0][1], jungleOutline);
  ribbon.name = 'map-watercourse';
}
