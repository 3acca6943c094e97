// The treasure ferry: a canal between two quays, which opens into a harbour with warehouses and a crane.

import { CircleGeometry, ExtrudeGeometry, type Object3D } from 'three';
import { stands } from '../../../../../activities/kits/contactShadows';
import { markGround } from '../../../../../activities/kits/markGround';
import { ball, type Point, rodBetween } from '../../../../../world/kit/drawn';
import { seededRandom } from '../../../../../world/kit/random';
import { SIDES } from '../../../../../world/kit/shapes';
import { duck } from '../../scenery/animals';
import { BANK as LAND } from '../../scenery/land';
import { branchedTree, plantClump, roundTree, shrub } from '../../scenery/plants';
import {
  bunting,
  flatPatch,
  flatShape,
  lowWall,
  named,
  pathRibbon,
  type Site,
  type Spot,
  stalk,
  valleyShelter,
} from '../../scenery/site';

/** The edge of the west shore, from the front to the back. */
const WATERLINE: readonly Spot[] = [
  [-3, 200],
  [-3, -14],
  [-5, -18],
  [-10, -23],
  [-9, -28],
  [-5, -31],
  [0, -32],
];

const mirrored = (spots: readonly Spot[]): Spot[] => spots.map(([x, z]) => [-x, z]);

export function harbourValley(site: Site): void {
  const { kit, group } = site;
  shore(site, 'harbour-west-shore', [[-150, 200], ...WATERLINE, [-150, -32]]);
  shore(site, 'harbour-east-shore', [[150, 200], ...mirrored(WATERLINE), [150, -32]]);
  shore(site, 'harbour-rear-shore', [
    [-150, -65],
    [150, -65],
    [150, -32],
    [-150, -32],
  ]);
  const water = [...WATERLINE, ...mirrored(WATERLINE).reverse().slice(1)];
  flatPatch(site, 'harbour-water', water, 0x64a3ac, 0.023);

  for (const s of SIDES) {
    const roof = s < 0 ? 0x9d7556 : 0x7d8f6d;
    const name = `harbour-warehouse-${s}`;
    valleyShelter(site, name, [10.4 * s, -18], [4.3, 4.6], 2.6, 1.1, roof).position.y = LAND;
    kit.box(group, 0xb9aa83, 10.4 * s, 1.95, -19.8, 3.8, 2.4, 0.3);
    const quay = [
      [7.4 * s, -16],
      [10.6 * s, -21],
      [10.1 * s, -27],
    ] as const;
    lowWall(site, `harbour-quayside-${s}`, quay, 0.55, 0x989c87, LAND);
    for (const k of [0, 1, 2]) {
      const barrel = stands(kit.group(group, s * (5.1 + 0.8 * (k % 2)), LAND, 1 - 1.4 * k));
      kit.cylinder(barrel, 0xa48258, 0, 0.45, 0, 0.35, 0.35, 0.9);
      for (const y of [0.15, 0.7])
        kit.torus(barrel, 0x6b756a, 0, y, 0, 0.355, 0.035).rotation.x = Math.PI / 2;
    }
  }
  crane(site);
  livingShore(site);
  branchedTree(site, -14.5, -13.5, 1.7, 0x617e51);
  branchedTree(site, -15.5, -19, 1.25, 0x6c8959);
  branchedTree(site, 15, -17, 1.8, 0x587b58);
  const stores = named(site, 'harbour-stacked-stores', 7.5, LAND, -13);
  for (const [x, y, z] of [
    [0, 0.3, 0],
    [0.8, 0.3, 0],
    [0.4, 0.9, 0],
    [0, 0.3, 0.75],
  ])
    crate(site, stores, x, y, z);
}

function shore({ kit, group, colours }: Site, name: string, outline: readonly Spot[]): void {
  const land = new ExtrudeGeometry(flatShape(outline), { depth: LAND, bevelEnabled: false }).rotateX(
    -Math.PI / 2,
  );
  markGround(kit.mesh(group, colours.soil, land, 0, 0, 0)).name = name;
}

/**
 * A slanted arm on a low post, with a winch and a weight at its foot. The crate hangs from its tip in clear view: under
 * a level arm with a brace the rope was hidden, and the crane looked like a gallows.
 */
