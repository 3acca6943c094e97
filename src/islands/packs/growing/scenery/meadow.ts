// The grass under every orchard game, with its tufts and daisies, and the clouds over it.

import { CircleGeometry, type Mesh, type Object3D } from 'three';
import { ball, type Point } from '../../../../world/kit/drawn';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { seededRandom } from '../../../../world/kit/random';
import { TAU, withoutShadows } from '../../../../world/kit/shapes';
import { sunlit } from './summer';

const GRASS = 0xa9c48a;
/** The colours of lighter and darker patches of grass. */
const PATCHES = [0x9cbb7c, 0xb4ce93, 0xa2c180];
const PATCH = { count: 26, nearest: 9, depth: 46, width: 44, least: 1.6, most: 4.2 };
const DAISIES = { count: 34, reach: 4.6, nearest: 7.5, depth: 15 };
const TUFTS = 18;
const CLOUDS = 4;

/** No daisies grow where the game stands: `middle` is how far that reaches to both sides. */
export function orchardMeadow(kit: MeshKit, root: Object3D, middle = 2.7): void {
  const lawn = kit.group(root);
  kit.box(lawn, GRASS, 0, -0.25, -10, 160, 0.5, 160, 0.01);
  const draw = seededRandom(5);
  const between = (least: number, most: number) => least + (most - least) * draw();
  for (let i = 0; i < PATCH.count; i++) {
    const size = between(PATCH.least, PATCH.most);
    const [x, z] = [between(-PATCH.width / 2, PATCH.width / 2), PATCH.nearest - PATCH.depth * draw()];
    // Each colour has its own height, so that overlapping patches do not flicker.
    const height = 0.003 + 0.003 * (i % PATCHES.length);
    flatDisc(kit, lawn, PATCHES[i % PATCHES.length], x, height, z).scale.set(size, 0.55 * size, 1);
  }
  sunlit(lawn, 'grass');
  for (let i = 0; i < DAISIES.count; i++) {
    const side = i % 2 ? 1 : -1;
    const x = side * (middle + DAISIES.reach * draw());
    daisy(kit, root, x, DAISIES.nearest - DAISIES.depth * draw(), between(0.75, 1.25), draw() * TAU);
  }
  for (let i = 0; i < TUFTS; i++) tuft(kit, root, i);
  for (let i = 0; i < CLOUDS; i++) cloud(kit, root, i);
}

/** A flat disc on the ground, without a rim. */
export function flatDisc(
  kit: MeshKit,
  parent: Object3D,
  colour: number,
  x: number,
  y: number,
  z: number,
): Mesh {
  const disc = kit.mesh(parent, colour, new CircleGeometry(1, 28), x, y, z);
  disc.rotation.x = -Math.PI / 2;
  disc.castShadow = false;
  return disc;
}

export function daisy(
  kit: MeshKit,
  root: Object3D,
  x: number,
  z: number,
  size: number,
  turn: number,
  colour = 0xfffbef,
): void {
  const flower = kit.group(root, x, 0, z);
  flower.scale.setScalar(size);
  flower.rotation.y = turn;
  kit.cone(flower, 0x8fb272, 0, 0.06, 0, 0.09, 0.12);
  for (let petal = 0; petal < 5; petal++) {
    const angle = (petal * TAU) / 5;
    const at: Point = [0.07 * Math.cos(angle), 0.13, 0.07 * Math.sin(angle)];
    ball(kit, flower, colour, at, 0.055, 0.02, 0.055, { far: true });
  }
  ball(kit, flower, 0xf0c052, [0, 0.145, 0], 0.04, 0.03, 0.04);
  withoutShadows(flower);
}

/** A tuft of grass, which the ambience sways. */
function tuft(kit: MeshKit, root: Object3D, index: number): void {
  const side = index % 2 ? 1 : -1;
  const tuft = kit.group(root, side * (3.6 + 0.7 * (index % 3)), 0, 5 - 1.3 * Math.floor(index / 2));
  tuft.name = 'orchard-grass-tuft';
  for (const lean of [-0.25, 0, 0.25]) {
    kit.cone(tuft, 0x83a866, 0.28 * lean, 0.2, 0, 0.05, 0.42).rotation.z = -lean;
  }
  if (index % 3 === 0) kit.sphere(tuft, 0xe6b75e, 0, 0.44, 0.02, 0.08, 0.05, 0.08);
  sunlit(withoutShadows(tuft), 'grass');
}

function cloud(kit: MeshKit, root: Object3D, index: number): void {
  const cloud = kit.group(root, -22 + 15 * index, 10.5 + (index % 2), -50);
  cloud.name = 'orchard-sky-cloud';
  for (const [x, y, size] of [
    [-1.9, 0, 1.2],
    [0, 0.35, 1.8],
    [2, 0.05, 1.3],
  ]) {
    kit.sphere(cloud, 0xf5f5df, x, y, 0, 1.4 * size, 0.85 * size, size);
  }
  withoutShadows(cloud);
}
