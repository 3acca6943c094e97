// From the name of a control to the 3D thing that the child sees: one way for each family, until all games have one.

import { Box3, type BufferAttribute, type Mesh, Object3D } from 'three';
import { Touchables } from '../../src/activities/hand/Touchables';
import { ControlZones } from '../../src/activities/kits/controlZones';
import type { OpenGame } from './openGame';

export interface NamedThing {
  name: string;
  /** With all that it is made of. */
  object: Object3D;
  /** Where the help points. */
  middle: Object3D;
  /** Whether the game would take a press of it now, could it be reached. */
  usable: boolean;
}

interface HabitatInsides {
  nameOf(id: string): string;
  controls: { id: string; object: Object3D; focus: Object3D; enabled(): boolean }[];
}

interface ZoneInsides {
  id: string;
  /** What the help shakes. */
  helped?: readonly (readonly [name: string, object: Object3D] | { name: string; object: Object3D })[];
}

interface ZoneControl {
  name: string;
  thing: Object3D;
  there?(): boolean;
}

export function namedThings({ scene }: OpenGame): NamedThing[] {
  const { hand } = scene as unknown as { hand?: unknown };
  if (hand instanceof Touchables) {
    return hand.things.map(({ name, object, works, loose }) => ({
      name,
      object,
      middle: middleOf(object),
      usable: Boolean(works?.() || loose?.()) && inTree(object),
    }));
  }
  const habitat = scene as unknown as HabitatInsides;
  if (Array.isArray(habitat.controls)) {
    return habitat.controls.map(({ id, object, focus, enabled }) => ({
      name: habitat.nameOf(id),
      object,
      middle: focus,
      usable: enabled() && inTree(object),
    }));
  }
  const { id, helped = [] } = scene as unknown as ZoneInsides;
  const shown = new Map(
    helped.map((one): [string, Object3D] =>
      'name' in one ? [one.name, one.object] : [`${id}-${one[0]}`, one[1]],
    ),
  );
  return zonesOf(scene).flatMap(zones =>
    [...(zones as unknown as { controls: Map<string, ZoneControl> }).controls.values()].map(
      ({ name, thing, there }) => ({
        name,
        object: shown.get(name) ?? withPicture(thing, scene.stage.root),
        middle: thing,
        usable: (there?.() ?? true) && inTree(thing),
      }),
    ),
  );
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

/** The core games keep them in different places. */
function zonesOf(scene: object): ControlZones[] {
  const within = (value: unknown) => (value && typeof value === 'object' ? Object.values(value) : []);
  const fields = Object.values(scene).filter(value => value !== null && typeof value === 'object');
  const found = [...fields, ...fields.filter(isPlain).flatMap(within)];
  return [...new Set(found.filter(value => value instanceof ControlZones))];
}

const isPlain = (value: object) => !('isObject3D' in value) && !Array.isArray(value);

function inTree(object: Object3D): boolean {
  for (let node: Object3D | null = object; node; node = node.parent) if (!node.visible) return false;
  return true;
}

/** A mere point stands for the thing in which it hangs. */
function withPicture(point: Object3D, root: Object3D): Object3D {
  for (let node: Object3D | null = point; node && node !== root; node = node.parent) {
    let seen = false;
    node.traverse(part => {
      seen ||= (part as Mesh).isMesh;
    });
    if (seen) return node;
  }
  return point;
}
