// What the turtles' way home is made of: sockets on the board, channel pieces, logs and, for each path, its marks in
// the sand, its banks and the cove where it ends.

import { Group, type Material, type Object3D } from 'three';
import type { ActivityStage } from '../../../activities/ActivityStage';
import { mergeAround, mergeStaticMeshes } from '../../../activities/kits/mergeScenery';
import { ball, type Point, tubeAlong, twigAlong } from '../../../world/kit/drawn';
import { pathLength } from '../../../world/kit/paths';
import { SIDES, withoutShadows } from '../../../world/kit/shapes';
import { coralSprig } from '../models/props';
import { reefGroup, reefTube } from '../models/shapes';
import { channelBank, deepWater } from './lagoon';
import { type ChannelKind, TIDE_PATHS } from './plan';
import { cellPosition, type GroundPoint, HALF_CELL, pointAlong, REST, shifted } from './routes';

const { PI, cos, sin } = Math;

const WATER = { still: 0x268fa2, flowing: 0x58cde3 };
const WATER_ROUGHNESS = 0.3;
interface ChannelShape {
  middle: readonly Point[];
  banks: readonly (readonly Point[])[];
  pebbles: readonly Point[];
}

const BANK = 0.12;
const SHAPES: Readonly<Record<ChannelKind, ChannelShape>> = {
  straight: {
    middle: [
      [0, 0, HALF_CELL],
      [0, 0, 0],
      [0, 0, -HALF_CELL],
    ],
    banks: SIDES.map((side): Point[] => [
      [0.38 * side, BANK, HALF_CELL],
      [0.41 * side, BANK, 0],
      [0.38 * side, BANK, -HALF_CELL],
    ]),
    pebbles: [
      [-0.47, BANK, -0.55],
      [0.47, BANK, 0.55],
    ],
  },
  bend: {
    middle: [
      [0, 0, -HALF_CELL],
      [0, 0, -0.35],
      [0.35, 0, 0],
      [HALF_CELL, 0, 0],
    ],
    banks: [
      [
        [-0.38, BANK, -HALF_CELL],
        [-0.37, BANK, -0.3],
        [-0.14, BANK, 0.14],
        [0.3, BANK, 0.37],
        [HALF_CELL, BANK, 0.38],
      ],
      [
        [0.38, BANK, -HALF_CELL],
        [0.36, BANK, -0.5],
        [0.5, BANK, -0.36],
        [HALF_CELL, BANK, -0.38],
      ],
    ],
    pebbles: [
      [-0.45, BANK, -0.55],
      [0.55, BANK, 0.45],
    ],
  },
};

export function waterMaterial(stage: ActivityStage, flowing: boolean): Material {
  const water = stage.material(flowing ? WATER.flowing : WATER.still);
  water.roughness = WATER_ROUGHNESS;
  return water;
}

/** Its first child is the water. */
export function channelPiece(stage: ActivityStage, kind: ChannelKind): Group {
  const piece = new Group();
  const { middle, banks, pebbles } = SHAPES[kind];
  const water = tubeAlong(stage, piece, WATER.still, middle, 0.31, 14, 10);
  water.scale.y = 0.18;
  water.position.y = 0.04;
  water.material = waterMaterial(stage, false);
  water.castShadow = false;
  for (const bank of banks) reefTube(stage, piece, 0x819f8a, bank, 0.1, { steps: 12, sides: 7 });
  for (const pebble of pebbles) ball(stage, piece, 0xf2d9b4, pebble, 0.13, 0.12, 0.13);
  mergeStaticMeshes(stage, piece, [water]);
  return piece;
}

export function makeSocket(stage: ActivityStage, parent: Object3D, cell: number): Group {
  const { x, z } = cellPosition(cell);
  const socket = reefGroup(parent, x, 0.015, z);
  stage.cylinder(socket, 0xe9dbb0, 0, 0, 0, 0.72, 0.78, 0.05);
  stage.cylinder(socket, 0xc4b387, 0, 0.012, 0, 0.59, 0.59, 0.05);
  mergeStaticMeshes(stage, socket);
  return withoutShadows(socket);
}

