// Lets the map follow the child's look: the camera and the sun go along, a zoom lets the other islands glide apart, and
// the worlds above and below the water change places.

import { Color, type DirectionalLight, type Mesh, type Object3D, type Scene, Vector3 } from 'three';
import { isMesh } from '../kit/shapes';
import { CAMERA_OFFSET, MAP_STOPS, stopIndex, tourStop } from '../layout';
import { MAP_PALETTE } from '../scenery/mapMeshes';
import type { FutureIsland } from '../scenery/SceneryMap';
import type { Coast } from '../wildlife/coasts';
import { placeSkyline } from '../wildlife/skyline';
import type { WildlifeMap } from '../wildlife/wildlife';
import { type Look, shownHeight, zoomProgress } from './look';
import { followSun } from './sun';

/** The parts of the map that follow the look. */
export interface ShownMap
  extends Pick<WildlifeMap, 'camera' | 'root' | 'under' | 'future' | 'habitats' | 'skyline'> {
  readonly scene: Scene;
  readonly sun: DirectionalLight;
  readonly skyCasters: readonly Mesh[];
  coasts: readonly Coast[];
}

const UNDERWATER_COLOR = 0x5ea7bd;
/** How far the other islands glide away from the one in view. */
const PUSH = 17;
const ISLAND_SIGHT = 65;
const HABITAT_SIGHT = 42;
const COAST = { place: 6.3, decoration: 2.1, highest: 3 };

export function updateCamera(map: ShownMap, look: Look): void {
  const { camera, scene, sun, under, root } = map;
  const { target, size, below } = look;
  under.visible = below;
  root.visible = !below;
  const water = below ? UNDERWATER_COLOR : MAP_PALETTE.sea;
  scene.background = new Color(water);
  scene.fog?.color.set(water);

  followSun(sun, target);
  const half = shownHeight(look) / 2;
  const aspect = size.width / size.height;
  Object.assign(camera, { left: -half * aspect, right: half * aspect, top: half, bottom: -half });
  camera.position.copy(target).add(CAMERA_OFFSET);
  camera.lookAt(target.x, target.y, target.z);
  camera.updateProjectionMatrix();
  camera.updateMatrixWorld();
  placeIslands(map, look);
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

function placeIslands(map: ShownMap, { detailIsland, target, zoom, touchTour, size }: Look): void {
  const progress = zoomProgress(zoom);
  const stopOf = (id: string) => tourStop(stopIndex(id), size.width, size.height);
  const near = ({ position }: Object3D, sight: number) => position.distanceTo(target) < sight;
  const middle = MAP_STOPS[stopIndex(detailIsland)];
  const centre = touchTour ? stopOf(detailIsland) : middle;
  // Coming nearer on the touch tour, the island in view moves from the tour's row to its own place on the sea. The
  // whole row moves along, or islands would pass through one another.
  const along = new Vector3().subVectors(middle, centre).multiplyScalar(progress);
  const push = new Vector3();
  for (const { id, object, home } of map.future) {
    const place = touchTour && id ? stopOf(id) : home;
    object.position.copy(place).add(along);
    if (id !== detailIsland) {
      push.set(place.x - centre.x, 0, place.z - centre.z).setLength(progress * PUSH);
      object.position.add(push);
    }
    object.visible = (id === detailIsland || progress < 0.999) && near(object, ISLAND_SIGHT);
  }
  map.coasts = map.future
    .filter(({ object }) => object.visible && object.position.y < COAST.highest)
    .map(({ id, object: { position } }) => ({
      x: position.x,
      z: position.z,
      radius: id ? COAST.place : COAST.decoration,
    }));
  // In the tour's row the shadow of an island in the sky would darken the next one.
  const skyShadows = !touchTour || progress > 0.5;
  for (const mesh of map.skyCasters) mesh.castShadow = skyShadows;
  for (const { object, island } of map.habitats) {
    object.position.set(island.position.x, 0, island.position.z);
    object.visible = island.visible && near(island, HABITAT_SIGHT);
  }
  placeSkyline(map.skyline);
}
