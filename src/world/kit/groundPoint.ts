// For light that lies on the ground in patches: a shader's drawing half knows where on the ground its point lies.

import type { MeshStandardMaterial } from 'three';

type Shader = Parameters<MeshStandardMaterial['onBeforeCompile']>[0];

/** As `vGround`, x and z in the world. `code` stands before the shader's own functions. */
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
