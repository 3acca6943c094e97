import { ExtrudeGeometry, type Object3D, Shape, Vector2 } from 'three';
import { addGroup } from '../../world/kit/addParts';
import { ball, plank } from '../../world/kit/drawn';
import { SIDES, withoutShadows } from '../../world/kit/shapes';
import type { ActivityStage } from '../ActivityStage';
import { blossom, GREENS, leafShape } from '../kits/flowers';
import type { FlowerKind } from './rules';

const WALL = { width: 3.5, height: 2.45, depth: 2.1, colour: 0xf8ecd2 };
const ROOF = {
  colours: [0x6fae86, 0x67a67e, 0x76b58d],
  rows: 5,
  tiles: 9,
  ridge: 3.75,
  slope: 2.05,
  eaves: 0.28,
};
const FRONT = WALL.depth / 2;
const WOOD = 0xffffff;

/** A cottage with a smoking chimney. Its door and windows face the child. */
export function cottage(stage: ActivityStage, parent: Object3D, x: number, z: number): void {
  const house = addGroup(parent, x, 0, z);
  const { width, height, depth, colour } = WALL;
  plank(stage, house, colour, [0, height / 2, 0], [width, height, depth], 0.06);
  plank(stage, house, 0xc9b596, [0, 0.14, 0], [width + 0.12, 0.28, depth + 0.12], 0.05);
  gables(stage, house);
  roof(stage, house);
  plank(stage, house, 0xc98f78, [1.08, 3.75, -0.5], [0.5, 1.3, 0.5], 0.04);
  plank(stage, house, 0xe2b29b, [1.08, 4.38, -0.5], [0.62, 0.14, 0.62], 0.04);
  const face = addGroup(house, 0, 0, FRONT);
  door(stage, face);
  for (const side of SIDES) shutteredWindow(stage, addGroup(face, side * 1.12, 1.42, 0), side);
  withoutShadows(face);
}

function gables(stage: ActivityStage, house: Object3D): void {
  const { width, height, depth, colour } = WALL;
  const side = new Shape([
    new Vector2(-depth / 2, 0),
    new Vector2(depth / 2, 0),
    new Vector2(0, ROOF.ridge - height - 0.04),
  ]);
  const gable = new ExtrudeGeometry(side, { depth: width - 0.04, bevelEnabled: false });
  gable.translate(0, 0, 0.02 - width / 2).rotateY(Math.PI / 2);
  stage.mesh(house, colour, gable, 0, height, 0);
}

function roof(stage: ActivityStage, house: Object3D): void {
  const { colours, rows, tiles, ridge, slope, eaves } = ROOF;
  const run = FRONT + eaves;
  const steepness = Math.acos(run / slope);
  const width = (WALL.width + 0.5) / tiles;
  const front = addGroup(house, 0, ridge, 0);
  front.rotation.x = steepness;
  for (let row = 0; row < rows; row++) {
    for (let tile = 0; tile < tiles; tile++) {
      const x = (tile - (tiles - 1) / 2) * width + (row % 2 ? 0.08 : -0.08);
      const z = ((row + 0.5) * slope) / rows;
      const colour = colours[(2 * tile + row + (tile % 4 ? 0 : 1)) % colours.length];
      const size = [width * 0.97, 0.1, slope / rows + 0.08] as const;
      plank(stage, front, colour, [x, 0.05, z], size, 0.035).rotation.x = 0.1;
    }
  }
  withoutShadows(front);
  for (const side of SIDES) {
    const boards = addGroup(house, 0, ridge, 0);
    boards.rotation.x = side * steepness;
    plank(stage, boards, colours[1], [0, 0, (side * slope) / 2], [WALL.width + 0.4, 0.06, slope]);
  }
  const cap = stage.cylinder(house, 0x5b9a73, 0, ridge + 0.06, 0, 0.12, 0.12, WALL.width + 0.6);
  cap.rotation.z = Math.PI / 2;
}

function door(stage: ActivityStage, way: Object3D): void {
  plank(stage, way, WOOD, [0, 0.9, 0.02], [0.86, 1.62, 0.1], 0.05);
  plank(stage, way, 0xe08b6f, [0, 0.87, 0.06], [0.68, 1.5, 0.1], 0.05);
  for (const x of [-0.17, 0.17]) plank(stage, way, 0xd27d62, [x, 0.82, 0.105], [0.03, 1.3, 0.03], 0.01);
  ball(stage, way, 0xf6d27a, [0.22, 0.85, 0.14], 0.05);
  plank(stage, way, 0xc9b596, [0, 0.1, 0.2], [1.1, 0.2, 0.36], 0.05);
}

function shutteredWindow(stage: ActivityStage, frame: Object3D, side: number): void {
  plank(stage, frame, WOOD, [0, 0, 0.02], [0.6, 0.72, 0.1]);
  plank(stage, frame, 0x9fd6e3, [0, 0, 0.05], [0.48, 0.6, 0.08], 0.02);
  plank(stage, frame, WOOD, [0, 0, 0.09], [0.04, 0.6, 0.04], 0.01);
  plank(stage, frame, WOOD, [0, 0, 0.09], [0.48, 0.04, 0.04], 0.01);
  for (const wing of SIDES) plank(stage, frame, 0x5f9fae, [wing * 0.41, 0, 0.05], [0.2, 0.74, 0.08]);
  plank(stage, frame, 0xb9814c, [0, -0.46, 0.16], [0.92, 0.18, 0.24], 0.04);
  for (let plant = 0; plant < 3; plant++) {
    const x = (plant - 1) * 0.29;
    const kind = ((plant + (side > 0 ? 1 : 0)) % 3) as FlowerKind;
    const leaf = leafShape(stage, frame, GREENS.leaf, 0.2, 0.08, { far: true });
    leaf.position.set(x + 0.12, -0.38, 0.18);
    const head = addGroup(frame, x, -0.24, 0.22);
    head.rotation.x = -0.4;
    blossom(stage, head, kind, 0.36, { far: true });
  }
}
