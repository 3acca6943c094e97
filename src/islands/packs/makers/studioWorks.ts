// The finished works of Rainbow Studios, each with the parts that move.

import {
  CatmullRomCurve3,
  Color,
  DoubleSide,
  Float32BufferAttribute,
  type Group,
  LatheGeometry,
  Mesh,
  MeshStandardMaterial,
  type Object3D,
  Vector2,
  Vector3,
} from 'three';
import { rodBetween, turned, wreath } from '../../../world/kit/drawn';
import type { MeshKit } from '../../../world/kit/meshKit';
import { SIDES, TAU, withoutShadows } from '../../../world/kit/shapes';
import {
  BLUE,
  CORAL,
  loomTassel,
  MAKER_COLORS,
  MAKER_PALETTE,
  makerBird,
  mosaicTile,
  PURPLE,
  printMotif,
  SECONDARY_DYE_COLORS,
  type WorkBuilder,
} from './pieces';

const { cream, wood, darkWood, linen, brass, gold } = MAKER_PALETTE;

export const loom: WorkBuilder = (kit, root) => {
  for (const side of SIDES) {
    kit.box(root, darkWood, side, 0.15, 0, 0.14, 3.1, 0.16, 0.04);
    kit.box(root, darkWood, side, -1.4, 0, 0.2, 0.14, 0.9, 0.05);
  }
  for (const y of [-1, 1, 1.7]) kit.box(root, darkWood, 0, y, 0, 2.3, 0.12, 0.14, 0.04);
  const threads = Array.from({ length: 9 }, (_, i) => 0.2 * (i - 4));
  for (const x of threads) kit.cylinder(root, linen, x, 0, 0, 0.012, 0.012, 1.9);

  const cloth = kit.group(root);
  cloth.name = 'woven-cloth';
  for (let row = 0; row < 4; row++) {
    const colour = MAKER_COLORS[row % 3];
    const y = 0.67 - 0.39 * row;
    kit.box(cloth, colour, 0, y, 0.1, 1.85, 0.33, 0.15, 0.06);
    for (let i = 0; i < 8; i++) kit.sphere(cloth, colour, -0.77 + 0.22 * i, y, 0.19, 0.09, 0.12, 0.04);
  }
  for (const x of threads) kit.cylinder(cloth, linen, x, 0.075, 0.14, 0.012, 0.012, 1.49);
  for (let c = 0; c < 3; c++)
    loomTassel(kit, cloth, MAKER_COLORS[c]).position.set(0.55 * (c - 1), -1.05, 0.15);

  const ropes = SIDES.map(side => {
    kit.torus(root, gold, 0.8 * side, 1.7, 0.18, 0.09, 0.025);
    const rope = kit.cylinder(root, linen, 0.8 * side, 1.26, 0.18, 0.024, 0.024, 0.88);
    rope.name = 'loom-lift-rope';
    return rope;
  });
  return [cloth, ...ropes];
};

export const pottery: WorkBuilder = (kit, root) => {
  kit.cylinder(root, darkWood, 0, -1, 0, 1.1, 1.2, 0.2);
  kit.cylinder(root, BLUE, 0, -0.85, 0, 0.9, 0.9, 0.18);
  const vessel = kit.group(root);
  vessel.name = 'pottery-vessel';
  kit.cylinder(vessel, 0xc6b49a, 0, -0.72, 0, 0.95, 0.95, 0.08);
  const clay = 0xd7a27e;
  const [foot, belly, neck] = [1, 2, 1].map(setting => 0.46 + 0.13 * setting);
  vessel.add(hollowPot(clay, foot, belly, neck));
  kit.torus(vessel, clay, 0, 0.68, 0, neck - 0.04, 0.045).rotation.x = Math.PI / 2;
  const stamp = kit.group(vessel, 0, 0.05, belly + 0.025);
  wreath(5, 0.16, (x, y) => kit.sphere(stamp, linen, x, y, 0, 0.11, 0.14, 0.03));
  kit.sphere(stamp, 0xe8be63, 0, 0, 0.03, 0.07, 0.07, 0.03);
  return [vessel, kit.group(root), kit.group(root)];
};

