import type { PerspectiveView } from '../ActivityStage';

/** From this width over height on, the sides of a place leave room to come nearer. */
const WIDE = 1.5;

/**
 * On a wide screen a game whose things stand in the middle is seen larger: of its view, this part remains. The camera
 * stays where it is, and so does all that is placed for its eye; it may look higher or lower.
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

/** As wide as a phone's picture over its height, and so much of a view is left at least. */
const PHONE = 0.5;
const LEAST = 0.8;

/** A view that shows a game whole on a narrow phone leaves much room around it on an upright tablet: it comes nearer. */
export function uprightView<View extends Pick<PerspectiveView, 'fov'>>(view: View, aspect: number): View {
  if (aspect >= 1 || aspect <= PHONE || !view.fov) return view;
  const half = Math.tan((view.fov * Math.PI) / 360) * Math.max(LEAST, PHONE / aspect);
  return { ...view, fov: (Math.atan(half) * 360) / Math.PI };
}
