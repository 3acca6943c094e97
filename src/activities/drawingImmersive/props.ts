// The small things a painter uses: pots, brushes, stamps, and the props behind undo, clear and hang.

import { ExtrudeGeometry, Group, type Mesh, type Object3D, Shape, TorusGeometry } from 'three';
import { ball, type Point } from '../../world/kit/drawn';
import type { ActivityStage } from '../ActivityStage';
import { mergeStaticMeshes } from '../kits/mergeScenery';
import { DRAWING_PALETTE, type DrawingTool } from './rules';

export type PropKind = 'color' | DrawingTool | 'size' | 'erase' | 'undo' | 'clear' | 'hang';

export const PROP_COLORS = {
  wood: 0xa96e50,
  handle: 0xc99467,
  halo: 0xffe197,
  star: 0xf8c45e,
  petal: 0xed9cb0,
  heart: 0xffd678,
  dots: 0x8cbacd,
  eraser: 0x83b9ae,
  crumb: 0x62998f,
  bead: 0xffd77b,
  cream: 0xffe7c8,
  shine: 0xffffff,
};
const FLAT = Math.PI / 2;

interface ToolProp {
  root: Group;
  /** Shown while the control is the current one. */
  halo: Object3D;
}

export function makeStar(stage: ActivityStage, parent: Object3D, color: number, radius: number): Mesh {
  const outline = new Shape();
  for (let corner = 0; corner < 10; corner++) {
    const angle = (corner * Math.PI) / 5 + Math.PI / 2;
    const distance = corner % 2 ? 0.44 * radius : radius;
    const [x, y] = [distance * Math.cos(angle), distance * Math.sin(angle)];
    if (corner === 0) outline.moveTo(x, y);
    else outline.lineTo(x, y);
  }
  outline.closePath();
  const geometry = new ExtrudeGeometry(outline, {
    depth: 0.1,
    steps: 1,
    bevelSegments: 2,
    bevelSize: 0.035,
    bevelThickness: 0.035,
  });
  return stage.mesh(parent, color, geometry, 0, 0, 0);
}

export function makeBrushModel(stage: ActivityStage, parent: Object3D, scale = 1): Group {
  const brush = new Group();
  brush.scale.setScalar(scale);
  parent.add(brush);
  stage.cylinder(brush, 0x659e99, 0, 0.36, 0, 0.075, 0.065, 0.84);
  stage.sphere(brush, 0x659e99, 0, 0.78, 0, 0.075);
  stage.cylinder(brush, 0xe8c38a, 0, -0.15, 0, 0.09, 0.09, 0.22);
  stage.cone(brush, 0x6d5260, 0, -0.37, 0, 0.095, 0.24).rotation.x = Math.PI;
  return brush;
}

export function makeToolProp(stage: ActivityStage, position: Point, kind: PropKind, color = 0): ToolProp {
  const root = stage.worldGroup(...position);
  const halo = stage.torus(root, PROP_COLORS.halo, 0, 0.05, 0.05, 0.46, 0.045);
  halo.rotation.x = FLAT;
  halo.visible = false;
  PROPS[kind](stage, root, color);
  mergeStaticMeshes(stage, root, [halo]);
  return { root, halo };
}

/** One bead over each brush of the size tray, from the small one to the large one. */
export function makeSizeBeads(stage: ActivityStage, tray: Object3D): Mesh[] {
  return [0, 1, 2].map(size =>
    stage.sphere(tray, PROP_COLORS.bead, (size - 1) * 0.28, 0.52 + 0.055 * size, -0.45 - 0.2 * size, 0.07),
  );
}

