// Open the channel of the thirsty tree, which shuts the others, and pump until the tree is watered.

import type { Group, Mesh, Object3D } from 'three';
import type { ActivityStage } from '../../../../../activities/ActivityStage';
import { ball, type Point, plank, rodBetween, tubeAlong } from '../../../../../world/kit/drawn';
import { ease } from '../../../../../world/kit/easing';
import type { MeshKit } from '../../../../../world/kit/meshKit';
import { SIDES, TAU, withoutShadows } from '../../../../../world/kit/shapes';
import { type OrchardWork, orchardWork } from '../../orchardWork';
import { ORCHARD_PALETTE, orchardTree, valveWheel } from '../../props';
import type { OrchardState } from '../../rules';
import { daisy, flatDisc } from '../../scenery/meadow';
import { streamOrder } from './rules';

const { PI, cos, floor, min, sin } = Math;
const { wood, bark, cream, leaf, water, soil } = ORCHARD_PALETTE;

const CHANNELS = [-2.1, 0, 2.1] as const;
/** The z of the points along a channel, from the reservoir to the trees. */
const COURSE = [1.9, 0.8, -0.6, -2.05] as const;
const TREE = { z: -2.6, behind: -0.15, scale: 0.55 };
const BED = { radius: 0.9, height: 0.12, patch: 0.65 };
const DRY = { crown: 0xa6a96c, soil: 0xb19970 };
const WET_SOIL = 0x6b6650;
const DROP = { colour: 0x68b0ca, height: 2.6, z: 0.95 };
const GATE = { z: -0.25, knob: 0.8, radius: 0.33 };
const BOARD = { z: -0.5, shut: 0.3, lift: 0.35 };
const BASIN = { back: 1.8, front: 3.02, half: 2.82, wall: 0.3, water: 0.13 };
const PUMP = { z: 4.2, height: 0.95, radius: 0.55, seconds: 1.8 };
/** How much faster the water reaches the tree than the pumping is done. */
const FLOW = 1.7;
const TWO_TURNS = 2 * TAU;

const STONES = [0xc9bda0, 0xbfb295, 0xd2c7ac];
const PIPE = 0x7f9a9c;
const BLOSSOMS = [0xf6d86b, 0xf2a3a0, 0xfffbef];

export default function streamsWork(
  stage: ActivityStage,
  state: OrchardState,
  previous: OrchardState = state,
): OrchardWork {
  const { slots, values, round, step, done } = state;
  const work = orchardWork(stage, state);
  const { kit, root, prop, add } = work;

  prop(root, basin).name = 'orchard-reservoir-base';
  prop(root, basinWater).name = 'orchard-reservoir-water';
  prop(root, vegetables);
  prop(root, pumpStand);
  const spill = prop(root, pumpedWater);
  spill.visible = false;

  const gates: { knob: Object3D; board: Object3D }[] = [];
  const streams: Mesh[] = [];
  const refreshed: { tree: Object3D; flowers: Object3D }[] = [];
  const thirsty = streamOrder(round)[step];
  let thought: Object3D | undefined;
  CHANNELS.forEach((x, i) => {
    const watered = values[i] >= 1;
    const place = kit.group(root, x, 0, TREE.z);
    prop(place, treeBed, watered);
    const tree = prop(place, youngTree, watered);
    if (watered) {
      const flowers = prop(place, bedFlowers, i);
      if (previous.values[i] < 1) refreshed.push({ tree, flowers });
    }
    if (!done && i === thirsty) {
      thought = prop(place, thirst);
      work.signs.push(thought);
    }

    const bed = prop(root, channelBed);
    bed.name = `orchard-channel-base-${i}`;
    bed.position.x = x;
    const stream = channelTube(kit, root, water, 0.068, 0.19, 0.1);
    stream.name = `orchard-channel-water-${i}`;
    stream.position.x = x;
    stream.visible = values[i] > 0;
    streams.push(stream);

    prop(root, gateFrame).position.set(x, 0, GATE.z);
    const board = prop(root, gateBoard);
    board.position.set(x, BOARD.shut, BOARD.z);
    const knob = prop(root, valveWheel, GATE.radius);
    knob.position.set(x, GATE.knob, GATE.z);
    gates.push({ knob, board });
    const gate = add(`gate-${i}`, knob, 'tap', { type: 'gate', i });
    gate.wheel = knob;
    gate.also = [place, bed];
  });

  const wheel = prop(root, valveWheel, PUMP.radius);
  wheel.position.set(0, PUMP.height, PUMP.z);
  const gateInputs = [...work.inputs];
  const pump = add('pump', wheel, 'hold', { type: 'pump' }, PUMP.radius, PUMP.seconds);
  pump.wheel = wheel;
  // "Hold the wheel to pump": a child may hold a small one, which would shut the open gate.
  for (const gate of gateInputs) gate.held = pump;

  const settle = (part: number) =>
    gates.forEach(({ knob, board }, i) => {
      const [from, to] = [previous, state].map(({ slots }) => Number(slots[i] === 1));
      const open = from + (to - from) * ease(part);
      knob.rotation.z = (open * PI) / 2;
      board.position.y = BOARD.shut + BOARD.lift * open;
    });
  settle(0);

  return {
    ...work,
    idle: time => thought?.scale.setScalar(1 + 0.06 * sin(3 * time)),
    settle,
    preview({ means }, amount) {
      if (means.type !== 'pump') return;
      wheel.rotation.z = amount * TWO_TURNS;
      spill.visible = amount > 0;
      streams.forEach((stream, i) => {
        stream.visible = amount > 0 ? slots[i] === 1 : values[i] > 0;
        fillTo(stream, amount > 0 ? min(1, FLOW * amount) : 1);
      });
      // The thought of water vanishes once the tree has had enough, and the child can let go.
      if (thought) thought.visible = slots[thirsty] !== 1 || values[thirsty] + amount < 1;
    },
    perform(part) {
      wheel.rotation.z = part * TWO_TURNS;
      spill.visible = part < 1;
      for (const { tree, flowers } of refreshed) {
        const stretch = 0.1 * sin(2 * TAU * part) * (1 - part);
        tree.scale.set(1 - stretch, 1 + stretch, 1 - stretch);
        flowers.scale.setScalar(0.001 + 0.999 * ease(1.5 * part));
      }
    },
  };
}

