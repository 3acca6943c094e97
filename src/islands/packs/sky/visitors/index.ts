// Who drops in on the sky games: a lamb on its cloud or a paper plane over the cloud city, a hummingbird or the plane
// on the cotton-candy island.

import { Vector3 } from 'three';
import type { ActivityStage } from '../../../../activities/ActivityStage';
import type { AmbientSpot } from '../../../../activities/ambient/AmbientVisitor';
import { AmbientDirector, type AmbientOptions } from '../../../../activities/ambient/director';
import { flowerPerch, HummingbirdVisitor } from '../../../../activities/ambient/hummingbird';
import { ambientShapeKit } from '../../../../activities/ambient/shapeKit';
import { VisitorVoice } from '../../../../activities/ambient/voice';
import type { Point } from '../../../../world/kit/drawn';
import type { Setting } from '../skyPlace';
import { CloudLambVisitor } from './CloudLambVisitor';
import { PaperPlaneVisitor, type PlaneSpot } from './PaperPlaneVisitor';

const HUMMINGBIRD = { size: 2.6, colour: 0x52b7c4 };
/** The kites need the air over their meadow. */
const KITES_LIFT = 2.4;

/** Six beside the deck, four in the sky above its back. */
const LAMB_SPOTS: readonly Point[] = [
  [-12.2, 3.2, -1],
  [12.2, 3.4, -2],
  [-11.8, 4.4, -7],
  [11.8, 4.2, -6.5],
  [-12.6, 2.6, 3],
  [12.6, 2.8, 2.5],
  [-3.8, 6.6, -10.5],
  [3.8, 6.4, -10.5],
  [-2.6, 7.4, -12],
  [2.8, 7.2, -11.5],
];

const SKY_VISITOR_ROUTES: Record<Setting, readonly (readonly Point[])[]> = {
  city: [
    [
      [-17, 5, -9.5],
      [-10, 5.4, -9.6],
      [-6, 6.4, -10.4],
      [-3, 7.4, -13.3],
      [0.4, 6.4, -14.4],
      [3.4, 5.4, -15.6],
      [8.6, 5.8, -18.4],
      [17, 6, -20],
    ],
    [
      [17, 4.2, -9],
      [10.5, 4.4, -9.2],
      [5.4, 4.6, -10.6],
      [0, 4.2, -11],
      [-6, 4.8, -10],
      [-17, 5.2, -9],
    ],
  ],
  meadow: [
    [
      [-18, 9, -7],
      [-6, 9.6, -8],
      [6, 9.2, -9],
      [18, 8.8, -8],
    ],
    [
      [18, 7.4, -1],
      [6, 8, -2],
      [-6, 7.6, -3],
      [-18, 8, -2],
    ],
  ],
  hall: [
    [
      [-18, 7.4, -2],
      [-6, 7.8, -2.6],
      [6, 7.5, -3],
      [18, 7.2, -2],
    ],
    [
      [18, 8.4, -11],
      [6, 8.8, -12],
      [-6, 8.5, -12],
      [-18, 8.2, -11],
    ],
  ],
  cotton: [
    [
      [-18, 8, -1],
      [-6, 8.3, -2],
      [6, 7.8, -3.5],
      [18, 7.4, -4],
    ],
    [
      [18, 7.6, 1],
      [6, 8, 0],
      [-6, 8.2, -1],
      [-18, 8.2, -2],
    ],
    [
      [-18, 7, -12],
      [-6, 7.4, -12.5],
      [6, 7, -13],
      [18, 6.6, -12.5],
    ],
  ],
};

export function skyVisitors(
  stage: ActivityStage,
  setting: Setting,
  flowers: readonly Vector3[],
  options: AmbientOptions,
): AmbientDirector {
  const kit = ambientShapeKit(stage);
  const voice = new VisitorVoice(options.play);
  const plane = new PaperPlaneVisitor(planeSpots(setting), voice);
  const { size, colour } = HUMMINGBIRD;
  const neighbour =
    setting === 'cotton'
      ? new HummingbirdVisitor(
          kit,
          flowers.map(flower => flowerPerch(flower, size)),
          voice,
          size,
          colour,
        )
      : new CloudLambVisitor(
          kit,
          LAMB_SPOTS.map(point => lambSpot(point, setting)),
          voice,
        );
  return new AmbientDirector(stage, [neighbour, plane], options, voice);
}

function lambSpot([x, y, z]: Point, setting: Setting): AmbientSpot {
  const side = x < 0 ? -1 : 1;
  const at = new Vector3(x, y + (setting === 'meadow' ? KITES_LIFT : 0), z);
  const beside = (along: number, up: number, near: number) => new Vector3(along * side, up, near).add(at);
  const heading = (side > 0 ? 0.85 : 0.15) * Math.PI;
  return Math.abs(x) < 6
    ? { at, side, heading, from: beside(4.5, 3.6, 2.5), to: beside(4, 3.5, 3) }
    : { at, side, heading, from: beside(7, 0.5, 0), to: beside(10, 1, -1.2) };
}

/** Every line is flown both ways. */
function planeSpots(setting: Setting): PlaneSpot[] {
  return SKY_VISITOR_ROUTES[setting].flatMap(line => {
    const points = line.map(point => new Vector3(...point));
    return [points, [...points].reverse()].map(route => ({ at: route[0], heading: 0, route }));
  });
}
