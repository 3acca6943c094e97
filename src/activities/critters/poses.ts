// How each visiting animal moves in every phase of its visit. CritterVisits, which stands on this class, keeps
// the phases; a step here only places and animates the model.

import { type Object3D, Vector3, type Vector3Like } from 'three';
import { ease } from '../../world/kit/easing';
import { type CritterModel, FROG_THROAT, HEDGEHOG_HEIGHT, HEDGEHOG_NOSE } from './models';
import {
  arcPoint,
  type CritterSpot,
  DOLPHIN_LEAPS,
  type DolphinSpot,
  type FrogSpot,
  HEDGEHOG_PAUSE,
  type HedgehogSpot,
  headingTo,
  type LadybirdSpot,
  lerpPoint,
  type OwlSpot,
  pathLength,
  pointAlongPath,
} from './spot';

export type CritterPhase = 'arrive' | 'stay' | 'react' | 'leave';

export interface CritterVisit {
  kind: CritterSpot['kind'];
  spot: CritterSpot;
  model: CritterModel;
  phase: CritterPhase;
  /** Seconds in the phase, and its length. */
  t: number;
  length: number;
  /** Seconds since the visit began. */
  age: number;
  /** Offsets the idle motions, so that no two visits are in step. */
  seed: number;
  /** A hedgehog is walking, a dolphin is out of the water. */
  air: boolean;
  /** From start to end; while a hedgehog stays, x holds the fraction of the path that it has reached. */
  dir: Vector3;
  /** Where the model was when its reaction began. */
  start: Vector3;
  /** The yaw towards the camera. */
  face: number;
}

const { PI, sin, cos, min, max, abs } = Math;
const SHUT = 0.15;
const FLY_PITCH = -0.3;
/** The yaw comes last, so that a pitch lifts the nose whichever way the animal heads. */
export const HEADING_ORDER = 'YXZ';

export abstract class CritterPoses {
  protected readonly arc = new Vector3();
  protected readonly ahead = new Vector3();

  abstract sound(delay: number, frequency: number, seconds: number, wave?: OscillatorType): void;
  abstract splashAt(x: number, y: number, z: number, size: number): void;

  blink({ model, age, seed }: CritterVisit, period: number): void {
    const open = (age + seed) % period >= 0.13;
    for (const eye of model.eyes) eye.scale.y = open ? 1 : SHUT;
  }

  fly(
    object: Object3D,
    from: Vector3Like,
    to: Vector3Like,
    lift: number,
    progress: number,
    pitch: number,
  ): void {
    arcPoint(from, to, lift, ease(progress), object.position);
    const ahead = arcPoint(from, to, lift, ease(min(1, progress + 0.02)), this.ahead);
    const moved = Math.hypot(ahead.x - object.position.x, ahead.z - object.position.z) > 1e-5;
    if (moved) object.rotation.set(pitch, headingTo(object.position, ahead), 0, HEADING_ORDER);
  }

