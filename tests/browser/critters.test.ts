import type { Game } from 'phaser';
import { afterAll, expect, test } from 'vitest';
import type { BaseActivity } from '../../src/activities/BaseActivity';
import type { CritterState } from '../../src/activities/critters/visits';
import { closeAll, openApp } from './harness';

declare global {
  var __critters: { state(): CritterState };
}

afterAll(closeAll);

test('a hedgehog visits the ice-cream parlour, stands still with the game, answers a press and leaves', async () => {
  const app = await openApp({ query: '?critters=hedgehog' });
  const { page } = app;
  const state = () => page.evaluate(() => __critters.state());
  const phase = (wanted: string | null) =>
    page.waitForFunction(name => __critters.state().phase === name, wanted, { timeout: 90_000 });
  const walksOn = async () => {
    const { world } = await state();
    await page.waitForFunction(x => __critters.state().world?.[0] !== x, world![0]);
  };
  const standsStill = async () => {
    const { world } = await state();
    await page.waitForTimeout(400);
    expect((await state()).world).toEqual(world);
  };
  await app.start();
  await app.open('icecream');
  // Without a GPU the 3D picture takes nearly all the time, and the visit needs none of it.
  await page.evaluate(() => {
    const { stage } = __island.game()!.scene.getScenes(true)[0] as unknown as BaseActivity;
    stage.renderer.render = () => {};
  });
  await phase('stay');
  await walksOn();

  const hide = (hidden: boolean) =>
    page.evaluate(value => {
      Object.defineProperty(document, 'hidden', { value, configurable: true });
      document.dispatchEvent(new Event('visibilitychange'));
    }, hidden);
  await hide(true);
  await standsStill();
  await hide(false);
  await walksOn();

  const scene = (step: 'pause' | 'resume') =>
    page.evaluate(name => {
      const game = __island.game() as unknown as Game;
      game.scene.getScenes(false)[0].scene[name]();
    }, step);
  await scene('pause');
  await page.waitForTimeout(100);
  await standsStill();
  await scene('resume');
  await walksOn();

  const { screen } = await state();
  const box = (await page.locator('.activity-diorama').boundingBox())!;
  await app.hand.tap({ x: box.x + screen!.x, y: box.y + screen!.y });
  await phase('react');
  await phase(null);
  expect(await state()).toMatchObject({ kind: null, visible: false, taps: 1 });
  await app.close();
});
