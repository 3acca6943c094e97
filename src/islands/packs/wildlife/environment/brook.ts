// A brook in front, where tall screens would show bare ground. A duck leads her children along it.

import { type CatmullRomCurve3, Group, type Object3D } from 'three';
import { ball, type Point } from '../../../../world/kit/drawn';
import { modulo } from '../../../../world/kit/modulo';
import { SIDES, withoutShadows } from '../../../../world/kit/shapes';
import type { Motion } from '../../../habitat/motion';
import type { JungleKit } from './JungleKit';
import { lily } from './lily';
import { riverRibbon, sparkle } from './water';

const { max, sin } = Math;
const HALF_WIDTH = 0.72;
const STONES = [0xd8cdb0, 0xb9b59c, 0xc9b896];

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
