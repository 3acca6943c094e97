// The stations of the makers' islands: a game's finished work on a base, with the props of its craft around it.

import type { Group, Object3D } from 'three';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { SIDES } from '../../../../world/kit/shapes';
import { MAKER_KINDS, type MakerKind } from '../kinds';
import { MAKER_COLORS, MAKER_PALETTE, placeBottomAt } from '../pieces';
import { type MakerWorkpiece, makerWorkpiece } from '../workpiece';

export const STUDIO_WOOD = 0xb58a61;
const STUDIO_CREAM = 0xf0dbb4;

const { cream, wood } = MAKER_PALETTE;

type Props = (kit: MeshKit, station: Group) => void;

/** The caller moves the station only afterwards: the work is set down while it stands at the island's middle. */
function station(
  kit: MeshKit,
  parent: Object3D,
  kind: MakerKind,
  { scale, forward, bottom }: { scale: number; forward: number; bottom: number },
  props?: Props,
): MakerWorkpiece {
  const root = kit.group(parent);
  const work = makerWorkpiece(kit, root, kind);
  work.root.scale.setScalar(scale);
  work.root.position.z = forward;
  placeBottomAt(work.root, bottom);
  props?.(kit, root);
  return { root, movers: work.movers };
}

export function harbourStation(kit: MeshKit, parent: Object3D, kind: MakerKind): MakerWorkpiece {
  const afloat = kind === 'boat' || kind === 'cargo';
  const place = { scale: kind === 'lighthouse' ? 0.85 : 0.74, forward: 0.2, bottom: afloat ? 0.22 : 0 };
  return station(kit, parent, kind, place, (_, root) => {
    HARBOUR_PROPS[kind]?.(kit, root);
    const sign = kit.group(root, 1.15, 0.48, 0.9);
    kit.cylinder(sign, wood, 0, 0, 0, 0.03, 0.04, 0.8);
    const colour = MAKER_COLORS[MAKER_KINDS.indexOf(kind) % MAKER_COLORS.length];
    kit.box(sign, colour, 0.24, 0.24, 0, 0.48, 0.33, 0.04, 0.02);
    kit.sphere(sign, cream, 0.24, 0.24, 0.025, 0.07, 0.07, 0.02);
  });
}

export function studioStation(kit: MeshKit, parent: Object3D, kind: MakerKind): MakerWorkpiece {
  const scale = { dye: 0.64, mosaic: 0.68 }[kind as string] ?? 0.72;
  return station(kit, parent, kind, { scale, forward: 0.18, bottom: 0.025 }, STUDIO_PROPS[kind]);
}

export function toyStation(kit: MeshKit, parent: Object3D, kind: MakerKind): MakerWorkpiece {
  const scale = kind === 'marble' ? 0.68 : 0.74;
  return station(kit, parent, kind, { scale, forward: 0.15, bottom: 0.025 }, TOY_PROPS[kind]);
}

const jetty: Props = (kit, root) => {
  for (const x of [-1.15, 1.15])
    for (const z of [-0.85, 0.85]) kit.cylinder(root, 0x85674a, x, 0.1, z, 0.09, 0.11, 0.34);
  kit.box(root, 0x9a7a58, 0, 0.14, 0, 2.6, 0.08, 2, 0.03);
  for (let i = 0; i < 8; i++) kit.box(root, 0xc9a477, -1.14 + 0.325 * i, 0.19, 0, 0.29, 0.06, 2, 0.02);
};

const HARBOUR_PROPS: Partial<Record<MakerKind, Props>> = {
  boat: jetty,
  cargo: jetty,
  gears(kit, root) {
    for (const side of SIDES) kit.box(root, 0x85674a, 1.15 * side, 1.05, -0.6, 0.14, 2.1, 0.14, 0.04);
    kit.box(root, 0xb58a61, 0, 1, -0.72, 2.3, 1.9, 0.1, 0.04);
    kit.box(root, 0x5f8f8c, 0, 2.15, -0.35, 2.7, 0.12, 1.1, 0.05).rotation.x = 0.15;
  },
  lighthouse(kit, root) {
    kit.sphere(root, 0x9aa3a5, 0, 0, 0.1, 1.3, 0.28, 1.1);
    kit.box(root, 0xf0dfbd, 0.85, 0.45, 0.1, 0.55, 0.5, 0.5, 0.05);
    kit.cone(root, 0xc9705f, 0.85, 0.88, 0.1, 0.48, 0.4);
  },
};

/** Two posts, a back panel and a canopy. */
function studioFrame(kit: MeshKit, parent: Object3D, canopy: number): void {
  for (const side of SIDES) kit.box(parent, STUDIO_WOOD, 1.05 * side, 1.12, -0.95, 0.12, 2.24, 0.12, 0.04);
  kit.box(parent, STUDIO_CREAM, 0, 1, -1.12, 2.3, 1.85, 0.14, 0.05);
  kit.box(parent, canopy, 0, 2.25, -0.95, 2.55, 0.14, 1, 0.06).rotation.x = 0.16;
}

