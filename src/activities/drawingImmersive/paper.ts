// Paper that takes ink: a flat mesh whose texture is painted by hand.

import {
  CanvasTexture,
  Mesh,
  MeshStandardMaterial,
  type Object3D,
  PlaneGeometry,
  SRGBColorSpace,
} from 'three';
import type { ActivityStage } from '../ActivityStage';
import { inkStroke } from './ink';
import type { Stroke } from './rules';

const PAPER_COLOR = '#fff9e8';
const MOST_ANISOTROPY = 4;
/** Undoes the colour of the room's light, so that a line has the very colour of its paint. */
const PAPER_TINT = [1.148, 1.087, 1.239] as const;

export interface PaintingSurface {
  mesh: Mesh;
  canvas: HTMLCanvasElement;
  texture: CanvasTexture;
  material: MeshStandardMaterial;
}

export function makePaintingSurface(
  stage: ActivityStage,
  parent: Object3D,
  width: number,
  height: number,
  resolution = 1024,
): PaintingSurface {
  const canvas = document.createElement('canvas');
  canvas.width = resolution;
  canvas.height = Math.round((resolution * height) / width);
  const texture = new CanvasTexture(canvas);
  texture.colorSpace = SRGBColorSpace;
  texture.anisotropy = Math.min(MOST_ANISOTROPY, stage.renderer.capabilities.getMaxAnisotropy());
  const material = new MeshStandardMaterial({ map: texture, roughness: 0.95, toneMapped: false });
  material.color.setRGB(...PAPER_TINT);
  const mesh = new Mesh(new PlaneGeometry(width, height), material);
  mesh.receiveShadow = true;
  parent.add(mesh);
  return { mesh, canvas, texture, material };
}

export function disposePaintingSurface({ canvas, texture }: PaintingSurface): void {
  texture.dispose();
  canvas.width = 1;
  canvas.height = 1;
}

/** Paints the whole paper anew. */
export function drawStrokes(surface: PaintingSurface, strokes: readonly Stroke[]): void {
  const { canvas, texture } = surface;
  const ink = context(surface);
  ink.fillStyle = PAPER_COLOR;
  ink.fillRect(0, 0, canvas.width, canvas.height);
  for (const stroke of strokes) inkStroke(ink, stroke);
  texture.needsUpdate = true;
}

/** Paints only what the stroke's newest point adds, so that the paint keeps up with the finger. */
export function extendStroke(surface: PaintingSurface, stroke: Stroke): void {
  inkStroke(context(surface), stroke, stroke.points.length - 1);
  surface.texture.needsUpdate = true;
}

function context({ canvas }: PaintingSurface): CanvasRenderingContext2D {
  const ink = canvas.getContext('2d');
  if (!ink) throw new Error('The paper takes no ink');
  return ink;
}
