// The base of the makers' and the orchard's scenes. Each keeps the state of its round, and builds its work anew after
// every move. This class has the child's hand, the sounds that answer a move, the show after a goal, and the sticker.

import type { Object3D } from 'three';
import { BaseActivity } from '../../activities/BaseActivity';
import { Hand, type HandGame, type Thing } from '../../activities/hand/Hand';
import { touchedAt } from '../../activities/hand/meant';
import type { ObjectPose } from '../../activities/kits/carry';
import { fitsCanvas } from '../../activities/kits/focus';
import type { ScreenPoint } from '../../core/screenPoint';
import { settings } from '../../core/settings';
import { playNotYetTone, playOopsTone, playSound, type StopSound } from '../../core/sound';
import { clamp01 } from '../../world/kit/easing';

/** After a mistake the work shakes like a head that says no; times are in ms. */
const SHAKE = { ms: 500, angle: 0.012, beat: 40 };

export abstract class WorkScene<Action, Input extends Thing<Action>>
  extends BaseActivity
  implements HandGame<Action, Input>
{
  private show = { began: 0, ms: 0, lasts: false };
  /** Until when the work shakes after a mistake. */
  private feedbackUntil = 0;

  protected hand!: Hand<Action, Input>;
  private stopNote?: StopSound;

  abstract readonly state: { readonly done: boolean };
  abstract readonly work: { readonly root: Object3D; readonly inputs: readonly Input[] };
  abstract tapped(input: Input): void;
  abstract brought(thing: Input, place: Input, from?: ObjectPose): void;
  /** Called each frame while the child can play; times are in seconds. */
  protected abstract everyFrame(time: number, step: number): void;

  override setup(background: number): void {
    super.setup(background);
    this.hand = new Hand<Action, Input>(this, this);
  }

  /** Must be called last in `create`, once there is a work. */
  protected startPlay(): void {
    this.playTime.onPause(() => this.hush());
    this.onCleanup(() => this.hush());
    this.stage.animate((time, step) => this.frame(time, step));
    this.frame(0, 0);
  }

  /** The time of play, in ms. */
  get now(): number {
    return this.playTime.now;
  }

  get unavailable(): boolean {
    return this.playTime.paused || !fitsCanvas(this);
  }

  /** Whether the round is done, and its sticker comes after the show. */
  protected get pendingAward(): boolean {
    return this.state.done && !this.completed;
  }

  things(): readonly Input[] {
    return this.work.inputs;
  }

  ready(): boolean {
    return !this.unavailable && !this.showing && !this.hand.delivering;
  }

  /**
   * A child who presses beside all things may have taken another one for what the words name. So the right one stirs. Who
   * presses a part of the work whose turn has not come, such as a wheel, also hears what comes first.
   */
  override pressBeside(at: ScreenPoint): void {
    const next = this.helpMove?.()?.from;
    if (typeof next === 'string') this.hand.touch(next);
    const isAnswered = this.pats.expected() || this.hand.at(at) !== undefined;
    if (isAnswered || !this.ready() || !touchedAt(this.stage, at, [{ object: this.workpiece }])) return;
    this.answer(playNotYetTone);
    this.tellNext();
  }

  /** What the child works on, without the bench and the tools. */
  protected get workpiece(): Object3D {
    return this.work.root;
  }

  refused(_input?: Input): void {
    this.answer(playNotYetTone);
  }

  private frame(time: number, step: number): void {
    if (this.unavailable) return;
    this.everyFrame(time, step);
    const left = this.feedbackUntil - this.now;
    const shakes = left > 0 && !settings.reducedMotion;
    this.work.root.rotation.z = shakes ? SHAKE.angle * Math.sin(left / SHAKE.beat) : 0;
    if (this.pendingAward && this.ready()) this.win();
  }

  // The little show after a goal

  protected startShow(ms: number): void {
    this.show = { began: this.now, ms, lasts: true };
  }

  protected endShow(): void {
    this.show.lasts = false;
  }

  get showing(): boolean {
    return this.show.lasts;
  }

  /** How much of the show is over, from 0 to 1. */
  protected get shown(): number {
    const { began, ms } = this.show;
    return ms > 0 ? clamp01((this.now - began) / ms) : 0;
  }

  /** The jingle must not mix with the sound of the last move, which has only just begun with calm motion. */
  protected override celebrate(): void {
    this.hush();
    super.celebrate();
  }

  // What is heard and seen of a move

  /** Plays a sound that answers the child, and ends the one before it. */
  protected answer(play: () => StopSound | undefined): void {
    this.hush();
    this.stopNote = play();
  }

  private hush(): void {
    this.stopNote?.();
    this.stopNote = undefined;
  }

  /** Shakes the work after a mistake. After any other move it stands still. */
  protected shake(mistaken: boolean): void {
    this.feedbackUntil = mistaken ? this.now + SHAKE.ms : 0;
    if (mistaken) this.answer(() => playSound('growing-oops', playOopsTone, { vary: true }));
  }

  // For outside inspection

  /** What `getState` adds to the state of the round. "ready": there is a work; "listens": a press may begin. */
  protected sceneState() {
    const { completed, pendingAward, unavailable, showing, shown, hand, work } = this;
    return {
      ...this.facts(),
      inputs: hand.state().map((place, i) => ({ ...place, ...this.factsOf(work.inputs[i]) })),
      completed,
      pendingAward,
      ready: true,
      listens: this.ready(),
      unavailable,
      playing: showing,
      resultProgress: shown,
      held: hand.held?.name ?? null,
    };
  }

  /** What `getState` tells about an input besides its place. */
  protected abstract factsOf(input: Input): object;
}
