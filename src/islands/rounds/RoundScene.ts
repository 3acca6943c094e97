// What the games of the sky and of the dragons stand on. A game lays out its things anew after every move. This scene
// has the child's hand on them, the sounds that end when play stops, and the reward: it comes once for each round, a
// moment after everything has arrived.

import type { Object3D } from 'three';
import { BaseActivity } from '../../activities/BaseActivity';
import { Hand, type HandGame } from '../../activities/hand/Hand';
import { AwardQueue } from '../../activities/kits/awards';
import { PlaybackTracker } from '../../activities/kits/playback';
import type { TextMap } from '../../i18n';

const SPARKLE = { colour: 0xffd377, dots: 6 };

export abstract class RoundScene extends BaseActivity {
  /** Rounds rewarded since the game was opened. */
  earned = 0;
  /** Things are to it what the game calls them. */
  hand!: Hand<string>;
  protected readonly playback = new PlaybackTracker();
  private readonly awards = new AwardQueue<void>();
  private status!: HTMLElement;

  /** Counts up from one round to the next. */
  abstract readonly round: number;
  /** A press may begin now. */
  abstract readonly ready: boolean;
  /** Something is on its way to its place. */
  protected abstract readonly moving: boolean;
  /** Every frame in which the child can play. */
  protected abstract advance(): void;
  /** Every frame: things answer touches, and the next one is pointed out. */
  protected abstract enliven(): void;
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

  /** Whatever the child holds or hears ends here. */
  protected interrupt(): void {
    this.playback.stop();
  }

  private tick(): void {
    if (!this.unavailable) this.advance();
    for (const _ of this.awards.settle(this.now, !this.unavailable, this.moving)) {
      this.earned++;
      this.reward();
    }
    this.enliven();
  }

  // Rewards

  /** The round is done. Its reward comes when everything has arrived, and once only. */
  protected rewardRound(): void {
    this.awards.request(this.round, undefined, this.now);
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

  /** What a tap chose, until it is brought somewhere; empty for none. */
  get selected(): string {
    return this.hand.chosen?.means ?? '';
  }

  /** What the status line says, and the idle cue reads aloud. */
  protected say(text?: TextMap): void {
    this.status.textContent = text ? this.words(text) : '';
  }

  protected glitter(thing: Object3D): void {
    this.popAt(thing, SPARKLE.colour, SPARKLE.dots);
  }

  /** For outside inspection, beside the state of the round. */
  protected sceneState() {
    const { id, earned, completed, selected, stage } = this;
    return {
      ready: true,
      id,
      busy: this.moving || this.pendingAwards > 0,
      suspended: this.unavailable,
      earned,
      completed,
      selected,
      memory: { ...stage.renderer.info.memory },
    };
  }
}
