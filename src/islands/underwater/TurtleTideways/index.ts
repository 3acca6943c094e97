// The turtles' way home: the child clears the logs away, lays and turns channel pieces until the water runs through,
// and lets the turtles go.

import type { Object3D, Vector3 } from 'three';
import type { ScreenPoint } from '../../../activities/ActivityStage';
import type { CarryPose } from '../../../activities/kits/carry';
import { translations } from '../../../i18n';
import { type ControlWords, type HabitatControl, numberIn } from '../../habitat/OldHabitatScene';
import { UnderwaterScene } from '../UnderwaterScene';
import { LOGS, TideDiorama } from './diorama';
import { swimSeconds } from './routes';
import {
  CHANNEL_KINDS,
  type ChannelKind,
  type Chosen,
  clearLog,
  endSwim,
  flowingCount,
  logCell,
  logOn,
  newTideState,
  nextTide,
  placeChannelPiece,
  releaseTide,
  type TideState,
  takeBackPiece,
  tideHint,
  tidePlan,
  turnChannelPiece,
} from './rules';

/** Diameters in layout pixels. */
const DROP = { basket: 85, socket: 72 };

const wordAfter = (id: string) => id.slice(id.indexOf('-') + 1);

export class TurtleTideways extends UnderwaterScene {
  protected readonly controlWords: ControlWords = new Map([
    ['release', [translations('islands.underwater.TurtleTideways.91f9ff56bf59')]],
    ['undo', [translations('islands.underwater.TurtleTideways.a0aa1eb32ef3'), 'undo']],
    ['again', [translations('islands.underwater.TurtleTideways.2954babfb652'), 'again']],
  ]);
  private state = newTideState();
  private art!: TideDiorama;
  private chosen: Chosen = { kind: null, log: null };
  private carried?: Object3D;
  private flowing = 0;

  constructor() {
    super('g-underwater-tides');
  }

  protected build(): void {
    this.enter('tides');
    this.forget();
    this.art = new TideDiorama(this.stage);
    const { sockets, supplies, basket, logs, release, undo, again } = this.art;
    const building = () => this.state.phase === 'build' || this.state.phase === 'stopped';
    sockets.forEach((socket, cell) => {
      const planned = () => tidePlan(this.state.round).some(piece => piece.cell === cell);
      this.addControl(`socket-${cell}`, socket, () => building() && planned());
    });
    for (const kind of CHANNEL_KINDS) this.addControl(`supply-${kind}`, supplies[kind], building, 64);
    this.addControl('basket', basket, undefined, 66);
    for (const log of LOGS) {
      const there = () => this.state.debris.includes(log) && this.state.phase !== 'swim';
      this.addControl(`debris-${log}`, logs[log], there, 54);
    }
    this.addControl('release', release, building, 58);
    this.addControl('undo', undo, () => building() && this.state.pieces.length > 0);
    this.addControl('again', again, () => this.state.phase === 'arrived', 60);
    this.flowing = this.flow();
    this.draw();
    this.guide();
  }

  // A log hides its socket: whoever presses there means the log, and the help tells only the log apart.

  private logOver(id: string): number | undefined {
    return id.startsWith('socket') ? logOn(this.state, numberIn(id)) : undefined;
  }

  override hit(point: ScreenPoint): HabitatControl | undefined {
    const found = super.hit(point);
    const log = found && this.logOver(found.id);
    return log === undefined ? found : this.controls.find(({ id }) => id === `debris-${log}`);
  }

  override helpTargets() {
    const hidden = this.state.debris.map(log => this.nameOf(`socket-${logCell(this.state, log)}`));
    return super.helpTargets().filter(({ name }) => !hidden.includes(name));
  }

  // The finger

  protected down(id: string, point: ScreenPoint): void {
    const { supplies, logs } = this.art;
    if (id.startsWith('supply')) {
      this.chosen.kind = wordAfter(id) as ChannelKind;
      this.carried = supplies[this.chosen.kind];
    } else if (id.startsWith('debris')) {
      this.chosen.log = numberIn(id);
      this.carried = logs[this.chosen.log];
    } else return;
    this.carry(this.carried, point);
  }

