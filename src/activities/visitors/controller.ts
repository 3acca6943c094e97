// Now and then one small animal comes into an activity, to a place that suits it, and stays a while. A tap makes it
// answer and hurry off.

import { type Object3D, Vector3 } from 'three';
import type { Point } from '../../world/kit/drawn';
import { apart, type VisitorDisc, type VisitorOptions, VisitorPlaces } from './places';
import type { VisitorRig, VisitorSpot } from './rigKit';
import { type VisitorKind, type VisitorPhase, VisitorSchedule } from './schedule';
import { searchTrees } from './solids';

export type { AvoidDisc, VisitorOptions } from './places';
export type { VisitorSpot } from './rigKit';
export type { VisitorKind } from './schedule';

export interface VisitorState {
  kind: VisitorKind;
  phase: VisitorPhase;
  t: number;
  wait: number;
  visits: number;
  startled: boolean;
  screen?: { x: number; y: number; r: number };
  at?: Point;
}

const TAP_REACH = { least: 30, factor: 1.25 };

export class VisitorController extends VisitorPlaces {
  private readonly schedule: VisitorSchedule;
  /** Where the present visitor was placed. */
  private spot?: VisitorSpot;
  /** The phase that was posed last. */
  private seen: VisitorPhase = 'away';
  private age = 0;
  private played = 0;
  /** The first visitor comes long after the last of them is made. */
  private readonly trees = searchTrees(() => this.solids());

  constructor(options: VisitorOptions) {
    super(options);
    this.schedule = new VisitorSchedule(options.kinds, this.random);
  }

  /** The kind of the visitor that is shown. */
  get active(): VisitorKind | undefined {
    return this.spot && this.schedule.visible ? this.schedule.kind : undefined;
  }

  get rig(): VisitorRig {
    return this.rigs.get(this.schedule.kind)!;
  }

  get body(): Object3D | undefined {
    return this.active && this.rig.root;
  }

  /** One frame, in seconds of the scene's own clock. */
  update(dt: number): void {
    const { schedule } = this;
    this.trees.next();
    const reduced = this.options.reduced?.() ?? false;
    const news = schedule.step(dt, reduced);
    if (news === 'due') this.invite(reduced);
    if (news === 'gone') {
      this.previous = this.spot;
      this.spot = undefined;
    }
    for (const [kind, { root }] of this.rigs) root.visible = kind === this.active;
    if (!this.active) return;

    this.age += dt;
    const { rig } = this;
    const { phase, t, startled } = schedule;
    if (phase !== this.seen) {
      if (phase === 'react') this.played = 0;
      rig.begin(phase);
      this.seen = phase;
    }
    rig.pose({ phase, t, d: schedule.duration(reduced), age: this.age, reduced, startled });
    if (phase === 'react') this.playCues(rig, t);
    if (phase === 'stay' && this.crowded()) schedule.dismiss();
  }

  /** Whether a press, in layout pixels, startled the visitor. */
  tap(point: { x: number; y: number }): boolean {
    if (!this.active || !this.schedule.atEase) return false;
    const disc = this.screen()!;
    if (apart(point, disc) > Math.max(TAP_REACH.least, TAP_REACH.factor * disc.r)) return false;
    return this.schedule.tap();
  }

  summon(kind?: VisitorKind): boolean {
    return this.schedule.summon(kind);
  }

  state(): VisitorState {
    const { kind, phase, t, remaining, visits, startled } = this.schedule;
    const disc = this.active && this.screen();
    return {
      kind,
      phase,
      t,
      wait: remaining,
      visits,
      startled,
      screen: disc && { x: Math.round(disc.x), y: Math.round(disc.y), r: Math.round(disc.r) },
      at: this.spot?.at.toArray(),
    };
  }

  screen(): VisitorDisc | undefined {
    if (!this.spot) return;
    const { root, center, radius } = this.rig;
    root.updateWorldMatrix(true, true);
    return this.disc(center.getWorldPosition(new Vector3()), radius * root.scale.x);
  }

  crowded(): boolean {
    const disc = this.screen();
    return disc !== undefined && this.touchesControl(disc, 0.6 * disc.r);
  }

  private invite(reduced: boolean): void {
    const { schedule } = this;
    const spot = this.choose(schedule.kind);
    if (!spot || !schedule.begin()) {
      schedule.postpone();
      return;
    }
    this.spot = spot;
    this.age = 0;
    this.played = 0;
    this.seen = 'away';
    this.rig.place(spot);
    if (reduced) schedule.step(0, true);
  }

  private playCues({ cues }: VisitorRig, t: number): void {
    for (; this.played < cues.length && cues[this.played][0] <= t; this.played++) {
      const [, frequency, seconds, wave] = cues[this.played];
      this.options.sound?.(frequency, seconds, wave);
    }
  }
}
