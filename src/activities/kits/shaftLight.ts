// The light of a shaft that falls from above, for a plane: it fades out towards its edges and both ends.

import { Color, DoubleSide, ShaderMaterial } from 'three';

/** The opacity is that of the middle; as the uniform `opacity` it can change while the shaft is seen. */
export const shaftLight = (colour: number, opacity: number): ShaderMaterial =>
  new ShaderMaterial({
    uniforms: { colour: { value: new Color(colour) }, opacity: { value: opacity } },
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
      uniform vec3 colour;
      uniform float opacity;
      varying vec2 place;
      void main() {
        float across = 1.0 - smoothstep(0.03, 0.48, abs(place.x - 0.5));
        float along = smoothstep(0.0, 0.2, place.y) * (1.0 - smoothstep(0.75, 1.0, place.y));
        gl_FragColor = vec4(colour, across * across * along * opacity);
        #include <tonemapping_fragment>
        #include <colorspace_fragment>
      }`,
  });
