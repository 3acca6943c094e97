// Paper that takes ink: a flat mesh whose texture is painted by hand, stroke by stroke.

import {
  CanvasTexture,
  Mesh,
  MeshStandardMaterial,
  type Object3D,
  PlaneGeometry,
  SRGBColorSpace,
} from 'three';
import type { ActivityStage } from '../ActivityStage';
import type { PaperPoint, Stroke } from './rules';

const PAPER_COLOR = '#fff9e8';
const FLOWER_HEART = '#ffd57c';
const MOST_ANISOTROPY = 4;
/** The room's light is dim and a little green: the tint evens it out, so that paper is white and paint true. */
const PAPER_TINT = [0.94, 0.89, 1.01] as const;
const PAPER_GLOW = 0.35;
const STAMP = { leastHeight: 0.018, perWidth: 1.8 };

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
  const material = new MeshStandardMaterial({
    map: texture,
    roughness: 0.95,
    emissive: 0xffffff,
    emissiveMap: texture,
    emissiveIntensity: PAPER_GLOW,
  });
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
  for (const stroke of strokes) inkStroke(surface, stroke, 0);
  texture.needsUpdate = true;
}

/** Adds what the stroke's newest point brings, so that the paint keeps up with the finger. */
export function extendStroke(surface: PaintingSurface, stroke: Stroke): void {
  inkStroke(surface, stroke, stroke.points.length - 1);
  surface.texture.needsUpdate = true;
}

function context({ canvas }: PaintingSurface): CanvasRenderingContext2D {
  const ink = canvas.getContext('2d');
  if (!ink) throw new Error('The paper takes no ink');
  return ink;
}

/** Paints the stroke from one of its points on. */
function inkStroke(surface: PaintingSurface, { color, width, tool, points }: Stroke, first: number): void {
  const { canvas } = surface;
  const ink = context(surface);
  const thickness = Math.max(1, width * canvas.height);
  const line = points.map(({ x, y }) => ({ x: x * canvas.width, y: y * canvas.height }));
  ink.fillStyle = ink.strokeStyle = `#${color.toString(16).padStart(6, '0')}`;
  if (tool && tool !== 'brush') {
    const size = Math.max(STAMP.leastHeight * canvas.height, STAMP.perWidth * thickness);
    for (const point of line.slice(first)) stamp(ink, tool, point, size);
    return;
  }
  if (line.length === 1) return disc(ink, line[0], thickness / 2);
  // A new point also bends the piece before it.
  const start = Math.max(0, first - 2);
  ink.lineCap = ink.lineJoin = 'round';
  ink.lineWidth = thickness;
  ink.beginPath();
  ink.moveTo(line[start].x, line[start].y);
  for (let end = start + 1; end < line.length; end++) curveTo(ink, line, end);
  ink.stroke();
}

/** A slow tablet sees a finger only a few times a second; what was a circle should be round all the same. */
function curveTo(ink: CanvasRenderingContext2D, line: readonly PaperPoint[], end: number): void {
  const [from, to] = [line[end - 1], line[end]];
  const [leaving, arriving] = [heading(line, end - 1), heading(line, end)];
  const reach = Math.hypot(to.x - from.x, to.y - from.y) / 3;
  ink.bezierCurveTo(
    from.x + reach * leaving.x,
    from.y + reach * leaving.y,
    to.x - reach * arriving.x,
    to.y - reach * arriving.y,
    to.x,
    to.y,
  );
}

/** Where the line heads at one of its points: between how it comes and how it goes on, so a sharp turn stays one. */
function heading(line: readonly PaperPoint[], index: number): PaperPoint {
  const pieces = [index, index + 1].filter(end => end > 0 && end < line.length);
  const sum = { x: 0, y: 0 };
  for (const end of pieces) {
    const [x, y] = [line[end].x - line[end - 1].x, line[end].y - line[end - 1].y];
    const length = Math.hypot(x, y) * pieces.length || 1;
    sum.x += x / length;
    sum.y += y / length;
  }
  return sum;
}

function disc(ink: CanvasRenderingContext2D, { x, y }: PaperPoint, radius: number): void {
  ink.beginPath();
  ink.arc(x, y, radius, 0, 2 * Math.PI);
  ink.fill();
}

function stamp(
  ink: CanvasRenderingContext2D,
  tool: Stroke['tool'],
  { x, y }: PaperPoint,
  size: number,
): void {
  const around = (angle: number, distance: number) => ({
    x: x + distance * Math.cos(angle),
    y: y + distance * Math.sin(angle),
  });
  if (tool === 'star') {
    ink.beginPath();
    for (let corner = 0; corner < 10; corner++) {
      const point = around((corner * Math.PI) / 5 - Math.PI / 2, corner % 2 ? 0.43 * size : size);
      ink.lineTo(point.x, point.y);
    }
    ink.fill();
  } else if (tool === 'flower') {
    for (let petal = 0; petal < 5; petal++)
      disc(ink, around((petal * 2 * Math.PI) / 5, 0.6 * size), 0.43 * size);
    const color = ink.fillStyle;
    ink.fillStyle = FLOWER_HEART;
    disc(ink, { x, y }, 0.29 * size);
    ink.fillStyle = color;
  } else {
    disc(ink, { x, y }, 0.45 * size);
    disc(ink, { x: x + 0.7 * size, y: y - 0.7 * size }, 0.2 * size);
  }
}
