// Gears that mesh, and a cog wheel for show.

import { ExtrudeGeometry, type Group, type Object3D, Path, Shape } from 'three';
import { wreath } from '../../../../world/kit/drawn';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { TAU } from '../../../../world/kit/shapes';
import { gearPitchRadius, gearTeeth } from '../games/gears/round';
import { namedGroup } from './namedGroup';
import { MAKER_COLORS, MAKER_PALETTE } from './palette';

const { cream, slate, brass } = MAKER_PALETTE;

/**
 * Pitch diameter divided by teeth. The imported radius and tooth count must keep to this ratio, or
 * the teeth drawn here do not fit their spacing.
 */
const GEAR_MODULE = 0.05;
const PRESSURE_ANGLE = (25 * Math.PI) / 180;
/**
 * Taken off a tooth's width along the pitch circle, so that meshing teeth have some play.
 */
const BACKLASH = 0.008;

/** The outline of a gear. All teeth have the same size, so that any two gears mesh. One tooth points along +x. */
export function gearOutline(size: number): { x: number; y: number }[] {
  const pitch = gearPitchRadius(size);
  const teeth = gearTeeth(size);
  // The flanks unroll from this circle, about 0.906 of the pitch radius. From here to the root the
  // side of the tooth is a straight line.
  const base = pitch * Math.cos(PRESSURE_ANGLE);
  const root = pitch - 1.2 * GEAR_MODULE;
  const tip = pitch + 0.8 * GEAR_MODULE;
  const step = TAU / teeth;
  const involute = (radius: number) => {
    // The lower limit of 0 guards against a tiny negative number on the base circle, which would
    // turn into NaN.
    const u = Math.sqrt(Math.max(0, (radius / base) ** 2 - 1));
    return u - Math.atan(u);
  };
  // The involute term is zero on the pitch circle, positive below it and negative above, so a
  // tooth is wide at its base and narrow at its tip.
  const halfTooth = (radius: number) =>
    (Math.PI / teeth - BACKLASH / pitch) / 2 + involute(pitch) - involute(radius);

  const outline: { x: number; y: number }[] = [];
  const add = (radius: number, angle: number) =>
    outline.push({ x: radius * Math.cos(angle), y: radius * Math.sin(angle) });
  const flank = (f: number) => base + ((tip - base) * f) / 7;
  for (let k = 0; k < teeth; k++) {
    const centre = k * step;
    // The valley begins where the previous tooth ended and stops at this tooth's base, in three
    // equal parts along the root circle.
    for (let f = 0; f <= 3; f++)
      add(root, centre - step + halfTooth(base) + ((step - 2 * halfTooth(base)) * f) / 3);
    add(base, centre - halfTooth(base));
    for (let f = 1; f <= 7; f++) add(flank(f), centre - halfTooth(flank(f)));
    for (let f = 1; f <= 4; f++) add(tip, centre - halfTooth(tip) + (2 * halfTooth(tip) * f) / 4);
    // Mirrors the way up. It starts at 6 because the tip arc has already placed the corner at 7.
    for (let f = 6; f >= 0; f--) add(flank(f), centre + halfTooth(flank(f)));
    add(root, centre + halfTooth(base));
  }
  return outline;
}

export function makerGear(kit: MeshKit, parent: Object3D, size: number): Group {
  const gear = namedGroup(kit, parent, `maker-gear-${size}`);
  const shape = new Shape();
  gearOutline(size).forEach(({ x, y }, i) => {
    if (i) shape.lineTo(x, y);
    else shape.moveTo(x, y);
  });
  shape.closePath();
  shape.holes.push(new Path().absarc(0, 0, 0.055, 0, TAU, true));
  const teeth = new ExtrudeGeometry(shape, { depth: 0.18, bevelEnabled: false, curveSegments: 6 });
  // Centres the 0.18 of depth on z = 0, which puts the front face at 0.09, level with the rings.
  // The size must be a valid index of MAKER_COLORS.
  kit.mesh(gear, MAKER_COLORS[size], teeth.translate(0, 0, -0.09), 0, 0, 0).name = 'gear-teeth';
  kit.torus(gear, cream, 0, 0, 0.09, 0.4 * gearPitchRadius(size), 0.045);
  kit.torus(gear, slate, 0, 0, 0.09, 0.068, 0.025);
  return gear;
}

/** A cog wheel with ten teeth that faces +z. It does not mesh with the gears above. */
export function cogWheel(kit: MeshKit, parent: Object3D, radius = 0.65, colour: number = brass): Group {
  const wheel = kit.group(parent);
  // The cylinder's axis is turned from y to z. Teeth and hub scale with the radius, while the
  // thickness stays the same.
  kit.cylinder(wheel, colour, 0, 0, 0, radius, radius, 0.18).rotation.x = Math.PI / 2;
  wreath(10, radius, (x, y) => kit.box(wheel, colour, x, y, 0, 0.38 * radius, 0.3 * radius, 0.22, 0.05));
  kit.torus(wheel, cream, 0, 0, 0.09, 0.4 * radius, 0.05);
  kit.sphere(wheel, slate, 0, 0, 0.1, 0.16 * radius, 0.16 * radius, 0.05);
  return wheel;
}
