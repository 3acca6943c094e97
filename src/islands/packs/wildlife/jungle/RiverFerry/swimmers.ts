// Animals in the river: a frog that dives off its lily pad, and a fish that leaps.

import type { Group, Mesh } from 'three';
import { ball, type Point, rodBetween } from '../../../../../world/kit/drawn';
import { modulo } from '../../../../../world/kit/modulo';
import { SIDES, withoutShadows } from '../../../../../world/kit/shapes';
import type { Motion } from '../../../../habitat/motion';
import type { JungleKit } from '../../environment/JungleKit';

const { PI, cos, max, min, sin } = Math;

function splashRing(kit: JungleKit, parent: Group, name: string, at: Point, radius: number): Mesh {
  const ring = kit.ring(parent, 0xcfe7e0, at, radius, 0.018);
  ring.name = name;
  return withoutShadows(ring);
}

const PAD: Point = [3.36, 0.053, -6];
const DIVE: Point = [2.36, -0.2, -5.7];
/** In seconds. In each `period` the frog dives at `off` and comes back at `back`. */
const FROG = { period: 22, offset: 3, off: 10, back: 17, hop: 0.6, splash: 1 };

export function lilyPadFrog(kit: JungleKit, parent: Group): Motion {
  const { c } = kit;
  const frog = c.group(parent, ...PAD);
  frog.name = 'lily-pad-frog';
  frog.rotation.y = -1.1;
  const green = 0x5f9a45;
  ball(c, frog, green, [0, 0.12, 0], 0.16, 0.12, 0.19);
  ball(c, frog, 0xdce8b0, [0, 0.09, 0.06], 0.13, 0.09, 0.14);
  for (const side of SIDES) {
    ball(c, frog, green, [0.09 * side, 0.24, 0.1], 0.055);
    ball(c, frog, 0x27352f, [0.1 * side, 0.25, 0.145], 0.03);
    ball(c, frog, 0x538a3c, [0.16 * side, 0.07, -0.05], 0.07, 0.07, 0.13);
    rodBetween(c, frog, green, [0.1 * side, 0.1, 0.12], [0.14 * side, 0.01, 0.19], 0.025);
  }
  const throat = ball(c, frog, 0xeaf0c4, [0, 0.1, 0.16], 0.07, 0.06, 0.06);
  const rest = throat.scale.clone();
  kit.merge(frog, [throat]);
  withoutShadows(frog);
  const ring = splashRing(kit, parent, 'frog-splash', [DIVE[0], 0.04, DIVE[2]], 0.2);

  const hop = (way: number) => {
    const [x, y, z] = PAD.map((from, axis) => from + (DIVE[axis] - from) * way);
    frog.position.set(x, y + 0.35 * sin(PI * way), z);
  };
  return age => {
    const m = modulo(age + FROG.offset, FROG.period);
    const [off, back] = [(m - FROG.off) / FROG.hop, (m - FROG.back) / FROG.hop];
    const diving = off >= 0 && off < 1;
    const returning = back >= 0 && back < 1;
    frog.visible = off < 1 || back >= 0;
    hop(diving ? off : returning ? 1 - back : 0);
    throat.scale.copy(rest).multiplyScalar(1 + 0.5 * max(0, sin(5 * age)));
    const splashes = [FROG.off + FROG.hop - 0.05, FROG.back - 0.05].map(start => (m - start) / FROG.splash);
    const spread = splashes.find(part => part >= 0 && part < 1);
    ring.visible = spread !== undefined;
    ring.scale.setScalar(0.6 + 1.8 * (spread ?? 0));
  };
}

const LEAP = {
  x: -1.6,
  y: 0.04,
  z: -17,
  far: 1.2,
  high: 0.9,
  seconds: 1.1,
  period: 17,
  offset: 8,
  ring: 1.2,
};

export function leapingFish(kit: JungleKit, parent: Group): Motion {
  const { c } = kit;
  const fish = c.group(parent);
  fish.name = 'leaping-fish';
  ball(c, fish, 0xd9a35e, [0, 0, 0], 0.3, 0.13, 0.09);
  c.cone(fish, 0xc98a45, -0.36, 0, 0, 0.14, 0.22).rotation.z = -PI / 2;
  ball(c, fish, 0x2e404c, [0.19, 0.03, 0.07], 0.025);
  withoutShadows(kit.merge(fish));
  const ring = splashRing(kit, parent, 'fish-splash', [LEAP.x, LEAP.y, LEAP.z], 0.25);
  return age => {
    const m = modulo(age + LEAP.offset, LEAP.period);
    const way = m / LEAP.seconds;
    fish.visible = way < 1;
    fish.position.set(LEAP.x + LEAP.far * way, LEAP.y + LEAP.high * sin(PI * min(1, way)), LEAP.z);
    fish.rotation.z = 0.9 * cos(PI * min(1, way));
    const since = min(m, modulo(m - LEAP.seconds, LEAP.period));
    ring.visible = since < LEAP.ring;
    ring.scale.setScalar(0.5 + 1.4 * since);
    ring.position.x = way < 1 ? LEAP.x : LEAP.x + LEAP.far;
  };
}
