// A brook in front, where tall screens would show bare ground. A duck leads her children along it.

import { CatmullRomCurve3, Group, type Object3D, Plane, Vector3 } from 'three';
import type { ActivityStage } from '../../../../activities/ActivityStage';
import { ball, type Point } from '../../../../world/kit/drawn';
import { modulo } from '../../../../world/kit/modulo';
import { SIDES, withoutShadows } from '../../../../world/kit/shapes';
import type { Motion } from '../../../habitat/motion';
import type { JungleKit } from './JungleKit';
import { lily } from './lily';
import { type JunglePlace, landLevel } from './place';
import { riverRibbon, sparkle } from './water';

const { max, sin } = Math;
const HALF_WIDTH = 0.72;
/** So far from the brook's middle small plants and pebbles are clear of its water and its stones. */
const BANK = 1.1;
const STONES = [0xd8cdb0, 0xb9b59c, 0xc9b896];
/** The brook's way in a tall picture, [across, down], from beyond its left edge to beyond its right. */
const WAY = [
  [-0.5, 0.9],
  [-0.1, 0.89],
  [0.3, 0.86],
  [0.7, 0.87],
  [1.1, 0.83],
  [1.5, 0.83],
] as const;
/** The broader an upright screen is than a phone, the nearer the game comes, and the lower the brook must lie. */
const LOWER = { phone: 0.5625, part: 0.4 };
/** In broader pictures, in parts of their height, the game reaches down to where the ducks would swim. */
const BROADEST = 0.76;
/** The ducks of a river keep behind this z: nearer to the child its lilies grow. */
const LILIES_FROM = 10.2;

/**
 * Where the brook runs, or the ducks swim in a place with a river; nothing if the picture has no room for it below the game.
 * Set the camera first, since the way goes by the screen.
 */
export function brookWay(stage: ActivityStage, place: JunglePlace): CatmullRomCurve3 | undefined {
  const { W, H } = stage;
  if (place.aloft || W / H > BROADEST) return;
  const ground = new Plane(new Vector3(0, 1, 0), -landLevel(place));
  const lower = LOWER.part * Math.max(0, W / H - LOWER.phone);
  const way = WAY.map(([across, down]) => stage.screenToPlane(across * W, (down + lower) * H, ground)!);
  if (place.river) for (const point of way) point.z = Math.min(point.z, LILIES_FROM);
  return new CatmullRomCurve3(way);
}

/** Tells which spots of the ground the brook leaves dry. */
export function dryBeside(way: CatmullRomCurve3 | undefined): (x: number, z: number) => boolean {
  const points = way?.getPoints(40) ?? [];
  return (x, z) => points.every(point => Math.hypot(point.x - x, point.z - z) > BANK);
}

export function brook(kit: JungleKit, root: Object3D, curve: CatmullRomCurve3): Motion {
  const { c } = kit;
  const water = riverRibbon(
    kit,
    root,
    curve.points.map(({ x, z }) => [x, z] as const),
    HALF_WIDTH,
  );
  const banks = c.group(root);
  for (let k = 0; k < 26; k++) {
    const { x, y, z } = curve.getPoint((k + 0.5) / 26);
    const size = 0.13 + 0.06 * ((k * 7) % 3);
    const at: Point = [x, y + 0.03, z + SIDES[k % 2] * (HALF_WIDTH + 0.1 + 0.05 * sin(3 * k))];
    ball(c, banks, STONES[k % 3], at, size, 0.6 * size, 0.8 * size, { far: true });
  }
  [0.3, 0.36, 0.8].forEach((part, k) => {
    const { x, y, z } = curve.getPoint(part);
    lily(kit, banks, [x, y + 0.05, z + 0.3 * SIDES[k % 2]], 0.36 - 0.08 * (k % 2), k);
  });
  kit.merge(withoutShadows(banks));
  const swim = duckFamily(kit, root, curve);
  const shine = sparkle([water]);
  return age => {
    swim(age);
    shine(age);
  };
}

/** As parts of the way: where the duck starts, how far she gets in a second, and how far behind her each duck swims. */
const SWIM = { start: 0.6, speed: 0.012, apart: [0, 0.09, 0.145, 0.2] };

export function duckFamily(kit: JungleKit, root: Object3D, way: CatmullRomCurve3): Motion {
  const ducks = SWIM.apart.map((_, index) => duck(kit, root, index > 0));
  return age => {
    ducks.forEach((duck, k) => {
      const part = modulo(SWIM.start + SWIM.speed * age - SWIM.apart[k], 1);
      duck.position.copy(way.getPoint(part));
      duck.position.y += 0.03 + 0.015 * sin(2.4 * age + k);
      const { x, z } = way.getTangent(part);
      duck.rotation.set(0, Math.atan2(x, z) - 0.45, 0.05 * max(0, sin(1.3 * age + 2 * k)));
    });
  };
}

function duck(kit: JungleKit, root: Object3D, child: boolean): Object3D {
  const { c } = kit;
  const duck = new Group();
  const part = (colour: number, at: Point, rx: number, ry = rx, rz = rx) =>
    ball(c, duck, colour, at, rx, ry, rz, { far: true });
  const down = child ? 0xffd84f : 0xfff6e4;
  part(down, [0, 0.16, 0], 0.25, 0.2, 0.36);
  part(down, [0, 0.26, -0.33], 0.1, 0.08, 0.15).rotation.x = 0.6;
  part(down, [0, 0.5, 0.24], 0.19, 0.19, 0.19);
  part(down, [0, 0.34, 0.2], 0.13, 0.16, 0.13);
  part(0xff9a3d, [0, 0.46, 0.45], 0.09, 0.035, 0.11);
  for (const side of SIDES) {
    part(child ? 0xf6c437 : 0xf0dfc4, [0.23 * side, 0.2, -0.04], 0.05, 0.12, 0.22);
    part(0x2e404c, [0.11 * side, 0.55, 0.38], 0.032);
    part(0xffb3a0, [0.15 * side, 0.47, 0.35], 0.03, 0.022, 0.03);
  }
  kit.merge(withoutShadows(duck));
  duck.scale.setScalar(child ? 0.62 : 1.1);
  root.add(duck);
  return duck;
}
