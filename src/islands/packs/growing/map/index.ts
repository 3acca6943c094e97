// Orchard Village on the sea: a stream, hedges and fruit trees, and the six stations of its games.

import { CatmullRomCurve3, type Object3D, Vector3 } from 'three';
import { ribbonAlong } from '../../../../world/kit/drawn';
import { createMeshKit, type MeshKit } from '../../../../world/kit/meshKit';
import { TAU } from '../../../../world/kit/shapes';
import type { IslandMapContext } from '../../../../world/types';
import { ORCHARD_KINDS } from '../kinds';
import { ORCHARD_PALETTE, orchardTree } from '../props';
import { GROUND_BELOW, STATION, type Station } from './station';
import { GROUND, orchardOutline, orchardTerrain } from './terrain';

const STONE = 0xc6b18c;
const STATIONS = import.meta.glob<Station>('../games/*/station.ts', { eager: true, import: 'station' });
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
  for (const kind of ORCHARD_KINDS) {
    const { x, z, furnish } = STATIONS[`../games/${kind}/station.ts`];
    const station = kit.group(root, x, STATION.height, z);
    station.name = `orchard-map-${kind}`;
    furnish(kit, kit.group(station, 0, GROUND_BELOW, 0), animate);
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
  ribbonAlong(kit, root, ORCHARD_PALETTE.water, new CatmullRomCurve3(points), 0.34, 0.58, orchardOutline);
}
