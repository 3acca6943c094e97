// Tells a shader where on the ground each of its points lies, for light that falls in patches.

import type { MeshStandardMaterial } from 'three';

type Shader = Parameters<MeshStandardMaterial['onBeforeCompile']>[0];

/**
 * Gives the fragment shader `vGround`, the point's x and z in the world. `code` is added before the shader's own
 * functions.
 */
export function knowGroundPoint(shader: Shader, code = ''): void {
  shader.vertexShader = shader.vertexShader
    .replace('#include <common>', '#include <common>\nvarying vec2 vGround;')
    .replace(
      '#include <project_vertex>',
      '#include <project_vertex>\nvGround = (modelMatrix * vec4(transformed, 1.0)).xz;',
    );
  shader.fragmentShader = shader.fragmentShader.replace(
    '#include <common>',
    `#include <common>\nvarying vec2 vGround;\n${code}`,
  );
}
