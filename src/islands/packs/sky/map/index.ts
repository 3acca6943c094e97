// The two islands in the sky: six stations each, with stepping stones to them from the island's middle.

import { type Group, type Object3D, Vector3 } from 'three';
import type { Animate, IslandMapContext, MapUpdate } from '../../../../world/types';
import { createSkyKit, SKY_COLORS, type SkyKit } from '../kit';
import { cloudCityTerrain } from './cloudCity';
import { cottonSkyTerrain } from './cottonSky';
import { SKY_STATION_SPOTS, skyStill } from './layout';
import { type BuildStation, Station } from './Station';

const PLACE = { height: 0.9, label: 3.6, ring: 1.15 };

const STATIONS = import.meta.glob<BuildStation>('../games/*/station.ts', { eager: true, import: 'station' });

interface SkyStationGame {
  id: string;
  /** The scene's class, which is also the name of the folder that the station is in. */
  scene: string;
  /** What the station's hero is, such as a kite. It decides how the hero moves. */
  hero: string;
}

export function skyIslandMap(
  { root, game, animate }: IslandMapContext,
  games: readonly SkyStationGame[],
  cotton: boolean,
): void {
  const kit = createSkyKit(true);
  const terrain = cotton ? cottonSkyTerrain : cloudCityTerrain;
  terrain(kit, root, animate);
  games.forEach(({ id, scene, hero: kind }, index) => {
    const [x, z] = SKY_STATION_SPOTS[index];
    steppingStones(kit, root, x, z, cotton);
    const station = kit.group(root, x, PLACE.height, z);
    const hero = skyStation(kit, station, scene, index, cotton);
    game(id, station, new Vector3(x, PLACE.label, z), PLACE.ring);
    const idle = heroMotion(hero, kind, index);
    if (idle)
      animate(hero, time => {
        if (!skyStill()) idle(time);
      });
  });
  centrepiece(kit, root, cotton, animate);
  for (const side of [-1, 1]) bench(kit, root, 1.5 * side);
}

/** Builds a station into the group and returns its hero. */
function skyStation(kit: SkyKit, group: Group, scene: string, index: number, cotton: boolean): Object3D {
  kit.box(group, cotton ? 0xe1bdac : 0xc1cfd4, 0, -0.17, 0, 2.3, 0.22, 1.9, 0.25);
  return STATIONS[`../games/${scene}/station.ts`](new Station(kit, group, SKY_COLORS[index]));
}

function heroMotion(hero: Object3D, kind: string, index: number): MapUpdate | undefined {
  const built = hero.position.y;
  switch (kind) {
    case 'carousel':
      return time => {
        hero.rotation.y = 0.25 * time;
      };
    case 'kite':
    case 'balloon':
    case 'cloud':
      return time => {
        hero.position.y = built + 0.11 * Math.sin(1.1 * time + index);
      };
    case 'train':
      return time => {
        hero.position.x = 0.12 * Math.sin(0.4 * time);
      };
  }
}

/** A path from the island's middle to a station, which bends a little to the side. */
function steppingStones(kit: SkyKit, root: Object3D, x: number, z: number, cotton: boolean): void {
  const colours = cotton ? [0xffe0ec, 0xfff3f8] : [0xe3eef8, 0xf4f8fc];
  for (let f = 0; f < 7; f++) {
    const along = (f + 1) / 8;
    const stoneX = along * x + 0.25 * Math.sin(Math.PI * along);
    const stone = kit.box(root, colours[f % 2], stoneX, 0.69, along * z, 0.36, 0.07, 0.3, 0.1);
    stone.rotation.y = 0.3 * along;
    stone.castShadow = false;
  }
}

function centrepiece(kit: SkyKit, root: Object3D, cotton: boolean, animate: Animate): void {
  kit.cylinder(root, cotton ? 0xe8b6d0 : 0xaacfe5, 0, 0.77, 0, 0.75, 0.85, 0.22);
  kit.torus(root, 0xffeed1, 0, 0.9, 0, 0.65, 0.09).rotation.x = Math.PI / 2;
  const tiers = kit.group(root, 0, 0.95);
  [0.29, 0.23, 0.17].forEach((radius, i) => {
    kit.sphere(tiers, cotton ? SKY_COLORS[0] : 0xaedee6, 0, 0.1 + 0.22 * i, 0, radius, 0.18, radius);
  });
  animate(tiers, time => {
    if (!skyStill()) tiers.scale.y = 1 + 0.08 * Math.sin(2 * time);
  });
}

function bench(kit: SkyKit, root: Object3D, x: number): void {
  const seat = kit.group(root, x, 0.78, -0.3);
  kit.box(seat, 0xf3ce9f, 0, 0.14, 0, 0.65, 0.1, 0.35, 0.04);
  kit.box(seat, 0xe6bfa2, 0, 0.34, -0.15, 0.65, 0.32, 0.07, 0.03);
  for (const side of [-0.24, 0.24]) kit.box(seat, 0xcdaab0, side, -0.02, 0, 0.07, 0.28, 0.28, 0.03);
}
