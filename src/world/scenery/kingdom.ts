// The underwater kingdom: its floor, the palace, swaying corals, rising bubbles and the five reef game stations.

import {
  DynamicDrawUsage,
  InstancedMesh,
  Matrix4,
  type Object3D,
  SphereGeometry,
  TorusGeometry,
  Vector3,
} from 'three';
import { createMeshKit } from '../kit/meshKit';
import { roundPlateGeometry } from '../kit/roundPlate';
import type { Animate } from '../types';
import {
  mapBox,
  mapCone,
  mapCylinder,
  mapGroup,
  mapMaterial,
  mapMesh,
  mapSphere,
  withBatchKit,
} from './mapMeshes';
import { coral } from './plants';
import { buildReefGames, nearReefStation } from './reefGames';
import type { SceneryMap } from './SceneryMap';
import { seaFloor } from './seaFloor';

const BUBBLES = 18;
const CORAL_COLOURS = [0xf0adbc, 0xb7a9d7, 0x88bca6];
const CORAL_STEMS = [
  { x: -0.15, y: 0.3, height: 0.6 },
  { x: 0, y: 0.45, height: 0.9 },
  { x: 0.15, y: 0.6, height: 1.2 },
];

export function buildUnderwater(map: SceneryMap): void {
  const { under, actor } = map;
  under.add(seaFloor(actor));
  withBatchKit(createMeshKit({ batch: true }), () => {
    mapMesh(roundPlateGeometry(7, 7.7, 0.45), 0xe7dab0, under, 0, 0.1).scale.z = 0.75;

    const palaceGroup = mapGroup(under, 0, 0.3, -1);
    palace(palaceGroup);
    map.interactive(palaceGroup, 'memory');
    map.landmark('memory', new Vector3(0, 3.7, -1), 'underwater');

    for (let i = 0; i < 20; i++) {
      const distance = 4 + 0.7 * (i % 3);
      const x = Math.cos(2.4 * i) * distance;
      const z = Math.sin(2.4 * i) * distance * 0.65;
      if (nearReefStation(x, z)) continue;
      const clump = mapGroup(under, x, 0.3, z);
      coral(clump, CORAL_COLOURS[i % 3], CORAL_STEMS, 0.03, 0.11, 0.3);
      actor(clump, time => {
        clump.rotation.z = 0.035 * Math.sin(0.7 * time + i);
      });
    }
  });

  buildReefGames({
    root: under,
    animate: actor,
    game(id, object, label) {
      map.interactive(object, id);
      map.landmark(id, label, 'underwater');
    },
  });
  risingBubbles(under, actor);
}

function palace(group: Object3D): void {
  for (const x of [-1.6, 0, 1.6]) {
    const height = x === 0 ? 2.5 : 1.8;
    mapCylinder(group, 0xf1c1d5, x, height / 2, 0, 0.65, 0.8, height);
    mapCone(group, 0xb2a3d8, x, height + 0.55, 0, 0.9, 1.1);
    mapSphere(group, 0x83c8ca, x, 0.55 * height, 0.7, 0.25, 0.42, 0.08);
  }
  mapBox(group, 0xf4d3dc, 0, 0.8, 0, 3.2, 1.4, 1);
  // The golden ring stands in front of the roof, not in it.
  mapMesh(new TorusGeometry(0.45, 0.1, 12, 48), 0xffedb3, group, 0, 2.6, 0.95);
}

/** All bubbles in one instanced mesh. */
function risingBubbles(under: Object3D, animate: Animate): void {
  const bubbles = new InstancedMesh(new SphereGeometry(1, 16, 12), mapMaterial(0xb8eee6), BUBBLES);
  bubbles.name = 'kingdom-bubbles';
  bubbles.instanceMatrix.setUsage(DynamicDrawUsage);
  bubbles.frustumCulled = false;
  under.add(bubbles);
  const pose = new Matrix4();
  animate(bubbles, time => {
    for (let i = 0; i < BUBBLES; i++) {
      const radius = 0.06 + 0.025 * (i % 3);
      pose.makeScale(radius, radius, radius);
      pose.setPosition(7 * Math.sin(4 * i), (0.35 * time + 0.7 * i) % 7, 5 * Math.cos(i));
      bubbles.setMatrixAt(i, pose);
    }
    bubbles.instanceMatrix.needsUpdate = true;
  });
}
