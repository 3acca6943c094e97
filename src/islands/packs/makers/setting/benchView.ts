// How near a workshop is looked at: the layout's camera stays where it stands, and sees as much as the game needs.

import type { PerspectiveView } from '../../../../activities/ActivityStage';
import type { MakerLayout } from '../layout';
import type { MakerKind } from '../rules';

const WIDE = 1.3;
const VERY_WIDE = 1.7;
/** How much higher the view looks on tall screens, so that these works lie lower in the picture. */
const TALL_RISE: Partial<Record<MakerKind, number>> = { marble: 1.2, bridge: 1.8 };
const WITHOUT_TOOLS: readonly MakerKind[] = ['lock', 'lighthouse'];

/** What lies on the bench, and the captions above, leave each kind so much room. Works without tools come nearest. */
export function benchView(
  { camera, outdoor }: MakerLayout,
  kind: MakerKind,
  aspect: number,
): PerspectiveView {
  const [x, y, z] = camera.target;
  const look = (up: number, fov = camera.fov): PerspectiveView => ({
    ...camera,
    fov,
    target: [x, y + up, z],
  });
  if (aspect < WIDE) return look(TALL_RISE[kind] ?? 0);
  // The press stands far back, on a bench of its own.
  if (!outdoor) return look(0, kind === 'print' ? 35 : 42);
  if (WITHOUT_TOOLS.includes(kind) && aspect > VERY_WIDE) return look(1.4, 34);
  return look(kind === 'marble' ? 1.7 : 1, 40);
}
