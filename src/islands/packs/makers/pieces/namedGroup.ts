import type { Group, Object3D } from 'three';
import type { MeshKit } from '../../../../world/kit/meshKit';

export function namedGroup(kit: MeshKit, parent: Object3D, name: string, x = 0, y = 0, z = 0): Group {
  const group = kit.group(parent, x, y, z);
  group.name = name;
  return group;
}
