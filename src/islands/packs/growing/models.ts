// The orchard's props as its games use them: each is modelled once for a stage, as one mesh, and copied from then on.
// So a work that is built anew after every move costs next to nothing.

import { Group, type Object3D } from 'three';
import type { ActivityStage } from '../../../activities/ActivityStage';
import { mergeAround } from '../../../activities/kits/mergeScenery';
import { createMeshKit, type MeshKit } from '../../../world/kit/meshKit';
import { objectsNamed } from '../../../world/kit/objectsNamed';

type Measures = readonly (number | boolean)[];
export type PropBuilder<Args extends Measures> = (kit: MeshKit, parent: Object3D, ...args: Args) => Object3D;

/** What moves on a prop by itself; everything else on it becomes one mesh. */
const MOVING = ['orchard-bee-wing', 'orchard-cart-wheel', 'orchard-neighbour-head', 'orchard-neighbour-eye'];

const models = new WeakMap<ActivityStage, Map<unknown, Map<string, Object3D>>>();

export function copyProp<Args extends Measures>(
  stage: ActivityStage,
  parent: Object3D,
  build: PropBuilder<Args>,
  ...args: Args
): Object3D {
  const ofStage = known(models, stage, () => new Map());
  const ofProp = known(ofStage, build, () => new Map());
  const model = known(ofProp, args.join(), () => {
    const prop = build(createMeshKit(), new Group(), ...args);
    return mergeAround(stage, prop, objectsNamed(prop, ...MOVING));
  });
  const copy = model.clone();
  parent.add(copy);
  return copy;
}

/** What a map holds under a key; made when it is asked for first. */
function known<Key, Value>(
  map: { get(key: Key): Value | undefined; set(key: Key, value: Value): unknown },
  key: Key,
  make: () => Value,
): Value {
  const found = map.get(key);
  if (found !== undefined) return found;
  const made = make();
  map.set(key, made);
  return made;
}
