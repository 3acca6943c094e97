import {
  Box3,
  type Group,
  type Mesh,
  type MeshStandardMaterial,
  type Object3D,
  Raycaster,
  Vector3,
} from 'three';
import { describe, expect, it } from 'vitest';
import { ICON_PATHS } from '../../../src/core/icons';
import type { AnimalRig } from '../../../src/islands/packs/wildlife/kit';
import {
  BIOME_NAMES,
  BIOME_STATION_SPOTS,
  type Biome,
  type Species,
  WILDLIFE_CONFIGS,
} from '../../../src/islands/packs/wildlife/valleyAndBay/config';
import { ValleyAndBayKit } from '../../../src/islands/packs/wildlife/valleyAndBay/kit';
import { TOKENS, type Token } from '../../../src/islands/packs/wildlife/valleyAndBay/tokens';

/** The kit as the map uses it, and as a game does. */
const mapKit = new ValleyAndBayKit(true);
const kit = new ValleyAndBayKit();

const NEW_ANIMALS: readonly Species[] = ['penguin', 'dino', 'seal', 'bear'];
const biomes = Object.keys(BIOME_NAMES) as Biome[];
const tokens = Object.keys(TOKENS) as Token[];

function measure(model: Object3D) {
  let triangles = 0;
  model.traverse(part => {
    triangles += ((part as Mesh).geometry?.index?.count ?? 0) / 3;
  });
  const { min, max } = new Box3().setFromObject(model, true);
  return { foot: min.y, size: Math.max(...max.sub(min).toArray()), triangles };
}

describe('the animals, plants and things of the valley and the bay', () => {
  it.each<readonly [string, build: () => Group, largest: number, dearest: number]>([
    ...NEW_ANIMALS.map(kind => [kind, () => mapKit.animal(kind), 3, 5000] as const),
    ...tokens.flatMap(kind =>
      [0, 1, 2, 3, 4, 5].map(i => [`${kind} ${i}`, () => mapKit.token(kind, i), 1.1, 1800] as const),
    ),
    ...biomes.flatMap(biome =>
      [0, 1, 2].map(i => [`food ${i}, ${biome}`, () => mapKit.food(i, biome), 0.9, 1200] as const),
    ),
    ...biomes.map(biome => [`plant, ${biome}`, () => mapKit.plant(biome), 2.4, 3000] as const),
    ...WILDLIFE_CONFIGS.map(config => [config.id, () => mapKit.motif(config), 2.5, 9000] as const),
    ...(['pool', 'bridge'] as const).map(
      motif => [`icy ${motif}`, () => mapKit.motif({ ...WILDLIFE_CONFIGS[17], motif }), 2.5, 9000] as const,
    ),
  ])('%s: stands on the ground, is no speck and not too dear', (_, build, largest, dearest) => {
    const { foot, size, triangles } = measure(build());
    expect(Math.abs(foot)).toBeLessThan(0.03);
    expect(size).toBeGreaterThan(0.3);
    expect(size).toBeLessThan(largest);
    expect(triangles).toBeLessThan(dearest);
  });

  it('moves the parts that its kind has', () => {
    const parts = (species: Species) => {
      const { wings, ...others } = kit.animal(species).userData.rig as AnimalRig;
      return [wings.length, ...Object.keys(others).sort()];
    };
    expect(parts('penguin')).toEqual([2, 'beak', 'head', 'tail']);
    expect(parts('dino')).toEqual([0, 'head', 'tail']);
    expect(parts('seal')).toEqual([0, 'head']);
    expect(parts('bear')).toEqual([0, 'head']);
    expect(parts('monkey')).toEqual([0, 'head', 'tail']);
    expect(parts('butterfly')).toEqual([2]);
  });

  it('gives fish in the bay, berries elsewhere, and three colours in turn', () => {
    const colour = (model: Group) =>
      ((model.children[0] as Mesh).material as MeshStandardMaterial).color.getHex();
    expect(colour(kit.token('food', 1, 'polar'))).toBe(0x9fb4dd);
    expect(colour(kit.token('food', 1))).toBe(0xba7aa7);
    for (const kind of ['note', 'raft', 'ball'] as const)
      expect(colour(kit.token(kind, 4)), kind).toBe(colour(kit.token(kind, 1)));
  });
});

describe.each(biomes)('the stations of the land "%s"', biome => {
  const configs = WILDLIFE_CONFIGS.filter(config => config.biome === biome);
  const spots = BIOME_STATION_SPOTS[biome];

  it('are six, each with a name, a picture and room around it', () => {
    expect(configs).toHaveLength(6);
    expect(spots).toHaveLength(6);
    for (const { id, name, icon } of configs) {
      expect(name.en, id).toMatch(/^[A-Z]/);
      expect(ICON_PATHS[icon], icon).toBeDefined();
    }
    const gaps = spots.flatMap(([x, z], i) =>
      spots.slice(i + 1).map(([otherX, otherZ]) => Math.hypot(x - otherX, z - otherZ)),
    );
    expect(Math.min(...gaps)).toBeGreaterThan(2.5);
  });

  it.each(configs.map(config => [config.id, config] as const))(
    '%s: its animal stands on something',
    (_, config) => {
      const station = mapKit.landmark(config);
      const animal: Group = station.userData.animated;
      expect(animal.name).toBe(`animal-${config.animal}`);
      expect(station.userData.animalRestY).toBe(animal.position.y);
      station.remove(animal);
      station.updateMatrixWorld(true);
      const { x, y, z } = animal.position;
      const down = new Raycaster(new Vector3(x, 5, z), new Vector3(0, -1, 0));
      const below = down.intersectObject(station)[0]?.point.y ?? 0;
      expect(y).toBeLessThan(below + 0.03);
      expect(y).toBeGreaterThan(below - 0.12);
    },
  );
});
