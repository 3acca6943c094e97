// What grows in the dragons' valley.

import { type Group, type Mesh, type Object3D, SphereGeometry } from 'three';
import { stands } from '../../../../activities/kits/contactShadows';
import { ball, type Point } from '../../../../world/kit/drawn';
import { SIDES } from '../../../../world/kit/shapes';
import { isWide } from '../views';
import { landHeight, valleyHeight } from './land';
import { named, type Site, stalk } from './site';

const CUSHION = new SphereGeometry(1, 10, 7);

/** A cushion of leaves. There are many of them, so each has few triangles. */
function cushion(
  kit: Site['kit'],
  parent: Object3D,
  colour: number,
  x: number,
  y: number,
  z: number,
  rx: number,
  ry: number,
  rz: number,
): Mesh {
  const leaves = kit.mesh(parent, colour, CUSHION, x, y, z);
  leaves.scale.set(rx, ry, rz);
  return leaves;
}

export type ClumpStyle = 'reeds' | 'ferns' | 'flowers' | 'herbs';

export function branchedTree(site: Site, x: number, z: number, scale: number, colour: number): void {
  const { kit } = site;
  const tree = stands(named(site, 'branched-valley-tree', x, valleyHeight(site, x, z), z));
  tree.scale.setScalar(scale);
  const bark = 0x70563f;
  const trunk: Point[] = [
    [0, 0, 0],
    [-0.1, 1, 0],
    [0.12, 2.3, -0.1],
    [0.05, 3.1, 0],
  ];
  stalk(site, tree, bark, trunk, 0.14);
  for (const [ex, ey, ez] of [
    [-0.8, 2.2, 0.1],
    [0.8, 2.6, -0.3],
    [-0.35, 3.2, 0.25],
  ]) {
    const branch: Point[] = [
      [0, 1, 0],
      [0.4 * ex, 0.7 * ey, 0.5 * ez],
      [ex, ey, ez],
    ];
    stalk(site, tree, bark, branch, 0.075);
    for (const k of [0, 1, 2]) {
      const leaf = k === 1 ? colour : colour + 0x080704;
      const [lx, ly, lz] = [ex + 0.28 * (k - 1), ey + 0.12 * Math.sin(k), ez + 0.2 * (k % 2)];
      cushion(kit, tree, leaf, lx, ly, lz, 0.55, 0.3, 0.45).rotation.z = 0.22 * (k - 1);
    }
  }
}

export function roundTree(site: Site, x: number, z: number, scale = 1): void {
  const { kit, group, place, W, H } = site;
  const inTheWay = place.runway && isWide(W, H) && Math.abs(x) >= 7 && Math.abs(x) < 9 && z < -11;
  const tree = kit.group(group, inTheWay ? 11 * Math.sign(x) : x, landHeight(site), inTheWay ? z - 5 : z);
  stands(tree).scale.setScalar(scale);
  kit.cylinder(tree, 0x80634a, 0, 0.9, 0, 0.17, 0.25, 1.8);
  for (const [ex, ez, ey, r] of [
    [-0.55, 0.1, 2.1, 0.72],
    [0.52, -0.3, 2.5, 0.85],
    [0.05, 0.45, 2.85, 0.68],
  ]) {
    const limb: Point[] = [
      [0, 0.7, 0],
      [0.45 * ex, 1.5, 0.4 * ez],
      [ex, ey - 0.25, ez],
    ];
    stalk(site, tree, 0x80634a, limb, 0.1);
    ball(kit, tree, ex < 0 ? 0x70916b : 0x8da477, [ex, ey, ez], r, 0.8 * r, 0.85 * r, { far: true });
  }
}

export function fern({ kit, group }: Site, x: number, z: number): void {
  kit.cylinder(group, 0x557553, x, 0.22, z, 0.025, 0.04, 0.44);
  for (const side of SIDES)
    for (const k of [0, 1, 2]) {
      const lean = 0.35 * side;
      const frond = [x + side * (0.12 + 0.15 * k), 0.15 + 0.12 * k, z - 0.12 * k] as const;
      cushion(kit, group, 0x688e68, ...frond, 0.4, 0.055, 0.12).rotation.z = lean;
      const rib = [x + side * (0.07 + 0.07 * k), 0.13 + 0.1 * k, z - 0.06 * k] as const;
      kit.box(group, 0x557553, ...rib, 0.32, 0.025, 0.025, 0).rotation.z = lean;
    }
}

