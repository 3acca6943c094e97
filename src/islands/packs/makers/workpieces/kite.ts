// A kite on its line.

import { Shape, Vector3 } from 'three';
import { type Point, rodBetween } from '../../../../world/kit/drawn';
import { kiteRibbon, kiteSpar, MAKER_COLORS, MAKER_PALETTE, thin, type WorkBuilder } from '../pieces';

const { darkWood, linen, brass } = MAKER_PALETTE;

/**
 * Used twice, for the kite itself and for the point where the line is tied to it, so that the two
 * stay together.
 */
const KITE_SCALE = 0.9;

const LINE_SEGMENTS = 16;

export const kite: WorkBuilder = (kit, root) => {
  const stand = kit.group(root, 0, -1.8, -0.25);
  kit.box(stand, darkWood, 0, 0, 0, 1.5, 0.16, 0.9, 0.05);
  kit.cylinder(stand, darkWood, 0, 1.65, 0, 0.05, 0.07, 3.3);
  kit.box(stand, brass, 0, 3.14, 0.1, 0.14, 0.12, 0.26, 0.03);

  const flyer = kit.group(root);
  flyer.name = 'tethered-kite';
  flyer.scale.setScalar(KITE_SCALE);
  const sail = kit.group(flyer, 0, 0.3);
  const corners = [
    [0, 1.2],
    [0.85, 0],
    [0, -1.2],
    [-0.85, 0],
  ];
  // Each panel is a triangle from the middle of the sail to one corner and the next. The remainder
  // wraps the last one round: panel 3 goes from (-0.85, 0) back to (0, 1.2).
  corners.forEach(([x, y], panel) => {
    const [nextX, nextY] = corners[(panel + 1) % 4];
    const outline = new Shape().moveTo(0, 0).lineTo(x, y).lineTo(nextX, nextY).closePath();
    kit.mesh(sail, MAKER_COLORS[panel], thin(outline, 0.055), 0, 0, 0);
  });
  for (const crosswise of [0, 1]) kiteSpar(kit, sail, crosswise).position.z = 0.1;
  kit.cylinder(flyer, linen, 0, -1.23, 0, 0.014, 0.014, 1.13);
  // The ribbons hang 0.3 apart down the tail, and the sine moves them slightly sideways: x is 0,
  // then about 0.084, then about 0.091.
  for (let r = 0; r < 3; r++)
    kiteRibbon(kit, flyer, MAKER_COLORS[r]).position.set(0.1 * Math.sin(r), -0.86 - 0.3 * r, 0.05);
  kit.torus(flyer, darkWood, 0, 0.3, 0.15, 0.05, 0.015);

  // The drum and its flanges are in this group and can turn about its middle. The base is put in
  // the root instead, so it stays still.
  const reel = kit.group(root, -1.05, -1.5, 0.75);
  kit.box(root, darkWood, -1.05, -1.76, 0.75, 0.5, 0.14, 0.6, 0.04);
  kit.cylinder(reel, linen, 0, 0, 0, 0.22, 0.22, 0.3).rotation.x = Math.PI / 2;
  for (const z of [-0.18, 0.18])
    kit.cylinder(reel, darkWood, 0, 0, z, 0.27, 0.27, 0.05).rotation.x = Math.PI / 2;

  const from = new Vector3(-1.05, -1.5, 0.94);
  // This is the small ring on the kite, (0, 0.3, 0.15) in the flyer's own space. The flyer stands
  // unturned at the root's origin, so scaling alone converts it, to (0, 0.27, 0.135).
  const to = new Vector3(0, 0.3, 0.15).multiplyScalar(KITE_SCALE);
  // A point on the line for k from 0 at the reel to 1 at the kite. The sine is zero at both ends,
  // so they stay tied, and largest in the middle: at k = 0.5 the straight height of -0.615 sags to
  // -0.755.
  const linePoint = (k: number): Point => {
    const { x, y, z } = from.clone().lerp(to, k);
    return [x, y - 0.14 * Math.sin(Math.PI * k), z];
  };
  // Segment s spans s/16 to (s + 1)/16, so each one starts where the one before it ended and the
  // line has no gaps.
  const line = Array.from({ length: LINE_SEGMENTS }, (_, s) => {
    const segment = rodBetween(
      kit,
      root,
      linen,
      linePoint(s / LINE_SEGMENTS),
      linePoint((s + 1) / LINE_SEGMENTS),
      0.013,
    );
    segment.name = 'kite-tether';
    return segment;
  });
  // The kite is first, the reel second, and the 16 line segments follow from reel to kite.
  return [flyer, reel, ...line];
};
