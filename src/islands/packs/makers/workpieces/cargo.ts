// A barge with its crates aboard.

import { SIDES } from '../../../../world/kit/shapes';
import { CORAL, crate, crateHeightScale, MAKER_COLORS, MAKER_PALETTE, type WorkBuilder } from '../pieces';
import { openHull } from './hull';

const { cream, wood, slate, brass } = MAKER_PALETTE;

export const cargo: WorkBuilder = (kit, root) => {
  const group = kit.group(root);
  const hull = openHull(kit, group);
  hull.name = 'cargo-hull';
  // Length and width grow by 15 percent while the depth stays as it was.
  hull.scale.set(1.15, 1, 1.15);
  hull.position.y = -0.3;
  for (const side of SIDES) {
    for (const z of [-0.43, 0.43]) kit.box(group, wood, 0.72 * side, -0.12, z, 0.84, 0.12, 0.06, 0.02);
    for (const x of [0.3, 1.14]) kit.box(group, wood, x * side, -0.12, 0, 0.06, 0.12, 0.86, 0.02);
  }
  kit.box(group, cream, 0, 0.1, -0.3, 0.42, 0.6, 0.42, 0.06);
  kit.box(group, CORAL, 0, 0.44, -0.3, 0.54, 0.1, 0.54, 0.04);
  kit.box(group, slate, 0, 0.18, -0.08, 0.26, 0.2, 0.05, 0.02);
  kit.box(group, wood, 1.22, -0.1, 0, 0.36, 0.1, 0.5, 0.03).name = 'cargo-stern-deck';
  kit.cylinder(group, slate, 1.2, 0, 0, 0.11, 0.14, 0.12).name = 'cargo-crane-foot';
  kit.cylinder(group, brass, 1.2, 0.7, 0, 0.05, 0.07, 1.8).name = 'cargo-crane-column';
  // The arm runs from x 0.05 to 1.25, so it meets the column at 1.2 and reaches out over the line
  // at 0.12. The line's top, at 1.53, ends inside the arm.
  kit.box(group, brass, 0.65, 1.55, 0, 1.2, 0.08, 0.08, 0.03);
  kit.cylinder(group, slate, 0.12, 1.28, 0, 0.015, 0.015, 0.5);
  kit.torus(group, slate, 0.12, 0.98, 0, 0.07, 0.02);
  // Crates come in pairs that share a slot, even ones on the negative x side and odd ones mirrored
  // across. Crate 5 has slot 2, so it lands at x 0.54 and z 0, while crates 2 and 3 have slot 1
  // and lie at x -0.9 and 0.9 with z -0.27.
  for (let i = 0; i < 6; i++) {
    const slot = Math.floor(i / 2);
    const box = crate(kit, group, i, MAKER_COLORS[i]);
    const height = 0.43 * crateHeightScale(i);
    const x = 0.72 + ((slot % 2) - 0.5) * 0.36;
    box.name = `cargo-crate-${i}`;
    box.scale.set(0.43, height, 0.43);
    // Adding 0.35 of the height keeps the level y = -0.35 of a crate's own shape at -0.3475, so
    // tall and low crates stand on the same plane.
    box.position.set(i % 2 ? x : -x, -0.3475 + 0.35 * height, (Math.floor(slot / 2) - 1) * 0.27);
  }
  return [group];
};