/** Shows only the first part of a stream, seen from the reservoir. */
function fillTo({ geometry }: Mesh, part: number): void {
  geometry.setDrawRange(0, 3 * floor((part * geometry.index!.count) / 3));
}

function channelTube(
  kit: MeshKit,
  parent: Object3D,
  colour: number,
  height: number,
  radius: number,
  flatness: number,
  aside = 0,
): Mesh {
  const way = COURSE.map((z): Point => [aside, 0, z]);
  const tube = tubeAlong(kit, parent, colour, way, radius, 32, 8);
  tube.position.y = height;
  tube.scale.y = flatness;
  tube.castShadow = false;
  return tube;
}

function channelBed(kit: MeshKit, parent: Object3D): Object3D {
  const channel = kit.group(parent);
  channelTube(kit, channel, 0xa58f6c, 0.025, 0.26, 0.1);
  for (const side of SIDES) {
    channelTube(kit, channel, STONES[0], 0.11, 0.06, 1, 0.24 * side);
    const [near, far] = [COURSE[0], COURSE[COURSE.length - 1]];
    plank(kit, channel, STONES[1], [0.26 * side, 0.05, (near + far) / 2], [0.13, 0.12, near - far]);
  }
  return channel;
}

function treeBed(kit: MeshKit, parent: Object3D, watered: boolean): Object3D {
  const bed = kit.group(parent);
  const { radius, height, patch } = BED;
  kit.cylinder(bed, soil, 0, height / 2, 0, radius - 0.04, radius, height);
  flatDisc(kit, bed, watered ? WET_SOIL : DRY.soil, 0, height + 0.006, 0).scale.setScalar(patch);
  for (let i = 0; i < 15; i++) {
    const angle = ((i + 0.5) * TAU) / 15 + TAU / 4;
    const at: Point = [radius * cos(angle), 0.08, radius * sin(angle)];
    const stone = ball(kit, bed, STONES[i % 3], at, 0.17, 0.11, 0.12, { far: true });
    stone.rotation.y = -angle - TAU / 4;
    stone.castShadow = false;
  }
  return bed;
}

function youngTree(kit: MeshKit, parent: Object3D, watered: boolean): Object3D {
  const place = kit.group(parent);
  const tree = orchardTree(kit, place, TREE.scale);
  tree.position.set(0, BED.height, TREE.behind);
  if (watered) return place;
  tree.traverse(part => {
    const mesh = part as Partial<Mesh>;
    if (mesh.isMesh && mesh.material !== kit.material(bark)) mesh.material = kit.material(DRY.crown);
  });
  return place;
}

