// A marble run.

import { turned } from '../../../../world/kit/drawn';
import { MAKER_COLORS, MAKER_PALETTE, PURPLE, type WorkBuilder } from '../pieces';

const { darkWood, linen, brass } = MAKER_PALETTE;

export const marble: WorkBuilder = (kit, root) => {
  for (const x of [-1.1, 1.1]) {
    kit.box(root, darkWood, x, -0.44, -0.8, 0.13, 3.58, 0.13, 0.04).name = 'marble-support-post';
    kit.box(root, darkWood, x, -2.2, -0.6, 0.24, 0.12, 0.9, 0.04).name = 'marble-support-foot';
  }
  const ramps = [0.8, -0.3, -1.4].map((y, i) => {
    kit.box(root, darkWood, 0, y, -0.8, 2.2, 0.1, 0.1, 0.03).name = 'marble-support-crossbar';
    kit.cylinder(root, darkWood, 0, y, -0.4, 0.08, 0.08, 0.8).rotation.x = Math.PI / 2;
    // The crossbar and its arm stay in the root, so tilting a ramp leaves its support straight.
    const ramp = kit.group(root, 0, y);
    ramp.name = `marble-ramp-${i}`;
    // A negative turn lowers the right end. The top and bottom ramps drop to the right and the
    // middle one to the left, which ends the run on the side of the cup.
    ramp.rotation.z = i === 1 ? 0.18 : -0.18;
    kit.box(ramp, MAKER_COLORS[i], 0, 0, 0, 2.45, 0.15, 0.6, 0.05);
    for (const z of [-0.32, 0.32]) kit.box(ramp, linen, 0, 0.08, z, 2.45, 0.2, 0.05, 0.02);
    return ramp;
  });
  const cup = kit.group(root, 1.25, -0.8);
  cup.name = 'marble-catch-cup';
  turned(kit, cup, PURPLE, [
    [0, -1.42],
    [0.4, -1.42],
    [0.47, -1.075],
    [0.42, -1.075],
    [0.35, -1.37],
    [0, -1.37],
  ]);
  // The marble's place in the top ramp's own space, near its upper end. The 0.275 is half the
  // board's thickness, 0.075, plus the marble's radius, 0.2, so it rests on the surface.
  const [along, above] = [-1.12, 0.275];
  // Has to equal the top ramp's rotation. Turning the point by it and adding the ramp's height of
  // 0.8 gives about (-1.05, 1.27).
  const tilt = -0.18;
  const ball = kit.sphere(
    root,
    brass,
    Math.cos(tilt) * along - Math.sin(tilt) * above,
    0.8 + Math.sin(tilt) * along + Math.cos(tilt) * above,
    0,
    0.2,
  );
  ball.name = 'rolling-marble';
  return [...ramps, ball];
};
