// How the shells lie in the courtyard, and from where they are seen, in each shape of screen.

import type { Point } from '../../world/kit/drawn';

export interface BoardLayout {
  camera: { position: Point; target: Point; fov: number };
  /** One for each card, in the order of the deck: rows from the back, each from the left. */
  positions: Point[];
  /** The shells' scale. */
  size: number;
  columns: number;
  rows: number;
  portrait: boolean;
  wide: boolean;
}

interface Shape {
  columns(pairs: number): number;
  size: number;
  /** The distances between columns (`x`) and rows (`z`), and how far the board is moved towards the child. */
  spacing: { x: number; z: number; offset: number };
  camera: BoardLayout['camera'];
}

const SHAPES = {
  portrait: {
    columns: pairs => (pairs === 6 ? 3 : 2),
    size: 1.07,
    spacing: { x: 2.95, z: 3.7, offset: 0.3 },
    camera: { position: [0, 16.8, 21.5], target: [0, 0, -0.2], fov: 48 },
  },
  middle: {
    columns: pairs => (pairs === 3 ? 3 : 4),
    size: 1.22,
    spacing: { x: 3.15, z: 3.55, offset: 1.1 },
    camera: { position: [0, 14.5, 19], target: [0, 0.5, -1], fov: 48 },
  },
  wide: {
    columns: pairs => pairs,
    size: 1.19,
    spacing: { x: 3.15, z: 4.1, offset: 1.3 },
    camera: { position: [0, 12.4, 15.3], target: [0, 1, -1.7], fov: 49 },
  },
} satisfies Record<string, Shape>;

const PORTRAIT_BELOW = 0.8;
const WIDE_ABOVE = 1.55;
/** A slimmer screen sees the board from further away. */
const SLIM = 0.44;
const SHORT = { height: 650, nearer: 0.87 };
const SHELL_HEIGHT = 0.12;

export function boardLayout(W: number, H: number, pairs: number): BoardLayout {
  const ratio = W / H;
  const portrait = ratio < PORTRAIT_BELOW;
  const wide = ratio > WIDE_ABOVE;
  const shape: Shape = SHAPES[portrait ? 'portrait' : wide ? 'wide' : 'middle'];
  const { size, spacing, camera } = shape;
  const columns = shape.columns(pairs);
  const rows = Math.ceil((2 * pairs) / columns);
  const positions = Array.from({ length: 2 * pairs }, (_, card): Point => {
    const column = (card % columns) - (columns - 1) / 2;
    const row = Math.floor(card / columns) - (rows - 1) / 2;
    return [column * spacing.x, SHELL_HEIGHT, row * spacing.z + spacing.offset];
  });
  const away = portrait ? Math.max(1, SLIM / ratio) * (H < SHORT.height ? SHORT.nearer : 1) : 1;
  const [x, y, z] = camera.position;
  const position: Point = [x * away, y * away, z * away];
  return { camera: { ...camera, position }, positions, size, columns, rows, portrait, wide };
}
