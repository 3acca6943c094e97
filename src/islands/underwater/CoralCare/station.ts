// The station on the map: three corals and the fish that looks after them.

import { ConeGeometry } from 'three';
import { ball, type Point, twigAlong } from '../../../world/kit/drawn';
import { kit, type ReefStation } from '../station';

export const station: ReefStation = {
  width: 2.7,
  depth: 2.1,
  labelHeight: 2.3,
  build(group, animate) {
    [0xe6a1ab, 0xac99cd, 0x83baad].forEach((colour, c) => {
      const x = (c - 1) * 0.7;
      const z = 0.5 * (c % 2) - 0.2;
      ball(kit, group, 0x9da68f, [x, 0.27, z], 0.53, 0.2, 0.48);
      for (let b = 0; b < 3; b++) {
        const tip: Point = [x + 0.3 * Math.cos(2.3 * b), 0.85 + 0.22 * b, z + 0.3 * Math.sin(2.3 * b)];
        twigAlong(kit, group, colour, [[x, 0.3, z], [x, 0.65, z], tip], 0.11, 12);
      }
    });

    const fish = kit.group(group);
    ball(kit, fish, 0xf0c17f, [0, 1.6, 0.3], 0.4, 0.22, 0.18);
    for (const z of [0.14, 0.46]) ball(kit, fish, 0x3f5e67, [0.22, 1.64, z], 0.04);
    const tail = kit.mesh(fish, 0xf0c17f, new ConeGeometry(0.2, 0.3, 3), -0.44, 1.6, 0.3);
    tail.rotation.z = -Math.PI / 2;
    animate(fish, time => {
      fish.position.y = 0.08 * Math.sin(0.8 * time);
    });
  },
};
