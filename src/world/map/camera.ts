// What the map's camera shows: a slanted view of the sea that a zoom turns into the view of one island, while the
// other islands glide apart.

import { type Mesh, Vector3 } from 'three';
import { isMesh } from '../kit/shapes';
import { CAMERA_OFFSET, MAP_STOPS, type Size, tourLayout, tourStop } from '../layout';
import type { FutureIsland } from '../scenery/SceneryMap';
import { placeSkyline } from '../wildlife/skyline';
import { followSun } from './sun';
import type { WorldMap } from './WorldMap';

export const SEA_ZOOM = 1;
export const DETAIL_ZOOM = 2.05;
const DETAIL_WIDTH = 16.5;
/** How far the other islands glide away from the one in view. */
const PUSH = 17;
const ISLAND_SIGHT = 65;
const HABITAT_SIGHT = 42;
const COAST = { place: 6.3, decoration: 2.1, highest: 3 };

/** 0 on the sea, 1 in a detail view. */
export function zoomProgress(zoom: number): number {
  return Math.min(1, Math.max(0, (zoom - SEA_ZOOM) / (DETAIL_ZOOM - SEA_ZOOM)));
}

/** The world height that fits into the picture. */
export function shownHeight(
  { width, height }: Size,
  zoom: number,
  detailZoom: number,
  tour: boolean,
): number {
  const aspect = width / height;
  const base = aspect < 0.85 ? 49 : aspect < 1.3 ? 36 : 31;
  const tourHeight = tour ? tourLayout(width, height).viewHeight : base;
  const seaHeight = tourHeight + (base - tourHeight) * zoomProgress(zoom);
  const most = Math.min(DETAIL_ZOOM, (base * aspect) / DETAIL_WIDTH);
  const magnification = 1 + ((zoom - SEA_ZOOM) * (Math.max(1, most) - 1)) / (DETAIL_ZOOM - SEA_ZOOM);
  return seaHeight / magnification / detailZoom;
}

export function updateCamera(map: WorldMap): void {
  const { camera, target, width, height } = map;
  followSun(map.sun, target);
  const half = shownHeight(map, map.zoom, map.detailZoom, map.touchTour) / 2;
  const aspect = width / height;
  Object.assign(camera, { left: -half * aspect, right: half * aspect, top: half, bottom: -half });
  camera.position.copy(target).add(CAMERA_OFFSET);
  camera.lookAt(target);
  camera.updateProjectionMatrix();
  camera.updateMatrixWorld();
  placeIslands(map);
}

/** What throws the shadows of the islands in the sky. */
export function skyCasters(places: readonly FutureIsland[]): Mesh[] {
  const casters: Mesh[] = [];
  for (const { object, home } of places) {
    if (home.y < COAST.highest) continue;
    object.traverse(part => {
      if (isMesh(part) && part.castShadow) casters.push(part);
    });
  }
  return casters;
}

function placeIslands(map: WorldMap): void {
  const progress = zoomProgress(map.zoom);
  const detail = MAP_STOPS.find(stop => stop.id === map.detailIsland);
  const push = new Vector3();
  for (const { id, object, home } of map.future) {
    object.position.copy(home);
    const stop = map.touchTour ? MAP_STOPS.findIndex(place => place.id === id) : -1;
    if (stop >= 0)
      object.position.lerp(tourStop(stop, map.width, map.height) as unknown as Vector3, 1 - progress);
    if (id !== map.detailIsland) {
      push.set(home.x - (detail?.x ?? 0), 0, home.z - (detail?.z ?? 0)).setLength(progress * PUSH);
      if (Number.isFinite(push.x)) object.position.add(push);
    }
    const staysInView = id === map.detailIsland || progress < 0.999;
    object.visible = staysInView && object.position.distanceTo(map.target) < ISLAND_SIGHT;
  }
  map.coasts = map.future
    .filter(({ object }) => object.visible && object.position.y < COAST.highest)
    .map(({ id, object: { position } }) => ({
      x: position.x,
      z: position.z,
      radius: id ? COAST.place : COAST.decoration,
    }));
  // In the tour's row an island in the sky would put the next one in the dark.
  const skyShadows = !map.touchTour || progress > 0.5;
  for (const mesh of map.skyCasters) mesh.castShadow = skyShadows;
  for (const { object, island } of map.habitats) {
    object.position.set(island.position.x, 0, island.position.z);
    object.visible = island.visible && island.position.distanceTo(map.target) < HABITAT_SIGHT;
  }
  placeSkyline(map.skyline);
}
