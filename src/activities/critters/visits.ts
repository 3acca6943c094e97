// Now and then a small animal visits an activity, stays a while, answers a tap with a little show, and leaves.
// Never more than one, never over a control, never while the child is busy.

import type Phaser from 'phaser';
import { Vector3, type Vector3Like } from 'three';
import { playTone, type StopSound } from '../../core/sound';
import type { Point } from '../../world/kit/drawn';
import type { ActivityStage } from '../ActivityStage';
import { type ControlRect, critterTapAllowed, EDGE, type ScreenSpot, spotOnScreen } from './clearance';
import {
  advanceSplash,
  buildCritter,
  buildSplashRing,
  CRITTER_KINDS,
  type CritterKind,
  type CritterModel,
  FROG_THROAT,
  HEDGEHOG_HEIGHT,
  HEDGEHOG_NOSE,
  type SplashRing,
} from './models';
import { type CritterPhase, CritterPoses, type CritterVisit, HEADING_ORDER } from './poses';
import {
  CALM_STAY,
  CRITTER_TIMING,
  CritterSchedule,
  type CritterTiming,
  FAST_CRITTER_TIMING,
  LEAP_REACT_SECONDS,
  LEAP_SECONDS,
  VISIT_TIMES,
} from './schedule';
import {
  type CritterSpot,
  crossingPoint,
  DOLPHIN_LEAPS,
  DOLPHIN_SWIM_SECONDS,
  HEDGEHOG_WALK_SECONDS,
  restPoint,
  spotEnds,
} from './spot';

/** What an activity tells its visitors. */
export interface CritterHost {
  stage: ActivityStage;
  W: number;
  H: number;
  /** The parts of the screen to keep clear. */
  controls(): ControlRect[];
  /** The child is busy: nobody comes, and no tap reaches a visitor. */
  blocked(): boolean;
  reducedMotion(): boolean;
}

/** What the page's inspection hook tells. */
export interface CritterState {
  kind: CritterKind | null;
  phase: CritterPhase | null;
  visible: boolean;
  screen: ScreenSpot | null;
  world: Point | null;
  wait: number;
  taps: number;
}

const RETRY_SECONDS = 4;
const MOST_STOPS = 8;
const TAP_REACH = { factor: 1.35, least: 34, most: 96 };
const CROSSING_SAMPLES = 9;
const OPEN_SAMPLES = 3;

/** The visits that the page's inspection hook speaks of. */
let current: CritterVisits | null = null;

export class CritterVisits extends CritterPoses {
  private schedule: CritterSchedule;
  private models = new Map<CritterKind, CritterModel>();
  private splash: SplashRing | null = null;
  private visit: CritterVisit | null = null;
  private clock = 0;
  private sounds: { at: number; note: number; length: number; type: OscillatorType }[] = [];
  private stops: StopSound[] = [];
  private taps = 0;
  private readonly top = new Vector3();

  constructor(
    private host: CritterHost,
    private spots: readonly CritterSpot[],
    private random: () => number = Math.random,
    timing: CritterTiming = CRITTER_TIMING,
  ) {
    super();
    const kinds = [...new Set(spots.map(spot => spot.kind))];
    const wanted = inspectedCritter();
    const chosen = kinds.filter(kind => kind === wanted);
    this.schedule = new CritterSchedule(
      chosen.length > 0 ? chosen : kinds,
      random,
      wanted === null ? timing : FAST_CRITTER_TIMING,
    );
    current = this;
    if (wanted !== null) Object.assign(globalThis, { __critters: { state: () => current?.state() } });
  }

  modelOf(kind: CritterKind) {
    return this.models.get(kind)?.root;
  }

  get current(): { kind: CritterKind; phase: CritterPhase; visible: boolean } | null {
    return (
      this.visit && { kind: this.visit.kind, phase: this.visit.phase, visible: this.visit.model.root.visible }
    );
  }

