// The vine: a leafy stem from the pot through the hoops that it has passed. It grows towards its tip.

import { type CatmullRomCurve3, Group, type Mesh } from 'three';
import type { ActivityStage } from '../../../../../activities/ActivityStage';
import { mergeStaticMeshes } from '../../../../../activities/kits/mergeScenery';
import { settings } from '../../../../../core/settings';
import type { Point } from '../../../../../world/kit/drawn';
import { clamp01, ease } from '../../../../../world/kit/easing';
import { createSkyKit } from '../../kit';
import { vineLeaves } from './leaves';
import { HOOPS } from './place';

const GROW_MS = 700;
const POT: Point = [0, 1.8, 1];
const SPROUT: Point = [0, 2.55, 1];
/** From a hoop's lowest point to where the stem goes through. */
const THROUGH = 0.35;

/** The stem's curve, with a bend on the way to each hoop. */
export function vineStemPath(passed: readonly number[]): Point[] {
  const base = [POT, SPROUT, ...passed.map((hoop): Point => [HOOPS[hoop][0], HOOPS[hoop][1] + THROUGH, -2])];
  return base.flatMap((point, i) => {
    const next = base[i + 1];
    if (i === 0 || !next) return [point];
    const [x, y, z] = point.map((from, axis) => from + 0.45 * (next[axis] - from));
    return [point, [x + (i % 2 ? 0.3 : -0.25), y + 0.42, z + 0.3] satisfies Point];
  });
}

export class Vine {
  private length = 0;
  /** Drawn from the pot towards the tip. */
  private parts: readonly Mesh[] = [];
  /** Since when it grows, in ms of play, and from which part of its present length. */
  private growth = { start: 0, from: 1 };

  /** The seed is not planted yet. */
  clear(): void {
    this.length = 0;
    this.parts = [];
  }

  /** Dresses a stem that was just drawn. */
  dress(stage: ActivityStage, stem: Group, curve: CatmullRomCurve3, drinks: number, now: number): void {
    const leaves = new Group();
    vineLeaves(createSkyKit(), leaves, curve, drinks);
    mergeStaticMeshes(stage, leaves);
    this.parts = [...stem.children, ...leaves.children] as Mesh[];
    stem.add(leaves);
    const length = curve.getLength();
    if (length !== this.length) this.growth = { start: now, from: Math.min(1, this.length / length) };
    this.length = length;
  }

  /** Once a frame: the stem reaches for its tip, and its leaves come out one after the other. */
  grow(now: number): void {
    const { start, from } = this.growth;
    const grown = settings.reducedMotion ? 1 : from + (1 - from) * ease(clamp01((now - start) / GROW_MS));
    for (const { geometry } of this.parts) {
      const points = (geometry.index ?? geometry.getAttribute('position')).count;
      geometry.setDrawRange(0, 3 * Math.round((points * grown) / 3));
    }
  }
}
