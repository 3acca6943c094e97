// What a makers' work is to the scene: a picture of one state, what can be touched on it, and how it moves. A work
// keeps no state: after every action the scene builds a new one.

import type { Group, Object3D } from 'three';
import type { CaptionIcon } from '../../../../activities/actionCaption';
import type { Thing } from '../../../../activities/hand/Hand';
import type { MakerWord } from '../content';
import type { MakerAction, MakerState } from '../rules';
import type { ControlFeel } from './controls';
import type { WorkBench } from './WorkBench';

/**
 * What can be touched, such as "g-boat-tool-0". It means the action of a press, or of a piece that is brought there. A
 * loose piece means that it is picked.
 */
export interface MakerInput extends Thing<MakerAction> {
  /** Of the ring that points at it, in world units. */
  radius: number;
  /** What it says when it is pressed. */
  words?: MakerWord;
  gesture?: CaptionIcon;
  feel?: ControlFeel;
  /** The work itself: once something has been made, a tap shows it off again. */
  creation?: true;
  /** A loose piece that already sits on the work. */
  installed?: boolean;
  /** A pale picture of what is missing: a piece that fits flies right into it, and counts when it is there. */
  ghost?: boolean;
}

/** Leads from the state before to this one; `play` goes from 0 to 1. */
export interface MakerTransition {
  /** In ms. */
  duration: number;
  play(progress: number): void;
  /** A finger that turns the control shows it already. */
  shownByHand?: boolean;
  /** The piece that the action added to the work. It is seen coming from where it was let go or lay. */
  arrived?: Object3D;
  /** The part in which it would come by itself; what is left plays when it is there. */
  arrival?: number;
}

export interface MakerMotion {
  /** The little show after a goal, from 0 to 1. At 1 all stands in its last pose. */
  perform?(progress: number): void;
  /** Sound one after the other while the show lasts, in Hz. */
  notes?: readonly number[];
  /** What moves by itself; with calm motion it rests. Times are in seconds. */
  idle?(elapsed: number, step: number, playing: boolean): void;
}

export interface MakerWork extends MakerMotion {
  root: Group;
  /** The workpiece itself. */
  hero: Object3D;
  /** The help names the first that fits, so their order counts. */
  inputs: MakerInput[];
  /** The workpiece's moving parts, in the order of its kind. */
  movers: Object3D[];
  signs: readonly Object3D[];
  transition?: MakerTransition;
  /** The tray of the piece in hand is marked. */
  takeInHand(piece: number): void;
}

/** How one kind of work is set out on the bench. */
export interface WorkPlan {
  /** For works that lay out a board of their own on the hero, and call `addCreation` for it; the others show their workpiece. */
  board?(bench: WorkBench): MakerMotion;
  /** On wide screens the workpiece stands this far forward on its bench, where it is larger. */
  forward?: number;
  /** What there is to touch in each phase; the last row also holds for those after it. */
  phases: readonly ((bench: WorkBench) => void)[];
  motion?(bench: WorkBench): MakerMotion;
  /** How what the last action changed comes about. */
  transition?(bench: WorkBench, previous: MakerState): MakerTransition | undefined;
}
