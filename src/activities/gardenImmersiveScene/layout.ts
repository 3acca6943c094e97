// Where everything in the garden stands, and from where it is seen. The places of the visiting hedgehog, frogs and
// ladybirds depend on it.

import type { Point } from '../../world/kit/drawn';
import type { PerspectiveView } from '../ActivityStage';
import type { Pond } from '../critters/makeSpots';
import { SLIMMEST } from '../kits/nearView';

const LANDSCAPE_ABOVE = 1.2;
const NARROW_BELOW = 0.6;
/** The wide garden needs a window at least this wide, in parts of its height. */
const NARROWEST_LANDSCAPE = 1.3;
const GOLDEN_ANGLE = 2.39996;

export interface GardenLayout {
  landscape: boolean;
  /** Widens the garden on wide screens. */
  spread: number;
  camera: PerspectiveView;
  beds: readonly Point[];
  bench: { z: number; width: number };
  seeds: readonly Point[];
  can: Point;
  basket: Point;
  /** The scale of the things on the bench. */
  props: number;
  leaf: Point;
  sun: Point;
  cloud: Point;
  pond: Pond;
  /** The stepping stones lead along these points, to the gap in the fence before the cottage's door. */
  path: readonly (readonly [x: number, z: number])[];
  sidePlants: number;
}

export function gardenLayout(W: number, H: number): GardenLayout {
  const aspect = Math.max(SLIMMEST, W / H);
  const landscape = aspect > LANDSCAPE_ABOVE;
  const spread = landscape ? 2.3 : 1;
  const row = landscape ? Math.min(1.85, 0.86 * aspect) : Math.min(1, aspect / 0.8);
  const z = landscape ? 5 : 6.3;
  const sunHeight = landscape ? 5.2 : 7.1;
  return {
    landscape,
    spread,
    camera: {
      ...(landscape
        ? { position: [0, 5.5, 11.5], target: [0, 1.4, -3], fov: 43 }
        : { position: [0, 7, 14.5], target: [0, 1.3, -3], fov: 49 }),
      shadowSpan: 14,
      narrowest: landscape ? NARROWEST_LANDSCAPE : SLIMMEST,
    },
    beds: [
      [-2.05 * spread, 0, -1.4],
      [2.05 * spread, 0, -2.6],
      [-0.4 * spread, 0, -5.3],
    ],
    bench: { z, width: 6.5 * row },
    seeds: [-2.65, -1.65, -0.65].map(x => [x * row, 1.45, z]),
    can: [0.85 * row, 1.48, z],
    basket: [2.45 * row, 1.45, z],
    props: aspect < NARROW_BELOW ? 0.8 : 1,
    leaf: [-3.15 * spread, 0.18, -4.2],
    sun: [-2.8 * spread, sunHeight, -14],
    cloud: [-2.8 * spread, sunHeight - 0.15, -12.8],
    pond: landscape ? { x: 2, z: -2.3, rx: 0.55, rz: 0.36 } : { x: -1.75, z: -10.25, rx: 0.55, rz: 0.36 },
    path: landscape ? WIDE_PATH : NARROW_PATH,
    sidePlants: landscape ? 7.1 : 4.3,
  };
}

const WIDE_PATH = [
  [0.5, 4.5],
  [-0.3, 1.6],
  [0.1, -1.2],
  [0.7, -4],
  [0.9, -5.7],
  [0.3, -7.5],
  [1.5, -9.3],
  [4.2, -9.7],
  [6.2, -10.5],
  [6.2, -11.1],
] as const;

const NARROW_PATH = [
  [0.3, 4.5],
  [-0.1, 1.6],
  [0, -1.5],
  [0.6, -3.9],
  [1.5, -5.3],
  [0.6, -6.9],
  [0.1, -8.3],
  [1.6, -9.8],
  [2.7, -11],
] as const;

export interface FlowerBorder {
  x: number;
  z: number;
  rx: number;
  rz: number;
  flowers: number;
}

export function flowerBorders(spread: number): FlowerBorder[] {
  return [
    { x: -1.9 * spread, z: 1.8, rx: 1.15 * spread, rz: 0.8, flowers: 9 },
    { x: 1.9 * spread, z: 1, rx: 1.2 * spread, rz: 0.85, flowers: 9 },
    { x: -2.8 * spread, z: -7.8, rx: 2 * spread, rz: 0.8, flowers: 11 },
    { x: 2.25 * spread, z: -7.7, rx: 1.7 * spread, rz: 0.8, flowers: 9 },
  ];
}

interface BorderFlower {
  x: number;
  z: number;
  /** The stem's height, before scaling. */
  stem: number;
  scale: number;
}

/** The flowers of a border stand like the seeds of a sunflower. */
export function borderFlower({ x, z, rx, rz, flowers }: FlowerBorder, index: number): BorderFlower {
  const angle = GOLDEN_ANGLE * index;
  const reach = Math.sqrt((index + 0.5) / flowers);
  return {
    x: x + Math.cos(angle) * rx * reach * 0.83,
    z: z + Math.sin(angle) * rz * reach * 0.78,
    stem: 0.85 + 0.12 * (index % 4),
    scale: 0.6 + 0.06 * (index % 3),
  };
}
