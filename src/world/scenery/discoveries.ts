// Two small finds on the open sea: a lighthouse islet and a bottle afloat.

import { Vector3 } from 'three';
import { createMeshKit } from '../kit/meshKit';
import { mapCone, mapCylinder, mapGroup, mapSphere, withBatchKit } from './mapMeshes';
import { plinth } from './plinth';
import type { SceneryMap } from './SceneryMap';

const LIGHTHOUSE = new Vector3(-8, 0, -15);

export function buildDiscoveries(map: SceneryMap): void {
  withBatchKit(createMeshKit({ batch: true }), () => {
    lighthouse(map);
    bottle(map);
  });
}

function lighthouse(map: SceneryMap): void {
  const islet = mapGroup(map.root, LIGHTHOUSE.x, LIGHTHOUSE.y, LIGHTHOUSE.z);
  plinth(islet, 1.9);
  mapCylinder(islet, 0xfff2d9, 0, 2, 0, 0.45, 0.65, 2.1);
  // The stripe is a little wider than the tower at its height.
  mapCylinder(islet, 0xe59687, 0, 2.2, 0, 0.54, 0.58, 0.42);
  mapCone(islet, 0x79b3a8, 0, 3.3, 0, 0.75, 0.6);
  mapSphere(islet, 0xffe2a0, 0, 2.85, 0.45, 0.25, 0.3, 0.12);
  map.future.push({ object: islet, home: LIGHTHOUSE });
  map.animated.add(islet);
}

function bottle(map: SceneryMap): void {
  const find = mapGroup(map.root, 8, 0, 4.8);
  mapSphere(find, 0xb5dcc9, 0, 0, 0, 0.15, 0.35, 0.15).rotation.z = -0.7;
  mapCylinder(find, 0xc1936b, 0.21, 0.26, 0, 0.09, 0.09, 0.14).rotation.z = -0.7;
  map.actor(find, time => {
    find.position.y = -0.09 + 0.04 * Math.sin(0.9 * time);
    find.rotation.z = 0.1 * Math.sin(0.6 * time);
  });
}
