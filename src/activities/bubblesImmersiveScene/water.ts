// The water over the reef: its colour and light, soft beams from above, specks that rise, and a shoal far off.

import {
  Color,
  FogExp2,
  type Group,
  InstancedMesh,
  Matrix4,
  MeshBasicMaterial,
  PlaneGeometry,
  SphereGeometry,
  Vector3,
} from 'three';
import { addGroup } from '../../world/kit/addParts';
import { ball } from '../../world/kit/drawn';
import { SIDES, withoutShadows } from '../../world/kit/shapes';
import type { ActivityStage } from '../ActivityStage';
import { mergeStaticMeshes } from '../kits/mergeScenery';
import { shaftLight } from '../kits/shaftLight';

const { cos, PI, sin } = Math;
export const WATER = 0x246e88;
const BEAMS = [
  { at: [-5, 12, -13], tilt: -0.27 },
  { at: [8, 12, -20], tilt: 0.22 },
  { at: [-14, 12, -26], tilt: -0.2 },
] as const;
const BEAM = { width: 9, height: 28, top: 0.35 };
const BEAM_FADES = { across: [0.05, 0.48], along: [0.01, 0.22, 0.72, 0.99] } as const;
const DRIFTERS = 15;
const HIGHEST = 12;
const SHOAL = 7;

export function lightWater({ scene, renderer, skyLight, sun }: ActivityStage): void {
  scene.background = new Color(WATER);
  scene.fog = new FogExp2(WATER, 0.024);
  renderer.toneMappingExposure = 0.94;
  skyLight.color.set(0xbce9ef);
  skyLight.groundColor.set(0x597d79);
  skyLight.intensity = 1.65;
  sun.color.set(0xfff3d6);
  sun.intensity = 2.2;
  sun.shadow.intensity = 0.6;
}

export function lightShafts(stage: ActivityStage): void {
  const light = shaftLight(0xc4f9df, 0.075, BEAM_FADES);
  for (const { at, tilt } of BEAMS) {
    const plane = new PlaneGeometry(BEAM.width, BEAM.height);
    const { position } = plane.attributes;
    for (let corner = 0; corner < position.count; corner++) {
      if (position.getY(corner) > 0) position.setX(corner, position.getX(corner) * BEAM.top);
    }
    const beam = withoutShadows(stage.mesh(stage.root, 0xffffff, plane, ...at));
    beam.name = 'reef-soft-light';
    beam.material = light;
    beam.receiveShadow = false;
    beam.rotation.z = tilt;
  }
}

/** Specks that rise through the water, for ever. */
export class Drifters {
  private readonly specks: InstancedMesh;

  constructor(stage: ActivityStage) {
    const material = new MeshBasicMaterial({
      color: 0xc0eff0,
      transparent: true,
      opacity: 0.35,
      depthWrite: false,
    });
    this.specks = new InstancedMesh(new SphereGeometry(1, 8, 6), material, DRIFTERS);
    this.specks.frustumCulled = false;
    stage.root.add(this.specks);
    for (let index = 0; index < DRIFTERS; index++) this.place(index, 0, index % 9);
  }

  rise(time: number): void {
    for (let index = 0; index < DRIFTERS; index++) {
      this.place(index, 0.18 * sin(0.7 * time + index), 0.2 + ((0.3 * time + 1.17 * index) % HIGHEST));
    }
  }

  private place(index: number, aside: number, height: number): void {
    const size = 0.035 + 0.0125 * (index % 5);
    const at = new Matrix4().makeTranslation(9 * sin(2.4 * index) + aside, height, -6 - 4 * (index % 4));
    this.specks.setMatrixAt(index, at.scale(new Vector3(size, size, size)));
    this.specks.instanceMatrix.needsUpdate = true;
  }
}

interface ShoalFish {
  root: Group;
  base: Vector3;
}

export class Shoal {
  private readonly fish: ShoalFish[];

  constructor(stage: ActivityStage) {
    this.fish = Array.from({ length: SHOAL }, (_, index) => {
      const base = new Vector3(-6 + 2.3 * index, 5.5 + 1.2 * (index % 3), -16 - 5 * (index % 2));
      return { root: smallFish(stage, base), base };
    });
    this.swim(0);
  }

  swim(time: number): void {
    this.fish.forEach(({ root, base }, index) => {
      const round = 0.18 * time + 0.6 * index;
      root.position.set(base.x + 1.6 * sin(round), base.y + 0.25 * sin(1.4 * round), base.z);
      root.rotation.y = cos(round) >= 0 ? 0 : PI;
    });
  }
}

function smallFish(stage: ActivityStage, { x, y, z }: Vector3): Group {
  const root: Group = addGroup(stage.root, x, y, z);
  ball(stage, root, 0x8ac6c7, [0, 0, 0], 0.36, 0.19, 0.13, { far: true });
  for (const side of SIDES) {
    ball(stage, root, 0x70b7c1, [-0.4, 0.09 * side, 0], 0.16, 0.08, 0.04, { far: true }).rotation.z =
      -0.6 * side;
  }
  mergeStaticMeshes(stage, root);
  return withoutShadows(root);
}
