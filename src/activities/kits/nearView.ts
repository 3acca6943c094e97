// Brings the view nearer on screens where a game would leave much room around itself.

import type { PerspectiveView } from '../ActivityStage';

/** Screens at least this wide, in parts of their height, leave room at the sides to come nearer. */
const WIDE = 1.5;

/**
 * Shows a game larger on wide screens, if its things stand in the middle: only this part of the field of view remains.
 * The camera stays where it is, since things may be placed for its eye, but it can look higher by `up`.
 */
export function nearView<View extends Pick<PerspectiveView, 'fov' | 'target'>>(
  view: View,
  aspect: number,
  part: number,
  up = 0,
): View {
  if (aspect < WIDE || !view.fov) return view;
  const [x, y, z] = view.target;
  return { ...view, fov: view.fov * part, target: [x, y + up, z] };
}

/** A phone's width in parts of its height, and the least part of a view that remains. */
const PHONE = 0.5;
const LEAST = 0.8;

/**
 * Comes nearer on upright tablets: a view that shows the whole game on a narrow phone would leave much room around it
 * there.
 */
export function uprightView<View extends Pick<PerspectiveView, 'fov'>>(view: View, aspect: number): View {
  if (aspect >= 1 || aspect <= PHONE || !view.fov) return view;
  const half = Math.tan((view.fov * Math.PI) / 360) * Math.max(LEAST, PHONE / aspect);
  return { ...view, fov: (Math.atan(half) * 360) / Math.PI };
}
