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

/** Where visitors come on a wide or a tall screen, as parts of the picture, so that it holds for every game's view. */
interface Places {
  /** How far aside from the picture's middle, how far down from its top, and how far from the camera. */
  lamb: readonly Point[];
  /** How far down from the top a flight is at the left and at the right edge, and how far from the camera. */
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
    [0.14, 0.22, 33],
    [0.04, 0.12, 42],
  ],
};
/** How far from the picture's middle visitors appear and vanish: just beyond its edge, which is at 0.5. */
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

/** The point that is seen this far aside from the picture's middle and down from its top, and this far away. */
function seenAt(stage: ActivityStage, aside: number, down: number, away: number): Vector3 {
  return stage.screenRay((0.5 + aside) * stage.W, down * stage.H).at(away, new Vector3());
}

function lambSpot(stage: ActivityStage, [aside, down, away]: Point, side: number): AmbientSpot {
  const outside = seenAt(stage, OUTSIDE * side, down, away);
  const heading = (side > 0 ? 0.85 : 0.15) * Math.PI;
  return { at: seenAt(stage, aside * side, down, away), side, heading, from: outside, to: outside };
}

/** A line across the sky, once for each direction. */
function flightSpots(stage: ActivityStage, [left, right, away]: Point): PlaneSpot[] {
  const points = [-1, 0, 1].map(part =>
    seenAt(stage, part * OUTSIDE, (left + right + part * (right - left)) / 2, away),
  );
  return [points, [...points].reverse()].map(route => ({ at: route[0], heading: 0, route }));
}
