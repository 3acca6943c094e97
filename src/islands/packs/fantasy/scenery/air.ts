// The valley's clear air: a sky that grows bluer towards the top, and colours as pure as in a picture book.

import { type BufferAttribute, Color, Mesh, type Object3D, SphereGeometry } from 'three';
import type { ActivityStage } from '../../../../activities/ActivityStage';
import { hangSky } from '../../../../activities/kits/paintedSky';
import { clamp01 } from '../../../../world/kit/easing';

const DOME = { radius: 152, top: 0x4fabe6, fullAt: 0.34 };
/** How far a colour moves away from grey. */
const PURITY = 1.22;
/** The colours that leaves and stones are drawn towards. Each keeps its own lightness. */
const LEAF = { colour: new Color(0x7bb455), near: 0.8 };
const STONE = { colour: new Color(0xa597c6), near: 0.6 };
/** Anything lighter than this counts as a cloud or a wall, not as a stone, and stays as white as it is. */
const PALE = 0.6;

export function skyDome(stage: ActivityStage, horizon: Color): void {
  const top = new Color(DOME.top);
  const colourAt = (y: number) => horizon.clone().lerp(top, clamp01(y / DOME.radius / DOME.fullAt));
  hangSky(stage.root, new SphereGeometry(DOME.radius, 12, 24), colourAt);
}

/** Repaints all meshes of the scenery that have vertex colours. */
export function purify(scenery: Object3D): void {
  scenery.traverse(part => {
    if (part instanceof Mesh && part.geometry.hasAttribute('color'))
      purifyAll(part.geometry.getAttribute('color'));
  });
}

function purifyAll(colours: BufferAttribute): void {
  const [colour, last, pure] = [new Color(), new Color(), new Color()];
  for (let i = 0; i < colours.count; i++) {
    colour.fromBufferAttribute(colours, i);
    // Most points have the colour of the one before.
    if (i === 0 || !colour.equals(last)) purer(pure.copy(last.copy(colour)));
    pure.toArray(colours.array, 3 * i);
  }
}

function purer(colour: Color): Color {
  const { r, g, b } = colour;
  const light = lightOf(colour);
  const most = Math.max(r, g, b);
  const leafy = clamp01((8 * (g - Math.max(r, b))) / light);
  const stony = light > PALE ? 0 : clamp01((0.5 - (most - Math.min(r, g, b)) / most) / 0.2);
  const grey = new Color(light, light, light);
  colour.lerpColors(grey, colour, 1 + (PURITY - 1) * (1 - leafy));
  comeNear(colour, STONE, stony * (1 - leafy), light);
  comeNear(colour, LEAF, leafy, light);
  return colour.fromArray(colour.toArray().map(clamp01));
}

function comeNear(colour: Color, { colour: aim, near }: typeof LEAF, part: number, light: number): void {
  colour.lerp(aim.clone().multiplyScalar(light / lightOf(aim)), near * part);
}

const lightOf = ({ r, g, b }: Color): number => 0.2126 * r + 0.7152 * g + 0.0722 * b;
