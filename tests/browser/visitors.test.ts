import { createServer, type ViteDevServer } from 'vite';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { root } from '../../scripts/setup.mjs';
import type { BaseActivity } from '../../src/activities/BaseActivity';
import type { VisitorController } from '../../src/activities/visitors/controller';
import { type App, closeAll, openApp } from './harness';

/** The page is served from the source, so that any activity can be given a visitor. */
const PUBLISH_CONTROLLER = `
  import { VisitorController } from '/src/activities/visitors/controller.ts';
  Object.assign(globalThis, { Controller: VisitorController });`;
let server: ViteDevServer;
let app: App;

declare global {
  var Controller: typeof VisitorController;
  var visitors: VisitorController;
}

beforeAll(async () => {
  server = await createServer({
    root,
    logLevel: 'error',
    server: { port: 0, hmr: false },
    optimizeDeps: { include: ['three', 'phaser', 'three-mesh-bvh'] },
  });
  await server.listen();
  app = await openApp({ url: server.resolvedUrls?.local[0] });
});
afterAll(async () => {
  await closeAll();
  await server.close();
});

const state = () => app.page.evaluate(() => visitors.state());
const phase = (wanted: string) =>
  app.page.waitForFunction(name => visitors.state().phase === name, wanted, { timeout: 60_000 });

test('an activity hosts a surprise visitor, which waits while the game sleeps and answers a press', async () => {
  await app.start();
  await app.open('music');
  await app.page.addScriptTag({ type: 'module', content: PUBLISH_CONTROLLER });
  await app.page.waitForFunction(() => 'Controller' in globalThis);
  await app.page.evaluate(() => {
    const scene = __island.game()!.scene.getScenes(true)[0] as unknown as BaseActivity;
    const { stage, W, H } = scene;
    const at = stage.worldAt(0.8 * W, 0.6 * H);
    const spot = { kind: 'puffer' as const, at, along: at.clone().set(1, 0, 0), scale: 1 };
    globalThis.visitors = new Controller({
      parent: stage.root,
      material: colour => stage.material(colour),
      kinds: ['puffer'],
      spots: () => [spot],
      camera: () => stage.camera,
      view: () => ({ W, H }),
      avoid: () => [],
    });
    spot.scale = 30 / visitors.disc(at, visitors.rig.radius).r;
    stage.animate((_elapsed, step) => visitors.update(step));
    scene.input.on('pointerdown', (pointer: { worldX: number; worldY: number }) =>
      visitors.tap({ x: pointer.worldX, y: pointer.worldY }),
    );
    visitors.summon();
  });

  await phase('arrive');
  const loop = (step: 'sleep' | 'wake') =>
    app.page.evaluate(name => {
      const game = __island.game() as unknown as { loop: { sleep(): void; wake(): void } };
      game.loop[name]();
    }, step);
  await loop('sleep');
  const { t } = await state();
  await app.page.waitForTimeout(300);
  expect((await state()).t).toBe(t);
  await loop('wake');

  await phase('stay');
  const { screen } = await state();
  const box = await app.page.locator('.activity-diorama').boundingBox();
  await app.page.mouse.click(box!.x + screen!.x, box!.y + screen!.y);
  await phase('react');
  await phase('leave');
  expect(await state()).toMatchObject({ startled: true, visits: 1 });
  await phase('away');
});
