// The decoration of the underwater kingdom: shafts of light, ripples in the sand, kelp, rocks, jellyfish and starfish.
// None of it answers a tap.

import { CylinderGeometry, DoubleSide, Mesh, MeshBasicMaterial, type Object3D, RingGeometry } from 'three';
import { createMeshKit } from '../kit/meshKit';
import { TAU, withoutShadows } from '../kit/shapes';
import type { Animate } from '../types';
import { mapCylinder, mapGroup, mapMesh, mapSphere, withBatchKit } from './mapMeshes';
import { nearReefStation } from './reefGames';
import type { SceneryMap } from './SceneryMap';

const ROCK_COLOURS = [0xa7c6c4, 0x9eb8bc, 0xc5cfc0];
const BELL_COLOURS = [0xe5c5e4, 0xc7d7ed, 0xc3eddc];
const STARFISH = [
  [2, 3.9],
  [-4, -0.8],
  [4, -2.6],
] as const;

export function enrichUnderwater({ under, actor }: SceneryMap): void {
  lightShafts(under, actor);
  withBatchKit(createMeshKit({ batch: true }), () => {
    sandRipples(under, actor);
    for (let i = 0; i < 8; i++) {
      const x = 6.5 * Math.cos(0.9 * i);
      const z = 4.8 * Math.sin(0.9 * i);
      const beforePalace = z > 0 && Math.abs(x) < 6;
      if (!beforePalace && !nearReefStation(x, z)) kelp(under, x, z, i, actor);
    }
    for (let i = 0; i < 8; i++) {
      const distance = 4.5 + (i % 2);
      const x = Math.cos(2.2 * i) * distance;
      const z = Math.sin(2.2 * i) * distance * 0.7;
      if (!nearReefStation(x, z)) mapSphere(under, ROCK_COLOURS[i % 3], x, 0.38, z, 0.6, 0.3, 0.45);
    }
    BELL_COLOURS.forEach((colour, i) => {
      jellyfish(under, colour, i, actor);
    });
    for (const [x, z] of STARFISH) starfish(under, x, z);
  });
}

function lightShafts(under: Object3D, animate: Animate): void {
  const light = new MeshBasicMaterial({
    color: 0xd6fff0,
    transparent: true,
    opacity: 0.045,
    depthWrite: false,
    side: DoubleSide,
  });
  const shape = new CylinderGeometry(0.18, 2.1, 10, 24, 1, true);
  for (let i = 0; i < 4; i++) {
    const shaft = new Mesh(shape, light);
    shaft.position.set(-6 + 4 * i, 4, -4);
    under.add(shaft);
    animate(shaft, time => {
      shaft.rotation.z = -0.22 + 0.035 * Math.sin(0.13 * time + i);
    });
  }
}

function sandRipples(under: Object3D, animate: Animate): void {
  for (let i = 0; i < 14; i++) {
    const distance = 3 + (i % 4);
    const radius = 0.3 + 0.2 * (i % 3);
    const shape = new RingGeometry(radius - 0.02, radius + 0.02, 48).rotateX(-Math.PI / 2);
    const ripple = mapMesh(
      shape,
      0xb2e8d7,
      under,
      distance * Math.cos(2.4 * i),
      0.36,
      0.75 * distance * Math.sin(2.4 * i),
    );
    ripple.castShadow = false;
    ripple.receiveShadow = false;
    ripple.scale.z = 0.55;
    animate(ripple, time => {
      ripple.scale.x = 1 + 0.13 * Math.sin(0.6 * time + i);
    });
  }
}

function kelp(under: Object3D, x: number, z: number, i: number, animate: Animate): void {
  const plant = mapGroup(under, x, 0.3, z);
  for (let j = 0; j < 5; j++) {
    const across = 0.12 * Math.sin(0.4 * j);
    const height = 0.45 + 0.42 * j;
    mapCylinder(plant, 0x508f85, across, height, 0, 0.035, 0.045, 0.48);
    for (const side of [-1, 1]) {
      const leaf = mapSphere(
        plant,
        j % 2 ? 0x87c4a4 : 0x73b9a3,
        0.18 * side,
        height + 0.1,
        0,
        0.28,
        0.1,
        0.055,
      );
      leaf.rotation.z = 0.65 * side;
    }
  }
  animate(plant, time => {
    plant.rotation.z = 0.08 * Math.sin(0.7 * time + i);
  });
}

function jellyfish(under: Object3D, colour: number, i: number, animate: Animate): void {
  const jelly = mapGroup(under, -5 + 5 * i, 0, -3);
  mapSphere(jelly, colour, 0, 0, 0, 0.45, 0.28, 0.4);
  for (let j = 0; j < 4; j++) {
    const tentacle = mapCylinder(jelly, 0xb9ddd9, (j - 1.5) * 0.16, -0.4, 0, 0.025, 0.018, 0.65);
    tentacle.rotation.z = 0.2 * Math.sin(j);
  }
  for (const side of [-0.13, 0.13]) mapSphere(jelly, 0x527182, side, 0.02, 0.36, 0.035);
  withoutShadows(jelly);
  animate(jelly, time => {
    jelly.position.y = 3 + (i % 2) + 0.5 * Math.sin(0.7 * time + i);
    jelly.rotation.z = 0.08 * Math.sin(0.5 * time + i);
  });
}

function starfish(under: Object3D, x: number, z: number): void {
  const star = mapGroup(under, x, 0.37, z);
  for (let j = 0; j < 5; j++) {
    const angle = (j / 5) * TAU;
    const arm = mapSphere(
      star,
      0xefc08c,
      0.18 * Math.cos(angle),
      0,
      0.18 * Math.sin(angle),
      0.28,
      0.055,
      0.11,
    );
    arm.rotation.y = -angle;
  }
  for (const side of [-0.06, 0.06]) mapSphere(star, 0x956d65, side, 0.06, 0.06, 0.02);
}
