// A work: what each orchard game builds for the scene. It is the 3D picture of one state of the round, with the things
// that can be touched, and how they move under the finger. It keeps no state: after every move the scene builds a new
// one.

import type { Group, Object3D, Vector3 } from 'three';
import type { ActivityStage } from '../../../activities/ActivityStage';
import { answerOf } from '../../../activities/hand/answer';
import type { Thing } from '../../../activities/hand/Hand';
import { groundThings } from '../../../activities/kits/contactShadows';
import { createMeshKit, type MeshKit } from '../../../world/kit/meshKit';
import type { OrchardKind } from './kinds';
import { copyProp, type PropBuilder } from './models';
import { applyOrchardAction, type OrchardAction, type OrchardState } from './rules';

/** How a thing is used. "target" is a place for things that are carried. */
type OrchardGesture = 'turn' | 'scrub' | 'hold' | 'tap' | 'drag' | 'target';

/**
 * A thing that can be touched. `means` is its move, to which a gesture adds `amount`, and a thing brought to it `i`.
 */
export interface OrchardInput extends Thing<OrchardAction> {
  /** Things in a row are numbered, such as "fruit-0". */
  id: string;
  gesture: OrchardGesture;
  /** The radius of the ring that points at the thing, in world units. */
  radius: number;
  /** How long a "hold" takes to complete its part, in seconds. */
  duration: number;
  /** The first part of a hold, which does not count yet. */
  preparation: number;
  /** A firm pull does the same as turning, and the finger carries the thing on. */
  comesOff?: boolean;
  /** What a finger does that stays on the thing or turns it, as long as that has an effect. */
  held?: OrchardInput;
  /** The wheel that turns with the finger, about its z axis. */
  wheel?: Object3D;
}

/** Where a thing that was let go ends up, in the world. */
interface OrchardLanding {
  position: Vector3;
  scale: Vector3;
  /** Points on its way there. */
  via?: readonly Vector3[];
  /** How high it hops after two taps, over what stands in its way. */
  hop?: number;
}

export interface OrchardWork {
  kit: MeshKit;
  /** The group of the whole work, at the world's origin. */
  root: Group;
  /** The things that can be touched. Order matters: the help points at the first that fits the next move. */
  inputs: OrchardInput[];
  /** Objects that tell the child what is wanted, which no caption may hide. */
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
  /** Where a thing ends up that is brought to its right place. */
  landing?(source: OrchardInput, target: OrchardInput): OrchardLanding;
  /** Moves what is never still, such as a thought bubble. `time` is in seconds. */
  idle?(time: number): void;
  /** Shows how far a gesture has come. With 0 everything is as in the state. */
  preview?(input: OrchardInput, amount: number): void;
  /** Moves things to their new position after a gate was turned or a plant watered, from 0 to 1. */
  settle?(part: number): void;
  /** Plays the show after a goal, from 0 to 1. At 1 everything is as in the state. */
  perform?(part: number): void;
  /** How long the show lasts, if longer than usual. */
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
