// The mark of the ground: visitors may stand on it, and `quieten` leaves its colours as they are.

import type { Object3D } from 'three';

export function markGround<T extends Object3D>(thing: T): T {
  thing.userData.ground = true;
  return thing;
}

export const isGround = ({ userData }: Object3D): boolean => Boolean(userData.ground);
