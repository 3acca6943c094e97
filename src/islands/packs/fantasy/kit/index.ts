// The props of the dragons' world. A model stands on y 0 and looks along +z. Its variant shows how far the work on it
// is, its mark where it belongs.

import { Group, type Mesh, type Object3D } from 'three';
import type { Point } from '../../../../world/kit/drawn';
import { createMeshKit, type MeshKit } from '../../../../world/kit/meshKit';
import * as dragons from './dragons';
import { FANTASY_COLORS, type FantasyBuild, line, type Mark, markSymbol } from './drawing';
import * as kitchen from './kitchen';
import * as signs from './signs';
import * as treasures from './treasures';

export { FANTASY_COLORS, GLIDER_HEAD, type Mark } from './drawing';

const MODELS = { ...dragons, ...kitchen, ...treasures, ...signs } satisfies Record<string, FantasyBuild>;

export type FantasyModel = keyof typeof MODELS;

export const FANTASY_MODELS = Object.keys(MODELS) as FantasyModel[];

/** Where a model wears the sign that matches a thing to its place. */
const SIGNS: Partial<Record<FantasyModel, readonly [facing: 'up' | 'front', centre: Point, size: number]>> = {
  stone: ['up', [0, 0.44, 0], 0.17],
  socket: ['up', [0, 0.05, 0], 0.2],
  setting: ['front', [0, 0, 0], 0.08],
  scale: ['front', [0, 0.36, 0.15], 0.09],
};

export interface FantasyKit extends MeshKit {
  /** A new group, not yet attached to anything. */
  model(kind: FantasyModel, colour?: number, variant?: number, mark?: Mark): Group;
  /** A tube along a smooth curve. */
  line(parent: Object3D, colour: number, points: readonly Point[], radius?: number): Mesh;
}

/** With `far`, shapes have fewer triangles, as is enough for scenery. */
export function createFantasyKit(batch = false, far = batch): FantasyKit {
  const kit = createMeshKit({ batch, far });
  return {
    ...kit,
    model(kind, colour = FANTASY_COLORS[0], variant = 0, mark) {
      const group = new Group();
      group.name = `fantasy-${kind}`;
      if (!Object.hasOwn(MODELS, kind)) return group;
      const build: FantasyBuild = MODELS[kind];
      build(kit, group, colour, variant, mark);
      const sign = SIGNS[kind];
      if (sign && mark !== undefined) markSymbol(kit, group, mark, ...sign);
      return group;
    },
    line: (parent, colour, points, radius) => line(kit, parent, colour, points, radius),
  };
}
