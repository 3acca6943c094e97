// From the name of a control to the 3D thing that the child sees: the hand knows it.

import { Box3, type BufferAttribute, type Mesh, Object3D } from 'three';
import type { Touchables } from '../../src/activities/hand/Touchables';
import type { OpenGame } from './openGame';

export interface NamedThing {
  name: string;
  /** With all that it is made of. */
  object: Object3D;
  /** Where the help points. */
  middle: Object3D;
  button: boolean;
  loose: boolean;
  /** Whether the game would take a press of it now, could it be reached. */
  usable: boolean;
}

export function namedThings({ scene }: OpenGame): NamedThing[] {
  const { hand } = scene as unknown as { hand: Touchables<unknown> };
  return hand.things.map(({ name, object, button = false, works, loose }) => ({
    name,
    object,
    button,
    loose: loose?.() ?? false,
    middle: middleOf(object),
    usable: Boolean(works?.() || loose?.()) && inTree(object),
  }));
}

/** Of what is seen of it. Moves along, but is no part of it. */
function middleOf(object: Object3D): Object3D {
  const middle = new Object3D();
  const box = new Box3();
  object.updateWorldMatrix(true, true);
  object.traverseVisible(part => {
    const { geometry } = part as Mesh;
    if (geometry)
      box.union(
        new Box3()
          .setFromBufferAttribute(geometry.attributes.position as BufferAttribute)
          .applyMatrix4(part.matrixWorld),
      );
  });
  if (!box.isEmpty()) object.worldToLocal(box.getCenter(middle.position));
  middle.parent = object;
  return middle;
}

function inTree(object: Object3D): boolean {
  for (let node: Object3D | null = object; node; node = node.parent) if (!node.visible) return false;
  return true;
}
