// The candy-floss island: sprinkled ground, three giant lollipops, and sweets along its edge.

import { CapsuleGeometry, type Object3D } from 'three';
import { coastMesh } from '../../../../world/kit/coastline';
import { lollipop, sparkles } from '../../../../world/kit/mapDetails';
import { harmonicOutline } from '../../../../world/kit/outlines';
import { seededRandom } from '../../../../world/kit/random';
import { TAU } from '../../../../world/kit/shapes';
import { sharedShape } from '../../../../world/kit/sharedShape';
import type { Animate } from '../../../../world/types';
import type { SkyKit } from '../kit';
import { cloudBase, cloudRim, driftingClouds } from './clouds';
import { SKY_COAST_RINGS, SKY_LANDMARK_ANGLES, skyClear, skyStill } from './layout';

const PINKS = [0xf9b4d6, 0xc9b5f6, 0xa9dbf7, 0xffd9ec, 0xfff4fa];
const CANDIES = [0xff7fa8, 0x8ad3f0, 0xffd65c, 0xa7e08a, 0xc29af0];
const STICK = 0xfff6ea;
/**
 * Matched by index with the landmark angles, and with the first three `PINKS` for the mounds at
 * their feet. The sign of `spin` sets the direction, so the middle one turns against its
 * neighbours.
 */
const LOLLIPOPS = [
  { colour: 0xf06a9e, stick: 2.5, spin: 0.4 },
  { colour: 0x9b7be0, stick: 3.2, spin: -0.35 },
  { colour: 0x5fc6d9, stick: 2.3, spin: 0.4 },
];
const FLOSS_TREES = [
  { angle: 0.2, stick: 1.45 },
  { angle: 1.7, stick: 1.25 },
  { angle: 0.99, stick: 1.05 },
];
/**
 * Points at or beyond the island's edge and below its ground, so that these sparkles surround the
 * cloudy underside.
 */
const RIM_SPARKLES = [
  [-5.6, -0.25, 1.6],
  [-2.6, -0.55, 4.6],
  [2.4, -0.4, 4.9],
  [5.4, -0.2, -0.9],
  [0, -0.9, 5.2],
] as const;

/**
 * Lays the ground first and then places everything else by angle and distance from the middle. The
 * same `outline` shapes the coast and limits the sprinkles and treats, so a new coastline moves
 * them along.
 */
export function cottonSkyTerrain(kit: SkyKit, root: Object3D, animate: Animate): void {
  const outline = harmonicOutline(5.5, [0.22, 9, 0], [0.1, 4, 1]);
  coastMesh(kit, root, 0xf5b7d4, outline, SKY_COAST_RINGS);
  cloudRim(kit, root, 5.42, 30, PINKS, 0.62);
  cloudBase(kit, root, [0xf7b3d5, 0xcdb8f5, 0xb3dcf6, 0xfff0f7], animate);
  sprinkles(kit, root, outline);
  LOLLIPOPS.forEach(({ colour, stick, spin }, k) => {
    const x = 5.05 * Math.cos(SKY_LANDMARK_ANGLES[k]);
    const z = 5.05 * Math.sin(SKY_LANDMARK_ANGLES[k]);
    kit.sphere(root, PINKS[k], x, 0.62, z, 0.55, 0.35, 0.55);
    // `skyStill` is handed over as a function, not as its result, so that the stillness can be
    // asked for again later.
    lollipop(kit, root, x, 0.62, z, colour, stick, animate, { radius: 0.92, spin, still: skyStill });
  });
  for (let k = 0; k < 22; k++) {
    const angle = (k / 22) * TAU + 0.12;
    const distance = 0.9 * outline(angle);
    const [x, z] = [Math.cos(angle) * distance, Math.sin(angle) * distance];
    // `k` also counts the spots that are skipped, so a blocked spot doesn't change the kind or
    // colour of the treats after it.
    if (skyClear(x, z, 1.05)) treat(kit, root, x, z, k);
  }
  FLOSS_TREES.forEach(({ angle, stick }, k) => {
    // The trees take the last three of the five candy colours. A fourth tree would read past the
    // end of the list.
    flossTree(kit, root, 4.6 * Math.cos(angle), 4.6 * Math.sin(angle), stick, CANDIES[k + 2]);
  });
  driftingClouds(kit, root, PINKS, animate, true);

  const stars = Array.from({ length: 14 }, (_, k) => {
    // 2.39 radians is close to the golden angle, so successive stars land far apart and don't line
    // up. Distance cycles in threes and height in fours, so a pair of the two returns only after
    // twelve stars.
    const angle = 2.39 * k + 0.3;
    const distance = 4.6 + 0.55 * (k % 3);
    return [Math.cos(angle) * distance, 1.25 + 0.55 * (k % 4), Math.sin(angle) * distance] as const;
  });
  sparkles(kit, root, stars, 0xfff1a8, animate, 0.2, skyStill);
  sparkles(kit, root, RIM_SPARKLES, 0xffb3d6, animate, 0.17, skyStill);
}

