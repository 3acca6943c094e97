// Orchard Village on the sea: a stream, hedges and fruit trees, and the six stations of its games.

import { CatmullRomCurve3, type Group, type Object3D, Vector3 } from 'three';
import { ribbonAlong } from '../../../../world/kit/drawn';
import { createMeshKit, type MeshKit } from '../../../../world/kit/meshKit';
import { TAU } from '../../../../world/kit/shapes';
import type { Animate, IslandMapContext } from '../../../../world/types';
import type { OrchardKind } from '../kinds';
import {
  flowerPot,
  ORCHARD_PALETTE,
  orchardBasket,
  orchardBee,
  orchardCart,
  orchardFlower,
  orchardFruit,
  orchardTree,
  spokedWheel,
} from '../props';
import { GROUND, orchardOutline, orchardTerrain } from './terrain';

type Furnish = (kit: MeshKit, station: Group, animate: Animate) => void;

const STATION = { height: 0.62, label: 3.3, ring: 1.15 };
/** Where the ground lies as seen from a station. */
const FOOT = GROUND - STATION.height;
const STONE = 0xc6b18c;
const { wood, cream, water } = ORCHARD_PALETTE;

const STATIONS: Readonly<Record<OrchardKind, { x: number; z: number; furnish: Furnish }>> = {
  harvest: { x: -3, z: -2.6, furnish: harvest },
  streams: { x: 0, z: -3.5, furnish: streams },
  pollinate: { x: 3, z: -2.3, furnish: pollinate },
  cider: { x: -3, z: 1.6, furnish: cider },
  nursery: { x: 0, z: 2.8, furnish: nursery },
  market: { x: 3, z: 1.5, furnish: market },
};
const TREES = [
  [-1.6, -4.8],
  [4.95, 0.35],
  [4.2, 3.5],
  [-3.6, 3.8],
];

export function orchardMap({ root, game, animate }: IslandMapContext): void {
  const kit = createMeshKit({ batch: true });
  orchardTerrain(kit, root, animate);
  stream(kit, root);
  for (let i = 0; i < 24; i++) {
    const angle = (i / 24) * TAU;
    flatStone(kit, root, 4.5 * Math.cos(angle), 4.3 * Math.sin(angle));
  }
  for (const [kind, { x, z, furnish }] of Object.entries(STATIONS)) {
    const station = kit.group(root, x, STATION.height, z);
    station.name = `orchard-map-${kind}`;
    furnish(kit, kit.group(station, 0, FOOT, 0), animate);
    game(`g-orchard-${kind}`, station, new Vector3(x, STATION.label, z), STATION.ring);
    for (let stone = 1; stone <= 5; stone++) flatStone(kit, root, (x * stone) / 6, (z * stone) / 6);
  }
  for (const [x, z] of TREES) orchardTree(kit, root, 0.3, true).position.set(x, GROUND, z);
  for (let i = 0; i < 20; i++) {
    const x = 5.4 * Math.cos((i / 20) * TAU);
    const z = 5.4 * Math.sin((i / 20) * TAU);
    kit.sphere(root, 0x86a46d, x, 0.7, z, 0.27, 0.22, 0.25);
    if (i % 2) kit.sphere(root, 0xe4b86b, x, 0.92, z, 0.08, 0.05, 0.08);
  }
}

function flatStone(kit: MeshKit, root: Object3D, x: number, z: number): void {
  const stone = kit.cylinder(root, STONE, x, 0.57, z, 0.2, 0.23, 0.06);
  stone.scale.z = 0.75;
  stone.castShadow = false;
}

function stream(kit: MeshKit, root: Object3D): void {
  const points = [
    new Vector3(-5.6, 0, -1),
    new Vector3(-1.8, 0, -0.3),
    new Vector3(0.5, 0, 0.8),
    new Vector3(5.5, 0, 3),
  ];
  ribbonAlong(kit, root, water, new CatmullRomCurve3(points), 0.34, 0.58, orchardOutline);
}

function harvest(kit: MeshKit, station: Group): void {
  orchardTree(kit, station, 0.62, true);
  const basket = orchardBasket(kit, station, 0.9);
  basket.position.set(0.55, 0, 0.85);
  const apple = orchardFruit(kit, basket, 0);
  apple.position.y = 0.35;
}

