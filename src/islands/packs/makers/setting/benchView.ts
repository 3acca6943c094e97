// How near a workshop is looked at: the layout's camera stays where it stands, and sees as much as the game needs.

import type { PerspectiveView } from '../../../../activities/ActivityStage';
import type { MakerLayout } from '../layout';
import type { MakerKind } from '../rules';

const { atan, max, PI } = Math;

const WIDE = 1.3;
const VERY_WIDE = 1.7;
/** How much higher the view looks on tall screens, so that these works lie lower in the picture. */
const TALL_RISE: Partial<Record<MakerKind, number>> = { marble: 1.2, bridge: 1.8 };
/** Indoors the controls beside the work reach so far to the side, as a part of their distance; and the smallest angle. */
const INDOOR_REACH = 0.56;
const NEAREST = 32;
const WITHOUT_TOOLS: readonly MakerKind[] = ['lock', 'lighthouse'];

/** What lies on the bench, and the captions above, leave each kind so much room. Works without tools come nearest. */
export function benchView(
  { camera, outdoor, garden }: MakerLayout,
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
  if (garden) return gardenView(camera, kind);
  if (!outdoor) return look(0.4, max(NEAREST, (2 * atan(INDOOR_REACH / aspect) * 180) / PI));
  if (WITHOUT_TOOLS.includes(kind) && aspect > VERY_WIDE) return look(1.4, 34);
  return look(1, 40);
}

/** Where the camera stands in the gardens: low, so that the sky shows, or higher over works that lie flat. */
interface View {
  stand: readonly [y: number, z: number];
  fov: number;
  /** How far below the middle the row of tools lies, as a part of half the picture. */
  low: number;
}
const GARDEN: View = { stand: [5.2, 10.9], fov: 37, low: 0.74 };
const FLAT: View = { stand: [6.3, 10.7], fov: 41, low: 0.74 };
/** Without tools, and high. */
const TALL: View = { stand: [5.4, 11.6], fov: 40, low: 0.88 };
const VIEWS: Partial<Record<MakerKind, View>> = { train: FLAT, robot: FLAT, marble: TALL };
const TOOLS = { y: 1.1, z: 3.1 };

function gardenView(camera: PerspectiveView, kind: MakerKind): PerspectiveView {
  const { stand, fov, low } = VIEWS[kind] ?? GARDEN;
  const [y, z] = stand;
  const tools = Math.atan2(y - TOOLS.y, z - TOOLS.z);
  const down = tools - Math.atan(low * Math.tan((fov * Math.PI) / 360));
  const [x, , far] = camera.target;
  return { ...camera, fov, position: [x, y, z], target: [x, y - (z - far) * Math.tan(down), far] };
}
