// The stage in the grotto: the octopus that conducts, the fish above it, the instruments before it, and the lights
// that tell how much of the tune has been played.

import type { Group, Mesh } from 'three';
import type { ActivityStage, Point3 } from '../../../activities/ActivityStage';
import { mergeScenery } from '../../../activities/kits/mergeScenery';
import { ball } from '../../../world/kit/drawn';
import { ease } from '../../../world/kit/easing';
import { againClam } from '../models/clams';
import { fishModel, type OctopusParts, octopusModel, wagTail } from '../models/creatures';
import { pedestal } from '../models/props';
import { type Instrument, makeFreeSign, makeInstrument, makeListeningShell, makeNote } from './instruments';
import { INSTRUMENTS, type OrchestraState, orchestraTune, PLAYERS } from './rules';

const { PI, max, sin } = Math;

/** x and z of the instruments: a shallow arc, or two rows of two. */
const WIDE = [
  [-3.3, 1.5],
  [-1.1, 2.1],
  [1.1, 2.1],
  [3.3, 1.5],
] as const;
const TALL = [
  [-1.35, 0.4],
  [1.35, 0.4],
  [-1.35, 3],
  [1.35, 3],
] as const;
const STAGE = { z: -3, width: 5, depth: 3, height: 0.5, colour: 0x857da1 };
const LISTEN = { x: -2.7, z: -2.3, width: 1.5, depth: 1.3 };
const FREE = { x: 2.7, z: -2.4, width: 1.3, depth: 1.2 };
const SIGN_HEIGHT = 1.4;
const AGAIN: Point3 = [0, 0.1, 4.7];
const BAND = { gap: 1.5, y: 3.2, z: -5, colours: [0xf0bc79, 0x8bcabb, 0xd7a5cb] };
const NOTE_COLOURS = [0xff8fa8, 0xffb84f, 0xb699ff, 0x62c6f2];
const ANSWER_SECONDS = 0.35;
const NOTE_SECONDS = 1.1;
export const BOW_SECONDS = 1.1;
const LIGHT = { gap: 0.62, on: 0xffd54d, off: 0x625b86 };
const MOST_NOTES = 5;

export class OrchestraDiorama {
  readonly instruments: readonly Instrument[];
  readonly listen: Group;
  readonly free: Group;
  readonly again: Group;
  readonly players: readonly Group[];
  private readonly leader: OctopusParts;
  private readonly notes: readonly Group[];
  private readonly lights: readonly Mesh[];

  constructor(private readonly stage: ActivityStage) {
    const { root } = stage;
    const stands = stage.worldGroup();
    const { width, depth, height, colour } = STAGE;
    pedestal(stage, stands, 0, STAGE.z, width, depth, height, colour);
    const listenTop = pedestal(stage, stands, LISTEN.x, LISTEN.z, LISTEN.width, LISTEN.depth, SIGN_HEIGHT);
    const freeTop = pedestal(stage, stands, FREE.x, FREE.z, FREE.width, FREE.depth, SIGN_HEIGHT);
    mergeScenery(stage, stands);

    this.leader = octopusModel(stage, root);
    this.leader.root.position.set(0, 0.66, -3.2);
    this.leader.root.scale.setScalar(1.5);

    const places = stage.W / stage.H > 1 ? WIDE : TALL;
    this.instruments = places.map(([x, z], index) => makeInstrument(stage, index, [x, 0.1, z]));
    this.listen = makeListeningShell(stage, [LISTEN.x, listenTop, LISTEN.z]);
    this.free = makeFreeSign(stage, [FREE.x, freeTop, FREE.z]);
    this.again = againClam(stage, root);
    this.again.position.set(...AGAIN);
    this.players = BAND.colours.map(tint => fishModel(stage, root, tint));
    this.notes = NOTE_COLOURS.map(tint => {
      const note = stage.worldGroup();
      makeNote(stage, note, tint);
      mergeScenery(stage, note);
      return note;
    });
    this.lights = Array.from({ length: MOST_NOTES }, () =>
      ball(stage, root, LIGHT.off, [0, 0.76, -1.62], 0.13),
    );
  }

  /** With the age at which each instrument was last struck. */
  draw(state: OrchestraState, age: number, strokes: readonly number[], completed: boolean): void {
    this.again.visible = completed;
    for (const index of INSTRUMENTS) this.poseInstrument(index, age - strokes[index]);
    this.poseLeader(state, age, strokes);
    for (const index of PLAYERS) {
      const player = this.players[index];
      player.visible = index < state.ensemble;
      player.position.set((index - 1) * BAND.gap, BAND.y + 0.1 * sin(age + index), BAND.z);
      wagTail(player, 0.3 * sin(5 * age + index));
    }
    this.lightTheNotes(state);
  }

  private poseInstrument(index: number, since: number): void {
    const { root, answer } = this.instruments[index];
    answer(max(0, 1 - since / ANSWER_SECONDS));
    const note = this.notes[index];
    const part = since / NOTE_SECONDS;
    note.visible = part < 1;
    const { x, z } = root.position;
    note.position.set(x + 0.15 * sin(5 * part), 1.9 + 1.3 * part, z);
    note.scale.setScalar(ease(5 * part) * (1 - ease(3 * part - 2)));
  }

  private poseLeader({ mode, elapsed }: OrchestraState, age: number, strokes: readonly number[]): void {
    const { root, arms } = this.leader;
    arms.forEach((arm, index) => {
      const stroke = index in strokes ? max(0, 1 - (age - strokes[index]) / ANSWER_SECONDS) : 0;
      arm.rotation.z = index in strokes ? 0.25 * stroke : 0.06 * sin(1.3 * age + index);
      arm.rotation.x = 0.04 * sin(0.9 * age + 0.8 * index);
    });
    root.rotation.y = 0.06 * sin(0.4 * age);
    root.rotation.x = mode === 'bow' ? 0.4 * sin(PI * ease(elapsed / BOW_SECONDS)) : 0;
  }

  /** One light for each note of the tune. */
  private lightTheNotes(state: OrchestraState): void {
    const count = orchestraTune(state).length;
    this.lights.forEach((light, index) => {
      light.visible = index < count && state.mode !== 'free';
      light.position.x = (index - (count - 1) / 2) * LIGHT.gap;
      light.material = this.stage.material(index < state.step ? LIGHT.on : LIGHT.off);
    });
  }
}
