// Brings the view nearer on screens where a game would leave much room around itself, and widens it on narrow ones.

import type { PerspectiveView } from '../ActivityStage';

/** The slimmest phones held upright, by their width in parts of their height. Slimmer windows see as much at the sides. */
export const SLIMMEST = 0.45;
/** Screens at least this wide, in parts of their height, leave room at the sides to come nearer. */
const WIDE = 1.5;
/** How much a broad phone held upright shows on each side, for each unit of distance. A tablet need not show more. */
const UPRIGHT = 0.25;

/** The field of view that shows so much on each side, for each unit of distance. */
const fovFor = (aside: number, aspect: number) => (360 / Math.PI) * Math.atan(aside / aspect);

/**
 * Shows a game larger on wide screens, if its things stand in the middle: only this part of the field of view remains.
 * The camera stays where it is, since things may be placed for its eye, but it can look higher by `up`. Tablets come
 * nearer, too, as far as they still see as much at the sides: held sideways as a wide screen, upright as a phone.
 */
export function nearView<View extends Pick<PerspectiveView, 'fov' | 'target'>>(
  view: View,
  aspect: number,
  part: number,
  up = 0,
): View {
  if (!view.fov) return view;
  if (aspect < 1) return { ...view, fov: Math.min(view.fov, fovFor(UPRIGHT, aspect)) };
  const [x, y, z] = view.target;
  const shown = Math.min(1, part * Math.max(1, WIDE / aspect));
  return { ...view, fov: view.fov * shown, target: [x, y + up, z] };
}

/** Shows at least so much on each side, for each unit of distance. Narrow screens see more above and below for that. */
export function wideView<View extends Pick<PerspectiveView, 'fov'>>(
  view: View,
  aspect: number,
  aside: number,
) {
  return { ...view, fov: Math.max(view.fov ?? 0, fovFor(aside, aspect)) };
}
