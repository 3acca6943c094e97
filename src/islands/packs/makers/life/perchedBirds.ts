// The small birds that live at each workshop: one on the perches, and in the yard another one on the benches.

import { type Object3D, Vector3 } from 'three';
import type { ShapeKit } from '../../../../activities/ambient/shapeKit';
import type { Point } from '../../../../world/kit/drawn';
import { objectsNamed } from '../../../../world/kit/objectsNamed';
import { GROUND_Y, makerIsland } from '../layout';
import { makerColor } from '../pieces';
import type { MakerSetting } from '../place';
import { buildBirdRig } from './birds';
import type { Ground } from './ground';
import { PerchedBird } from './PerchedBird';
import type { FlightRoom } from './paths';

const PERCHES: Readonly<Record<MakerSetting, readonly Point[]>> = {
  water: [
    [-5, 0.81, -1.4],
    [4.5, 0.81, -4.3],
    [-4.2, 0.81, -4.6],
  ],
  studio: [
    [-6.05, 2.925, -3.05],
    [6.05, 2.925, -3.05],
  ],
  garden: [
    [-5.9, 3.18, -3.1],
    [5.9, 3.18, -3.1],
    [-2.6, 0.11, -5.5],
  ],
  yard: [
    [-4.4, GROUND_Y, -4.6],
    [3.7, GROUND_Y, -5.6],
    [-3.6, GROUND_Y, -7.1],
  ],
};

export function perchedBirds(
  kit: ShapeKit,
  parent: Object3D,
  { kind, setting, world }: Ground,
  room: () => FlightRoom,
): PerchedBird[] {
  const colour = makerColor(makerIsland(kind));
  const bird = (size: number, perches: readonly Vector3[], facing: number) => {
    const look = {
      body: colour,
      head: colour,
      belly: 0xfdf1dc,
      wing: makerColor(1),
      beak: 0xe6b04f,
      leg: 0xc98b5a,
    };
    const rig = buildBirdRig(kit, parent, look);
    rig.root.scale.setScalar(size);
    return new PerchedBird(rig, perches, room, facing);
  };
  const perches = PERCHES[setting].map(([x, y, z]) => new Vector3(x, y, z));
  const birds = [bird(0.95, perches, setting === 'water' ? -Math.PI / 2 : 0)];
  const seats = objectsNamed(world, 'toy-yard-bench').map(
    ({ position: { x, z } }) => new Vector3(x + 0.3, 0.725, z + 0.05),
  );
  if (seats.length > 0) birds.push(bird(0.8, seats, -0.6));
  return birds;
}
