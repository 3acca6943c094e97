import type { MeshStandardMaterial } from 'three';
import type { ActivityStage } from '../ActivityStage';

/** The stage's material of a colour, which from now on shines by itself. */
export function glowing(stage: ActivityStage, colour: number, strength = 0.45): MeshStandardMaterial {
  const material = stage.material(colour);
  material.emissive.set(colour);
  material.emissiveIntensity = strength;
  return material;
}
