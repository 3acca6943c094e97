// The air over the clearing: sky, haze, light, and clouds far behind.

import { Color, Fog, type Object3D, PointLight } from 'three';
import { addGroup } from '../../world/kit/addParts';
import { ball } from '../../world/kit/drawn';
import { withoutShadows } from '../../world/kit/shapes';
import type { ActivityStage } from '../ActivityStage';
import { mergeStaticMeshes, paintedGlow } from '../kits/mergeScenery';

const CLOUDS = [
  [-24, 27, -62, 1],
  [3, 33, -70, 1.2],
  [27, 25, -60, 0.9],
] as const;
const PUFFS = [
  [-4, 0, 3],
  [-0.6, 1.1, 3.9],
  [3.2, 0.4, 3.2],
  [6, -0.5, 2.1],
] as const;

export function lightClearing({ scene, skyLight, sun }: ActivityStage): void {
  scene.background = new Color(0x91cfe7);
  scene.fog = new Fog(0xb4d8ce, 48, 115);
  skyLight.color.set(0xd9efff);
  skyLight.groundColor.set(0x597b43);
  skyLight.intensity = 1.3;
  sun.color.set(0xffe5bd);
  sun.intensity = 2.15;
  sun.shadow.intensity = 0.7;
  const warm = new PointLight(0xffdc9e, 11, 19, 2);
  warm.position.set(-2, 8, 2);
  scene.add(warm);
}

export function clouds(stage: ActivityStage, parent: Object3D): void {
  const sky = addGroup(parent);
  for (const [x, y, z, size] of CLOUDS) {
    const cloud = addGroup(sky, x, y, z);
    cloud.scale.setScalar(size);
    for (const [px, py, radius] of PUFFS) {
      ball(stage, cloud, 0xffffff, [px, py, 0], radius, radius * 0.7, radius * 0.6);
    }
  }
  withoutShadows(sky);
  // Without fog, since the haze would turn the clouds green.
  mergeStaticMeshes(stage, sky, [], Object.assign(paintedGlow(stage, 0x7c868c), { fog: false }));
}
