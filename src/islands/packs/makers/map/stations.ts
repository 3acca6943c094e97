// The stations on the makers' islands: each shows the finished work of its game, with a few things around it.

import type { Group, Object3D } from 'three';
import type { MeshKit } from '../../../../world/kit/meshKit';
import type { Animate } from '../../../../world/types';
import { MAKER_KINDS, type MakerKind } from '../kinds';
import { MAKER_COLORS, MAKER_PALETTE, placeBottomAt } from '../pieces';
import { type MakerWorkpiece, makerWorkpiece } from '../workpiece';

const { cream, wood } = MAKER_PALETTE;

/** What a game adds to its finished work to make the station. A game that adds nothing needs no `station.ts`. */
export interface MakerStation {
  /** The size of the work, if it differs from the usual one. */
  scale?: number;
  /** Whether the work bobs in a pool of its own. */
  afloat?: true;
  /** Builds what stands around the work. */
  furnish?(kit: MeshKit, station: Group): void;
  /** Changes the island's ground around the station. */
  ground?(kit: MeshKit, island: Object3D): void;
  /** Lets the parts of the work move. */
  idle?(movers: readonly Object3D[], animate: Animate): void;
}

const STATIONS = import.meta.glob<MakerStation>('../games/*/station.ts', { eager: true, import: 'station' });

export const stationOf = (kind: MakerKind): MakerStation => STATIONS[`../games/${kind}/station.ts`] ?? {};

/**
 * Builds the station at the island's middle, and stands the work on its base there. The caller moves the station to its
 * place afterwards.
 */
function station(
  kit: MeshKit,
  parent: Object3D,
  kind: MakerKind,
  { scale, forward, bottom }: { scale: number; forward: number; bottom: number },
  furnish?: MakerStation['furnish'],
): MakerWorkpiece {
  const root = kit.group(parent);
  const work = makerWorkpiece(kit, root, kind);
  work.root.scale.setScalar(scale);
  work.root.position.z = forward;
  placeBottomAt(work.root, bottom);
  furnish?.(kit, root);
  return { root, movers: work.movers };
}

export function harbourStation(kit: MeshKit, parent: Object3D, kind: MakerKind): MakerWorkpiece {
  const { afloat, scale = 0.74, furnish } = stationOf(kind);
  const place = { scale, forward: 0.2, bottom: afloat ? 0.22 : 0 };
  return station(kit, parent, kind, place, (_, root) => {
    furnish?.(kit, root);
    const sign = kit.group(root, 1.15, 0.48, 0.9);
    kit.cylinder(sign, wood, 0, 0, 0, 0.03, 0.04, 0.8);
    const colour = MAKER_COLORS[MAKER_KINDS.indexOf(kind) % MAKER_COLORS.length];
    kit.box(sign, colour, 0.24, 0.24, 0, 0.48, 0.33, 0.04, 0.02);
    kit.sphere(sign, cream, 0.24, 0.24, 0.025, 0.07, 0.07, 0.02);
  });
}

export function studioStation(kit: MeshKit, parent: Object3D, kind: MakerKind): MakerWorkpiece {
  const { scale = 0.72, furnish } = stationOf(kind);
  return station(kit, parent, kind, { scale, forward: 0.18, bottom: 0.025 }, furnish);
}

export function toyStation(kit: MeshKit, parent: Object3D, kind: MakerKind): MakerWorkpiece {
  const { scale = 0.74, furnish } = stationOf(kind);
  return station(kit, parent, kind, { scale, forward: 0.15, bottom: 0.025 }, furnish);
}
