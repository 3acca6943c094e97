// The ground of Rainbow Studios: a shore in six stripes, a rainbow at its back, and paint everywhere.

import { CircleGeometry, CylinderGeometry, type Object3D, TorusGeometry } from 'three';
import { type CoastRing, coastMesh, surfRing } from '../../../../world/kit/coastline';
import { sparkles } from '../../../../world/kit/mapDetails';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { ellipseOutline, harmonicOutline } from '../../../../world/kit/outlines';
import { TAU } from '../../../../world/kit/shapes';
import type { Animate } from '../../../../world/types';
import { STUDIO_WOOD } from './stationProps';

export const rainbowOutline = harmonicOutline(ellipseOutline(5.95, 5.55), [0.16, 4, 0.5], [0.08, 7, 1]);

/** The stripes of the shore, from the bottom up. */
const STRIPES = [0x9a7fd1, 0x5aa6dc, 0x7cc16b, 0xf4cd4f, 0xf29a4a, 0xe86a5f];
const [VIOLET, BLUE, GREEN, YELLOW, ORANGE, RED] = STRIPES;
const SPLATS = [
  { x: 1.6, z: -0.45, colour: RED, size: 0.5 },
  { x: -1.4, z: -1.1, colour: BLUE, size: 0.42 },
  { x: 1.9, z: 2.6, colour: YELLOW, size: 0.38 },
  { x: -1.7, z: 2.7, colour: VIOLET, size: 0.4 },
  { x: 4.3, z: 0.2, colour: GREEN, size: 0.36 },
  { x: -4.2, z: -0.5, colour: ORANGE, size: 0.4 },
];
/** The drops around each splat: their angle, how far out they lie, and their size. */
const DROPS = [
  [0, 1.12, 0.28],
  [0.9, 1.4, 0.13],
  [2, 1.08, 0.2],
  [2.9, 1.3, 0.16],
  [4.1, 1.1, 0.3],
  [5.3, 1.5, 0.11],
] as const;
const STARS = [
  [-2.5, 1.9, -4.2],
  [-0.1, 3.1, -4.2],
  [2.2, 2.1, -4.2],
  [-1.4, 2.8, -4.1],
  [1.3, 2.9, -4.1],
] as const;

export function rainbowTerrain(kit: MeshKit, root: Object3D, animate: Animate): void {
  STRIPES.forEach((colour, u) => {
    const out = 0.955 + 0.009 * u;
    const low = u ? -0.1 + 0.12 * (u - 1) : -0.62;
    const high = -0.1 + 0.12 * u;
    const rings: CoastRing[] = [
      [u ? out : out - 0.06, low],
      [out + 0.035, (low + high) / 2],
      [out, high],
    ];
    // The top stripe reaches under the grass, or the sea would show through the gap.
    if (colour === RED) rings.push([0.98, high]);
    coastMesh(kit, root, colour, rainbowOutline, rings, false);
  });
  coastMesh(kit, root, 0xc6d6a2, rainbowOutline, [
    [0.995, 0.46],
    [0.99, 0.51],
    [0.96, 0.55],
  ]);
  surfRing(kit, root, rainbowOutline, animate, 1, 1.08, 0xfdf4fb, 0.3);

  const arch = kit.group(root, -0.1, 0.55, -4.3);
  const bands = kit.group(arch);
  bands.scale.y = 0.78;
  [...STRIPES].reverse().forEach((colour, i) => {
    kit.mesh(bands, colour, new TorusGeometry(2.9 - 0.2 * i, 0.11, 8, 32, Math.PI), 0, 0, 0);
  });
  for (const side of [-2.4, 2.4])
    for (const puff of [-1, 0, 1])
      kit.sphere(arch, 0xffffff, side + 0.42 * puff, puff ? 0.18 : 0.32, 0.05, puff ? 0.36 : 0.46, 0.3, 0.36);
  sparkles(kit, root, STARS, 0xfff6c8, animate, 0.17);
  SPLATS.forEach((splat, index) => {
    paintSplat(kit, root, splat, index);
  });
  giantPaintbrush(kit, root);
  colourWheel(kit, root, animate);
}

function paintSplat(
  kit: MeshKit,
  root: Object3D,
  { x, z, colour, size }: (typeof SPLATS)[number],
  index: number,
): void {
  const splat = kit.group(root, x, 0.6, z);
  kit.sphere(splat, colour, 0, 0, 0, size, 0.035, 0.85 * size).castShadow = false;
  for (const [turn, reach, drop] of DROPS) {
    const angle = turn + index;
    const [dropX, dropZ] = [reach * size * Math.cos(angle), 0.85 * reach * size * Math.sin(angle)];
    kit.sphere(splat, colour, dropX, 0, dropZ, drop * size, 0.03, 0.85 * drop * size).castShadow = false;
  }
}

function giantPaintbrush(kit: MeshKit, root: Object3D): void {
  const brush = kit.group(root, -5, 0.55, -1);
  brush.rotation.set(0.12, 0.3, -0.22);
  kit.cylinder(brush, 0xc98d5a, 0, 0.85, 0, 0.14, 0.1, 1.7);
  kit.box(brush, 0xc9ccd6, 0, 1.85, 0, 0.86, 0.36, 0.22, 0.04);
  for (let i = -4; i <= 4; i++) {
    const [dry, long] = [0.42 + 0.06 * Math.sin(i), 0.83 + 0.02 * Math.cos(2.4 * i)];
    const strand = (colour: number, from: number, to: number) =>
      kit.box(brush, colour, 0.09 * i, 2 + (from + to) / 2, 0, 0.13, to - from, 0.18, 0.02);
    strand(0xf6e5c6, 0, dry);
    strand(RED, dry, long);
  }
  const pot = kit.group(root, -4.6, 0.55, -1.5);
  kit.cylinder(pot, VIOLET, 0, 0.2, 0, 0.28, 0.24, 0.4);
  kit.cylinder(pot, RED, 0, 0.405, 0, 0.23, 0.23, 0.02);
}

function colourWheel(kit: MeshKit, root: Object3D, animate: Animate): void {
  const easel = kit.group(root, 4.85, 0.55, -1.65);
  easel.rotation.y = 0.56;
  for (const side of [-1, 1])
    kit.cylinder(easel, STUDIO_WOOD, 0.24 * side, 0.6, 0, 0.04, 0.05, 1.3).rotation.z = 0.2 * side;
  kit.cylinder(easel, STUDIO_WOOD, 0, 0.6, -0.25, 0.04, 0.05, 1.3).rotation.x = 0.3;
  const disc = kit.group(easel, 0, 1.2, 0.1);
  kit.mesh(disc, 0xffffff, new CylinderGeometry(0.56, 0.56, 0.06, 32).rotateX(Math.PI / 2), 0, 0, -0.035);
  STRIPES.forEach((colour, i) => {
    kit.mesh(disc, colour, new CircleGeometry(0.55, 8, (i * TAU) / 6, TAU / 6), 0, 0, 0.001);
  });
  kit.sphere(disc, 0xffffff, 0, 0, 0, 0.09, 0.09, 0.05);
  animate(disc, time => {
    disc.rotation.z = 0.5 * time;
  });
}
