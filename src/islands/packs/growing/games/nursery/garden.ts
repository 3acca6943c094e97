import { type Group, type Mesh, MeshStandardMaterial, type Object3D } from 'three';
import { ball, type Point, rodBetween } from '../../../../../world/kit/drawn';
import type { MeshKit } from '../../../../../world/kit/meshKit';
import { SIDES, withoutShadows } from '../../../../../world/kit/shapes';
import { orchardNeighbour } from '../../scenery/neighbour';
import { BENCH, placeBench, produceCrate, raisedBed, seedling, supportedPot } from '../../scenery/pieces';
import { sunlit } from '../../scenery/summer';

const FRAME = 0xf1ead9;
const PANE = 0xb8d7c8;
const HOUSE = { z: -7.8, half: 4.5, depth: 3, posts: 4.1, ridge: 5.7 };
const FIELD = {
  x: 5.9,
  z: -1.6,
  gap: 1.15,
  length: 7.2,
  step: 0.8,
  size: 1.4,
  rows: [0xab95d8, 0xf0c766, 0xea9a84],
};
const MULLIONS = [-3, -1.5, 0, 1.5, 3];

/** A gravel yard before a greenhouse. */
export function nurseryPlace(kit: MeshKit, parent: Object3D): Group {
  const place = kit.group(parent);
  place.name = 'orchard-nursery-place';
  yard(kit, place);
  for (const side of SIDES) flowerField(kit, place, side);
  greenhouse(kit, place);
  for (const side of SIDES) {
    const bench = placeBench(kit, place, 3.45 * side, -1.6, 1.8);
    bench.rotation.y = 0.25 * side;
    for (let i = 0; i < 3; i++) supportedPot(kit, bench, 0.56 * (i - 1), BENCH.top, 0, i);
    produceCrate(kit, bench, 0, BENCH.shelf, 0, side < 0 ? 0 : 1);
    raisedBed(kit, place, 3.5 * side, -4.1, 1.8, 1.5);
    for (const [x, z] of [
      [-0.5, -0.35],
      [0.5, -0.35],
      [-0.5, 0.35],
      [0.5, 0.35],
    ]) {
      seedling(kit, place, 3.5 * side + x, 0.22, z - 4.1, 1.2);
    }
  }
  const neighbour = orchardNeighbour(kit, place, 0x8ca577);
  neighbour.position.set(-2.4, 0, -5.3);
  neighbour.rotation.y = 0.25;
  // A bench along the greenhouse's wall, with three pots on it.
  const bench = placeBench(kit, place, 3.6, -8.3, 1.5);
  for (let i = 0; i < 3; i++) supportedPot(kit, bench, 0.46 * (i - 1), BENCH.top, 0, i);
  return place;
}

function yard(kit: MeshKit, parent: Object3D): void {
  const place = kit.group(parent);
  kit.box(place, 0xcfc3a3, 0, -0.02, 1, 9, 0.08, 30, 0.02).castShadow = false;
  for (let x = -4; x <= 4; x++) {
    // Only narrow windows show the last rows.
    for (let z = -9; z <= 8; z++) {
      if ((x + z) % 3 !== 0) continue;
      const tone = (x + 2 * z) % 2 === 0 ? 0xecdcb6 : 0xe2cfa6;
      kit.box(place, tone, x, 0.015, z, 0.94, 0.07, 0.94, 0.03).castShadow = false;
    }
  }
  sunlit(place, 'sand');
}

/** Rows of the nursery's flowers, as far as the hills. */
function flowerField(kit: MeshKit, place: Object3D, side: number): void {
  const field = kit.group(place, FIELD.x * side, 0, FIELD.z);
  FIELD.rows.forEach((colour, row) => {
    const x = side * FIELD.gap * row;
    kit.box(field, 0xa9835f, x, 0.01, -FIELD.length / 2, 0.95, 0.08, FIELD.length + 0.8, 0.02);
    for (let z = 0; z < FIELD.length; z += FIELD.step) {
      const bush = kit.group(field, x, 0, -z);
      bush.scale.setScalar(FIELD.size + 0.16 * Math.sin(3 * z + 2 * row));
      ball(kit, bush, 0x7da45d, [0, 0.1, 0], 0.29, 0.2, 0.29, { far: true });
      ball(kit, bush, colour, [0, 0.24, 0], 0.24, 0.14, 0.24, { far: true });
    }
  });
  withoutShadows(field);
}

