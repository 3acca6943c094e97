// The turtles' way home: the child clears the logs away, lays and turns channel pieces until the water runs through,
// and lets the turtles go.

import type { Answer } from '../../../activities/hand/answer';
import { type ObjectPose, seenPose } from '../../../activities/kits/carry';
import { translations } from '../../../i18n';
import { UnderwaterScene } from '../UnderwaterScene';
import { TideDiorama } from './diorama';
import { place } from './place';
import { CHANNEL_KINDS, tidePlan } from './plan';
import { flowingCount, isPlanned, LOGS, type TideState, type TideThing, tideRules } from './rules';

const LET_THEM_GO = translations('islands.underwater.TurtleTideways.91f9ff56bf59');
const TAKE_BACK = translations('islands.underwater.TurtleTideways.a0aa1eb32ef3');
const NEW_CHANNEL = translations('islands.underwater.TurtleTideways.2954babfb652');

const FLIGHT = { ms: 420, hop: 0.8 };

export class TurtleTideways extends UnderwaterScene<TideState, TideThing> {
  protected override readonly jingleDelay = 300;
  /** What was chosen when the last press began: a log or a new piece. */
  private chosen?: TideThing;

  private art!: TideDiorama;
  private flowing = 0;

  constructor() {
    super('g-underwater-tides', tideRules, place);
  }

  protected build(): void {
    this.art = new TideDiorama(this.stage);
    const { sockets, supplies, basket, logs, release, turtles, undo, again } = this.art;
    const building = () => this.state.phase === 'build' || this.state.phase === 'stopped';
    for (const [cell, object] of sockets.entries()) {
      const enabled = () => building() && tidePlan(this.state.round).some(piece => piece.cell === cell);
      this.addControl({ object, means: ['socket', cell], enabled });
    }
    for (const kind of CHANNEL_KINDS)
      this.addControl({ object: supplies[kind], means: ['supply', kind], loose: building });
    this.addControl({ object: basket, means: ['basket'], enabled: () => true });
    for (const log of LOGS) {
      const free = () => this.state.phase !== 'swim' || this.chosen?.[1] === log;
      const loose = () => this.state.debris.includes(log) && free();
      this.addControl({ object: logs[log], means: ['debris', log], loose });
    }
    this.addControl({ object: release, means: ['release'], also: turtles.group, words: [LET_THEM_GO] });
    this.addControl({
      object: undo,
      means: ['undo'],
      button: true,
      toy: true,
      also: sockets,
      words: [TAKE_BACK, 'undo'],
    });
    this.addControl({ object: again, means: ['again'], words: [NEW_CHANNEL, 'again'] });
    this.flowing = this.flow();
  }

  // The child's moves

  protected override pressed(): void {
    this.chosen = this.hand.chosen?.means;
  }

  protected override tapped(thing: TideThing): void {
    const { chosen } = this;
    if (thing[0] === 'undo') this.takeBack();
    // A new piece finds no room on one that is laid already. That one must not turn instead.
    if (thing[0] !== 'socket' || chosen?.[0] !== 'supply') super.tapped(thing);
    if (thing[0] === 'socket') this.sounds.sound(320, 0.1, 'triangle');
    // A chosen log stays chosen: the child can still throw it away before the turtles come to it.
    if (thing[0] === 'release' && chosen?.[0] === 'debris')
      this.hand.choose(this.hand.thing(this.nameOf(chosen)));
  }

  /** The last piece flies back to its seat. */
  private takeBack(): void {
    const piece: TideThing = ['supply', this.state.pieces.at(-1)!.kind];
    this.flyFrom(piece, FLIGHT, seenPose(this.stage, this.art.brought(piece, this.state)!));
  }

  /** A tap on a log means the log itself, whatever was chosen before. */
  protected override answer(thing: TideThing, place: TideThing): Answer {
    return place[0] === 'debris' && this.hand.chosen ? undefined : super.answer(thing, place);
  }

  protected override belongs(thing: TideThing, place: TideThing): boolean {
    const fits = thing[0] !== 'supply' || isPlanned(this.state, thing[1], place);
    return fits && super.belongs(thing, place);
  }

  protected override brought(thing: TideThing, place: TideThing, from?: ObjectPose): void {
    super.brought(thing, place);
    this.flyFrom(thing, { object: this.art.brought(thing, this.state), ...FLIGHT }, from);
    const isLog = thing[0] === 'debris';
    // A piece that was carried there is heard when the water runs on, and only a log that was carried splashes.
    if (!from && !isLog) this.sounds.sound(320, 0.1, 'triangle');
    if (from && isLog)
      this.sounds.sample('underwater-bubbles', () => this.sounds.sound(430, 0.14, 'sine'), { vary: true });
  }

  protected override changed({ phase }: TideState): void {
    if (phase !== 'swim') return;
    if (this.state.phase === 'stopped') {
      this.sounds.sound(240, 0.2, 'sine');
      this.tellNext();
    } else if (this.state.phase === 'arrived') this.sounds.sound(720, 0.3, 'sine');
  }

  /** Of three paths only the first is celebrated. */
  protected override begun(): void {
    this.completed = this.state.completedPuzzles > 0;
  }

  protected tick(): void {
    const flowing = this.flow();
    if (flowing > this.flowing && this.state.phase === 'build') {
      this.sounds.sound(500 + 90 * flowing, 0.12, 'sine');
      this.art.turtles.cheer(this.age);
    }
    this.flowing = flowing;
    this.art.draw(this.state, flowing, this.age, this.hand.chosen?.object);
  }

  /** How many pieces carry water: none as long as a log lies in the way. A new piece waits until it has arrived. */
  private flow(): number {
    const flowing = this.state.debris.length > 0 ? 0 : flowingCount(this.state);
    return this.hand.flying ? Math.min(flowing, this.flowing) : flowing;
  }

  override report() {
    const [thing, kind] = this.hand.chosen?.means ?? [];
    const selected = thing === 'supply' ? kind : null;
    return { ...super.report(), plan: tidePlan(this.state.round), selected };
  }
}
