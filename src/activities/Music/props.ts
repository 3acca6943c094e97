// What lies on the piano: the book of tunes with its beads, the leaf for free play, the recorder with its play button,
// and the box of voices.

import { CylinderGeometry, type Group, type Mesh, type Object3D, TorusGeometry } from 'three';
import { addGroup } from '../../world/kit/addParts';
import { ball, plank, ring, taperedRod, turned } from '../../world/kit/drawn';
import { SIDES, TAU } from '../../world/kit/shapes';
import type { ActivityStage } from '../ActivityStage';
import { mergeStaticMeshes } from '../kits/mergeScenery';
import { glowing } from './glow';
import { WORKSHOP_PALETTE } from './palette';

const PAPER = 0xfff8e6;
const INK = 0x6b5a52;
const BRASS = 0xe9c06a;
export const LAMPS = {
  voice: { rest: 0x9b8699, active: 0xffe7a4 },
  record: { rest: 0xe0958c, active: 0xf15f5e },
  play: { rest: 0xffe8a5, active: 0xa3dfbd },
  bead: 0xe2cd9d,
  glow: 0xffdf8c,
} as const;
const BEADS = { count: 6, radius: 0.12, apart: 0.36, y: 4.24, z: 1.53 };

export interface Book {
  root: Group;
  glow: Mesh;
}

export function makeBook(stage: ActivityStage, piano: Object3D): Book {
  const root = addGroup(piano, 0, 4.66, 0.45);
  root.rotation.x = -0.17;
  const glow = stage.mesh(root, LAMPS.glow, new TorusGeometry(1.4, 0.09, 8, 40), 0, 0.4, -0.16);
  glow.material = glowing(stage, LAMPS.glow, 0.8);
  glow.scale.y = 0.6;
  glow.castShadow = glow.visible = false;
  for (const side of SIDES) {
    const half = addGroup(root, 0, 0.36, 0);
    half.rotation.y = -0.16 * side;
    plank(stage, half, 0x5f9b7a, [0.56 * side, 0, -0.04], [1.12, 1.24, 0.09], 0.04);
    plank(stage, half, PAPER, [0.53 * side, 0.01, 0.03], [1, 1.1, 0.08], 0.03);
    for (const line of [-0.27, -0.09, 0.09, 0.27]) {
      plank(stage, half, 0xd9ccb4, [0.53 * side, line, 0.07], [0.84, 0.016, 0.01], 0.004);
    }
    [0, 1].forEach(place => {
      const index = (side < 0 ? 0 : 2) + place;
      const x = 0.53 * side + 0.44 * (place - 0.5);
      const y = [-0.14, 0.05, -0.05, 0.14][index];
      ball(stage, half, WORKSHOP_PALETTE[index], [x, y, 0.09], 0.13, 0.1, 0.04).rotation.z = 0.35;
      taperedRod(stage, half, INK, [x + 0.11, y + 0.03, 0.09], [x + 0.11, y + 0.38, 0.09], 0.018);
    });
  }
  return { root, glow };
}

/** The beads on the edge of the lid, one for each note of a tune. */
export function makeBeads(stage: ActivityStage, piano: Object3D): Mesh[] {
  const { count, apart, y, z, radius } = BEADS;
  return Array.from({ length: count }, (_, index) => {
    const bead = ball(stage, piano, LAMPS.bead, [(index - (count - 1) / 2) * apart, y, z], radius);
    bead.castShadow = bead.visible = false;
    return bead;
  });
}

export function makeFreeLeaf(stage: ActivityStage, piano: Object3D): Group {
  const root = addGroup(piano, 1.95, 4.52, 1.05);
  turned(stage, root, BRASS, [
    [0.24, -0.11],
    [0.2, -0.02],
    [0, 0],
  ]);
  taperedRod(stage, root, 0x6f9a55, [0, -0.05, 0], [0, 0.3, 0], 0.04);
  const leaf = addGroup(root, 0, 0.55, 0);
  leaf.rotation.set(-0.2, 0, -0.22);
  ball(stage, leaf, 0x7fbd6a, [0, 0, 0], 0.3, 0.4, 0.07);
  ball(stage, leaf, 0x7fbd6a, [0, 0.3, 0], 0.15, 0.24, 0.06);
  taperedRod(stage, leaf, 0xd9efbf, [0, -0.34, 0.06], [0, 0.36, 0.05], 0.022, 0.012);
  for (const side of SIDES) {
    for (const y of [-0.14, 0.06]) {
      taperedRod(stage, leaf, 0xd9efbf, [0, y, 0.065], [0.17 * side, y + 0.13, 0.055], 0.016, 0.01);
    }
  }
  return root;
}

