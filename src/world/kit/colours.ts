import { Color } from 'three';

/** From one colour a part of the way to another, as light mixes. */
export const mixColours = (from: number, to: number, part: number): number =>
  new Color(from).lerp(new Color(to), part).getHex();

/** The colour a little lighter or darker. */
export const shaded = (colour: number, light: number): number =>
  new Color(colour).multiplyScalar(light).getHex();
