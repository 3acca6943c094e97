// Rainbow Studios and Toybox Town on the map: the same plan of paths and stations on two different grounds.

import { type Object3D, Vector3 } from 'three';
import { type Point, tubeAlong } from '../../../../world/kit/drawn';
import { createMeshKit, type MeshKit } from '../../../../world/kit/meshKit';
import { TAU } from '../../../../world/kit/shapes';
import type { Animate, IslandMapContext } from '../../../../world/types';
import type { MakerKind } from '../kinds';
import { MAKER_COLORS, makerBird } from '../pieces';
import { flatPath, MAKER_STATION_SPOTS, mapBench, patch, type Spot, STATION, toyYardTree } from './grounds';
import { rainbowOutline, rainbowTerrain } from './rainbowTerrain';
import { STUDIO_WOOD } from './stationProps';
import { stationOf, studioStation, toyStation } from './stations';
import { toyboxTerrain } from './toyboxTerrain';

const PLAZA: readonly Spot[] = [
  [-4.4, 0.1],
  [-2, -0.7],
  [0, -1.25],
  [2, -0.55],
  [4.25, 0.4],
  [3.2, 3.6],
  [0.2, 4.6],
  [-2.4, 3.6],
  [-4.4, 0.1],
];
const LAWNS: readonly { at: Spot; size: Spot }[] = [
  { at: [-4.3, -0.3], size: [0.7, 1.2] },
  { at: [1.4, -1.5], size: [1.2, 0.6] },
  { at: [1.8, 3.7], size: [0.8, 0.6] },
  { at: [-2, 4.2], size: [1, 0.4] },
];
const TREES = [
  [-4.95, 0.75, 0.36],
  [-1.6, -4.8, 0.37],
  [2.4, -4.6, 0.35],
  [4.7, 2.4, 0.32],
  [-3.1, 4.1, 0.32],
];
const RAILWAY: readonly Spot[] = [
  [-4.8, -1],
  [-3.2, -4.55],
  [1, -4.95],
  [4.6, -2.5],
  [4.9, 0.6],
  [2.7, 4.7],
  [-1.8, 4.95],
  [-4.8, -1],
];
const CREEK: readonly Spot[] = [
  [-4.9, 3.2],
  [-2.2, 2.4],
  [-1.2, 0.8],
  [0.8, 0.25],
  [2, -0.8],
  [5, -0.7],
];
const SLEEPERS = 68;

export function studioTownMap(
  { root, game, animate }: IslandMapContext,
  kinds: readonly MakerKind[],
  toys: boolean,
): void {
  const kit = createMeshKit({ batch: true });
  const terrain = toys ? toyboxTerrain : rainbowTerrain;
  terrain(kit, root, animate);
  for (const { at, size } of LAWNS) patch(kit, root, toys ? 0x9fb987 : 0xa9bc8a, at, size, 0.55, 0.07);
  flatPath(kit, root, PLAZA, 0xd9c59d, 0.36);
  if (toys) toyRailway(kit, root);
  else creek(kit, root);

  const buildStation = toys ? toyStation : studioStation;
  kinds.forEach((kind, i) => {
    const [x, z] = MAKER_STATION_SPOTS[i];
    const work = buildStation(kit, root, kind);
    work.root.position.set(x, 0.6, z);
    work.root.rotation.y = -0.12 * ((i % 3) - 1);
    game(`g-${kind}`, work.root, new Vector3(x, STATION.label, z), STATION.ring);
    stationOf(kind).idle?.(work.movers, animate);
    sidePath(kit, root, MAKER_STATION_SPOTS[i]);
  });

  const grove = kit.group(root, 0, 0.64);
  for (const [x, z, scale] of TREES) toyYardTree(kit, grove, x, z, scale);
  if (!toys) for (let r = 0; r < 16; r++) flowerBush(kit, root, r);
  birdOnBench(
    kit,
    root,
    [-1.3, 1.08, 1.6],
    0.35,
    MAKER_COLORS[toys ? 2 : 5],
    animate,
    t => 0.12 * Math.sin(2 * t),
  );
  birdOnBench(kit, root, [1.5, 1.06, 1.9], 0.3, MAKER_COLORS[1], animate, t => 0.1 * Math.sin(1.7 * t + 0.6));
  swingingSign(kit, root, MAKER_COLORS[toys ? 0 : 3], animate);
}

