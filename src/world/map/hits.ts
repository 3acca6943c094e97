// What lies under a point of the page: an animal, a station, the place that it belongs to, or the bare sea.

import { type Mesh, type Raycaster, Vector2 } from 'three';
import { settings } from '../../core/settings';
import { PACK_ISLANDS } from '../../islands';
import { sphereAround } from '../kit/firstHit';
import { visibleInTree } from '../kit/visibleInTree';
import type { PickIds } from '../scenery/merge';
import { besideBody, type TapMap, wildlifeTarget } from '../wildlife/taps';
import type { Look } from './look';

export interface HitMap extends TapMap {
  readonly look: Look;
}

/** From above the water, animals below this height cannot be tapped. */
const WATERLINE = -0.22;

/**
 * The points that a touch may have meant, in pixels from where the finger came down: evenly spread, the nearest first.
 */
const FINGERTIP = { reach: 22, spots: 40, turn: Math.PI * (3 - Math.sqrt(5)) };
const AROUND = Array.from({ length: FINGERTIP.spots }, (_, index) => {
  const away = FINGERTIP.reach * Math.sqrt((index + 1) / FINGERTIP.spots);
  return [away * Math.cos(index * FINGERTIP.turn), away * Math.sin(index * FINGERTIP.turn)];
});

/**
 * What a press means: the id of an animal, a place or a station, or null where there is only sea. A child can catch a
 * moving animal even beside its body, unless something else lies nearer to the finger. With reduced motion the animals
 * rest and need no such help, which would keep the child from the station behind them.
 */
export function hit(map: HitMap, { clientX, clientY, pointerType }: PointerEvent): string | null {
  const animal = wildlifeTarget(map, clientX, clientY, undefined, pointerType === 'mouse') ?? null;
  const moves = animal && !settings.reducedMotion;
  const beside = moves ? besideBody(map, animal, clientX, clientY) : Number.POSITIVE_INFINITY;
  if (beside === 0) return animal;
  const meshes = withinReach(map, clientX, clientY);
  const under = landmarkOf(map, clientX, clientY, meshes);
  if (under || pointerType !== 'touch') return under ?? animal;
  // Many stations are thinner than a finger, and the main island's trees stand out over its ground.
  for (const [x, y] of AROUND) {
    if (Math.hypot(x, y) > beside) break;
    const near = landmarkOf(map, clientX + x, clientY + y, meshes);
    if (near) return near;
  }
  return animal;
}

/** The parts of the map that a finger at this point may mean. The others need not be asked for each spot around it. */
function withinReach(map: HitMap, clientX: number, clientY: number): Mesh[] {
  const ray = aim(map, clientX, clientY)?.ray;
  if (!ray) return [];
  const { camera, canvas, pickables } = map;
  const reach = (FINGERTIP.reach * (camera.top - camera.bottom)) / canvas.getBoundingClientRect().height;
  return pickables.filter(mesh => {
    const { center, radius } = sphereAround(mesh);
    return ray.distanceToPoint(center) <= radius + reach && visibleInTree(mesh);
  });
}

function landmarkOf(map: HitMap, clientX: number, clientY: number, meshes: Mesh[]): string | null {
  const found = aim(map, clientX, clientY)
    ?.intersectObjects(meshes, false)
    .find(({ object, point: at }) => {
      const { wildlife } = object.userData as PickIds;
      return !(wildlife && map.root.visible && at.y < WATERLINE);
    });
  if (!found) return null;
  const { landmark, wildlife } = found.object.userData as PickIds;
  return wildlife ?? placeIn(map, landmark);
}

/** On the sea, a station means the place that it belongs to. Inside a place, the ground means nothing. */
function placeIn(map: HitMap, landmark: string | undefined): string | null {
  if (!landmark) return null;
  const { view, detailIsland } = map.look;
  if (view !== 'sea') return landmark === 'main' || landmark === detailIsland ? null : landmark;
  if (landmark === 'reef') return landmark;
  const island = PACK_ISLANDS.find(
    ({ id, activities }) => id === landmark || activities.some(activity => activity.id === landmark),
  );
  return island?.id ?? 'main';
}

/** The map's ray through a point of the page; none while the map is hidden. */
function aim({ canvas, raycaster, camera }: HitMap, clientX: number, clientY: number): Raycaster | null {
  const { left, top, width, height } = canvas.getBoundingClientRect();
  if (!width || !height) return null;
  const point = new Vector2(((clientX - left) / width) * 2 - 1, 1 - ((clientY - top) / height) * 2);
  raycaster.setFromCamera(point, camera);
  return raycaster;
}