function crane(site: Site): void {
  const { kit } = site;
  const crane = named(site, 'harbour-loading-crane', -5.5, LAND, -10.8);
  const [wood, yellow, red, cord] = [0x92724d, 0xcf9a48, 0xb0614d, 0x6f6450];
  kit.cylinder(crane, wood, 0, 0.8, 0, 0.2, 0.28, 1.6);
  const tip: Point = [1.4, 3.3, 0];
  const lower = (part: number): Point => [2 * part - 0.6, 2.3 * part + 1, 0];
  const upper = (part: number): Point => [2.3 * part - 0.9, 2 * part + 1.3, 0];
  for (const rail of [lower, upper]) rodBetween(kit, crane, yellow, rail(0), tip, 0.07);
  for (const part of [0.25, 0.42, 0.59, 0.76])
    rodBetween(kit, crane, yellow, lower(part), upper(part), 0.045);
  kit.box(crane, 0x989c87, -0.8, 1.1, 0, 0.6, 0.6, 0.6, 0.08);

  const winch = kit.group(crane, 0, 1.6, 0.25);
  kit.torus(winch, red, 0, 0, 0, 0.38, 0.055);
  for (const angle of [0.3, 1.35, 2.4]) {
    const [x, y] = [0.36 * Math.cos(angle), 0.36 * Math.sin(angle)];
    rodBetween(kit, winch, red, [-x, -y, 0], [x, y, 0], 0.035);
  }
  kit.cylinder(crane, red, ...tip, 0.2, 0.2, 0.2).rotation.x = Math.PI / 2;

  const hook: Point = [1.6, 2.35, 0];
  rodBetween(kit, crane, cord, [1.6, 3.3, 0], hook, 0.04);
  ball(kit, crane, yellow, hook, 0.12);
  for (const s of SIDES) rodBetween(kit, crane, cord, hook, [1.6 + 0.3 * s, 1.95, 0.2], 0.035);
  crate(site, crane, 1.6, 1.65, 0);
}

function crate({ kit }: Site, parent: Object3D, x: number, y: number, z: number): void {
  kit.box(parent, 0xb59b6a, x, y, z, 0.7, 0.6, 0.65, 0.05);
  for (const s of SIDES) kit.box(parent, 0x8b7353, x + 0.25 * s, y, z + 0.33, 0.05, 0.58, 0.035, 0.01);
}

function livingShore(site: Site): void {
  const { kit } = site;
  const living = named(site, 'harbour-living-shore');
  WATERLINE.slice(1, -1).forEach(([lineX, lineZ], i) => {
    for (const s of SIDES)
      for (const t of [0, 1]) {
        const [x, y, z] = [s * (-lineX + 0.4 + 0.5 * t), 0.9, lineZ + 0.2 - 0.45 * t];
        kit.sphere(living, 0x9ca58e, x, y, z, 0.45, 0.18, 0.35);
        if (i !== 1 && i !== 3) continue;
        const reed: Point[] = [
          [x, y - 0.15, z],
          [x + 0.1, y + 0.6, z],
          [x + 0.05, y + 0.9, z],
        ];
        stalk(site, living, 0x6b8655, reed, 0.03);
        kit.sphere(living, 0x947145, x + 0.05, y + 0.95, z, 0.07, 0.18, 0.07);
      }
  });
}

export function harbourWork(site: Site): void {
  const { kit, group } = site;
  for (const s of SIDES) {
    const bank = [
      [5 * s, 200],
      [5 * s, 12],
      [5 * s, 1],
      [5.4 * s, -7],
      [5.5 * s, -15],
    ] as const;
    markGround(pathRibbon(site, `bank-path-${s}`, bank, 1.2, 0xbdaf89, LAND));
    const warehouse = [
      [5.4 * s, -10],
      [7 * s, -13],
      [10.4 * s, -16],
    ] as const;
    markGround(pathRibbon(site, `warehouse-path-${s}`, warehouse, 1.4, 0xbdaf89, LAND));
    shrub(site, 4.2 * s, 6, LAND);
    shrub(site, 5.8 * s, -2, LAND);
    shrub(site, 4.7 * s, -10, LAND);
    shrub(site, 6.5 * s, -11, LAND, 0x799367);
    for (const k of [0, 1, 2]) {
      const at = [s * (6 + 0.2 * k), 0.91 + 0.05 * k, -10 + 0.5 * k] as const;
      kit.sphere(group, 0x9b9d87, ...at, 0.3, 0.18 + 0.05 * k, 0.35);
    }
    for (let k = 0; k < 5; k++) {
      const z = -1.6 - 2.15 * k;
      kit.sphere(group, 0xa5a794, 3.3 * s, 0.9, z, 0.3, 0.18, 0.65);
      // No reeds stand before the friend who waits on the dock.
      plantClump(site, `canal-reeds-${s}-${k}`, [3.65 * s, z], LAND, k < 4 ? 'reeds' : 'flowers', 0.5);
    }
    for (let k = 0; k < 9; k++) kit.box(group, 0xbdad81, 3 * s, 0.7, 3 - 2 * k, 0.4, 0.8, 0.4, 0.06);
    roundTree(site, 5.4 * s, -5, 1.1);
    roundTree(site, 6.2 * s, -13, 0.85);
  }
  plantClump(site, 'near-garden-left', [-3.7, 7.5], LAND, 'reeds', 0.65);
  plantClump(site, 'near-garden-right', [3.8, 8.3], LAND, 'flowers', 0.8);
  plantClump(site, 'middle-garden-left', [-3.8, -7.8], LAND, 'reeds', 0.7);
  plantClump(site, 'middle-garden-right', [3.8, -10], LAND, 'flowers', 0.7);
  docks(site);
  canalLife(site);
}