  model(kind: CritterKind): CritterModel {
    let model = this.models.get(kind);
    if (!model) {
      model = buildCritter(this.host.stage, kind);
      model.root.visible = false;
      this.host.stage.root.add(model.root);
      this.models.set(kind, model);
    }
    return model;
  }

  sound(delay: number, frequency: number, seconds: number, wave: OscillatorType = 'sine'): void {
    this.sounds.push({ at: this.clock + delay, note: frequency, length: seconds, type: wave });
  }

  splashAt(x: number, y: number, z: number, size: number): void {
    if (this.host.reducedMotion()) return;
    if (!this.splash) {
      this.splash = buildSplashRing(this.host.stage);
      this.host.stage.root.add(this.splash.root);
    }
    this.splash.root.position.set(x, y, z);
    this.splash.size = size;
    this.splash.age = 0;
    advanceSplash(this.splash, 0);
  }

  /** Where a ball in the world stands on the screen, in layout pixels. */
  screen(point: Vector3Like, worldRadius: number): ScreenSpot {
    const { W, H, stage } = this.host;
    const { camera } = stage;
    const centre = new Vector3().copy(point).project(camera);
    const right = new Vector3().setFromMatrixColumn(camera.matrixWorld, 0);
    const side = right.multiplyScalar(worldRadius).add(point).project(camera);
    return {
      x: ((centre.x + 1) * W) / 2,
      y: ((1 - centre.y) * H) / 2,
      visible: [centre.x, centre.y, centre.z].every(part => Math.abs(part) <= 1),
      radius: (Math.abs(side.x - centre.x) * W) / 2,
    };
  }

  openSpots(kind: CritterKind): CritterSpot[] {
    const { stage, W, H } = this.host;
    stage.camera.updateMatrixWorld();
    const rects = this.host.controls();
    const passes = (point: Vector3Like, radius: number) => {
      const spot = this.screen(point, radius * 0.5);
      return spotOnScreen(spot, Math.max(EDGE.leastRadius, spot.radius), W, H, rects, EDGE.control);
    };
    return this.spots.filter(spot => {
      if (spot.kind !== kind) return false;
      if (spot.kind === 'dolphin') {
        const samples = Array.from({ length: CROSSING_SAMPLES }, (_, k) => (k + 0.5) / CROSSING_SAMPLES);
        return samples.filter(t => passes(crossingPoint(spot, t), spot.scale)).length >= OPEN_SAMPLES;
      }
      const { x, y, z } = restPoint(spot);
      const onWall = spot.kind === 'ladybird' && spot.wall;
      return passes(
        onWall ? { x, y, z: z + 0.15 * spot.scale } : { x, y: y + 0.3 * spot.scale, z },
        spot.scale,
      );
    });
  }

  start(kind: CritterKind): boolean {
    if (this.visit) return false;
    const spots = this.openSpots(kind);
    if (spots.length === 0) return false;
    const spot = spots[Math.floor(Math.min(0.999, this.random()) * spots.length)];
    const model = this.model(kind);
    const reduced = this.host.reducedMotion();
    const [from, to] = spotEnds(spot);
    const rest = restPoint(spot);
    const { x, z } = this.host.stage.camera.position;
    const visit: CritterVisit = {
      kind,
      spot,
      model,
      phase: 'arrive',
      t: 0,
      length: 0,
      age: 0,
      seed: 10 * this.random(),
      air: false,
      dir: new Vector3().copy(to).sub(from).normalize(),
      start: new Vector3(),
      face: Math.atan2(x - rest.x, z - rest.z),
    };
    this.visit = visit;
    this.reset(model);
    model.root.scale.setScalar(spot.scale);
    model.root.visible = true;
    if (spot.kind === 'hedgehog') {
      this.next(visit, 'stay', reduced ? CALM_STAY.hedgehog : (spot.walk ?? HEDGEHOG_WALK_SECONDS));
    } else if (spot.kind === 'dolphin') {
      const crossing =
        spot.mode === 'leap'
          ? (spot.leaps ?? DOLPHIN_LEAPS) * LEAP_SECONDS
          : (spot.swim ?? DOLPHIN_SWIM_SECONDS);
      this.next(visit, 'stay', reduced ? CALM_STAY.dolphin : crossing);
    } else if (reduced) {
      this.enterStay(visit);
    } else {
      visit.length = VISIT_TIMES[kind].arrive!;
    }
    if (spot.kind === 'frog') this.splashAt(spot.water.x, spot.water.y, spot.water.z, 0.6 * spot.scale);
    this.pose(0);
    return true;
  }

