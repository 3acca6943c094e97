// Sweets as large as trees and posts, for the decks of the cotton-candy island.

import { CircleGeometry, type Mesh } from 'three';
import { ball, tubeAlong, turned } from '../../../../world/kit/drawn';
import { seededRandom } from '../../../../world/kit/random';
import { TAU } from '../../../../world/kit/shapes';
import type { Site } from './furniture';

/** The colours of gumdrops. */
export const JELLY = { pink: 0xfd9fbe, mint: 0x93dcb0, lilac: 0xc2a6f0, lemon: 0xffd685 };
const SUGAR = 0xfff3e2;
const LEMON = 0xfff2cc;
const PAPER = 0xfff1dc;
const SWEETS = [0xff8fb5, 0x7fd6e6, 0xffcf63, 0xb48cf0];
const SWIRL = { turns: 2.1, steps: 13 };
const CANE = { radius: 0.17, band: 0.42, hook: 0.5 };
/** The outline of a gumdrop that is 1 in radius: radius and height. */
const GUMDROP = [
  [1, 0],
  [1.02, 0.12],
  [0.92, 0.55],
  [0.78, 0.95],
  [0.55, 1.2],
  [0.25, 1.3],
  [0, 1.32],
] as const;

/** A disc with a white swirl, on a stick. */
export function lollipop(
  { kit, root }: Site,
  x: number,
  z: number,
  height: number,
  colour: number,
  size = 0.9,
): void {
  kit.cylinder(root, PAPER, x, height / 2, z, 0.08, 0.08, height);
  ball(kit, root, colour, [x, height, z], size, size, 0.22);
  const swirl = Array.from({ length: SWIRL.steps }, (_, i) => {
    const part = i / (SWIRL.steps - 1);
    const angle = part * SWIRL.turns * TAU;
    const radius = size * (0.05 + 0.78 * part);
    // The swirl follows the disc's bulging front.
    const front = 0.22 * Math.sqrt(1 - (radius / size) ** 2);
    return [x + radius * Math.cos(angle), height + radius * Math.sin(angle), z + front] as const;
  });
  tubeAlong(kit, root, SUGAR, swirl, 0.07 * size, 40, 5).castShadow = false;
}

/** A striped post. With `side` its top is a hook that bends to that side. */
export function candyCane(
  { kit, root }: Site,
  x: number,
  z: number,
  height: number,
  colour: number,
  side = 0,
): void {
  const bands = Math.ceil(height / CANE.band);
  const straight = Array.from({ length: bands + 1 }, (_, i) => [x, (height * i) / bands, z] as const);
  const bend = Array.from({ length: side ? 5 : 0 }, (_, i) => {
    const angle = ((i + 1) / 5) * 0.55 * TAU;
    const [across, up] = [CANE.hook * (1 - Math.cos(angle)), CANE.hook * Math.sin(angle)];
    return [x + side * across, height + up, z] as const;
  });
  const points = [...straight, ...bend];
  for (const [i, from] of points.slice(0, -1).entries())
    tubeAlong(kit, root, i % 2 ? SUGAR : colour, [from, points[i + 1]], CANE.radius, 1, 9);
}

/** A soft dome of jelly; several make a bush. */
export function gumdrop(
  { kit, root }: Site,
  x: number,
  z: number,
  size: number,
  colour: number,
  y = 0.15,
): Mesh {
  const drop = turned(kit, root, colour, GUMDROP, 14);
  drop.position.set(x, y, z);
  drop.scale.setScalar(size);
  const gleam = [x - 0.42 * size, y + 0.98 * size, z + 0.62 * size] as const;
  ball(kit, root, 0xffffff, gleam, 0.16 * size, 0.09 * size, 0.08 * size, { far: true }).castShadow = false;
  return drop;
}

/** Two halves with cream between them, as a stool or a pedestal. `height` is that of its top. */
export function macaroon(
  { kit, root }: Site,
  x: number,
  z: number,
  size: number,
  height: number,
  colour: number,
): void {
  const thick = height / 2;
  ball(kit, root, SUGAR, [x, thick, z], 0.94 * size, 0.3 * height, 0.94 * size);
  for (const y of [0.25 * height, 0.75 * height])
    kit.cylinder(root, colour, x, y, z, size, size, 0.4 * height);
}

/** A lawn of green sugar. */
export function meadow(site: Site, x: number, z: number, width: number, depth: number): void {
  site.kit.box(site.root, 0xa9e191, x, 0.14, z, width, 0.16, depth, 0.06);
  pearls(site, x, z, width, depth);
}

/** Sugar pearls, strewn over a lawn. */
export function pearls(
  { kit, root }: Site,
  x: number,
  z: number,
  width: number,
  depth: number,
  y = 0.23,
): void {
  const draw = seededRandom(width);
  for (let k = 0; k < 2.2 * width; k++) {
    const at = [x + (draw() - 0.5) * (width - 0.5), y, z + (draw() - 0.5) * (depth - 0.4)] as const;
    const pearl = ball(kit, root, [0xffffff, 0xffb3cf, 0xffe28c][k % 3], at, 0.08, 0.05, 0.08, { far: true });
    pearl.castShadow = false;
  }
}

/** Icing that has run over an edge, with sweets on it. */
export function icing({ kit, root }: Site, y: number, z: number, width: number): void {
  const count = Math.round(width / 0.55);
  for (let k = 0; k < count; k++) {
    const x = ((k + 0.5) / count - 0.5) * width;
    const long = [0.34, 0.22, 0.44, 0.28][k % 4];
    ball(kit, root, SUGAR, [x, y - 0.5 * long, z], 0.31, long, 0.2, { far: true }).castShadow = false;
    if (k % 3 === 1)
      ball(kit, root, SWEETS[k % SWEETS.length], [x, y + 0.22, z - 0.15], 0.26).castShadow = false;
  }
}

/** The edge of a table cloth: half discs in two colours, which hang down the table's front from the height `top`. */
export function scallops(
  { kit, root }: Site,
  x: number,
  top: number,
  z: number,
  width: number,
  colour: number,
): void {
  const count = Math.round(width / 0.75);
  const apart = width / count;
  const scallop = new CircleGeometry(apart / 2, 12, Math.PI, Math.PI);
  for (let i = 0; i < count; i++) {
    const left = x + (i - (count - 1) / 2) * apart;
    kit.mesh(root, i % 2 ? LEMON : colour, scallop, left, top, z).castShadow = false;
  }
}
