// Lets the bee's wings buzz.

import type { Object3D } from 'three';
import type { IdleMotion } from '../../../../../activities/ambient/idleMotions';
import { objectsNamed } from '../../../../../world/kit/objectsNamed';

const BEE_SEARCH_SECONDS = 0.5;

/** The game builds a new bee after every move, so the wings are looked up again and again. */
export function buzzing(root: Object3D): IdleMotion {
  let wings: Object3D[] = [];
  let countdown = 0;
  return {
    update(time, dt) {
      countdown -= dt;
      if (countdown <= 0 || wings.some(wing => !wing.parent?.parent)) {
        countdown = BEE_SEARCH_SECONDS;
        wings = objectsNamed(root, 'orchard-bee-wing');
      }
      const angle = Math.sin(1.1 * time) > 0.55 ? 0.35 * Math.sin(45 * time) : 0.05 * Math.sin(3 * time);
      wings.forEach((wing, k) => {
        wing.rotation.x = k % 2 ? angle : -angle;
      });
    },
    rest() {
      for (const wing of wings) wing.rotation.x = 0;
    },
  };
}
