import { afterAll, afterEach, expect, it } from 'vitest';
import { type App, closeAll, openApp } from './harness';

let app: App;
afterEach(() => app.close());
afterAll(closeAll);

it('the help shows the next move over the game, and the next press plays on', async () => {
  app = await openApp();
  await app.start();
  await app.open('icecream');
  await app.page.click('#game-help');
  await app.page.waitForSelector('.has-move .help-ring.next');
  expect(await app.page.getAttribute('#game-help', 'aria-pressed')).toBe('true');
  expect(await app.page.textContent('.help-goal')).toContain('cone');
  await app.hand.tap(await app.control('icecream-flavor-berry'));
  await app.waitForState<{ recipe: { flavors: string[] } }>(state => state.recipe.flavors.length === 1);
  await app.page.waitForSelector('.game-help-layer', { state: 'detached' });
  expect(await app.page.getAttribute('#game-help', 'aria-pressed')).toBe('false');
});

it('a child who stops playing is shown where to go on, until the next press', async () => {
  app = await openApp();
  await app.start();
  await app.open('icecream');
  expect(await app.page.isVisible('.next-cue-arrow')).toBe(false);
  await app.page.waitForSelector('.next-cue-arrow', { timeout: 9000 });
  expect(await app.page.textContent('.next-cue-word')).toBe('Drag!');
  await app.hand.tap(await app.control('icecream-flavor-berry'));
  expect(await app.page.isVisible('.next-cue-arrow')).toBe(false);
});
