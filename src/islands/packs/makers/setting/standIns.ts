// Most named things of a setting never move: the small life only asks where they are and how much room they take. So
// they are drawn in one piece with everything else, and an unseen box keeps their name, their place and their room.

import { Box3, BoxGeometry, Group, Mesh, type Object3D, Vector3 } from 'three';

/** What sways, drifts or turns keeps a mesh of its own. */
const MOVING = new Set([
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
]);

export function standIns(world: Object3D): void {
  const named: Object3D[] = [];
  world.updateWorldMatrix(true, true);
  world.traverse(part => {
    if (part !== world && part.name !== '' && !MOVING.has(part.name)) named.push(part);
  });
  for (const part of named) {
    // What moves is looked for as a whole.
    if (isInMotion(part, world)) part.name = '';
    else world.add(standIn(part, world));
  }
}

const isInMotion = (part: Object3D, world: Object3D): boolean => {
  for (let node: Object3D | null = part.parent; node && node !== world; node = node.parent)
    if (MOVING.has(node.name)) return true;
  return false;
};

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
