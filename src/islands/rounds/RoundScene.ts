// What the games of the sky and of the dragons stand on. A game lays out its things anew after every move. This scene
// has their press zones, the time that stands still while nobody can play, the sounds that end with it, and the reward:
// it comes once for each round, a moment after everything has arrived.

import type { Object3D } from 'three';
import type { ScreenPoint } from '../../activities/ActivityStage';
import { BaseActivity } from '../../activities/BaseActivity';
import { AwardQueue } from '../../activities/kits/awards';
import { ControlZones } from '../../activities/kits/controlZones';
import { HelpJiggle } from '../../activities/kits/helpJiggle';
import { AvailabilityTracker, watchInterruptions } from '../../activities/kits/interruptions';
import { PlaybackTracker } from '../../activities/kits/playback';
import { ActionClock } from '../../activities/kits/playClock';
import { settings } from '../../core/settings';
import type { TextMap } from '../../i18n';

const SPARKLE = { colour: 0xffd377, dots: 6 };

export interface RoundThing {
  /** Posed by the game. */
  object: Object3D;
  /** Hangs in the object with the model, and comes home by itself after it was let go. */
  body: Object3D;
}

export abstract class RoundScene extends BaseActivity {
  /** Rounds rewarded since the game was opened. */
  earned = 0;
  /** What a tap chose, by its name, until it is brought somewhere; empty for none. */
  selected = '';
  zones!: ControlZones;
  protected readonly playback = new PlaybackTracker();
  protected readonly helpJiggle = new HelpJiggle();
  private readonly clock = new ActionClock();
  private readonly awards = new AwardQueue<void>();
  private readonly availability = new AvailabilityTracker();
  private status!: HTMLElement;

  /** Counts up from one round to the next. */
  abstract readonly round: number;
  /** A press may begin now. */
  abstract readonly ready: boolean;
  /** Something is on its way to its place. */
  protected abstract readonly moving: boolean;
  /** What the help shakes, by the names of the things. */
  protected get helped(): readonly (readonly [name: string, object: Object3D])[] {
    return [];
  }
  abstract node(name: string): RoundThing | undefined;
  /** Every frame in which the child can play. */
  protected abstract advance(): void;
  /** Every frame: things answer touches, and the next one is pointed out. */
  protected abstract enliven(): void;
  /** The round's reward is due; `earned` has been raised. */
  protected abstract reward(): void;

  /** Comes first, once there is a stage. */
  protected prepareScene(): void {
    this.zones = new ControlZones(this);
    this.selected = '';
    this.status = this.makeStatus();
  }

  /** Comes last, when there is a hand to play with. */
  protected startPlay(): void {
    watchInterruptions(this, available => this.pauseOrResume(available), this.availability);
    this.awards.rebuild(this.now);
    this.onCleanup(() => this.pauseOrResume(false));
    this.stage.animate(() => this.tick());
  }

  // Time and pauses

  /** Action time in ms: it stands still while nobody can play. */
  get now(): number {
    return this.clock.now(performance.now());
  }

  get unavailable(): boolean {
    return this.availability.unavailable;
  }

  private pauseOrResume(available: boolean): void {
    if (available) return this.clock.resume(performance.now());
    this.clock.pause(performance.now());
    this.interrupt();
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
    this.zones.follow();
    const helped = () => this.helped.map(([name, object]) => ({ name: this.nameOf(name), object }));
    this.helpJiggle.update(helped, this.stage.elapsed, settings.reducedMotion);
  }

  // Rewards

  /** The round is done. Its reward comes when everything has arrived, and once only. */
  protected rewardRound(): void {
    this.awards.request(this.round, undefined, this.now);
  }

  /** This round has its reward, or will have it in a moment. */
  protected get finished(): boolean {
    return this.awards.requested(this.round);
  }

  protected get pendingAwards(): number {
    return this.awards.pending;
  }

  // Things and words

  /** The name of a thing's press zone. */
  nameOf(thing: string): string {
    return `${this.id}-${thing}`;
  }

  /** The thing that a press there means. */
  thingAt(point: ScreenPoint, except = ''): string | undefined {
    const other = this.nameOf(except);
    return this.zones.at(point, ({ name }) => name !== other)?.name.slice(this.id.length + 1);
  }

  /** What the status line says, and the idle cue reads aloud. */
  protected say(text?: TextMap): void {
    this.status.textContent = text ? this.words(text) : '';
  }

  protected glitter(thing: Object3D): void {
    this.popAt(thing, SPARKLE.colour, SPARKLE.dots);
  }

  override helpWobble(names: readonly string[], next: readonly string[] = []): void {
    this.helpJiggle.want(names, next);
  }

  /** For outside inspection, beside the state of the round. */
  protected sceneState() {
    const { id, earned, completed, selected, stage } = this;
    return {
      ready: true,
      id,
      busy: this.moving || this.pendingAwards > 0,
      suspended: this.unavailable,
      lostContexts: this.availability.lostContexts,
      earned,
      completed,
      selected,
      memory: { ...stage.renderer.info.memory },
    };
  }
}
