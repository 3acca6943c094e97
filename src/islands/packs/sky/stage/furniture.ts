// The furniture on the decks of the sky games. Every builder takes the site, which tells where to build, with which kit
// and in which colours.

import { Box3, Color, type Group, type Object3D } from 'three';
import type { ActivityStage } from '../../../../activities/ActivityStage';
import { stands } from '../../../../activities/kits/contactShadows';
import { ball } from '../../../../world/kit/drawn';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { modulo } from '../../../../world/kit/modulo';
import { SIDES, withoutShadows } from '../../../../world/kit/shapes';
import { SKY_COLORS, type SkyKit, type SkyModel } from '../kit';

export interface Site {
  stage: ActivityStage;
  kit: SkyKit;
  /** A kit for shapes with fewer triangles, for what is small on the screen. */
  far: MeshKit;
  root: Group;
  /** The group for everything that is made of cloud. */
  clouds: Group;
  colours: SiteColours;
  wide: boolean;
  compact: boolean;
  /** The glass balls of all lamps, which become one glowing mesh. */
  lamps: { x: number; y: number; z: number; radius: number }[];
  /** Objects that move by themselves, which are not merged with the rest. */
  moving: Object3D[];
}

/** Puts up the scenery of one game. */
export type Furnish = (site: Site) => void;

export interface SiteColours {
  sky: number;
  fog: number;
  /** The sky well above and below the horizon. */
  clear: number;
  deck: number;
  top: number;
  wood: number;
  counter: number;
  /** The colour of every third cloud around the deck. */
  cloud: number;
  /** The clouds' own glow, which keeps them from being dark underneath. */
  glow: number;
}

const CREAM = 0xf5e8cf;
/** The strongest colour of the cloud city's furniture. */
export const CORAL = 0xf0908a;
/** The rock that the bridges hang between. */
export const CLIFF = 0xe6bdb4;
const LEAVES = [0x8eb495, 0xabc2a2, 0xc7d5aa];
/** The colours that are mixed into a tree's crown: fresh green, or on the candy island one colour of candy floss. */
const FRESH = [0x7ccb70];
const FLOSS = [0x9fdcf6, 0x9be6cb, 0xffa9dc, 0xffc0de, 0xcbaef8];
/** Lighter puffs in front of a crown, seen from its middle: x, y, z and radius, as parts of the crown's size. */
const PUFFS = [
  [-0.55, -0.3, 0.75, 0.5],
  [0.45, 0.75, 0.5, 0.5],
  [0.5, -0.38, 0.7, 0.5],
  [-0.05, 0.1, 1, 0.55],
  [-0.45, 0.75, 0.55, 0.52],
] as const;
const PATCH = { flowers: 5, petals: 5 };

const pick = <T>(list: readonly T[], i: number): T => list[modulo(i, list.length)];

/** A bush, or a tree. On the candy island its leaves are candy floss, on a striped stick. */
export function skyPlant(
  { kit, far, root }: Site,
  x: number,
  z: number,
  tall: boolean,
  candy: boolean,
): void {
  const plant = stands(kit.group(root, x, 0.15, z));
  plant.name = 'sky-plant';
  const trunk = tall ? 3.6 : 0.7;
  const base = tall ? 3.3 : 1;
  const size = tall ? [1, 1.1, 0.8] : [0.42, 0.48, 0.4];
  const own = new Color(pick(candy ? FLOSS : FRESH, Math.round(z / 4 + x)));
  const leaf = (k: number) => new Color(pick(candy ? SKY_COLORS : LEAVES, k + Math.round(Math.abs(x))));
  kit.cylinder(plant, 0x9a8f72, 0, trunk / 2, 0, 0.13, 0.18, trunk);
  for (let k = 0; k < 5; k++) {
    const angle = 2.4 * k;
    const at = [0.65 * Math.sin(angle), base + 0.4 * Math.cos(angle), 0.5 * Math.cos(angle)] as const;
    const colour = leaf(k).lerp(own, candy ? 0.82 : 0.6);
    ball(kit, plant, colour.getHex(), at, size[0], size[1], size[2], { far: true });
  }
  const light = own.clone().lerp(new Color(0xffffff), 0.22);
  for (const [k, [dx, dy, dz, part]] of PUFFS.slice(tall ? 0 : 2).entries()) {
    const r = part * size[0];
    const at = [dx, base + dy * size[1], dz * size[2] + 0.2] as const;
    ball(kit, plant, (k % 2 ? light : own).getHex(), at, r, r, r, { far: true });
  }
  for (let y = 0.15; candy && y < trunk - 0.1; y += 0.3)
    far.cylinder(plant, Math.round(y / 0.3) % 2 ? 0xfff3e2 : 0xff92b6, 0, y, 0, 0.205, 0.205, 0.3);
}

export function lampPost({ kit, root, colours, lamps }: Site, x: number, height: number, z: number): void {
  kit.cylinder(root, colours.wood, x, height / 2, z, 0.09, 0.13, height);
  lamps.push({ x, y: height, z, radius: 0.18 });
}

