// The pictures on the wall: a frame for each sheet, and a shelf with stars that light up for the first pictures that
// hang.

import type { Group, Mesh } from 'three';
import { type Point, rodBetween } from '../../world/kit/drawn';
import type { ActivityStage } from '../ActivityStage';
import { mergeStaticMeshes } from '../kits/mergeScenery';
import type { Album } from './album';
import type { DrawingLayout } from './layout';
import { disposePaintingSurface, drawStrokes, makePaintingSurface, type PaintingSurface } from './paper';
import { makeStar } from './props';
import type { Stroke } from './rules';

const FRAME_PAPER = { width: 1.47, height: 1.1, resolution: 256 };
const PIN_COLORS = { hung: 0xf3bd50, bare: 0x9c7458 };
const STAR_COLORS = { lit: 0xffdc89, dark: 0x9f7557 };
const BARE: readonly Stroke[] = [];

interface GalleryFrame {
  root: Group;
  surface: PaintingSurface;
  /** The bar under the frame whose sheet is on the easel. */
  halo: Mesh;
  pin: Mesh;
  /** The strokes that the frame shows now. */
  picture?: readonly Stroke[];
}

export class Gallery {
  readonly frames: readonly GalleryFrame[];
  private readonly stars: readonly Mesh[];

  constructor(
    private readonly stage: ActivityStage,
    { frames, starShelf }: DrawingLayout,
  ) {
    this.frames = frames.map(position => makeFrame(stage, position));
    this.stars = makeStarShelf(stage, starShelf);
  }

  updateGallery({ sheets, active, hungPictures }: Album): void {
    this.frames.forEach((frame, index) => {
      const { hung, strokes } = sheets[index];
      const picture = hung ? strokes : BARE;
      if (frame.picture !== picture) drawStrokes(frame.surface, picture);
      frame.picture = picture;
      frame.halo.visible = index === active;
      frame.pin.material = this.stage.material(hung ? PIN_COLORS.hung : PIN_COLORS.bare);
    });
    this.stars.forEach((star, index) => {
      star.material = this.stage.material(index < hungPictures ? STAR_COLORS.lit : STAR_COLORS.dark);
    });
  }

  dispose(): void {
    for (const { surface } of this.frames) disposePaintingSurface(surface);
  }
}

function makeFrame(stage: ActivityStage, position: Point): GalleryFrame {
  const root = stage.worldGroup(...position);
  stage.box(root, 0xa56e50, 0, 0, 0, 1.75, 1.43, 0.14, 0.06);
  for (const side of [-1, 1])
    rodBetween(stage, root, 0x9c7458, [0, 1.02, 0.02], [side * 0.5, 0.7, 0.02], 0.014);
  mergeStaticMeshes(stage, root);
  const { width, height, resolution } = FRAME_PAPER;
  const surface = makePaintingSurface(stage, root, width, height, resolution);
  surface.mesh.position.z = 0.08;
  const halo = stage.box(root, 0xffe6a0, 0, -0.86, 0.04, 1.3, 0.1, 0.1, 0.04);
  const pin = stage.sphere(root, PIN_COLORS.bare, 0, 1.02, 0.05, 0.07);
  return { root, surface, halo, pin };
}

function makeStarShelf(stage: ActivityStage, position: Point): Mesh[] {
  const root = stage.worldGroup(...position);
  stage.box(root, 0xc38d64, 0, 0, 0, 2.2, 0.6, 0.12, 0.08);
  return [-0.62, 0, 0.62].map(x => {
    const star = makeStar(stage, root, STAR_COLORS.dark, 0.23);
    star.position.set(x, 0, 0.08);
    return star;
  });
}
