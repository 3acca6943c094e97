import { Group, type Mesh, type MeshStandardMaterial, type Object3D, Vector3 } from 'three';
import { expect, it } from 'vitest';
import { poseDyeCloth } from '../../../src/islands/packs/makers/games/dye/pose';
import { kiteFlightPoint, poseKiteFlight } from '../../../src/islands/packs/makers/games/kite/pose';
import {
  MARBLE_CUP_POINT,
  marblePathPoint,
  marbleRampTilt,
  marbleReach,
} from '../../../src/islands/packs/makers/games/marble/pose';
import { posePrintingPress } from '../../../src/islands/packs/makers/games/print/pose';
import { newMakerState } from '../../../src/islands/packs/makers/rules';
import { makerWorkpiece } from '../../../src/islands/packs/makers/workpiece';
import { spanRod } from '../../../src/world/kit/drawn';
import { createMeshKit } from '../../../src/world/kit/meshKit';

const groups = (count: number) => Array.from({ length: count }, () => new Group());
const expectAt = ({ x, y, z }: Vector3, ...place: [number, number, number]) =>
  [x, y, z].forEach((value, i) => {
    expect(value).toBeCloseTo(place[i], 4);
  });
const along = (rod: Object3D, end: number) => {
  rod.updateMatrix();
  return new Vector3(0, end / 2, 0).applyMatrix4(rod.matrix);
};

it('lays a rod between two points, also straight down', () => {
  const [rod] = groups(1);
  for (const to of [new Vector3(1, 2, 3), new Vector3(1, -4, 1)]) {
    spanRod(rod, new Vector3(1, 1, 1), to);
    expectAt(along(rod, -1), 1, 1, 1);
    expectAt(along(rod, 1), ...to.toArray());
  }
});

it('flies the kite through its rings on a line that never tears', () => {
  const movers = groups(18);
  const [kite, reel, ...line] = movers;
  const expectLine = (...bridle: [number, number, number]) => {
    expectAt(along(line[0], -1), -1.05, -1.5, 0.94);
    line.slice(1).forEach((segment, s) => {
      expectAt(along(segment, -1), ...along(line[s], 1).toArray());
    });
    expectAt(along(line[15], 1), ...bridle);
  };
  poseKiteFlight(movers, 0, 0.4);
  poseKiteFlight(movers, -1, 0.4);
  expectAt(kite.position, 0, 0, 0);
  expect([kite.scale.x, kite.rotation.z, reel.rotation.z]).toEqual([0.9, 0, 0]);
  expectLine(0, 0.27, 0.135);
  poseKiteFlight(movers, 0, 1);
  expectAt(kite.position, 0, 0.55, 0.2);
  expect(kite.scale.x).toBeCloseTo(0.52);
  poseKiteFlight(movers, 2, 1);
  expectAt(kite.position, 0, 1.194, -4.2);
  expectAt(kiteFlightPoint(1, 0.6), -1.45, 0.494, 0);
  expectAt(kiteFlightPoint(3, 7), ...kiteFlightPoint(3, 1).toArray());
});

it('rolls the marble along its ramps, as far as they lie right', () => {
  const ramps = groups(4);
  expectAt(marblePathPoint(ramps, 0.1), -1.12 + (2.345 * 0.1) / 0.21, 1.075, 0);
  expectAt(marblePathPoint(ramps, -1), -1.12, 1.075, 0);
  expectAt(marblePathPoint(ramps, 0.33), 1.225, -0.025, 0);
  expectAt(marblePathPoint(ramps, 2), ...MARBLE_CUP_POINT.toArray());
  // The marble doesn't jump where it stops rolling and begins to fall.
  ramps[1].rotation.z = 0.18;
  for (const end of [0.21, 0.33, 0.54, 0.66, 0.87])
    expect(marblePathPoint(ramps, end).distanceTo(marblePathPoint(ramps, end + 1e-6))).toBeLessThan(1e-3);
  const state = newMakerState('marble');
  const reach = (...cells: number[]) => marbleReach({ ...state, cells });
  expect([reach(0, 2, 1), reach(1, 0, 1), reach(1, 2, 0), reach(1, 2, 1)]).toEqual([0, 0.33, 0.66, 1]);
  expect(marbleReach({ ...state, done: true })).toBe(1);
});

