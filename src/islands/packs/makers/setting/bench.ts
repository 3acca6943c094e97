// The workbench in front, on which the work or its pieces lie. In the harbour it is a landing stage, in a studio a
// table with a mat and a few tools, which lie away from all controls.

import { Color, type Object3D } from 'three';
import { stands } from '../../../../activities/kits/contactShadows';
import { ball, rodBetween, turned } from '../../../../world/kit/drawn';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { SIDES } from '../../../../world/kit/shapes';
import { MAKER_KINDS, type MakerKind } from '../kinds';
import { BENCH_Y, type MakerLayout, makerIsland } from '../layout';
import { makerColor } from '../pieces';
import { placeOf } from '../place';
import { benchToys } from './benchToys';
import { harbourDockFrame } from './harbourCanal';
import { workMat } from './workMat';

const BENCH_COLOURS = { water: 0xcda773, toys: 0xe2c79e, other: 0xcba879 };
const TOYS = 2;
const PLANK = 0.5;
/** The planks differ in colour: `PLANKS` tells how much of this colour is in each. */
const HONEY = new Color(0xd2935a);
const PLANKS = [0.3, 0.55, 0.2, 0.42, 0.12, 0.48, 0.35];

export function makerBench(kit: MeshKit, world: Object3D, kind: MakerKind, layout: MakerLayout): void {
  const { outdoor, water, span, portrait } = layout;
  const { setting, fillsBench, withoutTools } = placeOf(kind);
  const z = outdoor ? 3.5 : fillsBench && !portrait ? 0.5 : 1.5;
  const depth = outdoor ? 4 : 7.3;
  const table = kit.group(world, 0, 0, z);
  const top = kit.group(table);
  top.name = 'maker-workbench';
  const wood = new Color(BENCH_COLOURS[water ? 'water' : makerIsland(kind) === TOYS ? 'toys' : 'other']);
  const planks = Math.round(depth / PLANK);
  for (let k = 0; k < planks; k++) {
    const width = depth / planks;
    const shade = wood
      .clone()
      .lerp(HONEY, PLANKS[k % PLANKS.length])
      .getHex();
    kit.box(top, shade, 0, 0.85, width * (k + 0.5) - depth / 2, 2 * span + 1, 0.24, width - 0.015, 0.05);
  }
  for (const x of SIDES)
    for (const end of SIDES)
      kit.box(table, wood.getHex(), span * x, 0.34, end * (depth / 2 - 0.3), 0.35, 0.8, 0.35, 0.05);
  if (water) harbourDockFrame(kit, table, span);
  if (setting === 'yard') benchToys(kit, world, portrait, withoutTools);
  if (outdoor) return;
  workMat(kit, table, kind, span - (fillsBench ? 0.6 : 1.5), depth - 1);
  craft(kit, table, kind, span - 1.9, 0.7 - depth / 2);
}

/** A jar of brushes on one side of the work, folded cloths on the other. */
function craft(kit: MeshKit, table: Object3D, kind: MakerKind, x: number, z: number): void {
  const first = MAKER_KINDS.indexOf(kind);
  const jar = stands(kit.group(table, -x, BENCH_Y, z));
  turned(
    kit,
    jar,
    makerColor(first + 1),
    [
      [0, 0],
      [0.22, 0],
      [0.26, 0.25],
      [0.21, 0.5],
      [0.24, 0.55],
      [0.18, 0.5],
      [0, 0.1],
    ],
    16,
  );
  for (let k = 0; k < 4; k++) {
    const [dx, dz] = [0.13 * (k - 1.5), 0.08 * (k % 2 ? 1 : -1)];
    const tip = [1.9 * dx, 0.85 + 0.08 * (k % 3), 1.5 * dz] as const;
    rodBetween(kit, jar, 0xd9b98d, [0.6 * dx, 0.2, dz], tip, 0.022);
    ball(kit, jar, makerColor(first + k + 2), tip, 0.05, 0.1, 0.05);
  }
  const cloths = stands(kit.group(table, x, BENCH_Y, z));
  for (let k = 0; k < 4; k++) {
    const cloth = kit.box(
      cloths,
      makerColor(first + k),
      0,
      0.07 + 0.13 * k,
      0,
      0.85 - 0.04 * k,
      0.13,
      0.6,
      0.06,
    );
    cloth.rotation.y = 0.06 * ((k % 3) - 1);
  }
}
