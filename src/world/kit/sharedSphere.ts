// Balls for scenery that stays: making the points of hundreds of spheres is what a map's start waits for, so all
// of as many sides share theirs.

import { BufferGeometry, SphereGeometry } from 'three';

const spheres = new Map<string, SphereGeometry>();

/** Of radius 1. Not for what is disposed of piece by piece: that would take the points from the others. */
export function sharedSphere(around: number, down: number): BufferGeometry {
  const key = `${around} ${down}`;
  let sphere = spheres.get(key);
  if (!sphere) {
    sphere = new SphereGeometry(1, around, down);
    spheres.set(key, sphere);
  }
  const shared = new BufferGeometry();
  shared.setIndex(sphere.index);
  for (const [name, attribute] of Object.entries(sphere.attributes)) shared.setAttribute(name, attribute);
  return shared;
}
