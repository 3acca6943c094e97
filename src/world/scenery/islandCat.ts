// The cat that sits on the main island and looks about.

import type { Object3D } from 'three';
import type { Animate } from '../types';
import { mapCone, mapGroup, mapSphere } from './mapMeshes';

const FUR = 0xf4b58d;
const DARK = 0x45545b;

export function islandCat(parent: Object3D, x: number, y: number, z: number, animate: Animate): void {
  const cat = mapGroup(parent, x, y, z);
  mapSphere(cat, FUR, 0, 0.3, 0, 0.34, 0.4, 0.3);
  mapSphere(cat, 0xf5bd96, 0, 0.7, 0.05, 0.43, 0.36, 0.35);
  for (const side of [-1, 1]) {
    mapCone(cat, FUR, 0.28 * side, 1.03, 0.03, 0.18, 0.4, 3);
    mapSphere(cat, DARK, 0.14 * side, 0.78, 0.35, 0.04);
  }
  mapSphere(cat, 0xffeacd, 0, 0.6, 0.3, 0.28, 0.18, 0.12);
  mapSphere(cat, DARK, 0, 0.67, 0.43, 0.045);
  mapSphere(cat, FUR, 0.35, 0.22, -0.1, 0.38, 0.19, 0.17).rotation.z = 0.5;
  animate(cat, time => {
    cat.rotation.y = 0.2 * Math.sin(0.4 * time);
  });
}