/** One continuous wall, outside and inside, with a floor. */
function hollowPot(colour: number, foot: number, belly: number, neck: number): Mesh {
  const profile = new CatmullRomCurve3(
    [
      [0.36, -0.68],
      [foot, -0.48],
      [belly, -0.02],
      [neck, 0.44],
      [neck, 0.68],
    ].map(([radius, height]) => new Vector3(radius, height, 0)),
  ).getPoints(32);
  const inside = profile
    .map(({ x, y }) => new Vector2(Math.max(0.25, x - 0.08), Math.max(-0.6, y)))
    .reverse();
  const section = [
    new Vector2(0, -0.68),
    ...profile.map(({ x, y }) => new Vector2(x, y)),
    ...inside,
    new Vector2(0, -0.6),
  ];
  const geometry = new LatheGeometry(section, 48);
  const { r, g, b } = new Color(colour);
  const colours = Array.from({ length: geometry.getAttribute('position').count }, () => [r, g, b]).flat();
  geometry.setAttribute('color', new Float32BufferAttribute(colours, 3));
  const material = new MeshStandardMaterial({ vertexColors: true, roughness: 0.55, side: DoubleSide });
  const pot = new Mesh(geometry, material);
  pot.name = 'continuous-hollow-pot';
  pot.castShadow = true;
  pot.receiveShadow = true;
  return pot;
}

export const print: WorkBuilder = (kit, root) => {
  kit.box(root, darkWood, 0, -0.85, 0, 2.7, 0.16, 1.7, 0.05);
  kit.box(root, wood, 0, -0.8, 1.2, 2.4, 0.1, 2.3, 0.04).name = 'printing-output-floor';
  for (const side of SIDES) {
    kit.box(root, gold, 1.1 * side, -0.425, 1.12, 0.06, 0.06, 2.4, 0.02).name = 'printing-paper-rail';
    kit.box(root, darkWood, 1.1 * side, -0.62, 2.2, 0.1, 0.34, 0.1, 0.03).name = 'printing-paper-rail-post';
    kit.box(root, BLUE, 1.15 * side, 0.15, -0.42, 0.2, 1.9, 0.26, 0.06);
    kit.box(root, gold, 0.95 * side, -0.69, 0, 0.08, 0.16, 1.6, 0.02).name = 'printing-bed-rail';
    kit.box(root, darkWood, 1.14 * side, -0.505, 2.1, 0.16, 0.1, 0.2, 0.03).name = 'printing-roller-rest';
  }
  kit.box(root, BLUE, 0, 1.04, -0.42, 2.6, 0.24, 0.32, 0.08).name = 'printing-top-beam';

  const bed = kit.group(root);
  bed.name = 'printing-sliding-bed';
  kit.box(bed, 0x616d69, 0, -0.55, -0.1, 2.12, 0.12, 1.35, 0.04);
  for (let slot = 0; slot < 3; slot++) {
    const block = kit.group(bed, 0.61 * (slot - 1), -0.45, -0.1);
    kit.box(block, darkWood, 0, -0.02, 0, 0.56, 0.1, 0.65, 0.03);
    const relief = printMotif(kit, block, slot, MAKER_COLORS[slot]);
    relief.name = `printing-relief-${slot}`;
    relief.position.y = 0.04;
    relief.rotation.x = -Math.PI / 2;
    relief.scale.z = 0.2;
  }

  const handle = kit.group(root, 0, 1.2, -0.42);
  handle.name = 'printing-handle';
  kit.cylinder(handle, gold, 0, 0, 0, 0.05, 0.05, 1.45).rotation.z = Math.PI / 2;
  for (const side of SIDES) kit.sphere(handle, CORAL, 0.72 * side, 0, 0, 0.13);
  const platen = kit.group(root, 0, 0.35, -0.1);
  platen.name = 'printing-platen';
  kit.box(platen, 0x586d70, 0, 0, 0, 2.12, 0.18, 1.35, 0.05).name = 'printing-platen-face';
  kit.cylinder(platen, gold, 0, 0.4375, -0.32, 0.085, 0.085, 0.725).name = 'printing-shaft';

  const paper = kit.group(root, 0, -0.37, 0.5);
  paper.name = 'printed-paper';
  paper.rotation.x = -Math.PI / 2;
  kit.box(paper, linen, 0, 0.6, 0, 2.02, 1.2, 0.03, 0.01);
  for (let slot = 0; slot < 3; slot++) {
    const ink = withoutShadows(printMotif(kit, paper, slot, MAKER_COLORS[slot]));
    ink.name = 'printed-ink';
    ink.scale.z = 0.06;
    ink.position.set(0.61 * (slot - 1), 0.6, 0.021);
  }
  return [handle, platen, paper, kit.group(root), kit.group(root), kit.group(root), bed];
};

