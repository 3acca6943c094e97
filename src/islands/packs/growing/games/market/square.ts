import type { Group, Object3D } from 'three';
import { hangingCord, rodBetween } from '../../../../../world/kit/drawn';
import type { MeshKit } from '../../../../../world/kit/meshKit';
import { SIDES, withoutShadows } from '../../../../../world/kit/shapes';
import { orchardTree } from '../../props';
import { orchardNeighbour } from '../../scenery/neighbour';
import { BENCH, placeBench, produceCrate, supportedPot } from '../../scenery/pieces';
import { sunlit } from '../../scenery/summer';

const CREAM = 0xfff3dc;
const TILES = [0xd9765a, 0xc9654c, 0xe28a6a, 0xcf6f55];
const FLAGS = 8;
const FLAG_COLOURS = [0xf0604d, 0xffcb45, 0x4fb3c9, 0xf58fb0];
/** x, z and fruit: apples 0, pears 1. */
const CRATES = [
  [-4.4, -3.8, 0],
  [4.4, -3.8, 1],
  [-5.7, -4, 1],
  [5.7, -4, 0],
  [-4.4, -5, 1],
  [4.4, -5, 1],
] as const;

/** A paved square between two shops. */
export function marketPlace(kit: MeshKit, parent: Object3D): Group {
  const place = kit.group(parent);
  place.name = 'orchard-market-place';
  paving(kit, place);
  // An empty basket: the fruit to load is shown on the one on the counter.
  const neighbour = orchardNeighbour(kit, place, 0x8da7b1, 1, false);
  neighbour.position.set(2.65, 0, -4.1);
  neighbour.rotation.y = -0.28;
  neighbour.scale.setScalar(1.2);
  for (const [x, z, fruit] of CRATES) produceCrate(kit, place, x, 0, z, fruit);
  for (const side of SIDES) {
    const shop = shopHouse(kit, place, side < 0 ? 0xd5c19e : 0xc5c6a2);
    shop.position.set(5.7 * side, 0, -9.5);
    shop.rotation.y = -0.18 * side;
  }
  orchardTree(kit, place, 0.95, true).position.set(-5.5, 0, -5.3);
  for (const side of SIDES) bunting(kit, place, side);
  const bench = placeBench(kit, place, 0, -7, 3.2);
  for (const side of SIDES) produceCrate(kit, bench, 0.8 * side, BENCH.top, 0, side < 0 ? 0 : 1);
  return place;
}

function paving(kit: MeshKit, parent: Object3D): void {
  const place = kit.group(parent);
  kit.box(place, 0xb9ad91, 0, -0.02, -2, 13, 0.08, 36, 0.02).castShadow = false;
  const tones = [0xd2c09c, 0xc0ab86, 0xcab591];
  // Only narrow windows show the first rows.
  for (let row = -2; row < 14; row++) {
    for (let i = -4; i <= 4; i++) {
      if ((i * 7 + row * 5) % 4 === 0) continue;
      const x = 1.3 * i + (row % 2 ? 0.65 : 0);
      if (Math.abs(x) > 5.7) continue;
      const slab = kit.box(place, tones[(i + row + 9) % 3], x, 0.005, 6 - 1.1 * row, 1.22, 0.05, 1.02, 0.02);
      slab.castShadow = false;
    }
  }
  for (const side of SIDES) {
    for (let z = -13; z <= 1; z++) {
      kit.box(place, z % 2 ? 0xd0c6ac : 0xc8bda2, 3.8 * side, 0.04, z, 0.26, 0.12, 0.92, 0.03);
    }
  }
  sunlit(place, 'sand');
}

/** Little flags on a line from the stall to a shop. */
function bunting(kit: MeshKit, place: Object3D, side: number): void {
  const at = hangingCord([1.55 * side, 3.35, -3.9], [4.45 * side, 3.45, -7.7], 0.475);
  const line = kit.group(place);
  for (let i = 0; i < FLAGS; i++) {
    rodBetween(kit, line, CREAM, at(i / FLAGS), at((i + 1) / FLAGS), 0.018);
    const [x, y, z] = at((i + 0.5) / FLAGS);
    const flag = kit.cone(line, FLAG_COLOURS[i % FLAG_COLOURS.length], x, y - 0.17, z, 0.15, 0.34);
    flag.rotation.x = Math.PI;
    flag.scale.z = 0.15;
  }
  withoutShadows(line);
}

function shopHouse(kit: MeshKit, place: Object3D, walls: number): Group {
  const shop = kit.group(place);
  kit.box(shop, 0xa99b82, 0, 0.14, 0, 4.16, 0.28, 3.16, 0.05);
  kit.box(shop, walls, 0, 1.8, 0, 4, 3.6, 3, 0.08);
  const roof = kit.box(shop, 0xb57a62, 0, 3.86, 0.1, 4.7, 0.2, 3.9, 0.06);
  roof.rotation.x = 0.16;
  for (let row = 0; row < 5; row++) {
    for (let i = 0; i < 8; i++) {
      const colour = TILES[(3 * i + 2 * row) % TILES.length];
      const tile = kit.box(roof, colour, 0.59 * (i - 3.5), 0.12, 0.77 * (row - 2), 0.56, 0.06, 0.8, 0.02);
      tile.rotation.x = 0.05;
      tile.castShadow = false;
    }
  }
  kit.box(shop, 0x9f6955, 0, 3.55, 2.03, 4.7, 0.12, 0.1, 0.03);
  kit.box(shop, CREAM, 0, 1.1, 1.5, 1.1, 2.1, 0.1, 0.04);
  kit.box(shop, 0x71938f, 0, 1.06, 1.55, 0.9, 1.98, 0.08, 0.03);
  kit.sphere(shop, 0xe9bc50, 0.32, 1.05, 1.62, 0.055);
  for (const side of SIDES) shopWindow(kit, shop, 1.3 * side, side < 0 ? 0 : 2);
  return shop;
}

function shopWindow(kit: MeshKit, shop: Object3D, x: number, leaves: number): void {
  kit.box(shop, CREAM, x, 1.9, 1.5, 0.96, 1.1, 0.1, 0.03);
  kit.box(shop, 0xa5cbcb, x, 1.9, 1.54, 0.8, 0.94, 0.06, 0.02);
  rodBetween(kit, shop, CREAM, [x, 1.43, 1.58], [x, 2.37, 1.58], 0.03);
  rodBetween(kit, shop, CREAM, [x - 0.4, 1.9, 1.58], [x + 0.4, 1.9, 1.58], 0.03);
  kit.box(shop, 0xa57547, x, 1.3, 1.7, 1.06, 0.1, 0.44, 0.03).name = 'orchard-window-sill';
  supportedPot(kit, shop, x, 1.35, 1.72, leaves);
}
