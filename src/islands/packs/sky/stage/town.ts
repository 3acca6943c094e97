// The town behind the square of the cloud city: painted towers and little houses under shingled roofs, with flags and
// bunting from roof to roof.

import { BufferGeometry, CylinderGeometry, Float32BufferAttribute, type Object3D } from 'three';
import { ball, hangingCord, type Point, turned } from '../../../../world/kit/drawn';
import { SIDES, withoutShadows } from '../../../../world/kit/shapes';
import { SKY_COLORS } from '../kit';
import { farCloud } from './air';
import type { Site } from './furniture';
import { onlookers } from './onlookers';

interface Paint {
  wall: number;
  roof: readonly [number, number];
}

const ROSE: Paint = { wall: 0xf7b0ae, roof: [0xe0647f, 0xd65775] };
const BUTTER: Paint = { wall: 0xfbd98b, roof: [0xf08f55, 0xe5834a] };
const MINT: Paint = { wall: 0xa9e0bd, roof: [0x3fa7a5, 0x379a9a] };
const LILAC: Paint = { wall: 0xcfb8f0, roof: [0x8d6dcb, 0x8262c0] };
const SKY: Paint = { wall: 0xa6dcf0, roof: [0x4a8fd0, 0x4184c5] };

const SKYLINE_TOWERS: readonly (readonly [x: number, z: number, height: number, paint: Paint])[] = [
  [-7, -13, 6, ROSE],
  [-4.8, -15, 4.4, MINT],
  [1, -17, 4.2, LILAC],
  [5.8, -14, 5.3, BUTTER],
  [8, -12, 3.7, SKY],
];
const HOUSES: readonly (readonly [x: number, z: number, width: number, height: number, paint: Paint])[] = [
  [-2.7, -13.2, 2.3, 1.7, BUTTER],
  [-0.2, -13.6, 2.1, 2.3, SKY],
  [2.4, -13.1, 2.4, 1.6, ROSE],
];
const STONE = 0xb7c4d4;
const CREAM = 0xf4e4c8;
const WHITE = 0xfffaf0;
const GLASS = 0x769cae;
const STOREY = 1.3;
const SHINGLES = { rows: 4, across: 6 };
const WINDOW_BOX = [0xf2849f, 0xffcf57, 0xffffff];

export function town(site: Site): void {
  site.kit.box(site.root, 0xb3bacb, 0, -0.35, -13, 18, 0.9, 4, 0.3);
  for (const tower of SKYLINE_TOWERS) skylineTower(site, ...tower);
  for (const place of HOUSES) house(site, ...place);
  onlookers(site);
  bunting(site, [-7, 4.6, -12.2], [-0.2, 4.2, -12.6]);
  bunting(site, [-0.2, 4.2, -12.6], [5.8, 4.4, -13.2]);
}

/** A round tower with painted storeys, and bands of bare stone between them. */
function skylineTower(site: Site, x: number, z: number, height: number, { wall, roof }: Paint): void {
  const { kit, far, root } = site;
  farCloud(site, [x, -0.5, z], [1.5, 0.6, 1.5], 0xf1f2eb);
  const tower = kit.group(root, x, 0, z);
  kit.cylinder(tower, 0xe4e2d3, 0, -0.08, 0, 1.1, 1.2, 0.16);
  kit.cylinder(tower, STONE, 0, height / 2, 0, 0.75, 0.9, height);
  kit.sphere(tower, CREAM, 0, height, 0, 0.92, 0.45, 0.92);
  const width = (y: number) => 0.93 - (0.15 * y) / height;
  for (let y = 0.4; y < height; y += STOREY) {
    const top = Math.min(y + STOREY - 0.1, height);
    const storey = new CylinderGeometry(width(top), width(y), top - y, 16, 1, true);
    kit.mesh(tower, wall, storey, 0, (y + top) / 2, 0);
  }
  for (let y = 1; y < height - 0.4; y += STOREY)
    for (const side of SIDES) {
      far.box(tower, WHITE, 0.28 * side, y, 0.84, 0.34, 0.52, 0.08);
      far.box(tower, GLASS, 0.28 * side, y, 0.87, 0.22, 0.4, 0.08);
    }
  shingledCone(site, tower, height + 0.02, 1.2, 1.5, roof);
  kit.cylinder(tower, 0xe9e2cf, 0, height + 0.85, 0, 0.035, 0.035, 1.3);
  const pennant = kit.group(tower, 0, height + 1.35, 0);
  pennant.name = 'skyline-pennant';
  const colour = SKY_COLORS[Math.round(3 * height) % SKY_COLORS.length];
  const flag = kit.cone(pennant, colour, 0.28, 0, 0, 0.13, 0.55);
  flag.rotation.z = -Math.PI / 2;
  flag.scale.z = 0.25;
}