export const dye: WorkBuilder = (kit, root) => {
  for (const x of [-1.3, 1.7]) kit.cylinder(root, darkWood, x, 0.75, -0.8, 0.06, 0.08, 3.3);
  kit.box(root, darkWood, 0.2, 2.3, -0.8, 3.2, 0.1, 0.1, 0.04);
  const vat = kit.group(root, 0, -0.2, 0.1);
  turned(kit, vat, darkWood, [
    [0, -0.65],
    [0.8, -0.65],
    [0.95, 0.65],
    [0.89, 0.65],
    [0.87, 0.6],
  ]);
  for (let i = 0; i < 12; i++) {
    const angle = (i * TAU) / 12;
    const [x, z] = [Math.cos(angle), Math.sin(angle)];
    rodBetween(kit, vat, wood, [0.8 * x, -0.65, 0.8 * z], [0.96 * x, 0.65, 0.96 * z], 0.05);
  }
  for (const { y, radius } of [
    { y: -0.4, radius: 0.87 },
    { y: 0.5, radius: 0.98 },
  ])
    kit.torus(vat, gold, 0, y, 0, radius, 0.04).rotation.x = Math.PI / 2;
  kit.cylinder(root, 0xa1d8df, 0, 0.41, 0.1, 0.87, 0.87, 0.02).name = 'dye-liquid-surface';

  const x = 1.27;
  kit.box(root, wood, x, 0.72, 0.55, 1.1, 0.12, 1.9, 0.04).name = 'dye-wringer-table';
  for (const z of [-0.3, 1.4]) kit.box(root, darkWood, x, -0.1, z, 0.9, 1.55, 0.1, 0.03);
  kit.box(root, linen, x, 0.96, 0.68, 0.85, 0.06, 0.95, 0.02).name = 'dye-receiving-tray';
  for (const side of SIDES)
    for (const z of [0.28, 1.08])
      kit.box(root, darkWood, x + 0.36 * side, 0.855, z, 0.06, 0.16, 0.06).name = 'dye-receiving-tray-post';
  const rollers = [0.86, 1.16].map(y => {
    const roller = kit.cylinder(root, BLUE, x, y, 0, 0.12, 0.12, 0.86);
    roller.rotation.z = Math.PI / 2;
    roller.name = 'dye-wringer-roller';
    return roller;
  });
  for (const side of SIDES) kit.box(root, darkWood, x + 0.5 * side, 1.05, 0, 0.1, 0.75, 0.2, 0.03);
  const crank = kit.group(root, 1.88, 1, 0);
  kit.box(crank, gold, 0, 0.2, 0, 0.06, 0.44, 0.08, 0.02);
  kit.sphere(crank, CORAL, 0.05, 0.4, 0, 0.09);

  const cloths = SECONDARY_DYE_COLORS.map((colour, i) => {
    const cloth = dyeCloth(kit, root, colour);
    cloth.name = `dyed-cloth-${i}`;
    cloth.position.set(0.8 * (i - 1), 1.9, -0.7);
    for (const side of SIDES) kit.box(cloth, darkWood, 0.22 * side, 0.38, 0, 0.05, 0.14, 0.07, 0.02);
    return cloth;
  });
  return [kit.group(root), crank, ...rollers, kit.group(root), kit.group(root), ...cloths];
};

