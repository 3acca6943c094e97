// The base of the sky games and the dragon games, which are played in rounds. The rules say what a move does, and the game
// lays out all its things anew after each one. This scene has what they share: moves, undo, the next round, the child's
// hand, sounds, help, and one reward for each round, a moment after everything has arrived.

import type { Object3D } from 'three';
import { type CaptionIcon, showActionCaption } from '../../activities/actionCaption';
import { BaseActivity } from '../../activities/BaseActivity';
import { type Answer, answerOf, leadsOn } from '../../activities/hand/answer';
import { Hand, type HandGame, type Thing } from '../../activities/hand/Hand';
import { AwardQueue } from '../../activities/kits/AwardQueue';
import { DRUMMED, PlaybackTracker } from '../../activities/kits/PlaybackTracker';
import type { ActivityId } from '../../core/activityIds';
import { counters } from '../../core/counters';
import type { HelpMove } from '../../core/gameHelp';
import { playNotYetTone, playTapSound, playTone, quietForTune, type SoundName } from '../../core/sound';
import type { TextMap } from '../../i18n';
import type { Prop, Props } from './Props';
import type { Move, RoundRules, RoundState } from './rules';

const SPARKLE = { colour: 0xffd377, dots: 6 };

/** The two round buttons are things of these names. */
export const isRoundButton = (name: string): boolean => name === 'undo' || name === 'replay';

/** `Own` is what a family of games adds to its props. */
export abstract class RoundScene<
  Own extends object = object,
  State extends RoundState = RoundState,
  Role extends string = string,
