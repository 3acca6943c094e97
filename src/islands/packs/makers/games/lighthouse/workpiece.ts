// A lighthouse with its beam.

import {
  AdditiveBlending,
  Color,
  ConeGeometry,
  DoubleSide,
  Mesh,
  type Object3D,
  ShaderMaterial,
} from 'three';
import { glowMaterial } from '../../../../../world/kit/materials';
import type { MeshKit } from '../../../../../world/kit/meshKit';
import { makeUnpickable, SIDES, TAU, withoutShadows } from '../../../../../world/kit/shapes';
import { BLUE, CORAL, MAKER_PALETTE, sittingBird, type WorkBuilder } from '../../pieces';

const { cream, slate, brass } = MAKER_PALETTE;

export const BEAM_COLOR = 0xffe8a8;
const TOWER = { foot: -1.1, height: 2.6, below: 0.7, above: 0.48 };
const towerRadius = (y: number) =>
  TOWER.below - ((TOWER.below - TOWER.above) * (y - TOWER.foot)) / TOWER.height;

export const workpiece: WorkBuilder = (kit, root, state) => {
  kit.cylinder(root, cream, 0, 0.2, 0, TOWER.above, TOWER.below, TOWER.height);
  for (const y of [-0.5, 0.25, 1]) {
    kit.cylinder(root, CORAL, 0, y, 0, towerRadius(y + 0.14) + 0.012, towerRadius(y - 0.14) + 0.012, 0.28);
  }
  kit.cylinder(root, brass, 0, 1.59, 0, 0.64, 0.56, 0.2);
  const lamp = 0xffe492;
  glowMaterial(kit, lamp);
  kit.sphere(root, lamp, 0, 1.96, 0, 0.38);
  for (const side of SIDES) kit.cylinder(root, cream, 0.47 * side, 1.92, 0, 0.05, 0.05, 0.56);
  kit.cone(root, BLUE, 0, 2.44, 0, 0.75, 0.6);
  kit.box(root, slate, 0, -0.78, 0.64, 0.34, 0.6, 0.12, 0.05).name = 'lighthouse-door';
  if (state) nearBy(kit, root);
  const holder = kit.group(root, 0, 1.96);
  holder.add(lightBeam());
  return [holder];
};

/** Details that the map leaves out: the gallery's rail, windows, a ball on the roof, and the keeper. */
function nearBy(kit: MeshKit, root: Object3D): void {
  const posts = 12;
  for (let i = 0; i < posts; i++) {
    const angle = (i * TAU) / posts;
    kit.cylinder(root, cream, 0.6 * Math.sin(angle), 1.8, 0.6 * Math.cos(angle), 0.018, 0.018, 0.24);
  }
  for (const y of [1.82, 1.93]) kit.torus(root, cream, 0, y, 0, 0.6, 0.02).rotation.x = TAU / 4;
  kit.torus(root, brass, 0, 2.16, 0, 0.7, 0.035).rotation.x = TAU / 4;
  sittingBird(kit, root, [0.3, 1.83, 0.5], 0.5, -0.3);
  kit.sphere(root, brass, 0, 2.78, 0, 0.075);
  kit.cylinder(root, brass, 0, 2.9, 0, 0.015, 0.015, 0.2);
  for (const [y, turn] of [
    [0.62, 0],
    [1.28, 0.5],
    [1.28, -0.5],
  ]) {
    const window = kit.group(root, 0, y);
    window.rotation.y = turn;
    const z = towerRadius(y);
    kit.box(window, brass, 0, 0, z, 0.2, 0.26, 0.06, 0.03);
    kit.box(window, slate, 0, 0, z + 0.02, 0.13, 0.19, 0.05, 0.02);
  }
}

/** An open cone of light along +x that fades at both ends and towards its edges. */
function lightBeam(): Mesh<ConeGeometry, ShaderMaterial> {
  const length = 1.8;
  const material = new ShaderMaterial({
    uniforms: { color: { value: new Color(BEAM_COLOR) } },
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
  const cone = new ConeGeometry(0.46, length, 32, 1, true).rotateZ(Math.PI / 2);
  const beam = new Mesh(cone, material);
  beam.name = 'lighthouse-beam';
  beam.position.set(0.1 + length / 2, 0.08, 0);
  return makeUnpickable(withoutShadows(beam));
}
