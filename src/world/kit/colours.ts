import { Color } from 'three';

/** A colour between two others: the first at 0, the second at 1. */
export const mixColours = (from: number, to: number, part: number): number =>
  new Color(from).lerp(new Color(to), part).getHex();

/** The colour made darker by a `light` below 1, or lighter by one above. */
export const shaded = (colour: number, light: number): number =>
  new Color(colour).multiplyScalar(light).getHex();