> extends BaseActivity {
  protected roundState: State;
  /** Rounds rewarded since the game was opened. */
  earned = 0;
  /** It knows each thing by the name of its prop. */
  hand!: Hand<string>;
  protected readonly playback = new PlaybackTracker();
  /** The names of the things in the next right move: the one to act on, and perhaps its goal. */
  protected next: readonly string[] = [];
  /** The names of the things that do their work in passing, and not only where the finger lifts. */
  protected readonly worksInPassing: readonly string[] = [];
  private readonly awards = new AwardQueue();
  /** Whether nobody speaks any more. The reward waits for that, since it begins with a jingle. */
  private quiet = () => true;
  private status!: HTMLElement;

  constructor(
    id: ActivityId,
    protected readonly rules: RoundRules<State, Role>,
  ) {
    super(id);
    this.roundState = rules.begin();
  }

  protected abstract readonly props: Props<Own>;
  /** Lays out the things of `roundState`. */
  protected abstract redraw(isNewRound: boolean): void;
  /** The names of the things that a move is made with: the one to act on, and perhaps its goal. */
  protected abstract thingsOf(move: Move<Role>): readonly string[];
  /** The rules' move for tapping a thing, or for bringing another one to it. */
  protected abstract moveOf(to: string, brought?: string): Move<Role> | undefined;

  // How a move is answered. `tapped` tells that nothing was carried.

  /** The new state is already shown. */
  protected abstract right(move: Move<Role>, tapped: boolean): void;
  protected abstract wrong(move: Move<Role>): void;
  /** The rules have refused the move. */
  protected abstract early(move: Move<Role>): void;

  /** Called every frame: points out the next thing to use. */
  protected abstract point(): void;
  /** Called when a round's reward is due. `earned` counts it already, and the sticker takes `goal` of them. */
  protected abstract reward(goal: number): void;

  /** Call it in `create`, right after the stage is set up. */
  protected prepareScene(game: HandGame<string>, slop?: number): void {
    this.status = this.makeStatus();
    this.hand = new Hand(this, game, slop);
  }

  /** Call it last in `create`. */
  protected startPlay(): void {
    this.playTime.onPause(() => this.interrupt());
    this.awards.rebuild(this.now);
    this.onCleanup(() => this.interrupt());
    this.stage.animate(() => this.passFrame());
  }

  // Time and pauses

  /** The time of play, in ms. */
  get now(): number {
    return this.playTime.now;
  }

  get unavailable(): boolean {
    return this.playTime.paused;
  }

  /** Whether a press may begin now. */
  get ready(): boolean {
    return !this.unavailable && this.pendingAwards === 0;
  }

  /** Lets go of what the child holds, and stops all sounds. */
  protected interrupt(): void {
    this.hand.cancel();
    this.playback.stop();
  }

  /** Whether something is on its way to its place. */
  protected get moving(): boolean {
    return this.props.moving || this.hand.flying;
  }

  /** Called every frame in which the child can play. */
  protected everyFrame(): void {
    this.props.travel();
  }

  private passFrame(): void {
    if (!this.unavailable) {
      this.workInPassing();
      this.everyFrame();
    }
    for (const goal of this.awards.settle(this.now, !this.unavailable, this.moving || !this.quiet())) {
      this.earned++;
      this.reward(goal);
    }
    this.props.enliven();
    this.point();
  }

  // The child's moves

  /** What the rules would answer to a move. */
  protected judge(move: Move<Role>): Answer {
    return answerOf(this.roundState, this.rules.step(this.roundState, move));
  }

  /** Whether one tap more on a thing leads on. It brings there what a tap has chosen before, if that belongs there. */
  protected leadsOn(to: string, again: boolean): boolean {
    const { selected } = this;
    const brings = selected ? this.moveOf(to, selected) : undefined;
    const move = brings && this.judge(brings) === 'right' ? brings : this.moveOf(to);
    return move !== undefined && leadsOn(this.rules, this.roundState, move, again);
  }

  protected apply(move: Move<Role>, tapped: boolean): void {
    const before = this.roundState;
    const after = this.rules.step(before, move);
    const answer = answerOf(before, after);
    if (answer === 'right') {
      this.become(after);
      this.right(move, tapped);
    } else if (answer === 'wrong') {
      this.roundState = after;
      this.wrong(move);
      // Where the wrong thing was brought, the words for the next move would only name the same place again.
      if (move.bring) this.answerInWords(this.correction);
      else this.tellNext();
    } else if (move.bring && this.rules.finished(before)) this.refused();
    else this.early(move);
  }

  /** A brush cleans all that it is rubbed over, and a vine grows through its hoops, wherever the finger lifts then. */
  private workInPassing(): void {
    const { hand } = this;
    const thing = hand.carrying ? hand.held?.means : undefined;
    if (!thing || !this.worksInPassing.includes(thing)) return;
    const place = hand.touched;
    if (place?.takes?.(thing) !== 'right') return;
    this.bringInPassing(thing, place.means);
    hand.worked();
  }

  /** A thing that works in passing is over a right place. */
  protected bringInPassing(thing: string, place: string): void {
    const move = this.moveOf(place, thing);
    if (move) this.apply(move, false);
  }

  /** What a child hears who has brought a wrong thing. */
  protected get correction(): string {
    return this.status.textContent;
  }

  /** Shows a new state, and rewards the round that it finishes. */
  private become(state: State): void {
    const isNewRound = state.round !== this.roundState.round;
    this.roundState = state;
    this.redraw(isNewRound);
    if (this.rules.finished(state)) this.rewardRound();
  }

  /**
   * Call it when something that moves by itself has arrived. Every redraw sends the thing again, so it may be called
   * twice.
   */
  protected arrive(): void {
    const { rules, roundState } = this;
    const arrived = rules.arrive?.(roundState) ?? roundState;
    if (arrived !== roundState) this.become(arrived);
  }

  protected undo(): void {
    this.interrupt();
    const before = this.rules.undo(this.roundState);
    if (before === this.roundState) this.boing();
    else this.become(before);
  }

  protected replay(): void {
    this.interrupt();
    counters.replay();
    this.become(this.rules.begin(this.roundState));
  }

  /** Answers a press or a drop that has no effect: the next thing to use stirs, and the child hears about it. */
  protected refused(thing?: Thing<string>): void {
    this.boing();
    // Whoever slides off a button has changed their mind.
    if (thing?.button) return;
    const [next] = this.nextNow;
    if (next) this.hand.touch(this.nameOf(next));
    this.tellNext();
  }

  /** The sound of a press that can do nothing now. */
  boing(): void {
    if (!this.unavailable) playNotYetTone();
  }

  // Rewards

  /** Whether the child has done all, and the round only waits for something to arrive by itself. */
  protected get arriving(): boolean {
    const { rules, roundState } = this;
    return !rules.finished(roundState) && !rules.next(roundState);
  }

  protected override get won(): boolean {
    return this.earned + this.pendingAwards + Number(this.arriving) >= this.rules.goal;
  }

  /** Asks for the reward of the finished round. It comes once, when everything has arrived and nobody speaks. */
  protected rewardRound(): void {
    this.awards.request(this.roundState.round, this.rules.goal, this.now);
    this.quiet = quietForTune();
  }

  /** Whether this round has its reward, or will have it in a moment. */
  protected get rewarded(): boolean {
    return this.awards.requested(this.roundState.round);
  }

  protected get pendingAwards(): number {
    return this.awards.pending;
  }

  // Things and words

  /** The name by which the help knows a thing. */
  nameOf(thing: string): string {
    return `${this.id}-${thing}`;
  }

  node(name: string): (Prop & Own) | undefined {
    return this.props.get(name);
  }

  /** The name of the thing that a tap has chosen, until it is brought somewhere. Empty if there is none. */
  get selected(): string {
    return this.hand.chosen?.means ?? '';
  }

  /** Sets the text of the status line. */
  protected say(text?: TextMap): void {
    this.status.textContent = text ? this.words(text) : '';
  }

  /** Counts a press that begins, and lets it be heard and seen. */
  protected answerPress(action: string, words?: TextMap, icon?: CaptionIcon): void {
    counters.action(action);
    playTapSound();
    if (words) showActionCaption(words, icon);
  }

  protected note(frequency: number, seconds: number, effect?: SoundName, gain = 1): void {
    if (this.unavailable) return;
    if (effect) this.playback.sample(effect, () => playTone(frequency, seconds), { ...DRUMMED, gain });
    else this.playback.sound(frequency, seconds);
  }

  protected glitter(thing: Object3D): void {
    this.popAt(thing, SPARKLE.colour, SPARKLE.dots);
  }

  // Help

  /** The things of the next right move. When only a new round is left, the button for it. */
  protected findNext(): readonly string[] {
    const move = this.rules.next(this.roundState);
    return move ? this.thingsOf(move) : ['replay'];
  }

  protected override get wholeGoal(): string {
    return this.goalInWords;
  }

  /** "Undo" alone, or nothing, would tell a small child little of what is wrong. While a boat sails, nothing is next. */
  protected override tellNext(): void {
    if (this.next.length === 0) return;
    const move = this.helpMove();
    const words = move && this.nextNow[0] !== 'undo' ? this.helpSays(move) : undefined;
    this.answerInWords(words ?? this.goalInWords);
  }

  /** What is left of the next move: only its goal, if the thing to bring there is already chosen. */
  protected get nextNow(): readonly string[] {
    const [first, second] = this.next;
    return second && this.selected === first ? [second] : this.next;
  }

  override helpMove(): HelpMove | null {
    const [from, to] = this.nextNow;
    if (!from || !this.ready) return null;
    return { from: this.nameOf(from), ...(to && { to: this.nameOf(to) }) };
  }

  /** What every scene tells to outside inspection, besides the state of its round. */
  protected sceneState() {
    const { id, earned, completed, selected } = this;
    return {
      ...this.facts(),
      ready: true,
      id,
      busy: this.moving || this.pendingAwards > 0,
      suspended: this.unavailable,
      earned,
      completed,
      selected,
    };
  }
}
