// Small children don't tap once, they pat. Whatever the first tap has brought under the finger must ignore the others.

import { afterAll, afterEach, expect, it } from 'vitest';
import type { Point } from './hand';
import { type App, type AppOptions, closeAll, openApp } from './harness';

let app: App;
afterEach(() => app.close());
afterAll(closeAll);

const opened = async (options: AppOptions = {}) => {
  app = await openApp({ width: 390, height: 844, touch: true, map: false, ...options });
};
const started = async (options: AppOptions = {}) => {
  await opened(options);
  await app.start();
};
const pat = (at: Point) => app.hand.pat(at, 4);
const drum = async (button: string) => app.hand.pat(await app.middle(button), 10);
const visible = (selector: string) => app.page.isVisible(selector);
const view = () => app.page.evaluate(() => __islandWorld.view);
const faceUp = async () => (await app.state<{ faceUp: number[] }>()).faceUp.length;
const greet = async (game: string) => {
  await app.page.evaluate(detail => dispatchEvent(new CustomEvent('island:reward', { detail })), game);
  await app.page.waitForSelector('.scrim:not(.arriving) .reward-modal');
};

it('who drums on the start button opens no game', async () => {
  await opened();
  await drum('#start-button');
  await app.page.waitForSelector('#start-screen', { state: 'hidden' });
  await app.pass(700);
  expect(await visible('#activity-shell')).toBe(false);
});

it('who drums on the place of a game, or on "again", presses nothing in the game', async () => {
  await started({ map: true, calm: true });
  await app.choose('reef');
  await app.page.waitForSelector('#place-memory:not([hidden])');
  await drum('#place-memory');
  await app.plays();
  await app.pass(700);
  expect(await faceUp()).toBe(0);
  await app.back();
  await greet('memory');
  await drum('.keep');
  await app.plays();
  await app.pass(700);
  expect(await faceUp()).toBe(0);
});

it('"play on" leaves the game alone, and "home" opens no other game', async () => {
  await started();
  await app.open('memory');
  await greet('memory');
  const shell = await app.middle('.keep');
  await pat(shell);
  await app.pass(700);
  expect([await visible('.reward-modal'), await faceUp()]).toEqual([false, 0]);
  await app.hand.tap(shell);
  await expect.poll(faceUp).toBe(1);
  await app.back();

  await app.open('drawing');
  await greet('drawing');
  await pat(await app.middle('.return'));
  await app.pass(700);
  expect(await visible('#activity-shell')).toBe(false);
  await app.open('drawing');
});

it('a child who pats on Back comes to the island, and no farther', async () => {
  await started({ map: true, calm: true });
  await app.choose('main');
  await app.page.waitForSelector('#place-drawing:not([hidden])');
  await app.open('drawing');
  await pat(await app.middle('.game-back'));
  await app.pass(700);
  expect([await visible('#activity-shell'), await view()]).toEqual([false, 'island']);

  await app.choose('portal');
  await expect.poll(view).toBe('underwater');
  await pat(await app.middle('#topbar .back'));
  await app.pass(700);
  expect(await view()).toBe('island');
  await app.press('#topbar .back');
  await expect.poll(view).toBe('sea');
});

it('a button hears a child who drums on it beside a resting thumb, though the browser sends no clicks then', async () => {
  await started();
  await app.open('memory');
  const back = await app.middle('.game-back');
  await app.hand.down({ x: 12, y: 780 }, 1);
  for (const since = Date.now(); Date.now() - since < 3000 && (await visible('#activity-shell')); )
    await app.hand.tap(back);
  expect(await visible('#activity-shell')).toBe(false);
});

it('a button that switches something on and off does so once, however often it is patted', async () => {
  await started();
  await app.open('drawing');
  const switched = () =>
    app.page.evaluate(() => {
      const { sound, lookAround } = JSON.parse(localStorage.getItem('quillmere-v1') ?? '{}');
      return { sound, lookAround, help: document.getElementById('game-help')?.ariaPressed };
    });
  const buttons = ['.game-sound', '.game-look', '#game-help'];
  const patAll = async () => {
    for (const button of buttons) await pat(await app.middle(button));
  };
  await patAll();
  expect(await switched()).toEqual({ sound: false, lookAround: false, help: 'true' });
  await app.pass(1000);
  // The help is first now, since it closes by itself after a while.
  buttons.reverse();
  await patAll();
  expect(await switched()).toEqual({ sound: true, lookAround: true, help: 'false' });
});

it('a held Escape closes one thing, and no reward that only arrives', async () => {
  await started();
  await app.open('drawing');
  const { keyboard } = app.page;
  await app.page.evaluate(() => dispatchEvent(new CustomEvent('island:reward', { detail: 'drawing' })));
  await app.page.waitForSelector('.arriving .reward-modal');
  await keyboard.press('Escape');
  expect(await visible('.reward-modal')).toBe(true);
  await app.page.waitForSelector('.scrim:not(.arriving) .reward-modal');
  for (let repeat = 0; repeat < 3; repeat++) await keyboard.down('Escape');
  await keyboard.up('Escape');
  expect([await visible('.reward-modal'), await visible('#activity-shell')]).toEqual([false, true]);
});
