// The finished works of Clockwork Harbour, each with the parts that move.

import {
  AdditiveBlending,
  Color,
  ConeGeometry,
  DoubleSide,
  type Group,
  Mesh,
  type Object3D,
  ShaderMaterial,
  TorusGeometry,
} from 'three';
import { type Point, tubeAlong } from '../../../world/kit/drawn';
import type { MeshKit } from '../../../world/kit/meshKit';
import {
  glowMaterial,
  indexedGeometry,
  makeUnpickable,
  SIDES,
  TAU,
  withoutShadows,
} from '../../../world/kit/shapes';
import {
  BLUE,
  boatPart,
  bridgeDeck,
  CABIN,
  CORAL,
  crate,
  crateHeightScale,
  gearPitchRadius,
  gearTeeth,
  MAKER_PALETTE,
  MAST,
  makerGear,
  SAIL,
  type WorkBuilder,
} from './pieces';

const { cream, wood, darkWood, slate, brass } = MAKER_PALETTE;

/** Half length, half width and height of the hull's rings: up the outside, over the rim and down inside. */
const HULL_RINGS = [
  [0.9, 0.29, -0.5],
  [1.32, 0.57, -0.13],
  [1.4, 0.63, 0.18],
  [1.25, 0.48, 0.16],
  [1.12, 0.39, -0.1],
] as const;
const HULL_SIDES = 64;
/** How much higher bow and stern stand. */
const sheer = (angle: number) => 0.13 * Math.abs(Math.cos(angle)) ** 8;

function openHull(kit: MeshKit, parent: Object3D): Group {
  const hull = kit.group(parent);
  const positions: number[] = [];
  const indices: number[] = [];
  HULL_RINGS.forEach(([length, width, y], ring) => {
    for (let j = 0; j < HULL_SIDES; j++) {
      const angle = (j / HULL_SIDES) * TAU;
      positions.push(Math.cos(angle) * length, y + sheer(angle), Math.sin(angle) * width);
      if (!ring) continue;
      const below = (ring - 1) * HULL_SIDES;
      const here = ring * HULL_SIDES;
      const next = (j + 1) % HULL_SIDES;
      indices.push(below + j, here + j, below + next, below + next, here + j, here + next);
    }
  });
  kit.mesh(hull, 0x276d79, indexedGeometry(positions, indices), 0, 0, 0).name = 'open-hull-wall';
  const rim = Array.from({ length: 65 }, (_, j): Point => {
    const angle = (j / 64) * TAU;
    return [1.34 * Math.cos(angle), 0.18 + sheer(angle), 0.555 * Math.sin(angle)];
  });
  tubeAlong(kit, hull, 0xf2ce87, rim, 0.065, 64, 6).name = 'raised-gunwale';
  for (let i = -3; i <= 3; i++) {
    const x = 0.3 * i;
    const width = 0.77 * Math.sqrt(1 - (x / 1.22) ** 2);
    kit.box(hull, 0xb77e4d, x, -0.085, 0, 0.285, 0.07, width, 0.02).name = 'recessed-deck';
  }
  for (const x of [-0.83, 0.7]) kit.box(hull, 0xd9a566, x, 0.08, 0, 0.16, 0.06, 0.84, 0.02);
  for (const side of SIDES) kit.box(hull, 0xf2ce87, 1.23 * side, 0.25, 0, 0.22, 0.08, 0.28, 0.03);
  return hull;
}

export const boat: WorkBuilder = (kit, root) => {
  const group = kit.group(root);
  openHull(kit, group);
  boatPart(kit, group, MAST, wood).position.set(0.04, -0.08, 0);
  boatPart(kit, group, SAIL, 0xf3cf6d);
  boatPart(kit, group, CABIN, 0xd47c64).position.set(-0.62, -0.08, 0);
  for (const x of [-0.7, 0, 0.7]) {
    kit.box(group, wood, x, 0.2, 0.55, 0.05, 0.22, 0.18, 0.02);
    kit.torus(group, 0xf4dba4, x, 0.06, 0.66, 0.14, 0.045);
  }
  return [group];
};

