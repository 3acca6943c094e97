// The sea's surface: deep blue out at sea, light in the shallows round each coast, with a slow swell, drifting wave
// crests and foam that laps at the shores.

import { Mesh, MeshStandardMaterial, PlaneGeometry, ShaderChunk, Vector3 } from 'three';
import type { Animate } from '../types';
import type { Coast } from '../wildlife/coasts';
import { MAP_PALETTE } from './mapMeshes';

const SIZE = 4000;
const HEIGHT = -0.22;
/** The shader knows so many coasts, more than are ever in sight at once. Others would have no shallows. */
const MOST_COASTS = 16;

const SHADER = {
  vertexHead: 'varying vec2 vSeaPlace;',
  vertex: 'vSeaPlace = (modelMatrix * vec4(position, 1.0)).xz;',
  fragmentHead: /* glsl */ `
    varying vec2 vSeaPlace;
    uniform float seaTime;
    uniform vec3 seaCoasts[${MOST_COASTS}];

    /* Long crossing waves, from -1 to 1. */
    float seaSwell(vec2 p) {
      float t = seaTime;
      return 0.4 * sin(dot(p, vec2(0.31, 0.17)) + 0.42 * t)
        + 0.35 * sin(dot(p, vec2(-0.19, 0.43)) + 0.33 * t + 1.3 * sin(0.11 * p.x + 0.1 * t))
        + 0.25 * sin(dot(p, vec2(0.62, -0.38)) - 0.51 * t);
    }

    /* How far it is to the nearest coast, and how much a sandbank shines up: round a part of each coast lies one. */
    vec2 seaGround(vec2 p) {
      float nearest = 1000.0;
      float sand = 0.0;
      for (int i = 0; i < ${MOST_COASTS}; i++) {
        vec3 coast = seaCoasts[i];
        if (coast.z <= 0.0) break;
        vec2 away = p - coast.xy;
        float offshore = length(away) - coast.z;
        nearest = min(nearest, offshore);
        vec2 side = normalize(away);
        float turn = 1.1 + 0.9 * sin(9.0 * coast.z);
        vec2 middle = vec2(cos(turn), sin(turn));
        float across = dot(side, vec2(middle.y, -middle.x));
        float width = 1.9 * smoothstep(0.62, 1.0, dot(side, middle)) + 0.001;
        float from = abs(offshore - 5.2 - 2.6 * across - 0.35 * sin(1.1 * p.x + 0.7 * p.y));
        sand = max(sand, 1.0 - smoothstep(0.25, 1.0, from / width));
      }
      return vec2(nearest, sand);
    }

    /* Thin bent lines that come, wander and go. */
    float seaCrests(vec2 p) {
      float t = seaTime;
      vec2 q = p + 0.9 * vec2(sin(0.7 * p.y + 0.3 * t), sin(0.6 * p.x - 0.25 * t));
      float wave = sin(dot(q, vec2(0.55, 0.9)) + 0.35 * t + sin(0.9 * q.x - 0.2 * t));
      float line = 1.0 - smoothstep(0.02, 0.12, abs(wave));
      float here = sin(0.37 * p.x + 0.21 * t) * sin(0.29 * p.y - 0.17 * t + 0.4 * p.x);
      return line * smoothstep(0.25, 0.7, here);
    }`,
  fragment: /* glsl */ `
    float swell = seaSwell(vSeaPlace);
    vec2 ground = seaGround(vSeaPlace + 0.35 * swell);
    float offshore = ground.x;
    float deep = smoothstep(1.0, 13.0, offshore);
    float shallows = 1.0 - smoothstep(-1.5, 3.0, offshore);
    float crests = seaCrests(vSeaPlace) * smoothstep(1.0, 4.0, offshore);
    diffuseColor.rgb *= 1.0 + 0.06 * swell;
    diffuseColor.rgb *= mix(vec3(1.0), vec3(0.5, 0.8, 0.92), deep);
    float sand = ground.y * smoothstep(1.5, 4.0, offshore);
    diffuseColor.rgb = mix(diffuseColor.rgb, vec3(0.66, 0.92, 0.78), 0.42 * sand);
    diffuseColor.rgb = mix(diffuseColor.rgb, vec3(0.55, 0.9, 0.84), 0.5 * shallows);
    diffuseColor.rgb = mix(diffuseColor.rgb, vec3(0.85, 0.98, 0.96), 0.35 * crests);`,
};

/**
 * The sun's shadows end before a wide picture does. There they would cut off the shadow of a floating island along a
 * straight line, so they fade out towards their end.
 */
const FADING_SHADOWS = ShaderChunk.shadowmap_pars_fragment.replaceAll(
  'return mix( 1.0, shadow, shadowIntensity );',
  /* glsl */ `vec2 reach = abs(shadowCoord.xy - 0.5);
    return mix(1.0, shadow, shadowIntensity * (1.0 - smoothstep(0.3, 0.49, max(reach.x, reach.y))));`,
);

/** `coasts` is read anew for every picture, because the islands glide about. */
export function createSea(animate: Animate, coasts: () => readonly Coast[]): Mesh {
  const uniforms = {
    seaTime: { value: 0 },
    seaCoasts: { value: Array.from({ length: MOST_COASTS }, () => new Vector3()) },
  };
  const material = new MeshStandardMaterial({ color: MAP_PALETTE.sea, roughness: 0.85 });
  material.onBeforeCompile = shader => {
    Object.assign(shader.uniforms, uniforms);
    shader.vertexShader = shader.vertexShader
      .replace('#include <common>', `#include <common>\n${SHADER.vertexHead}`)
      .replace('#include <begin_vertex>', `#include <begin_vertex>\n${SHADER.vertex}`);
    shader.fragmentShader = shader.fragmentShader
      .replace('#include <common>', `#include <common>\n${SHADER.fragmentHead}`)
      .replace('#include <shadowmap_pars_fragment>', FADING_SHADOWS)
      .replace('#include <color_fragment>', `#include <color_fragment>\n${SHADER.fragment}`);
  };

  const sea = new Mesh(new PlaneGeometry(SIZE, SIZE).rotateX(-Math.PI / 2), material);
  sea.name = 'sea';
  sea.position.y = HEIGHT;
  sea.receiveShadow = true;
  sea.onBeforeRender = () => {
    const shown = coasts();
    uniforms.seaCoasts.value.forEach((slot, i) => {
      const coast = shown[i];
      if (coast) slot.set(coast.x, coast.z, coast.radius);
      else slot.z = 0;
    });
  };
  animate(sea, time => {
    uniforms.seaTime.value = time;
  });
  return sea;
}
