// The light of a summer's day: a blue sky, a warm sun and bright green grass.

import { Color, CylinderGeometry, Fog, Mesh, type Object3D } from 'three';
import { type ActivityStage, WARM_SHADE } from '../../../../activities/ActivityStage';
import { hangSky } from '../../../../activities/kits/paintedSky';
import { vertexColorMaterial } from '../../../../world/kit/materials';

const HAZE = 0xc5e3df;
const FOG = { from: 28, to: 90 };
const EXPOSURE = 0.96;
/** The sky is a cylinder around the land, with a blue for each height. */
const SKY = {
  radius: 112,
  steps: [-6, 6, 16, 30, 60],
  blues: [0xd9f3f6, 0xc3ebf7, 0x8fd3f3, 0x5db9ee, 0x3f9fe2],
};

/** The tint of each ground in the sun. It does not fade into the haze. */
const GROUNDS = { grass: new Color(0.49, 0.75, 0.42), sand: new Color(1.16, 1.03, 0.88) };
const grounds = new Map(
  Object.entries(GROUNDS).map(([name, tint]) => {
    const material = vertexColorMaterial.clone();
    material.color.copy(tint);
    material.fog = false;
    return [name, material];
  }),
);

/** Gives the land the material of sunlit ground, which takes its colours from the vertices. */
export function sunlit<T extends Object3D>(land: T, ground: keyof typeof GROUNDS): T {
  land.traverse(part => {
    if (part instanceof Mesh) part.material = grounds.get(ground);
  });
  return land;
}

export function summerDay({ scene, renderer, skyLight, sun }: ActivityStage): void {
  scene.background = new Color(HAZE);
  scene.fog = new Fog(HAZE, FOG.from, FOG.to);
  hangSummerSky(scene);
  renderer.toneMappingExposure = EXPOSURE;
  skyLight.color.set(0xe2f2ff);
  skyLight.groundColor.set(WARM_SHADE);
  skyLight.intensity = 2.1;
  sun.color.set(0xfff4dd);
  sun.intensity = 3;
  sun.shadow.intensity = 0.8;
  sun.position.set(-8, 16, 10);
  sun.target.position.set(0, 1, -1);
}

function hangSummerSky(scene: Object3D): void {
  const { radius, steps, blues } = SKY;
  const around = new CylinderGeometry(radius, radius, 1, 24, steps.length - 1, true);
  const { position } = around.attributes;
  for (let i = 0; i < position.count; i++) {
    position.setY(i, steps[Math.round((position.getY(i) + 0.5) * (steps.length - 1))]);
  }
  // The sky is drawn after the hills, and hides their far ends.
  hangSky(scene, around, y => new Color(blues[steps.indexOf(y)])).renderOrder = 0;
}