const PROPS: Record<PropKind, (stage: ActivityStage, root: Group, color: number) => void> = {
  color(stage, root, color) {
    const paint = DRAWING_PALETTE[color];
    stage.cylinder(root, PROP_COLORS.cream, 0, 0.26, 0, 0.4, 0.33, 0.52);
    stage.torus(root, PROP_COLORS.cream, 0, 0.52, 0, 0.38, 0.04).rotation.x = FLAT;
    stage.cylinder(root, paint, 0, 0.51, 0, 0.35, 0.35, 0.05);
    ball(stage, root, paint, [0.1, 0.5, 0.37], 0.09, 0.07, 0.06);
    ball(stage, root, paint, [0.1, 0.38, 0.38], 0.07, 0.16, 0.045);
    ball(stage, root, PROP_COLORS.shine, [-0.14, 0.54, 0.12], 0.08, 0.012, 0.04);
  },
  brush(stage, root) {
    base(stage, root);
    // Bristles up and deep in its stand, so that no part of it is out of the finger's reach.
    const brush = makeBrushModel(stage, root, 1.15);
    brush.position.set(0.14, 0.42, 0);
    brush.rotation.z = Math.PI - 0.35;
  },
  star(stage, root) {
    stampHandle(stage, root);
    lean(makeStar(stage, root, PROP_COLORS.star, 0.36));
  },
  flower(stage, root) {
    stampHandle(stage, root);
    flowerFace(stage, lean(new Group(), root));
  },
  dots(stage, root) {
    stampHandle(stage, root);
    dotsFace(stage, lean(new Group(), root));
  },
  size(stage, root) {
    // A rack that leans back, so that the brushes lie on it and still show from the front.
    const rack = new Group();
    rack.position.set(0, 0.2, 0.12);
    rack.rotation.x = 0.2;
    root.add(rack);
    stage.box(rack, 0xffdfac, 0, 0, 0, 0.96, 0.14, 1.3, 0.06);
    stage.box(root, 0xffdfac, 0, 0.14, -0.36, 0.8, 0.28, 0.14, 0.05);
    [0.7, 0.85, 1].forEach((scale, index) => {
      const x = (index - 1) * 0.28;
      const brush = makeBrushModel(stage, rack, scale);
      brush.position.set(x, 0.07 + 0.09 * scale, 0.32 - 0.49 * scale);
      brush.rotation.x = -FLAT;
      const dot = 0.035 + 0.022 * index;
      ball(stage, rack, PROP_COLORS.wood, [x, 0.07, 0.48], dot, 0.02, dot);
    });
  },
  erase(stage, root) {
    stage.box(root, PROP_COLORS.eraser, 0, 0.21, 0, 0.78, 0.42, 0.5, 0.12);
    for (let crumb = 0; crumb < 7; crumb++) {
      const angle = crumb * 2.4;
      const x = 0.27 * Math.cos(angle);
      ball(stage, root, PROP_COLORS.crumb, [x, 0.43, 0.15 * Math.sin(angle)], 0.05, 0.04, 0.05);
    }
  },
  undo(stage, root) {
    stage.cylinder(root, 0xf7dda7, 0, 0.13, 0, 0.44, 0.38, 0.26);
    // An arrow that runs back round to the left, standing in the pot like a sign.
    const arrow = new Group();
    arrow.position.set(0, 0.5, 0);
    arrow.rotation.x = -0.2;
    root.add(arrow);
    const ring = stage.mesh(arrow, 0x886956, new TorusGeometry(0.25, 0.055, 10, 32, 1.55 * Math.PI));
    ring.rotation.z = -1.05 * Math.PI;
    stage.cone(arrow, 0x886956, -0.1, 0.25, 0, 0.14, 0.24).rotation.z = FLAT;
  },
  clear(stage, root) {
    stage.cylinder(root, 0xc98269, 0, 0.26, 0, 0.44, 0.34, 0.52);
    stage.torus(root, 0xc98269, 0, 0.52, 0, 0.42, 0.04).rotation.x = FLAT;
    stage.cylinder(root, 0x8fcbd6, 0, 0.5, 0, 0.39, 0.39, 0.04);
    ball(stage, root, PROP_COLORS.shine, [-0.18, 0.56, 0.1], 0.09);
    ball(stage, root, PROP_COLORS.shine, [-0.05, 0.56, 0.2], 0.065);
    ball(stage, root, PROP_COLORS.shine, [-0.24, 0.55, -0.06], 0.05);
    stage.box(root, 0xf2c66e, 0.16, 0.57, -0.04, 0.3, 0.16, 0.24, 0.06).rotation.y = 0.5;
  },
  hang(stage, root) {
    stage.box(root, PROP_COLORS.wood, 0, 0.05, 0, 0.62, 0.1, 0.34, 0.05);
    stage.box(root, 0xb37850, 0, 0.45, 0, 0.86, 0.72, 0.12, 0.05);
    stage.box(root, 0xfff8df, 0, 0.45, 0.05, 0.68, 0.54, 0.06, 0.02);
    const star = makeStar(stage, root, 0xe8b45e, 0.17);
    star.position.set(0, 0.45, 0.06);
    star.scale.z = 0.5;
    stage.torus(root, 0xb37850, 0, 0.85, 0, 0.08, 0.022);
  },
};

function base(stage: ActivityStage, root: Object3D): void {
  stage.cylinder(root, PROP_COLORS.wood, 0, 0.07, 0, 0.34, 0.38, 0.14);
}

function stampHandle(stage: ActivityStage, root: Object3D): void {
  base(stage, root);
  stage.cylinder(root, PROP_COLORS.handle, 0, 0.3, -0.04, 0.09, 0.12, 0.36);
}

/** Puts a stamp's face on its handle, turned up towards the child. */
function lean<T extends Object3D>(face: T, parent?: Object3D): T {
  parent?.add(face);
  face.position.set(0, 0.62, 0);
  face.rotation.x = -0.5;
  return face;
}

export function flowerFace(stage: ActivityStage, face: Object3D): void {
  for (let petal = 0; petal < 5; petal++) {
    const angle = (petal * 2 * Math.PI) / 5 + Math.PI / 2;
    stage.sphere(
      face,
      PROP_COLORS.petal,
      0.2 * Math.cos(angle),
      0.2 * Math.sin(angle),
      0,
      0.155,
      0.155,
      0.075,
    );
  }
  stage.sphere(face, PROP_COLORS.heart, 0, 0, 0.04, 0.11, 0.11, 0.08);
}

export function dotsFace(stage: ActivityStage, face: Object3D): void {
  stage.sphere(face, PROP_COLORS.dots, -0.06, -0.04, 0, 0.23, 0.23, 0.08);
  stage.sphere(face, PROP_COLORS.dots, 0.22, 0.22, 0, 0.11, 0.11, 0.07);
}