const STUDIO_PROPS: Partial<Record<MakerKind, Props>> = {
  loom(kit, root) {
    studioFrame(kit, root, 0xbd91b1);
    kit.box(root, STUDIO_WOOD, -0.44, 0.05, -0.85, 1.1, 0.08, 0.35, 0.03);
    [-0.8, -0.44, -0.08].forEach((x, i) => {
      kit.cylinder(root, MAKER_COLORS[i], x, 0.25, -0.85, 0.12, 0.12, 0.35);
      for (const y of [0.09, 0.43]) kit.cylinder(root, STUDIO_WOOD, x, y, -0.85, 0.15, 0.15, 0.04);
    });
  },
  pottery(kit, root) {
    const kiln = kit.group(root, -0.83, 0, -0.72);
    kit.box(kiln, 0xc69777, 0, 0.62, 0, 0.85, 1.24, 0.9, 0.1);
    kit.box(kiln, 0x74685d, 0, 0.52, 0.44, 0.5, 0.6, 0.07, 0.03);
    kit.box(kiln, 0xd9ae83, 0, 1.27, 0, 0.98, 0.12, 1.02, 0.04);
    kit.box(kiln, 0xb28870, 0.15, 1.6, -0.1, 0.26, 0.6, 0.26, 0.04);
    for (const y of [0.15, 0.9, 1.08]) kit.box(kiln, 0x9e795f, 0, y, 0.45, 0.8, 0.03, 0.03, 0.01);
  },
  print(kit, root) {
    studioFrame(kit, root, 0x7eacb1);
    kit.box(root, STUDIO_WOOD, 0, 1.98, -1.02, 1.9, 0.04, 0.04, 0.01);
    [-0.56, 0, 0.56].forEach((x, i) => {
      kit.box(root, 0xfff4de, x, 1.68, -1.01, 0.45, 0.58, 0.03, 0.01);
      kit.sphere(root, MAKER_COLORS[i], x, 1.68, -0.99, 0.12, 0.12, 0.02);
    });
  },
  dye(kit, root) {
    kit.box(root, STUDIO_WOOD, -1, 0.03, 0.75, 0.85, 0.06, 0.36, 0.02);
    [-1.25, -1, -0.75].forEach((x, i) => {
      kit.cylinder(root, MAKER_COLORS[i], x, 0.18, 0.75, 0.11, 0.13, 0.3);
      kit.torus(root, STUDIO_CREAM, x, 0.33, 0.75, 0.11, 0.025).rotation.x = Math.PI / 2;
    });
  },
  mosaic(kit, root) {
    for (const side of SIDES) {
      const x = 1.18 * side;
      kit.box(root, STUDIO_WOOD, x, 0.13, -0.25, 0.38, 0.26, 1.15, 0.04);
      for (let i = 0; i < 4; i++) {
        const z = -0.66 + 0.27 * i;
        kit.sphere(root, 0x80a373, x, 0.27, z, 0.14, 0.08, 0.12);
        kit.box(root, MAKER_COLORS[i], x, 0.36, z, 0.16, 0.05, 0.16, 0.02);
      }
    }
  },
  musicbox(kit, root) {
    for (const side of SIDES) kit.box(root, STUDIO_WOOD, 1.1 * side, 1.1, -0.9, 0.11, 2.2, 0.11, 0.04);
    kit.sphere(root, 0xb69bc0, 0, 2.25, -0.9, 1.35, 0.21, 0.75);
    kit.box(root, STUDIO_WOOD, 0, 2, -0.9, 2.1, 0.07, 0.07, 0.03);
    for (let j = 0; j < 5; j++) {
      const length = 0.3 + 0.06 * j;
      const x = 0.35 * (j - 2);
      kit.cylinder(root, STUDIO_CREAM, x, 1.92, -0.9, 0.01, 0.01, 0.14);
      kit.cylinder(root, 0xd9b86a, x, 1.85 - length / 2, -0.9, 0.04, 0.04, length);
    }
  },
};

const TOY_PROPS: Partial<Record<MakerKind, Props>> = {
  train(kit, root) {
    kit.box(root, 0xdfb589, 0, 0.72, -0.9, 1.8, 1.4, 0.9, 0.06);
    kit.box(root, 0xc48b78, 0, 1.5, -0.9, 2.1, 0.17, 1.3, 0.06);
    kit.box(root, 0x8aacae, 0, 0.45, -0.44, 0.42, 0.85, 0.06, 0.02);
    for (const side of SIDES) kit.box(root, STUDIO_CREAM, 0.58 * side, 0.85, -0.44, 0.38, 0.42, 0.06, 0.02);
  },
  blocks(kit, root) {
    for (let i = -2; i <= 2; i++) kit.box(root, 0xd8c19a, 0.4 * i, 0.025, 0.85, 0.36, 0.05, 0.45, 0.02);
  },
  puzzle(kit, root) {
    for (const side of SIDES) {
      kit.box(root, STUDIO_WOOD, 0.9 * side, 0.2, 0.1, 0.12, 0.4, 0.7, 0.04);
      kit.box(root, STUDIO_WOOD, 0.9 * side, 0.04, 0.1, 0.26, 0.08, 0.85, 0.03);
    }
    kit.box(root, STUDIO_WOOD, 0, 0.06, 0.28, 2.2, 0.1, 0.45, 0.03);
  },
  robot(kit, root) {
    for (let i = 0; i < 6; i++) {
      const [column, row] = [i % 3, Math.floor(i / 3)];
      const colour = (column + row) % 2 ? 0xd6c8a7 : STUDIO_CREAM;
      kit.box(root, colour, 0.6 * (column - 1), 0.02, row ? 0.325 : -0.325, 0.56, 0.04, 0.6, 0.015);
    }
  },
  marble(kit, root) {
    kit.box(root, STUDIO_WOOD, 0, 0.02, 0, 2.75, 0.04, 1.1, 0.015);
  },
  kite(kit, root) {
    [-0.3, 0, 0.3].forEach((z, i) => {
      kit.sphere(root, MAKER_COLORS[i], 1, 0.1, z, 0.1);
    });
  },
};
