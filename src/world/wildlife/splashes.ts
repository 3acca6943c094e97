// The splashes where animals dive: five pairs of foam rings, used in turn.

import { type Group, Mesh, MeshBasicMaterial, type Object3D, TorusGeometry } from 'three';
import { settings } from '../../core/settings';
import { clamp01 } from '../kit/easing';
import { mapGroup } from '../scenery/mapMeshes';
import type { WildlifeMap } from './records';

const COUNT = 5;
const SPLASH_SECONDS = 1.25;
const AFTERGLOW_SECONDS = 0.3;
const HEIGHT = -0.18;
const TUBES = [0.05, 0.032];

export interface Splash {
  object: Group;
  rings: Mesh<TorusGeometry, MeshBasicMaterial>[];
  at: number;
  size: number;
}

/** A ring spreads fast and fades. */
export function splashCurve(seconds: number, size: number): { scale: number; opacity: number } {
  const part = clamp01(seconds / SPLASH_SECONDS);
  return {
    scale: size * (0.3 + 1.3 * (1 - (1 - part) ** 2)),
    opacity: seconds < 0 ? 0 : 0.8 * (1 - part) * (1 - 0.4 * part),
  };
}

export function buildSplashes(map: Pick<WildlifeMap, 'root' | 'wildlifeActor'>): Splash[] {
  const splashes = Array.from({ length: COUNT }, () => createSplash(map.root));
  const parts: Object3D[] = splashes.flatMap(({ object, rings }) => [object, ...rings]);
  map.wildlifeActor(
    parts[0],
    time => {
      for (const { object, rings, at, size } of splashes) {
        if (!object.visible) continue;
        const age = time - at;
        // With reduced motion even a splash that has begun ends at once.
        if (settings.reducedMotion || age > SPLASH_SECONDS + AFTERGLOW_SECONDS) object.visible = false;
        rings.forEach((ring, i) => {
          const { scale, opacity } = splashCurve(age - 0.22 * i, size * (1 - 0.4 * i));
          const spread = Math.max(0.001, scale);
          ring.scale.set(spread, 1, spread);
          ring.material.opacity = opacity;
        });
      }
    },
    ...parts.slice(1),
  );
  return splashes;
}

function createSplash(root: Object3D): Splash {
  const object = mapGroup(root);
  object.visible = false;
  const rings = TUBES.map(tube => {
    const foam = new MeshBasicMaterial({
      color: 0xf3fffb,
      transparent: true,
      opacity: 0,
      depthWrite: false,
    });
    const ring = new Mesh(new TorusGeometry(1, tube, 6, 48).rotateX(Math.PI / 2), foam);
    object.add(ring);
    return ring;
  });
  return { object, rings, at: Number.NEGATIVE_INFINITY, size: 1 };
}

/** Starts the splash that was used longest ago. If `at` lies ahead, the splash stays invisible until then. */
export function splashAt(splashes: readonly Splash[], x: number, z: number, size: number, at: number): void {
  const splash = splashes.reduce((oldest, next) => (next.at <= oldest.at ? next : oldest));
  splash.at = at;
  splash.size = size;
  splash.object.position.set(x, HEIGHT, z);
  splash.object.visible = true;
  for (const ring of splash.rings) ring.material.opacity = 0;
}