/** A railing between two low lamps. */
export function lampRail(site: Site, x: number, z: number, width: number): void {
  for (const side of SIDES) lampPost(site, x + (side * width) / 2, 1.2, z);
  site.kit.box(site.root, 0xf4e8cd, x, 1.15, z, width, 0.13, 0.15, 0.05);
}

/** A table, or a rug if it is hardly higher than the deck. */
export function skyCounter(site: Site, x: number, z: number, width = 5, depth = 2, height = 1.55): void {
  const { kit, root, colours } = site;
  const low = height <= 0.4;
  if (low) kit.box(root, colours.counter, x, height - 0.1, z, width, 0.08, depth, 0.03);
  else kit.box(root, colours.counter, x, height - 0.22, z, width, 0.35, depth, 0.15);
  kit.box(root, CREAM, x, height, z, width + 0.15, 0.12, depth + 0.15, 0.1);
  if (low) return;
  for (const left of SIDES)
    for (const back of SIDES) {
      const [legX, legZ] = [x + left * (width / 2 - 0.25), z + back * (depth / 2 - 0.25)];
      kit.box(root, colours.wood, legX, height / 2 - 0.12, legZ, 0.28, height - 0.25, 0.28, 0.06);
    }
}

/** A border and fringes around a low counter, which make it look like a rug. */
export function rugBorder(
  { far, root }: Site,
  z: number,
  width: number,
  depth: number,
  top: number,
  colour: number,
) {
  const [halfX, halfZ] = [width / 2 - 0.16, depth / 2 - 0.16];
  const strip = (x: number, away: number, w: number, d: number, tint = colour) => {
    far.box(root, tint, x, top, z + away, w, 0.04, d).castShadow = false;
  };
  for (const side of SIDES) {
    strip(0, side * halfZ, width - 0.18, 0.14);
    strip(0, side * (halfZ - 0.2), width - 0.6, 0.05);
    strip(side * halfX, 0, 0.14, depth - 0.32);
    strip(side * (halfX - 0.2), 0, 0.05, depth - 0.72);
    for (let k = 0; k < 9; k++)
      strip(side * (width / 2 + 0.16), ((k - 4) * (depth - 0.2)) / 8, 0.24, 0.08, k % 2 ? colour : CREAM);
  }
}

/** An arch over the deck. `paint` is the stronger colour of its front. */
export function skyArch({ kit, far, root }: Site, colour: number, paint: number, z: number): void {
  for (const side of SIDES) {
    kit.box(root, colour, 5.8 * side, 3, z, 1.1, 6, 1.2, 0.2);
    kit.sphere(root, 0xffead1, 5.8 * side, 6, z, 0.7, 0.3, 0.7);
    far.box(root, paint, 5.8 * side, 2.85, z + 0.6, 0.8, 5, 0.05);
  }
  kit.box(root, colour, 0, 6, z, 12.7, 1, 1.3, 0.3);
  far.box(root, paint, 0, 6, z + 0.65, 12.1, 0.64, 0.05);
}

export function flowerPatch({ kit, root }: Site, x: number, z: number, colour: number, baseY = 0.13): Group {
  const patch = kit.group(root, x, baseY + 0.06, z);
  patch.name = 'flower-patch';
  ball(kit, patch, 0x96b78c, [0, 0, 0], 1.05, 0.18, 0.8);
  for (let k = 0; k < PATCH.flowers; k++) {
    const stem = 0.4 + 0.2 * (k % 2);
    const flower = kit.group(patch, 0.65 * Math.sin(2.4 * k), 0, 0.45 * Math.cos(2.4 * k));
    kit.cylinder(flower, 0x698c61, 0, stem / 2, 0, 0.025, 0.035, stem);
    for (const side of SIDES)
      ball(kit, flower, 0x80a66c, [0.1 * side, 0.45 * stem, 0], 0.14, 0.055, 0.08, { far: true }).rotation.z =
        0.5 * side;
    for (let petal = 0; petal < PATCH.petals; petal++) {
      const angle = (petal * 2 * Math.PI) / PATCH.petals;
      const at = [0.1 * Math.sin(angle), stem + 0.1 * Math.cos(angle), 0] as const;
      ball(kit, flower, colour, at, 0.075, 0.075, 0.04, { far: true });
    }
    ball(kit, flower, 0xffdc80, [0, stem, 0.035], 0.06, 0.06, 0.06, { far: true });
    withoutShadows(flower);
  }
  return patch;
}

export function placeModel(
  { kit, root }: Site,
  kind: SkyModel,
  x: number,
  y: number,
  z: number,
  scale: number,
  colour?: number,
): Group {
  const model = kit.model(kind, colour);
  model.position.set(x, y, z);
  model.scale.setScalar(scale);
  root.add(model);
  return model;
}

/** Like `placeModel`, but `baseY` is the height of the model's lowest point. */
export function standModel(
  site: Site,
  kind: SkyModel,
  x: number,
  z: number,
  scale: number,
  baseY: number,
  colour?: number,
): Group {
  const model = placeModel(site, kind, x, 0, z, scale, colour);
  model.position.y = baseY - new Box3().setFromObject(model).min.y;
  return stands(model);
}
