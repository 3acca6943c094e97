// The work of every makers' game: as a state shows it, or finished, as the islands show it off.

import type { Group, Object3D } from 'three';
import type { MeshKit } from '../../../../world/kit/meshKit';
import type { MakerKind } from '../kinds';
import type { WorkBuilder } from '../pieces';
import type { MakerState } from '../rules/state';
import { blocks } from './blocks';
import { boat } from './boat';
import { bridge } from './bridge';
import { cargo } from './cargo';
import { dye } from './dye';
import { gears } from './gears';
import { kite } from './kite';
import { lighthouse } from './lighthouse';
import { lock } from './lock';
import { loom } from './loom';
import { marble } from './marble';
import { mosaic } from './mosaic';
import { musicbox } from './musicbox';
import { pottery } from './pottery';
import { print } from './print';
import { puzzle } from './puzzle';
import { robot } from './robot';
import { train } from './train';

export interface MakerWorkpiece {
  root: Group;
  /**
   * The parts that can be animated, in an order that each builder fixes. A plan picks them by
   * position, as the boat's does with the first, so reordering a builder's result changes which
   * part moves.
   */
  movers: Object3D[];
}

/**
 * The keys are the kinds themselves, and the full Record type makes a kind without a builder, or a
 * builder under an unknown name, fail to compile.
 */
const BUILDERS: Readonly<Record<MakerKind, WorkBuilder>> = {
  boat,
  gears,
  lock,
  cargo,
  lighthouse,
  bridge,
  loom,
  pottery,
  print,
  dye,
  mosaic,
  musicbox,
  train,
  blocks,
  puzzle,
  robot,
  marble,
  kite,
};

export function makerWorkpiece(
  kit: MeshKit,
  parent: Object3D,
  kind: MakerKind,
  state?: MakerState,
): MakerWorkpiece {
  // The root exists before the builder runs, because the builder hangs its parts in it and returns
  // just the movers. Without a state the builder receives undefined; builders such as boat take no
  // state at all and draw the same work either way.
  const root = kit.group(parent);
  return { root, movers: BUILDERS[kind](kit, root, state) };
}
