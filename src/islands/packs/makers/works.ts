// The finished work of every makers' game, as the islands show it off.

import type { Group, Object3D } from 'three';
import type { MeshKit } from '../../../world/kit/meshKit';
import type { MakerKind } from './content';
import * as harbour from './harbourWorks';
import type { WorkBuilder } from './pieces';
import * as studio from './studioWorks';
import * as toys from './toyWorks';

export interface MakerWorkpiece {
  root: Group;
  movers: Object3D[];
}

/**
 * Export names serve as the keys, so a builder must be exported under the name of its kind. If two
 * of these modules export the same name, the later one wins.
 */
const BUILDERS: Readonly<Record<MakerKind, WorkBuilder>> = { ...harbour, ...studio, ...toys };

export function makerWorkpiece(kit: MeshKit, parent: Object3D, kind: MakerKind): MakerWorkpiece {
  // A fresh root for each call, so works do not share a parent group.
  const root = kit.group(parent);
  return { root, movers: BUILDERS[kind](kit, root) };
}
