// The night above the grove: the sky, the moon, and stars that stand still.

import { Color, MeshBasicMaterial, type Object3D, SphereGeometry } from 'three';
import { addGroup } from '../../world/kit/addParts';
import { ball, type Point } from '../../world/kit/drawn';
import { clamp01 } from '../../world/kit/easing';
import type { ActivityStage } from '../ActivityStage';
import { mergeParts } from '../kits/mergeScenery';
import { hangSky } from '../kits/paintedSky';
import { glow } from './glow';

const MOON = { place: [10, 20, -60], radius: 3.3, colour: 0xffedbd, craters: 0xe6d8b3 } as const;
/** Each crater's x and y on the moon's face, and its radius. */
const CRATERS = [
  [-1.1, 0.9, 0.75],
  [0.9, -0.5, 0.55],
  [-0.4, -1.5, 0.42],
] as const;
const STARS = 28;
const STAR = 0xc4d9ed;

export const SKY = { top: 0x172a46, horizon: 0x243a50 };

export function nightSky(stage: ActivityStage): void {
  const sky = stage.worldGroup();
  dome(sky);
  const unlit = (colour: number) => new MeshBasicMaterial({ color: colour, fog: false, toneMapped: false });
  const [moonlight, craters, starlight] = [MOON.colour, MOON.craters, STAR].map(unlit);

  const moon = addGroup(sky, ...MOON.place);
  // The moon faces the child.
  moon.lookAt(0, 9, 20);
  ball(stage, moon, MOON.colour, [0, 0, 0], MOON.radius).material = moonlight;
  for (const [x, y, radius] of CRATERS) {
    const z = Math.sqrt(MOON.radius ** 2 - x * x - y * y);
    const crater = ball(stage, moon, MOON.craters, [x, y, z], radius, radius, 0.12);
    crater.lookAt(moon.localToWorld(crater.position.clone().multiplyScalar(2)));
    crater.material = craters;
  }
  glow(moon, 0x8fb4e6, 34, 0.55).position.z = -3;

  const stars = addGroup(sky);
  for (let k = 0; k < STARS; k++) {
    const at: Point = [((17.7 * k) % 70) - 35, 15 + ((3.9 * k) % 20), -65 - 6 * (k % 4)];
    ball(stage, stars, STAR, at, 0.06 + (0.05 * (k % 5)) / 4).material = starlight;
  }
  mergeParts([stars]);
  sky.traverse(part => {
    part.castShadow = part.receiveShadow = false;
  });
}

/** Darker overhead, and at the horizon as misty as the far trees. */
function dome(sky: Object3D): void {
  const [top, horizon] = [new Color(SKY.top), new Color(SKY.horizon)];
  // Not tone mapped, like the fog: the two must look the same at the horizon.
  hangSky(sky, new SphereGeometry(120, 24, 24), y => horizon.clone().lerp(top, clamp01((y - 12) / 50)));
}
