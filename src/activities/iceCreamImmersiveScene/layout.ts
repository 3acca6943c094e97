// Where everything in the ice-cream parlour stands, and from where it is seen. The places of the visiting animals
// depend on its path, shore and sea.

import type { Point } from '../../world/kit/drawn';
import type { PerspectiveView } from '../ActivityStage';
import type { IceCreamVessel } from './rules';

/**
 * Chooses one of two fixed arrangements by the shape of the screen. Positions are in scene units
 * with +z towards the viewer, and things on the counter start from COUNTER_TOP, so the scene
 * builders need no knowledge of the screen. In landscape the camera's angle also adapts to the
 * aspect; in portrait it is fixed.
 */
const LANDSCAPE_ABOVE = 1.25;
const FULL_VIEW_ASPECT = 1.85;
const SHADOW_SPAN = 22;

/** The upper face of the counter. */
export const COUNTER_TOP = 2.25;
/**
 * Heights of the upper faces. They must differ, sea below grass below path, because the slabs
 * overlap in scenery.ts and the higher one has to cover the lower.
 */
export const GROUND = { grass: 0.01, path: 0.09, pathHalfWidth: 3.4, sea: -0.07 };

export interface ParlourLayout {
  landscape: boolean;
  camera: PerspectiveView;
  counter: { width: number; depth: number; z: number };
  bowlPosition: Point;
  vesselPositions: Record<IceCreamVessel, Point>;
  /**
   * One x for each entry of ICE_CREAM_FLAVORS, in that order; both arrangements need the same
   * count.
   */
  tubs: { x: readonly number[]; z: number; size: number };
  /**
   * The first x is the cherry jar, the second the sprinkles.
   */
  jars: { x: readonly number[]; z: number };
  wash: { x: number; z: number };
  undo: { x: number; z: number };
  serve: { x: number; z: number };
  customerPosition: Point;
  orderPosition: Point;
  awning: { x: number; height: number; z: number };
  /** Nothing is carried higher. */
  ceiling: number;
}

export function parlourLayout(W: number, H: number): ParlourLayout {
  const aspect = W / H;
  // An aspect of exactly 1.25 still counts as portrait.
  return aspect > LANDSCAPE_ABOVE ? landscapePlaces(aspect) : portraitPlaces();
}

function landscapePlaces(aspect: number): ParlourLayout {
  // Half the view's height at distance 1. Below an aspect of 1.85 it grows so that the visible
  // width stays the same: at 1.6 the factor is 1.156 and the angle about 56.7 degrees instead of
  // 50. Wider screens keep 50.
  const widened = Math.tan((25 * Math.PI) / 180) * Math.max(1, FULL_VIEW_ASPECT / aspect);
  return {
    landscape: true,
    camera: {
      fov: (2 * Math.atan(widened) * 180) / Math.PI,
      position: [0, 7.8, 11],
      target: [0, 3.3, -0.5],
      shadowSpan: SHADOW_SPAN,
    },
    counter: { width: 15.8, depth: 8.1, z: 1.35 },
    bowlPosition: [-1.8, COUNTER_TOP, 0.8],
    vesselPositions: { cone: [1.3, COUNTER_TOP, 0.9], cup: [3.3, COUNTER_TOP, 0.8] },
    tubs: { x: [-5.7, -3.8, -1.9, 0], z: 3.55, size: 1 },
    jars: { x: [-5.7, -3.8], z: -1.6 },
    wash: { x: 6.5, z: -1.6 },
    undo: { x: 5.65, z: 3.5 },
    serve: { x: 0.3, z: -1.7 },
    customerPosition: [-1.3, 0, -4.3],
    orderPosition: [-3.2, 5.8, -4.3],
    awning: { x: 8, height: 8.3, z: -3.4 },
    ceiling: 7.97,
  };
}

function portraitPlaces(): ParlourLayout {
  return {
    landscape: false,
    camera: { fov: 55, position: [0, 8.6, 13], target: [0, 2, -4], shadowSpan: SHADOW_SPAN },
    counter: { width: 10.4, depth: 12.5, z: 1.5 },
    bowlPosition: [-1.1, COUNTER_TOP, 2],
    vesselPositions: { cone: [1, COUNTER_TOP, 0.7], cup: [2.4, COUNTER_TOP, -0.5] },
    tubs: { x: [-1.5, -0.5, 0.5, 1.5], z: 5.8, size: 0.5 },
    jars: { x: [-2.5, -1.1], z: -2 },
    wash: { x: 1.7, z: 3.2 },
    undo: { x: 0.3, z: 4.1 },
    serve: { x: 0.3, z: -3.6 },
    customerPosition: [-1.5, 0, -7],
    orderPosition: [1.7, 5.5, -7],
    awning: { x: 5.3, height: 9.5, z: -5.4 },
    ceiling: 9.17,
  };
}

/** The ground under the friend's feet. */
export function customerGround(x: number): number {
  // Looks at x alone; the edge itself, 3.4 either way, belongs to the path.
  return Math.abs(x) <= GROUND.pathHalfWidth ? GROUND.path : GROUND.grass;
}
