// The sun goes where the camera looks, so that its shadows are sharp there.

import { DirectionalLight, type Vector3Like } from 'three';

const SUN_OFFSET = { x: -14, y: 28, z: 12 };
const REACH = 25;
const SHADOW_MAP = 1024;
/** The map is seen from its shaded side: full shadows would turn roofs and lawns grey. */
const SHADOW_DEPTH = 0.65;

export function createSun(): DirectionalLight {
  const sun = new DirectionalLight(0xfff2d0, 2.5);
  sun.position.copy(SUN_OFFSET);
  sun.castShadow = true;
  sun.shadow.mapSize.setScalar(SHADOW_MAP);
  sun.shadow.intensity = SHADOW_DEPTH;
  sun.shadow.normalBias = 0.035;
  Object.assign(sun.shadow.camera, { left: -REACH, right: REACH, top: REACH, bottom: -REACH });
  return sun;
}

export function followSun(sun: DirectionalLight, target: Vector3Like): void {
  sun.target.position.copy(target);
  sun.target.updateMatrixWorld();
  sun.position.copy(target).add(SUN_OFFSET);
}
