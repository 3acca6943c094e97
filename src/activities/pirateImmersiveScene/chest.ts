// The treasure chest and its coins.

import { CylinderGeometry, DoubleSide, type Group, type Mesh, type MeshStandardMaterial } from 'three';
import { plank, ring } from '../../world/kit/drawn';
import { SIDES } from '../../world/kit/shapes';
import type { ActivityStage } from '../ActivityStage';
import { SHIP } from './colors';
import { BOATS } from './rules';

const { PI } = Math;
export const LID_OPEN = -0.45;
const DARK_INSIDE = 0x634b3d;
const DOME = { radius: 0.6, height: 0.75 };

export interface Chest {
  root: Group;
  lid: Group;
  coins: Group[];
}

export function makeChest(stage: ActivityStage, ship: Group, x: number): Chest {
  const root = stage.worldGroup(x, 0.45, 1.2);
  root.scale.setScalar(0.55);
  root.rotation.y = -0.22;
  ship.add(root);
  plank(stage, root, SHIP.wood, [0, 0.46, 0], [1.7, 0.92, 1.2], 0.08);
  plank(stage, root, DARK_INSIDE, [0, 0.91, -0.03], [1.56, 0.08, 1.12]);
  for (const side of SIDES) plank(stage, root, SHIP.brass, [side * 0.55, 0.46, 0], [0.16, 0.95, 1.26]);
  plank(stage, root, SHIP.brass, [0, 0.74, 0.61], [0.36, 0.34, 0.08]);
  stage.sphere(root, SHIP.darkWood, 0, 0.74, 0.65, 0.05);

  const lid = stage.worldGroup(0, 0.97, -0.58);
  root.add(lid);
  dome(stage, lid, SHIP.wood, 0, 1.7, DOME.radius);
  plank(stage, lid, DARK_INSIDE, [0, -0.01, 0.56], [1.56, 0.04, 1.1]);
  for (const side of SIDES) dome(stage, lid, SHIP.brass, side * 0.55, 0.16, DOME.radius + 0.04);
  plank(stage, lid, SHIP.brass, [0, 0.03, 1.18], [0.3, 0.2, 0.08]);

  const coins = Array.from({ length: BOATS }, (_, index) => {
    const coin = stage.worldGroup((index - 2) * 0.25, 1.1, 0.05);
    root.add(coin);
    makeCoin(stage, coin, 0.19);
    return coin;
  });
  return { root, lid, coins };
}

/** Half a barrel, open below; a strap around it is open at its ends too. */
function dome(
  stage: ActivityStage,
  lid: Group,
  colour: number,
  x: number,
  width: number,
  radius: number,
): Mesh {
  const strap = radius > DOME.radius;
  const geometry = new CylinderGeometry(radius, radius, width, 20, 1, strap, 0, PI);
  const half = stage.mesh(lid, colour, geometry, x, 0, 0.58);
  half.rotation.z = PI / 2;
  half.scale.x = DOME.height;
  const cloth = (half.material as MeshStandardMaterial).clone();
  half.material = Object.assign(cloth, { side: DoubleSide });
  return half;
}

/** A coin that stands on its edge and shows its face to the child. */
export function makeCoin(stage: ActivityStage, parent: Group, radius: number): void {
  stage.cylinder(parent, SHIP.brass, 0, 0, 0, radius, radius, 0.3 * radius).rotation.x = PI / 2;
  for (const side of SIDES) {
    ring(stage, parent, SHIP.cream, [0, 0, side * 0.15 * radius], 0.68 * radius, 0.08 * radius).rotation.x =
      0;
  }
}
