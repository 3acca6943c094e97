import { type Group, type Mesh, MeshStandardMaterial, type Object3D } from 'three';
import { addGroup } from '../../world/kit/addParts';
import { ball, ring, rodBetween } from '../../world/kit/drawn';
import { TAU, withoutShadows } from '../../world/kit/shapes';
import type { ActivityStage } from '../ActivityStage';
import type { Pond } from '../critters/makeSpots';
import { blossom, GREENS } from '../kits/flowers';
import { mergeStaticMeshes } from '../kits/mergeScenery';

const { cos, sin, PI } = Math;
const WATER = 0x5aa7c4;
const WATER_TOP = 0.045;
const STONES = [0xb9b7ab, 0xc9c5b6, 0xaaa99f, 0xbfb6a4];
/** The height at which frogs sit on the stones. */
const STONE_TOP = 0.115;

interface PondLife {
  lilies: readonly Group[];
  lilyHomes: readonly number[];
  ripple: Mesh;
}

export function pond(stage: ActivityStage, parent: Object3D, { x, z, rx, rz }: Pond): void {
  const group = addGroup(parent, x, 0, z);
  const rim = stage.cylinder(group, 0xa08e6c, 0, 0.012, 0, 1, 1.04, 0.03);
  rim.scale.set(rx + 0.12, 1, rz + 0.12);
  const water = stage.cylinder(group, WATER, 0, 0.02, 0, 1, 1, 2 * (WATER_TOP - 0.02));
  water.scale.set(rx, 1, rz);
  for (let stone = 0; stone < 11; stone++) {
    const angle = (TAU * stone) / 11 + 0.2;
    const size = 0.12 + 0.012 * (stone % 3);
    const at = [(rx + 0.1) * cos(angle), STONE_TOP - 0.075, (rz + 0.09) * sin(angle)] as const;
    ball(stage, group, STONES[stone % 4], at, size * 1.15, 0.075, size).rotation.y = -angle;
  }
  for (let reed = 0; reed < 4; reed++) {
    const foot = -rx * 0.75 + 0.13 * reed;
    const height = 0.55 + 0.14 * (reed % 3);
    const top = [foot + 0.04 * (reed - 1.5), height, -rz - 0.02] as const;
    rodBetween(stage, group, GREENS.stem, [foot, 0, -rz * 0.95], top, 0.016);
    ball(stage, group, 0x8a5f3f, [top[0], height, top[2]], 0.04, 0.1, 0.04);
  }
}

export function pondLife(stage: ActivityStage, { x, z, rx, rz }: Pond): PondLife {
  const lilies = [0.15, 0.1].map((radius, index) => {
    const side = index ? -1 : 1;
    const lily = stage.worldGroup(x + side * 0.42 * rx, WATER_TOP + 0.01, z + side * 0.3 * rz);
    const pad = stage.cylinder(lily, index ? GREENS.young : GREENS.leaf, 0, 0, 0, radius, radius * 0.9, 0.02);
    pad.castShadow = false;
    if (index === 0) {
      const head = addGroup(lily, 0, 0.05, 0);
      head.rotation.x = -PI / 3;
      blossom(stage, head, 0, 0.24, { far: true });
    }
    mergeStaticMeshes(stage, lily);
    return withoutShadows(lily);
  });
  const ripple = ring(stage, stage.root, 0xffffff, [x, WATER_TOP + 0.005, z], 1, 0.03);
  ripple.castShadow = ripple.visible = false;
  ripple.material = new MeshStandardMaterial({ color: 0xd4eef5, transparent: true, opacity: 0.7 });
  return { lilies, lilyHomes: lilies.map(lily => lily.position.x), ripple };
}