  enterStay(visit: CritterVisit): void {
    this.next(visit, 'stay', VISIT_TIMES[visit.kind].stay! + 4 * this.random());
    if (visit.kind === 'frog' && !this.host.reducedMotion()) this.sound(1.3, 196, 0.12, 'triangle');
  }

  /** Undoes whatever the last visit left of its poses. */
  reset({ kind, root, body, head, eyes, wings, legs, extra }: CritterModel): void {
    root.rotation.set(0, 0, 0, HEADING_ORDER);
    body.rotation.set(0, 0, 0);
    body.scale.setScalar(1);
    for (const eye of eyes) eye.scale.y = 1;
    for (const leg of legs) {
      leg.visible = true;
      leg.rotation.set(0, 0, 0);
    }
    head?.rotation.set(0, 0, 0);
    for (const wing of wings) wing.rotation.set(0, 0, 0);
    if (kind === 'frog') extra.throat.scale.set(...FROG_THROAT);
    if (kind === 'ladybird') extra.flutterA.visible = extra.flutterB.visible = false;
    if (kind === 'hedgehog') {
      extra.face.scale.setScalar(1);
      extra.coat.scale.setScalar(1);
      extra.nose.scale.set(...HEDGEHOG_NOSE);
      body.position.y = HEDGEHOG_HEIGHT;
    }
  }

  update(dt: number): void {
    if (!(dt > 0)) return;
    this.clock += dt;
    this.playDueSounds();
    if (this.splash) advanceSplash(this.splash, dt);
    if (this.visit) return this.pose(dt);
    if (this.host.blocked()) return;
    const kind = this.schedule.tick(dt, false);
    if (kind && !this.start(kind)) this.schedule.retry(RETRY_SECONDS);
  }

  private playDueSounds(): void {
    for (let index = this.sounds.length - 1; index >= 0; index--) {
      const { at, note, length, type } = this.sounds[index];
      if (at > this.clock) continue;
      this.sounds.splice(index, 1);
      const stop = playTone(note, length, type);
      if (stop) this.stops = [...this.stops.slice(1 - MOST_STOPS), stop];
    }
  }

  end(): void {
    if (this.visit) this.visit.model.root.visible = false;
    this.visit = null;
    this.schedule.finished();
  }

  next(visit: CritterVisit, phase: CritterPhase, length: number): void {
    visit.phase = phase;
    visit.t = 0;
    visit.length = length;
  }

  pose(dt: number): void {
    const { visit } = this;
    if (!visit) return;
    visit.t += dt;
    visit.age += dt;
    const reduced = this.host.reducedMotion();
    const { spot, model } = visit;
    if (visit.t >= visit.length) {
      if (visit.phase === 'arrive') {
        this.enterStay(visit);
        return this.pose(0);
      }
      const { leave } = VISIT_TIMES[visit.kind];
      if (visit.phase !== 'stay' || !leave || reduced) {
        if (visit.phase !== 'stay') this.splashOut(visit);
        return this.end();
      }
      this.next(visit, 'leave', leave);
    }
    const { t, length } = visit;
    const progress = length > 0 ? Math.min(1, t / length) : 1;
    if (spot.kind === 'frog') this.frog(visit, spot, model, t, progress, reduced);
    else if (spot.kind === 'hedgehog') this.hedgehog(visit, spot, model, t, dt, reduced);
    else if (spot.kind === 'ladybird') this.ladybird(visit, spot, model, t, progress, reduced);
    else if (spot.kind === 'dolphin') this.dolphin(visit, spot, model, t, reduced);
    else this.owl(visit, spot, model, t, progress, reduced);
  }

