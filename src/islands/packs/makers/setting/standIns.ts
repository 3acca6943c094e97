// Most named things of a setting never move: the small life only asks where they are and how much room they take. So
// they are drawn in one piece with everything else, and an unseen box keeps their name, their place and their room.

import { Box3, BoxGeometry, Group, Mesh, type Object3D, Vector3 } from 'three';
import { objectsNamed } from '../../../../world/kit/objectsNamed';

/** What sways, drifts or turns keeps a mesh of its own. */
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

/** Returns what moves. */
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

/** Takes the name and the marks over. */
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
