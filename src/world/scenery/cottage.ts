// The drawing station: the painter's cottage with a pot of pencils at its side.

import { ConeGeometry, type Object3D } from 'three';
import { faceted } from '../kit/shapes';
import { mapBox, mapCylinder, mapMesh, mapSphere } from './mapMeshes';

const PENCILS = [0xf39597, 0x96b1df, 0xffcc6f];

export function cottage(group: Object3D): void {
  mapBox(group, 0xffd4af, 0, 0.65, 0, 1.7, 1.3, 1.25);
  mapMesh(faceted(new ConeGeometry(1.45, 1, 4)), 0xe78f88, group, 0, 1.7, 0).rotation.y = Math.PI / 4;
  mapBox(group, 0x88c6bf, 0.48, 0.7, 0.64, 0.45, 0.5, 0.06);
  mapBox(group, 0x85b3a6, -0.35, 0.45, 0.65, 0.48, 0.9, 0.07);
  mapSphere(group, 0xffdda0, -0.2, 0.45, 0.71, 0.055);
  mapCylinder(group, 0xffe5a4, 1.05, 0.42, 0.5, 0.2, 0.25, 0.8);
  PENCILS.forEach((colour, i) => {
    mapCylinder(group, colour, 0.95 + 0.12 * i, 1, 0.5, 0.045, 0.045, 0.8).rotation.z = (i - 1) * 0.2;
  });
}
