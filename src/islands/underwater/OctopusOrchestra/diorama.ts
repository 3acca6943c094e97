// The concert in the grotto: the octopus on its stage, the fish above it and the instruments before it.

import { type Group, Plane, Vector3 } from 'three';
import type { ActivityStage } from '../../../activities/ActivityStage';
import { mergeStaticMeshes } from '../../../activities/kits/mergeScenery';
import { turned } from '../../../world/kit/drawn';
import { ease } from '../../../world/kit/easing';
import { withoutShadows } from '../../../world/kit/shapes';
import { againClam } from '../models/clams';
import { fishModel, wagTail } from '../models/creatures';
import { pedestal } from '../models/props';
import { reefGroup } from '../models/shapes';
import { Conductor } from './conductor';
import { type Instrument, makeFreeSign, makeInstrument, makeListeningShell } from './instruments';
import { BOW_SECONDS, INSTRUMENTS, type OrchestraState, PLAYERS } from './rules';
import { FLOOR_HEIGHT, makeTheatre, type Theatre } from './theatre';

const { max, min, sin } = Math;

/** x, z and height of each instrument's stand: a shallow arc, or two rows of two, so that none hides another. */
const WIDE = [
  [-3.3, 1.5, 0.6],
  [-1.1, 2.1, 0.6],
  [1.1, 2.1, 0.6],
  [3.3, 1.5, 0.6],
] as const;
const TALL = [
  [-1.35, 0.4, 1],
  [1.35, 0.4, 1],
  [-1.35, 4.2, 0.6],
  [1.35, 4.2, 0.6],
] as const;
const STAGE = { z: -3, width: 5, depth: 3, height: 0.5, colour: 0x857da1 };
const LISTEN = { x: -2.7, z: -2.3, width: 1.5, depth: 1.3 };
const FREE = { x: 2.7, z: -2.4, width: 1.3, depth: 1.2 };
const SIGN_HEIGHT = 1.4;
/** The z of the "again" clam in front of the instruments, and how far it keeps from the picture's lower edge. */
const AGAIN = { wide: 4.7, tall: 6.4, inside: 0.85 };
const BAND = { gap: 1.5, y: 3.2, z: -5, colours: [0xf0bc79, 0x8bcabb, 0xd7a5cb] };
/** Where a fish waits until it joins the band: the octopus hides it there. */
const BACKSTAGE = new Vector3(0, 0.7, BAND.z);
/** The horn's outline, as radius and height: from the mouthpiece to the bell, and back inside it. */
const HORN = [
  [0.03, 0],
  [0.04, 0.2],
  [0.09, 0.34],
  [0.19, 0.43],
  [0.18, 0.44],
  [0.07, 0.35],
  [0, 0.3],
] as const;
const ANSWER_SECONDS = 0.35;

export class OrchestraDiorama {
  readonly instruments: readonly Instrument[];
  readonly listen: Group;
  readonly free: Group;
  readonly again: Group;
  readonly players: readonly Group[];
  readonly conductor: Conductor;
  private readonly theatre: Theatre;

  constructor(stage: ActivityStage) {
    const { root } = stage;
    this.theatre = makeTheatre(stage);
    const stands = stage.worldGroup();
    const { width, depth, height, colour } = STAGE;
    pedestal(stage, stands, 0, STAGE.z, width, depth, height, colour);
    const listenTop = pedestal(stage, stands, LISTEN.x, LISTEN.z, LISTEN.width, LISTEN.depth, SIGN_HEIGHT);
    const freeTop = pedestal(stage, stands, FREE.x, FREE.z, FREE.width, FREE.depth, SIGN_HEIGHT);
    mergeStaticMeshes(stage, stands);
    this.conductor = new Conductor(stage);
    const wide = stage.W / stage.H > 1;
    const places = wide ? WIDE : TALL;
    this.instruments = places.map(([x, z, height], index) =>
      makeInstrument(stage, index, [x, FLOOR_HEIGHT, z], height),
    );
    this.listen = makeListeningShell(stage, [LISTEN.x, listenTop, LISTEN.z]);
    this.free = makeFreeSign(stage, [FREE.x, freeTop, FREE.z]);
    this.again = againClam(stage, root);
    const floor = new Plane(new Vector3(0, 1, 0), -FLOOR_HEIGHT);
    const edge = stage.screenToPlane(stage.W / 2, stage.H, floor)!.z;
    this.again.position.set(0, FLOOR_HEIGHT, wide ? AGAIN.wide : min(AGAIN.tall, edge - AGAIN.inside));
    this.players = BAND.colours.map(tint => makePlayer(stage, tint));
  }

  /** `struck` holds the age at which each instrument was last struck, `joined` that at which the last fish joined the band. */
  draw(
    state: OrchestraState,
    age: number,
    struck: readonly number[],
    joined: number,
    completed: boolean,
  ): void {
    const { mode, elapsed, ensemble } = state;
    const strokes = struck.map(at => max(0, 1 - (age - at) / ANSWER_SECONDS));
    this.theatre.shine(max(...strokes));
    this.conductor.pose(mode, age, strokes, mode === 'bow' ? min(1, elapsed / BOW_SECONDS) : 0);
    for (const index of INSTRUMENTS) this.instruments[index].answer(strokes[index]);
    for (const index of PLAYERS) {
      const player = this.players[index];
      player.visible = index < ensemble;
      player.position.set((index - 1) * BAND.gap, BAND.y + 0.1 * sin(age + index), BAND.z);
      // While the octopus bows, the new fish swims up.
      if (index === ensemble - 1) player.position.lerp(BACKSTAGE, 1 - ease((age - joined) / BOW_SECONDS));
      wagTail(player, 0.3 * sin(5 * age + index));
    }
    this.again.visible = completed;
  }
}

/** A fish with a horn, half turned to the child. */
function makePlayer(stage: ActivityStage, colour: number): Group {
  const player = fishModel(stage, stage.root, colour);
  player.rotation.y = -0.6;
  const horn = reefGroup(player, 0.5, -0.03, 0);
  horn.rotation.z = -0.75;
  turned(stage, horn, 0xffc94d, HORN, 16);
  return withoutShadows(player);
}
