// Shows all that the wildlife kit can make, each on a plate and from several sides. The address may name groups of
// things, views, and the size of a thing in pixels:
// wildlife&show=animals,tokens,plants,motifs,stations&view=map,front,side,low&size=40
// wildlife&island=polar,dinosaurs   the stations of these lands in their places, in the map's light

import { type Object3D, Vector3 } from 'three';
import { ActivityStage } from '../../src/activities/ActivityStage';
import {
  BIOME_NAMES,
  BIOME_STATION_SPOTS,
  type Biome,
  WILDLIFE_CONFIGS,
} from '../../src/islands/packs/wildlife/valleyAndBay/config';
import { ValleyAndBayKit } from '../../src/islands/packs/wildlife/valleyAndBay/kit';
import { CAMERA_OFFSET } from '../../src/world/layout';
import { keepPicture } from './keepPicture';

const GROUNDS: Readonly<Record<Biome, number>> = { jungle: 0x8fb573, dinosaurs: 0xb5bd74, polar: 0xe3eef2 };
const VIEWS = {
  map: [CAMERA_OFFSET.x, CAMERA_OFFSET.y, CAMERA_OFFSET.z],
  front: [0, 12, 48],
  side: [48, 12, 0],
  low: [20, 1, 45],
} as const;
const CELL = 2.6;
const SIZES = { animals: 1, tokens: 2.2, plants: 0.85, motifs: 0.85, stations: 0.85 };

type Show = keyof typeof SIZES;

const query = new URLSearchParams(location.search);
/** The items that the address names, or all if it names none. */
const list = <T extends string>(name: string, usual: readonly T[]) =>
  (query.get(name) ? query.get(name)?.split(',') : usual) as readonly T[];
const pixels = Number(query.get('size') ?? 160);
const biomes = Object.keys(BIOME_NAMES) as Biome[];

if (query.has('island')) for (const biome of list('island', biomes)) showIsland(biome);
else
  for (const show of list('show', Object.keys(SIZES) as Show[]))
    for (const view of list('view', Object.keys(VIEWS) as (keyof typeof VIEWS)[])) showThings(show, view);

type Things = readonly (readonly [ground: Biome, thing: Object3D])[];

function things(show: Show, kit: ValleyAndBayKit): Things {
  const on = (ground: Biome, ...all: Object3D[]): Things => all.map(thing => [ground, thing]);
  const several = (count: number, make: (index: number) => Object3D) =>
    Array.from({ length: count }, (_, i) => make(i));
  switch (show) {
    case 'animals':
      return [
        ...on('polar', kit.animal('penguin'), kit.animal('seal', 0x9c8bbd), kit.animal('bear')),
        ...on('dinosaurs', kit.animal('dino', 0xb480b6)),
        ...on(
          'jungle',
          ...(['toucan', 'parrot', 'elephant', 'monkey', 'butterfly'] as const).map(kind => kit.animal(kind)),
        ),
      ];
    case 'tokens':
      return [
        ...on('polar', ...several(3, i => kit.token('food', i, 'polar'))),
        ...on('jungle', ...several(3, i => kit.token('food', i))),
        ...on(
          'dinosaurs',
          ...(['sun', 'seed', 'brush', 'soap', 'water', 'towel'] as const).map(kind => kit.token(kind)),
          ...several(6, i => kit.token('bone', i)),
        ),
        ...on('polar', ...several(6, i => kit.token('snow', i))),
        ...on(
          'jungle',
          ...(['note', 'raft', 'ball'] as const).flatMap(kind => several(3, i => kit.token(kind, i))),
        ),
      ];
    case 'plants':
      return biomes.map(biome => [biome, kit.plant(biome)]);
    case 'motifs':
      return WILDLIFE_CONFIGS.map(config => [config.biome, kit.motif(config)]);
    case 'stations':
      return WILDLIFE_CONFIGS.map(config => [config.biome, kit.landmark(config)]);
  }
}

function showThings(show: Show, view: keyof typeof VIEWS): void {
  const kit = new ValleyAndBayKit();
  const cells = things(show, kit);
  const columns = Math.min(cells.length, Math.floor(1000 / pixels));
  const rows = Math.ceil(cells.length / columns);
  const stage = new ActivityStage(columns * pixels, rows * pixels, document.body, 0xbfdfe0, () => false);
  const span = CELL * Math.max(columns, rows);
  const fov = 2 * Math.atan((rows * CELL) / 2 / Math.hypot(...VIEWS[view])) * (180 / Math.PI);
  stage.setPerspective({ fov, position: VIEWS[view], target: [0, 0, 0], shadowSpan: span });
  const [right, up] = [new Vector3(), new Vector3()];
  stage.camera.matrixWorld.extractBasis(right, up, new Vector3());
  cells.forEach(([biome, thing], index) => {
    const cell = stage.worldGroup();
    cell.position.addScaledVector(right, CELL * ((index % columns) - (columns - 1) / 2));
    cell.position.addScaledVector(up, CELL * ((rows - 1) / 2 - Math.floor(index / columns)) - 0.6);
    kit.c.cylinder(cell, GROUNDS[biome], 0, -0.05, 0, 1.2, 1.2, 0.1);
    thing.scale.setScalar(SIZES[show]);
    cell.add(thing);
  });
  keepPicture(stage, `${show} ${view}`);
  stage.dispose();
}

function showIsland(biome: Biome): void {
  const kit = new ValleyAndBayKit(true);
  const stage = new ActivityStage(1000, 640, document.body, 0x82d5df, () => false);
  const { x, y, z } = CAMERA_OFFSET;
  stage.setPerspective({ fov: 17, position: [x, y, z], target: [0, 0.5, 0], shadowSpan: 14 });
  stage.skyLight.color.set(0xe6f5ff);
  stage.skyLight.groundColor.set(0x648f78);
  stage.skyLight.intensity = 1.25;
  kit.c.base(stage.root, GROUNDS[biome]);
  const spots = BIOME_STATION_SPOTS[biome];
  WILDLIFE_CONFIGS.filter(config => config.biome === biome).forEach((config, k) => {
    const [stationX, stationZ] = spots[k];
    const station = kit.landmark(config);
    station.position.set(stationX, 0.55, stationZ);
    stage.root.add(station);
  });
  for (let k = 0; k < 7; k++) {
    const plant = kit.plant(biome);
    const angle = 2.5 + 0.42 * k;
    plant.position.set(4.9 * Math.sin(angle), 0.55, 4.9 * Math.cos(angle));
    stage.root.add(plant);
  }
  keepPicture(stage, biome);
  stage.dispose();
}
