// What every orchard game gives the scene: a picture of one state of the round, the things in it that can be
// touched, and how they move under the finger. A work keeps no state: after every move the scene builds a new one.

import type { Group, Object3D, Vector3 } from 'three';
import type { ActivityStage } from '../../../activities/ActivityStage';
import { answerOf } from '../../../activities/hand/answer';
import type { Thing } from '../../../activities/hand/Hand';
import { groundThings } from '../../../activities/kits/contactShadows';
import { createMeshKit, type MeshKit } from '../../../world/kit/meshKit';
import type { OrchardKind } from './kinds';
import { copyProp, type PropBuilder } from './models';
import { applyOrchardAction, type OrchardAction, type OrchardState } from './rules';

/** A "target" is where draggable things go. */
export type OrchardGesture = 'turn' | 'scrub' | 'hold' | 'tap' | 'drag' | 'target';

/** What can be touched. It means what it does; the gesture adds the amount, and a place is told what is brought there. */
export interface OrchardInput extends Thing<OrchardAction> {
  /** Things in a row are numbered: "fruit-0". The word before the number finds the caption. */
  id: string;
  gesture: OrchardGesture;
  /** Of the ring that points at it, in world units. */
  radius: number;
  /** How long a "hold" takes to reach 1, in seconds. */
  duration: number;
  /** The part of a hold that does not count yet. */
  preparation: number;
  /** A firm pull does what its turn does, and takes it along. */
  comesOff?: boolean;
  /** Turns with the finger, about z. */
  wheel?: Object3D;
}

/** Where a dropped thing ends, in the world. */
export interface OrchardLanding {
  position: Vector3;
  scale: Vector3;
  /** Points that it flies through. */
  via?: readonly Vector3[];
}

export interface OrchardWork {
  kit: MeshKit;
  /** Stands at the world's origin. */
  root: Group;
  /** The help names the first that fits, so their order counts. */
  inputs: OrchardInput[];
  /** What tells the child what is wanted: no caption hides it. */
  signs: Object3D[];
  add(
    id: string,
    object: Object3D,
    gesture: OrchardGesture,
    means: OrchardAction,
    radius?: number,
    duration?: number,
    preparation?: number,
  ): OrchardInput;
  /** A copy of a prop, as one mesh. */
  prop<Args extends readonly (number | boolean)[]>(
    parent: Object3D,
    build: PropBuilder<Args>,
    ...args: Args
  ): Object3D;
  landing?(source: OrchardInput, target: OrchardInput): OrchardLanding;
  /** What moves by itself, though nobody can touch it; the time in seconds. */
  idle?(time: number): void;
  /** Shows how far a held gesture has come; with 0 all is as the state has it. */
  preview?(input: OrchardInput, amount: number): void;
  /** From 0 to 1 after a gate was turned or a plant watered. */
  settle?(part: number): void;
  /** From 0 to 1 after a goal was reached. At 1 it leaves the work as the state shows it. */
  perform?(part: number): void;
  /** How long that takes, if it is a longer show than usual. */
  performMs?: number;
}

export type WorkBuilder = (stage: ActivityStage, state: OrchardState, previous?: OrchardState) => OrchardWork;

export const sceneKey = (kind: OrchardKind) => `g-orchard-${kind}` as const;

export function orchardWork(stage: ActivityStage, state: OrchardState): OrchardWork {
  const inputs: OrchardInput[] = [];
  return {
    kit: createMeshKit(),
    root: stage.worldGroup(),
    inputs,
    signs: [],
    add(id, object, gesture, means, radius = 0.35, duration = 1.6, preparation = 0) {
      const playing = !state.done || means.type === 'again';
      const carried = gesture === 'drag' || gesture === 'target';
      const input: OrchardInput = {
        name: `${sceneKey(state.kind)}-${id}`,
        button: means.type === 'again',
        works: () => playing && !carried,
        loose: () => playing && gesture === 'drag',
        takes: ({ type, i }) =>
          type === 'drop' && gesture === 'target' && means.type === 'drop'
            ? answerOf(state, applyOrchardAction(state, { ...means, i }))
            : undefined,
        ...{ id, object, gesture, means, radius, duration, preparation },
      };
      inputs.push(input);
      groundThings(stage, object);
      return input;
    },
    prop(parent, build, ...args) {
      const copy = copyProp(stage, parent, build, ...args);
      groundThings(stage, copy);
      return copy;
    },
  };
}
