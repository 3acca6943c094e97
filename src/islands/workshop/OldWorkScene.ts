// What the games of the makers and of the orchard stand on. Each keeps its round and shows it as a work that is built
// anew after every move. This scene has the controls on it, the pauses, the sound that answers a move, the little show
// after a goal, and the sticker after the last one.

import type { Object3D } from 'three';
import { BaseActivity } from '../../activities/BaseActivity';
import { Bounces } from '../../activities/kits/bounce';
import { ControlZones } from '../../activities/kits/controlZones';
import { fitsCanvas } from '../../activities/kits/focus';
import { HelpJiggle, type WobbleTarget } from '../../activities/kits/helpJiggle';
import { AvailabilityTracker, watchInterruptions } from '../../activities/kits/interruptions';
import { ResultTimer } from '../../activities/kits/resultTimer';
import { settings } from '../../core/settings';
import { playOopsTone, playSound, type StopSound } from '../../core/sound';

const ZONE = { least: [60, 60], most: [110, 110] } as const;
/** The work shakes after a mistake, as a head does; times are in ms. */
const SHAKE = { ms: 500, angle: 0.012, beat: 40 };

/** The child's finger, as far as this scene knows it. */
interface WorkHand {
  /** A thing is on its way to its place: nobody may press meanwhile. */
  readonly placing: boolean;
  /** Ends whatever goes on. */
  cancel(): void;
}

export abstract class WorkScene extends BaseActivity {
  controls!: ControlZones;
  protected bounces!: Bounces;
  protected readonly helpJiggle = new HelpJiggle();
  /** Times the show. */
  protected readonly playback = new ResultTimer();
  private readonly availability = new AvailabilityTracker();
  private shakeUntil = 0;
  private stopSound?: StopSound;

  abstract readonly state: { readonly done: boolean };
  abstract readonly work: { root: Object3D };
  protected abstract readonly hand: WorkHand;
  /** What the help can point at. */
  protected abstract readonly helped: readonly WobbleTarget[];
  /** Every frame in which the child can play. `now` is in ms of the page's clock, the others in seconds. */
  protected abstract advance(now: number, time: number, step: number): void;

  /** Makes what the work and the hand need. */
  protected prepareControls(): void {
    this.bounces = new Bounces();
    this.controls = new ControlZones(this);
  }

  /** Comes last in `create`. */
  protected startPlay(): void {
    watchInterruptions(this, available => available || this.interrupt(), this.availability);
    this.onCleanup(() => this.interrupt());
    this.stage.animate((time, step) => this.tick(time, step));
    this.tick(0, 0);
  }

  protected get unavailable(): boolean {
    return this.availability.unavailable || !fitsCanvas(this);
  }

  /** The round is won, and its sticker comes after the show. */
  protected get pendingAward(): boolean {
    return this.state.done && !this.completed;
  }

  /** Whether a press may begin now. */
  get ready(): boolean {
    return !this.unavailable && !this.hand.placing && !this.playback.active;
  }

  /** At once, since a hidden page gets no frame in which it could be done. */
  private interrupt(): void {
    this.playback.pause(performance.now());
    this.hand.cancel();
    this.stopSound?.();
    this.stopSound = undefined;
  }

  private tick(time: number, step: number): void {
    const { playback, controls, bounces, helpJiggle } = this;
    const now = performance.now();
    const calm = settings.reducedMotion;
    if (this.unavailable) playback.pause(now);
    else {
      playback.resume(now);
      this.advance(now, time, step);
      const left = this.shakeUntil - now;
      this.work.root.rotation.z = left > 0 && !calm ? SHAKE.angle * Math.sin(left / SHAKE.beat) : 0;
      if (this.pendingAward && !playback.active && !this.hand.placing) this.win();
    }
    controls.follow();
    bounces.update(time, calm);
    helpJiggle.update(() => this.helped, time, calm);
  }

  /** The radius is in world units. */
  protected addControl(name: string, thing: Object3D, radius: number): void {
    const reach = { width: 2 * radius, height: 2 * radius, ...ZONE };
    this.controls.add(name, thing, reach, { within: 'middle', there: () => this.ready });
  }

  /** One sound at a time answers the child. */
  protected answer(play: () => StopSound | undefined): void {
    this.stopSound?.();
    this.stopSound = play();
  }

  /** Seen and heard after a mistake; after any other move the work stands still. */
  protected shake(mistaken: boolean): void {
    this.shakeUntil = mistaken ? performance.now() + SHAKE.ms : 0;
    if (mistaken) this.answer(() => playSound('growing-oops', playOopsTone, { vary: true }));
  }

  override helpWobble(names: readonly string[], next: readonly string[] = []): void {
    this.helpJiggle.want(names, next);
  }

  /** For outside inspection, beside the state of the round. */
  protected sceneState() {
    const { completed, pendingAward, ready, unavailable, playback, stage } = this;
    const memory = { ...stage.renderer.info.memory };
    return { completed, pendingAward, ready, unavailable, playing: playback.active, memory };
  }
}