export const gears: WorkBuilder = (kit, root) => {
  kit.box(root, BLUE, 0, 0, -0.27, 2.8, 2.4, 0.5, 0.12).name = 'gear-backboard';
  kit.box(root, wood, 0, -1.25, -0.1, 3, 0.2, 1.1, 0.06);
  const sizes = [2, 0, 1];
  const [p0, p1, p2] = sizes.map(gearPitchRadius);
  const centre = p2 - p0;
  const axles = [-p0 - p1 - centre, -centre, p1 + p2 - centre];
  const movers: Object3D[] = axles.map((x, axle) => {
    kit.cylinder(root, brass, x, 0, 0.16, 0.045, 0.045, 0.62).rotation.x = Math.PI / 2;
    kit.torus(root, cream, x, 0, 0, 0.1, 0.03);
    const gear = makerGear(kit, root, sizes[axle]);
    gear.position.set(x, 0, 0.18);
    // Half a tooth on, so that its teeth lie in the neighbours' gaps.
    gear.rotation.z = axle === 1 ? Math.PI / gearTeeth(sizes[axle]) : 0;
    return gear;
  });
  const crank = kit.group(root, axles[2], 0, 0.48);
  crank.name = 'gear-drive-crank';
  kit.box(crank, brass, 0.15, 0, 0, 0.38, 0.09, 0.07, 0.03);
  kit.sphere(crank, CORAL, 0.31, 0, 0.08, 0.09);
  return [...movers, crank];
};

export const lock: WorkBuilder = (kit, root) => {
  const stone = 0xa9b0ad;
  const level = 0.06;
  kit.box(root, 0x8d9691, 0, -0.55, 0, 3.2, 0.2, 3.2, 0.04);
  kit.box(root, 0x4b9caf, 0, level - 0.1, 0, 2.7, 0.2, 2.7, 0.02).name = 'lock-water';
  for (const side of SIDES) {
    kit.box(root, stone, 1.5 * side, -0.05, 0, 0.28, 1.2, 3.2, 0.05);
    for (let i = 0; i < 5; i++)
      kit.box(root, 0xcfd3cc, 1.5 * side, 0.58, 0.64 * (i - 2), 0.4, 0.1, 0.58, 0.03);
  }
  // Mooring marks on the wall that the viewer sees.
  for (let i = 0; i < 5; i++) kit.box(root, cream, -1.35, 0.3, 0.45 * i - 1.2, 0.04, 0.16, 0.08, 0.01);
  const gates = (['near', 'far'] as const).map(which => {
    const gate = kit.group(root, 0, 0, which === 'near' ? 1.35 : -1.35);
    gate.name = `lock-${which}-gate`;
    for (const side of SIDES) {
      const leaf = kit.group(gate, 1.35 * side);
      leaf.name = 'lock-gate-leaf';
      kit.box(leaf, 0xa17750, -0.66 * side, 0.02, 0, 1.32, 0.85, 0.14, 0.03);
      for (const y of [-0.2, 0.24]) kit.box(leaf, 0xd8b07e, -0.66 * side, y, 0, 1.28, 0.09, 0.17, 0.02);
      leaf.rotation.y = (-side * Math.PI) / 2;
    }
    return gate;
  });
  const ship = kit.group(root, 0, level + 0.18, 0.2);
  ship.rotation.y = Math.PI / 2;
  const scaled = kit.group(ship);
  scaled.scale.setScalar(0.46);
  openHull(kit, scaled);
  kit.box(ship, 0xd78462, -0.12, 0.14, 0, 0.36, 0.3, 0.26, 0.04);
  kit.box(ship, cream, -0.12, 0.31, 0, 0.44, 0.06, 0.34, 0.02);
  kit.cylinder(ship, slate, 0.18, 0.2, 0, 0.06, 0.06, 0.36);
  return [...gates, ship];
};

export const cargo: WorkBuilder = (kit, root) => {
  const group = kit.group(root);
  const hull = openHull(kit, group);
  hull.name = 'cargo-hull';
  hull.scale.set(1.15, 1, 1.15);
  hull.position.y = -0.3;
  for (const side of SIDES) {
    for (const z of [-0.43, 0.43]) kit.box(group, wood, 0.72 * side, -0.12, z, 0.84, 0.12, 0.06, 0.02);
    for (const x of [0.3, 1.14]) kit.box(group, wood, x * side, -0.12, 0, 0.06, 0.12, 0.86, 0.02);
  }
  kit.box(group, cream, 0, 0.1, -0.3, 0.42, 0.6, 0.42, 0.06);
  kit.box(group, CORAL, 0, 0.44, -0.3, 0.54, 0.1, 0.54, 0.04);
  kit.box(group, slate, 0, 0.18, -0.08, 0.26, 0.2, 0.05, 0.02);
  kit.box(group, wood, 1.22, -0.1, 0, 0.36, 0.1, 0.5, 0.03).name = 'cargo-stern-deck';
  kit.cylinder(group, slate, 1.2, 0, 0, 0.11, 0.14, 0.12).name = 'cargo-crane-foot';
  kit.cylinder(group, brass, 1.2, 0.7, 0, 0.05, 0.07, 1.8).name = 'cargo-crane-column';
  kit.box(group, brass, 0.65, 1.55, 0, 1.2, 0.08, 0.08, 0.03);
  kit.cylinder(group, slate, 0.12, 1.28, 0, 0.015, 0.015, 0.5);
  kit.torus(group, slate, 0.12, 0.98, 0, 0.07, 0.02);
  for (let i = 0; i < 6; i++) {
    const slot = Math.floor(i / 2);
    const box = crate(kit, group, i);
    const height = 0.43 * crateHeightScale(i);
    const x = 0.72 + ((slot % 2) - 0.5) * 0.36;
    box.name = `cargo-crate-${i}`;
    box.scale.set(0.43, height, 0.43);
    box.position.set(i % 2 ? x : -x, -0.3475 + 0.35 * height, (Math.floor(slot / 2) - 1) * 0.27);
  }
  return [group];
};