/** A log lies across the channel: driftwood that forks, with two leaves left. */
export function makeLog(stage: ActivityStage, parent: Object3D): Group {
  const log = reefGroup(parent);
  const [bark, leaf] = [0xa57c58, 0x6fae6a];
  const trunk: Point[] = [
    [-0.6, 0, 0.08],
    [-0.2, 0.02, -0.05],
    [0.2, 0, 0.1],
    [0.64, 0.04, 0.02],
  ];
  const fork: Point[] = [
    [-0.2, 0.02, -0.05],
    [0.05, 0.1, -0.2],
    [0.4, 0.2, -0.3],
  ];
  twigAlong(stage, log, bark, trunk, 0.2, 10, 8);
  twigAlong(stage, log, bark, fork, 0.12);
  ball(stage, log, 0xe8c493, trunk[0], 0.03, 0.18, 0.18).rotation.y = 0.3;
  ball(stage, log, leaf, [0.48, 0.22, -0.22], 0.15, 0.04, 0.08).rotation.y = -0.5;
  ball(stage, log, leaf, [0.4, 0.24, -0.4], 0.15, 0.04, 0.08).rotation.y = 0.8;
  mergeStaticMeshes(stage, log);
  return log;
}

/** The path before any piece is laid: marked in the sand, between banks that leave room for `things`. */
export function makeRoute(stage: ActivityStage, path: number, things: readonly Object3D[]): Group {
  const root = reefGroup(stage.root);
  root.name = `tide-route-${path}`;
  const cells = TIDE_PATHS[path].map(cellPosition);
  const last = cells[cells.length - 1];
  const way = [shifted(cells[0], 0, 0.9), ...cells, shifted(last, 0, -1.2)];
  markWay(stage, root, [...way, shifted(last, 0, -3)]);
  const cove = reefGroup(root, last.x, 0, last.z - 2.6);
  cove.name = 'turtle-destination-cove';
  for (const { x, z } of REST) makeNest(stage, cove, x, z + 2.6);
  const grass = SIDES.flatMap(side => {
    const sprig = coralSprig(stage, cove, path === 1 ? 1 : 2);
    sprig.position.set(2.75 * side, 0, -0.85);
    sprig.scale.setScalar(1.35);
    return [0, 1, 2].map(stalk => makeSeagrass(stage, cove, side, stalk));
  });
  // Grass stands in the sand between the rest.
  mergeAround(stage, root, [cove, ...grass]);
  channelBank(stage, root, way, last, [...things, ...cove.children]);
  deepWater(stage, root, way, last);
  return root;
}

/** Pearls in the sand lead from the turtles to the cove; water hides those that lie under it. */
function markWay(stage: ActivityStage, parent: Object3D, way: readonly GroundPoint[]): void {
  const length = pathLength(way);
  for (let distance = 0; distance < length; distance += 0.45) {
    const { x, z } = pointAlong(way, distance);
    withoutShadows(ball(stage, parent, 0xfff3d6, [x, 0.04, z], 0.085, 0.05, 0.085));
  }
}

/** A bed in the cove, where a turtle rests. */
function makeNest(stage: ActivityStage, cove: Object3D, x: number, z: number): void {
  ball(stage, cove, 0xf0dba4, [x, -0.04, z], 0.72, 0.12, 0.6);
  for (let stone = 0; stone < 9; stone++) {
    const angle = (stone * 2 * PI) / 9;
    const colour = [0xf1a99b, 0xfdf0d2, 0xc9b3dc][stone % 3];
    const place: Point = [x + 0.72 * cos(angle), 0.02, z + 0.6 * sin(angle)];
    withoutShadows(ball(stage, cove, colour, place, 0.1, 0.08, 0.09));
  }
}

function makeSeagrass(stage: ActivityStage, cove: Object3D, side: number, stalk: number): Group {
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
    withoutShadows(tubeAlong(stage, grass, blade % 2 ? 0x8fd08a : 0x63b57c, points, 0.07, 6, 5));
  }
  return grass;
}
