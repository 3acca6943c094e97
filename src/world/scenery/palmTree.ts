// A palm tree with a curved trunk, and a crown that can sway.

import { type BufferGeometry, type Group, type Object3D, Vector3 } from 'three';
import { spanRod } from '../kit/drawn';
import type { MeshKit } from '../kit/meshKit';
import { indexedGeometry, TAU } from '../kit/shapes';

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
