// A music box with its drum and pins.

import { CORAL, MAKER_PALETTE, makerBird, PURPLE, type WorkBuilder } from '../pieces';

const { cream, wood, brass } = MAKER_PALETTE;

export const musicbox: WorkBuilder = (kit, root) => {
  kit.box(root, PURPLE, 0, -0.5, 0, 2.5, 0.8, 1.6, 0.1);
  kit.box(root, cream, 0, -0.06, 0, 2.35, 0.14, 1.45, 0.03);
  const lid = kit.box(root, PURPLE, 0, 0.73, -0.66, 2.5, 1.5, 0.13, 0.06);
  lid.name = 'musicbox-lid';
  // The lid leans back by turning about its own middle, not about a hinge at its lower edge.
  lid.rotation.x = -0.2;
  kit.box(root, wood, 0, 0.35, 0.28, 2.2, 1.25, 0.1, 0.04);
  // Two rows of four, counted from the lower left. Peg 5 is in column 1 of the upper row, at
  // (-0.25, 0.6). Each peg has its own group, so it can move without the board.
  const pegs = Array.from({ length: 8 }, (_, i) => {
    const peg = kit.group(root, ((i % 4) - 1.5) * 0.5, 0.1 + Math.floor(i / 4) * 0.5, 0.48);
    kit.cylinder(peg, brass, 0, 0, 0, 0.1, 0.1, 0.25).rotation.x = Math.PI / 2;
    kit.sphere(peg, cream, 0, 0, 0.17, 0.15, 0.15, 0.08);
    return peg;
  });
  kit.cylinder(root, brass, 0, 1.35, -0.2, 0.04, 0.05, 1.05).name = 'musicbox-bird-shaft';
  const bird = makerBird(kit, root).root;
  bird.position.set(0, 1.85, -0.2);
  bird.scale.setScalar(1.1);
  kit.cylinder(root, brass, 1.29, -0.3, 0, 0.06, 0.06, 0.3).rotation.z = Math.PI / 2;
  // The pivot lies near the outer end of the axle at x 1.42, so a turn about x swings the knob
  // round the axle.
  const crank = kit.group(root, 1.42, -0.3, 0);
  kit.box(crank, brass, 0, 0.05, 0, 0.06, 0.65, 0.1, 0.03);
  kit.sphere(crank, CORAL, 0.05, 0.34, 0, 0.11);
  // Pegs take places 0 to 7, the bird 8 and the crank 9. The bird's shaft stays in the root and
  // does not follow it.
  return [...pegs, bird, crank];
};
