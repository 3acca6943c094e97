// All models of the sky: clouds with faces, kites, parcels, sweets and rides. Each looks along +z, and takes a colour
// and a variant.

import { Group, type Object3D } from 'three';
import { createMeshKit, type MeshKit } from '../../../../world/kit/meshKit';
import * as friends from './friends';
import { organElbow, organRoute } from './organ';
import * as plants from './plants';
import { puffs, SKY_COLORS, type SkyBuild } from './puffs';
import * as rides from './rides';
import * as signs from './signs';
import * as sweets from './sweets';
import * as weather from './weather';
import { weatherGarden } from './weatherGarden';

export { bonbonLook } from './bonbon';
export { ORGAN_PIPE_PATTERNS, ORGAN_PIPE_SCALE } from './organ';
export { SKY_COLORS } from './puffs';

const MODELS = {
  ...weather,
  ...rides,
  ...sweets,
  ...plants,
  ...friends,
  ...signs,
  garden: (_kit, group, _colour, variant) => {
    const kinds = [0, 1, 2].filter(kind => variant & (1 << kind));
    group.add(weatherGarden(kinds, variant !== 0));
  },
  'organ-elbow': (_kit, group, colour) => {
    group.add(organElbow(colour));
  },
  'organ-route': (_kit, group, colour, variant) => {
    group.add(organRoute(variant % 4, colour, variant % 8 >= 4, variant >= 8));
  },
} satisfies Record<string, SkyBuild>;

export type SkyModel = keyof typeof MODELS;

export const SKY_MODELS = Object.keys(MODELS) as SkyModel[];

export interface SkyKit extends MeshKit {
  /** A cloud of six overlapping puffs. */
  cloud(group: Object3D, colour?: number): void;
  /** A new model, which the caller adds to the scene. */
  model(kind: SkyModel, colour?: number, variant?: number): Group;
}

export function createSkyKit(batch = false): SkyKit {
  const kit = createMeshKit({ batch });
  return {
    ...kit,
    cloud: (group, colour = 0xffffff) => puffs(kit, group, colour),
    model(kind, colour = SKY_COLORS[0], variant = 0) {
      const group = new Group();
      if (!Object.hasOwn(MODELS, kind)) return group;
      const build: SkyBuild = MODELS[kind];
      build(kit, group, colour, variant);
      return group;
    },
  };
}
