// What a bed shows of its plant: a sprout, a closed bud, or the flower in bloom.

import type { Group, Object3D } from 'three';
import { addGroup } from '../../world/kit/addParts';
import { ball } from '../../world/kit/drawn';
import type { ActivityStage } from '../ActivityStage';
import { FLOWER_COLORS, flower, GREENS, leafShape, stem } from '../kits/flowers';
import { mergeStaticMeshes } from '../kits/mergeScenery';
import { bedReady, DRINKS, type GardenBed } from './rules';

export type PlantLook = 'sprout' | 'bud' | 'bloom';

const HEIGHT: Readonly<Record<PlantLook, number>> = { sprout: 0.5, bud: 1.15, bloom: 1.65 };
export const BLOSSOM_SIZE = 1.75;
/** How much larger a bud is that has had all its water. */
const PLUMP = 1.35;
/** A flower's stem, up to the middle of its blossom. */
export const BLOOM_STEM = 0.68 * HEIGHT.bloom;

export function plantLook(bed: GardenBed, sunny: boolean): PlantLook {
  if (bedReady(bed, sunny)) return 'bloom';
  return bed.water > 0 ? 'bud' : 'sprout';
}

export const plantHeight = (look: PlantLook) => HEIGHT[look];

export function plantModel(
  stage: ActivityStage,
  parent: Object3D,
  { kind, pest, water }: GardenBed,
  look: PlantLook,
): Group {
  const plant = addGroup(parent);
  const height = HEIGHT[look];
  if (look === 'bloom') flower(stage, plant, kind, BLOOM_STEM, BLOSSOM_SIZE);
  else if (look === 'bud') bud(stage, plant, FLOWER_COLORS[kind], height, water < DRINKS ? 1 : PLUMP);
  else sprout(stage, plant, height);
  if (pest) {
    // The leaf on which the caterpillar sits.
    const seat = leafShape(stage, plant, GREENS.leaf, 1.15, 0.24, { thickness: 0.05, bend: 0.1 });
    seat.position.set(0, height * 0.48 - 0.07, 0.1);
    seat.rotation.set(-0.12, 0, -1.5);
  }
  mergeStaticMeshes(stage, plant);
  return plant;
}

function sprout(stage: ActivityStage, plant: Object3D, height: number): void {
  stem(stage, plant, height * 0.6, 0.05);
  for (const side of [-1, 1]) {
    const colour = side < 0 ? GREENS.leaf : GREENS.young;
    const leaf = leafShape(stage, plant, colour, height * 1.35, height * 0.42);
    leaf.position.y = height * 0.55;
    leaf.rotation.set(0.15, 0, -side * 0.85);
  }
}

function bud(stage: ActivityStage, plant: Object3D, colour: number, height: number, size: number): void {
  const top = height * 0.66;
  stem(stage, plant, top, 0.05);
  for (const side of [-1, 1]) {
    const leaf = leafShape(stage, plant, side < 0 ? GREENS.leaf : GREENS.young, 0.85, 0.24);
    leaf.position.y = height * (side < 0 ? 0.12 : 0.22);
    leaf.rotation.set(0.25, 0, -side * 0.95);
  }
  const head = addGroup(plant, 0, top, 0);
  head.rotation.x = 0.12;
  head.scale.setScalar(size);
  ball(stage, head, colour, [0, 0.24, 0], 0.26, 0.36, 0.26);
  for (let sepal = 0; sepal < 4; sepal++) {
    const holder = addGroup(head);
    holder.rotation.y = (sepal * Math.PI) / 2 + 0.4;
    const leaf = leafShape(stage, holder, GREENS.leaf, 0.4, 0.19, { thickness: 0.03, bend: -0.2 });
    leaf.position.set(0, -0.09, 0.12);
    leaf.rotation.x = 0.68;
  }
}
