// Shafts of light that fall from above, behind the stage: through water as through leaves.

import { Color, DoubleSide, Mesh, type Object3D, PlaneGeometry, ShaderMaterial } from 'three';
import type { Point } from '../../world/kit/drawn';

const { sin } = Math;

interface Shafts {
  colour: number;
  /** In the middle of a shaft, where it hides most. */
  opacity: number;
  width: number;
  height: number;
  /** Radians to the side. */
  leans: readonly number[];
  at: readonly Point[];
}

/** Returns what makes them waver, for the seconds played. */
export function lightShafts(root: Object3D, shafts: Shafts): (age: number) => void {
  const material = new ShaderMaterial({
    uniforms: {
      strength: { value: 1 },
      colour: { value: new Color(shafts.colour) },
      opacity: { value: shafts.opacity },
    },
    transparent: true,
    side: DoubleSide,
    depthWrite: false,
    vertexShader: `
      varying vec2 place;
      void main() {
        place = uv;
        gl_Position = projectionMatrix * modelViewMatrix * vec4(position, 1.0);
      }`,
    fragmentShader: `
      uniform float strength;
      uniform vec3 colour;
      uniform float opacity;
      varying vec2 place;
      void main() {
        float edge = 1.0 - smoothstep(0.03, 0.48, abs(place.x - 0.5));
        float end = smoothstep(0.0, 0.2, place.y) * (1.0 - smoothstep(0.75, 1.0, place.y));
        gl_FragColor = vec4(colour, edge * edge * end * opacity * strength);
        #include <tonemapping_fragment>
        #include <colorspace_fragment>
      }`,
  });
  const plane = new PlaneGeometry(shafts.width, shafts.height);
  shafts.at.forEach((at, index) => {
    const shaft = new Mesh(plane, material);
    shaft.position.set(...at);
    shaft.rotation.z = shafts.leans[index % shafts.leans.length];
    root.add(shaft);
  });
  return age => {
    material.uniforms.strength.value = 0.82 + 0.18 * sin(0.45 * age);
  };
}
