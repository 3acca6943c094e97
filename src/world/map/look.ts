// What the map shows of the world, and what follows from that alone: how much of it fits into the picture, which point
// lies under a finger, where a place stands.

import type { Vector3Like } from 'three';
import type { ScreenPoint } from '../../core/screenPoint';
import { clamp01 } from '../kit/easing';
import {
  atHeight,
  groundStep,
  MAP_STOPS,
  type MapStop,
  type Size,
  SLANT,
  tourLayout,
  tourStop,
} from '../layout';
import type { MapView } from '../types';

export interface Look {
  readonly view: MapView;
  /** The place that a detail view shows; on the sea the one shown last. */
  readonly detailIsland: string;
  /** Whether the kingdom under the water shows. */
  readonly below: boolean;
  /** What the camera looks at. */
  readonly target: Readonly<Vector3Like>;
  /** From `SEA_ZOOM` to `DETAIL_ZOOM`. */
  readonly zoom: number;
  /** How far the child has zoomed in inside a detail view; 1 means not at all. */
  readonly detailZoom: number;
  /** Whether the touch tour is on, in which the islands of the sea stand in one row. */
  readonly touchTour: boolean;
  /** How far along that row the camera is, in stops. */
  readonly tourProgress: number;
  /** The picture's size in layout pixels. */
  readonly size: Size;
}

export const SEA_ZOOM = 1;
export const DETAIL_ZOOM = 2.05;
const DETAIL_WIDTH = 16.5;

/** 0 on the sea, 1 in a detail view. */
export function zoomProgress(zoom: number): number {
  return clamp01((zoom - SEA_ZOOM) / (DETAIL_ZOOM - SEA_ZOOM));
}

/** How much of the world the picture shows from top to bottom. */
export function shownHeight({
  size: { width, height },
  zoom,
  detailZoom,
  touchTour,
}: Pick<Look, 'size' | 'zoom' | 'detailZoom' | 'touchTour'>): number {
  const aspect = width / height;
  const base = aspect < 0.85 ? 49 : aspect < 1.3 ? 36 : 31;
  const tourHeight = touchTour ? tourLayout(width, height).viewHeight : base;
  const seaHeight = tourHeight + (base - tourHeight) * zoomProgress(zoom);
  const most = Math.min(DETAIL_ZOOM, (base * aspect) / DETAIL_WIDTH);
  const magnification = 1 + ((zoom - SEA_ZOOM) * (Math.max(1, most) - 1)) / (DETAIL_ZOOM - SEA_ZOOM);
  return seaHeight / magnification / detailZoom;
}

/** The point at sea level that shows at a point of the picture. */
export function groundAt(look: Look, { x, y }: ScreenPoint): Vector3Like {
  const { size, target } = look;
  const pixel = shownHeight(look) / size.height;
  const step = groundStep((x - size.width / 2) * pixel, (size.height / 2 - y) * pixel * SLANT);
  return atHeight({ x: target.x + step.x, y: target.y, z: target.z + step.z }, 0);
}

/** Where a place of the sea stands now: the touch tour has its own row. */
export function stopIn({ view, touchTour, size }: Look, index: number): MapStop {
  return touchTour && view === 'sea' ? tourStop(index, size.width, size.height) : MAP_STOPS[index];
}
