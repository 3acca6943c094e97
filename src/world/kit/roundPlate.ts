// A round slab with a soft rim and enough sides that no corner shows when an island fills the screen.

import { type BufferGeometry, LatheGeometry, Vector2 } from 'three';
import { TAU } from './shapes';

const SIDES = 96;
const RIM = 0.07;
const RIM_STEPS = 3;

/** Like a cylinder of these measures, but with the soft rim. It lies flat around the origin. */
export function roundPlateGeometry(radiusTop: number, radiusBottom: number, height: number): BufferGeometry {
  const rim = Math.min(RIM, height / 2, radiusTop / 2);
  // A side that leans inwards below is lit as if it stood upright, or it would look nearly black.
  const slope = Math.atan2(Math.max(0, radiusBottom - radiusTop), height);
  const profile = [
    // Closed below, or light would fall through into its shadow.
    { point: new Vector2(0, -height / 2), out: 0, up: -1 },
    { point: new Vector2(radiusBottom, -height / 2), out: Math.cos(slope), up: Math.sin(slope) },
  ];
  for (let i = 0; i <= RIM_STEPS; i++) {
    const angle = slope + (i / RIM_STEPS) * (TAU / 4 - slope);
    const out = Math.cos(angle);
    const up = Math.sin(angle);
    const point = new Vector2(radiusTop - rim + rim * out, height / 2 - rim + rim * up);
    profile.push({ point, out, up });
  }
  profile.push({ point: new Vector2(0, height / 2), out: 0, up: 1 });

  const plate = new LatheGeometry(
    profile.map(({ point }) => point),
    SIDES,
  );
  const normals = plate.getAttribute('normal');
  for (let i = 0; i < normals.count; i++) {
    const { out, up } = profile[i % profile.length];
    const angle = (Math.floor(i / profile.length) / SIDES) * TAU;
    normals.setXYZ(i, out * Math.sin(angle), up, out * Math.cos(angle));
  }
  return plate;
}
