// The sand of the reef, with the net of light that the waves above throw on it.

import { MeshStandardMaterial, PlaneGeometry } from 'three';
import { withoutShadows } from '../../world/kit/shapes';
import type { ActivityStage } from '../ActivityStage';

const { cos, PI, sin } = Math;
const SAND = 0xc8c399;

/** Returns what lets the light wander. */
export function makeSeabed(stage: ActivityStage): (time: number) => void {
  const plane = new PlaneGeometry(240, 260, 64, 64).rotateX(-PI / 2).translate(0, 0, -35);
  const { position } = plane.attributes;
  for (let point = 0; point < position.count; point++) {
    const [x, z] = [position.getX(point), position.getZ(point)];
    position.setY(point, -0.17 + 0.09 * sin(0.22 * x + 0.15 * z) + 0.06 * cos(0.28 * z));
  }
  plane.computeVertexNormals();
  const sand = withoutShadows(stage.mesh(stage.root, SAND, plane));
  sand.name = 'bubble-nursery-seabed';
  const time = { value: 0 };
  sand.material = rippledSand(time);
  return now => {
    time.value = now;
  };
}

function rippledSand(time: { value: number }): MeshStandardMaterial {
  const material = new MeshStandardMaterial({ color: SAND, roughness: 0.85 });
  material.onBeforeCompile = shader => {
    shader.uniforms.time = time;
    shader.vertexShader = shader.vertexShader
      .replace('#include <common>', '#include <common>\nvarying vec2 vSand;')
      .replace('#include <begin_vertex>', '#include <begin_vertex>\nvSand = position.xz;');
    shader.fragmentShader = shader.fragmentShader
      .replace(
        '#include <common>',
        /* glsl */ `#include <common>
        uniform float time;
        varying vec2 vSand;
        float lightNet(vec2 p) {
          p += 0.55 * vec2(sin(1.1 * p.y + 0.5 * time), sin(1.3 * p.x - 0.4 * time));
          p += 0.3 * vec2(sin(2.3 * p.y - 0.3 * time), sin(1.9 * p.x + 0.6 * time));
          float line = min(abs(sin(p.x)), min(abs(sin(0.5 * p.x + 0.87 * p.y)), abs(sin(0.5 * p.x - 0.87 * p.y))));
          return 1.0 - smoothstep(0.0, 0.3, line);
        }`,
      )
      .replace(
        '#include <color_fragment>',
        /* glsl */ `#include <color_fragment>
        float patches = sin(0.5 * vSand.x + 1.7 * sin(0.3 * vSand.y)) * sin(0.7 * vSand.y);
        float near = exp(-0.04 * length(vViewPosition));
        diffuseColor.rgb *= 1.0 + 0.04 * patches + 0.5 * near * lightNet(1.1 * vSand);`,
      );
  };
  return material;
}
