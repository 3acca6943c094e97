// On phones and tablets the sea view lines the islands up in one row, and a swipe leads from one to the next.

import { Vector3 } from 'three';
import { settings } from '../../core/settings';
import { MAP_STOPS, snapTourIndex, tourPosition } from '../layout';
import { SEA_ZOOM, updateCamera } from './camera';
import { nearestStop } from './panning';
import type { WorldMap } from './WorldMap';

const SETTLE = { ms: 600, calmMs: 50 };
const LAST_STOP = MAP_STOPS.length - 1;

export function isTouchDevice(): boolean {
  return matchMedia('(hover: none) and (pointer: coarse)').matches;
}

export function tourPoint(map: WorldMap, progress: number): Vector3 {
  return new Vector3().copy(tourPosition(progress, map));
}

export function setTouchTour(map: WorldMap, on: boolean): void {
  if (map.touchTour === on) return;
  const onSea = map.view === 'sea';
  if (on) {
    map.tourProgress = onSea
      ? nearestStop(map.target)
      : MAP_STOPS.findIndex(({ id }) => id === map.detailIsland);
    map.focusedIsland = MAP_STOPS[map.tourProgress].id;
  }
  map.touchTour = on;
  // Also from within an island: the way back must not lead to where the islands lay before.
  const focused = MAP_STOPS.find(({ id }) => id === map.focusedIsland) ?? MAP_STOPS[0];
  map.seaTarget.copy(on ? tourPoint(map, map.tourProgress) : focused);
  if (onSea) map.target.copy(map.seaTarget);
  updateCamera(map);
  map.labelFrame = 0;
}

/** Glides to a stop without making the map busy. */
export function settleIsland(
  map: WorldMap,
  velocity: number,
  index = snapTourIndex(map.tourProgress, velocity),
): void {
  map.focusedIsland = MAP_STOPS[index].id;
  map.transition = {
    started: performance.now(),
    duration: settings.reducedMotion ? SETTLE.calmMs : SETTLE.ms,
    from: map.target.clone(),
    to: tourPoint(map, index),
    fromZoom: map.zoom,
    toZoom: SEA_ZOOM,
    tour: { from: map.tourProgress, to: index },
    done() {
      map.seaTarget.copy(map.target);
      map.labelFrame = 0;
    },
  };
}

/** One island on or back; quick steps add up. */
export function stepIsland(map: WorldMap, delta: number): void {
  const { transition } = map;
  if (map.view !== 'sea' || map.busy || map.paused || map.drag || (transition && !transition.tour)) return;
  setTouchTour(map, true);
  const from = map.transition?.tour?.to ?? Math.round(map.tourProgress);
  settleIsland(map, 0, Math.min(LAST_STOP, Math.max(0, from + delta)));
}
