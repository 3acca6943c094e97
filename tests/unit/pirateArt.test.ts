import { type BufferAttribute, type Mesh, Vector3 } from 'three';
import { expect, it } from 'vitest';
import { aimAhead, aimAtWater } from '../../src/activities/pirateImmersiveScene/aim';
import { AimTrail } from '../../src/activities/pirateImmersiveScene/aimTrail';
import { arcClear, barrelClear, shotClear } from '../../src/activities/pirateImmersiveScene/clearance';
import { PirateDeckArt } from '../../src/activities/pirateImmersiveScene/diorama';
import { Fleet } from '../../src/activities/pirateImmersiveScene/fleet';
import { hitBoat, newVoyage } from '../../src/activities/pirateImmersiveScene/rules';
import { boatAimPoint, boatLanes, pirateCameraPose } from '../../src/activities/pirateSailing';
import { testStage } from './testStage';

function ship(W: number, H: number) {
  const stage = testStage(W, H);
  stage.setPerspective({ ...pirateCameraPose(W / H), near: 0.15, far: 180 });
  return { stage, art: new PirateDeckArt(stage) };
}

it.each([
  [390, 844],
  [768, 1024],
  [844, 390],
  [1280, 720],
])('lets a fair shot at every boat in sight clear the ship, at %i by %i', (W, H) => {
  const { stage, art } = ship(W, H);
  const lanes = boatLanes(0, W / H);
  const fleet = new Fleet(stage, lanes);
  const seen = [0, 0, 0, 0, 0];
  const blocked: string[] = [];
  for (let time = 0; time < 36; time += 0.5) {
    const traffic = { lanes, time, aspect: W / H, calm: false };
    fleet.sail(traffic, newVoyage(), 0.5);
    fleet.look(traffic, art.occluders);
    fleet.boats.forEach(({ inSight }, index) => {
      if (!inSight) return;
      seen[index]++;
      for (let turn = 0; turn < 2; turn++) {
        const muzzle = art.cannon.muzzle.getWorldPosition(new Vector3());
        const { point, arc } = aimAhead({ kind: 'boat', index }, muzzle, traffic);
        art.orientCannon(point, arc);
        if (turn && !shotClear(art.cannon, point, arc, art.obstacles)) blocked.push(`${index} at ${time}`);
      }
    });
  }
  expect(blocked).toEqual([]);
  expect(Math.min(...seen)).toBeGreaterThan(10);
});

it.each([
  [390, 844],
  [744, 1133],
  [820, 1180],
  [768, 1024],
])('shows the whole treasure chest and every cannonball, at %i by %i', (W, H) => {
  const { stage, art } = ship(W, H);
  const edges: number[] = [];
  for (const thing of [art.chest.root, art.ammoRack])
    thing.traverse(part => {
      const corners = (part as Mesh).geometry?.attributes.position as BufferAttribute | undefined;
      for (let i = 0; i < (corners?.count ?? 0); i++) {
        const corner = new Vector3().fromBufferAttribute(corners!, i).applyMatrix4(part.matrixWorld);
        edges.push(corner.project(stage.camera).x);
      }
    });
  expect(Math.min(...edges)).toBeGreaterThan(-1);
  expect(Math.max(...edges)).toBeLessThan(1);
});

it('refuses a barrel in its carriage, and a ball through the chest, but not through a coin that is not there', () => {
  const { art } = ship(800, 600);
  expect(barrelClear(art.cannon)).toBe(true);
  art.cannon.pitch.rotation.x = -0.9;
  art.cannon.root.updateWorldMatrix(true, true);
  expect(barrelClear(art.cannon)).toBe(false);

  const chest = art.chest.root.getWorldPosition(new Vector3());
  const over = (height: number) =>
    arcClear({ x: chest.x, y: height, z: 3 }, { x: chest.x, y: height, z: -3 }, 0, art.obstacles);
  expect([over(0.9), over(2)]).toEqual([false, true]);
  const coins = art.obstacles.filter(({ object }) => art.chest.coins.includes(object as never));
  const { x, y, z } = coins[2].bounds.getCenter(new Vector3());
  const throughCoin = () => arcClear({ x, y, z: z + 0.01 }, { x, y, z }, 0, coins);
  expect(throughCoin()).toBe(false);
  art.syncTreasure(0, true);
  expect(throughCoin()).toBe(true);
});

it('shows a boat target to the child whichever way the boat sails, and lays it on its back when hit', () => {
  const { stage } = ship(800, 600);
  const lanes = boatLanes(0, 4 / 3);
  const fleet = new Fleet(stage, lanes);
  const face = (boat: number) => {
    const { target } = fleet.boats[boat].art;
    target.updateWorldMatrix(true, false);
    return new Vector3(0, 0, 1).transformDirection(target.matrixWorld);
  };
  const sail = (voyage = newVoyage()) =>
    fleet.sail({ lanes, time: 0, aspect: 4 / 3, calm: false }, voyage, 1);
  sail();
  expect(fleet.boats.map(({ at }) => at.heading)).toEqual([1, 1, 1, -1, -1]);
  for (const boat of [0, 3]) {
    expect(face(boat).z).toBeCloseTo(1);
    const center = fleet.boats[boat].art.center.getWorldPosition(new Vector3());
    const { x, y, z } = boatAimPoint(lanes[boat], 0);
    expect(center.distanceTo(new Vector3(x, y, z))).toBeLessThan(1e-6);
  }
  sail(hitBoat(hitBoat(newVoyage(), 0, 0), 3, 1));
  for (const boat of [0, 3]) expect(face(boat).y).toBeGreaterThan(0.9);
  expect(fleet.boats.map(({ art }) => art.flag.visible)).toEqual([true, false, false, true, false]);
});

it('keeps the aim trail at one size on the screen, near and far', () => {
  const { stage } = ship(800, 600);
  const trail = new AimTrail(stage);
  const widthAt = (z: number) => {
    const mark = stage.worldGroup();
    trail.place(mark, { x: 0, y: 0, z }, 10);
    mark.updateWorldMatrix(true, true);
    const left = mark.localToWorld(new Vector3(-0.5, 0, 0)).project(stage.camera);
    const right = mark.localToWorld(new Vector3(0.5, 0, 0)).project(stage.camera);
    return ((right.x - left.x) * stage.W) / 2;
  };
  expect(widthAt(-10)).toBeCloseTo(10, 1);
  expect(widthAt(-50)).toBeCloseTo(10, 1);
});

it.each([
  ['the sky', 100],
  ['the horizon', 268],
  ['the open sea', 285],
  ['the water by the bow', 380],
])('aims under the finger that points at %s', (_, y) => {
  const { stage } = ship(800, 600);
  const { point } = aimAtWater(stage.screenRay(300, y), { x: 0, y: 2, z: 3 });
  const { x } = new Vector3(point.x, point.y, point.z).project(stage.camera);
  expect(Math.abs(((x + 1) * stage.W) / 2 - 300)).toBeLessThan(4);
});
