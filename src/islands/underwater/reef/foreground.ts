// The sand in front, which only tall screens show: corals grow in its corners, and a crab takes her children for a
// walk.

import { CatmullRomCurve3, type Object3D, Plane, Vector3 } from 'three';
import type { ActivityStage } from '../../../activities/ActivityStage';
import { seededRandom } from '../../../world/kit/random';
import { withoutShadows } from '../../../world/kit/shapes';
import type { Motion } from '../../habitat/motion';
import { seaCreature } from '../models/creatures';
import { coralPatch } from './garden';

const { abs, sin } = Math;
const SAND = -0.05;
const CRAB = 1;
/** For each patch: how far across and down the picture it grows, and its size. */
const CORALS = [
  [0.09, 0.97, 0.8],
  [0.99, 0.8, 0.6],
] as const;
const WAY = [
  [-0.1, 0.85],
  [0.35, 0.88],
  [0.7, 0.86],
  [1.1, 0.89],
] as const;
/** As parts of the way: where the mother starts, how far she gets in a second, and how far behind her each crab is. */
const WALK = { start: 0.68, speed: 0.01, behind: [0, 0.21, 0.34, 0.47] };
/** No growth stands nearer to their way than this. */
const ROOM = 1.2;

function onSand(stage: ActivityStage, across: number, down: number): Vector3 {
  const sand = new Plane(new Vector3(0, 1, 0), -SAND);
  return stage.screenToPlane(across * stage.W, down * stage.H, sand) ?? new Vector3();
}

export function cornerCorals(stage: ActivityStage): void {
  const draw = seededRandom(4);
  for (const [across, down, size] of CORALS) {
    const { x, y, z } = onSand(stage, across, down);
    coralPatch(stage, stage.root, [x, y, z], size, draw);
  }
}

const crabWay = (stage: ActivityStage) =>
  new CatmullRomCurve3(WAY.map(([across, down]) => onSand(stage, across, down)));

/** Takes grass, pebbles and corals off the crabs' way. Only these have no name: name whatever must stay there. */
export function clearCrabWay(stage: ActivityStage): void {
  const way = crabWay(stage).getPoints(40);
  const isInTheWay = ({ name, position }: Object3D) =>
    !name && way.some(point => point.distanceTo(position) < ROOM);
  for (const growth of stage.root.children.filter(isInTheWay)) growth.removeFromParent();
}

export function crabFamily(stage: ActivityStage): Motion {
  const way = crabWay(stage);
  const crabs = WALK.behind.map((_, index) => {
    const crab = withoutShadows(seaCreature(stage, stage.root, CRAB));
    crab.scale.setScalar(index ? 0.55 : 1.15);
    return crab;
  });
  return age => {
    crabs.forEach((crab, k) => {
      const part = (1 + WALK.start + WALK.speed * age - WALK.behind[k]) % 1;
      crab.position.copy(way.getPoint(part));
      crab.position.y += 0.04 * abs(sin(4 * age + k));
      crab.rotation.z = 0.06 * sin(4 * age + k);
    });
  };
}
