// The light under a roof of leaves: green things glow as if the sun shone through them, and spots of sunlight lie on
// the ground.

import { MeshStandardMaterial } from 'three';
import { knowGroundPoint } from '../../../../world/kit/groundPoint';

/** Multiplies the colour of green things by this light. The less green a thing is, the less it changes. */
const fresh = (light: string) => /* glsl */ `
  float leaf = (diffuseColor.g - max(diffuseColor.r, diffuseColor.b)) / max(diffuseColor.g, 0.001);
  diffuseColor.rgb *= mix(vec3(1.0), vec3(${light}), smoothstep(0.12, 0.6, leaf));`;
const FRESH = fresh('0.95, 1.16, 0.9');
/** A weaker glow for what only surrounds the game. */
const QUIET = fresh('0.8, 1.04, 0.82');

/** Round spots of sunlight, close together where the leaves above are thin. */
const SPOTS = /* glsl */ `
  vec2 p = vGround + 0.5 * vec2(sin(0.9 * vGround.y), sin(1.1 * vGround.x + 1.0));
  float spot = smoothstep(0.25, 0.62, sin(1.5 * p.x + 0.4 * p.y) * sin(1.9 * p.y - 0.3 * p.x));
  float thin = smoothstep(-0.2, 0.7, sin(0.43 * p.x + 1.3) + sin(0.51 * p.y + 0.4 * p.x));
  float near = exp(-0.035 * length(vViewPosition));
  diffuseColor.rgb *= 1.0 + spot * thin * near * vec3(0.62, 0.5, 0.2);`;

/** The material for merged things, whose colours are in their points. `quiet` is for what only surrounds the game. */
export function paintUnderLeaves(quiet = false): MeshStandardMaterial {
  const material = new MeshStandardMaterial({ vertexColors: true, roughness: 0.85 });
  material.onBeforeCompile = shader => {
    shader.fragmentShader = shader.fragmentShader.replace(
      '#include <color_fragment>',
      `#include <color_fragment>\n${quiet ? QUIET : FRESH}`,
    );
  };
  material.customProgramCacheKey = () => `under leaves ${quiet}`;
  return material;
}

export function groundUnderLeaves(): MeshStandardMaterial {
  const material = new MeshStandardMaterial({ vertexColors: true, roughness: 1 });
  material.onBeforeCompile = shader => {
    knowGroundPoint(shader);
    shader.fragmentShader = shader.fragmentShader.replace(
      '#include <color_fragment>',
      `#include <color_fragment>\n${QUIET}\n${SPOTS}`,
    );
  };
  return material;
}
