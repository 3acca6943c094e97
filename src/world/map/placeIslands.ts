// Places the islands as the child's look asks: where they lie or in the touch tour's row, and farther apart while the
// camera is near one of them. Their coasts, animals and shadows go along.

import { type Mesh, type Object3D, Vector3, type Vector3Like } from 'three';
import { isMesh } from '../kit/shapes';
import { MAP_STOPS, stopIndex, tourStop } from '../layout';
import type { FutureIsland } from '../scenery/SceneryMap';
import type { Coast } from '../wildlife/coasts';
import type { WildlifeMap } from '../wildlife/records';
import { placeSkyline } from '../wildlife/skyline';
import { type Look, zoomProgress } from './look';

export interface PlacedMap extends Pick<WildlifeMap, 'future' | 'habitats' | 'skyline'> {
  readonly skyCasters: readonly Mesh[];
  coasts: readonly Coast[];
}

/** How far the other islands glide away from the one in view. */
const PUSH = 17;
/** Islands and their animals show within this distance of what the camera looks at. */
const SIGHT = { island: 65, habitat: 42 };
/** The radius of a place's coast, and of mere decoration. Islands that lie higher are in the sky and have none. */
const COAST = { place: 6.3, decoration: 2.1, highest: 3 };

export function placeIslands(map: PlacedMap, look: Look): void {
  glide(map.future, look);
  map.coasts = coastsOf(map.future);
  for (const { object, island } of map.habitats) {
    object.position.set(island.position.x, 0, island.position.z);
    object.visible = island.visible && isNear(island, look.target, SIGHT.habitat);
  }
  placeSkyline(map.skyline);
  // In the tour's row the shadow of an island in the sky would darken the next one.
  const skyShadows = !look.touchTour || zoomProgress(look.zoom) > 0.5;
  for (const mesh of map.skyCasters) mesh.castShadow = skyShadows;
}

/** The meshes that throw the shadows of the islands in the sky. */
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

const isNear = ({ position }: Object3D, target: Vector3Like, sight: number) =>
  position.distanceTo(target) < sight;

function glide(islands: readonly FutureIsland[], look: Look): void {
  const { detailIsland, target, zoom, touchTour, size } = look;
  const progress = zoomProgress(zoom);
  const inRow = (id: string) => tourStop(stopIndex(id), size.width, size.height);
  const ownPlace = MAP_STOPS[stopIndex(detailIsland)];
  const centre = touchTour ? inRow(detailIsland) : ownPlace;
  // Coming nearer on the touch tour, the island in view moves from the tour's row to its own place on the sea. The
  // whole row moves along, or islands would pass through one another.
  const along = new Vector3().subVectors(ownPlace, centre).multiplyScalar(progress);
  const push = new Vector3();
  for (const { id, object, home } of islands) {
    const isInView = id === detailIsland;
    const place = touchTour && id ? inRow(id) : home;
    object.position.copy(place).add(along);
    if (!isInView) {
      push.set(place.x - centre.x, 0, place.z - centre.z).setLength(progress * PUSH);
      object.position.add(push);
    }
    object.visible = (isInView || progress < 0.999) && isNear(object, target, SIGHT.island);
  }
}

function coastsOf(islands: readonly FutureIsland[]): Coast[] {
  return islands
    .filter(({ object }) => object.visible && object.position.y < COAST.highest)
    .map(({ id, object: { position } }) => ({
      x: position.x,
      z: position.z,
      radius: id ? COAST.place : COAST.decoration,
    }));
}
