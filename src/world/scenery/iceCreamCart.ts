// The ice-cream station: a cart under a striped awning, a giant cone on top.

import type { Object3D } from 'three';
import { mapBox, mapCone, mapCylinder, mapGroup, mapSphere } from './mapMeshes';

export function iceCreamCart(group: Object3D): void {
  mapBox(group, 0xf4b5c7, 0, 0.55, 0, 1.8, 0.8, 1);
  for (const x of [-0.65, 0.65])
    mapCylinder(group, 0xfff2d6, x, 0.16, 0.56, 0.23, 0.23, 0.12).rotation.x = Math.PI / 2;
  for (const x of [-0.75, 0.75]) mapCylinder(group, 0xf7eed7, x, 1.2, -0.35, 0.055, 0.055, 1.5);
  for (let i = 0; i < 6; i++)
    mapBox(group, i % 2 ? 0xfff1d7 : 0xf0a4b6, -0.85 + 0.34 * i, 1.95, 0, 0.34, 0.18, 1.35);

  const sign = mapGroup(group, 0, 2.05, 0);
  mapCone(sign, 0xd7a169, 0, 0.26, 0, 0.28, 0.55).rotation.x = Math.PI;
  mapSphere(sign, 0xf3b9cf, 0, 0.67, 0, 0.39);
  mapSphere(sign, 0xffe5ae, 0.04, 1, 0, 0.3);
}
