import { readdirSync } from 'node:fs';
import { Group, type Object3D, type Vector3 } from 'three';
import { describe, expect, it } from 'vitest';
import { ICON_PATHS } from '../../src/core/icons';
import { collectIslands, findActivity, findIsland, PACK_ACTIVITIES, PACK_ISLANDS } from '../../src/islands';
import type { IslandPack } from '../../src/islands/types';
import { UNDERWATER_ACTIVITIES } from '../../src/islands/underwater';

describe('the registry', () => {
  it('has a browser test that plays each of its places', () => {
    const files = readdirSync(new URL('../browser/places', import.meta.url));
    const places = ['main', 'reef', ...PACK_ISLANDS.map(island => island.id)];
    expect(files.sort()).toEqual(places.map(place => `${place}.test.ts`).sort());
  });

  it('lists the islands by the order of their packs', () => {
    expect(PACK_ISLANDS.map(island => island.id)).toEqual([
      'isle-dragons',
      'isle-orchard',
      'isle-clockwork',
      'isle-rainbow',
      'isle-toys',
      'isle-cloud-city',
      'isle-cotton-sky',
      'isle-jungle',
    ]);
    const pack = (id: string) => ({ islands: [{ id }] }) as unknown as IslandPack;
    const islands = collectIslands({ './packs/b/index.ts': pack('b'), './packs/a/index.ts': pack('a') });
    expect(islands.map(island => island.id)).toEqual(['a', 'b']);
  });

  it('has lost none of its activities, and knows each by one id, with a name and an icon of its own', () => {
    const { length } = PACK_ACTIVITIES;
    expect(length).toBeGreaterThanOrEqual(52);
    const ids = new Set(PACK_ACTIVITIES.map(activity => activity.id));
    expect(ids.size).toBe(length);
    expect(PACK_ACTIVITIES.slice(-4)).toEqual(UNDERWATER_ACTIVITIES);
    const names = PACK_ACTIVITIES.map(activity => activity.name.en);
    expect(names.filter((name, index) => names.indexOf(name) !== index)).toEqual([]);
    expect(PACK_ACTIVITIES.filter(({ icon }) => !Object.hasOwn(ICON_PATHS, icon))).toEqual([]);
  });

  it('finds what it has and nothing else', () => {
    expect(findActivity('g-underwater-coral')?.name.en).toBe('Coral Care');
    expect(findIsland('isle-jungle')?.name.en).toBe('Jungle Safari');
    expect([findActivity('drawing'), findIsland('g-boat'), findIsland('constructor')]).toEqual([
      undefined,
      undefined,
      undefined,
    ]);
  });

  it.each(PACK_ISLANDS)('builds the map of $id with a station for each activity', island => {
    const root = new Group();
    const stations: [string, Object3D, Vector3][] = [];
    island.buildMap({
      root,
      game: (id, object, label) => stations.push([id, object, label]),
      animate: (object, update) => {
        update(0);
        expect(object).toBeDefined();
      },
    });
    expect(stations.map(([id]) => id).sort()).toEqual(island.activities.map(({ id }) => id).sort());
    for (const [, object] of stations) {
      let meshes = 0;
      object.traverse(node => {
        if ('isMesh' in node) meshes++;
      });
      expect(meshes).toBeGreaterThan(0);
    }
  });
});
