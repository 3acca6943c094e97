// Lists the things that the child can touch in an open game, with the 3D objects that show them.

import { Box3, type BufferAttribute, type Mesh, Object3D } from 'three';
import type { Touchables } from '../../src/activities/hand/Touchables';
import { visibleInTree } from '../../src/world/kit/visibleInTree';
import type { OpenGame } from './openGame';

export interface NamedThing {
  name: string;
  object: Object3D;
  /** An empty object in the middle of the visible parts, which moves along with the thing. */
  middle: Object3D;
  button: boolean;
  loose: boolean;
  /** Whether a press or a drag would do something now, if a finger could reach the thing. */
  usable: boolean;
}

/** The part of the game that knows its things, and finds the one that a finger means. */
export const touchablesOf = ({ scene }: OpenGame) => scene.touchables as Touchables<unknown>;

export function namedThings(game: OpenGame): NamedThing[] {
  return touchablesOf(game).things.map(({ name, object, button = false, works, loose }) => ({
    name,
    object,
    button,
    loose: loose?.() ?? false,
    middle: middleOf(object),
    usable: Boolean(works?.() || loose?.()) && visibleInTree(object),
  }));
}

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