/** Rows of shingles, each a little wider than the one above it. */
function shingledCone(
  { kit }: Site,
  parent: Object3D,
  y: number,
  radius: number,
  height: number,
  colours: Paint['roof'],
): void {
  const rows = 5;
  for (let row = 0; row < rows; row++) {
    const [low, high] = [row / rows, (row + 1) / rows];
    const outline = [
      [radius * (1 - low), height * low - 0.06],
      [radius * (1 - low) + 0.03, height * low],
      [radius * (1 - high) * 0.94, height * high],
    ] as const;
    turned(kit, parent, colours[row % 2], outline, 14).position.y = y;
  }
}

function house(site: Site, x: number, z: number, width: number, height: number, { wall, roof }: Paint): void {
  const { kit, far, root } = site;
  const home = kit.group(root, x, 0.1, z);
  const front = 0.75;
  far.box(home, wall, 0, height / 2, 0, width, height, 2 * front, 0.05);
  far.box(home, wall, 0, height + 0.4, -0.2, width - 0.1, 0.9, 0.5, 0.05);
  const slope = kit.group(home, 0, height + 1.05, 0);
  slope.rotation.x = 0.85;
  const across = (width + 0.4) / SHINGLES.across;
  for (let row = 0; row < SHINGLES.rows; row++)
    for (let tile = 0; tile < SHINGLES.across; tile++) {
      const at = (tile - (SHINGLES.across - 1) / 2) * across;
      const shingle = far.box(
        slope,
        roof[(tile + row) % 2],
        at,
        0,
        0.2 + 0.37 * row,
        0.96 * across,
        0.08,
        0.44,
      );
      shingle.rotation.x = 0.12;
    }
  far.box(home, WHITE, 0, 0.5, front, 0.66, 1, 0.08);
  far.box(home, roof[0], 0, 0.46, front + 0.04, 0.5, 0.88, 0.08);
  for (const side of SIDES) {
    const [windowX, y] = [0.3 * width * side, height - 0.55];
    far.box(home, WHITE, windowX, y, front, 0.52, 0.62, 0.08);
    far.box(home, 0x7fc4dc, windowX, y, front + 0.03, 0.36, 0.46, 0.08);
    for (const [k, flower] of WINDOW_BOX.entries())
      ball(kit, home, flower, [windowX + 0.16 * (k - 1), y - 0.34, front + 0.12], 0.1);
  }
  withoutShadows(home);
}

const FLAG = { height: 0.46, every: 0.5 };

/** Little flags on a line that sags between two points. */
function bunting({ stage, far, root }: Site, from: Point, to: Point): void {
  const count = Math.round(Math.hypot(to[0] - from[0], to[2] - from[2]) / FLAG.every);
  const at = hangingCord(from, to, 0.7);
  for (let k = 0; k < count; k++) {
    const [[x, y, z], [endX, endY]] = [at(k / count), at((k + 1) / count)];
    const corners = [
      [x + 0.04, y, z],
      [(x + endX) / 2, (y + endY) / 2 - FLAG.height, z],
      [endX - 0.04, endY, z],
    ].flat();
    const flag = new BufferGeometry();
    flag.setAttribute('position', new Float32BufferAttribute(corners, 3));
    flag.computeVertexNormals();
    stage.mesh(root, SKY_COLORS[k % SKY_COLORS.length], flag).castShadow = false;
    const line = far.box(root, WHITE, (x + endX) / 2, (y + endY) / 2, z, endX - x + 0.03, 0.05, 0.03);
    line.rotation.z = Math.atan2(endY - y, endX - x);
    line.castShadow = false;
  }
}
