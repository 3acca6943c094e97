// The painter's cottage: a warm room with a window on a summer meadow, a table to work at, and an easel.

import { ExtrudeGeometry, type Group, Path, Shape } from 'three';
import { rodBetween } from '../../world/kit/drawn';
import { SIDES, withoutShadows } from '../../world/kit/shapes';
import type { ActivityStage } from '../ActivityStage';
import { mergeStaticMeshes, paintedMaterial } from '../kits/mergeScenery';
import { makeBunting, makeCurtains, makeRug, makeTableSplashes, makeWallCovering } from './decor';
import { EASEL_LEAN } from './layout';
import { makePaintingSurface, type PaintingSurface } from './paper';
import { PAPER_SIZE } from './rules';

const FLOOR = { width: 28, depth: 56, z: 23, boards: 15 };
const WALL = { z: -5, thickness: 0.6, height: 23.65 };
const WINDOW = { x: -4.5, width: 4, bottom: 4.3, top: 11.6 };
/** The stage's light is a little green on what faces the child: this evens it out, so that cream stays cream. */
const TRUE_COLORS = [1.06, 1.03, 1.15] as const;
/** Makes the room a little darker than the tools in front of it, with warmer shadows. */
const ROOM_SHADE = { brightness: 0.92, glow: 0x1a0c08, shadow: 0.72 };

export function makeCottageRoom(stage: ActivityStage, wide: boolean): void {
  paintedMaterial(stage).color.setRGB(...TRUE_COLORS);
  const room = stage.worldGroup();
  // The room is drawn after the easel and the props, and the meadow last, so that a slow tablet needn't draw what is
  // hidden.
  room.renderOrder = 1;
  makeTable(stage, room, wide);
  makeTableSplashes(stage, room, wide);
  if (wide) makePotShelves(stage, room);
  makePlant(stage, room, wide ? -7.6 : -5.5);
  if (wide) makePlant(stage, room, 11.3);
  makeWindow(stage, room);
  // On an upright screen the pictures hang where the curtains would.
  if (wide) {
    makeCurtains(stage, room, WINDOW);
    makeBunting(stage, room, -1.2, 3.4, 11.7);
    makeBunting(stage, room, 5.9, 13.9, 11.7);
  } else makeBunting(stage, room, -4.5, 4.5, 17);
  makeRug(stage, room, wide ? -4.2 : 0);
  makeWallCovering(stage, room, WINDOW);
  makeFloorAndWalls(stage, room);
  const walls = paintedMaterial(stage).clone();
  walls.color.multiplyScalar(ROOM_SHADE.brightness);
  walls.emissive.set(ROOM_SHADE.glow);
  stage.sun.shadow.intensity = ROOM_SHADE.shadow;
  mergeStaticMeshes(stage, room, [], walls);
  makeMeadow(stage);
  makeCeiling(stage);
}

function makeFloorAndWalls(stage: ActivityStage, room: Group): void {
  const { width, depth, z, boards } = FLOOR;
  stage.box(room, 0xe8b084, 0, -0.1, z, width, 0.2, depth, 0.01);
  const pitch = width / boards;
  for (let board = 0; board < boards; board++) {
    const x = (board - (boards - 1) / 2) * pitch;
    stage.box(room, 0xe0a478, x, 0.005, z, pitch * 0.48, 0.03, depth, 0.01);
  }
  for (const side of [-1, 1]) {
    const x = side * 14.1;
    stage.box(room, 0xe6b18e, x, WALL.height / 2, z, 0.2, WALL.height, depth, 0.01).castShadow = false;
    for (let beam = 0; beam < 5; beam++) {
      const at = 0.5 + beam * 6;
      stage.box(room, 0xc18a66, side * 13.9, WALL.height / 2, at, 0.3, WALL.height, 0.6, 0.06).castShadow =
        false;
    }
  }
  makeBackWall(stage, room);
  stage.box(room, 0xc18a66, 0, 13.4, -4.42, 28, 0.5, 0.56, 0.06);
  stage.box(room, 0xd9a27c, 0, 0.3, -4.62, 28, 0.6, 0.16, 0.04);
}

/**
 * One piece with a real hole, through which the meadow shows. It throws no shadow, neither into the room nor outside.
 */
