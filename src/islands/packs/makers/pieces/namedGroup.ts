import type { Group, Object3D } from 'three';
import type { MeshKit } from '../../../../world/kit/meshKit';

export function namedGroup(kit: MeshKit, parent: Object3D, name: string): Group {
  const group = kit.group(parent);
  group.name = name;
  return group;
}
