import { Color, type MeshStandardMaterial } from 'three';
import type { ActivityStage } from '../ActivityStage';
import { paintedMaterial } from '../kits/mergeScenery';

/** The stage's material of a colour, which from now on shines by itself. */
export function glowing(stage: ActivityStage, colour: number, strength = 0.45): MeshStandardMaterial {
  const material = stage.material(colour);
  material.emissive.set(colour);
  material.emissiveIntensity = strength;
  return material;
}

/** For merged things that no shade may turn grey. */
export function paintedGlow(stage: ActivityStage, glow: number): MeshStandardMaterial {
  const material = paintedMaterial(stage).clone();
  material.emissive = new Color(glow);
  return material;
}