  frog(
    visit: CritterVisit,
    spot: FrogSpot,
    model: CritterModel,
    t: number,
    progress: number,
    reduced: boolean,
  ): void {
    const { root, body, eyes, legs, extra } = model;
    const { water, edge, scale } = spot;
    const { face, age, seed } = visit;
    for (const leg of legs) leg.rotation.x = 0;
    for (const eye of eyes) eye.scale.y = 1;
    extra.throat.scale.set(...FROG_THROAT);
    body.scale.setScalar(1);
    root.rotation.set(0, face, 0);
    const hop = (from: Vector3Like, to: Vector3Like, p: number, lift: number, sink: number) => {
      arcPoint(from, to, lift, p, root.position);
      if (p > 1 - sink) root.position.y -= ((p - (1 - sink)) / sink) * 0.55 * scale;
      root.rotation.set(-0.35 * sin(PI * p), headingTo(from, to), 0);
      legs.forEach((leg, index) => {
        leg.rotation.x = index % 2 ? -0.3 : 1.1 * sin(PI * p);
      });
    };
    if (visit.phase === 'arrive' && t < 0.5) {
      root.position.set(water.x, water.y - (1 - ease(t / 0.5)) * 0.5 * scale, water.z);
      root.rotation.y = headingTo(water, edge);
    } else if (visit.phase === 'arrive') {
      hop(water, edge, ease((t - 0.5) / 0.9), 0.45 * scale, 0);
    } else if (visit.phase === 'leave') {
      hop(edge, water, ease(progress), 0.5 * scale, 0.2);
    } else if (visit.phase === 'react' && !reduced && t >= 0.75) {
      hop(edge, water, min(1, (t - 0.75) / 0.75), 0.95 * scale, 0.18);
    } else {
      root.position.copy(edge);
      if (visit.phase === 'react') {
        const puff = reduced ? 1 : max(0, sin((t / 0.75) * 2 * PI));
        extra.throat.scale.multiplyScalar(1 + 1.4 * puff);
        body.scale.set(1 + 0.06 * puff, 1 - 0.08 * puff, 1);
      } else if (!reduced) {
        root.rotation.y = face + 0.3 * sin(0.6 * age + seed);
        body.scale.y = 1 + 0.03 * sin(3.2 * age);
        const croak = t % 3.6;
        if (croak > 1.2 && croak < 1.7) {
          extra.throat.scale.multiplyScalar(1 + 0.5 * sin(((croak - 1.2) / 0.5) * PI));
        }
        this.blink(visit, 3.7);
      }
    }
  }

  hedgehog(
    visit: CritterVisit,
    spot: HedgehogSpot,
    model: CritterModel,
    t: number,
    dt: number,
    reduced: boolean,
  ): void {
    const { root, body, legs, extra } = model;
    const { path, scale, pause = HEDGEHOG_PAUSE } = spot;
    const { age, length } = visit;
    const look = 0.35 / max(0.1, pathLength(path));
    const walkTo = (u: number): number => {
      const here = pointAlongPath(path, u);
      root.position.copy(here);
      const [before, after] = [pointAlongPath(path, u - look), pointAlongPath(path, u + look)];
      return before.x === after.x && before.z === after.z ? here.heading : headingTo(before, after);
    };
    if (visit.phase === 'stay') {
      const rest = min(2.6, 0.18 * length);
      const there = (length - rest) * pause;
      const onwards = length - rest - there;
      const walking = !reduced && (t < there || t > there + rest);
      const looking = !reduced && !walking;
      let reached = pause;
      if (walking)
        reached = t < there ? (t / there) * pause : pause + ((t - there - rest) / onwards) * (1 - pause);
      visit.face = walkTo(reached);
      root.rotation.set(0, visit.face + (looking ? 0.35 * sin((t - there) * 2.4) : 0), 0);
      const step = 9 * age;
      legs.forEach((leg, index) => {
        const phase = index === 0 || index === 3 ? 0 : PI;
        leg.position.y = 0.08 + (walking ? 0.07 * max(0, sin(step + phase)) : 0);
      });
      body.rotation.z = walking ? 0.05 * sin(step) : 0;
      body.position.y = HEDGEHOG_HEIGHT + (walking ? 0.025 * abs(sin(step)) : 0);
      extra.nose.scale.set(...HEDGEHOG_NOSE).multiplyScalar(looking ? 1 + 0.3 * max(0, sin(14 * age)) : 1);
      visit.air = walking;
      visit.dir.x = reached;
      return;
    }
    const curl = min(1, t / 0.35);
    extra.face.scale.setScalar(1 - 0.85 * curl);
    extra.coat.scale.set(1 + 0.1 * curl, 1 + 0.32 * curl, 1 - 0.22 * curl);
    for (const leg of legs) leg.visible = curl < 0.6;
    body.position.y = HEDGEHOG_HEIGHT + 0.12 * curl;
    body.rotation.z = 0;
    if (t <= 0.45 || reduced) return;
    const rolled = min(1, (t - 0.45) / (length - 0.45));
    const from = visit.dir.x;
    root.rotation.set(0, walkTo(from + (1 - from) * rolled ** 2 * (1.4 - 0.4 * rolled)), 0);
    root.position.y += abs(sin(3 * PI * rolled)) * 0.12 * scale * (1 - rolled);
    body.rotation.x += dt * (4 + 12 * rolled);
  }