/** A path from a station to the nearest point of the plaza's ring. */
function sidePath(kit: MeshKit, root: Object3D, [x, z]: Spot): void {
  const away = ([ringX, ringZ]: Spot) => Math.hypot(ringX - x, ringZ - z);
  const [endX, endZ] = PLAZA.reduce((best, spot) => (away(spot) < away(best) ? spot : best));
  const door = z + 0.7;
  const way: Spot[] = [
    [x, door],
    [(x + endX) / 2, (door + endZ) / 2],
    [endX, endZ],
  ];
  // The path lies a little lower than the ring, into which it runs.
  flatPath(kit, root, way, 0xe4d0aa, 0.22, 0.575);
}

function toyRailway(kit: MeshKit, root: Object3D): void {
  const track = flatPath(kit, root, RAILWAY, 0xb59c76, 0.18, 0.58);
  for (let j = 0; j < SLEEPERS; j++) {
    const { x, z } = track.getPoint(j / SLEEPERS);
    const along = track.getTangent(j / SLEEPERS);
    const sleeper = kit.box(root, STUDIO_WOOD, x, 0.61, z, 0.07, 0.04, 0.47, 0.015);
    sleeper.rotation.y = -Math.atan2(along.z, along.x);
    sleeper.castShadow = false;
  }
  for (const side of [-0.13, 0.13]) {
    const rail = Array.from({ length: 101 }, (_, j): Point => {
      const { x, z } = track.getPoint(j / 100);
      const along = track.getTangent(j / 100);
      return [x - along.z * side, 0.64, z + along.x * side];
    });
    tubeAlong(kit, root, 0x738482, rail, 0.018, 120, 5).castShadow = false;
  }
}

function creek(kit: MeshKit, root: Object3D): void {
  flatPath(kit, root, CREEK, 0x6eb1ba, 0.32, 0.58, rainbowOutline);
  const bridge = kit.group(root, -1.25, 0.66, 0.7);
  bridge.rotation.y = -0.55;
  for (let i = 0; i < 6; i++) kit.box(bridge, STUDIO_WOOD, 0.14 * (i - 2.5), 0, 0, 0.12, 0.07, 0.75, 0.02);
  for (const x of [-0.5, 0.5])
    for (const z of [-0.3, 0.3]) kit.cylinder(bridge, STUDIO_WOOD, x, 0.14, z, 0.03, 0.04, 0.4);
}

function flowerBush(kit: MeshKit, root: Object3D, r: number): void {
  const angle = (r / 16) * TAU + 0.1;
  const distance = Math.min(5.3, 0.92 * rainbowOutline(Math.PI / 2 - angle));
  const bush = kit.group(root, distance * Math.sin(angle), 0.72, distance * Math.cos(angle));
  kit.sphere(bush, 0x86a77b, 0, 0, 0, 0.3, 0.18, 0.24);
  for (let f = 0; f < 3; f++) {
    const colour = MAKER_COLORS[(r + f) % MAKER_COLORS.length];
    kit.sphere(bush, colour, 0.15 * (f - 1), 0.15 + (f === 1 ? 0.04 : 0), 0.06, 0.075, 0.05, 0.075);
  }
}

/** A bird on a bench of its own. Its wings move a little. */
function birdOnBench(
  kit: MeshKit,
  root: Object3D,
  [x, y, z]: Point,
  scale: number,
  colour: number,
  animate: Animate,
  lift: (time: number) => number,
): void {
  mapBench(kit, root, x, z);
  const bird = makerBird(kit, root, colour);
  bird.root.position.set(x, y, z);
  bird.root.scale.setScalar(scale);
  bird.wings.forEach((wing, side) => {
    animate(wing, time => {
      wing.rotation.x = side ? -lift(time) : lift(time);
    });
  });
}

function swingingSign(kit: MeshKit, root: Object3D, colour: number, animate: Animate): void {
  const post = kit.group(root, 1.25, 0.6, -0.5);
  kit.cylinder(post, STUDIO_WOOD, 0, 0.65, 0, 0.035, 0.05, 1.3);
  const head = kit.group(post, 0, 1.15);
  kit.box(head, colour, 0.21, 0, 0, 0.42, 0.26, 0.035, 0.015);
  animate(head, time => {
    head.rotation.y = 0.18 * Math.sin(1.4 * time);
  });
}
