// The controls at the bottom of the screen: a plate for each size of the board, which shows that many shells, and the
// shell that starts a new round.

import { type Group, type Mesh, type Object3D, Plane, TorusGeometry, Vector3 } from 'three';
import { addGroup } from '../../world/kit/addParts';
import type { ActivityStage, ControlRect } from '../ActivityStage';
import { mergeStaticMeshes } from '../kits/mergeScenery';
import { PALACE_COLORS } from './colors';
import { emptyShell, scallopGeometry } from './shell';

export interface PalaceControl {
  root: Group;
  /** The gold ring around the chosen size, or the arrow of the control for a new round. */
  selection: Object3D;
  /** The number of pairs; 0 for the control that starts a new round. */
  count: number;
}

/** The sizes of the board, in pairs. */
export const SIZES: readonly number[] = [3, 4, 6];
const { ivory, rose, pink, gold } = PALACE_COLORS;
const BASE = 0x8fa99c;

/**
 * Where the plates lie: their x as parts of the screen's width, and their height above its bottom edge, which is the
 * larger of `above` pixels and this `part` of the screen's height.
 */
const PLACES = { x: [0.24, 0.5, 0.76], above: 54, part: 0.065 };
/** The room that a plate takes on the screen, in layout pixels. */
const ZONE = { width: 70, height: 52, gap: 4 };
const PLANE = new Plane(new Vector3(0, 1, 0), -0.25);
/** On every screen, this many units of a plate span this many layout pixels. */
const SCALE = { units: 1.05, pixels: 34 };
const PLATE = { width: 1.05, depth: 0.6, height: 0.16 };
const REPLAY = { larger: 1.1, radius: 0.48, turn: 1.7 * Math.PI };

/** Lays a group under a point of the screen, equally large on every device. */
function place(stage: ActivityStage, group: Object3D, x: number, bottomInset: number): void {
  const { W, H } = stage;
  const y = H - Math.max(PLACES.above, PLACES.part * H) - bottomInset;
  group.position.copy(stage.screenToPlane(x * W, y, PLANE) ?? stage.cameraTarget);
  const depth = -group.position.clone().applyMatrix4(stage.camera.matrixWorldInverse).z;
  const pixels = (stage.camera.projectionMatrix.elements[5] * H) / 2 / depth;
  group.scale.setScalar(SCALE.pixels / (SCALE.units * pixels));
}

function plate(stage: ActivityStage, parent: Object3D): void {
  const { width, depth, height } = PLATE;
  const disc = (colour: number, y: number, size: number) => {
    const part = stage.cylinder(parent, colour, 0, y, 0, size, size + 0.03, height);
    part.scale.set(width, 1, depth);
  };
  disc(BASE, 0, 1.04);
  disc(ivory, height * 0.7, 0.94);
}

/** How much higher the plates must lie so that no button of the page covers one. */
export function liftAbove(buttons: readonly ControlRect[], W: number, H: number): number {
  const { width, height, gap } = ZONE;
  const lowest = H - Math.max(PLACES.above, PLACES.part * H) + height / 2 + gap;
  const lifts = buttons
    .filter(button => button.y > H / 2)
    .filter(({ x, width: wide }) => PLACES.x.some(part => Math.abs(part * W - x) < (width + wide) / 2 + gap))
    .map(({ y, height: tall }) => lowest - (y - tall / 2));
  return Math.max(0, ...lifts);
}

export function sizeChoices(stage: ActivityStage, bottomInset: number): PalaceControl[] {
  return SIZES.map((count, index) => {
    const root = stage.worldGroup();
    place(stage, root, PLACES.x[index], bottomInset);
    const model = addGroup(root);
    plate(stage, model);
    const apart = 1.52 / count;
    for (let column = 0; column < count; column++) {
      for (const row of [0, 1]) {
        const shell = stage.mesh(
          model,
          (column + row) % 2 === 0 ? rose : pink,
          scallopGeometry(0.5, 0, 4, 12),
          (column - (count - 1) / 2) * apart,
          PLATE.height * 1.2,
          (row - 0.5) * 0.5 - 0.18,
        );
        shell.scale.setScalar(Math.min(0.24, 0.44 * apart));
      }
    }
    mergeStaticMeshes(stage, model);
    return { root, selection: ring(stage, root), count };
  });
}

function ring(stage: ActivityStage, root: Group): Mesh {
  const { width, depth, height } = PLATE;
  const around = stage.mesh(root, gold, new TorusGeometry(1.02, 0.075, 7, 36), 0, height * 0.8, 0);
  around.rotation.x = Math.PI / 2;
  around.scale.set(width, depth, 1);
  return around;
}

export function replayShell(stage: ActivityStage, bottomInset: number): PalaceControl {
  const { larger, radius, turn } = REPLAY;
  const root = stage.worldGroup();
  place(stage, root, 0.5, bottomInset);
  root.scale.multiplyScalar(larger);
  emptyShell(stage, root, ivory);
  const selection = addGroup(root, 0, 0.78, 0.3);
  selection.name = 'memory-replay-arrow';
  selection.rotation.x = -Math.PI / 2;
  stage.mesh(selection, rose, new TorusGeometry(radius, 0.1, 8, 30, turn));
  const head = stage.cone(selection, rose, radius * Math.cos(turn), radius * Math.sin(turn), 0, 0.25, 0.42);
  head.rotation.z = turn;
  root.visible = false;
  return { root, selection, count: 0 };
}
