// A dye tub, a wringer and a line, with the cloth that is being dyed and those that hang there already.

import { BoxGeometry, type Group, type Mesh, type MeshStandardMaterial, type Object3D } from 'three';
import { rodBetween, turned } from '../../../../../world/kit/drawn';
import type { MeshKit } from '../../../../../world/kit/meshKit';
import { SIDES, TAU } from '../../../../../world/kit/shapes';
import {
  BLUE,
  CORAL,
  dyeMixColor,
  MAKER_PALETTE,
  SECONDARY_DYE_COLORS,
  type WorkBuilder,
} from '../../pieces';
import type { MakerState } from '../../rules/state';
import { WRINGER_X } from './pose';
import { DYE, dyeMixIndex } from './round';

const { cos, PI, sin } = Math;
const { wood, darkWood, linen, gold } = MAKER_PALETTE;

const GROUND = -1;
/** Bubbles on the water along the rim: x, z and size. */
const BUBBLES = [
  [-0.68, 0.28, 0.09],
  [-0.56, 0.42, 0.06],
  [-0.74, 0.12, 0.05],
  [0.36, -0.66, 0.08],
  [0.5, -0.58, 0.05],
] as const;

export const workpiece: WorkBuilder = (kit, root, state) => {
  for (const x of [-1.3, 1.7]) kit.cylinder(root, darkWood, x, GROUND + 1.65, -0.8, 0.06, 0.08, 3.3);
  kit.box(root, darkWood, 0.2, 2.3, -0.8, 3.2, 0.1, 0.1, 0.04);
  tub(kit, root, dyeMixColor(state?.aux ?? []));
  const wringer = buildWringer(kit, root);
  const cloths = (state?.cells ?? [0, 1, 2]).map((mix, i) => {
    const cloth = dyeCloth(kit, root, SECONDARY_DYE_COLORS[mix]);
    cloth.name = `dyed-cloth-${i}`;
    cloth.position.set(0.8 * (i - 1), 1.9, -0.7);
    for (const side of SIDES) kit.box(cloth, darkWood, 0.22 * side, 0.38, 0, 0.05, 0.14, 0.07, 0.02);
    return cloth;
  });
  const dipped = state ? clothInHand(kit, root, state) : kit.group(root);
  const cords = SIDES.map(() => {
    const cord = kit.cylinder(root, linen, 0, 0, 0, 0.018, 0.018, 1);
    cord.name = 'dye-lifting-cord';
    cord.visible = false;
    return cord;
  });
  return [dipped, ...wringer, ...cords, ...cloths];
};

function tub(kit: MeshKit, root: Object3D, colour: number): void {
  const vat = kit.group(root, 0, -0.2, 0.1);
  turned(kit, vat, darkWood, [
    [0, -0.65],
    [0.8, -0.65],
    [0.95, 0.65],
    [0.89, 0.65],
    [0.87, 0.6],
  ]);
  kit.cylinder(vat, darkWood, 0, -0.72, 0, 0.7, 0.74, 0.16);
  for (let i = 0; i < 12; i++) {
    const angle = (i * TAU) / 12;
    const [x, z] = [cos(angle), sin(angle)];
    rodBetween(
      kit,
      vat,
      i % 2 ? wood : 0xe2c092,
      [0.8 * x, -0.65, 0.8 * z],
      [0.96 * x, 0.65, 0.96 * z],
      0.05,
    );
  }
  for (const { y, radius } of [
    { y: -0.4, radius: 0.87 },
    { y: 0.5, radius: 0.98 },
  ])
    kit.torus(vat, gold, 0, y, 0, radius, 0.04).rotation.x = PI / 2;
  kit.cylinder(root, colour, 0, 0.41, 0.1, 0.87, 0.87, 0.02).name = 'dye-liquid-surface';
  for (const [x, z, size] of BUBBLES)
    kit.sphere(root, 0xf1f6f4, x, 0.42, 0.1 + z, size, 0.6 * size, size).castShadow = false;
}

/** A table with two rollers, and a tray in front of them. Returns the crank and the rollers, the lower one first. */
function buildWringer(kit: MeshKit, root: Object3D): Object3D[] {
  const x = WRINGER_X;
  kit.box(root, wood, x, 0.72, 0.55, 1.1, 0.12, 1.9, 0.04).name = 'dye-wringer-table';
  for (const z of [-0.3, 1.4]) {
    const height = 0.68 - GROUND;
    for (const side of SIDES)
      kit.box(root, darkWood, x + 0.42 * side, GROUND + height / 2, z, 0.1, height, 0.1, 0.03);
    kit.box(root, wood, x, GROUND + 0.35, z, 0.84, 0.09, 0.06, 0.02);
  }
  kit.box(root, linen, x, 0.96, 0.68, 0.85, 0.06, 0.95, 0.02).name = 'dye-receiving-tray';
  for (const side of SIDES)
    for (const z of [0.28, 1.08])
      kit.box(root, darkWood, x + 0.36 * side, 0.855, z, 0.06, 0.16, 0.06).name = 'dye-receiving-tray-post';
  const rollers = [0.86, 1.16].map(y => {
    const roller = kit.group(root, x, y, 0);
    roller.name = 'dye-wringer-roller';
    kit.cylinder(roller, BLUE, 0, 0, 0, 0.12, 0.12, 0.86).rotation.z = PI / 2;
    for (const side of SIDES) kit.box(roller, linen, 0, 0.115 * side, 0, 0.84, 0.02, 0.04, 0.005);
    return roller;
  });
  for (const side of SIDES) kit.box(root, darkWood, x + 0.5 * side, 1.05, 0, 0.1, 0.75, 0.2, 0.03);
  const crank = kit.group(root, 1.88, 1, 0);
  kit.box(crank, gold, 0, 0.2, 0, 0.06, 0.44, 0.08, 0.02);
  kit.sphere(crank, CORAL, 0.05, 0.4, 0, 0.09);
  return [crank, ...rollers];
}

/** The cloth that is being dyed: in the tub, and once it is squeezed, on the tray. */
function clothInHand(kit: MeshKit, root: Object3D, { phase, aux }: MakerState): Group {
  const cloth = dyeCloth(kit, root, SECONDARY_DYE_COLORS[dyeMixIndex(aux)] ?? linen);
  cloth.name = 'cloth-in-wringer';
  cloth.visible = phase > DYE.mix;
  if (phase === DYE.hang) {
    cloth.position.set(WRINGER_X, 1, 0.75);
    cloth.rotation.x = -PI / 2;
  } else cloth.position.set(0, 0.2, 0.1);
  const fabric = cloth.getObjectByName('dye-cloth-fabric') as Mesh<never, MeshStandardMaterial>;
  fabric.material = fabric.material.clone();
  return cloth;
}

const fold = (x: number) => 0.022 * cos(20 * x);

export function dyeCloth(kit: MeshKit, parent: Object3D, colour: number): Group {
  const cloth = kit.group(parent);
  const folded = new BoxGeometry(0.62, 0.7, 0.035, 14, 1, 1);
  const { position } = folded.attributes;
  for (let i = 0; i < position.count; i++) position.setZ(i, position.getZ(i) + fold(position.getX(i)));
  folded.computeVertexNormals();
  kit.mesh(cloth, colour, folded, 0, 0, 0).name = 'dye-cloth-fabric';
  for (const side of SIDES) kit.box(cloth, linen, 0.25 * side, 0, fold(0.25), 0.035, 0.7, 0.05, 0.01);
  return cloth;
}
