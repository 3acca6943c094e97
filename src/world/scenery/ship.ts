// The little pirate ship off the beach.

import { CylinderGeometry, type Group, type Object3D, SphereGeometry } from 'three';
import { TAU } from '../kit/shapes';
import { mapBox, mapCylinder, mapGroup, mapMesh } from './mapMeshes';

const GOLD = 0xf6cf6a;

export function ship(parent: Object3D, x: number, y: number, z: number): Group {
  const root = mapGroup(parent, x, y, z);
  // The hull is cut open at the deck, an oval that lies in it like a lid.
  const bowl = new SphereGeometry(1, 28, 16, 0, TAU, Math.acos(0.64), Math.PI - Math.acos(0.64));
  const hull = mapMesh(bowl, 0xa6775c, root, 0, 0.3, 0);
  hull.scale.set(1.05, 0.45, 0.5);
  hull.rotation.z = 0.04;
  const deck = mapMesh(new CylinderGeometry(0.825, 0.825, 0.14, 32), 0xe0b487, root, 0, 0.55, 0);
  deck.scale.z = 0.7 / 1.65;
  mapCylinder(root, 0x9b765d, 0, 1.45, 0, 0.045, 0.06, 1.9);
  mapBox(root, 0xfff0cd, 0.48, 1.7, 0, 0.88, 1.25, 0.02);
  mapBox(root, 0xeeaa9e, 0.22, 2.5, 0, 0.45, 0.25, 0.02);
  cannon(root);
  return root;
}

/** It looks out over the ship's side. */
function cannon(ship: Object3D): void {
  const gun = mapGroup(ship, -0.42, 0.84, 0.12);
  mapCylinder(gun, 0x697786, 0, 0, 0, 0.14, 0.18, 0.6).rotation.x = Math.PI / 2;
  mapCylinder(gun, GOLD, 0, 0, 0.27, 0.18, 0.18, 0.09).rotation.x = Math.PI / 2;
  mapCylinder(gun, 0x3f4a57, 0, 0, 0.32, 0.1, 0.1, 0.02).rotation.x = Math.PI / 2;
  for (const x of [-0.2, 0.2])
    mapCylinder(gun, 0xd9694f, x, -0.1, -0.05, 0.15, 0.15, 0.08).rotation.z = Math.PI / 2;
}