  protected up(id: string, point: ScreenPoint, moved: boolean, pose?: CarryPose): void {
    this.carried = undefined;
    const tappedToChoose = pose !== undefined && !moved;
    if (!tappedToChoose) this.use(id, point, pose);
    this.draw();
    this.guide();
  }

  private use(id: string, point: ScreenPoint, pose?: CarryPose): void {
    const { kind, log } = this.chosen;
    const isLog = id.startsWith('debris');
    if (isLog || id === 'basket') this.chosen.log = null;
    else this.chosen.kind = null;
    if (isLog) this.dropLog(log!, point, pose!);
    else if (id === 'basket') this.clear(log);
    else if (id.startsWith('supply')) this.dropPiece(kind!, point);
    else if (id.startsWith('socket')) this.useSocket(numberIn(id), kind);
    else if (id === 'release') this.state = releaseTide(this.state);
    else if (id === 'undo') this.state = takeBackPiece(this.state);
    else if (id === 'again') this.startNext();
  }

  // Steps of the game

  private dropLog(log: number, point: ScreenPoint, { position }: CarryPose): void {
    if (!this.near('basket', point, DROP.basket)) return;
    this.clear(log, position);
    this.sounds.sample('underwater-bubbles', () => this.sounds.sound(430, 0.14, 'sine'), { vary: true });
  }

  private clear(log: number | null, from?: Vector3): void {
    if (log === null) return;
    this.state = clearLog(this.state, log);
    this.art.toss(log, this.age, from);
  }

  private dropPiece(kind: ChannelKind, point: ScreenPoint): void {
    const sockets = tidePlan(this.state.round).map(({ cell }) => `socket-${cell}`);
    const socket = this.nearest(sockets, point, DROP.socket);
    if (socket) this.state = placeChannelPiece(this.state, numberIn(socket), kind);
  }

  private useSocket(cell: number, kind: ChannelKind | null): void {
    const { state } = this;
    this.state = kind ? placeChannelPiece(state, cell, kind) : turnChannelPiece(state, cell);
    this.sounds.sound(320, 0.1, 'triangle');
  }

  private startNext(): void {
    this.state = nextTide(this.state);
    if (this.state.completedPuzzles === 0) this.completed = false;
  }

  protected tick(dt: number): void {
    if (this.state.phase === 'swim') this.swim(dt);
    this.draw();
  }

  protected override get won(): boolean {
    return this.state.phase === 'swim' && this.state.stopAt < 0;
  }

  private swim(dt: number): void {
    this.state = { ...this.state, elapsed: this.state.elapsed + dt };
    if (this.state.elapsed < swimSeconds(this.state)) return;
    this.state = endSwim(this.state);
    if (this.state.phase === 'stopped') this.sounds.sound(240, 0.2, 'sine');
    else {
      this.sounds.sound(720, 0.3, 'sine');
      this.win();
    }
    this.guide();
  }

  protected override cancelled(): void {
    this.forget();
    this.guide();
  }

  private forget(): void {
    this.carried = undefined;
    this.chosen = { kind: null, log: null };
  }

  private guide(): void {
    this.showStep(tideHint(this.state, this.chosen));
  }

  /** Water runs only where nothing lies in it. */
  private flow(): number {
    return this.state.debris.length > 0 ? 0 : flowingCount(this.state);
  }

  private draw(): void {
    const flowing = this.flow();
    if (flowing > this.flowing && this.state.phase === 'build') {
      this.sounds.sound(500 + 90 * flowing, 0.12, 'sine');
      this.art.turtles.cheer(this.age);
    }
    this.flowing = flowing;
    this.art.draw(this.state, this.chosen, flowing, this.age, this.carried);
  }

  protected gameplaySample() {
    const { round, debris, pieces, completedPuzzles, mistakes, phase } = this.state;
    const steps = [LOGS.length - debris.length, pieces.length, completedPuzzles];
    return { round, steps, mistakes, complete: phase === 'arrived' };
  }

  override getState() {
    const { state, chosen } = this;
    const game: TideState = structuredClone(state);
    return { ...game, plan: tidePlan(state.round), selected: chosen.kind, ...this.runtimeState() };
  }
}
