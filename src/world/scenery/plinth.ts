// The ground of the map's own islands: four layers from the rock under the waterline to the grass on top.

import type { Object3D } from 'three';
import { roundPlateGeometry } from '../kit/roundPlate';
import { MAP_PALETTE, mapMesh } from './mapMeshes';

/** `top` and `bottom` are the layer's radii, in parts of the island's. `squeeze` is its depth for a width of one. */
const LAYERS = [
  { colour: MAP_PALETTE.rock, y: 0.14, z: 0, top: 0.91, bottom: 0.72, height: 0.8, squeeze: 1 },
  { colour: MAP_PALETTE.sand, y: 0.59, z: 0, top: 1, bottom: 0.94, height: 0.42, squeeze: 0.83 },
  { colour: MAP_PALETTE.grass, y: 0.83, z: -0.15, top: 0.88, bottom: 0.94, height: 0.25, squeeze: 0.8 },
  { colour: MAP_PALETTE.grassTop, y: 0.98, z: -0.15, top: 0.83, bottom: 0.87, height: 0.08, squeeze: 0.78 },
];

export function plinth(group: Object3D, radius: number): void {
  for (const layer of LAYERS) {
    const shape = roundPlateGeometry(layer.top * radius, layer.bottom * radius, layer.height);
    mapMesh(shape, layer.colour, group, 0, layer.y, layer.z).scale.z = layer.squeeze;
  }
}

/** How high the plinth's ground lies at a point, for things that stand near its edges. */
export function plinthHeight(radius: number, x: number, z: number): number {
  const layer = LAYERS.filter(
    ({ top, squeeze, z: middle }) => Math.hypot(x, (z - middle) / squeeze) <= top * radius,
  ).at(-1);
  return layer ? layer.y + layer.height / 2 : 0;
}
