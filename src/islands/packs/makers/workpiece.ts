// Builds the work of any makers' game: as far as a state has got, or finished, as the map shows it.

import type { Group, Object3D } from 'three';
import type { MeshKit } from '../../../world/kit/meshKit';
import type { MakerKind } from './kinds';
import type { WorkBuilder } from './pieces';
import type { MakerState } from './rules/state';

export interface MakerWorkpiece {
  root: Group;
  movers: Object3D[];
}

const BUILDERS = import.meta.glob<WorkBuilder>('./games/*/workpiece.ts', {
  eager: true,
  import: 'workpiece',
});

/** An unknown kind has an empty work. */
export function makerWorkpiece(
  kit: MeshKit,
  parent: Object3D,
  kind: MakerKind,
  state?: MakerState,
): MakerWorkpiece {
  const root = kit.group(parent);
  const build = BUILDERS[`./games/${kind}/workpiece.ts`] as WorkBuilder | undefined;
  return { root, movers: build?.(kit, root, state) ?? [] };
}
