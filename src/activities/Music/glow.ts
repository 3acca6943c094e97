import type { MeshStandardMaterial } from 'three';
import type { ActivityStage } from '../ActivityStage';

/** The stage's material of a colour. From now on, everything of that colour glows. */
export function glowing(stage: ActivityStage, colour: number, strength = 0.45): MeshStandardMaterial {
  const material = stage.material(colour);
  material.emissive.set(colour);
  material.emissiveIntensity = strength;
  return material;
}
