// Where a makers' game stands for each shape of screen: the camera, the work and its size, the tools in front of it
// and the bench under them. In world units.

import type { PerspectiveView } from '../../../activities/ActivityStage';
import type { Point } from '../../../world/kit/drawn';
import { MAKER_KINDS, type MakerKind } from './kinds';

export interface MakerLayout {
  portrait: boolean;
  /** On the harbour's canal. */
  water: boolean;
  /** In the garden or the toy yard. */
  garden: boolean;
  outdoor: boolean;
  /** What the work stands on. */
  supportY: number;
  camera: PerspectiveView;
  heroScale: number;
  hero: Point;
  /** The row of tools. */
  toolY: number;
  toolZ: number;
  /** From the middle of the bench to its legs. */
  span: number;
}

/** Below this shape a screen is tall, above the other it is very wide. */
const TALL = 0.9;
const VERY_WIDE = 1.8;

export const GROUND_Y = -0.05;
export const BENCH_Y = 0.97;

const WATER_KINDS: readonly MakerKind[] = ['boat', 'cargo', 'lock', 'bridge', 'lighthouse'];
const GARDEN_KINDS: readonly MakerKind[] = ['train', 'robot', 'blocks', 'kite', 'marble', 'mosaic'];

/** What the works on the water stand on or float in. */
const SUPPORTS: Partial<Record<MakerKind, number>> = {
  boat: -0.3,
  cargo: -0.3,
  bridge: -0.8,
  lock: -0.75,
  lighthouse: 0.5,
};

/** On tall, common and very wide screens. */
type Scales = readonly [tall: number, common: number, wide: number];
const SMALL_WORK: Scales = [1.45, 1.32, 1.32];
const LARGE_WORK: Scales = [1.65, 1.65, 1.65];
const SCALES: Partial<Record<MakerKind, Scales>> = {
  print: [1.45, 1.55, 1.65],
  dye: [1.32, 1.32, 1.32],
  lighthouse: [1.2, 1.2, 1.2],
  kite: [1, 1, 0.94],
  marble: [1.65, 1.55, 1.3],
  cargo: [1.5, 1.5, 1.5],
  boat: LARGE_WORK,
  lock: LARGE_WORK,
  bridge: LARGE_WORK,
  train: LARGE_WORK,
  robot: LARGE_WORK,
  blocks: LARGE_WORK,
};

/** 0 Clockwork Harbour, 1 Rainbow Studios, 2 Toybox Town. */
export const makerIsland = (kind: MakerKind): number => Math.floor(MAKER_KINDS.indexOf(kind) / 6);

/** What surrounds the workbench. */
export type MakerSetting = 'water' | 'studio' | 'garden' | 'yard';

export function makerSetting(kind: MakerKind): MakerSetting {
  if (WATER_KINDS.includes(kind)) return 'water';
  if (!GARDEN_KINDS.includes(kind)) return 'studio';
  return kind === 'mosaic' ? 'garden' : 'yard';
}

export function makerLayout(aspect: number, kind: MakerKind): MakerLayout {
  const portrait = aspect < TALL;
  const water = WATER_KINDS.includes(kind);
  const garden = GARDEN_KINDS.includes(kind);
  const outdoor = water || garden;
  const widePrint = kind === 'print' && !portrait;
  const [tall, common, wide] = SCALES[kind] ?? SMALL_WORK;
  const distance = portrait ? (kind === 'bridge' ? 19.4 : 14.2) : 12.2;
  const workZ = kind === 'print' ? (portrait ? -0.45 : -1.2) : outdoor ? -2 : -0.7;
  return {
    portrait,
    water,
    garden,
    outdoor,
    supportY: SUPPORTS[kind] ?? (outdoor ? GROUND_Y : BENCH_Y),
    camera: {
      position: [0, outdoor ? 7.4 : 5.8, distance],
      target: [0, outdoor && kind !== 'mosaic' ? 1.2 : 2.05, -0.5],
      fov: portrait ? 50 : 48,
      far: 160,
      shadowSpan: 20,
    },
    heroScale: portrait ? tall : aspect > VERY_WIDE ? wide : common,
    hero: [0, 2.85, workZ],
    toolY: 1.07,
    toolZ: portrait ? 3.8 : 3.1,
    span: widePrint ? 3.5 : portrait ? 3.6 : 5.2,
  };
}
