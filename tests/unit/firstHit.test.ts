import {
  BackSide,
  BufferGeometry,
  DoubleSide,
  Float32BufferAttribute,
  FrontSide,
  Mesh,
  MeshBasicMaterial,
  Ray,
  Raycaster,
  Vector3,
} from 'three';
import { expect, it } from 'vitest';
import { firstHit, withQuickRays } from '../../src/world/kit/firstHit';
import { seededRandom } from '../../src/world/kit/random';

/** Many small triangles in several heaps, as in merged scenery. */
function heaps(random: () => number): BufferGeometry {
  const around = (size: number) => size * (random() - 0.5);
  const places = Array.from({ length: 40 }, () => [around(8), around(8), around(8)]).flatMap(heap =>
    Array.from({ length: 50 }, () => heap.map(place => place + around(2))).flatMap(middle =>
      [0, 1, 2].flatMap(() => middle.map(place => place + around(1))),
    ),
  );
  return new BufferGeometry().setAttribute('position', new Float32BufferAttribute(places, 3));
}

it.each([
  { name: 'plain', side: FrontSide },
  { name: 'seen from within', side: BackSide },
  { name: 'seen from both sides', side: DoubleSide },
  { name: 'mirrored and stretched', side: FrontSide, scale: [-1, 2, 0.5] },
  { name: 'indexed', side: FrontSide, indexed: true },
  { name: 'drawn in part', side: FrontSide, drawn: [300, 2400] },
])('hits a mesh that is $name where an exact ray does', ({ side, scale = [1, 1, 1], indexed, drawn }) => {
  const random = seededRandom(5);
  const shape = heaps(random);
  const { count } = shape.attributes.position;
  if (indexed) shape.setIndex(Array.from({ length: count }, (_, i) => count - 1 - i));
  if (drawn) shape.setDrawRange(drawn[0], drawn[1]);
  const mesh = new Mesh(shape, new MeshBasicMaterial({ side }));
  mesh.position.set(1, 2, 3);
  mesh.scale.fromArray(scale);
  mesh.updateMatrixWorld();
  const quick = withQuickRays(mesh.clone());
  let hits = 0;
  for (let i = 0; i < 200; i++) {
    const origin = new Vector3(random() - 0.5, 1, random() - 0.5).multiplyScalar(12);
    const upright = i % 2 === 0;
    const direction = upright ? new Vector3(0, -1, 0) : new Vector3(1, 2, 3).sub(origin).normalize();
    const [expected] = new Raycaster(origin, direction).intersectObject(mesh);
    const hit = firstHit(mesh, new Ray(origin, direction));
    const far = (point?: Vector3) => point?.distanceTo(origin) ?? 'a miss';
    expect(far(hit?.point)).toEqual(expected ? expect.closeTo(expected.distance, 4) : 'a miss');
    expect(new Raycaster(origin, direction).intersectObject(quick)[0]?.distance).toBe(hit && far(hit.point));
    if (hit) hits++;
  }
  expect(hits).toBeGreaterThan(30);
});
