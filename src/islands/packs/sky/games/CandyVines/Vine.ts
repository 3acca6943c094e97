// The vine: a leafy stem that grows from the pot through one hoop after another.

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
/** How far above a hoop's lowest point the stem passes through. */
const THROUGH = 0.35;

/** Points along the stem, with a bend on the way to each hoop. */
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
  /**
   * Stem and leaves. Their triangles are in order from the pot to the tip, so drawing only some shows a shorter vine.
   */
  private parts: readonly Mesh[] = [];
  /** When the present growth began, in ms of play, and how much of the present length was there already (0 to 1). */
  private growth = { start: 0, from: 1 };

  /** Forgets the vine, while no seed is planted. */
  clear(): void {
    this.length = 0;
    this.parts = [];
  }

  /** Puts leaves on a stem that was just drawn, and lets it grow if it is longer than before. */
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

  /** Call it once a frame: shows the stem up to where it has grown, with its leaves. */
  grow(now: number): void {
    const { start, from } = this.growth;
    const grown = settings.reducedMotion ? 1 : from + (1 - from) * ease(clamp01((now - start) / GROW_MS));
    for (const { geometry } of this.parts) {
      const points = (geometry.index ?? geometry.getAttribute('position')).count;
      geometry.setDrawRange(0, 3 * Math.round((points * grown) / 3));
    }
  }
}
