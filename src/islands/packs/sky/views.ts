// How the sky games are seen on each shape of screen. A wide one has room beside the play: the stars and the two round
// buttons stand there, and the camera comes nearer.

import type { PerspectiveView } from '../../../activities/ActivityStage';
import type { ActivityId } from '../../../core/activityIds';
import type { Point } from '../../../world/kit/drawn';

const COMPACT_HEIGHT = 600;
const SHADOW_SPAN = 25;
const WIDE = { fov: 49, position: [0, 11.8, 16.5] } as const;
const TALL = { fov: 53, position: [0, 13.5, 19.5] } as const;

export const isCottonGame = (game: ActivityId): boolean => game.startsWith('g-cotton');

export const isLandscape = (width: number, height: number): boolean => width / height > 1.2;

/** A phone held sideways. */
export const isCompactLandscape = (width: number, height: number): boolean =>
  isLandscape(width, height) && height < COMPACT_HEIGHT;

/** There the camera stands low and near over the bridges. */
const isLowOverBridges = (width: number, height: number, game: ActivityId): boolean =>
  game === 'g-cloud-bridges' && isCompactLandscape(width, height);

export function skyCameraPreset(width: number, height: number, game: ActivityId): PerspectiveView {
  if (isLowOverBridges(width, height, game))
    return { fov: 49, position: [0, 7.6, 9], target: [0, 0.8, -1], shadowSpan: SHADOW_SPAN };
  const view = isLandscape(width, height) ? WIDE : TALL;
  const target = [0, game === 'g-cloud-kites' ? 4 : 1.6, -1.2] as const;
  return { ...view, target, shadowSpan: SHADOW_SPAN };
}

/** The low camera over the bridges would not see the stars at their usual height. */
const skyStarsPlace = (width: number, height: number, game: ActivityId): Point =>
  isLowOverBridges(width, height, game) ? [0, 3, -9] : [0, 8, -9];

/** Squarer screens, such as a tablet's, have no room at the sides. */
const ROOM_BESIDE = 1.5;

interface NearView {
  fov: number;
  /** The height that the camera looks at. */
  aim: number;
  stars: Point;
  /** Where "again" stands; undo stands on the other side. Without it they stay at their usual places. */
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
  if (isLowOverBridges(width, height, game) || width / height < ROOM_BESIDE) return undefined;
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
