// The base of the sky games and the dragon games, which are played in rounds. The rules say what a move does, and the game
// lays out all its things anew after each one. This scene has what they share: moves, undo, the next round, the child's
// hand, sounds, help, and one reward for each round, a moment after everything has arrived.

import type { Object3D } from 'three';
import { type CaptionIcon, showActionCaption } from '../../activities/actionCaption';
import { BaseActivity } from '../../activities/BaseActivity';
import { type Answer, answerOf } from '../../activities/hand/answer';
import { Hand, type HandGame } from '../../activities/hand/Hand';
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
  /** Things are to it what the game calls them. */
  hand!: Hand<string>;
  protected readonly playback = new PlaybackTracker();
  /** The next move: the thing to act on, and perhaps where it goes. */
  protected next: readonly string[] = [];
  private readonly awards = new AwardQueue<void>();
  /** Whether the last sentence has ended: the reward begins with a jingle. */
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

  // How a move is answered. `tapped` tells that nothing was carried.

  /** Its state is shown already. */
  protected abstract right(move: Move<Role>, tapped: boolean): void;
  protected abstract wrong(move: Move<Role>): void;
  /** The rules have refused it. */
  protected abstract early(move: Move<Role>): void;

  /** Every frame: the next thing is pointed out. */
  protected abstract point(): void;
  /** The round's reward is due; `earned` has been raised. */
  protected abstract reward(): void;

  /** Comes first, once there is a stage. */
  protected prepareScene(game: HandGame<string>, slop?: number): void {
    this.status = this.makeStatus();
    this.hand = new Hand(this, game, slop);
  }

  /** Comes last. */
  protected startPlay(): void {
    this.playTime.onPause(() => this.interrupt());
    this.awards.rebuild(this.now);
    this.onCleanup(() => this.interrupt());
    this.stage.animate(() => this.passFrame());
  }

  // Time and pauses

  /** In ms of play. */
  get now(): number {
    return this.playTime.now;
  }

  get unavailable(): boolean {
    return this.playTime.paused;
  }

  /** A press may begin now. */
  get ready(): boolean {
    return !this.unavailable && this.pendingAwards === 0;
  }

  /** Whatever the child holds or hears ends here. */
  protected interrupt(): void {
    this.hand.cancel();
    this.playback.stop();
  }

  /** Something is on its way to its place. */
  protected get moving(): boolean {
    return this.props.moving || this.hand.flying;
  }

  /** Every frame in which the child can play. */
  protected everyFrame(): void {
    this.props.travel();
  }

  private passFrame(): void {
    if (!this.unavailable) this.everyFrame();
    for (const _ of this.awards.settle(this.now, !this.unavailable, this.moving || !this.quiet())) {
      this.earned++;
      this.reward();
    }
    this.props.enliven();
    this.point();
  }

  // The child's moves

  /** What would come of a move. */
  protected judge(move: Move<Role>): Answer {
    return answerOf(this.roundState, this.rules.step(this.roundState, move));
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
    } else this.early(move);
  }

  /** Shows a new state, and rewards the round that it finishes. */
  private become(state: State): void {
    const isNewRound = state.round !== this.roundState.round;
    this.roundState = state;
    this.redraw(isNewRound);
    if (this.rules.finished(state)) this.rewardRound();
  }

  /** Call it when something that moves by itself has arrived. Each drawing sends it there again. */
  protected arrive(): void {
    const { rules, roundState } = this;
    const arrived = rules.arrive?.(roundState) ?? roundState;
    if (arrived !== roundState) this.become(arrived);
  }

  protected get canUndo(): boolean {
    return this.rules.undo(this.roundState) !== this.roundState;
  }

  protected undo(): void {
    this.interrupt();
    if (!this.canUndo) this.boing();
    this.become(this.rules.undo(this.roundState));
  }

  protected replay(): void {
    this.interrupt();
    counters.replay();
    this.become(this.rules.begin(this.roundState));
  }

  /** The sound of a press that can do nothing now. */
  boing(): void {
    if (!this.unavailable) playNotYetTone();
  }

  // Rewards

  /** The child has done all, and the round is finished as soon as something has arrived by itself. */
  protected get arriving(): boolean {
    const { rules, roundState } = this;
    return !rules.finished(roundState) && !rules.next(roundState);
  }

  protected override get won(): boolean {
    return this.earned + this.pendingAwards + Number(this.arriving) >= this.rules.goal;
  }

  /** The round is done. Its reward comes when everything has arrived and nobody speaks, and once only. */
  protected rewardRound(): void {
    this.awards.request(this.roundState.round, undefined, this.now);
    this.quiet = quietForTune();
  }

  /** This round has its reward, or will have it in a moment. */
  protected get rewarded(): boolean {
    return this.awards.requested(this.roundState.round);
  }

  protected get pendingAwards(): number {
    return this.awards.pending;
  }

  // Things and words

  /** What the help calls a thing. */
  nameOf(thing: string): string {
    return `${this.id}-${thing}`;
  }

  node(name: string): (Prop & Own) | undefined {
    return this.props.get(name);
  }

  /** What a tap chose, until it is brought somewhere; empty for none. */
  get selected(): string {
    return this.hand.chosen?.means ?? '';
  }

  /** What the status line says. */
  protected say(text?: TextMap): void {
    this.status.textContent = text ? this.words(text) : '';
  }

  /** A press begins, and is counted. */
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
  protected nextMove(): readonly string[] {
    const move = this.rules.next(this.roundState);
    return move ? this.thingsOf(move) : ['replay'];
  }

  /** What is left of the next move: when its first thing is chosen already, only the second. */
  protected get nextNow(): readonly string[] {
    const [first, second] = this.next;
    return second && this.selected === first ? [second] : this.next;
  }

  override helpMove(): HelpMove | null {
    const [from, to] = this.nextNow;
    if (!from || !this.ready) return null;
    return { from: this.nameOf(from), ...(to && { to: this.nameOf(to) }) };
  }

  /** For outside inspection, beside the state of the round. */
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
