// What the visiting animals need to know of a workshop: the water, the bench, and the things that birds fly around.

import { Box3, type Object3D, Vector3 } from 'three';
import { objectsNamed } from '../../../../world/kit/objectsNamed';
import type { MakerKind } from '../kinds';
import { CANAL_Y } from '../layout';
import { type MakerSetting, placeOf } from '../place';

/** The basin behind a lock begins here. */
const BASIN_Z = -4.2;

export interface VisitPlace<Site> {
  site: Site;
  /** Where the visitor's feet are while it stays. All these must be in view; the first tells how near the place is. */
  checks: Vector3[];
  /** Plans the way there, and tells whether there is one. This takes long, so only the chosen place is asked. */
  plan?(): boolean;
}

/** A workshop as the visiting animals know it. */
export interface Ground {
  kind: MakerKind;
  setting: MakerSetting;
  world: Object3D;
  solids: readonly Box3[];
}

export const at = (x: number, y: number, z: number) => new Vector3(x, y, z);

/** The names of the things that flying birds keep clear of. */
export const SOLID_NAMES: Readonly<Record<MakerSetting, readonly string[]>> = {
  water: [
    'harbour-cottage',
    'harbour-tree',
    'harbour-lighthouse',
    'harbour-moored-boat',
    'harbour-side-dock',
    'harbour-dock-pile',
    'maker-workbench',
  ],
  studio: [
    'studio-wall',
    'studio-side-wall',
    'studio-window-frame',
    'studio-window-sill',
    'studio-side-shelf',
    'studio-yarn-rack',
    'studio-table',
    'studio-hanging-cloth',
    'studio-plant',
    'maker-workbench',
  ],
  yard: [
    'toy-yard-tree',
    'toy-yard-shelter',
    'toy-yard-bench',
    'toy-yard-fence',
    'toy-yard-fence-top',
    'toy-yard-pole',
    'toy-yard-crate',
    'maker-workbench',
  ],
  garden: ['maker-garden-tree', 'maker-shed', 'maker-side-shelf', 'maker-workbench'],
};

export function solidBoxes(world: Object3D, setting: MakerSetting): Box3[] {
  world.updateWorldMatrix(true, true);
  return SOLID_NAMES[setting]
    .flatMap(name => objectsNamed(world, name))
    .map(thing => new Box3().setFromObject(thing))
    .filter(box => !box.isEmpty());
}

export const makerWaterLevel = (kind: MakerKind, z: number): number =>
  (z < BASIN_Z && placeOf(kind).basinY) || CANAL_Y;

/** Where the front edge of the bench is. */
export function benchFront(world: Object3D): number {
  const [bench] = objectsNamed(world, 'maker-workbench');
  return bench ? new Box3().setFromObject(bench).max.z : 5;
}
