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
