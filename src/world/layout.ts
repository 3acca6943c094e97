// Where every place of the sea lies, and how the touch tour lines the places up in one row.

import type { Vector3Like } from 'three';
import { PACK_ISLANDS } from '../islands';
import type { PackIsland } from '../islands/types';
import { clamp } from './kit/easing';

/** The camera's position, measured from the point that it looks at. */
export const CAMERA_OFFSET = { x: 22, y: 28, z: 35 };
/** The camera's distance from its target, measured on the ground. */
const GROUND_OFFSET = Math.hypot(CAMERA_OFFSET.x, CAMERA_OFFSET.z);

/** How many units of ground, going away from the viewer, show as one unit of height: the slanted view shortens them. */
export const SLANT = Math.hypot(GROUND_OFFSET, CAMERA_OFFSET.y) / CAMERA_OFFSET.y;

/** A step on the ground that goes so far to the right of the screen, and so far away from the viewer. */
export function groundStep(right: number, away: number): Vector3Like {
  return {
    x: (CAMERA_OFFSET.z * right - CAMERA_OFFSET.x * away) / GROUND_OFFSET,
    y: 0,
    z: (-CAMERA_OFFSET.x * right - CAMERA_OFFSET.z * away) / GROUND_OFFSET,
  };
}

/** The point at another height that shows at the same place of the screen. */
export function atHeight({ x, y, z }: Vector3Like, height: number): Vector3Like {
  const nearer = (height - y) / CAMERA_OFFSET.y;
  return { x: x + CAMERA_OFFSET.x * nearer, y: height, z: z + CAMERA_OFFSET.z * nearer };
}

/** Nine of these islands aren't in the game: their places are for outside tools. */
const ISLAND_POSITIONS = new Map<string, readonly [x: number, y: number, z: number]>([
  ['isle-jungle', [-35, 0, 13]],
  ['isle-dinosaurs', [-39, 0, -8]],
  ['isle-polar', [-38, 0, -30]],
  ['isle-clockwork', [39, 0, -25]],
  ['isle-rainbow', [41, 0, -3]],
  ['isle-toys', [40, 0, 20]],
  ['isle-dragons', [-18, 0, -37]],
  ['isle-fairies', [3, 0, -34]],
  ['isle-mushrooms', [22, 0, -34]],
  ['isle-space', [61, 0, -24]],
  ['isle-oasis', [62, 0, 0]],
  ['isle-pirates', [61, 0, 24]],
  ['isle-orchard', [-17, 0, 31]],
  ['isle-pets', [4, 0, 31]],
  ['isle-festival', [22, 0, 35]],
  ['isle-cloud-city', [-30, 11, -53]],
  ['isle-cotton-sky', [29, 11, -54]],
]);

interface PlacedIsland extends Vector3Like {
  island: PackIsland;
}

/** An island that is missing in the table above gets a place in a grid in the east. */
export function placeIsland(island: PackIsland, index: number): PlacedIsland {
  const [x, y, z] = ISLAND_POSITIONS.get(island.id) ?? [
    82 + (index % 3) * 21,
    island.floating ? 11 : 0,
    -25 + Math.floor(index / 3) * 22,
  ];
  return { island, x, y, z };
}

export const placedIslands: readonly PlacedIsland[] = PACK_ISLANDS.map(placeIsland);

/** A place that the touch tour stops at. `labelHeight` is a height in the world, not above the place. */
export interface MapStop extends Vector3Like {
  id: string;
  labelHeight: number;
}

export const MAP_STOPS: readonly MapStop[] = [
  { id: 'main', x: 0, y: 0, z: 0, labelHeight: 8.8 },
  { id: 'reef', x: -15, y: 0, z: 8, labelHeight: 6.5 },
  ...placedIslands.map(({ island, x, y, z }) => ({ id: island.id, x, y, z, labelHeight: y + 8.5 })),
];
const LAST_STOP = MAP_STOPS.length - 1;

export const stopIndex = (id: string): number => MAP_STOPS.findIndex(stop => stop.id === id);

export interface Size {
  width: number;
  height: number;
}

interface TourLayout {
  /** How much of the world the picture shows from top to bottom. */
  viewHeight: number;
  /** How far apart neighbouring stops stand across the screen, in world units. */
  spacing: number;
  /** How far up or down the screen a stop stands at most, in world units. */
  stagger: number;
  /** How many pixels a finger swipes from one stop to the next. */
  swipePixels: number;
}

/** How far up (+) or down (-) the screen each stop stands, in parts of the layout's `stagger`. */
const TOUR_STAGGER = [0, -0.9, 0.75, -0.3, 0.95, -0.75, 0.25, -1, 0.65, -0.5];
const LEAST_SPACING = 13.5;

export function tourLayout(width: number, height: number): TourLayout {
  const aspect = width / height;
  const [viewHeight, share, stagger] =
    aspect < 0.85
      ? [Math.max(30, 22 / aspect), 0.6, 6.5]
      : aspect < 1
        ? [30, 0.6, 5]
        : aspect < 1.3
          ? [30, 0.42, 5]
          : [24, 0.42, 3.8];
  const viewWidth = viewHeight * aspect;
  const spacing = Math.max(LEAST_SPACING, share * viewWidth);
  return { viewHeight, spacing, stagger, swipePixels: (spacing / viewWidth) * width };
}

export const clampStop = (index: number) => clamp(index, 0, LAST_STOP);

/** A stop as it stands in the touch tour's row. */
export function tourStop(index: number, width: number, height: number): MapStop {
  const place = clampStop(index);
  const stop = MAP_STOPS[place];
  const { spacing, stagger } = tourLayout(width, height);
  const up = TOUR_STAGGER[place % TOUR_STAGGER.length] * stagger;
  const onSea = groundStep(place * spacing, SLANT * up);
  // On the screen a floating island stands no higher than one on the sea.
  return { ...stop, ...atHeight(onSea, stop.y) };
}

/**
 * A point along the tour: at 2.5 it lies halfway between the stops 2 and 3. Without a size it lies between the places
 * of the sea themselves, not in the tour's row.
 */
export function tourPosition(progress: number, size?: Size): Vector3Like {
  const at = clampStop(progress);
  const lower = Math.floor(at);
  const part = at - lower;
  const [from, to] = [lower, Math.min(lower + 1, LAST_STOP)].map(index =>
    size ? tourStop(index, size.width, size.height) : MAP_STOPS[index],
  );
  return {
    x: from.x + (to.x - from.x) * part,
    y: from.y + (to.y - from.y) * part,
    z: from.z + (to.z - from.z) * part,
  };
}

/** The stop on which a swipe settles; the velocity is in stops a second. */
export function snapTourIndex(progress: number, velocity: number, startIndex?: number): number {
  const push = clamp(velocity * 0.16, -0.4, 0.4);
  const projected = Math.round(clampStop(progress + push));
  if (startIndex === undefined) return projected;
  const moved = progress - startIndex;
  if (Math.abs(moved) >= 1) return projected;
  if (Math.abs(moved) >= 0.12) return clampStop(startIndex + Math.sign(moved));
  return clampStop(startIndex + (Math.abs(velocity) > 0.8 ? Math.sign(velocity) : 0));
}
