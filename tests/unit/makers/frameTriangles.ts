import { Mesh, type Object3D } from 'three';

/** How many triangles a frame draws for a picture. A thing that casts a shadow counts twice. */
export function frameTriangles(picture: Object3D): number {
  let sum = 0;
  picture.traverseVisible(part => {
    if (!(part instanceof Mesh)) return;
    const { index, attributes } = part.geometry;
    sum += ((index ?? attributes.position).count / 3) * (part.castShadow ? 2 : 1);
  });
  return sum;
}
