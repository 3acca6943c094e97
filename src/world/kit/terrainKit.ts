// The ground and the living details of the islands: coasts, surf, palms, smoke, sparkles and lollipops, each
// built with the caller's mesh kit. What moves is registered with the caller's animate.

import {
  type BufferGeometry,
  CatmullRomCurve3,
  CylinderGeometry,
  DynamicDrawUsage,
  type Group,
  InstancedMesh,
  type Mesh,
  Object3D,
  OctahedronGeometry,
  TubeGeometry,
  Vector3,
} from 'three';
import type { Animate } from '../types';
import { type Point, spanRod } from './drawn';
import type { MeshKit } from './meshKit';
import { glowMaterial, indexedGeometry, makeUnpickable, type Outline, TAU, withoutShadows } from './shapes';

/** The surf lies just above the sea. */
const SURF_HEIGHT = -0.19;

const never = () => false;

/** A coast's ring: its radius is the outline's times scale plus offset, at height y. */
export type CoastRing = readonly [scale: number, y: number, offset?: number];

/** An island's body, lofted from its outline through rings that are listed from the bottom up. */
export function coastMesh(
  kit: MeshKit,
  parent: Object3D,
  colour: number,
  outline: Outline,
  rings: readonly CoastRing[],
  cap = true,
  segments = 96,
): Mesh {
  const angles = Array.from({ length: segments }, (_, j) => (j / segments) * TAU);
  const radii = angles.map(outline);
  const positions: number[] = [];
  const indices: number[] = [];
  const addRing = ([scale, y, offset = 0]: CoastRing) => {
    angles.forEach((angle, j) => {
      const r = radii[j] * scale + offset;
      positions.push(Math.cos(angle) * r, y, Math.sin(angle) * r);
    });
  };

  rings.forEach(addRing);
  for (let ring = 0; ring < rings.length - 1; ring++) {
    for (let j = 0; j < segments; j++) {
      const low = ring * segments + j;
      const lowNext = ring * segments + ((j + 1) % segments);
      const high = low + segments;
      const highNext = lowNext + segments;
      indices.push(low, high, lowNext, lowNext, high, highNext);
    }
  }
  if (cap) {
    const top = rings[rings.length - 1];
    const centre = positions.length / 3;
    positions.push(0, top[1], 0);
    addRing(top);
    for (let j = 0; j < segments; j++)
      indices.push(centre, centre + 1 + ((j + 1) % segments), centre + 1 + j);
  }

  const coast = kit.mesh(parent, colour, indexedGeometry(positions, indices), 0, 0, 0);
  coast.name = 'map-coast';
  return coast;
}

/** A flat band of foam along a coast that slowly breathes. */
export function surfRing(
  kit: MeshKit,
  parent: Object3D,
  outline: Outline,
  animate: Animate,
  inner = 0.97,
  outer = 1.07,
  colour = 0xe9faf6,
  phase = 0,
): Mesh {
  const segments = 96;
  const positions: number[] = [];
  const indices: number[] = [];
  for (let j = 0; j < segments; j++) {
    const angle = (j / segments) * TAU;
    const r = outline(angle);
    for (const scale of [inner, outer])
      positions.push(Math.cos(angle) * r * scale, 0, Math.sin(angle) * r * scale);
    const near = j * 2;
    const next = ((j + 1) % segments) * 2;
    indices.push(near, next, near + 1, near + 1, next, next + 1);
  }
  const surf = kit.mesh(parent, colour, indexedGeometry(positions, indices), 0, SURF_HEIGHT, 0);
  surf.castShadow = false;
  surf.receiveShadow = false;
  animate(surf, time => {
    const breath = 1 + 0.018 * Math.sin(0.9 * time + phase);
    surf.scale.set(breath, 1, breath);
  });
  return surf;
}

