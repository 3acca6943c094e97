// Moves parts of the scenery, which it finds by their names: plants nod, clouds drift, lanterns swing, chicks peep out,
// and rings spread under the waterfall.

import type { MeshStandardMaterial, Object3D } from 'three';
import { easeBetween } from '../../../../../world/kit/easing';
import { modulo } from '../../../../../world/kit/modulo';
import { objectsNamed } from '../../../../../world/kit/objectsNamed';
import type { Motion } from '../../../../habitat/motion';
import { nodAsOne } from '../breeze';
import type { JungleKit } from '../JungleKit';

const { sin } = Math;
const PLANTS = ['rooted-fern', 'rooted-foreground-sprout', 'rooted-place-plant'];

export function noddingPlants(root: Object3D, kit: JungleKit): Motion {
  const plants = objectsNamed(root, ...PLANTS).map((thing, index) => ({ thing, phase: 1.7 * index }));
  return nodAsOne(root, plants, { side: [0.035, 0.9], front: [0.025, 0.7] }, kit.quietPaint);
}

export function driftingClouds(root: Object3D): Motion {
  const clouds = objectsNamed(root, 'distant-cloud').map(cloud => ({ cloud, x: cloud.position.x }));
  return age => {
    clouds.forEach(({ cloud, x }, k) => {
      cloud.position.x = x + 3.5 * sin(0.025 * age + 2 * k);
    });
  };
}

export function swingingLanterns(root: Object3D): Motion {
  const lanterns = objectsNamed(root, 'swinging-lantern');
  return age => {
    for (const lantern of lanterns) {
      const { x } = lantern.position;
      lantern.rotation.z = 0.06 * sin(1.1 * age + x);
      lantern.rotation.x = 0.04 * sin(0.8 * age + x);
      const glow = lantern.userData.glow as MeshStandardMaterial;
      glow.emissiveIntensity = 0.35 + 0.15 * sin(2.3 * age + x);
    }
  };
}

/** How far a chick has come out of its hole, from 0 to 1. Every nine seconds it looks about for three. */
export function peep(age: number, offset: number): number {
  const turn = modulo(age + offset, 9);
  return easeBetween(0, 0.5, turn) * (1 - easeBetween(2.6, 3.1, turn));
}

export function peepingChicks(root: Object3D): Motion {
  const chicks = objectsNamed(root, 'woven-roost-chick');
  return age => {
    for (const chick of chicks) {
      const out = peep(age, 4.7 * Math.sign(chick.parent?.position.x ?? 0));
      chick.visible = out > 0.02;
      chick.position.z = 0.2 + 0.24 * out;
      chick.rotation.y = 0.4 * sin(2.5 * age) * out;
    }
  };
}

export function spreadingRipples(root: Object3D): Motion {
  const rings = objectsNamed(root, 'waterfall-ripple');
  return age => {
    rings.forEach((ring, k) => {
      ring.scale.setScalar(0.75 + 0.6 * modulo(0.5 * age + k / rings.length, 1));
    });
  };
}