function streams(kit: MeshKit, station: Group, animate: Animate): void {
  for (const side of [-1, 1]) {
    orchardTree(kit, station, 0.36).position.set(0.85 * side, 0, -0.35);
    kit.box(station, 0x95b8b5, 0.85 * side, 0.06, 0.45, 0.34, 0.14, 1, 0.04);
    kit.box(station, water, 0.85 * side, 0.11, 0.45, 0.2, 0.08, 0.94, 0.03);
    kit.box(station, wood, 0, 0.4, 0.3 + 0.16 * side, 0.12, 0.9, 0.1, 0.04);
  }
  const wheel = spokedWheel(kit, station, 0.55);
  wheel.position.set(0, 0.75, 0.3);
  animate(wheel, time => {
    wheel.rotation.z = 0.3 * time;
  });
}

function pollinate(kit: MeshKit, station: Group, animate: Animate): void {
  for (let i = 0; i < 4; i++)
    kit.box(station, 0xe0b55e, 0, 0.16 + 0.27 * i, -0.25, 0.95 - 0.06 * i, 0.25, 0.8 - 0.05 * i, 0.08);
  kit.box(station, 0xb98d55, 0, 1.26, -0.25, 1.05, 0.14, 0.9, 0.06);
  kit.sphere(station, 0x75604e, 0, 0.17, 0.16, 0.14, 0.06, 0.03);
  for (const { x, colour } of [
    { x: -0.65, colour: 0xdca1c1 },
    { x: 0.65, colour: 0xecc8ac },
  ]) {
    kit.cylinder(station, ORCHARD_PALETTE.leaf, x, 0.25, 0.55, 0.03, 0.03, 0.5);
    orchardFlower(kit, station, colour).position.set(x, 0.6, 0.57);
  }
  const bee = orchardBee(kit, station);
  bee.scale.setScalar(0.5);
  animate(bee, time => {
    bee.position.set(0.2 + 0.3 * Math.sin(0.7 * time), 1.65 - FOOT + 0.05 * Math.sin(2 * time), 0);
  });
}

function cider(kit: MeshKit, station: Group, animate: Animate): void {
  kit.box(station, 0x9b8063, 0, 0.05, 0, 1.9, 0.12, 1.4, 0.05);
  for (const side of [-1, 1]) kit.box(station, wood, 0.72 * side, 0.9, 0, 0.16, 1.65, 0.2, 0.05);
  kit.box(station, wood, 0, 1.68, 0, 1.75, 0.18, 0.26, 0.06);
  kit.cylinder(station, 0xc19965, 0, 0.4, 0, 0.55, 0.47, 0.58);
  for (const y of [0.25, 0.55]) kit.torus(station, 0x7d6247, 0, y, 0, 0.53, 0.03).rotation.x = Math.PI / 2;
  kit.cylinder(station, 0x8e949c, 0, 1.35, 0, 0.07, 0.07, 1.2);
  kit.cylinder(station, cream, 0, 0.78, 0, 0.42, 0.42, 0.1);
  const wheel = spokedWheel(kit, station, 0.35);
  wheel.position.set(0, 2, 0.19);
  animate(wheel, time => {
    wheel.rotation.z = 0.3 * Math.sin(0.4 * time);
  });
}

function nursery(kit: MeshKit, station: Group): void {
  for (const x of [-0.93, 0, 0.93]) {
    const pot = flowerPot(kit, station);
    pot.position.set(x, 0, 0.2);
    pot.scale.setScalar(0.65);
    orchardTree(kit, station, 0.22).position.set(x, 0.58, 0.2);
  }
  kit.box(station, wood, 0, 0.25, -0.45, 2.8, 0.5, 0.1, 0.04);
}

function market(kit: MeshKit, station: Group): void {
  for (const side of [-1, 1]) kit.box(station, wood, 0.95 * side, 0.95, -0.4, 0.11, 1.9, 0.11, 0.04);
  for (let i = 0; i < 6; i++) {
    const slat = kit.box(
      station,
      i % 2 ? 0x9fb77d : 0xedd5a3,
      -0.95 + 0.38 * i,
      1.95,
      -0.3,
      0.38,
      0.12,
      1.1,
      0.05,
    );
    slat.rotation.x = 0.2;
  }
  kit.box(station, cream, 0, 0.45, -0.4, 1.8, 0.8, 0.5, 0.06);
  kit.box(station, wood, 0, 0.88, -0.38, 2, 0.1, 0.62, 0.04);
  const { root } = orchardCart(kit, station);
  root.position.set(0, 0, 0.5);
  root.scale.setScalar(0.65);
}
