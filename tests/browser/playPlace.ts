// Plays every game of a place to its sticker by the help alone. The games come from the registry, and each place has
// its file in `places/`. A careful and a clumsy child share the games, each on a page of its own, side by side: that
// costs no time, since a page that draws nothing is nearly idle.

import { afterAll, afterEach, beforeAll, describe, expect, it } from 'vitest';
import { PLACES } from '../places';
import { type App, closeAll } from './harness';
import { openTablet, playByHelp } from './helpPlayer';

const SHAPES = [
  { width: 568, height: 320 },
  { width: 360, height: 640 },
  { width: 600, height: 450 },
];

export function playPlace(place: string): void {
  const games = PLACES.get(place)?.map((id, index) => ({ id, ...SHAPES[index % SHAPES.length] }));
  if (!games) throw new Error(`No place is called ${place}`);
  afterAll(closeAll);

  describe.concurrent.each([false, true])('a child who follows the help (clumsy: %s)', clumsy => {
    let app: App;
    beforeAll(async () => {
      app = await openTablet();
    });
    afterEach(() => app.leave());

    const share = games.filter((_, index) => (index % 2 === 1) === clumsy);
    it.sequential.each(share)('wins $id on $width × $height', async ({ id, width, height }) => {
      await app.page.setViewportSize({ width, height });
      await app.open(id);
      await app.drawOnce();
      await playByHelp(app, id, { clumsy });
      await app.drawOnce();
      expect(await app.leave()).toEqual({ geometries: 0, textures: 0 });
      expect(app.output.splice(0)).toEqual([]);
    });
  });
}
