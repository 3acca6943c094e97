// What the child presses in the orchestra: clams that clap, drums, the horn that asks for the tune, and the sign for
// free play.

import type { Group, Object3D } from 'three';
import type { ActivityStage } from '../../../activities/ActivityStage';
import { mergeStaticMeshes } from '../../../activities/kits/mergeScenery';
import { ball, type Point, rodBetween, turned } from '../../../world/kit/drawn';
import { TAU } from '../../../world/kit/shapes';
import { clamShell } from '../models/clams';
import { pedestal } from '../models/props';
import { reefGroup, reefTube } from '../models/shapes';

const { PI, cos, sin } = Math;

const STAND = { width: 1.4, depth: 1.2, colour: 0x929aa8 };
/** How high an instrument's body is above its stand. */
const LIFT = 0.18;
const LID_OPEN = -0.5;

/** Each instrument has its colour, for its trimmings and its notes. */
const NOTE_COLOURS = [0xff7f9d, 0xffb04a, 0xa585f5, 0x4fb6e8] as const;

export interface Instrument {
  /** The stand with all that is on it. */
  root: Group;
  /** The part that the child strikes. */
  body: Group;
  /** Moves the instrument after a stroke: by 1 at the stroke itself, by 0 at rest. */
  answer(strength: number): void;
}

type Maker = (stage: ActivityStage, body: Group, trim: number) => Instrument['answer'];

/** Clams and drums in turn. */
const MAKERS: readonly Maker[] = [
  (stage, body, trim) => clam(stage, body, 0xf0b9bc, trim),
  (stage, body, trim) => drum(stage, body, 0xb78a65, trim),
  (stage, body, trim) => clam(stage, body, 0xb5b6dd, trim),
  (stage, body, trim) => drum(stage, body, 0x819dab, trim),
];

export function makeInstrument(
  stage: ActivityStage,
  index: number,
  [x, y, z]: Point,
  height: number,
): Instrument {
  const root = stage.worldGroup(x, y, z);
  pedestal(stage, root, 0, 0, STAND.width, STAND.depth, height, STAND.colour);
  for (let pearl = 0; pearl <= index; pearl++) {
    const at: Point = [0.27 * (pearl - index / 2), height / 2, STAND.depth / 2];
    ball(stage, root, NOTE_COLOURS[index], at, 0.1, 0.1, 0.07);
  }
  mergeStaticMeshes(stage, root);
  const body = reefGroup(root, 0, height + LIFT, 0);
  const move = MAKERS[index](stage, body, NOTE_COLOURS[index]);
  return {
    root,
    body,
    answer(strength) {
      root.scale.y = 1 - 0.08 * strength;
      move(strength);
    },
  };
}

/** A clam that claps, so that the pearl in it jumps. */
function clam(stage: ActivityStage, body: Group, colour: number, pearl: number): Instrument['answer'] {
  const { root, lid } = clamShell(stage, body, colour);
  root.scale.setScalar(1.15);
  const gem = ball(stage, root, pearl, [0, 0.3, 0.16], 0.16);
  return strength => {
    lid.rotation.x = LID_OPEN - 0.6 * strength;
    gem.position.y = 0.3 + 0.12 * strength;
  };
}

const DRUM = { top: 0.6, bottom: 0.5, height: 0.7, lift: 0.2 };
/** The shell in which a drum stands: the child is asked to play shells. Its lid lies back and hides nothing. */
const AROUND = { colour: 0xf2d9b0, scale: 1.25, lid: -2.4 };

function drum(stage: ActivityStage, body: Group, colour: number, trim: number): Instrument['answer'] {
  const { top, bottom, height, lift } = DRUM;
  const { root, lid } = clamShell(stage, body, AROUND.colour);
  root.scale.setScalar(AROUND.scale);
  lid.rotation.x = AROUND.lid;
  const drum = reefGroup(body, 0, lift, 0);
  stage.cylinder(drum, colour, 0, height / 2, 0, top, bottom, height);
  for (const [y, radius] of [
    [0.05, bottom],
    [height, top],
  ]) {
    stage.torus(drum, trim, 0, y, 0, radius + 0.01, 0.06).rotation.x = PI / 2;
  }
  const cord = (index: number): Point => {
    const angle = (index * TAU) / 16;
    const radius = (index % 2 ? top : bottom) + 0.02;
    return [radius * cos(angle), index % 2 ? height - 0.06 : 0.1, radius * sin(angle)];
  };
  for (let index = 0; index < 16; index++) {
    rodBetween(stage, drum, 0xfff1d2, cord(index), cord(index + 1), 0.022);
  }
  mergeStaticMeshes(stage, body);
  const skinHeight = lift + height + 0.01;
  const skin = stage.cylinder(body, 0xf8e5bd, 0, skinHeight, 0, top - 0.02, top - 0.02, 0.05);
  return strength => {
    skin.position.y = skinHeight - 0.05 * strength;
  };
}

/** A wide-open clam with a horn: a tap on it asks the octopus for the tune. */
export function makeListeningShell(stage: ActivityStage, place: Point): Group {
  const shell = stage.worldGroup(...place);
  const { root, lid } = clamShell(stage, shell, 0xe1cda7);
  root.scale.setScalar(1.2);
  lid.rotation.x = -1.3;
  const horn = reefGroup(shell, 0, 0.3, 0.05);
  const neck: Point[] = [
    [0, 0, 0],
    [0, 0.2, -0.12],
    [0, 0.42, -0.05],
  ];
  reefTube(stage, horn, 0xe2a23c, neck, 0.08, { steps: 10, sides: 10 });
  const bell = reefGroup(horn, 0, 0.42, -0.05);
  bell.rotation.x = 1.25;
  const flare: [number, number][] = [
    [0.07, 0],
    [0.1, 0.14],
    [0.18, 0.3],
    [0.34, 0.42],
    [0.42, 0.44],
    [0.41, 0.47],
    [0.32, 0.45],
    [0.16, 0.33],
    [0.05, 0.14],
    [0, 0.12],
  ];
  turned(stage, bell, 0xf6bd55, flare, 26);
  mergeStaticMeshes(stage, horn);
  return shell;
}

/** A note in a golden ring. */
export function makeFreeSign(stage: ActivityStage, place: Point): Group {
  const sign = stage.worldGroup(...place);
  stage.cylinder(sign, 0xd9a441, 0, 0.06, 0, 0.3, 0.38, 0.12);
  stage.torus(sign, 0xf6c452, 0, 0.62, 0, 0.48, 0.07);
  const note = reefGroup(sign, 0, 0.6, 0.02);
  makeNote(stage, note, 0x8b57c9);
  mergeStaticMeshes(stage, sign);
  return sign;
}

/** Two quavers under one beam, some 0.6 high, around its middle. */
function makeNote(stage: ActivityStage, parent: Object3D, colour: number): void {
  for (const x of [-0.2, 0.16]) {
    ball(stage, parent, colour, [x, -0.18, 0], 0.12, 0.09, 0.08).rotation.z = 0.35;
    rodBetween(stage, parent, colour, [x + 0.09, -0.16, 0], [x + 0.09, 0.22, 0], 0.03);
  }
  stage.box(parent, colour, 0.07, 0.21, 0, 0.43, 0.1, 0.07, 0.025);
}
