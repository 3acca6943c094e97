// The small animals that fly in every jungle game: birds over the treetops, butterflies before the stage, and a
// dragonfly where there is water.

import { Group } from 'three';
import { ball, type Point } from '../../../../../world/kit/drawn';
import { easeBetween } from '../../../../../world/kit/easing';
import { modulo } from '../../../../../world/kit/modulo';
import { SIDES, withoutShadows } from '../../../../../world/kit/shapes';
import type { Motion } from '../../../../habitat/motion';
import type { JungleKit } from '../JungleKit';
import type { JunglePlace } from '../place';

const { PI, cos, sin } = Math;

/** How high and how far away the birds cross, and how far to either side of the middle. */
const BIRD_PATH = { y: 14.2, z: -33, span: 45 };

export const birdPathPoint = (age: number, index: number): Point => [
  modulo(2.1 * age + 1.6 * index, 2 * BIRD_PATH.span) - BIRD_PATH.span,
  BIRD_PATH.y + 0.35 * sin(0.8 * age + index) + 0.45 * index,
  BIRD_PATH.z - 1.2 * index,
];

/** A flying animal that looks along +x, with wings that turn at its back. */
function flyer(kit: JungleKit, parent: Group, name: string, build: (body: Group) => Group[]) {
  const body = new Group();
  body.name = name;
  const wings = build(body);
  kit.merge(body, wings);
  for (const wing of wings) kit.merge(wing);
  parent.add(withoutShadows(body));
  return { body, wings };
}

export function canopyBirds(kit: JungleKit, parent: Group): Motion {
  const { c } = kit;
  const birds = [0, 1].map(() =>
    flyer(kit, parent, 'canopy-bird', bird => {
      ball(c, bird, 0xfff3d8, [0, 0, 0], 0.32, 0.14, 0.14);
      ball(c, bird, 0xfff3d8, [0.32, 0.05, 0], 0.12);
      c.cone(bird, 0xd59b42, 0.5, 0.04, 0, 0.05, 0.17).rotation.z = -PI / 2;
      ball(c, bird, 0xfff3d8, [-0.38, 0.02, 0], 0.18, 0.03, 0.09);
      return SIDES.map(side => {
        const wing = c.group(bird, 0, 0.05, 0.08 * side);
        ball(c, wing, 0xffd27a, [-0.04, 0, 0.42 * side], 0.17, 0.025, 0.46);
        return wing;
      });
    }),
  );
  return age => {
    birds.forEach(({ body, wings }, index) => {
      body.position.set(...birdPathPoint(age, index));
      wings.forEach((wing, side) => {
        wing.rotation.x = SIDES[side] * -0.6 * sin(9 * age + 2 * index);
      });
    });
  };
}

export function butterflies(kit: JungleKit, parent: Group, place: JunglePlace, level: number): Motion {
  const { c } = kit;
  const pair = [0xe3a35a, 0xb88ccc].map(colour =>
    flyer(kit, parent, 'foreground-butterfly', butterfly => {
      ball(c, butterfly, 0x5b4a55, [0, 0, 0], 0.03, 0.03, 0.14);
      return SIDES.map(side => {
        const wing = c.group(butterfly);
        ball(c, wing, colour, [0.13 * side, 0, 0.06], 0.13, 0.012, 0.11);
        ball(c, wing, colour, [0.1 * side, 0, -0.09], 0.09, 0.012, 0.08);
        ball(c, wing, 0xfff0cf, [0.16 * side, 0.006, 0.07], 0.045, 0.012, 0.04);
        return wing;
      });
    }),
  );
  return age => {
    pair.forEach(({ body, wings }, k) => {
      const [x, z] = place.butterflies[k];
      const m = 0.7 * age + 2 * k;
      const y = level + 0.8 + 0.12 * sin(1.9 * age + k);
      body.position.set(x + 0.45 * sin(m), y, z + 0.3 * cos(0.8 * m));
      body.rotation.y = PI / 2 - m;
      wings.forEach((wing, side) => {
        wing.rotation.z = SIDES[side] * (0.3 + 0.55 * sin(14 * age + k));
      });
    });
  };
}

export function dragonfly(
  kit: JungleKit,
  parent: Group,
  { dragonfly: anchor }: JunglePlace,
): Motion | undefined {
  if (!anchor) return;
  const { c } = kit;
  const { body, wings } = flyer(kit, parent, 'hovering-dragonfly', fly => {
    ball(c, fly, 0x3f8f9a, [0, 0, 0], 0.21, 0.03, 0.03);
    ball(c, fly, 0x2d6f78, [0.2, 0.01, 0], 0.055);
    return [0.06, -0.06].flatMap(x =>
      SIDES.map(side => {
        const wing = c.group(fly, x, 0.02, 0);
        ball(c, wing, 0xd8eef0, [0, 0, 0.17 * side], 0.045, 0.008, 0.17);
        return wing;
      }),
    );
  });
  const [x, y, z] = anchor;
  return age => {
    const dart = easeBetween(4.6, 5.2, age % 6);
    body.position.set(
      x + 0.8 * sin(0.4 * age) + 0.6 * dart,
      y + 0.05 * sin(3 * age),
      z + 0.5 * cos(0.3 * age),
    );
    body.rotation.y = 0.8 * sin(0.4 * age);
    wings.forEach((wing, k) => {
      wing.rotation.x = 0.4 * sin(40 * age + k);
    });
  };
}
