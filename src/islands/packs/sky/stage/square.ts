// The square of the cloud city that four games are played on: rings of warm stones between two lawns with trees,
// flowers and a white fence.

import { BufferGeometry, Color, Float32BufferAttribute } from 'three';
import { flower } from '../../../../activities/kits/flowers';
import type { Point } from '../../../../world/kit/drawn';
import { seededRandom } from '../../../../world/kit/random';
import { SIDES, TAU, withoutShadows } from '../../../../world/kit/shapes';
import type { Site } from './furniture';
import { LEAVES, roundTree } from './greenery';

const STONES = [0xf9d8c0, 0xf5c5b0, 0xfbe5cd, 0xeeaaa0];
/** The rings of paving stones, and the z of their common middle. */
const RINGS = { middle: -0.6, first: 1.5, width: 1.12, long: 1.75, gap: 0.045 };
const HEIGHT = { joint: 0.12, top: 0.148 };
const DECK = { half: 9.1, back: -14, front: 14 };
const LAWN = { colour: 0x92ce75, from: 6.7, top: 0.2 };
/** x, z, height and leaves, on the left and on the right. */
const TREES = [
  [-8.3, -10.9, 2.7, LEAVES.blossom],
  [-7.9, -7.6, 2, LEAVES.green],
  [-8.4, 0.6, 2.3, LEAVES.lime],
  [8.2, -9.4, 2.4, LEAVES.green],
  [8.4, -3.2, 2.6, LEAVES.blossom],
  [8.3, 1.6, 1.9, LEAVES.lime],
] as const;
const FLOWERS = 26;
/** From which z to which z nothing grows, since a wide screen has the round buttons there. */
const BUTTONS = { from: 3.1, to: 6.9 };

/** Tells whether the deck has a gap at this z. */
type Open = (z: number) => boolean;

/** The paved square with lawns and trees on both sides. Nothing is built where the deck is open. */
export function citySquare(site: Site, open: Open): void {
  pave(site, open);
  for (const side of SIDES) {
    lawn(site, side, open);
    fence(site, side, open);
  }
  for (const [x, z, height, leaves] of TREES) if (!open(z)) roundTree(site, x, z, height, leaves);
}

function pave({ stage, root }: Site, open: Open): void {
  const draw = seededRandom(3);
  const { middle, first, width, long, gap } = RINGS;
  const stones = new Map<number, number[]>();
  for (let ring = 0; ring < 15; ring++) {
    const inner = ring && first + width * (ring - 1);
    const outer = first + width * ring;
    // Only whole rings: at the deck's front edge, which slim windows show, a few stones of a ring would lie alone.
    const front = middle + outer > DECK.front ? 0 : DECK.front;
    const count = ring ? Math.round((TAU * (inner + outer)) / 2 / long) : 1;
    const step = TAU / count;
    for (let k = 0; k < count; k++) {
      const from = k * step + 0.4 * ring;
      const [x, z] = [outer * Math.sin(from + step / 2), middle + outer * Math.cos(from + step / 2)];
      const outside = Math.abs(x) > LAWN.from + 1.6 || z < DECK.back || z > front || open(z);
      const colour = new Color(STONES[ring % 4 === 3 ? 3 : Math.floor(3 * draw())]);
      colour.multiplyScalar([0.95, 0.98, 1][Math.floor(3 * draw())]);
      if (outside) continue;
      const corners = stones.get(colour.getHex()) ?? [];
      stones.set(colour.getHex(), corners);
      addStone(corners, [inner + gap, outer - gap], [from, from + step], gap);
    }
  }
  for (const [colour, corners] of stones) {
    const geometry = new BufferGeometry();
    geometry.setAttribute('position', new Float32BufferAttribute(corners, 3));
    geometry.computeVertexNormals();
    stage.mesh(root, colour, geometry, 0, 0, middle).castShadow = false;
  }
}

/** Adds a paving stone's triangles: a part of a ring, between two radii and two angles, with sloping edges. */
function addStone(
  corners: number[],
  [inner, outer]: readonly [number, number],
  [from, to]: readonly [number, number],
  gap: number,
): void {
  const arc = Math.max(2, Math.round((to - from) / 0.3));
  const outline = (inset: number, y: number): Point[] => {
    const at = (radius: number, part: number): Point => {
      const aside = Math.min(0.4 * (to - from), (gap + inset) / Math.max(radius, 0.1));
      const angle = from + aside + (to - from - 2 * aside) * part;
      return [radius * Math.sin(angle), y, radius * Math.cos(angle)];
    };
    const steps = Array.from({ length: arc + 1 }, (_, i) => i / arc);
    return [...steps.map(part => at(outer - inset, part)), ...steps.map(part => at(inner + inset, 1 - part))];
  };
  const [top, foot] = [outline(0.05, HEIGHT.top), outline(0, HEIGHT.joint)];
  const across = (i: number) => top.length - 1 - i;
  for (let i = 0; i < arc; i++)
    for (const corner of [i, i + 1, across(i), i + 1, across(i + 1), across(i)]) corners.push(...top[corner]);
  for (const [i, corner] of top.entries()) {
    const next = (i + 1) % top.length;
    corners.push(...corner, ...foot[i], ...top[next], ...top[next], ...foot[i], ...foot[next]);
  }
}

/** A lawn along one side of the deck, with a rounded edge towards the stones. */
export function lawn({ stage, far, kit, root }: Site, side: number, open: Open = () => false): void {
  const draw = seededRandom(side + 9);
  const { colour, from, top } = LAWN;
  for (const z of rows(1.2, DECK.front, open)) {
    const radius = 1 + 0.4 * draw();
    const grass = [
      far.cylinder(root, colour, side * (from + 1), top - 0.06, z, radius, radius + 0.04, 0.12),
      far.box(root, colour, side * 8.2, top - 0.055, z, 1.9, 0.08, 1.21),
    ];
    for (const part of grass) part.castShadow = false;
  }
  for (let k = 0; k < FLOWERS / 2; k++) {
    const z = DECK.back + 1 + ((k + draw()) * 21) / (FLOWERS / 2);
    const [x, height] = [side * (7.3 + 1.3 * draw()), 0.35 + 0.2 * draw()];
    if (open(z) || (z > BUTTONS.from && z < BUTTONS.to)) continue;
    const plant = kit.group(root, x, top, z);
    flower(stage, plant, (k % 3) as 0 | 1 | 2, height, 0.8, { far: true });
    withoutShadows(plant);
  }
}

function fence({ far, root }: Site, side: number, open: Open): void {
  const x = DECK.half * side;
  for (const z of rows(0.6, 9, open)) {
    const parts = [
      far.box(root, 0xfffaf0, x, 0.5, z, 0.08, 0.8, 0.26),
      far.box(root, 0xf6ead8, x, 0.35, z, 0.05, 0.1, 0.61),
      far.box(root, 0xf6ead8, x, 0.62, z, 0.05, 0.1, 0.61),
    ];
    for (const part of parts) part.castShadow = false;
  }
}

/** The z of each row, from the back of the deck to `front`, without those where the deck is open. */
function rows(apart: number, front: number, open: Open): number[] {
  const count = Math.floor((front - DECK.back) / apart);
  return Array.from({ length: count }, (_, k) => DECK.back + apart * (k + 0.5)).filter(z => !open(z));
}