export function shrub({ kit, group }: Site, x: number, z: number, y = 0, colour = 0x66885f): void {
  kit.cylinder(group, 0x765b42, x, y + 0.2, z, 0.06, 0.1, 0.4);
  for (const [dx, dy, dz] of [
    [-0.25, 0.36, 0],
    [0.2, 0.48, 0.12],
    [0, 0.62, -0.2],
  ])
    cushion(kit, group, colour, x + dx, y + dy, z + dz, 0.45, 0.4, 0.4);
}

export function plantClump(
  site: Site,
  name: string,
  [x, z]: readonly [number, number],
  y: number,
  style: ClumpStyle,
  scale = 1,
): Group {
  const { kit, colours } = site;
  const clump = named(site, name, x, y, z);
  for (const [mx, mz, r] of [
    [-0.5, 0.1, 0.38],
    [0.32, 0.25, 0.24],
    [0.1, -0.35, 0.3],
  ])
    cushion(kit, clump, colours.stones, mx * scale, 0.4 * r, mz * scale, 1.3 * r, 0.45 * r, r);
  for (let k = 0; k < 5; k++) {
    const sx = 0.65 * scale * Math.sin(2.37 * k);
    const sz = 0.52 * scale * Math.cos(1.8 * k);
    const height = 0.35 + 0.14 * (k % 3);
    const stem: Point[] = [
      [sx, 0, sz],
      [sx + 0.08, 0.6 * height, sz],
      [sx + 0.04, height, sz + 0.04],
    ];
    stalk(site, clump, 0x537b55, stem, 0.025).name = 'rooted-stem';
    crownStem(site, clump, style, [sx, height, sz]);
  }
  return clump;
}

function crownStem({ kit, colours }: Site, clump: Object3D, style: ClumpStyle, [x, height, z]: Point): void {
  const tip = [x + 0.04, height, z + 0.04] as const;
  if (style === 'reeds') {
    kit.cylinder(clump, 0x866344, tip[0], height + 0.13, tip[2], 0.055, 0.055, 0.27);
    return;
  }
  for (const side of SIDES) {
    const leaf = cushion(
      kit,
      clump,
      style === 'ferns' ? 0x547e68 : 0x6b925e,
      x + 0.13 * side,
      0.5 * height,
      z,
      0.24,
      0.045,
      0.1,
    );
    leaf.rotation.z = 0.35 * side;
  }
  if (style !== 'flowers') return;
  cushion(kit, clump, colours.blooms, tip[0], height + 0.04, tip[2], 0.12, 0.065, 0.12);
  cushion(kit, clump, 0xf4d88b, tip[0], height + 0.09, tip[2], 0.04, 0.04, 0.04);
}

/** Five flowers in a trough. */
export function gardenTrough(
  site: Site,
  name: string,
  [x, z]: readonly [number, number],
  width: number,
  flower: number,
): void {
  const { kit } = site;
  const trough = stands(named(site, name, x, 0, z));
  kit.box(trough, 0x8a6f4e, 0, 0.18, 0, width, 0.36, 0.9, 0.08);
  kit.box(trough, 0x6e6749, 0, 0.37, 0, width - 0.18, 0.08, 0.7, 0.03);
  for (let k = 0; k < 5; k++) {
    const at = ((k - 2) * width) / 5;
    const stem: Point[] = [
      [at, 0.4, 0],
      [at - 0.07, 0.75, 0.05],
      [at, 0.95, 0],
    ];
    stalk(site, trough, 0x4f7852, stem, 0.035);
    for (const side of SIDES)
      cushion(kit, trough, 0x6e945c, at + 0.13 * side, 0.7, 0, 0.22, 0.07, 0.12).rotation.z = 0.35 * side;
    cushion(kit, trough, flower, at, 0.98, 0, 0.16, 0.09, 0.14);
  }
}