/** A leaf that rises and droops, its edges notched into leaflets, drawn from both sides. */
function palmFrondGeometry(length: number, width: number, droop: number): BufferGeometry {
  const sections = 15;
  const positions: number[] = [];
  const front: number[] = [];
  for (let j = 0; j < sections; j++) {
    const k = j / (sections - 1);
    const x = length * k;
    const y = length * (0.42 * k - 0.62 * droop * k * k);
    const swell = Math.max(0, Math.sin(Math.PI * Math.min(1, 1.15 * k))) ** 0.7;
    const half = width * swell * (j % 2 ? 1 : 0.62) + 0.02;
    const sag = 0.32 * half;
    positions.push(x, y - sag, -half, x, y + 0.02, 0, x, y - sag, half);
    if (j === sections - 1) break;
    const b = 3 * j;
    const f = b + 3;
    front.push(b, f, b + 1, b + 1, f, f + 1, b + 1, f + 1, b + 2, b + 2, f + 1, f + 2);
  }
  const copies = sections * 3;
  const back: number[] = [];
  for (let i = 0; i < front.length; i += 3)
    back.push(front[i] + copies, front[i + 2] + copies, front[i + 1] + copies);
  return indexedGeometry([...positions, ...positions], [...front, ...back]);
}

interface PalmTree {
  root: Group;
  /** Two interleaved halves of the crown, for the caller to sway. */
  crowns: [Group, Group];
}

export function palmTree(
  kit: MeshKit,
  parent: Object3D,
  x: number,
  y: number,
  z: number,
  height = 4,
  lean = 0.5,
  rotation = 0,
): PalmTree {
  const root = kit.group(parent, x, y, z);
  root.name = 'palm-tree';
  root.rotation.y = rotation;

  const reach = lean * height * 0.32;
  const along = (p: number) => new Vector3(reach * p * p, height * p, 0);
  const pieces = 9;
  for (let u = 0; u < pieces; u++) {
    const radius = 0.27 - (0.11 * u) / pieces;
    const colour = u % 2 ? 0xb8875c : 0xa77750;
    const piece = kit.cylinder(root, colour, 0, 0, 0, 0.86 * radius, radius, 1.04);
    spanRod(piece, along(u / pieces), along((u + 1) / pieces));
  }
  kit.sphere(root, 0x9b6c47, 0, 0.08, 0, 0.42, 0.16, 0.42);

  const crowns: [Group, Group] = [kit.group(root, reach, height), kit.group(root, reach, height)];
  for (let u = 0; u < 8; u++) {
    const shape = palmFrondGeometry(
      height * (0.5 + 0.06 * (u % 3)),
      0.5 + 0.08 * (u % 2),
      0.95 + 0.15 * (u % 3),
    );
    const frond = kit.mesh(crowns[u % 2], u % 3 ? 0x58a65c : 0x7cbf68, shape, 0, 0, 0);
    frond.rotation.y = -((u / 8) * TAU + 0.2 * (u % 2));
  }
  for (let u = 0; u < 4; u++)
    kit.sphere(crowns[0], 0x7a5235, 0.24 * Math.cos(1.7 * u), -0.18, 0.24 * Math.sin(1.7 * u), 0.19);
  kit.sphere(crowns[1], 0x6e9c4f, 0, 0.05, 0, 0.3, 0.22, 0.3);
  return { root, crowns };
}

interface SmokeOptions {
  count?: number;
  rise?: number;
  size?: number;
  drift?: number;
  color?: number;
  speed?: number;
  still?: () => boolean;
}

