import { Box3, Vector3 } from 'three';
import { expect, it } from 'vitest';
import { PalaceArt } from '../../src/activities/Memory/diorama';
import { boardLayout } from '../../src/activities/Memory/layout';
import { testStage } from './testStage';

const build = (W: number, H: number, pairs = 3, inset = 0) => {
  const stage = testStage(W, H);
  const layout = boardLayout(W, H, pairs);
  stage.setPerspective(layout.camera);
  const art = new PalaceArt(stage, inset);
  const deck = layout.positions.map((_, card) => Math.floor(card / 2));
  art.deal(layout, deck);
  return { stage, art };
};

it('stands every found friend on its balcony, a pair one above the other', () => {
  const { stage, art } = build(1280, 720, 6);
  const matched = [10, 11, 0, 1, 2, 3, 4, 5, 6, 7, 8, 9];
  stage.scene.updateMatrixWorld(true);
  matched.forEach((card, order) => {
    const friend = art.homeFriends[card];
    friend.position.copy(art.homePosition(card, matched));
    const feet = new Box3().setFromObject(friend, true).min.y;
    expect(feet, `card ${card}`).toBeCloseTo(order % 2 === 0 ? 2.6 : 3.45);
    const { x, z } = friend.position;
    const under = art.balconies.some(balcony => {
      const floor = new Box3().setFromObject(balcony);
      return floor.containsPoint(new Vector3(x, feet - 0.1, z));
    });
    expect(under, `a floor under card ${card}`).toBe(true);
  });
  expect(art.homeFriends[9].position.x).toBe(4.65);
});

it('lets a friend swim from its seat to its balcony, where it has the size of those at home', () => {
  const { art } = build(390, 844);
  const { root, friend } = art.shells[2];
  root.updateWorldMatrix(true, true);
  const seat = friend.getWorldPosition(new Vector3());
  const balcony = art.homePosition(2, [2, 3]);
  art.swimFriend(2, balcony, 0, 1);
  expect(friend.getWorldPosition(new Vector3()).distanceTo(seat)).toBeCloseTo(0);
  art.swimFriend(2, balcony, 1, 1);
  expect(friend.getWorldPosition(new Vector3()).distanceTo(balcony)).toBeCloseTo(0);
  const size = (object: typeof friend) => object.children[0].getWorldScale(new Vector3()).x;
  expect(size(friend)).toBeCloseTo(size(art.homeFriends[2]));
});

it('lays the size choices above the bottom inset, in one size on every screen', () => {
  for (const [W, H] of [
    [390, 844],
    [844, 390],
    [1280, 720],
  ]) {
    const { stage, art } = build(W, H, 4, 30);
    art.controls.forEach(({ root, selection, count }, index) => {
      const { x, y } = stage.project(root);
      expect(x).toBeCloseTo([0.24, 0.5, 0.76][index] * W);
      expect(y).toBeCloseTo(H - Math.max(54, 0.065 * H) - 30);
      expect(selection.visible).toBe(count === 4);
    });
  }
});

it('keeps the names that others look for', () => {
  const { stage } = build(390, 844);
  const named = (name: string) => stage.root.getObjectsByProperty('name', name).length;
  expect(named('memory-central-tower-plinth')).toBe(1);
  expect(named('memory-friend-balcony')).toBe(4);
  expect(named('memory-balcony-support')).toBe(8);
  expect(named('memory-replay-arrow')).toBe(1);
});