  private splashOut({ spot, phase, model }: CritterVisit): void {
    if (spot.kind === 'frog') {
      const { x, y, z } = spot.water;
      this.splashAt(x, y, z, spot.scale * (phase === 'react' ? 1 : 0.7));
    } else if (spot.kind === 'dolphin' && spot.mode === 'leap') {
      const { x, z } = model.root.position;
      this.splashAt(x, spot.from.y, z, 1.1 * spot.scale);
    }
  }

  /** A press in layout pixels; true when it reached the visitor. */
  tap(x: number, y: number, overControl: boolean): boolean {
    const { visit } = this;
    if (!visit?.model.root.visible) return false;
    const { phase, kind, t } = visit;
    if (phase !== 'stay' && !(kind === 'frog' && phase === 'arrive' && t > 0.6)) return false;
    const spot = this.focus(visit);
    const reach = Math.min(TAP_REACH.most, Math.max(TAP_REACH.least, TAP_REACH.factor * spot.radius));
    const distance = Math.hypot(x - spot.x, y - spot.y);
    if (!spot.visible || !critterTapAllowed(overControl, this.host.blocked(), distance, reach)) return false;
    this.react(visit);
    return true;
  }

  private focus({ model, spot }: CritterVisit): ScreenSpot {
    model.centre.getWorldPosition(this.top);
    return this.screen(this.top, model.radius * spot.scale);
  }

  react(visit: CritterVisit): void {
    const { react, calmReact, notes } = VISIT_TIMES[visit.kind];
    const leaping = visit.spot.kind === 'dolphin' && visit.spot.mode === 'leap';
    this.taps++;
    visit.start.copy(visit.model.root.position);
    this.next(visit, 'react', this.host.reducedMotion() ? calmReact : leaping ? LEAP_REACT_SECONDS : react);
    for (const note of notes) this.sound(...note);
    this.pose(0);
  }

  state(): CritterState {
    const { visit } = this;
    return {
      kind: visit?.kind ?? null,
      phase: visit?.phase ?? null,
      visible: visit?.model.root.visible ?? false,
      screen: visit && this.focus(visit),
      world: visit?.model.root.position.toArray() ?? null,
      wait: this.schedule.remaining,
      taps: this.taps,
    };
  }

  dispose(): void {
    for (const stop of this.stops) stop();
    this.stops = [];
    this.sounds = [];
    if (current === this) current = null;
  }
}

/** The page address' parameter "critters": a kind, any other text, or null without it. */
function inspectedCritter(): string | null {
  try {
    const value = new URLSearchParams(location.search).get('critters');
    return value === null || (CRITTER_KINDS as readonly string[]).includes(value) ? value : '';
  } catch {
    return null;
  }
}

type Shown = Phaser.GameObjects.GameObject & {
  x: number;
  y: number;
  width: number;
  height: number;
  visible?: boolean;
};

/** The rectangles of everything in the 2D scene that takes a press now. */
export function controlRects(scene: Phaser.Scene): ControlRect[] {
  return (scene.children.list as Shown[])
    .filter(({ input, visible, active }) => input?.enabled && visible !== false && active)
    .map(({ x, y, width, height }) => ({ x, y, width: width || 48, height: height || 48 }));
}

/** Hands the presses of the scene to its visitor, unless they land on a control. */
export function bindCritterTaps(
  scene: Phaser.Scene,
  visits: CritterVisits,
  overControlAt?: (x: number, y: number) => boolean,
): void {
  scene.input.on('pointerdown', (pointer: Phaser.Input.Pointer, over: unknown[]) => {
    const { x, y } = scene.cameras.main.getWorldPoint(pointer.x, pointer.y);
    visits.tap(x, y, over.length > 0 || (overControlAt?.(x, y) ?? false));
  });
}
