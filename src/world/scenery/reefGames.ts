// The five reef game stations of the underwater kingdom, each on its pedestal.

import { ConeGeometry, type Group, type Object3D, Vector3 } from 'three';
import { ball, type Point, tubeAlong } from '../kit/drawn';
import { createMeshKit } from '../kit/meshKit';
import { TAU } from '../kit/shapes';
import { REEF_STATION_SPOTS } from '../layout';
import type { Animate, IslandMapContext } from '../types';

const GROUND = 0.34;
const PEDESTAL = { colour: 0xcabf9f, height: 0.24 };

interface Station {
  id: string;
  width: number;
  depth: number;
  labelHeight: number;
  build(group: Group, animate: Animate): void;
}

/** In the order of REEF_STATION_SPOTS. */
const STATIONS: readonly Station[] = [
  { id: 'bubbles', width: 2.4, depth: 1.9, labelHeight: 2.4, build: scallop },
  { id: 'g-underwater-orchestra', width: 2.6, depth: 2.5, labelHeight: 2.2, build: octopusDrummer },
  { id: 'g-underwater-pearls', width: 2.4, depth: 1.8, labelHeight: 2.25, build: pearlBench },
  { id: 'g-underwater-tides', width: 2.7, depth: 2.7, labelHeight: 1.95, build: turtlePool },
  { id: 'g-underwater-coral', width: 2.7, depth: 2.1, labelHeight: 2.3, build: coralGarden },
];

const kit = createMeshKit({ batch: true });

export function buildReefGames({ root, animate, game }: IslandMapContext): void {
  STATIONS.forEach(({ id, width, depth, labelHeight, build }, index) => {
    const [x, z] = REEF_STATION_SPOTS[index];
    const group = kit.group(root, x, GROUND, z);
    group.name = id;
    const { colour, height } = PEDESTAL;
    kit.box(group, colour, 0, height / 2, 0, width, height, depth, 0.08).castShadow = false;
    build(group, animate);
    game(id, group, group.position.clone().add(new Vector3(0, labelHeight, 0)));
  });
}

/** A tube with round ends along a smooth curve. */
function tube(parent: Object3D, colour: number, radius: number, points: readonly Point[]): void {
  tubeAlong(kit, parent, colour, points, radius, 20);
  ball(kit, parent, colour, points[0], radius);
  ball(kit, parent, colour, points[points.length - 1], radius);
}

function wideEyes(parent: Object3D, x: number, y: number, z: number): void {
  for (const side of [-0.17, 0.17]) {
    ball(kit, parent, 0xffefcf, [x + side, y, z], 0.1);
    ball(kit, parent, 0x34535c, [x + side, y, z + 0.075], 0.046);
  }
}

function scallop(group: Group, animate: Animate): void {
  ball(kit, group, 0xc7add6, [0, 0.28, 0], 1.05, 0.22, 0.78);
  ball(kit, group, 0xd8c4e5, [0, 1.05, -0.5], 1, 0.8, 0.16).rotation.x = -0.3;
  for (let k = -2; k <= 2; k++)
    tube(group, 0xf7e0d5, 0.035, [
      [0.1 * k, 0.3, 0],
      [0.26 * k, 0.9, -0.47],
      [0.3 * k, 1.65, -0.7],
    ]);
  ball(kit, group, 0xf8e7d4, [0, 0.47, 0.15], 0.38);
  for (let i = 0; i < 3; i++) {
    const height = 0.85 + 0.35 * i;
    const bubble = ball(kit, group, 0xb5e5df, [(i - 1) * 0.55, height, 0.2], 0.18 + 0.035 * i);
    animate(bubble, time => {
      bubble.position.y = height + 0.07 * Math.sin(time + i);
    });
  }
}

function octopusDrummer(group: Group, animate: Animate): void {
  const octopus = kit.group(group);
  ball(kit, octopus, 0xc69fce, [0, 0.9, 0], 0.62, 0.68, 0.52);
  wideEyes(octopus, 0, 1.05, 0.47);
  for (let i = 0; i < 8; i++) {
    const x = Math.cos((i * Math.PI) / 4);
    const z = Math.sin((i * Math.PI) / 4);
    tube(octopus, 0xb58ac3, 0.14, [
      [0, 0.4, 0],
      [0.7 * x, 0.28, 0.7 * z],
      [1.05 * x, 0.4, 1.05 * z],
    ]);
  }
  for (const x of [-0.8, 0.8]) {
    kit.cylinder(group, 0xb39b7b, x, 0.44, 0.8, 0.35, 0.3, 0.5);
    kit.cylinder(group, 0xf1d9aa, x, 0.72, 0.8, 0.37, 0.37, 0.06);
  }
  animate(octopus, time => {
    octopus.rotation.y = 0.07 * Math.sin(0.55 * time);
  });
}

