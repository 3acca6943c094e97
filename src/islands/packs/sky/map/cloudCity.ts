// The city on the clouds: its ground, three towers with flags, and what grows on its edge.

import type { BufferGeometry, Object3D } from 'three';
import { coastMesh } from '../../../../world/kit/coastline';
import { harmonicOutline } from '../../../../world/kit/outlines';
import { indexedGeometry, TAU, withoutShadows } from '../../../../world/kit/shapes';
import type { Animate } from '../../../../world/types';
import type { SkyKit } from '../kit';
import { cloudBase, cloudRim, driftingClouds } from './clouds';
import { SKY_COAST_RINGS, SKY_LANDMARK_ANGLES, skyClear, skyStill } from './layout';

const WHITE = 0xffffff;
const PUFFS = [WHITE, 0xeef4fb, 0xdde8f6];
const BERRIES = [0x8cc4ee, 0xb7a6ea, WHITE];
const GOLD = 0xf3cf6a;
/**
 * The order matters: a tower's index picks its landmark angle and shifts the phase of its pennant.
 * The tower without a `pennant` gets a golden weathervane instead.
 */
const TOWERS = [
  { height: 2.6, roof: 0x8fbfe6, pennant: 0xf28fae },
  { height: 3.6, roof: 0xa8b8ec },
  { height: 2.4, roof: 0x9fd3e0, pennant: 0xf5c96a },
];

export function cloudCityTerrain(kit: SkyKit, root: Object3D, animate: Animate): void {
  const outline = harmonicOutline(5.5, [0.2, 7, 0.4]);
  coastMesh(kit, root, 0xdfeaf4, outline, SKY_COAST_RINGS);
  cloudRim(kit, root, 5.4, 26, PUFFS, 0.68);
  cloudBase(kit, root, [WHITE, 0xe3ebf8, 0xd2dcf3], animate);
  // Twelve flat discs, one every 30 degrees, in alternating colours. The first lies at angle 0.26,
  // so at x = 4.40 and z = 1.17. A spot that `skyClear` turns down stays empty, and the others
  // keep their places.
  for (let k = 0; k < 12; k++) {
    const angle = (Math.PI * k) / 6 + 0.26;
    const [x, z] = [4.55 * Math.cos(angle), 4.55 * Math.sin(angle)];
    if (skyClear(x, z, 1.15)) kit.cylinder(root, k % 2 ? 0xa9cdea : WHITE, x, 0.66, z, 0.22, 0.24, 0.05);
  }
  TOWERS.forEach((look, k) => {
    tower(kit, root, k, look, animate);
  });
  for (let k = 0; k < 20; k++) {
    const angle = (k / 20) * TAU + 0.1;
    // A share of the outline's own radius at this angle, so the clumps follow the wavy coast and
    // stay inside it.
    const distance = 0.9 * outline(angle);
    const [x, z] = [Math.cos(angle) * distance, Math.sin(angle) * distance];
    if (!skyClear(x, z, 1.05)) continue;
    kit.sphere(root, WHITE, x, 0.7, z, 0.3, 0.16, 0.24);
    // Three berries in a row, 0.13 apart, with the middle one slightly forward. Adding `k` shifts
    // the colours, so that neighbouring clumps start with a different berry.
    for (let f = 0; f < 3; f++)
      kit.sphere(root, BERRIES[(k + f) % 3], x + 0.13 * (f - 1), 0.87, z + (f === 1 ? 0.06 : 0), 0.075);
  }
  driftingClouds(kit, root, PUFFS, animate);
}

/**
 * The parts are stacked from the foot upwards with `height` as their measure, so a tower can be
 * made taller by its entry in `TOWERS` alone.
 */
function tower(
  kit: SkyKit,
  root: Object3D,
  k: number,
  { height, roof, pennant }: { height: number; roof: number; pennant?: number },
  animate: Animate,
): void {
  const angle = SKY_LANDMARK_ANGLES[k];
  const body = 0xf7fbff;
  const group = kit.group(root, 4.95 * Math.cos(angle), 0.6, 4.95 * Math.sin(angle));
  const foot = kit.group(group, 0, 0.1);
  foot.scale.setScalar(0.85);
  kit.cloud(foot);
  kit.cylinder(group, body, 0, height / 2, 0, 0.33, 0.42, height);
  const face = kit.group(group);
  // The windows share one turned group, so each needs only a height. Their z of 0.35 is close to
  // the wall, whose radius shrinks from 0.42 to 0.33.
  face.rotation.y = 0.56;
  for (const part of [0.42, 0.86]) kit.sphere(face, 0x7fb6dd, 0, part * height, 0.35, 0.11, 0.18, 0.05);
  kit.torus(group, 0xcfe3f4, 0, 0.72 * height, 0, 0.36, 0.06).rotation.x = Math.PI / 2;
  // The collar ends at `height` + 0.22, exactly where the roof's cone begins.
  kit.cylinder(group, body, 0, height + 0.1, 0, 0.44, 0.38, 0.24);
  kit.cone(group, roof, 0, height + 0.72, 0, 0.55, 1);
  // Just under the roof's tip at `height` + 1.22, so that the pole and the ball sink into it and
  // leave no gap.
  const top = height + 1.2;
  kit.cylinder(group, GOLD, 0, top + 0.25, 0, 0.02, 0.025, 0.6);
  kit.sphere(group, GOLD, 0, top + 0.04, 0, 0.08);

  // The group's origin is on the pole's axis, so turning the group swings the flag around the
  // pole.
  const flag = kit.group(group, 0, top + 0.45);
  if (pennant === undefined) {
    kit.box(flag, GOLD, 0, 0, 0, 0.6, 0.05, 0.05, 0.02);
    kit.cone(flag, GOLD, 0.36, 0, 0, 0.1, 0.2).rotation.z = -Math.PI / 2;
    kit.box(flag, GOLD, -0.3, 0, 0, 0.14, 0.2, 0.04, 0.02);
    withoutShadows(flag);
    animate(flag, time => {
      // The angle comes straight from the time and isn't added up, so the frame rate can't change
      // the swing. The vane sways up to 1.4 radians either way and never goes full circle.
      if (!skyStill()) flag.rotation.y = 1.4 * Math.sin(0.35 * time);
    });
    return;
  }
  withoutShadows(kit.mesh(flag, pennant, pennantGeometry(), 0, 0, 0));
  animate(flag, time => {
    if (skyStill()) return;
    // `k` shifts the phase, so the pennants don't flap in step. The added 0.4 is the middle of the
    // sideways swing, which runs from -0.05 to 0.85.
    flag.rotation.set(0.25 * Math.sin(3.3 * time + k), 0.45 * Math.sin(2.1 * time + k) + 0.4, 0);
  });
}

/** A flag: a flat triangle that shows from both sides. */
function pennantGeometry(): BufferGeometry {
  // Both lists hold the same three corners, but the second swaps the last two. That reverses the
  // winding, so one triangle faces each way. The edge at x = 0 lies along the pole.
  const front = [0, 0.15, 0, 0, -0.15, 0, 0.55, 0, 0];
  const back = [0, 0.15, 0, 0.55, 0, 0, 0, -0.15, 0];
  return indexedGeometry([...front, ...back], [0, 1, 2, 3, 4, 5]);
}
