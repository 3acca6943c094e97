// From view to view: an announced island blinks, then the camera glides there, through the water's surface where
// the way leads below it.

import { Vector3 } from 'three';
import { settings } from '../../core/settings';
import { playSound, playTone } from '../../core/sound';
import { MAP_STOPS, tourStop } from '../layout';
import { MAP_PALETTE } from '../scenery/mapMeshes';
import type { MapView } from '../types';
import { DETAIL_ZOOM, SEA_ZOOM, updateCamera } from './camera';
import { releaseDrag } from './input';
import { tourPoint } from './tour';
import type { WorldMap } from './WorldMap';

export const UNDERWATER_COLOR = 0x5ea7bd;
const BLINK = { ms: 750, calmMs: 100, phaseMs: 150 };
const MOVE = { ms: 1200, calmMs: 50 };
const SWAP_MS = 220;
const RING_HEIGHT = 0.22;
const REEF_RING = 0.82;
/** How far before an island's middle the camera looks. */
const NEARER = 1.3;

/** One eased move of the camera. */
export interface CameraTransition {
  started: number;
  duration: number;
  from: Vector3;
  to: Vector3;
  fromZoom: number;
  toZoom: number;
  /** The zoom inside the view, which eases back to 1. */
  fromDetail?: number;
  /** The touch tour's progress during the move. */
  tour?: { from: number; to: number };
  done(): void;
}

export function stopOf(view: MapView): string {
  return { island: 'main', underwater: 'reef' }[view as string] ?? view;
}

/** Marks a place and travels there. */
function enterDestination(map: WorldMap, view: MapView, ringScale = 1): void {
  const stop = MAP_STOPS.findIndex(({ id }) => id === stopOf(view));
  if (map.busy || stop < 0) return;
  releaseDrag(map);
  map.busy = true;
  let place = MAP_STOPS[stop];
  if (map.touchTour && map.view === 'sea') {
    map.tourProgress = stop;
    map.focusedIsland = place.id;
    place = tourStop(stop, map.width, map.height);
  }
  const { selected } = map;
  selected.position.set(place.x, place.y + RING_HEIGHT, place.z);
  selected.scale.setScalar(ringScale);
  selected.visible = true;
  playSound('travel-whoosh', () => playTone(523, 0.15));

  const started = performance.now();
  const blink = () => {
    const elapsed = performance.now() - started;
    const calm = settings.reducedMotion;
    if (elapsed >= (calm ? BLINK.calmMs : BLINK.ms)) {
      selected.visible = false;
      go(map, view);
      return;
    }
    selected.visible = calm || Math.floor(elapsed / BLINK.phaseMs) % 2 === 0;
    requestAnimationFrame(blink);
  };
  requestAnimationFrame(blink);
}

export function enterIsland(map: WorldMap): void {
  enterDestination(map, 'island');
}

export function enterKingdom(map: WorldMap): void {
  enterDestination(map, 'underwater', REEF_RING);
}

export function enterExtra(map: WorldMap, islandId: string): void {
  enterDestination(map, islandId as MapView);
}

export function go(map: WorldMap, view: MapView): void {
  releaseDrag(map);
  if (map.view === 'sea') map.seaTarget.copy(map.touchTour ? tourPoint(map, map.tourProgress) : map.target);
  map.busy = true;
  map.hover(null);
  map.showHelp(false);

  const detail = view === 'sea' ? map.detailIsland : stopOf(view);
  if ((map.view === 'underwater') !== (view === 'underwater')) crossWater(map, view, detail);
  else map.detailIsland = detail;
  map.view = view;
  map.viewChanged(view);

  map.transition = {
    started: performance.now(),
    duration: settings.reducedMotion ? MOVE.calmMs : MOVE.ms,
    from: map.target.clone(),
    to: arrivalPoint(map, view),
    fromZoom: map.zoom,
    toZoom: view === 'sea' ? SEA_ZOOM : DETAIL_ZOOM,
    fromDetail: map.detailZoom,
    done() {
      map.busy = false;
    },
  };
  map.pinch = null;
}

function arrivalPoint(map: WorldMap, view: MapView): Vector3 {
  if (view === 'sea') return map.seaTarget.clone();
  // The kingdom lies below the main island.
  const stop = MAP_STOPS.find(({ id }) => id === view) ?? MAP_STOPS[0];
  return new Vector3(stop.x, stop.y, view === 'underwater' ? 0 : stop.z + NEARER);
}

/** The picture fades, and what lies above and below the water change places unseen. */
function crossWater(map: WorldMap, view: MapView, detail: string): void {
  map.element.classList.add('world-fade');
  const swap = () => {
    const below = view === 'underwater';
    map.detailIsland = detail;
    map.under.visible = below;
    map.root.visible = !below;
    map.setWaterColor(below ? UNDERWATER_COLOR : MAP_PALETTE.sea);
    map.element.classList.remove('world-fade');
    updateCamera(map);
    map.labelFrame = 0;
  };
  if (settings.reducedMotion) swap();
  else setTimeout(swap, SWAP_MS);
}

/** Moves the camera on; call it once a frame while a move runs. */
export function advanceTransition(map: WorldMap, now: number): void {
  const { transition } = map;
  if (!transition) return;
  const part = Math.min(1, (now - transition.started) / transition.duration);
  const eased = part < 0.5 ? 4 * part ** 3 : 1 - (2 - 2 * part) ** 3 / 2;
  const between = (from: number, to: number) => from + (to - from) * eased;
  map.target.lerpVectors(transition.from, transition.to, eased);
  map.zoom = between(transition.fromZoom, transition.toZoom);
  if (transition.fromDetail !== undefined) map.detailZoom = between(transition.fromDetail, 1);
  if (transition.tour) map.tourProgress = between(transition.tour.from, transition.tour.to);
  updateCamera(map);
  if (part < 1) return;
  map.transition = null;
  transition.done();
}

/** The row of islands has new distances; whoever stands in it or is on the way moves along. */
export function resizeTour(map: WorldMap): void {
  const { transition, seaTarget, selected } = map;
  const stop = MAP_STOPS.findIndex(({ id }) => id === map.focusedIsland);
  seaTarget.copy(tourPoint(map, stop));
  if (map.view === 'sea' && !(map.busy && transition)) {
    releaseDrag(map);
    map.transition = null;
    map.tourProgress = stop;
    map.target.copy(seaTarget);
    if (map.busy) selected.position.copy(seaTarget).setY(seaTarget.y + RING_HEIGHT);
  } else if (transition?.toZoom === SEA_ZOOM) {
    transition.to.copy(seaTarget);
  } else if (transition?.fromZoom === SEA_ZOOM) {
    transition.from.copy(seaTarget);
  }
}
