// Where everything of a makers' game stands for each shape of screen: the camera, the work, the tools in front of it
// and the bench, in world units.

import type { PerspectiveView } from '../../../activities/ActivityStage';
import type { Point } from '../../../world/kit/drawn';
import { MAKER_ISLAND_KINDS, type MakerKind } from './kinds';
import { placeOf, type Scales } from './place';

export interface MakerLayout {
  portrait: boolean;
  /** Whether the game is played on the harbour's canal. */
  water: boolean;
  /** Whether it is played in the garden or the toy yard. */
  garden: boolean;
  outdoor: boolean;
  /** The height of what the work stands on. */
  supportY: number;
  camera: PerspectiveView;
  heroScale: number;
  hero: Point;
  /** The height and the place of the row of tools. */
  toolY: number;
  toolZ: number;
  /** Where there are too many tools for one row: the places of two rows. */
  toolRows: readonly [far: number, near: number];
  /** The distance from the middle of the bench to its legs. */
  span: number;
}

/** Screens with a smaller aspect than `TALL` are tall, those with a greater one than `VERY_WIDE` are very wide. */
const TALL = 0.9;
const VERY_WIDE = 1.8;
/** On all but tall screens the controls stand far to the sides, where only screens this wide show them whole. */
const SHOWS_SIDES = 1.15;

export const GROUND_Y = -0.05;
export const BENCH_Y = 0.97;
export const CANAL_Y = -0.03;

const SMALL_WORK: Scales = [1.45, 1.32, 1.32];
const DISTANCE = { tall: 14.2, usual: 12.2 };
/** The aspect of a phone held upright. On wider screens the camera can be nearer to a wide work. */
const NARROW = 0.55;

/** The island of a game: 0 Clockwork Harbour, 1 Rainbow Studios, 2 Toybox Town. */
export const makerIsland = (kind: MakerKind): number =>
  MAKER_ISLAND_KINDS.findIndex((kinds: readonly MakerKind[]) => kinds.includes(kind));

export function makerLayout(aspect: number, kind: MakerKind): MakerLayout {
  const portrait = aspect < TALL;
  const { setting, scales = SMALL_WORK, supportY, fillsBench = false, tall } = placeOf(kind);
  const water = setting === 'water';
  const garden = setting === 'garden' || setting === 'yard';
  const outdoor = water || garden;
  const [tallScale, common, wide] = scales;
  const far = Math.max(DISTANCE.tall, (tall?.distance ?? 0) * Math.min(1, NARROW / aspect));
  const distance = portrait ? far : DISTANCE.usual;
  const workZ = fillsBench ? (portrait ? -0.45 : -1.2) : outdoor ? -2 : -0.7;
  return {
    portrait,
    water,
    garden,
    outdoor,
    supportY: supportY ?? (outdoor ? GROUND_Y : BENCH_Y),
    camera: {
      position: [0, outdoor ? 7.4 : 5.8, distance],
      target: [0, outdoor && setting !== 'garden' ? 1.2 : 2.05, -0.5],
      fov: portrait ? 50 : 48,
      far: 160,
      shadowSpan: 20,
      narrowest: portrait ? undefined : SHOWS_SIDES,
    },
    heroScale: portrait ? tallScale : aspect > VERY_WIDE ? wide : common,
    hero: [0, 2.85, workZ],
    toolY: 1.07,
    toolZ: portrait ? 3.8 : 3.1,
    toolRows: outdoor ? [3.75, 5] : [3.5, 4.7],
    span: fillsBench && !portrait ? 3.5 : portrait ? 3.6 : 5.2,
  };
}
