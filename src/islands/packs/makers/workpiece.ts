// The work of every makers' game: as a state shows it, or finished, as the islands show it off.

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

/** Of an unknown kind there is nothing to see. */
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