it('tilts a ramp by a little more or less for each step that it is off its guide', () => {
  // The ramps' guides are 1, 2, 1.
  const tilts = [0, 1, 2].map(ramp => [0, 1, 2].map(setting => marbleRampTilt(ramp, setting, 0)));
  const expected = [
    [-0.235, -0.18, -0.125],
    [0.07, 0.125, 0.18],
    [-0.235, -0.18, -0.125],
  ];
  for (const [i, tilt] of tilts.flat().entries()) expect(tilt).toBeCloseTo(expected.flat()[i]);
});

it('inks, presses and stands up a print', () => {
  const state = newMakerState('print');
  const { movers } = makerWorkpiece(createMeshKit(), new Group(), 'print');
  const [, platen, paper, leftBrace, , roller, bed] = movers;
  const shaft = platen.getObjectByName('printing-shaft')!;
  posePrintingPress(movers, { ...state, phase: 1 }, 0.5);
  expect(roller.position.z).toBeCloseTo(0.65);
  expect(bed.position.z).toBe(1.05);
  posePrintingPress(movers, { ...state, phase: 2 }, 1);
  expect([bed.position.z, paper.visible]).toEqual([0, true]);
  const isInked = () => paper.children.some(({ name, visible }) => name === 'printed-ink' && visible);
  posePrintingPress(movers, { ...state, phase: 3 }, 0.28);
  expect(platen.position.y).toBeCloseTo(-0.25);
  expect(shaft.scale.y).toBeCloseTo(1.325);
  expect(isInked()).toBe(false);
  posePrintingPress(movers, { ...state, phase: 3 }, 1);
  expect(platen.position.y).toBeCloseTo(0.35);
  expect([paper.position.z, isInked()]).toEqual([1.75, true]);
  posePrintingPress(movers, { ...state, phase: 4, done: true }, 1);
  expect(paper.rotation.x).toBeCloseTo(0);
  expectAt(along(leftBrace, 1), -0.84, 0.78, 1.65);
});

it('dips a cloth, wrings it and hangs it up', () => {
  const state = newMakerState('dye');
  const { movers } = makerWorkpiece(createMeshKit(), new Group(), 'dye');
  const [dipped, , lower, upper, cord] = movers;
  const fabric = movers[6].getObjectByName('dye-cloth-fabric')!.clone() as Mesh<never, MeshStandardMaterial>;
  fabric.material = fabric.material.clone();
  dipped.add(fabric);
  poseDyeCloth(movers, { ...state, phase: 1, aux: [0, 1] }, 0.2);
  expect([fabric.material.color.getHex(), cord.visible]).toEqual([0xf4e4bd, true]);
  poseDyeCloth(movers, { ...state, phase: 1, aux: [0, 1] }, 1);
  expect([fabric.material.color.getHex(), cord.visible]).toEqual([0xaa96ce, false]);
  expectAt(dipped.position, 0, 0.2, 0.1);
  poseDyeCloth(movers, { ...state, phase: 2 }, 1);
  expectAt(dipped.position, 1.27, 1, 0.75);
  expect([lower.rotation.x + upper.rotation.x, dipped.rotation.x]).toEqual([0, -Math.PI / 2]);
  poseDyeCloth(movers.slice(0, 8), state, 1);
  expectAt(movers[7].position, 0, 1.9, -0.7);
});

it('an unknown kind has an empty work', () => {
  const { root, movers } = makerWorkpiece(createMeshKit(), new Group(), 'sandcastle' as 'boat');
  expect([...root.children, ...movers]).toEqual([]);
});