function makeBackWall(stage: ActivityStage, room: Group): void {
  const rectangle = (path: Path, left: number, right: number, bottom: number, top: number) =>
    path.moveTo(left, bottom).lineTo(right, bottom).lineTo(right, top).lineTo(left, top).closePath();
  const wall = new Shape();
  const opening = new Path();
  const { x, width, bottom, top } = WINDOW;
  rectangle(wall, -14, 14, 0, WALL.height);
  rectangle(opening, x - width / 2, x + width / 2, bottom, top);
  wall.holes.push(opening);
  const geometry = new ExtrudeGeometry(wall, { depth: WALL.thickness, bevelEnabled: false });
  stage.mesh(room, 0xf2c5a1, geometry, 0, 0, WALL.z - WALL.thickness / 2).castShadow = false;
}

function makeWindow(stage: ActivityStage, room: Group): void {
  const { x, width, bottom, top } = WINDOW;
  const frame = 0xffd9ad;
  const middle = (bottom + top) / 2;
  const height = top - bottom;
  for (const side of [-1, 1]) {
    stage.box(room, frame, x + side * (width / 2 + 0.05), middle, -4.75, 0.34, height + 0.4, 0.5, 0.06);
  }
  stage.box(room, frame, x, top + 0.05, -4.75, width + 0.44, 0.34, 0.5, 0.06);
  stage.box(room, frame, x, middle, -4.9, 0.16, height, 0.16, 0.04);
  stage.box(room, frame, x, middle, -4.9, width, 0.16, 0.16, 0.04);
  stage.box(room, frame, x, 4.42, -4.3, 4.8, 0.26, 0.8, 0.08);
}

function makeMeadow(stage: ActivityStage): void {
  const meadow = stage.worldGroup();
  meadow.renderOrder = 2;
  stage.box(meadow, 0x9fcf8f, 0, -0.6, -29, 70, 1, 44, 0.01);
  const trees: [number, number, number, number][] = [
    [-13.5, -17, 1.25, 0xc5dfa2],
    [-9.6, -21, 1.5, 0x8fc7a5],
    [-6.2, -16, 1, 0xd6e6ae],
    [-2.6, -20, 1.35, 0x9ed0b4],
    [2.2, -17, 1.15, 0xc5dfa2],
  ];
  for (const [treeX, z, size, crown] of trees) {
    stage.cylinder(meadow, 0xa97f5f, treeX, 1.6 * size, z, 0.28 * size, 0.4 * size, 3.6 * size);
    stage.sphere(meadow, crown, treeX, 4.4 * size, z, 1.9 * size, 1.75 * size, 1.7 * size);
    stage.sphere(meadow, crown, treeX - 1.2 * size, 3.7 * size, z + 0.3, 1.15 * size);
    stage.sphere(meadow, crown, treeX + 1.25 * size, 3.9 * size, z + 0.2, 1.2 * size);
  }
  stage.sphere(meadow, 0xffedb0, -9, 13, -22, 1.5);
  makeBalloon(stage, meadow, -6.5, 11, -21);
  const sunlight = stage.material(0xffedb0);
  sunlight.emissive.set(0xffe08a);
  sunlight.emissiveIntensity = 0.7;
  mergeStaticMeshes(stage, meadow);
  withoutShadows(meadow);
}

/** A hot-air balloon over the meadow. */
function makeBalloon(stage: ActivityStage, meadow: Group, x: number, y: number, z: number): void {
  stage.sphere(meadow, 0xf0796a, x, y, z, 1, 1.1, 1);
  stage.sphere(meadow, 0xffd66e, x, y, z, 0.55, 1.11, 1.06);
  stage.cone(meadow, 0xf0796a, x, y - 1.05, z, 0.6, 0.7).rotation.x = Math.PI;
  stage.box(meadow, 0xa97f5f, x, y - 1.75, z, 0.5, 0.4, 0.5, 0.08);
  for (const side of SIDES)
    rodBetween(stage, meadow, 0xa97f5f, [x + 0.6 * side, y - 0.9, z], [x + 0.2 * side, y - 1.6, z], 0.03);
}

