// The map under a child's fingers, with the whole sea built.

import { afterEach, expect, test } from 'vitest';
import { OpenMap } from './openMap';

const PHONE = { width: 390, height: 844, touch: true, calm: true };

let sea: OpenMap;
afterEach(() => sea.close());

test('a finger that misses a thin model by a little chooses it, or what lies nearer', async () => {
  sea = await OpenMap.open(PHONE);
  const missed = new Set<string>();
  for (const id of sea.places) {
    sea.visit(id);
    for (const { id: game, x, y, w, h } of sea.map.landmarkFootprints) {
      for (let spot = 0; spot < 100; spot++) {
        const at = { x: x + (w * (spot % 10)) / 9, y: y + (h * Math.floor(spot / 10)) / 9 };
        if (sea.under(at, 'mouse') !== game) continue;
        const beside = [-8, 8].flatMap(off => [
          { x: at.x + off, y: at.y },
          { x: at.x, y: at.y + off },
        ]);
        if (!beside.every(finger => sea.under(finger, 'touch'))) missed.add(game);
      }
    }
    sea.leave();
  }
  expect([...missed]).toEqual([]);
});

test('a press that stops the tour before it has begun leaves the name on the island that shows', async () => {
  sea = await OpenMap.open({ ...PHONE, calm: false });
  sea.map.stepIsland(1);
  sea.tap({ x: 20, y: 800 });
  sea.rest();
  expect(sea.state).toMatchObject({ x: 0, z: 0, focused: 'main' });
});