export const lighthouse: WorkBuilder = (kit, root) => {
  kit.cylinder(root, cream, 0, 0.2, 0, 0.48, 0.7, 2.6);
  for (const y of [-0.5, 0.25, 1]) {
    const radius = 0.7 - (0.22 * (y + 1.1)) / 2.6;
    kit.cylinder(root, CORAL, 0, y, 0, radius, radius + 0.025, 0.28);
  }
  kit.cylinder(root, brass, 0, 1.59, 0, 0.64, 0.56, 0.2);
  const lamp = 0xffe492;
  glowMaterial(kit, lamp);
  kit.sphere(root, lamp, 0, 1.96, 0, 0.38);
  for (const side of SIDES) kit.cylinder(root, cream, 0.47 * side, 1.92, 0, 0.05, 0.05, 0.56);
  kit.cone(root, BLUE, 0, 2.44, 0, 0.75, 0.6);
  kit.box(root, slate, 0, -0.78, 0.64, 0.34, 0.6, 0.12, 0.05).name = 'lighthouse-door';
  const holder = kit.group(root, 0, 1.96);
  holder.add(lightBeam());
  return [holder];
};

/** An open cone of light along +x that fades at both ends and towards its edges. */
function lightBeam(): Mesh {
  const length = 1.8;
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
  const cone = new ConeGeometry(0.46, length, 32, 1, true).rotateZ(Math.PI / 2);
  const beam = new Mesh(cone, material);
  beam.position.set(0.1 + length / 2, 0.08, 0);
  return makeUnpickable(withoutShadows(beam));
}

export const bridge: WorkBuilder = (kit, root) => {
  kit.box(root, 0x5aa9b8, 0, -1.06, 0, 3, 0.16, 1.6, 0.03);
  for (const side of SIDES) {
    kit.box(root, 0xa9b0ad, 1.9 * side, -0.97, 0, 1.35, 0.34, 1.6, 0.04);
    kit.box(root, 0x93b873, 1.9 * side, -0.45, 0, 1.35, 0.71, 1.6, 0.1);
    kit.box(root, 0xe8d6ac, 1.9 * side, -0.045, 0, 1.35, 0.1, 0.95, 0.03).name = 'bridge-road';
    for (const z of [-0.54, 0.54]) {
      for (const x of [1.4, 1.9, 2.4]) kit.box(root, wood, x * side, 0.18, z, 0.08, 0.42, 0.08, 0.02);
      kit.box(root, cream, 1.9 * side, 0.42, z, 1.3, 0.08, 0.07, 0.03);
    }
  }
  [0.36, 0.72, 0.36].forEach((height, k) => {
    const x = 0.82 * (k - 1);
    const base = k === 1 ? -0.895 : -0.535;
    kit.cylinder(root, 0xa9b0ad, x, (base - 1.06) / 2, 0, 0.3, 0.36, base + 1.06);
    kit.box(root, darkWood, x, base + height / 2, 0, 0.42, height, 0.7, 0.04).name = `bridge-pier-${k}`;
    const deck = bridgeDeck(kit, root);
    deck.position.set(x, -0.1, 0);
    deck.userData.slot = k;
  });
  const car = kit.group(root, -2, 0.205);
  kit.box(car, CORAL, 0, 0, 0, 0.62, 0.2, 0.36, 0.07);
  kit.box(car, cream, -0.03, 0.17, 0, 0.34, 0.2, 0.32, 0.06);
  for (const x of [-0.18, 0.18])
    for (const z of [-0.18, 0.18]) {
      const wheel = kit.mesh(car, slate, new TorusGeometry(0.06, 0.04, 6, 12), x, -0.1, z);
      wheel.scale.z = 0.8;
    }
  return [car];
};
