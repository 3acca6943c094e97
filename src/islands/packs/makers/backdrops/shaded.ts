import { Color } from 'three';

/** The colour a little lighter or darker. */
export const shaded = (colour: number, light: number): number =>
  new Color(colour).multiplyScalar(light).getHex();