/** The flowers with which a tree thanks for its water. */
function bedFlowers(kit: MeshKit, parent: Object3D, kind: number): Object3D {
  const flowers = kit.group(parent, 0, BED.height, 0);
  for (let i = 0; i < 6; i++) {
    const angle = 0.15 + (i * (PI - 0.3)) / 5;
    const [x, z] = [0.7 * cos(angle), 0.7 * sin(angle)];
    daisy(kit, flowers, x, z, 1.5 + 0.4 * (i % 2), i, BLOSSOMS[(kind + i) % 3]);
  }
  return flowers;
}

/** A thought bubble with a drop of water, over the thirsty tree. */
function thirst(kit: MeshKit, parent: Object3D): Object3D {
  const thought = kit.group(parent, 0, BED.height + DROP.height, DROP.z);
  thought.rotation.x = -0.3;
  kit.cylinder(thought, 0xfff8e6, 0, 0, -0.06, 0.44, 0.44, 0.06).rotation.x = PI / 2;
  ball(kit, thought, DROP.colour, [0, -0.07, 0.04], 0.2, 0.2, 0.12);
  kit.cone(thought, DROP.colour, 0, 0.16, 0.04, 0.165, 0.32).scale.z = 0.6;
  ball(kit, thought, 0xffffff, [-0.08, -0.05, 0.14], 0.035, 0.06, 0.03);
  for (const [x, y, r] of [
    [0.3, -0.5, 0.1],
    [0.38, -0.7, 0.06],
  ]) {
    ball(kit, thought, 0xfff8e6, [x, y, -0.06], r);
  }
  return withoutShadows(thought);
}

/** The frame that guides a gate's board, and carries the wheel that lifts it. */
function gateFrame(kit: MeshKit, parent: Object3D): Object3D {
  const frame = kit.group(parent);
  const back = BOARD.z - GATE.z;
  for (const side of SIDES) {
    plank(kit, frame, wood, [0.29 * side, 0.56, back], [0.12, 1.12, 0.16]);
  }
  plank(kit, frame, 0xb98558, [0, 1.14, back], [0.82, 0.12, 0.2]);
  rodBetween(kit, frame, bark, [0, 0, -0.04], [0, GATE.knob, -0.04], 0.05);
  return withoutShadows(frame);
}

function gateBoard(kit: MeshKit, parent: Object3D): Object3D {
  const board = kit.group(parent);
  kit.box(board, cream, 0, 0, 0, 0.42, 0.5, 0.08, 0.02);
  for (const y of [-0.13, 0.08]) kit.box(board, 0xe0705a, 0, y, 0.02, 0.4, 0.09, 0.08, 0.02);
  return withoutShadows(board);
}

/** The reservoir's walls. The back one is open where the channels begin. */
function basin(kit: MeshKit, parent: Object3D): Object3D {
  const walls = kit.group(parent);
  const { back, front, half, wall } = BASIN;
  kit.box(walls, 0x8fb0ad, 0, 0.05, (back + front) / 2, 2 * half, 0.1, front - back, 0.02);
  let laid = 0;
  const stone = (x: number, z: number, w: number, d: number) => {
    const rise = 0.02 * (laid % 2);
    plank(kit, walls, STONES[laid++ % 3], [x, (wall - rise) / 2, z], [w, wall - rise, d], 0.05);
  };
  for (let i = 0; i < 9; i++) stone(0.64 * (i - 4), front, 0.63, 0.2);
  for (const side of SIDES) {
    for (let i = 0; i < 2; i++) stone(half * side, back + 0.3 + 0.55 * i, 0.2, 0.54);
    stone(2.64 * side, back, 0.52, 0.2);
    for (let i = 0; i < 3; i++) stone((0.52 + 0.53 * i) * side, back, 0.52, 0.2);
  }
  return withoutShadows(walls);
}

function basinWater(kit: MeshKit, parent: Object3D): Object3D {
  const surface = kit.group(parent);
  const middle = (BASIN.back + BASIN.front) / 2;
  kit.box(surface, water, 0, BASIN.water, middle, 2 * BASIN.half - 0.1, 0.06, 1.1, 0.01);
  for (const [x, z, size] of [
    [-1.9, 2.62, 0.2],
    [-1.62, 2.78, 0.13],
    [1.75, 2.3, 0.17],
  ]) {
    flatDisc(kit, surface, leaf, x, 0.164, z).scale.setScalar(size);
  }
  ball(kit, surface, 0xf6b6b8, [-1.9, 0.2, 2.62], 0.08, 0.06, 0.08);
  return withoutShadows(surface);
}

