// Copies of the orchard's props. Each prop is modelled once for a stage and merged into one mesh, so building a whole
// new work after every move costs next to nothing.

import { Group, type Object3D } from 'three';
import type { ActivityStage } from '../../../activities/ActivityStage';
import { mergeAround } from '../../../activities/kits/mergeScenery';
import { createMeshKit, type MeshKit } from '../../../world/kit/meshKit';
import { objectsNamed } from '../../../world/kit/objectsNamed';

type Measures = readonly (number | boolean)[];
export type PropBuilder<Args extends Measures> = (kit: MeshKit, parent: Object3D, ...args: Args) => Object3D;

/** The parts of a prop that move by themselves. Everything else is merged into one mesh. */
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

/** The map's value for a key, which is made and kept at the first call. */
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
