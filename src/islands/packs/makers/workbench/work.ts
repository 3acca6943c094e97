// The types of a makers' work: a picture of one state, the things that can be touched, and how it moves. A work keeps
// no state of its own: the scene builds a new one after every action.

import type { Group, Object3D } from 'three';
import type { CaptionIcon } from '../../../../activities/actionCaption';
import type { Thing } from '../../../../activities/hand/Hand';
import type { MakerWord } from '../content';
import type { MakerAction, MakerState } from '../rules';
import type { ControlFeel } from './controls';
import type { WorkBench } from './WorkBench';

/**
 * A thing that can be touched, such as "g-boat-tool-0". It `means` the action of pressing it, or of bringing a piece
 * there. A loose piece means "pick".
 */
export interface MakerInput extends Thing<MakerAction> {
  /** The radius of the ring that marks it, in world units. */
  radius: number;
  /** The word for the caption when it is pressed. */
  words?: MakerWord;
  gesture?: CaptionIcon;
  feel?: ControlFeel;
  /** The work itself: once something has been made, a tap shows it off again. */
  creation?: true;
  /** A loose piece that is on the work already. */
  installed?: boolean;
  /** A loose piece that only does its work at a place, such as a pot of paint. */
  comesHome?: boolean;
  /** A pale picture of a missing piece. A piece that fits flies into it, and counts once it is there. */
  ghost?: boolean;
}

/** Shows the change from the previous state to this one; `play` goes from 0 to 1. */
export interface MakerTransition {
  /** In ms. */
  duration: number;
  play(progress: number): void;
  /** Not played while a finger turns the control, which shows the change already. */
  shownByHand?: boolean;
  /** The piece that the action has added. It is seen coming from where it was let go, or from its tray. */
  arrived?: Object3D;
  /** The part of the transition in which the piece arrives. The hand shows that part; the rest plays afterwards. */
  arrival?: number;
}

export interface MakerMotion {
  /** Poses the work during the show after a goal, from 0 to 1. At 1 it has its final pose. */
  perform?(progress: number): void;
  /** The tune of the show: these notes sound one after the other, in Hz. */
  notes?: readonly number[];
  /** Told every frame whether something is carried, or still on its way from where it was let go. */
  carried?(isCarried: boolean): void;
  /**
   * The finger has carried a part of the work to its goal, where the show would have brought it. Returns that part, which
   * stays there during the show.
   */
  carriedThere?(): Object3D;
  /** Moves the parts that move by themselves, except with calm motion. Times are in seconds. */
  idle?(elapsed: number, step: number, playing: boolean): void;
}

export interface MakerWork extends MakerMotion {
  root: Group;
  /** The workpiece itself. */
  hero: Object3D;
  /** The help shows the first one that fits, so their order matters. */
  inputs: MakerInput[];
  /** The moving parts of the workpiece. Each game has its own fixed order. */
  movers: Object3D[];
  signs: readonly Object3D[];
  transition?: MakerTransition;
  /** Marks the tray of the piece in hand. */
  takeInHand(piece: number): void;
}

/** How a game's work is set out. Each game has its own in the `index` file of its folder. */
export interface WorkPlan {
  /** For games on a board: builds it on the hero and calls `addCreation`. All others show their workpiece. */
  board?(bench: WorkBench): MakerMotion;
  /** How far forward the workpiece stands on wide screens, where it is larger. */
  forward?: number;
  /** Adds the things to touch in each phase. The last row also holds for any later phase. */
  phases: readonly ((bench: WorkBench) => void)[];
  motion?(bench: WorkBench): MakerMotion;
  /** Shows the change that the last action has made. */
  transition?(bench: WorkBench, previous: MakerState): MakerTransition | undefined;
}
