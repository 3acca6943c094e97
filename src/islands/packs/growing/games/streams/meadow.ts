import { CatmullRomCurve3, type Group, type Object3D, TubeGeometry, Vector3 } from 'three';
import { type Point, rodBetween } from '../../../../../world/kit/drawn';
import type { MeshKit } from '../../../../../world/kit/meshKit';
import { SIDES, withoutShadows } from '../../../../../world/kit/shapes';
import { orchardTree } from '../../props';
import { raisedBed, seedling } from '../../scenery/pieces';

const WOOD = 0xa57547;
const PIPE = 0x7f9a9c;
const TERRACE = { width: 12, depth: 2.5, z: -5.6, apart: 3.6, rise: 0.18, ground: 0.1, lip: 0.21 };
const TOWER = { x: -1.4, z: -7.35, legs: 2.8 };
/** The pipe from the water tower's barrel down to the reservoir. */
const FEED: readonly Point[] = [
  [-1.97, 3.1, -7.35],
  [-3.3, 3.1, -7.35],
  [-3.3, 0.4, -7.35],
  [-3.3, 0.4, 2.3],
  [-3.3, 0.13, 2.3],
  [-2.78, 0.13, 2.3],
];

/** Terraced fields under a water tower. */
export function streamsPlace(kit: MeshKit, parent: Object3D): Group {
  const place = kit.group(parent);
  place.name = 'orchard-streams-place';
  for (let r = 0; r < 3; r++) terrace(kit, place, r);
  for (const side of SIDES) {
    raisedBed(kit, place, 4.25 * side, -0.6, 1.3, 3.5);
    for (let i = 0; i < 6; i++) {
      seedling(kit, place, 4.25 * side + (i % 2 ? 0.28 : -0.28), 0.22, -1.7 + 0.45 * i, 1.2);
    }
  }
  tower(kit, place);
  feed(kit, place);
  shed(kit, place);
  return place;
}

function terrace(kit: MeshKit, place: Object3D, r: number): void {
  const { width, depth, z, apart, rise, ground, lip } = TERRACE;
  const field = kit.group(place, 0, rise * r, z - apart * r);
  kit.box(field, r % 2 ? 0xa8905f : 0xa0885c, 0, ground - 0.3, 0, width, 0.6, depth, 0.04);
  kit.box(field, 0xc3aa7c, 0, lip - 0.3, depth / 2, width + 0.1, 0.6, 0.16, 0.04);
  for (const side of SIDES) {
    const tree = orchardTree(kit, field, 0.72 + 0.1 * r, true);
    tree.position.set(4.5 * side, ground, 0);
    // Shadows behind the first terrace could not be seen.
    if (r > 0) withoutShadows(tree);
    for (let f = 0; f < 4; f++) {
      const x = side * (1 + 0.65 * f);
      kit.sphere(field, 0x8f7650, x, ground, 0.1, 0.27, 0.09, 0.75);
      for (const dz of [-0.35, 0.15, 0.6]) seedling(kit, field, x, ground + 0.07, dz, 1.3);
    }
  }
}

function tower(kit: MeshKit, place: Object3D): void {
  const tower = kit.group(place, TOWER.x, 0, TOWER.z);
  tower.name = 'orchard-irrigation-source';
  const foot = (x: number, z: number, y: number): Point => [
    0.5 * x * (1.25 - 0.09 * y),
    y,
    0.5 * z * (1.25 - 0.09 * y),
  ];
  const corners = [
    [-1, 1],
    [1, 1],
    [1, -1],
    [-1, -1],
  ];
  corners.forEach(([x, z], i) => {
    const [nextX, nextZ] = corners[(i + 1) % 4];
    rodBetween(kit, tower, WOOD, foot(x, z, 0), foot(x, z, TOWER.legs), 0.07);
    rodBetween(kit, tower, 0xb98d5b, foot(x, z, 0.5), foot(nextX, nextZ, 2.2), 0.04);
    rodBetween(kit, tower, 0xb98d5b, foot(nextX, nextZ, 0.5), foot(x, z, 2.2), 0.04);
  });
  kit.box(tower, 0xc29a68, 0, TOWER.legs + 0.05, 0, 1.4, 0.1, 1.4, 0.04);
  const barrel = kit.cylinder(tower, 0xb98558, 0, TOWER.legs + 0.7, 0, 0.57, 0.57, 1.2);
  barrel.name = 'orchard-irrigation-barrel';
  for (const y of [0.4, 1]) {
    kit.torus(tower, 0x7a6a58, 0, TOWER.legs + y, 0, 0.575, 0.035).rotation.x = Math.PI / 2;
  }
  kit.cone(tower, 0x9db38c, 0, TOWER.legs + 1.5, 0, 0.72, 0.4);
}

function feed(kit: MeshKit, place: Object3D): void {
  const curve = new CatmullRomCurve3(
    FEED.map(point => new Vector3(...point)),
    false,
    'catmullrom',
    0.08,
  );
  const pipe = kit.mesh(place, PIPE, new TubeGeometry(curve, 90, 0.075, 8), 0, 0, 0);
  pipe.name = 'orchard-irrigation-feed';
  for (const z of [-5, -2.8, -0.6, 1.4]) kit.box(place, 0xb9ad91, -3.3, 0.16, z, 0.3, 0.34, 0.24, 0.04);
}

function shed(kit: MeshKit, place: Object3D): void {
  const shed = kit.group(place, 5.9, 0, -8);
  shed.rotation.y = -0.2;
  kit.box(shed, 0xc9a27d, 0, 1, 0, 1.9, 2, 1.5, 0.05);
  for (let i = -2; i <= 2; i++) kit.box(shed, 0xb98f6b, 0.38 * i, 1, 0.755, 0.03, 1.9, 0.02, 0.01);
  kit.box(shed, 0x8fa07c, 0, 2.1, 0.05, 2.3, 0.14, 2, 0.05).rotation.x = 0.14;
  kit.box(shed, 0x8d6a4b, 0, 0.8, 0.78, 0.7, 1.5, 0.06, 0.03);
}
