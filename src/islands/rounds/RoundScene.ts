// What the games of the sky and of the dragons stand on. A game lays out its things anew after every move. This scene
// has the child's hand on them, the sounds that end when play stops, the next move, and the reward: it comes once for
// each round, a moment after everything has arrived.

import type { Object3D } from 'three';
import { type CaptionIcon, showActionCaption } from '../../activities/actionCaption';
import { BaseActivity } from '../../activities/BaseActivity';
import { Hand, type HandGame } from '../../activities/hand/Hand';
import { AwardQueue } from '../../activities/kits/AwardQueue';
import { DRUMMED, PlaybackTracker } from '../../activities/kits/PlaybackTracker';
import { counters } from '../../core/counters';
import type { HelpMove } from '../../core/gameHelp';
import { playTapSound, playTone, quietForTune, type SoundName } from '../../core/sound';
import type { TextMap } from '../../i18n';
import type { Prop, Props } from './Props';

const SPARKLE = { colour: 0xffd377, dots: 6 };

/** `Own` is what a family of games knows of its things besides. */
export abstract class RoundScene<Own extends object = object> extends BaseActivity {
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

  /** The number of the present one. */
  protected abstract get round(): number;
  protected abstract readonly props: Props<Own>;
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
    this.stage.animate(() => this.tick());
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
  protected advance(): void {
    this.props.travel();
  }

  private tick(): void {
    if (!this.unavailable) this.advance();
    for (const _ of this.awards.settle(this.now, !this.unavailable, this.moving || !this.quiet())) {
      this.earned++;
      this.reward();
    }
    this.props.enliven();
    this.point();
  }

  // Rewards

  /** The round is done. Its reward comes when everything has arrived and nobody speaks, and once only. */
  protected rewardRound(): void {
    this.awards.request(this.round, undefined, this.now);
    this.quiet = quietForTune();
  }

  /** This round has its reward, or will have it in a moment. */
  protected get rewarded(): boolean {
    return this.awards.requested(this.round);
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
