// A small picture of a 3D scene as lines of text: flat colours without light, a letter for each of 64.

import {
  type Camera,
  Color,
  type InstancedMesh,
  Matrix4,
  type Mesh,
  type Object3D,
  ShaderMaterial,
} from 'three';
import { BARE, type InkOf, Raster } from './Raster';
import type { Size } from './standIns/page';

/** In layout pixels, from one letter to the next: letters are twice as high as wide. */
export const LETTER = { width: 6, height: 12 };
const LETTERS = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+-';
const NOTHING = '.';
/** Fainter veils are left out, and so are glows, which have a shader of their own. */
const VEIL = 0.3;
/** Guests come by chance. */
const GUEST = /^visitor-/;

interface Paint {
  color?: Color;
  vertexColors: boolean;
}

export function flatPicture(scene: Object3D, camera: Camera, { width, height }: Size): string[] {
  scene.updateMatrixWorld();
  camera.updateMatrixWorld();
  const [columns, rows] = [Math.floor(width / LETTER.width), Math.floor(height / LETTER.height)];
  const view = new Matrix4().multiplyMatrices(camera.projectionMatrix, camera.matrixWorldInverse);
  const raster = new Raster(columns, rows, view);
  const draw = (node: Object3D) => {
    if (!node.visible || GUEST.test(node.name)) return;
    const { isMesh, material } = node as Mesh;
    const look = [material].flat()[0];
    if (
      isMesh &&
      look.visible &&
      !(look instanceof ShaderMaterial) &&
      !(look.transparent && look.opacity < VEIL)
    )
      raster.draw(node as Mesh, look, inkOf(node as InstancedMesh, look as unknown as Paint));
    node.children.forEach(draw);
  };
  draw(scene);
  const letters = Array.from(raster.inks, ink => (ink === BARE ? NOTHING : LETTERS[ink])).join('');
  return Array.from({ length: rows }, (_, row) => letters.slice(row * columns, (row + 1) * columns));
}

const tint = new Color();
const more = new Color();

const inkOf =
  ({ geometry, instanceColor }: InstancedMesh, { color, vertexColors }: Paint): InkOf =>
  (corner, instance) => {
    tint.set(0xffffff);
    if (color) tint.copy(color);
    if (vertexColors) tint.multiply(more.fromBufferAttribute(geometry.attributes.color, corner));
    if (instanceColor) tint.multiply(more.fromBufferAttribute(instanceColor, instance));
    const { r, g, b } = tint.convertLinearToSRGB();
    return [r, g, b].reduce((ink, part) => 4 * ink + Math.round(3 * Math.min(1, Math.max(0, part))), 0);
  };

/** Red, green and blue of a letter, for whoever paints it. */
export function colourOf(letter: string): [number, number, number] {
  const ink = LETTERS.indexOf(letter);
  return ink < 0 ? [0, 0, 0] : [85 * (ink >> 4), 85 * ((ink >> 2) & 3), 85 * (ink & 3)];
}
