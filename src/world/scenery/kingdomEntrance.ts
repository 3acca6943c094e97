// The reef on the sea: a coral ring with a castle under a glass dome, the way into the underwater kingdom.

import { Mesh, MeshStandardMaterial, type Object3D, SphereGeometry, Vector3 } from 'three';
import { createMeshKit } from '../kit/meshKit';
import { roundPlateGeometry } from '../kit/roundPlate';
import { TAU, withoutShadows } from '../kit/shapes';
import type { Animate } from '../types';
import {
  mapBox,
  mapCone,
  mapCylinder,
  mapGroup,
  mapMesh,
  mapRing,
  mapSphere,
  withBatchKit,
} from './mapMeshes';
import { coral } from './plants';
import type { SceneryMap } from './SceneryMap';

const HOME = new Vector3(-15, 0, 8);
const CORAL_COLOURS = [0xf0b2c8, 0xc1b4df, 0xffd69f];
const CORAL_STEMS = [0.8, 1.1, 0.8].map((height, j) => ({ x: 0.18 * (j - 1), y: 0.35, height }));
const FISH_COLOURS = [0xffd49b, 0xd8b9e5, 0xf0b1c5];

export function buildKingdomEntrance(map: SceneryMap): void {
  const reef = mapGroup(map.root, HOME.x, HOME.y, HOME.z);
  withBatchKit(createMeshKit({ batch: true }), () => {
    mapMesh(roundPlateGeometry(5.4, 5.7, 0.35), 0xb3dfd2, reef, 0, -0.12).scale.z = 0.75;
    mapRing(reef, 0xd4f0d8, 0, -0.13, 0, 4.6, 0.15).scale.y = 0.74;
    for (let i = 0; i < 14; i++) {
      const clump = mapGroup(reef, 4.2 * Math.cos(2.4 * i), -0.12, 3 * Math.sin(2.4 * i));
      coral(clump, CORAL_COLOURS[i % 3], CORAL_STEMS, 0.035, 0.12, 0.32);
    }
    castle(mapGroup(reef, 0, -0.15, -0.5));
    pearl(reef, map.actor);
    FISH_COLOURS.forEach((colour, i) => {
      domeFish(reef, colour, i, map.actor);
    });
    mapRing(reef, 0xd8faf1, 0, 0.02, 0, 4.7, 0.07).scale.y = 0.75;
  });
  glassDome(reef);

  map.interactive(reef, 'reef');
  map.landmark('reef', new Vector3(-15, 1.7, 11), 'sea');
  map.future.push({ id: 'reef', object: reef, home: HOME });
  map.animated.add(reef);
}

function castle(group: Object3D): void {
  for (const x of [-1.5, 0, 1.5]) {
    const height = x === 0 ? 2.8 : 1.9;
    mapCylinder(group, 0xedc4d7, x, height / 2, 0, 0.52, 0.7, height);
    mapCone(group, 0xb2a3d8, x, height + 0.35, 0, 0.75, 0.9);
  }
  mapBox(group, 0xf1d4de, 0, 0.5, 0, 3.2, 1, 1);
}

function pearl(reef: Object3D, animate: Animate): void {
  mapRing(reef, 0xffe0b0, 0, 0.1, 1.7, 0.85, 0.11);
  const ball = mapSphere(reef, 0xe3fff1, 0, 0.5, 1.7, 0.55);
  animate(ball, time => {
    ball.position.y = 0.5 + 0.1 * Math.sin(0.9 * time);
  });
}

/** The fish is built looking along -x. */
function domeFish(reef: Object3D, colour: number, i: number, animate: Animate): void {
  const fish = mapGroup(reef, 0, 0.7 + 0.5 * i);
  mapSphere(fish, colour, 0, 0, 0, 0.22, 0.13, 0.11);
  mapCone(fish, 0xffe0b8, 0.3, 0, 0, 0.14, 0.24, 3).rotation.z = Math.PI / 2;
  for (const side of [-0.095, 0.095]) mapSphere(fish, 0x456278, -0.12, 0.04, side, 0.025);
  withoutShadows(fish);
  animate(fish, time => {
    const u = 0.35 * time + 2 * i;
    fish.position.x = 3.4 * Math.cos(u);
    fish.position.z = 2.4 * Math.sin(u);
    fish.rotation.y = Math.atan2(2.4 * Math.cos(u), 3.4 * Math.sin(u));
  });
}

function glassDome(reef: Object3D): void {
  const glass = new MeshStandardMaterial({
    color: 0x8ee5e6,
    transparent: true,
    opacity: 0.18,
    roughness: 0.24,
    depthWrite: false,
  });
  const dome = new Mesh(new SphereGeometry(4.7, 32, 16, 0, TAU, 0, Math.PI / 2), glass);
  dome.position.y = -0.08;
  dome.scale.set(1, 0.75, 0.75);
  reef.add(dome);
}
