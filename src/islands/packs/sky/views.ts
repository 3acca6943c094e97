// How the sky games are seen on each shape of screen. A phone held sideways has room beside the play: the stars and the
// two round buttons stand there, and the camera comes nearer.

import type { PerspectiveView } from '../../../activities/ActivityStage';
import { wideView } from '../../../activities/kits/nearView';
import type { Point } from '../../../world/kit/drawn';

const COMPACT_HEIGHT = 600;
/** The least ratio of width to height that leaves room at the sides. */
const ROOM_BESIDE = 1.7;
const SHADOW_SPAN = 25;
const WIDE = { fov: 49, position: [0, 11.8, 16.5] } as const;
/** On the slimmest phones the common `narrowest` would cut off what stands at the sides, such as the carousel's star. */
const TALL = { fov: 53, position: [0, 13.5, 19.5], narrowest: 0.47 } as const;
/** Where the stars hang if there is no room for them beside the play. */
const STARS: Point = [0, 8, -9];
const BUTTON_HEIGHT = 0.33;
const FAR = 160;
/** What a phone held sideways shows at least on each side, for each unit of distance. */
const ASIDE = 0.72;

export interface Screen {
  width: number;
  height: number;
  wide: boolean;
  /** A phone held sideways. */
  compact: boolean;
}

export const isLandscape = (width: number, height: number): boolean => width / height > 1.2;

export const isCompactLandscape = (width: number, height: number): boolean =>
  isLandscape(width, height) && height < COMPACT_HEIGHT;

export const screenOf = (width: number, height: number): Screen => ({
  width,
  height,
  wide: isLandscape(width, height),
  compact: isCompactLandscape(width, height),
});

export interface SkyView {
  camera: PerspectiveView;
  /** The middle of the row of stars. */
  stars: Point;
  /** Where the "again" button stands. Undo stands opposite, on the left. */
  again: Point;
}

/** What a game says about its views. */
export interface SkyViews {
  /** The height that the camera looks at. */
  aim: number;
  /** Where "again" stands on the deck: x and z. */
  again: Readonly<Record<'wide' | 'tall', readonly [x: number, z: number]>>;
  /** For phones with room beside the play. Without a place of its own here, "again" stands as on any wide screen. */
  near: { fov: number; aim: number; stars: Point; again?: Point };
  /** For a phone held sideways, if coming nearer is not enough. */
  compact?: SkyView;
}

export const USUAL_VIEWS: SkyViews = {
  aim: 1.6,
  again: { wide: [3, 7.3], tall: [2.3, 8.3] },
  near: { fov: 39, aim: 1.6, stars: [-10.5, 5.2, -9], again: [7, 0.24, 5.4] },
};

/** The buttons stand between the bushes along the deck. */
export const COTTON_VIEWS: SkyViews = {
  ...USUAL_VIEWS,
  near: { ...USUAL_VIEWS.near, again: [6.9, 0.24, 2.9] },
};

export function skyView({ width, height, wide, compact }: Screen, views: SkyViews): SkyView {
  const aspect = width / height;
  if (compact && views.compact)
    return { ...views.compact, camera: wideView(views.compact.camera, aspect, ASIDE) };
  const [x, z] = views.again[wide ? 'wide' : 'tall'];
  const again: Point = [x, BUTTON_HEIGHT, z];
  const look = (aim: number, fov?: number): PerspectiveView => {
    const view = wide ? WIDE : TALL;
    return { ...view, fov: fov ?? view.fov, target: [0, aim, -1.2], shadowSpan: SHADOW_SPAN, far: FAR };
  };
  if (!compact || aspect < ROOM_BESIDE) return { camera: look(views.aim), stars: STARS, again };
  const { near } = views;
  return { camera: look(near.aim, near.fov), stars: near.stars, again: near.again ?? again };
}
