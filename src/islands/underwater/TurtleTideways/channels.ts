// What the way home is made of: sockets on the board, channel pieces with their water, the logs in it, and for each
// path its dry bed between the banks and the cove where it ends.

import { CatmullRomCurve3, type Group, type Material, type Mesh, type Object3D, Vector3 } from 'three';
import type { ActivityStage } from '../../../activities/ActivityStage';
import { mergeScenery } from '../../../activities/kits/mergeScenery';
import { ball, type Point, ribbonAlong, tubeAlong, turned } from '../../../world/kit/drawn';
import { SIDES, withoutShadows } from '../../../world/kit/shapes';
import { coralSprig } from '../models/props';
import { reefGroup, reefTube } from '../models/shapes';
import { channelBank } from '../reef/seabed';
import { cellPosition, HALF_CELL, shifted } from './routes';
import { type ChannelKind, TIDE_PATHS } from './rules';

const { PI, cos, sin } = Math;

const WATER = { still: 0x268fa2, flowing: 0x58cde3 };
const WATER_ROUGHNESS = 0.3;
const MIDDLE: Readonly<Record<ChannelKind, readonly Point[]>> = {
  straight: [
    [0, 0, HALF_CELL],
    [0, 0, 0],
    [0, 0, -HALF_CELL],
  ],
  bend: [
    [0, 0, -HALF_CELL],
    [0, 0, -0.35],
    [0.35, 0, 0],
    [HALF_CELL, 0, 0],
  ],
};
const BANK = { aside: 0.38, height: 0.12, radius: 0.1 };

const curveThrough = (points: readonly Point[]) =>
  new CatmullRomCurve3(points.map(point => new Vector3(...point)));

export function waterMaterial(stage: ActivityStage, flowing: boolean): Material {
  const water = stage.material(flowing ? WATER.flowing : WATER.still);
  water.roughness = WATER_ROUGHNESS;
  return water;
}

/** Its first child is the water. */
export function channelPiece(stage: ActivityStage, parent: Object3D, kind: ChannelKind): Group {
  const piece = reefGroup(parent);
  const middle = MIDDLE[kind];
  const water = tubeAlong(stage, piece, WATER.still, middle, 0.31, 14, 10);
  water.scale.y = 0.18;
  water.position.y = 0.04;
  water.material = waterMaterial(stage, false);
  water.castShadow = false;
  const curve = curveThrough(middle);
  for (const side of SIDES) {
    const bank = Array.from({ length: 7 }, (_, step): Point => {
      const { x, z } = curve.getPointAt(step / 6);
      const along = curve.getTangentAt(step / 6);
      return [x + side * BANK.aside * along.z, BANK.height, z - side * BANK.aside * along.x];
    });
    reefTube(stage, piece, 0x819f8a, bank, BANK.radius, { steps: 12, sides: 7 });
  }
  for (const z of [-0.55, 0.55]) {
    const x = kind === 'bend' && z > 0 ? -0.2 : -0.47;
    ball(stage, piece, 0xe6d5b0, [x, 0.14, z], 0.13, 0.1, 0.12);
  }
  mergeScenery(stage, piece, [water]);
  return piece;
}

export function makeSocket(stage: ActivityStage, parent: Object3D, cell: number): Group {
  const { x, z } = cellPosition(cell);
  const socket = reefGroup(parent, x, 0.015, z);
  stage.cylinder(socket, 0xe9dbb0, 0, 0, 0, 0.72, 0.78, 0.05);
  stage.cylinder(socket, 0xc4b387, 0, 0.012, 0, 0.59, 0.59, 0.05);
  mergeScenery(stage, socket);
  return withoutShadows(socket);
}

/** A log lies across the channel, with a ring of weed round each end. */
export function makeLog(stage: ActivityStage, parent: Object3D): Group {
  const log = reefGroup(parent);
  const wood = reefGroup(log);
  wood.rotation.z = PI / 2;
  const bark: [number, number][] = [
    [0.15, -0.6],
    [0.2, -0.57],
    [0.18, -0.2],
    [0.21, 0.1],
    [0.18, 0.35],
    [0.21, 0.57],
    [0.16, 0.6],
  ];
  turned(stage, wood, 0x9a6544, bark, 14);
  for (const end of SIDES) {
    ball(stage, wood, 0xe8c493, [0, 0.6 * end, 0], 0.16, 0.025, 0.16);
    stage.torus(wood, 0x6fae6a, 0, 0.36 * end, 0, 0.195, 0.045).rotation.x = PI / 2;
  }
  ball(stage, wood, 0x9a6544, [0.2, 0.08, 0.1], 0.09, 0.11, 0.09);
  mergeScenery(stage, log);
  return log;
}

/** The path as the child finds it: marked in the sand, between its banks. */
export interface Route {
  root: Group;
  bank: Mesh;
  cove: Group;
}

export function makeRoute(stage: ActivityStage, path: number): Route {
  const root = reefGroup(stage.root);
  root.name = `tide-route-${path}`;
  const cells = TIDE_PATHS[path].map(cellPosition);
  const last = cells[cells.length - 1];
  const way = [shifted(cells[0], 0, 0.9), ...cells, shifted(last, 0, -1.2)];
  const bank = channelBank(stage, root, way, last);
  const bed = curveThrough(way.map(({ x, z }): Point => [x, 0, z]));
  withoutShadows(ribbonAlong(stage, root, 0x9d9069, bed, 0.27, 0.055));
  const cove = reefGroup(root, last.x, 0, last.z - 2.6);
  cove.name = 'turtle-destination-cove';
  for (const side of SIDES) {
    const sprig = coralSprig(stage, cove, path === 1 ? 1 : 2);
    sprig.position.set(2.75 * side, 0, -0.85);
    sprig.scale.setScalar(1.35);
    for (let stalk = 0; stalk < 3; stalk++) makeSeagrass(stage, cove, side, stalk);
  }
  mergeScenery(stage, root);
  return { root, bank, cove };
}

function makeSeagrass(stage: ActivityStage, cove: Object3D, side: number, stalk: number): void {
  const grass = reefGroup(cove, side * (1.95 + 0.28 * stalk), -0.05, -1.5 + 0.5 * stalk);
  grass.name = 'destination-seagrass';
  for (let blade = 0; blade < 3; blade++) {
    const angle = 2.1 * blade + stalk;
    const [lean, height] = [0.22 + 0.06 * blade, 1.5 - 0.25 * blade - 0.2 * stalk];
    const points: Point[] = [
      [0.06 * cos(angle), 0, 0.06 * sin(angle)],
      [0.2 * cos(angle), height / 2, 0.1 * sin(angle)],
      [(0.2 + lean) * cos(angle), height, 0.2 * sin(angle)],
    ];
    reefTube(stage, grass, blade % 2 ? 0x8fd08a : 0x63b57c, points, 0.06, { steps: 8, sides: 6 });
  }
}
