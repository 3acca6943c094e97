// Draws a 3D scene as lines of text, in flat colours without light. There are 64 colours, each with a letter of its
// own.

import { type Camera, type InstancedMesh, type Mesh, type Object3D, ShaderMaterial } from 'three';
import { colourAt, type Paint } from './colourAt';
import { BARE, type InkOf, Raster } from './Raster';
import type { Size } from './standIns/page';

/** The size of a letter in layout pixels. */
const LETTER = { width: 6, height: 12 };
const LETTERS = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+-';
const NOTHING = '.';
/** Transparent surfaces with less opacity than this are left out. So are glows, which have shaders of their own. */
const VEIL = 0.3;
/** Guests are left out, since they come by chance. */
const GUEST = /^visitor-/;

export function flatPicture(scene: Object3D, camera: Camera, { width, height }: Size): string[] {
  scene.updateMatrixWorld();
  camera.updateMatrixWorld();
  const [columns, rows] = [Math.floor(width / LETTER.width), Math.floor(height / LETTER.height)];
  const raster = new Raster(columns, rows, camera);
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

const inkOf =
  (mesh: InstancedMesh, paint: Paint): InkOf =>
  (corner, instance) => {
    const { r, g, b } = colourAt(mesh, paint, corner, instance).convertLinearToSRGB();
    return [r, g, b].reduce((ink, part) => 4 * ink + Math.round(3 * Math.min(1, Math.max(0, part))), 0);
  };

/** The red, green and blue of a letter's colour. */
export function colourOf(letter: string): [number, number, number] {
  const ink = LETTERS.indexOf(letter);
  return ink < 0 ? [0, 0, 0] : [85 * (ink >> 4), 85 * ((ink >> 2) & 3), 85 * (ink & 3)];
}