  ladybird(
    visit: CritterVisit,
    spot: LadybirdSpot,
    model: CritterModel,
    t: number,
    progress: number,
    reduced: boolean,
  ): void {
    const { root, head, extra } = model;
    const { perch, from, away, scale, lift = 2 * scale } = spot;
    const { age, seed, phase } = visit;
    const wings = (open: number) => {
      [extra.flutterA, extra.flutterB].forEach((flutter, k) => {
        const side = k ? -1 : 1;
        model.wings[k].rotation.set(-0.35 * open, 0, side * 0.9 * open);
        flutter.visible = open > 0.3;
        flutter.rotation.z = side * (0.2 + 0.6 * sin(70 * age + k));
      });
    };
    if (phase === 'arrive') {
      this.fly(root, from, perch, lift, progress, FLY_PITCH);
      wings(progress < 0.9 ? 1 : (1 - progress) * 10);
    } else if (phase === 'leave') {
      wings(1);
      this.fly(root, perch, away, lift, progress, FLY_PITCH);
    } else if (phase === 'stay') {
      wings(0);
      const turn = reduced ? 0 : 0.9 * sin(0.7 * age + seed);
      root.position.copy(perch);
      if (!reduced) {
        root.position.x += 0.06 * scale * sin(0.5 * age + seed);
        if (!spot.wall) root.position.z += 0.06 * scale * cos(0.4 * age);
        head!.rotation.y = 0.2 * sin(2.6 * age);
      }
      if (spot.wall) root.rotation.set(PI / 2, PI + turn, 0, 'ZXY');
      else root.rotation.set(0, visit.face + turn, 0);
    } else {
      wings(min(1, t / 0.25));
      if (reduced || t < 0.25) {
        root.position.copy(perch);
      } else if (t < 1.45) {
        const loop = (t - 0.25) / 1.2;
        const turn = loop * 2 * PI;
        const radius = 1.4 * scale;
        const heading = headingTo(perch, away);
        root.position.set(
          perch.x + sin(heading) * sin(turn) * radius,
          perch.y + (1 - cos(turn)) * radius + loop * 0.6 * scale,
          perch.z + cos(heading) * sin(turn) * radius,
        );
        root.rotation.set(-turn, heading, 0, HEADING_ORDER);
      } else {
        const above = this.arc.set(perch.x, perch.y + 0.6 * scale, perch.z);
        this.fly(root, above, away, lift, (t - 1.45) / (visit.length - 1.45), FLY_PITCH);
      }
    }
  }

  dolphin(visit: CritterVisit, spot: DolphinSpot, model: CritterModel, t: number, reduced: boolean): void {
    const { root, extra } = model;
    const { from, to, scale } = spot;
    const { age, length, start, dir } = visit;
    const heading = headingTo(from, to);
    const along = (part: number) => lerpPoint(from, to, part, root.position);
    if (visit.phase === 'react') {
      root.visible = true;
      if (reduced) {
        root.rotation.z = spot.mode === 'swim' ? 0.4 : 0.5;
      } else if (spot.mode === 'swim') {
        const turned = min(1, t / 1.1);
        const dash = max(0, t - 1.1);
        root.position.copy(start).addScaledVector(dir, 6 * scale * dash + 0.8 * scale * turned);
        root.position.y += 0.9 * scale * sin(PI * turned);
        root.rotation.set(-2 * PI * turned, heading, 0);
        extra.tail.rotation.x = 0.4 * sin(9 * age);
      } else {
        const leapt = min(1, t / length);
        root.position.copy(start).addScaledVector(dir, 3 * scale * leapt);
        root.position.y = from.y + 2.1 * scale * sin(PI * leapt) + (start.y - from.y) * (1 - leapt);
        root.rotation.set(-0.9 * cos(PI * leapt), heading, 2 * PI * leapt);
      }
      return;
    }
    root.rotation.set(0, heading, 0);
    if (reduced) {
      along(0.5);
      root.visible = true;
      if (spot.mode === 'leap') root.position.y = from.y + 0.05 * scale;
    } else if (spot.mode === 'swim') {
      const part = t / length;
      along(part);
      root.position.y += 0.25 * scale * sin(4 * PI * part);
      root.rotation.x = -0.18 * cos(4 * PI * part);
      extra.tail.rotation.x = 0.3 * sin(5 * age);
      extra.flukes.rotation.x = 0.35 * sin(5 * age - 0.6);
    } else {
      this.leap(visit, spot, model, t, along);
    }
  }