export interface Recorder {
  root: Group;
  reel: Group;
  lamp: Mesh;
}

export function makeRecorder(stage: ActivityStage, piano: Object3D): Recorder {
  const root = addGroup(piano, -3.95, 4.65, 0.35);
  plank(stage, root, 0xf3e2c0, [0, 0, 0.1], [1.5, 0.48, 1.1], 0.1);
  const desk = addGroup(root, 0, 0.36, -0.02);
  desk.rotation.x = 0.62;
  plank(stage, desk, 0xe3c896, [0, 0, 0], [1.4, 0.3, 0.9], 0.08);
  const reel = addGroup(desk, 0, 0.17, 0);
  const part = (colour: number, radius: number, height: number, y: number) =>
    stage.mesh(reel, colour, new CylinderGeometry(radius, radius, height, 28), 0, y, 0);
  part(0x5f5560, 0.42, 0.06, 0);
  part(PAPER, 0.33, 0.04, 0.03);
  // Dots of several colours show that the reel turns.
  for (const [i, colour] of WORKSHOP_PALETTE.entries()) {
    const angle = (i * TAU) / WORKSHOP_PALETTE.length;
    part(colour, 0.07, 0.04, 0).position.set(0.21 * Math.cos(angle), 0.04, 0.21 * Math.sin(angle));
  }
  part(BRASS, 0.1, 0.08, 0.06);
  mergeStaticMeshes(stage, reel);
  const lamp = stage.mesh(
    root,
    LAMPS.record.rest,
    new CylinderGeometry(0.17, 0.17, 0.08, 24).rotateX(TAU / 4),
    0,
    -0.01,
    0.67,
  );
  lamp.castShadow = false;
  ring(stage, root, PAPER, [0, -0.01, 0.66], 0.2, 0.035).rotation.x = 0;
  return { root, reel, lamp };
}

export interface PlayButton {
  root: Group;
  lamp: Mesh;
}

export function makePlayButton(stage: ActivityStage, piano: Object3D): PlayButton {
  const root = addGroup(piano, -2.45, 4.65, 0.65);
  plank(stage, root, 0x5f8f88, [0, 0.06, 0], [0.9, 0.6, 0.55], 0.1);
  const lamp = stage.cone(root, LAMPS.play.rest, 0.02, 0.07, 0.29, 0.22, 0.4);
  lamp.rotation.z = -TAU / 4;
  lamp.scale.z = 0.35;
  lamp.castShadow = false;
  return { root, lamp };
}

export interface VoiceBox {
  root: Group;
  lamps: Mesh[];
}

export function makeVoiceBox(stage: ActivityStage, piano: Object3D): VoiceBox {
  const root = addGroup(piano, 3.95, 4.55, 0.4);
  plank(stage, root, 0x9a86b5, [0, 0.12, 0], [1.6, 0.52, 0.95], 0.1);
  const lamps = [0, 1, 2].map(voice => {
    const x = 0.48 * (voice - 1);
    const tall = 0.7 + 0.2 * voice;
    const colour = WORKSHOP_PALETTE[voice === 0 ? 0 : voice === 1 ? 1 : 3];
    taperedRod(stage, root, BRASS, [x, 0.3, -0.1], [x, 0.3 + tall, -0.1], 0.13);
    ball(stage, root, colour, [x, 0.36 + tall, -0.1], 0.2);
    ring(stage, root, PAPER, [x, 0.12, 0.47], 0.14, 0.03).rotation.x = 0;
    const lamp = ball(stage, root, LAMPS.voice.rest, [x, 0.12, 0.47], 0.12, 0.12, 0.07);
    lamp.castShadow = false;
    return lamp;
  });
  return { root, lamps };
}
