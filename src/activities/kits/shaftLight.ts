// The light of a shaft that falls from above, for a plane: it fades out towards its edges and both ends.

import { Color, DoubleSide, ShaderMaterial } from 'three';

/** Where a shaft fades, each from one value to the other, as parts of its width and its height. */
export interface ShaftFades {
  /** From the middle to either side. */
  across: readonly [number, number];
  /** It has its full light between these two. */
  bottom: readonly [number, number];
  top: readonly [number, number];
}

/** The opacity is that of the middle; as the uniform `opacity` it can change while the shaft is seen. */
export const shaftLight = (
  colour: number,
  opacity: number,
  { across, bottom, top }: ShaftFades,
): ShaderMaterial =>
  new ShaderMaterial({
    uniforms: {
      tint: { value: new Color(colour) },
      opacity: { value: opacity },
      across: { value: across },
      bottom: { value: bottom },
      top: { value: top },
    },
    transparent: true,
    side: DoubleSide,
    depthWrite: false,
    vertexShader: /* glsl */ `
      varying vec2 place;
      void main() {
        place = uv;
        gl_Position = projectionMatrix * modelViewMatrix * vec4(position, 1.0);
      }`,
    fragmentShader: /* glsl */ `
      uniform vec3 tint;
      uniform float opacity;
      uniform vec2 across;
      uniform vec2 bottom;
      uniform vec2 top;
      varying vec2 place;
      void main() {
        float side = 1.0 - smoothstep(across.x, across.y, abs(place.x - 0.5));
        float end = smoothstep(bottom.x, bottom.y, place.y) * (1.0 - smoothstep(top.x, top.y, place.y));
        gl_FragColor = vec4(tint, side * side * end * opacity);
        #include <tonemapping_fragment>
        #include <colorspace_fragment>
      }`,
  });