function greenhouse(kit: MeshKit, place: Object3D): void {
  const house = kit.group(place, 0, 0, HOUSE.z);
  house.name = 'orchard-greenhouse';
  const { half, depth, posts, ridge } = HOUSE;
  for (const side of SIDES) {
    const x = half * side;
    for (const z of [-depth, 0, depth]) {
      kit.box(house, FRAME, x, posts / 2, z, 0.16, posts, 0.16, 0.04).name = 'orchard-greenhouse-post';
      rodBetween(kit, house, FRAME, [x, posts, z], [0, ridge, z], 0.07);
    }
    rodBetween(kit, house, FRAME, [x, posts, -depth], [x, posts, depth], 0.08);
    kit.box(house, 0xc9a27d, x, 0.45, 0, 0.2, 0.9, 2 * depth, 0.04);
    const bench = placeBench(kit, house, 3.4 * side, 1.5, 1.5);
    bench.rotation.y = Math.PI / 2;
    for (let i = 0; i < 4; i++)
      supportedPot(kit, bench, 0.38 * (i - 1.5), BENCH.top, i % 2 ? 0.2 : -0.2, i % 3);
  }
  rodBetween(kit, house, FRAME, [0, ridge, -depth], [0, ridge, depth], 0.09);
  rearWall(kit, house);
  glazing(kit, house);
}

function glass(
  kit: MeshKit,
  house: Object3D,
  pane: MeshStandardMaterial,
  [x, y, z]: Point,
  [w, h, d]: Point,
): Mesh {
  const sheet = withoutShadows(kit.box(house, PANE, x, y, z, w, h, d, 0.01));
  sheet.material = pane;
  sheet.receiveShadow = false;
  return sheet;
}

function glazing(kit: MeshKit, house: Object3D): void {
  const { half, depth, posts, ridge } = HOUSE;
  const look = { color: PANE, roughness: 0.3, transparent: true, opacity: 0.32, depthWrite: false };
  const pane = new MeshStandardMaterial(look);
  const slope = Math.hypot(half, ridge - posts);
  for (const side of SIDES) {
    const roof: Point = [(side * half) / 2, (posts + ridge) / 2 + 0.06, 0];
    glass(kit, house, pane, roof, [slope, 0.03, 2 * depth]).rotation.z =
      -side * Math.atan2(ridge - posts, half);
    glass(kit, house, pane, [side * half, 2.5, 0], [0.03, 3.2, 2 * depth]);
  }
  glass(kit, house, pane, [0, 2.35, -depth], [2 * half, 3.5, 0.03]);
}

function rearWall(kit: MeshKit, house: Object3D): void {
  const { half, depth, posts, ridge } = HOUSE;
  kit.box(house, 0xc9a27d, 0, 0.3, -depth, 2 * half, 0.6, 0.2, 0.04);
  for (const y of [2.5, posts]) {
    kit.box(house, FRAME, 0, y, -depth, 2 * half, 0.12, 0.12, 0.03).name = 'orchard-greenhouse-rear-beam';
  }
  const kingpost = kit.box(house, FRAME, 0, (posts + ridge) / 2, -depth, 0.12, ridge - posts, 0.12, 0.03);
  kingpost.name = 'orchard-greenhouse-kingpost';
  const rack = kit.group(house, 0, 0, -2.4);
  rack.name = 'orchard-greenhouse-low-rack';
  kit.box(rack, 0xc29a68, 0, 0.33, 0, 7, 0.12, 0.8, 0.04);
  for (const x of [-3.3, 0, 3.3]) kit.box(rack, 0xa57547, x, 0.14, 0, 0.14, 0.28, 0.7, 0.03);
  MULLIONS.forEach((x, i) => {
    const bar = kit.box(house, FRAME, x, posts / 2, -depth, 0.08, posts, 0.08, 0.02);
    bar.name = 'orchard-greenhouse-mullion';
    supportedPot(kit, rack, x, 0.39, 0, i % 3);
  });
}
