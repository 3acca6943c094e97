// Most named things of a setting never move: the animals only ask where they are and how large. So these things are
// merged with everything else, and an invisible box keeps their name, place and size.

import { Box3, BoxGeometry, Group, Mesh, type Object3D, Vector3 } from 'three';
import { objectsNamed } from '../../../../world/kit/objectsNamed';

/** The names of things that sway, drift or turn. They keep their own meshes. */
const MOVING = [
  'maker-cloud',
  'sleeping-cat',
  'maker-garden-tree',
  'harbour-tree',
  'harbour-moored-boat',
  'harbour-beacon',
  'harbour-glint',
  'toy-yard-tree',
  'toy-yard-pennant',
  'studio-hanging-cloth',
  'studio-chime',
  'studio-plant-leaf',
];

/** Replaces all named things that stand still, and returns those that move. */
export function standIns(world: Object3D): Object3D[] {
  const moving = objectsNamed(world, ...MOVING);
  const still: Object3D[] = [];
  const collect = (parent: Object3D): void => {
    for (const part of parent.children) {
      if (moving.includes(part)) continue;
      if (part.name !== '') still.push(part);
      collect(part);
    }
  };
  collect(world);
  world.updateWorldMatrix(true, true);
  for (const part of still) world.add(standIn(part, world));
  return moving;
}

/** Makes the stand-in for a thing, and gives it the name and the `userData` of that thing. */
function standIn(part: Object3D, world: Object3D): Group {
  const place = new Group();
  place.name = part.name;
  place.userData = part.userData;
  part.name = '';
  part.userData = {};
  world.worldToLocal(part.getWorldPosition(place.position));
  part.getWorldQuaternion(place.quaternion);
  const room = new Box3().setFromObject(part);
  if (room.isEmpty()) return place;
  const box = new Mesh(new BoxGeometry());
  box.visible = false;
  room.getSize(box.scale).max(new Vector3(1e-4, 1e-4, 1e-4));
  place.updateMatrix();
  room.getCenter(box.position).applyMatrix4(place.matrix.clone().invert());
  box.quaternion.copy(place.quaternion).invert();
  return place.add(box);
}
