// Shells and friends appear several times: each is modelled once for a stage, and its copies share the shapes.

import { Group, type Material, type Object3D } from 'three';
import type { ActivityStage } from '../ActivityStage';
import { mergeStaticMeshes } from '../kits/mergeScenery';

const originals = new WeakMap<ActivityStage, Map<string, Group>>();

/** `name` stands for the model and its material. */
export function copyOf(
  stage: ActivityStage,
  parent: Object3D,
  name: string,
  build: (model: Group) => void,
  material?: () => Material,
): Group {
  const known = originals.get(stage) ?? new Map<string, Group>();
  originals.set(stage, known);
  let original = known.get(name);
  if (!original) {
    original = new Group();
    build(original);
    mergeStaticMeshes(stage, original, [], material?.());
    known.set(name, original);
  }
  const copy = original.clone();
  parent.add(copy);
  return copy;
}
