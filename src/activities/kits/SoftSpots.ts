// Draws round soft spots that darken what lies below them and keep its hue, all in one draw call.

import {
  CustomBlending,
  InstancedBufferAttribute,
  InstancedMesh,
  type Matrix4,
  type Object3D,
  PlaneGeometry,
  ShaderMaterial,
  SrcColorFactor,
  ZeroFactor,
} from 'three';
import { makeUnpickable } from '../../world/kit/shapes';

export interface SoftSpot {
  /** Places a flat spot that faces up and has a radius of 1. */
  place: Matrix4;
  /** How dark its middle is, up to 1. */
  strength: number;
}

const FIRST_ROOM = 64;

export class SoftSpots {
  private mesh: InstancedMesh;

  constructor(private readonly parent: Object3D) {
    this.mesh = this.makeMesh(FIRST_ROOM);
  }

  /** Shows these spots and no others. */
  show(spots: readonly SoftSpot[]): void {
    if (spots.length > this.mesh.instanceMatrix.count) {
      this.dispose();
      this.mesh = this.makeMesh(2 * spots.length);
    }
    const { mesh } = this;
    const strengths = mesh.geometry.getAttribute('strength');
    spots.forEach(({ place, strength }, i) => {
      mesh.setMatrixAt(i, place);
      strengths.setX(i, strength);
    });
    mesh.count = spots.length;
    mesh.instanceMatrix.needsUpdate = strengths.needsUpdate = true;
  }

  private makeMesh(room: number): InstancedMesh {
    const plane = new PlaneGeometry(2, 2).rotateX(-Math.PI / 2);
    plane.setAttribute('strength', new InstancedBufferAttribute(new Float32Array(room), 1));
    const mesh = makeUnpickable(new InstancedMesh(plane, darkening(), room));
    mesh.name = 'soft-spots';
    // Drawn before everything else that is transparent.
    mesh.renderOrder = -1;
    mesh.frustumCulled = false;
    mesh.count = 0;
    this.parent.add(mesh);
    return mesh;
  }

  private dispose(): void {
    const { mesh } = this;
    mesh.removeFromParent();
    mesh.geometry.dispose();
    (mesh.material as ShaderMaterial).dispose();
    mesh.dispose();
  }
}

const darkening = () =>
  new ShaderMaterial({
    transparent: true,
    depthWrite: false,
    polygonOffset: true,
    polygonOffsetFactor: -1,
    polygonOffsetUnits: -1,
    blending: CustomBlending,
    blendSrc: ZeroFactor,
    blendDst: SrcColorFactor,
    vertexShader: /* glsl */ `
      attribute float strength;
      varying vec3 vSpot;
      void main() {
        vSpot = vec3(position.xz, strength);
        gl_Position = projectionMatrix * modelViewMatrix * instanceMatrix * vec4(position, 1.0);
      }`,
    fragmentShader: /* glsl */ `
      varying vec3 vSpot;
      void main() {
        float away = length(vSpot.xy);
        float dark = vSpot.z * exp(-1.8 * away * away) * (1.0 - smoothstep(0.55, 1.0, away));
        gl_FragColor = vec4(vec3(1.0 - dark), 1.0);
      }`,
  });
