// Tests the animals that visit a running activity: they come, stand still while the game pauses, answer a press and
// leave.
import { join } from 'node:path';
import type { Game } from 'phaser';
import { build, type Rolldown } from 'vite';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { root } from '../../scripts/setup.mjs';
import type { BaseActivity } from '../../src/activities/BaseActivity';
import type { CritterState } from '../../src/activities/critters/CritterVisits';
import { type App, closeAll, openApp } from './harness';
import type * as fixture from './visitorFixture';

declare global {
  var __critters: { state(): CritterState };
  /** Moves the activity's 3D stage on by a twentieth of a second. */
  var passTime: () => void;
  var visitorFixture: typeof fixture;
  var visitors: ReturnType<typeof fixture.invite>;
}

let app: App;

beforeAll(async () => {
  app = await openApp({ query: '?critters=hedgehog', map: false });
  await app.start();
  await app.open('icecream');
  // The test itself lets time pass. The page's own frames hardly move the animals, however slow the machine, and they
  // draw nothing, since without a GPU that would take nearly all the time.
  await app.page.evaluate(() => {
    const { stage } = __island.game()!.scene.getScenes(true)[0] as unknown as BaseActivity;
    const frame = stage.render.bind(stage);
    stage.renderer.render = () => {};
    stage.render = () => frame(1);
    globalThis.passTime = () => frame(50);
  });
});
afterAll(closeAll);

/** Lets time pass until the condition holds. The condition runs in the page. */
const passUntil = <T>(condition: (wanted: T) => boolean, wanted: T) =>
  app.page.waitForFunction(
    ([source, value]) => {
      const holds = new Function(`return (${source})(...arguments)`);
      for (let step = 0; step < 100; step++) {
        if (holds(value)) return true;
        passTime();
      }
      return false;
    },
    [String(condition), wanted] as const,
  );

const press = async ({ x, y }: { x: number; y: number }) => {
  const box = (await app.page.locator('.activity-diorama').boundingBox())!;
  await app.hand.tap({ x: box.x + x, y: box.y + y });
};

test('a hedgehog walks by the ice-cream parlour, stands still with the game, answers a press and leaves', async () => {
  const { page } = app;
  const state = () => page.evaluate(() => __critters.state());
  const phase = (wanted: string | null) => passUntil(name => __critters.state().phase === name, wanted);
  const walksOn = async () => {
    const { world } = await state();
    await page.waitForFunction(x => __critters.state().world?.[0] !== x, world![0]);
  };
  const frames = (count: number) =>
    page.evaluate(async frameCount => {
      for (let frame = 0; frame < frameCount; frame++) await new Promise(requestAnimationFrame);
    }, count);
  const standsStill = async () => {
    const { world } = await state();
    await frames(5);
    expect((await state()).world).toEqual(world);
  };
  // Waits for the second visit: by then the friend stands at the counter, and the hedgehog must keep clear of it.
  await phase('stay');
  await phase(null);
  await phase('stay');
  await walksOn();

  await app.hide(true);
  await frames(1);
  await standsStill();
  await app.hide(false);
  await walksOn();

  const scene = (step: 'pause' | 'resume') =>
    page.evaluate(name => {
      const game = __island.game() as unknown as Game;
      game.scene.getScenes(false)[0].scene[name]();
    }, step);
  await scene('pause');
  await page.waitForFunction(() => __island.game()!.scene.getScenes(true).length === 0);
  await standsStill();
  await scene('resume');
  await walksOn();

  await passUntil(() => {
    const x = () => __critters.state().world![0];
    const before = x();
    passTime();
    return x() === before;
  }, null);
  await press((await state()).screen!);
  await phase('react');
  await phase(null);
  await expect.poll(state).toMatchObject({ kind: null, visible: false, taps: 1 });
});

test('surprise visitors and orchard visitors come into an activity, answer a press and go', async () => {
  const { page } = app;
  const entry = join(root, 'tests/browser/visitorFixture.ts');
  const [{ output }] = (await build({
    configFile: false,
    logLevel: 'error',
    build: { write: false, lib: { entry, formats: ['iife'], name: 'visitorFixture' } },
  })) as Rolldown.RolldownOutput[];
  await page.addScriptTag({ content: output[0].code });
  await page.evaluate(() => {
    const scene = __island.game()!.scene.getScenes(true)[0] as unknown as BaseActivity;
    globalThis.visitors = visitorFixture.invite(scene);
  });

  const surprise = (wanted: string) => passUntil(name => visitors.surprise.state().phase === name, wanted);
  await page.evaluate(() => visitors.surprise.summon());
  await surprise('stay');
  await press((await page.evaluate(() => visitors.surprise.state())).screen!);
  await surprise('react');
  await surprise('leave');
  expect(await page.evaluate(() => visitors.surprise.state())).toMatchObject({ startled: true, visits: 1 });
  await surprise('away');

  const orchard = (wanted: string) => passUntil(name => visitors.orchard.state.phase === name, wanted);
  expect(await page.evaluate(() => visitors.orchard.summon('hummingbird'))).toBe(true);
  await orchard('stay');
  const { x, y } = await page.evaluate(() => visitors.orchard.state);
  await press({ x: x!, y: y! });
  await orchard('react');
  await orchard('away');
});
