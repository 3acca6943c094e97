// Who drops in on the sky games: a lamb on its cloud or a paper plane over the cloud city, a hummingbird or the plane
// on the cotton-candy island.

import { Vector3 } from 'three';
import type { ActivityStage } from '../../../../activities/ActivityStage';
import { AmbientDirector, type AmbientOptions } from '../../../../activities/ambient/AmbientDirector';
import type { AmbientSpot } from '../../../../activities/ambient/AmbientVisitor';
import { flowerPerch, HummingbirdVisitor } from '../../../../activities/ambient/hummingbird';
import { ambientShapeKit } from '../../../../activities/ambient/shapeKit';
import { VisitorVoice } from '../../../../activities/guests/VisitorVoice';
import type { Point } from '../../../../world/kit/drawn';
import { SIDES } from '../../../../world/kit/shapes';
import type { Setting } from '../skyPlace';
import { isLandscape } from '../views';
import { CloudLambVisitor } from './CloudLambVisitor';
import { PaperPlaneVisitor, type PlaneSpot } from './PaperPlaneVisitor';

const HUMMINGBIRD = { size: 2.6, colour: 0x52b7c4 };

/** Places are parts of the picture, whatever the view: for a wide screen and for a tall one. */
interface Places {
  /** From the middle, to the left as to the right; from the top; and how far from the eye. */
  lamb: readonly Point[];
  /** From the top, at the left edge and at the right one; and how far from the eye. */
  flights: readonly Point[];
}

const WIDE: Places = {
  lamb: [
    [0.4, 0.54, 24],
    [0.4, 0.38, 33],
    [0.36, 0.46, 24],
    [0.32, 0.38, 24],
    [0.28, 0.2, 28],
  ],
  flights: [
    [0.3, 0.3, 26],
    [0.25, 0.25, 20],
    [0.2, 0.2, 32],
    [0.1, 0.1, 32],
    [0.02, 0.14, 32],
    [0.02, 0.14, 50],
    [0.1, 0.02, 50],
  ],
};
const TALL: Places = {
  lamb: [
    [0.34, 0.19, 50],
    [0.34, 0.22, 44],
    [0.31, 0.25, 37],
    [0.31, 0.34, 33],
    [0.28, 0.3, 28],
    [0.16, 0.22, 60],
  ],
  flights: [
    [0.3, 0.06, 33],
    [0.12, 0.24, 33],
    [0.04, 0.12, 42],
  ],
};
/** From the middle of the picture: visitors come and go beyond its edges. */
const OUTSIDE = 0.68;

export function skyVisitors(
  stage: ActivityStage,
  setting: Setting,
  flowers: readonly Vector3[],
  options: AmbientOptions,
): AmbientDirector {
  const kit = ambientShapeKit(stage);
  const voice = new VisitorVoice(options.play);
  const { lamb, flights } = isLandscape(stage.W, stage.H) ? WIDE : TALL;
  const plane = new PaperPlaneVisitor(
    flights.flatMap(line => flightSpots(stage, line)),
    voice,
  );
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
          lamb.flatMap(place => SIDES.map(side => lambSpot(stage, place, side))),
          voice,
        );
  return new AmbientDirector(stage, [neighbour, plane], options, voice);
}

/** Parts of the picture, from its middle and from its top, and how far from the eye. */
function seenAt(stage: ActivityStage, aside: number, down: number, away: number): Vector3 {
  return stage.screenRay((0.5 + aside) * stage.W, down * stage.H).at(away, new Vector3());
}

function lambSpot(stage: ActivityStage, [aside, down, away]: Point, side: number): AmbientSpot {
  const outside = seenAt(stage, OUTSIDE * side, down, away);
  const heading = (side > 0 ? 0.85 : 0.15) * Math.PI;
  return { at: seenAt(stage, aside * side, down, away), side, heading, from: outside, to: outside };
}

/** Every line is flown both ways. */
function flightSpots(stage: ActivityStage, [left, right, away]: Point): PlaneSpot[] {
  const points = [-1, 0, 1].map(part =>
    seenAt(stage, part * OUTSIDE, (left + right + part * (right - left)) / 2, away),
  );
  return [points, [...points].reverse()].map(route => ({ at: route[0], heading: 0, route }));
}