/** Puffs that grow as they rise, drift aside and vanish. */
export function smokeWisps(
  kit: MeshKit,
  parent: Object3D,
  x: number,
  y: number,
  z: number,
  animate: Animate,
  options: SmokeOptions = {},
): Group {
  const {
    count = 4,
    rise = 2.2,
    size = 0.42,
    drift = 0.5,
    color = 0xf1ebe6,
    speed = 0.28,
    still = never,
  } = options;
  const plume = kit.group(parent, x, y, z);
  plume.name = 'map-wisps';
  const puffs = Array.from({ length: count }, (_, i) =>
    kit.sphere(plume, i % 2 ? color : 0xffffff, 0, 0, 0, 1),
  );
  withoutShadows(plume);

  const pose = (time: number) => {
    puffs.forEach((puff, i) => {
      const age = (time * speed + i / count) % 1;
      const width = size * Math.sin(Math.PI * Math.min(1, 1.15 * age)) * (0.6 + 0.8 * age) + 0.001;
      puff.position.set(
        Math.sin(3 * age + i) * drift * age,
        age * rise,
        Math.cos(2.3 * age + i) * drift * 0.5 * age,
      );
      puff.scale.set(width, 0.82 * width, width);
    });
  };
  pose(1.7);
  animate(
    plume,
    time => {
      if (!still()) pose(time);
    },
    ...puffs,
  );
  return makeUnpickable(plume);
}

/** Twinkling points, drawn as one instanced mesh. Their colour glows in the whole kit from then on. */
export function sparkles(
  kit: MeshKit,
  parent: Object3D,
  points: readonly Point[],
  colour: number,
  animate: Animate,
  size = 0.16,
  still: () => boolean = never,
): InstancedMesh {
  const material = glowMaterial(kit, colour, colour, 0.9);
  const mesh = new InstancedMesh(new OctahedronGeometry(1), material, points.length);
  mesh.name = 'map-sparkles';
  mesh.instanceMatrix.setUsage(DynamicDrawUsage);
  parent.add(mesh);

  const point = new Object3D();
  const pose = (time: number) => {
    points.forEach(([x, y, z], i) => {
      const twinkle = size * (0.35 + 0.65 * Math.abs(Math.sin(1.3 * time + 1.9 * i)));
      point.position.set(x, y, z);
      point.scale.set(0.55 * twinkle, twinkle, 0.55 * twinkle);
      point.rotation.y = 0.8 * time + i;
      point.updateMatrix();
      mesh.setMatrixAt(i, point.matrix);
    });
    mesh.instanceMatrix.needsUpdate = true;
  };
  pose(0.6);
  mesh.computeBoundingSphere();
  if (mesh.boundingSphere) mesh.boundingSphere.radius += size;
  animate(mesh, time => {
    if (!still()) pose(time);
  });
  return makeUnpickable(mesh);
}

interface LollipopOptions {
  radius?: number;
  spin?: number;
  still?: () => boolean;
}

/** A stick with a slowly turning candy disc, a white spiral on each face. */
export function lollipop(
  kit: MeshKit,
  parent: Object3D,
  x: number,
  y: number,
  z: number,
  colour: number,
  stickHeight: number,
  animate: Animate,
  { radius = 0.9, spin = 0.4, still = never }: LollipopOptions = {},
): Group {
  const root = kit.group(parent, x, y, z);
  root.name = 'map-lollipop';
  kit.cylinder(root, 0xfff6ea, 0, stickHeight / 2, 0, 0.075 * radius, 0.09 * radius, stickHeight);
  const head = kit.group(root, 0, stickHeight + 0.6 * radius, 0);
  head.rotation.y = 0.56;
  const spinner = kit.group(head);

  const disc = new CylinderGeometry(radius, radius, 0.2, 32).rotateX(Math.PI / 2);
  kit.mesh(spinner, colour, disc, 0, 0, 0);
  kit.torus(spinner, 0xffffff, 0, 0, 0, radius, 0.08 * radius);
  const spiral = new CatmullRomCurve3(
    Array.from({ length: 44 }, (_, j) => {
      const g = j / 43;
      const angle = 6 * Math.PI * g;
      return new Vector3(0.92 * radius * g * Math.cos(angle), 0.92 * radius * g * Math.sin(angle), 0);
    }),
  );
  for (const z of [-0.1, 0.1])
    kit.mesh(spinner, 0xffffff, new TubeGeometry(spiral, 90, 0.072 * radius, 6), 0, 0, z);

  animate(spinner, time => {
    if (!still()) spinner.rotation.z = time * spin;
  });
  return root;
}