/**
 * Sprinkles on the ground. The random numbers are drawn in a fixed order, so that they lie the same on every device.
 */
function sprinkles(kit: SkyKit, root: Object3D, outline: (angle: number) => number): void {
  const draw = seededRandom(31);
  // This counts attempts, not sprinkles: a rejected spot is dropped and not tried again, so fewer
  // than 220 may appear.
  for (let attempt = 0; attempt < 220; attempt++) {
    const angle = TAU * draw();
    // Runs from 1.3 to about 5. It is even along the radius and not over the area, so the
    // sprinkles lie denser towards the middle.
    const distance = 1.3 + 3.7 * draw();
    const [x, z] = [Math.cos(angle) * distance, Math.sin(angle) * distance];
    // A rejected attempt has used two random numbers and an accepted one uses a third for its
    // direction. Changing this test therefore also moves the sprinkles that come later.
    if (!skyClear(x, z, 1.3) || distance > 0.9 * outline(angle)) continue;
    const shape = sharedShape(CapsuleGeometry, 0.0275, 0.145, 2, 6);
    const sprinkle = kit.mesh(root, CANDIES[attempt % 5], shape, x, 0.665, z);
    // A capsule stands upright at first. The z turn is applied before the y turn, so it is laid
    // flat and then pointed in a random direction. Half a turn is enough, as both ends look alike.
    sprinkle.rotation.set(0, Math.PI * draw(), Math.PI / 2);
    sprinkle.castShadow = false;
  }
}

/**
 * Every fourth treat is a small lollipop and the others are heaps of three drops. `k` picks the
 * kind as well as the colours.
 */
function treat(kit: SkyKit, root: Object3D, x: number, z: number, k: number): void {
  if (k % 4 === 0) {
    kit.cylinder(root, STICK, x, 0.95, z, 0.035, 0.035, 0.62);
    const candy = kit.group(root, x, 1.32, z);
    // The group turns the sweet to one side, while the disc inside it is tipped upright. Keeping
    // the two turns on separate objects stops them from mixing.
    candy.rotation.y = 0.56;
    kit.cylinder(candy, CANDIES[k % 5], 0, 0, 0, 0.2, 0.2, 0.1).rotation.x = Math.PI / 2;
    return;
  }
  for (let f = 0; f < 3; f++)
    kit.sphere(
      root,
      CANDIES[(k + f) % 5],
      x + 0.24 * (f - 1),
      0.64,
      z + (f === 1 ? 0.1 : 0),
      0.15,
      0.195,
      0.15,
    );
}

/**
 * `stick` is the height of the bare stick, and the floss is measured from its tip. With 1.45, the
 * band sits at 0.435 and the middle of the top puff at 1.87, both above the tree's foot.
 */
function flossTree(kit: SkyKit, root: Object3D, x: number, z: number, stick: number, band: number): void {
  const tree = kit.group(root, x, 0.62, z);
  kit.cylinder(tree, STICK, 0, stick / 2, 0, 0.06, 0.08, stick);
  kit.cylinder(tree, band, 0, 0.3 * stick, 0, 0.085, 0.09, 0.14);
  // Three puffs surround the tip and a fourth sits on top. Each row holds an offset and a radius,
  // and the fourth puff reuses the first one's pink.
  [
    [-0.32, 0.05, 0, 0.4],
    [0.32, 0.08, 0.02, 0.38],
    [0, 0.1, 0.26, 0.38],
    [0, 0.42, 0, 0.42],
  ].forEach(([puffX, puffY, puffZ, r], f) => {
    kit.sphere(tree, PINKS[f % 3], puffX, stick + puffY, puffZ, r, 0.85 * r, r);
  });
}