/** Light on the water, lily pads at its edges, and a family of ducks in front. */
function canalLife(site: Site): void {
  const { kit, group } = site;
  const draw = seededRandom(21);
  for (let i = 0; i < 34; i++) {
    const [x, z] = [4.6 * (draw() - 0.5), 11 - 24 * draw()];
    const glint = kit.box(group, 0x8fc7cb, x, 0.04, z, 0.5 + 0.7 * draw(), 0.004, 0.05, 0);
    glint.castShadow = false;
  }
  const pad = new CircleGeometry(1, 12, 0.3, 5.7).rotateX(-Math.PI / 2);
  for (const [x, z, size] of [
    [-2.3, 6.9, 0.42],
    [-1.75, 7.5, 0.3],
    [2.2, 8.3, 0.46],
    [1.6, 8.9, 0.32],
    [2.35, 9.3, 0.34],
    [-1.9, 10.2, 0.4],
    [-2.5, -4.1, 0.3],
    [2.5, -3.9, 0.3],
    [-2.45, -9.4, 0.34],
    [2.4, -9.1, 0.3],
  ]) {
    const leaf = kit.mesh(group, size > 0.4 ? 0x6fa566 : 0x83b470, pad, x, 0.05, z);
    leaf.scale.set(size, 1, size);
    leaf.rotation.y = 6 * draw();
    leaf.castShadow = false;
    if (size > 0.4) {
      ball(kit, group, 0xe9a0b8, [x, 0.14, z], 0.17, 0.1, 0.17, { far: true });
      ball(kit, group, 0xfff1da, [x, 0.2, z], 0.08, 0.08, 0.08, { far: true });
    }
  }
  duck(site, [0.4, 0.02, 7.35], 1, 0xfbf3df);
  duck(site, [-0.45, 0.02, 7.8], 0.6, 0xf5cf5e);
  duck(site, [-1, 0.02, 8.2], 0.55, 0xf5cf5e);
}

function docks(site: Site): void {
  const { kit, group } = site;
  const start = named(site, 'ferry-start-dock');
  kit.box(start, 0xceb186, 0, 0.45, 4.75, 6.8, 0.3, 2.7, 0.05);
  for (let k = 0; k < 5; k++) kit.box(group, 0xaa825c, 0, 0.605, 3.6 + 0.55 * k, 6.2, 0.01, 0.025, 0);
  kit.box(group, 0xceb186, 0, 0.45, -11.5, 8, 0.3, 2, 0.05).name = 'ferry-arrival-dock';
  bunting(site, [-3.5, 4.6, -13.2], [5.8, 4.9, -13.6], 12);
  kit.cylinder(group, 0x9d7a58, -3.5, 2.7, -13.2, 0.09, 0.13, 4);
  kit.cylinder(group, 0x9d7a58, 5.8, 2.85, -13.6, 0.09, 0.13, 4.3);
  for (const s of SIDES) {
    kit.box(start, 0xceb186, 2.3 * s, 0.45, 2.75, 1.8, 0.3, 1.3, 0.05);
    for (const z of [2.4, 5.8, -11, -12]) kit.cylinder(group, 0x9d7a58, 2.8 * s, 0.1, z, 0.12, 0.16, 1);
    for (const k of [0, 1]) {
      const z = -3 - 3 * k;
      kit.box(group, 0x89725c, 2.85 * s, 0.8, z, 0.35, 2.8, 0.4, 0.05).name = `ferry-lock-${k}-post-${s}`;
      kit.box(group, 0x9d8263, 2.85 * s, 2.15, z, 0.4, 0.17, 0.5, 0.05).name = `ferry-lock-${k}-cap-${s}`;
    }
  }
}
