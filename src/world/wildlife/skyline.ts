// How high the islands reach, so that the gulls fly over them.

import { Box3, InstancedMesh, type Object3D } from 'three';
import { ease } from '../kit/easing';
import { isMesh } from '../kit/shapes';
import type { FutureIsland } from '../scenery/SceneryMap';

/** The box around one place, in the world. */
export interface SkylineBox {
  minX: number;
  maxX: number;
  minY: number;
  maxY: number;
  minZ: number;
  maxZ: number;
  visible: boolean;
}

/** A place with its box. */
export interface SkylinePlace {
  box: SkylineBox;
  object: Object3D;
  /** The same box, measured from the place's own position. */
  home: Box3;
}

/** World transforms must be up to date. */
export function buildSkyline(places: readonly FutureIsland[]): SkylinePlace[] {
  const skyline: SkylinePlace[] = [];
  for (const { object } of places) {
    const bounds = new Box3();
    object.traverseVisible(part => {
      if (!isMesh(part)) return;
      const source = part instanceof InstancedMesh ? part : part.geometry;
      source.computeBoundingBox();
      if (source.boundingBox) bounds.union(source.boundingBox.clone().applyMatrix4(part.matrixWorld));
    });
    if (bounds.isEmpty()) continue;
    const { min, max } = bounds;
    const box = {
      minX: min.x,
      maxX: max.x,
      minY: min.y,
      maxY: max.y,
      minZ: min.z,
      maxZ: max.z,
      visible: object.visible,
    };
    skyline.push({ box, object, home: bounds.clone().translate(object.position.clone().negate()) });
  }
  return skyline;
}

/** Moves the boxes along with their places. These only glide over the sea, so the heights stay as built. */
export function placeSkyline(skyline: readonly SkylinePlace[]): void {
  for (const { box, object, home } of skyline) {
    const { x, z } = object.position;
    box.minX = home.min.x + x;
    box.maxX = home.max.x + x;
    box.minZ = home.min.z + z;
    box.maxZ = home.max.z + z;
    box.visible = object.visible;
  }
}

/**
 * How high a gull flies at a point: above any place there, and back at its own height `y` a little beyond the place's
 * edge.
 */
export function clearSkyline(
  x: number,
  z: number,
  y: number,
  skyline: readonly { box: SkylineBox }[],
  clearance = 0.9,
  reach = 2.8,
): number {
  let height = y;
  for (let pass = 0; pass < 2; pass++) {
    for (const { box } of skyline) {
      if (!box.visible) continue;
      const distance = Math.hypot(
        Math.max(box.minX - x, 0, x - box.maxX),
        Math.max(box.minZ - z, 0, z - box.maxZ),
      );
      const wanted = box.maxY + clearance;
      if (distance >= reach || wanted <= height || height + clearance < box.minY) continue;
      height += (wanted - height) * (1 - ease(distance / reach));
    }
  }
  return height;
}
