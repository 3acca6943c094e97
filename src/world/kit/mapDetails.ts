// Living details for the islands of the map: smoke, sparkles and lollipops. What moves is registered with the caller's
// `animate`; with `still` the caller may stop it.

import {
  CatmullRomCurve3,
  CylinderGeometry,
  DynamicDrawUsage,
  type Group,
  InstancedMesh,
  Object3D,
  OctahedronGeometry,
  TubeGeometry,
  Vector3,
} from 'three';
import type { Animate } from '../types';
import type { Point } from './drawn';
import { glowMaterial } from './materials';
import type { MeshKit } from './meshKit';
import { makeUnpickable, withoutShadows } from './shapes';

const never = () => false;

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