function dyeCloth(kit: MeshKit, parent: Object3D, colour: number): Group {
  const cloth = kit.group(parent);
  kit.box(cloth, colour, 0, 0, 0, 0.62, 0.7, 0.035, 0.015).name = 'dye-cloth-fabric';
  for (const side of SIDES) kit.box(cloth, linen, 0.25 * side, 0, 0, 0.035, 0.7, 0.045, 0.01);
  return cloth;
}

export const mosaic: WorkBuilder = (kit, root) => {
  for (const side of SIDES) {
    kit.box(root, darkWood, 1.45 * side, 0.15, -0.25, 0.14, 3.6, 0.16, 0.04);
    kit.box(root, darkWood, 1.45 * side, -1.62, -0.1, 0.2, 0.12, 1, 0.04);
  }
  kit.box(root, darkWood, 0, 1.92, -0.25, 3.2, 0.13, 0.18, 0.04);
  kit.box(root, darkWood, 0, -1.4, -0.05, 3, 0.12, 0.5, 0.04);
  const panel = kit.group(root);
  panel.name = 'mosaic-panel';
  kit.box(panel, darkWood, 0, 0, 0, 2.7, 2.7, 0.27, 0.06);
  kit.box(panel, linen, 0, 0, 0.17, 2.4, 2.4, 0.1, 0.03);
  for (let cell = 0; cell < 9; cell++) {
    const tile = mosaicTile(kit, panel, cell);
    tile.name = `mosaic-tile-${cell}`;
    tile.scale.setScalar(0.85);
    tile.position.set(((cell % 3) - 1) * 0.76, (1 - Math.floor(cell / 3)) * 0.76, 0.3);
  }
  const ropes = SIDES.map(side => {
    kit.torus(root, gold, 1.05 * side, 1.92, 0.03, 0.09, 0.025);
    return kit.cylinder(root, linen, 1.05 * side, 1.57, 0.03, 0.023, 0.023, 0.7);
  });
  return [panel, ...ropes, kit.group(root)];
};

export const musicbox: WorkBuilder = (kit, root) => {
  kit.box(root, PURPLE, 0, -0.5, 0, 2.5, 0.8, 1.6, 0.1);
  kit.box(root, cream, 0, -0.06, 0, 2.35, 0.14, 1.45, 0.03);
  const lid = kit.box(root, PURPLE, 0, 0.73, -0.66, 2.5, 1.5, 0.13, 0.06);
  lid.name = 'musicbox-lid';
  lid.rotation.x = -0.2;
  kit.box(root, wood, 0, 0.35, 0.28, 2.2, 1.25, 0.1, 0.04);
  const pegs = Array.from({ length: 8 }, (_, i) => {
    const peg = kit.group(root, ((i % 4) - 1.5) * 0.5, 0.1 + Math.floor(i / 4) * 0.5, 0.48);
    kit.cylinder(peg, brass, 0, 0, 0, 0.1, 0.1, 0.25).rotation.x = Math.PI / 2;
    kit.sphere(peg, cream, 0, 0, 0.17, 0.15, 0.15, 0.08);
    return peg;
  });
  kit.cylinder(root, brass, 0, 1.35, -0.2, 0.04, 0.05, 1.05).name = 'musicbox-bird-shaft';
  const bird = makerBird(kit, root).root;
  bird.position.set(0, 1.85, -0.2);
  bird.scale.setScalar(1.1);
  kit.cylinder(root, brass, 1.29, -0.3, 0, 0.06, 0.06, 0.3).rotation.z = Math.PI / 2;
  const crank = kit.group(root, 1.42, -0.3, 0);
  kit.box(crank, brass, 0, 0.05, 0, 0.06, 0.65, 0.1, 0.03);
  kit.sphere(crank, CORAL, 0.05, 0.34, 0, 0.11);
  return [...pegs, bird, crank];
};
