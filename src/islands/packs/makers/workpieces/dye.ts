// Cloths drying over the dye tub.

import type { Group, Object3D } from 'three';
import { rodBetween, turned } from '../../../../world/kit/drawn';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { SIDES, TAU } from '../../../../world/kit/shapes';
import { BLUE, CORAL, MAKER_PALETTE, SECONDARY_DYE_COLORS, type WorkBuilder } from '../pieces';

const { wood, darkWood, linen, gold } = MAKER_PALETTE;

export const dye: WorkBuilder = (kit, root) => {
  for (const x of [-1.3, 1.7]) kit.cylinder(root, darkWood, x, 0.75, -0.8, 0.06, 0.08, 3.3);
  kit.box(root, darkWood, 0.2, 2.3, -0.8, 3.2, 0.1, 0.1, 0.04);
  const vat = kit.group(root, 0, -0.2, 0.1);
  // The outline climbs the outer wall, crosses the rim and stops just inside it at radius 0.87, so
  // the tub has no inner wall. The liquid disc has to cover that opening.
  turned(kit, vat, darkWood, [
    [0, -0.65],
    [0.8, -0.65],
    [0.95, 0.65],
    [0.89, 0.65],
    [0.87, 0.6],
  ]);
  // Twelve staves stand 30 degrees apart and lean outwards with the wall, from radius 0.8 at the
  // foot to 0.96 at the rim.
  for (let i = 0; i < 12; i++) {
    const angle = (i * TAU) / 12;
    const [x, z] = [Math.cos(angle), Math.sin(angle)];
    rodBetween(kit, vat, wood, [0.8 * x, -0.65, 0.8 * z], [0.96 * x, 0.65, 0.96 * z], 0.05);
  }
  // The wall widens upwards, so the upper hoop needs the larger radius. Both lie a little over
  // 0.04 outside the wall, and the quarter turn lays them flat.
  for (const { y, radius } of [
    { y: -0.4, radius: 0.87 },
    { y: 0.5, radius: 0.98 },
  ])
    kit.torus(vat, gold, 0, y, 0, radius, 0.04).rotation.x = Math.PI / 2;
  // With the vat at y -0.2, the inner edge of its outline is at 0.4, which is exactly the
  // underside of this disc. The radius and the z of 0.1 must follow the vat too.
  kit.cylinder(root, 0xa1d8df, 0, 0.41, 0.1, 0.87, 0.87, 0.02).name = 'dye-liquid-surface';

  // The table, tray, rollers and side posts all take this x, so the wringer shifts as one, except
  // for the crank, which has its own.
  const x = 1.27;
  kit.box(root, wood, x, 0.72, 0.55, 1.1, 0.12, 1.9, 0.04).name = 'dye-wringer-table';
  for (const z of [-0.3, 1.4]) kit.box(root, darkWood, x, -0.1, z, 0.9, 1.55, 0.1, 0.03);
  kit.box(root, linen, x, 0.96, 0.68, 0.85, 0.06, 0.95, 0.02).name = 'dye-receiving-tray';
  // These posts bridge the gap from the table's top at 0.78 to the tray's underside at 0.93, with
  // a little overlap at both ends.
  for (const side of SIDES)
    for (const z of [0.28, 1.08])
      kit.box(root, darkWood, x + 0.36 * side, 0.855, z, 0.06, 0.16, 0.06).name = 'dye-receiving-tray-post';
  // Two rollers of radius 0.12 with centres 0.3 apart leave a gap of 0.06, enough for the cloth's
  // thickness of 0.035.
  const rollers = [0.86, 1.16].map(y => {
    const roller = kit.cylinder(root, BLUE, x, y, 0, 0.12, 0.12, 0.86);
    roller.rotation.z = Math.PI / 2;
    roller.name = 'dye-wringer-roller';
    return roller;
  });
  for (const side of SIDES) kit.box(root, darkWood, x + 0.5 * side, 1.05, 0, 0.1, 0.75, 0.2, 0.03);
  // The group's origin is at the lower end of the handle, level with the gap between the rollers,
  // so a turn about x swings the knob round it.
  const crank = kit.group(root, 1.88, 1, 0);
  kit.box(crank, gold, 0, 0.2, 0, 0.06, 0.44, 0.08, 0.02);
  kit.sphere(crank, CORAL, 0.05, 0.4, 0, 0.09);

  const cloths = SECONDARY_DYE_COLORS.map((colour, i) => {
    const cloth = dyeCloth(kit, root, colour);
    cloth.name = `dyed-cloth-${i}`;
    // Colours 0, 1 and 2 hang at x -0.8, 0 and 0.8. The pegs are children of the cloth and leave
    // the bar with it.
    cloth.position.set(0.8 * (i - 1), 1.9, -0.7);
    for (const side of SIDES) kit.box(cloth, darkWood, 0.22 * side, 0.38, 0, 0.05, 0.14, 0.07, 0.02);
    return cloth;
  });
  // The order is part of the contract, since movers are told apart by position. Empty groups hold
  // places 0, 4 and 5, which leaves the crank at 1, the rollers at 2 and 3 and the cloths from 6
  // on.
  return [kit.group(root), crank, ...rollers, kit.group(root), kit.group(root), ...cloths];
};

function dyeCloth(kit: MeshKit, parent: Object3D, colour: number): Group {
  const cloth = kit.group(parent);
  kit.box(cloth, colour, 0, 0, 0, 0.62, 0.7, 0.035, 0.015).name = 'dye-cloth-fabric';
  // The hems are 0.045 thick against 0.035 for the fabric, so they stand out on both faces instead
  // of flickering in the same plane.
  for (const side of SIDES) kit.box(cloth, linen, 0.25 * side, 0, 0, 0.035, 0.7, 0.045, 0.01);
  return cloth;
}
