// The light of a shaft that falls from above, for a plane: it fades out towards its edges and both ends.

import { Color, DoubleSide, ShaderMaterial } from 'three';

/** Where a shaft fades, as parts of its width and its height. */
export interface ShaftFades {
  /** Its light fades from here to there, measured from the middle to either side. */
  across: readonly [number, number];
  /** Its light comes between the first two heights, and goes between the last two. */
  along: readonly [number, number, number, number];
}

/** The opacity is that of the middle; as the uniform `opacity` it can change while the shaft is seen. */
export const shaftLight = (colour: number, opacity: number, { across, along }: ShaftFades): ShaderMaterial =>
  new ShaderMaterial({
    uniforms: {
      tint: { value: new Color(colour) },
      opacity: { value: opacity },
      across: { value: across },
      along: { value: along },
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
      uniform vec4 along;
      varying vec2 place;
      void main() {
        float side = 1.0 - smoothstep(across.x, across.y, abs(place.x - 0.5));
        float end = smoothstep(along.x, along.y, place.y) * (1.0 - smoothstep(along.z, along.w, place.y));
        gl_FragColor = vec4(tint, side * side * end * opacity);
        #include <tonemapping_fragment>
        #include <colorspace_fragment>
      }`,
  });
