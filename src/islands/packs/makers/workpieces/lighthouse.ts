// A lighthouse that sends its beam.

import { AdditiveBlending, Color, ConeGeometry, DoubleSide, Mesh, ShaderMaterial } from 'three';
import { glowMaterial, makeUnpickable, SIDES, withoutShadows } from '../../../../world/kit/shapes';
import { BLUE, CORAL, MAKER_PALETTE, type WorkBuilder } from '../pieces';

const { cream, slate, brass } = MAKER_PALETTE;

export const lighthouse: WorkBuilder = (kit, root) => {
  kit.cylinder(root, cream, 0, 0.2, 0, 0.48, 0.7, 2.6);
  for (const y of [-0.5, 0.25, 1]) {
    // The tower's own radius at this height. It narrows from 0.7 at y -1.1 to 0.48 at 1.5, so at y
    // 0.25 this gives about 0.586.
    const radius = 0.7 - (0.22 * (y + 1.1)) / 2.6;
    // The band is 0.025 wider below than above, close to the tower's own slope, and stands about
    // 0.012 proud of the wall, so the wall doesn't show through.
    kit.cylinder(root, CORAL, 0, y, 0, radius, radius + 0.025, 0.28);
  }
  kit.cylinder(root, brass, 0, 1.59, 0, 0.64, 0.56, 0.2);
  const lamp = 0xffe492;
  glowMaterial(kit, lamp);
  kit.sphere(root, lamp, 0, 1.96, 0, 0.38);
  for (const side of SIDES) kit.cylinder(root, cream, 0.47 * side, 1.92, 0, 0.05, 0.05, 0.56);
  kit.cone(root, BLUE, 0, 2.44, 0, 0.75, 0.6);
  kit.box(root, slate, 0, -0.78, 0.64, 0.34, 0.6, 0.12, 0.05).name = 'lighthouse-door';
  // The holder's origin is the lamp's centre, so turning it about y sweeps the beam round the
  // lamp.
  const holder = kit.group(root, 0, 1.96);
  holder.add(lightBeam());
  return [holder];
};

/** An open cone of light along +x that fades at both ends and towards its edges. */
function lightBeam(): Mesh {
  const length = 1.8;
  // Brightness peaks at an opacity of 0.18 where the surface faces the camera and falls to nothing
  // at the outline, which hides the hard edge of the cone. The absolute value lets the far wall,
  // whose normals point away, glow as well. Without depth writing the near and far walls add up
  // instead of one hiding the other.
  const material = new ShaderMaterial({
    uniforms: { color: { value: new Color(0xffe8a8) } },
    vertexShader: /* glsl */ `
      varying vec3 vNormal;
      varying float vAlong;
      void main() {
        vNormal = normalMatrix * normal;
        vAlong = uv.y;
        gl_Position = projectionMatrix * modelViewMatrix * vec4(position, 1.0);
      }`,
    fragmentShader: /* glsl */ `
      uniform vec3 color;
      varying vec3 vNormal;
      varying float vAlong;
      void main() {
        float facing = pow(abs(normalize(vNormal).z), 1.5);
        float fade = smoothstep(0.0, 0.45, vAlong) * (1.0 - smoothstep(0.82, 1.0, vAlong));
        gl_FragColor = vec4(color, 0.18 * facing * fade);
        #include <colorspace_fragment>
      }`,
    transparent: true,
    blending: AdditiveBlending,
    side: DoubleSide,
    depthWrite: false,
  });
  // A cone's tip points along +y with uv.y at 1, and the quarter turn brings it to -x. So vAlong
  // is 1 at the lamp and 0 at the wide end: the light fades over the last 18 percent near the tip
  // and more gently, over 45 percent, at the far end.
  const cone = new ConeGeometry(0.46, length, 32, 1, true).rotateZ(Math.PI / 2);
  const beam = new Mesh(cone, material);
  // The geometry is centred on its middle, so half the length is added to put the tip at x 0.1 and
  // the wide end at 1.9.
  beam.position.set(0.1 + length / 2, 0.08, 0);
  return makeUnpickable(withoutShadows(beam));
}
