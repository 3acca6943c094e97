// Where the camera of a reef game stands, and where its visitors may come.

import { Vector3 } from 'three';
import type { PerspectiveView } from '../../activities/ActivityStage';
import { steps } from '../../activities/guests/steps';
import type { VisitorSpot } from '../../activities/visitors/VisitorController';
import type { ReefPlace } from './reef/place';

export function underwaterCameraView({ views }: ReefPlace, W: number, H: number): PerspectiveView {
  const { wide, tall, target } = views;
  return { position: W / H < 1 ? tall : wide, target, fov: 48, shadowSpan: 22 };
}

/** Places between, before and behind the games' things. Which of them are free depends on the view. */
const FLOOR = { x: steps(-6, 6, 0.75), z: steps(-8, 7, 0.75) };
const WATER = { x: steps(-10, 10, 2), y: steps(1.2, 5.4, 0.6), z: steps(-8, 2, 2) };
const FISH_SCALE = 1.3;

export function underwaterVisitorSpots({ crabs: size }: ReefPlace): VisitorSpot[] {
  const crabs = FLOOR.x.flatMap((x, column) =>
    FLOOR.z.map((z, row): VisitorSpot => {
      const along = new Vector3((column + row) % 2 ? 1 : -1, 0, 0);
      return { kind: 'crab', at: new Vector3(x, 0, z), along, scale: size };
    }),
  );
  const fish = WATER.x.flatMap(x =>
    WATER.y.flatMap(y =>
      WATER.z.map((z): VisitorSpot => {
        const along = new Vector3(x < 0 ? 1 : -1, 0, 0);
        return { kind: 'puffer', at: new Vector3(x, y, z), along, scale: FISH_SCALE };
      }),
    ),
  );
  return [...crabs, ...fish];
}