function pumpStand(kit: MeshKit, parent: Object3D): Object3D {
  const stand = kit.group(parent);
  const { z, height } = PUMP;
  plank(kit, stand, STONES[0], [0, 0.04, z - 0.1], [1.9, 0.1, 0.7]);
  for (const side of SIDES) {
    plank(kit, stand, wood, [0.76 * side, 0.62, z - 0.16], [0.16, 1.24, 0.18]);
    ball(kit, stand, 0xb98558, [0.76 * side, 1.27, z - 0.16], 0.12);
  }
  plank(kit, stand, 0xb98558, [0, height, z - 0.2], [1.5, 0.16, 0.14]);
  const pipe: Point[] = [
    [0, height, z - 0.2],
    [0, height - 0.02, z - 0.55],
    [0, 0.62, z - 0.95],
    [0, 0.5, z - 1.35],
  ];
  tubeAlong(kit, stand, PIPE, pipe, 0.1, 16, 10);
  kit.torus(stand, 0x66807f, 0, 0.5, z - 1.35, 0.1, 0.035);
  return stand;
}

/** Water that runs from the pump into the reservoir. */
function pumpedWater(kit: MeshKit, parent: Object3D): Object3D {
  const spill = kit.group(parent);
  const way: Point[] = [
    [0, 0.5, PUMP.z - 1.3],
    [0, 0.45, PUMP.z - 1.5],
    [0, 0.16, PUMP.z - 1.62],
  ];
  tubeAlong(kit, spill, 0x8fd0dc, way, 0.075, 8, 8);
  for (let i = 0; i < 5; i++) {
    const angle = (i * TAU) / 5;
    const at: Point = [0.16 * cos(angle), 0.18, PUMP.z - 1.62 + 0.12 * sin(angle)];
    ball(kit, spill, 0xeefafa, at, 0.07 + 0.02 * (i % 2), 0.05);
  }
  return withoutShadows(spill);
}

/** Rows of cabbages and pumpkins between the channels. */
function vegetables(kit: MeshKit, parent: Object3D): Group {
  const garden = kit.group(parent);
  for (const side of SIDES) {
    const x = 1.05 * side;
    plank(kit, garden, 0xa07c58, [x, 0.02, 0.35], [1.25, 0.1, 2.2], 0.05);
    for (let row = 0; row < 4; row++) {
      const z = -0.45 + 0.55 * row;
      plank(kit, garden, 0x95724f, [x, 0.07, z], [1.1, 0.08, 0.3], 0.04);
      for (const at of [-0.33, 0.03, 0.36]) {
        const size = 0.9 + 0.14 * sin(7 * (at + row) + side);
        if ((row + (side > 0 ? 1 : 0)) % 2) pumpkin(kit, garden, x + at, z, size);
        else cabbage(kit, garden, x + at, z, size);
      }
    }
  }
  return withoutShadows(garden);
}

function cabbage(kit: MeshKit, garden: Object3D, x: number, z: number, size: number): void {
  ball(kit, garden, 0xb4cf8a, [x, 0.19, z], 0.12 * size, 0.11 * size, 0.12 * size);
  for (let i = 0; i < 4; i++) {
    const angle = (i * TAU) / 4 + x;
    const at: Point = [x + 0.1 * cos(angle), 0.14, z + 0.1 * sin(angle)];
    ball(kit, garden, 0x93b873, at, 0.1 * size, 0.05, 0.1 * size, { far: true });
  }
}

function pumpkin(kit: MeshKit, garden: Object3D, x: number, z: number, size: number): void {
  for (const side of SIDES) {
    ball(kit, garden, 0xe0a15a, [x + 0.045 * side, 0.17, z], 0.09 * size, 0.1 * size, 0.12 * size);
  }
  rodBetween(kit, garden, 0x7f9a5a, [x, 0.24, z], [x + 0.02, 0.31, z], 0.02);
  ball(kit, garden, 0x86ad68, [x + 0.14, 0.13, z + 0.04], 0.09, 0.03, 0.06, { far: true });
}
