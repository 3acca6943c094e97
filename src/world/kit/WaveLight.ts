// The net of light that waves throw on the sand below them, and on whatever else faces up.

import type { MeshStandardMaterial } from 'three';
import { knowGroundPoint } from './groundPoint';

export class WaveLight {
  private readonly time = { value: 0 };

  wander(time: number): void {
    this.time.value = time;
  }

  /** `patches` lets the ground also vary a little in brightness. */
  shineOn<T extends MeshStandardMaterial>(material: T, strength: number, patches = 0): T {
    material.onBeforeCompile = shader => {
      shader.uniforms.waveTime = this.time;
      knowGroundPoint(shader, LIGHT_NET);
      shader.fragmentShader = shader.fragmentShader.replace(
        '#include <lights_physical_fragment>',
        /* glsl */ `
          float up = smoothstep(0.3, 0.9, dot(normal, (viewMatrix * vec4(0.0, 1.0, 0.0, 0.0)).xyz));
          float patches = sin(0.5 * vGround.x + 1.7 * sin(0.3 * vGround.y)) * sin(0.7 * vGround.y);
          float near = exp(-0.04 * length(vViewPosition));
          diffuseColor.rgb *= 1.0 + ${patches.toFixed(3)} * patches
            + ${strength.toFixed(3)} * up * near * lightNet(1.1 * vGround);
          #include <lights_physical_fragment>`,
      );
    };
    material.customProgramCacheKey = () => `wave light ${strength} ${patches}`;
    return material;
  }
}

/** Lines in three directions, bent by slow waves. */
const LIGHT_NET = /* glsl */ `
  uniform float waveTime;
  float lightNet(vec2 p) {
    p += 0.55 * vec2(sin(1.1 * p.y + 0.5 * waveTime), sin(1.3 * p.x - 0.4 * waveTime));
    p += 0.3 * vec2(sin(2.3 * p.y - 0.3 * waveTime), sin(1.9 * p.x + 0.6 * waveTime));
    float slanted = min(abs(sin(0.5 * p.x + 0.87 * p.y)), abs(sin(0.5 * p.x - 0.87 * p.y)));
    return 1.0 - smoothstep(0.0, 0.3, min(abs(sin(p.x)), slanted));
  }`;
