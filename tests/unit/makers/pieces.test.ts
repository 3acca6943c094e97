import { Box3, Group, type MeshStandardMaterial, type Object3D, Vector3 } from 'three';
import { expect, it } from 'vitest';
import {
  crateHeightScale,
  dyeMixColor,
  gearOutline,
  MAKER_COLORS,
  makerBird,
  makerPiece,
  PIECE_KINDS,
  placeBottomAt,
  shapeMark,
} from '../../../src/islands/packs/makers/pieces';
import { createMeshKit } from '../../../src/world/kit/meshKit';
import { isMesh } from '../../../src/world/kit/shapes';

const kit = createMeshKit();

function build(kind: string, index?: number, colour?: number): Group {
  const parent = new Group();
  const piece = makerPiece(kit, parent, kind, index, colour);
  expect(parent.children).toEqual([piece]);
  return piece;
}

function coloursOf(piece: Object3D): number[] {
  const colours: number[] = [];
  piece.traverse(part => {
    if (isMesh(part)) colours.push((part.material as MeshStandardMaterial).color.getHex());
  });
  return colours;
}

it('makes every piece as one group at its parent, also where colours lie in the vertices', () => {
  const batch = createMeshKit({ batch: true });
  for (const kind of PIECE_KINDS)
    for (const index of [0, 1, 2]) {
      const size = new Box3().setFromObject(build(kind, index)).getSize(new Vector3());
      expect(Math.max(...size.toArray()), `${kind} ${index}`).toBeGreaterThan(0.15);
      makerPiece(batch, new Group(), kind, index);
    }
  expect(PIECE_KINDS).toHaveLength(19);
});

it('gives pieces the colour of their choice, and keeps those that have one of their own', () => {
  expect(coloursOf(build('tile', 7))).toEqual([MAKER_COLORS[1]]);
  expect(coloursOf(build('yarn', 0, 0x123456))).toContain(0x123456);
  for (const kind of ['gear', 'boatpart', 'castle-roof', 'rail'])
    expect(coloursOf(build(kind, 1, 0x123456)), kind).not.toContain(0x123456);
  const dots = (crate: number) => coloursOf(build('crate', crate, 0)).filter(colour => colour === 0xffedc9);
  expect([3, 5].map(crate => dots(crate).length)).toEqual([1, 3]);
  expect(coloursOf(build('constructor'))).toHaveLength(3);
});

it('mixes dyes, and stands heavier crates taller', () => {
  expect([[2, 0], [1], [], [1, 1]].map(dyeMixColor)).toEqual([0xe7ab71, 0x69a9e6, 0xa1d8df, 0xa1d8df]);
  expect([0, 1, 2, 3, 4, 5].map(crateHeightScale)).toEqual([0.75, 1, 1.3, 0.75, 1, 1.3]);
});

it('cuts gears whose teeth meet end to end', () => {
  const outline = gearOutline(2);
  expect(outline).toHaveLength(480);
  const apart = (a: number, b: number) =>
    Math.hypot(outline[a].x - outline[b].x, outline[a].y - outline[b].y);
  expect(apart(23, 24)).toBeCloseTo(0);
  expect(apart(479, 0)).toBeCloseTo(0);
});

it('marks colours with a disc, a square and a triangle that points along its x axis', () => {
  const [, square, triangle] = [3, 4, 5].map(index => shapeMark(kit, new Group(), index, 0, 1));
  expect(square.name).toBe('shape-mark-4');
  const sizes = (mark: Group) => new Box3().setFromObject(mark);
  expect(sizes(square).max.x).toBeCloseTo(0.475, 2);
  expect(sizes(triangle).max.x).toBeCloseTo(0.68, 2);
  expect(sizes(triangle).min.x).toBeCloseTo(-0.34, 2);
});

it('tells the wings of a bird apart', () => {
  const { wings } = makerBird(kit, new Group());
  expect(wings.map(({ name, position }) => [name, Math.sign(position.z)])).toEqual([
    ['maker-bird-wing-1', 1],
    ['maker-bird-wing--1', -1],
  ]);
});

it('stands a piece on a height of the world, however its parent lies', () => {
  const parent = new Group();
  parent.position.y = 3;
  parent.scale.setScalar(2);
  const crate = makerPiece(kit, parent, 'crate');
  crate.rotation.z = 0.7;
  placeBottomAt(crate, 1.2);
  expect(new Box3().setFromObject(parent).min.y).toBeCloseTo(1.2);
  const empty = new Group();
  placeBottomAt(empty, 5);
  expect(empty.position.y).toBe(0);
});
