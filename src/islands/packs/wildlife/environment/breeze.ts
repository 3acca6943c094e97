// Merges all plants that nod in the wind into one mesh, in which the graphics chip tilts each plant about its own foot.
// One by one they would take a third of what a frame may cost.

import { BufferAttribute, type BufferGeometry, Mesh, type MeshStandardMaterial, type Object3D } from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { isMesh } from '../../../../world/kit/shapes';
import type { Motion } from '../../../habitat/motion';

/** How far the plants tilt, in radians, and how fast, in radians a second: sideways, and towards the child. */
interface Sway {
  side: readonly [tilt: number, speed: number];
  front?: readonly [tilt: number, speed: number];
}

export interface Nodding {
  thing: Object3D;
  phase: number;
}

/** Takes the meshes out of these things. The empty groups stay in their places. */
export function nodAsOne(
  root: Object3D,
  things: readonly Nodding[],
  { side, front = [0, 0] }: Sway,
  paint: MeshStandardMaterial,
): Motion {
  const age = { value: 0 };
  const sway = { value: [...side, ...front] };
  const material = paint.clone();
  material.onBeforeCompile = (shader, renderer) => {
    paint.onBeforeCompile(shader, renderer);
    Object.assign(shader.uniforms, { age, sway });
    shader.vertexShader = `attribute vec2 nod; uniform float age; uniform float sway[4];\n${shader.vertexShader}`;
    shader.vertexShader = shader.vertexShader.replace(
      '#include <begin_vertex>',
      /* glsl */ `#include <begin_vertex>
      transformed.x -= nod.x * sway[0] * sin(sway[1] * age + nod.y);
      transformed.z += nod.x * sway[2] * sin(sway[3] * age + 0.6 * nod.y);`,
    );
  };
  root.updateWorldMatrix(true, true);
  const toRoot = root.matrixWorld.clone().invert();
  for (const castShadow of [true, false]) {
    const shapes: BufferGeometry[] = [];
    for (const { thing, phase } of things)
      for (const part of thing.children.filter(isMesh)) {
        if (part.castShadow !== castShadow) continue;
        const shape = part.geometry.clone().applyMatrix4(toRoot.clone().multiply(part.matrixWorld));
        shapes.push(markFoot(shape, thing.matrixWorld.elements[13], phase));
        part.removeFromParent();
      }
    if (shapes.length === 0) continue;
    const all = new Mesh(mergeGeometries(shapes), material);
    all.castShadow = castShadow;
    all.receiveShadow = true;
    root.add(all);
  }
  return time => {
    age.value = time;
  };
}

/** Tells every point how high above the plant's foot it is, and the plant's phase. */
function markFoot(shape: BufferGeometry, foot: number, phase: number): BufferGeometry {
  const { position } = shape.attributes;
  const nod = new Float32Array(position.count * 2);
  for (let i = 0; i < position.count; i++) nod.set([position.getY(i) - foot, phase], 2 * i);
  return shape.setAttribute('nod', new BufferAttribute(nod, 2));
}
