// Golden rings under every game of a view, for a child who asks where to play.

import {
  Box3,
  CircleGeometry,
  type Group,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  type Object3D,
  Raycaster,
  Vector3,
} from 'three';
import { breathe } from '../../core/breathe';
import { isMesh } from '../kit/shapes';
import { MAIN_ISLAND_RADIUS } from '../scenery/mainIsland';
import { mapGroup, mapRing } from '../scenery/mapMeshes';
import { plinthHeight } from '../scenery/plinth';
import type { SceneryMap } from '../scenery/SceneryMap';
import type { Landmark, MapView } from '../types';

export interface HelpMark {
  view: MapView;
  object: Group;
}

export interface HelpedMap extends SceneryMap {
  readonly scene: Object3D;
  readonly landmarks: readonly Landmark[];
  readonly gameRoots: ReadonlyMap<string, Object3D>;
  readonly modelBounds: Map<string, Box3>;
  readonly helpMarks: HelpMark[];
}

const RADIUS = { least: 0.35, station: 0.55, most: 1.05, share: 0.6, room: 0.45 };
const LOWEST = 0.18;
const ABOVE_GROUND = 0.07;
/**
 * Many stations stand on a plate. A ring looks for it at so many points, and only up to this height: what is higher
 * stands on the plate.
 */
const FLOOR = { points: 8, highest: 0.6 };
const DOWN = new Vector3(0, -1, 0);
const DRAWN_LATE = { disc: 19, ring: 20 };
const OVER_GROUND = {
  transparent: true,
  depthWrite: false,
  polygonOffset: true,
  polygonOffsetFactor: -2,
  polygonOffsetUnits: -2,
};
const RING = new MeshStandardMaterial({
  ...OVER_GROUND,
  color: 0xffd56b,
  emissive: 0xffc94a,
  emissiveIntensity: 0.55,
  opacity: 0.95,
});
const DISC = new MeshBasicMaterial({ ...OVER_GROUND, color: 0xffe08a, opacity: 0.2 });

interface MeasuredStation {
  id: string;
  view: MapView;
  object: Object3D;
  centre: Vector3;
  /** The height at which the ground under the station may begin. */
  lowest: number;
  /** The radius that the ring would have if no other station stood near. */
  wanted: number;
}

export async function buildHelpMarks(map: HelpedMap): Promise<void> {
  map.scene.updateMatrixWorld(true);
  const stations = measureStations(map);
  for (const station of stations) {
    await breathe();
    const { id, view, centre, lowest } = station;
    const radius = ringRadius(station, stations);
    const height = floorOf(station.object, centre, radius, lowest) + ABOVE_GROUND;
    const object = mapGroup(view === 'underwater' ? map.under : map.root, centre.x, height, centre.z);
    object.visible = false;
    makeRing(object, id, radius);
    map.helpMarks.push({ view, object });
  }
  const [first, ...others] = map.helpMarks.map(({ object }) => object);
  if (!first) return;
  const pulse = (time: number) => {
    for (const { object } of map.helpMarks)
      if (object.visible) object.scale.setScalar(1 + 0.06 * Math.sin(3.2 * time));
  };
  map.actor(first, pulse, ...others);
}

/** Measures all stations. The map also keeps their bounds, for the labels. */
function measureStations({ landmarks, gameRoots, modelBounds }: HelpedMap): MeasuredStation[] {
  return landmarks.flatMap(({ id, view }) => {
    const object = view === 'sea' ? undefined : gameRoots.get(id);
    if (!object) return [];
    const bounds = new Box3().setFromObject(object);
    modelBounds.set(id, bounds.clone());
    const centre = bounds.getCenter(new Vector3());
    const size = bounds.getSize(new Vector3());
    const wanted =
      object.userData.highlightRadius ?? Math.max(RADIUS.station, RADIUS.share * Math.max(size.x, size.z));
    // Some stations of the main island reach down into its ground.
    const ground = view === 'island' ? plinthHeight(MAIN_ISLAND_RADIUS, centre.x, centre.z) : 0;
    const lowest = Math.max(bounds.min.y, LOWEST, ground);
    return [{ id, view, object, centre, lowest, wanted: Math.min(RADIUS.most, wanted) }];
  });
}

/** Rings of neighbouring stations leave room for one another. */
function ringRadius(station: MeasuredStation, stations: readonly MeasuredStation[]): number {
  const { view, centre, wanted } = station;
  const distances = stations
    .filter(other => other !== station && other.view === view)
    .map(other => Math.hypot(other.centre.x - centre.x, other.centre.z - centre.z));
  return Math.max(RADIUS.least, Math.min(wanted, RADIUS.room * Math.min(...distances)));
}

/** How high a ring must lie to show on the station's own plate, if it has one. */
function floorOf(station: Object3D, { x, z }: Vector3, radius: number, lowest: number): number {
  const near = new Box3(
    new Vector3(x - radius, lowest, z - radius),
    new Vector3(x + radius, lowest + FLOOR.highest, z + radius),
  );
  const parts: Object3D[] = [];
  station.traverse(part => {
    if (isMesh(part) && new Box3().setFromObject(part).intersectsBox(near)) parts.push(part);
  });
  const heights = Array.from({ length: FLOOR.points }, (_, point) => {
    const angle = (point * 2 * Math.PI) / FLOOR.points;
    const from = new Vector3(
      x + radius * Math.cos(angle),
      lowest + FLOOR.highest,
      z + radius * Math.sin(angle),
    );
    const [below] = new Raycaster(from, DOWN).intersectObjects(parts, false);
    return Math.max(lowest, below?.point.y ?? lowest);
  });
  return heights.sort((a, b) => a - b)[FLOOR.points / 2];
}

function makeRing(parent: Group, id: string, radius: number): void {
  const ring = mapRing(parent, 0xffd56b, 0, 0, 0, radius, 0.1);
  ring.material = RING;
  const disc = new Mesh(new CircleGeometry(radius, 48).rotateX(-Math.PI / 2), DISC);
  parent.add(disc);
  ring.renderOrder = DRAWN_LATE.ring;
  disc.renderOrder = DRAWN_LATE.disc;
  for (const mesh of [ring, disc]) {
    mesh.castShadow = mesh.receiveShadow = false;
    mesh.userData.landmark = id;
  }
}
