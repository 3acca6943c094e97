// The cog wheels of the harbour clock.

import type { Object3D } from 'three';
import { BLUE, CORAL, MAKER_PALETTE, makerGear, type WorkBuilder } from '../pieces';
import { gearPitchRadius, gearTeeth } from '../rules';

const { cream, wood, brass } = MAKER_PALETTE;

export const gears: WorkBuilder = (kit, root) => {
  kit.box(root, BLUE, 0, 0, -0.27, 2.8, 2.4, 0.5, 0.12).name = 'gear-backboard';
  kit.box(root, wood, 0, -1.25, -0.1, 3, 0.2, 1.1, 0.06);
  const sizes = [2, 0, 1];
  const [p0, p1, p2] = sizes.map(gearPitchRadius);
  // This is the middle between the outer edges of the pitch circles, not between the axles, so the
  // row of wheels is centred on the board. With radii 3, 1 and 2 it is -1, the axles fall at -3, 1
  // and 4, and the edges at -6 and 6.
  const centre = p2 - p0;
  // Neighbouring axles are the sum of their pitch radii apart, so the circles just touch and the
  // teeth can mesh.
  const axles = [-p0 - p1 - centre, -centre, p1 + p2 - centre];
  const movers: Object3D[] = axles.map((x, axle) => {
    kit.cylinder(root, brass, x, 0, 0.16, 0.045, 0.045, 0.62).rotation.x = Math.PI / 2;
    kit.torus(root, cream, x, 0, 0, 0.1, 0.03);
    const gear = makerGear(kit, root, sizes[axle]);
    gear.position.set(x, 0, 0.18);
    // Half a tooth on, so that its teeth lie in the neighbours' gaps.
    gear.rotation.z = axle === 1 ? Math.PI / gearTeeth(sizes[axle]) : 0;
    return gear;
  });
  const crank = kit.group(root, axles[2], 0, 0.48);
  crank.name = 'gear-drive-crank';
  kit.box(crank, brass, 0.15, 0, 0, 0.38, 0.09, 0.07, 0.03);
  kit.sphere(crank, CORAL, 0.31, 0, 0.08, 0.09);
  // The crank shares the third wheel's axle but is a mover of its own, so turning that wheel does
  // not turn it.
  return [...movers, crank];
};
