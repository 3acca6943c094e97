// The octopus that conducts: it plays the instruments from afar, beats time, bows and blinks.

import type { Object3D } from 'three';
import type { ActivityStage } from '../../../activities/ActivityStage';
import { mergeStaticMeshes } from '../../../activities/kits/mergeScenery';
import { ball, rodBetween } from '../../../world/kit/drawn';
import { ease } from '../../../world/kit/easing';
import { SIDES } from '../../../world/kit/shapes';
import { type OctopusParts, octopusModel } from '../models/creatures';
import { reefGroup } from '../models/shapes';
import type { OrchestraMode } from './rules';

const { PI, max, sin } = Math;

const SIZE = 1.5;
/** The arm at the front on the right holds the baton; the first four belong to the instruments. */
const BATON_ARM = 7;
const INSTRUMENT_ARMS = 4;
const BLINK = { every: 3.9, seconds: 0.16 };

export class Conductor {
  private readonly octopus: OctopusParts;

  constructor(stage: ActivityStage) {
    this.octopus = octopusModel(stage, stage.root);
    const { root, arms } = this.octopus;
    root.position.set(0, 0.66, -3.2);
    makeBowTie(stage, root);
    makeBaton(stage, arms[BATON_ARM]);
  }

  get root(): Object3D {
    return this.octopus.root;
  }

  /** `strokes` fall from 1 to 0 after each instrument was struck; `bow` goes from 0 to 1 while the octopus bows. */
  pose(mode: OrchestraMode, age: number, strokes: readonly number[], bow: number): void {
    const { root, arms, eyes } = this.octopus;
    arms.forEach((arm, index) => {
      arm.rotation.x = 0.04 * sin(0.9 * age + 0.8 * index);
      arm.rotation.z = index < INSTRUMENT_ARMS ? 0.25 * strokes[index] : 0.06 * sin(1.3 * age + index);
    });
    const playing = mode === 'listen';
    if (playing) arms[BATON_ARM].rotation.z += 0.3 + 0.3 * max(...strokes);
    const aside = playing ? strokes.reduce((sum, stroke, index) => sum + stroke * (index - 1.5), 0) : 0;
    root.rotation.set(0.42 * sin(PI * ease(bow)), 0.06 * sin(0.4 * age) + 0.16 * aside, 0);
    const breath = 0.012 * sin(1.6 * age) + 0.05 * max(...strokes);
    root.scale.set(SIZE * (1 - breath / 2), SIZE * (1 + breath), SIZE * (1 - breath / 2));
    const shut = age % BLINK.every < BLINK.seconds;
    for (const eye of eyes) eye.scale.y = shut ? 0.1 : 1;
  }
}

function makeBowTie(stage: ActivityStage, root: Object3D): void {
  const tie = reefGroup(root, 0, 0.41, 0.56);
  for (const side of SIDES) {
    const loop = stage.cone(tie, 0xf05d6c, 0.1 * side, 0, 0, 0.095, 0.18);
    loop.rotation.z = (PI / 2) * side;
    loop.scale.z = 0.5;
  }
  ball(stage, tie, 0xffd166, [0, 0, 0.02], 0.045);
  mergeStaticMeshes(stage, tie);
}

function makeBaton(stage: ActivityStage, arm: Object3D): void {
  const baton = reefGroup(arm);
  rodBetween(stage, baton, 0xfff4dc, [1.2, 0.2, 0.36], [1.42, 0.98, 0.5], 0.026);
  ball(stage, baton, 0xffd166, [1.42, 0.98, 0.5], 0.06);
  mergeStaticMeshes(stage, baton);
}
