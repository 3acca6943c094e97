// A shade house for orchids: a roof of slats and big leaves over a bench of young plants.

import { ball, type Point, tubeAlong } from '../../../../../world/kit/drawn';
import { SIDES } from '../../../../../world/kit/shapes';
import { FAR_MEADOW, type Glade, type JunglePlace } from '../../environment/place';
import { flowerPot, placePlant } from '../../environment/plants';
import { bothSides } from '../../environment/viewpoints';

const ROOF = 3.65;
const WOOD = 0x806246;
const BLOSSOMS = [0xf2a3b3, 0xfff3d6, 0xf0b24a];
const BENCH = { z: -6.35, top: 0.84 };

export const place: JunglePlace = {
  name: 'nursery',
  views: { wide: [0, 5.1, 11.7], tall: [0, 7.5, 17.5], target: [0, 1, -0.2] },
  near: [0.86, -0.35],
  // Clear of the can and the basket.
  front: 7.5,
  // No butterfly looks in, since the game has its own.
  frame: {
    parrot: { wide: [0.075, 0.42, 0.19], tall: [0.12, 0.25, 0.2] },
    slothBranch: { wide: [0.925, 0.27, 0.19], tall: [0.88, 0.2, 0.2] },
  },
  butterflies: FAR_MEADOW,
  build: shadeHouse,
  visitors: ['sloth', 'chameleon'],
  spots(find) {
    const places = bothSides([0.58, 1.74, 2.9]).map((x): Point => [x, 3.72, -4.8]);
    find.add('sloth', places, [1, 0, 0], 1.25);
    for (const x of [-3.7, 3.7]) find.column(x, -4.8, 0.9, 2.6, 0.11, 1.05);
  },
};

function shadeHouse(glade: Glade): void {
  const { root, kit, level } = glade;
  for (const side of SIDES) {
    for (const z of [-6.8, -4.8]) kit.limb(root, WOOD, [3.7 * side, level, z], [3.7 * side, ROOF, z], 0.11);
    flowerPot(glade, [3.65 * side, level, -3.8], side < 0 ? 1 : 2, 1.35);
    placePlant(glade, 4.2 * side, -5.4, 1.3, true);
  }
  for (const z of [-6.8, -4.8]) kit.limb(root, WOOD, [-3.95, ROOF, z], [3.95, ROOF, z], 0.09);
  for (let k = 0; k < 7; k++) {
    const x = 1.16 * (k - 3);
    kit.plank(root, k % 2 ? 0x98754f : 0xa5835a, [x, ROOF + 0.05, -5.8], [0.3, 0.08, 2.7], 0.02);
    kit.leaf(root, x, 3.72, -5.7, k % 2 ? 0x4a8350 : 0x5d9450, 1.45).rotation.y = 0.3 * Math.sin(3 * k);
  }
  vine(glade);
  const bench = kit.bench(root, 0, BENCH.z, 6.4, 0.8, 0.7);
  bench.name = 'nursery-stock-bench';
  for (let k = 0; k < 5; k++) flowerPot(glade, [1.18 * (k - 2), BENCH.top, BENCH.z], k, 0.6);
}

/** A flowering vine that hangs from the front of the roof. */
function vine({ root, kit }: Glade): void {
  const sag = (x: number) => ROOF - 0.08 - 0.2 * Math.abs(Math.sin(1.27 * x));
  const way = Array.from({ length: 25 }, (_, k): Point => [0.31 * (k - 12), sag(0.31 * (k - 12)), -4.68]);
  tubeAlong(kit.c, root, 0x4d7f3f, way, 0.035, 48, 5);
  way.forEach(([x, y, z], k) => {
    const leaf = ball(kit.c, root, k % 2 ? 0x5d9450 : 0x78a850, [x, y - 0.07, z + 0.03], 0.07, 0.15, 0.04);
    leaf.rotation.z = k % 2 ? 0.6 : -0.6;
    if (k % 3 === 1)
      ball(kit.c, root, BLOSSOMS[((k - 1) / 3) % 3], [x, y - 0.03, z + 0.08], 0.12, 0.12, 0.07);
  });
}
