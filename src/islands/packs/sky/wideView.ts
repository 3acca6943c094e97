// A wide screen has room beside the play: the stars and the two round buttons stand there, and the camera comes nearer.

import type { PerspectiveView } from '../../../activities/ActivityStage';
import type { ActivityId } from '../../../core/activityIds';
import type { Point } from '../../../world/kit/drawn';
import { isCompactLandscape, isCottonGame, skyCameraPreset, skyStarsPlace } from './tables';

/** Squarer screens, such as a tablet's, have no room at the sides. */
const WIDE = 1.5;

interface NearView {
  fov: number;
  /** The height that the camera looks at. */
  aim: number;
  stars: Point;
  /** Where "again" stands; undo stands on the other side. Without it they stay where the tables have them. */
  again?: Point;
}

const USUAL: NearView = { fov: 39, aim: 1.6, stars: [-10.5, 5.2, -9], again: [7, 0.24, 5.4] };
/** Between the bushes along the deck. */
const COTTON: NearView = { ...USUAL, again: [6.9, 0.24, 2.9] };
const GAMES: Partial<Record<ActivityId, NearView>> = {
  // On the terraces beside the gap.
  'g-cloud-bridges': { ...USUAL, again: [7.3, 0.85, 3.9] },
  'g-cloud-kites': { fov: 42, aim: 3.1, stars: [-11.5, 8.1, -9] },
  'g-cloud-orchestra': { fov: 44, aim: 1.1, stars: [-11.8, 5.6, -9], again: [5.8, 0.24, 5.2] },
  'g-cotton-carousel': { fov: 42, aim: 1.1, stars: [-11.3, 5.2, -9] },
};

function nearView(width: number, height: number, game: ActivityId): NearView | undefined {
  const nearAlready = game === 'g-cloud-bridges' && isCompactLandscape(width, height);
  if (nearAlready || width / height < WIDE) return undefined;
  return GAMES[game] ?? (isCottonGame(game) ? COTTON : USUAL);
}

/** The camera, the place of the stars and perhaps one of the "again" button. */
export function skyView(width: number, height: number, game: ActivityId) {
  const camera = skyCameraPreset(width, height, game);
  const near = nearView(width, height, game);
  if (!near) return { camera, stars: skyStarsPlace(width, height, game) };
  const { fov, aim, stars, again } = near;
  const [x, , z] = camera.target;
  const view: PerspectiveView = { ...camera, fov, target: [x, aim, z] };
  return { camera: view, stars, again };
}