  private leap(
    visit: CritterVisit,
    { from, scale, leaps = DOLPHIN_LEAPS }: DolphinSpot,
    { root, extra }: CritterModel,
    t: number,
    along: (part: number) => void,
  ): void {
    const cycle = visit.length / leaps;
    const inCycle = t % cycle;
    const out = inCycle < 0.62 * cycle;
    const rise = min(1, inCycle / (0.62 * cycle));
    along(t / visit.length);
    root.visible = out;
    root.position.y += 1.25 * scale * sin(PI * rise) - 0.35 * scale;
    root.rotation.x = -0.85 * cos(PI * rise);
    extra.tail.rotation.x = 0.25 * sin(6 * visit.age);
    if (out === visit.air) return;
    visit.air = out;
    this.splashAt(root.position.x, from.y, root.position.z, 0.7 * scale);
    if (out && t < cycle) this.sound(0, 1180, 0.06);
  }

  owl(
    visit: CritterVisit,
    spot: OwlSpot,
    model: CritterModel,
    t: number,
    progress: number,
    reduced: boolean,
  ): void {
    const { root, body, legs, wings, eyes } = model;
    const head = model.head!;
    const { perch, from, away, scale, lift = 1.5 * scale } = spot;
    const { age, seed, phase } = visit;
    const lookWith = (openness: number) => {
      for (const eye of eyes) eye.scale.y = openness;
    };
    const spread = (angle: number) => {
      wings[0].rotation.z = angle;
      wings[1].rotation.z = -angle;
    };
    const standing = (standing: boolean) => {
      for (const leg of legs) leg.visible = standing;
    };
    const flap = (a: Vector3Like, b: Vector3Like, part: number) => {
      this.fly(root, a, b, lift, part, 0.25);
      spread(1.1 + 0.55 * sin(11 * age));
      standing(false);
    };
    standing(true);
    spread(0);
    head.rotation.set(0, 0, 0);
    body.scale.y = 1;
    lookWith(1);
    if (phase === 'arrive') {
      flap(from, perch, progress);
      if (progress <= 0.92) return;
      root.rotation.x = 0;
      standing(true);
      spread((1 - progress) * 12);
    } else if (phase === 'leave') {
      flap(perch, away, progress);
    } else if (phase === 'react' && !reduced && t >= 1.5) {
      flap(perch, away, (t - 1.5) / (visit.length - 1.5));
    } else {
      root.position.copy(perch);
      root.rotation.set(0, visit.face, 0);
      if (phase === 'react') {
        if (!reduced) head.rotation.y = ease(t / 1.4) * 2 * PI;
        lookWith(reduced ? (t < 0.4 ? SHUT : 1) : 1.15);
      } else if (!reduced) {
        head.rotation.set(0, 0.7 * sin(0.45 * age + seed), 0.12 * sin(0.9 * age));
        body.scale.y = 1 + 0.02 * sin(2 * age);
        this.blink(visit, 4.1);
      }
    }
  }
}