function pearlBench(group: Group): void {
  const wood = 0xb99268;
  kit.box(group, wood, 0, 0.6, 0, 1.9, 0.85, 1.2, 0.05);
  kit.box(group, 0xe5c791, 0, 1.03, 0, 2, 0.14, 1.3, 0.05);
  kit.box(group, wood, 0, 1.5, -0.6, 1.9, 0.9, 0.13, 0.05).rotation.x = -0.2;
  for (const x of [-0.63, 0.63]) kit.box(group, 0xf0d9a4, x, 0.6, 0.62, 0.12, 0.9, 0.06, 0.03);

  const necklace = (turn: number, height: number): Point => [
    0.64 * Math.cos(turn * TAU),
    height,
    0.4 * Math.sin(turn * TAU),
  ];
  tube(
    group,
    0x735979,
    0.035,
    Array.from({ length: 17 }, (_, j) => necklace((j % 16) / 16, 1.18)),
  );
  const pearls = [0xf1c3a2, 0xb6a6d5, 0x89c9bf];
  for (let i = 0; i < 8; i++) ball(kit, group, pearls[i % 3], necklace(i / 8, 1.19), 0.14);
}

function turtlePool(group: Group, animate: Animate): void {
  kit.box(group, 0x75b6b5, 0, 0.28, 0, 2.2, 0.15, 2.2, 0.05);
  for (const x of [-1.1, 1.1]) kit.box(group, 0xc1bd9e, x, 0.48, 0, 0.18, 0.45, 2.4, 0.06);
  tube(group, 0xd7dcc1, 0.14, [
    [0, 0.5, 1],
    [0, 0.5, 0.1],
    [0.7, 0.5, -0.5],
    [0.7, 0.5, -1],
  ]);

  const turtle = kit.group(group, -0.25, 0.5, 0.1);
  ball(kit, turtle, 0x8fb99a, [0, 0.25, 0], 0.56, 0.3, 0.48);
  ball(kit, turtle, 0x527e6c, [0, 0.38, 0], 0.44, 0.25, 0.36);
  for (const x of [-0.5, 0.5])
    for (const z of [-0.28, 0.3]) ball(kit, turtle, 0x97c7a2, [x, 0.08, z], 0.23, 0.08, 0.16);
  ball(kit, turtle, 0x9dc7a6, [0, 0.25, 0.6], 0.25);
  wideEyes(turtle, 0, 0.3, 0.78);
  animate(turtle, time => {
    turtle.position.y = 0.5 + 0.03 * Math.sin(0.6 * time);
  });
}

function coralGarden(group: Group, animate: Animate): void {
  [0xe6a1ab, 0xac99cd, 0x83baad].forEach((colour, c) => {
    const x = (c - 1) * 0.7;
    const z = 0.5 * (c % 2) - 0.2;
    ball(kit, group, 0x9da68f, [x, 0.27, z], 0.53, 0.2, 0.48);
    for (let b = 0; b < 3; b++) {
      const tip: Point = [x + 0.3 * Math.cos(2.3 * b), 0.85 + 0.22 * b, z + 0.3 * Math.sin(2.3 * b)];
      tube(group, colour, 0.075, [[x, 0.3, z], [x, 0.65, z], tip]);
      ball(kit, group, colour, tip, 0.1);
    }
  });

  const fish = kit.group(group);
  ball(kit, fish, 0xf0c17f, [0, 1.6, 0.3], 0.4, 0.22, 0.18);
  for (const z of [0.14, 0.46]) ball(kit, fish, 0x3f5e67, [0.22, 1.64, z], 0.04);
  const tail = kit.mesh(fish, 0xf0c17f, new ConeGeometry(0.2, 0.3, 3), -0.44, 1.6, 0.3);
  tail.rotation.z = -Math.PI / 2;
  animate(fish, time => {
    fish.position.y = 0.08 * Math.sin(0.8 * time);
  });
}
