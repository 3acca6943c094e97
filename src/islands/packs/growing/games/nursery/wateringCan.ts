// The nursery's watering can, which lifts itself over the pot and pours while it is held.

import { type Object3D, Vector3 } from 'three';
import { type Point, rodBetween, tubeAlong, turned } from '../../../../../world/kit/drawn';
import { clamp01 } from '../../../../../world/kit/easing';
import type { MeshKit } from '../../../../../world/kit/meshKit';
import { SIDES } from '../../../../../world/kit/shapes';
import type { OrchardWork } from '../../orchardWork';
import { ORCHARD_PALETTE } from '../../props';

const { wood, cream, water } = ORCHARD_PALETTE;
const METAL = 0x4f9fae;
const BRASS = 0xf0c766;
const DROPS = 0x8ccbd6;

const REST = new Vector3(1.9, -0.15, 1);
const OVER_POT = new Vector3(1.15, 1.85, -0.4);
const LIFT = 2;
const TILT = 0.5;
/** The height of the can's middle, and the end of its spout as seen from there. */
const BODY = 0.55;
const SPOUT: Point = [-0.9, 0.55, 0];
/** The bar that shows how much water was given. It grows upwards from `foot`; an empty one is a thin line. */
const GAUGE = { foot: -0.27, height: 0.54, z: 0.45, empty: 0.01 };

interface WateringCan {
  /** The part that a finger holds. */
  body: Object3D;
  /** Moves the can: 0 is on the ground, 1 over the pot. */
  lift(part: number): void;
  /** Shows how much water the plant has had. */
  gauge(level: number): void;
  pour(on: boolean): void;
}

/** Adds the can, which waters the soil at this place. */
export function wateringCan({ kit, root, prop }: OrchardWork, soil: Vector3): WateringCan {
  const can = kit.group(root);
  can.name = 'orchard-watering-can';
  const body = kit.group(can, 0, BODY, 0);
  prop(body, canBody);
  prop(body, gaugeBoard).position.z = GAUGE.z - 0.03;
  const bar = kit.box(body, water, 0, 0, GAUGE.z, 0.13, GAUGE.height, 0.05, 0.02);
  const lift = (part: number) => {
    const { position, tilt } = canPose(part);
    can.position.copy(position);
    can.rotation.z = tilt;
  };
  const gauge = (level: number) => {
    bar.scale.y = Math.max(GAUGE.empty, clamp01(level));
    bar.position.y = GAUGE.foot + (bar.scale.y * GAUGE.height) / 2;
  };

  lift(1);
  const tip = body.localToWorld(new Vector3(...SPOUT));
  const flow = prop(root, shower, tip.x - soil.x, tip.y - soil.y);
  flow.name = 'orchard-nursery-flow';
  flow.position.copy(soil);
  flow.visible = false;
  lift(0);
  gauge(0);
  return {
    body,
    lift,
    gauge,
    pour(on) {
      flow.visible = on;
    },
  };
}

/** The can first goes straight up, then over to the pot, where it tips. */
function canPose(part: number): { position: Vector3; tilt: number } {
  const up = clamp01(2 * part);
  const over = clamp01(2 * part - 1);
  const position = REST.clone();
  position.y += LIFT * up;
  return { position: position.lerp(OVER_POT, over), tilt: TILT * over };
}

function canBody(kit: MeshKit, parent: Object3D): Object3D {
  const body = kit.group(parent);
  turned(kit, body, METAL, [
    [0, -0.4],
    [0.4, -0.4],
    [0.38, 0.32],
    [0.3, 0.4],
    [0.27, 0.4],
    [0.26, 0.3],
    [0, 0.3],
  ]);
  for (const [y, radius] of [
    [-0.36, 0.4],
    [0.33, 0.375],
  ]) {
    kit.torus(body, BRASS, 0, y, 0, radius, 0.028).rotation.x = Math.PI / 2;
  }
  const handles: Point[][] = [
    [
      [0.36, 0.26, 0],
      [0.62, 0.3, 0],
      [0.64, -0.02, 0],
      [0.38, -0.24, 0],
    ],
    [
      [-0.24, 0.36, 0],
      [0, 0.66, 0],
      [0.24, 0.36, 0],
    ],
  ];
  for (const handle of handles) tubeAlong(kit, body, BRASS, handle, 0.045);
  const [x, y] = SPOUT;
  rodBetween(kit, body, METAL, [-0.25, -0.05, 0], SPOUT, 0.075).name = 'orchard-can-spout';
  kit.cone(body, BRASS, x + 0.03, y - 0.03, 0, 0.17, 0.2).rotation.z = Math.PI + 0.83;
  return body;
}

/** The board behind the bar. The plant has had enough once the bar is between the two marks. */
function gaugeBoard(kit: MeshKit, parent: Object3D): Object3D {
  const board = kit.group(parent);
  kit.box(board, wood, 0, 0, -0.01, 0.36, 0.73, 0.05, 0.05);
  kit.box(board, cream, 0, 0, 0.01, 0.28, 0.65, 0.05, 0.04);
  for (const side of SIDES) kit.box(board, 0xd96f58, 0.12 * side, 0.2, 0.04, 0.07, 0.045, 0.03, 0.01);
  return board;
}

/** Water that falls on the origin from a point beside and above it. */
function shower(kit: MeshKit, parent: Object3D, x: number, y: number): Object3D {
  const flow = kit.group(parent);
  const stream = (dx: number, dz: number, colour: number, radius: number) => {
    const way: Point[] = [
      [x, y, 0.2 * dz],
      [x / 4 + 0.75 * dx, y / 2 + 0.08, 0.6 * dz],
      [dx, 0, dz],
    ];
    tubeAlong(kit, flow, colour, way, radius, 8, 6);
  };
  stream(0, 0, water, 0.035);
  for (const [dx, dz] of [
    [-0.16, 0.05],
    [0.15, 0.08],
    [0.02, 0.17],
    [0.05, -0.14],
  ]) {
    stream(dx, dz, DROPS, 0.018);
  }
  return flow;
}
