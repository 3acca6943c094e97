// The air around a deck: a sky that is pale at the horizon, a sea of clouds below, and a collar of puffs around the
// deck.

import { Color, type Group, MeshStandardMaterial, SphereGeometry } from 'three';
import { type ActivityStage, WARM_SHADE } from '../../../../activities/ActivityStage';
import { mergeAround } from '../../../../activities/kits/mergeScenery';
import { hangSky } from '../../../../activities/kits/paintedSky';
import type { Point } from '../../../../world/kit/drawn';
import { knowGroundPoint } from '../../../../world/kit/groundPoint';
import type { MeshKit } from '../../../../world/kit/meshKit';
import { allNamed } from '../../../../world/kit/objectsNamed';
import { seededRandom } from '../../../../world/kit/random';
import { puffs } from '../kit/puffs';
import type { Site } from './furniture';

const EXPOSURE = 0.96;
const DOME_RADIUS = 130;
/** The sea of clouds. Those with a z beyond `front` are left out, since nobody would see them. */
const SEA = { count: 64, nearest: 14, farthest: 80, top: -2.6, deep: 3, front: 8 };
const COLLAR = { half: [9.7, 14.6], every: 1.5 } as const;
/** How much a passing cloud darkens the deck, from 0 to 1. */
const SHADE = 0.09;

/** Light that comes more from the sun than from the sky, or things would look flat between all the white clouds. */
export function highSun({ renderer, skyLight, sun }: ActivityStage): void {
  renderer.toneMappingExposure = EXPOSURE;
  skyLight.color.set(0xe8e8ff);
  skyLight.groundColor.set(WARM_SHADE);
  skyLight.intensity = 1.55;
  sun.color.set(0xfff3e2);
  sun.intensity = 3.1;
  sun.shadow.intensity = 0.85;
}

export function skyDome({ root, colours }: Site): void {
  const [clear, horizon] = [new Color(colours.clear), new Color(colours.fog)];
  const colourAt = (y: number) => horizon.clone().lerp(clear, Math.min(1, 5 * Math.abs(y / DOME_RADIUS)));
  hangSky(root, new SphereGeometry(DOME_RADIUS, 16, 24), colourAt);
}

/** A cloud far away: the usual puffs, with fewer triangles. */
export function farCloud({ kit, clouds }: Site, at: Point, scale: Point, colour: number): Group {
  const cloud = kit.group(clouds, ...at);
  cloud.scale.set(...scale);
  puffs({ ...kit, sphere: farPuff(kit) }, cloud, colour);
  return cloud;
}

const farPuff =
  (kit: MeshKit): MeshKit['sphere'] =>
  (parent, colour, x, y, z, rx, ry = rx, rz = rx) => {
    const puff = kit.mesh(parent, colour, new SphereGeometry(1, 11, 7), x, y, z);
    puff.scale.set(rx, ry, rz);
    return puff;
  };

export function cloudSea({ kit, clouds, colours }: Site): void {
  const puff = farPuff(kit);
  const draw = seededRandom(5);
  const cloud = (x: number, y: number, z: number, size: number, puffs: number) => {
    const colour = draw() < 0.3 ? colours.cloud : 0xffffff;
    for (let i = 0; i < puffs; i++) {
      const r = size * (i === 0 ? 1 : 0.5 + 0.3 * draw());
      const aside = i === 0 ? 0 : (i % 2 ? 1 : -1) * size * (0.75 + 0.15 * i);
      const depth = z + 0.5 * size * (draw() - 0.3);
      puff(clouds, colour, x + aside, y - 0.3 * (size - r), depth, r, 0.66 * r, 0.8 * r);
    }
  };
  for (let i = 0; i < SEA.count; i++) {
    const part = (i + 0.5) / SEA.count;
    const distance = SEA.nearest + (SEA.farthest - SEA.nearest) * part;
    const angle = 2.4 * i;
    const size = 1.8 + 3.4 * part + draw();
    const y = SEA.top - SEA.deep * draw() - 0.5 * size;
    const z = -8 - distance * Math.cos(angle);
    if (z < SEA.front) cloud(distance * Math.sin(angle), y, z, size, 3);
  }
  const [halfX, halfZ] = COLLAR.half;
  for (let z = -halfZ; z < halfZ; z += COLLAR.every)
    for (const side of [-1, 1]) cloud(side * (halfX + 0.5 * draw()), -0.7, z, 0.9 + 0.6 * draw(), 1);
  for (let x = -halfX; x <= halfX; x += COLLAR.every)
    cloud(x, -0.7, -halfZ - 0.6 * draw(), 0.9 + 0.6 * draw(), 1);
}

/** Merges the clouds of the scenery, and lets them glow a little, so that none is dark underneath. */
export function softenClouds({ stage, clouds, colours, moving }: Site): void {
  const material = new MeshStandardMaterial({ vertexColors: true, roughness: 1, emissive: colours.glow });
  material.emissiveIntensity = 0.35;
  clouds.traverse(part => {
    part.castShadow = part.receiveShadow = false;
  });
  const adrift = moving.filter(({ parent }) => parent === clouds);
  mergeAround(stage, clouds, [...adrift, ...allNamed(clouds)], material);
}

/**
 * The material of the still scenery: a little duller than what can be touched, with the shade of passing clouds on it.
 * Raising `time`, in seconds, moves these clouds.
 */
export function deckMaterial(tint: number): { material: MeshStandardMaterial; time: { value: number } } {
  const time = { value: 0 };
  const material = new MeshStandardMaterial({ color: tint, vertexColors: true, roughness: 0.85 });
  material.onBeforeCompile = shader => {
    shader.uniforms.cloudTime = time;
    knowGroundPoint(shader, 'uniform float cloudTime;');
    shader.fragmentShader = shader.fragmentShader.replace(
      '#include <lights_physical_fragment>',
      /* glsl */ `
        vec2 drift = 0.22 * vGround + vec2(0.11, 0.05) * cloudTime;
        float cloud = sin(drift.x + 1.3 * sin(0.8 * drift.y)) * sin(1.2 * drift.y + 0.9 * sin(drift.x));
        diffuseColor.rgb *= 1.0 - ${SHADE.toFixed(3)} * smoothstep(-0.2, 0.6, cloud);
        #include <lights_physical_fragment>`,
    );
  };
  material.customProgramCacheKey = () => 'cloud shade';
  return { material, time };
}

export function driftShade(stage: ActivityStage, time: { value: number }, calm: () => boolean): void {
  stage.animate((_elapsed, step) => {
    if (!calm()) time.value += step;
  });
}