function makeTable(stage: ActivityStage, room: Group, wide: boolean): void {
  const table = wide
    ? { x: 4.7, z: 1.8, width: 8.4, depth: 8.5 }
    : { x: 0, z: 7.2, width: 11.5, depth: 10.5 };
  const { x, z, width, depth } = table;
  stage.box(room, 0xb47952, x, 2.77, z, width, 0.5, depth, 0.16);
  stage.box(room, 0xd9a474, x, 3.02, z, width - 0.7, 0.06, depth - 0.7, 0.03);
  for (const side of [-1, 1]) {
    stage.cylinder(room, 0xa26a47, x + side * (width / 2 - 0.7), 1.27, z + depth / 2 - 0.7, 0.34, 0.24, 2.54);
  }
  const pad = wide ? 2.5 : 4.7;
  stage.box(room, 0xf6dba8, x - pad, 3.13, z + 0.2, 1.3, 0.16, 1.1, 0.07);
}

function makePlant(stage: ActivityStage, room: Group, x: number): void {
  const z = -1.1;
  stage.cylinder(room, 0xd08a6c, x, 0.6, z, 0.72, 0.52, 1.2);
  stage.cylinder(room, 0xdb9a7c, x, 1.18, z, 0.8, 0.78, 0.22);
  stage.cylinder(room, 0x7a5846, x, 1.28, z, 0.66, 0.66, 0.06);
  for (let leaf = 0; leaf < 9; leaf++) {
    const angle = leaf * 2.4;
    const reach = leaf === 8 ? 0 : 0.46 + 0.08 * (leaf % 3);
    const blade = stage.sphere(
      room,
      leaf % 2 ? 0x6fae85 : 0x8cc495,
      x + reach * Math.cos(angle),
      leaf === 8 ? 2.55 : 2.1 + 0.09 * (leaf % 4),
      z + reach * Math.sin(angle),
      0.25,
      0.8,
      0.12,
    );
    blade.rotation.set(reach * Math.sin(angle) * 0.9, -angle, -reach * Math.cos(angle) * 0.9);
  }
}

/** Two planks for the paint pots; they reach out from the wall to where small hands find them. */
function makePotShelves(stage: ActivityStage, room: Group): void {
  for (const top of [6.45, 4.75]) {
    stage.box(room, 0xc38d64, 4.45, top - 0.1, -3.05, 6.4, 0.2, 3.3, 0.08);
  }
}

function makeCeiling(stage: ActivityStage): void {
  const roof = stage.worldGroup();
  roof.name = 'drawing-cottage-roof';
  stage.box(roof, 0xf0d3ae, 0, 23.75, FLOOR.z, 28, 0.2, FLOOR.depth, 0.01);
  const plaster = stage.material(0xf0d3ae);
  plaster.emissive.set(0xc19a70);
  plaster.emissiveIntensity = 0.3;
  for (let z = -2; z < 50; z += 3) {
    const rafter = (z + 2) % 6 === 0;
    stage.box(roof, 0xc18a66, 0, 23.5, z, 28, rafter ? 0.5 : 0.16, rafter ? 0.6 : 0.14, 0.05);
  }
  mergeStaticMeshes(stage, roof);
  withoutShadows(roof);
}

export function makeEasel(
  stage: ActivityStage,
  x: number,
  y: number,
): { root: Group; surface: PaintingSurface } {
  const root = stage.worldGroup(x, y, 0);
  root.rotation.x = -EASEL_LEAN;
  const { width, height } = PAPER_SIZE;
  const wood = 0xa56e50;
  const floor = -7.3;
  // The splayed legs begin just behind the board's lower edge: higher up they would only glint through the paper.
  for (const side of [-1, 1]) {
    rodBetween(stage, root, wood, [side * 2.28, -2.5, -0.3], [side * 3.1, floor, -0.3], 0.16);
  }
  rodBetween(stage, root, wood, [0, 2.6, -0.2], [0, floor, -3], 0.16);
  stage.box(root, 0xc38d64, 0, 0, 0, width + 0.4, height + 0.4, 0.14, 0.06);
  // The sheets below the paper. Without a shadow, which would speckle the paper.
  stage.box(root, 0xfff3d6, 0, 0, 0.1, width, height, 0.1, 0.03).castShadow = false;
  stage.box(root, wood, 0, -height / 2 - 0.32, 0.24, width + 0.9, 0.26, 0.62, 0.1);
  stage.box(root, wood, 0, height / 2 + 0.17, 0.14, 1.5, 0.3, 0.32, 0.1);
  mergeStaticMeshes(stage, root);
  const surface = makePaintingSurface(stage, root, width, height);
  surface.mesh.position.z = 0.16;
  return { root, surface };
}
