// Tests the map with real fingers, a real mouse and the keyboard.

import type { Page } from 'playwright-core';
import { afterAll, afterEach, expect, test } from 'vitest';
import { Hand, type Point } from './hand';
import { type App, type AppOptions, closeAll, openApp } from './harness';

const PHONE = { width: 330, height: 560, touch: true };
const LAPTOP = { width: 640, height: 400 };

let app: App;
afterEach(() => app.close());
afterAll(closeAll);

interface Navigation {
  x: number;
  z: number;
  view: string;
  focused: string;
  touch: boolean;
  settling: boolean;
  index: number;
  busy: boolean;
}

interface Animal {
  screenX: number;
  screenY: number;
  radius: number;
  taps: number;
}

async function launch(options: AppOptions): Promise<void> {
  app = await openApp(options);
  await app.start();
  await app.page.waitForSelector('.landmark', { state: 'attached' });
}

const navigation = (): Promise<Navigation> => app.page.evaluate(() => __islandWorld.navigation);
const project = (x: number, y: number, z: number): Promise<Point> =>
  app.page.evaluate(([px, py, pz]) => __islandWorld.project(px, py, pz), [x, y, z]);

/** Waits until the camera stands still, and returns where the child is. */
async function rest(): Promise<Navigation> {
  await app.page.waitForFunction(() => {
    const { busy, settling, dragging } = __islandWorld.navigation;
    return !busy && !settling && !dragging;
  });
  return navigation();
}

/** Where an island is on the screen. */
const centre = (id: string): Promise<Point> =>
  app.page.evaluate(
    island => __islandWorld.tourCentres.find((place: { id: string }) => place.id === island),
    id,
  );

/** Whether a tap has led away from the sea. The view is asked, too, since the camera may have arrived already. */
async function travels(): Promise<boolean> {
  const { busy, view } = await navigation();
  return busy || view !== 'sea';
}

/** Taps an island until the map goes there. A gull that circles over it may catch the first taps. */
async function enter(id: string): Promise<void> {
  while (!(await travels())) await app.hand.tap(await centre(id));
  await app.page.waitForFunction(() => __islandWorld.view !== 'sea');
}

test('a child on a phone swipes and steps from island to island, and visits all ten', async () => {
  await launch({ ...PHONE, calm: true });
  const middle = { x: 165, y: 330 };
  await app.hand.drag([middle, { x: 60, y: 330 }]);
  expect(await rest()).toMatchObject({ focused: 'reef', index: 1 });
  await app.hand.drag([{ x: 60, y: 330 }, middle]);
  expect(await rest()).toMatchObject({ focused: 'main', index: 0 });
  expect(await app.page.isDisabled('#island-previous')).toBe(true);

  const visited: string[] = [];
  for (let stop = 0; stop < 10; stop++) {
    const { focused, index } = await rest();
    expect(index).toBe(stop);
    await enter(focused);
    const { view } = await rest();
    visited.push(view);
    expect(await app.page.evaluate(() => __islandWorld.footprints.length)).toBeGreaterThanOrEqual(6);
    await app.page.keyboard.press('Escape');
    expect(await rest()).toMatchObject({ view: 'sea', focused });
    if (stop < 9) await app.page.tap('#island-next');
  }
  expect(new Set(visited).size).toBe(10);
  await app.page.waitForFunction(() => document.querySelector('#island-next:disabled'));
  expect(app.output).toEqual([]);
});

// French and Bulgarian have the longest names.
test.each([
  ['en-GB', 360, 560],
  ['fr', 360, 560],
  ['bg', 360, 560],
  ['bg', 320, 1024],
  ['bg', 690, 745],
])(
  "no name lies over another game's picture, and each stands inside its frame (%s, %i × %i)",
  async (language, width, height) => {
    await launch({ width, height, touch: true, calm: true, language });
    await app.page.waitForFunction(tongue => document.documentElement.lang === tongue, language);
    for (const place of ['main', 'isle-cloud-city', 'isle-clockwork']) {
      await app.choose(place);
      await app.page.waitForFunction(() => __islandWorld.view !== 'sea');
      await rest();
      await app.page.waitForSelector('.landmark:not([hidden])');
      const covered = await app.page.evaluate(() => {
        const names = [...document.querySelectorAll<HTMLElement>('.landmark:not([hidden])')];
        return __islandWorld.footprints.flatMap(
          ({ id, x, y, w, h }: DOMRect & { id: string; w: number; h: number }) => {
            const shares = names.map(name => {
              const { left, right, top, bottom } = name.getBoundingClientRect();
              const wide = Math.min(right, x + w) - Math.max(left, x);
              const high = Math.min(bottom, y + h) - Math.max(top, y);
              return name.dataset.id === id ? 0 : (Math.max(0, wide) * Math.max(0, high)) / (w * h);
            });
            return Math.max(...shares) > 0.25 ? [id] : [];
          },
        );
      });
      expect(covered, place).toEqual([]);
      const cramped = await app.page.evaluate(() =>
        [...document.querySelectorAll('.landmark:not([hidden]) .landmark-caption')]
          .filter(frame => {
            const text = document.createRange();
            text.selectNodeContents(frame.querySelector('span')!);
            const { top, bottom } = text.getBoundingClientRect();
            const { top: upper, bottom: lower } = frame.getBoundingClientRect();
            return top < upper + 2 || bottom > lower - 5;
          })
          .map(({ textContent }) => textContent),
      );
      expect(cramped, place).toEqual([]);
      await app.page.keyboard.press('Escape');
      await rest();
    }
  },
);

test('names that a late font or the browser’s translation makes wider stay in the picture', async () => {
  const prepare = async (page: Page) => {
    await page.route('**/*.woff2', async route => {
      await new Promise(done => setTimeout(done, 1000));
      await route.continue();
    });
  };
  await launch({ width: 390, height: 844, touch: true, calm: true, prepare });
  await app.choose('main');
  await app.page.waitForFunction(() => __islandWorld.view !== 'sea');
  await rest();
  await app.press('#topbar .language-button');
  await app.page.selectOption('#language', 'zh-Hans');
  await app.page.waitForFunction(() => document.documentElement.lang === 'zh-Hans');
  const outside = () =>
    app.page.evaluate(async () => {
      await document.fonts.ready;
      const names = [...document.querySelectorAll<HTMLElement>('.landmark:not([hidden])')];
      return names.filter(name => name.getBoundingClientRect().right > innerWidth).map(({ id }) => id);
    });
  await app.pass(2000);
  await expect.poll(outside).toEqual([]);
  await app.page.$$eval('.landmark-caption > span', names => {
    for (const name of names) {
      const translated = document.createElement('font');
      translated.textContent = 'Underwater Kingdom';
      name.replaceChildren(translated);
    }
  });
  await expect.poll(outside).toEqual([]);
});

test('a tap into the gliding tour leaves no island half-way', async () => {
  await launch(PHONE);
  // The row of islands never reaches down here.
  const sea = { x: 165, y: 530 };
  await app.hand.drag([sea, { x: 95, y: 530 }], { lift: false });
  // All in one go, so that the tap comes before the tour has settled, even on a slow machine.
  await Promise.all([app.hand.up(), app.hand.down(sea), app.hand.up()]);
  const { focused, view } = await rest();
  expect(view).toBe('sea');
  expect((await centre(focused)).x).toBeCloseTo(PHONE.width / 2);
});

test('a tablet that is turned keeps the island in view, on the sea and on the way back to it', async () => {
  await launch({ ...PHONE, calm: true });
  const upright = { width: PHONE.width, height: PHONE.height };
  const lying = { width: PHONE.height, height: PHONE.width };
  const centred = () =>
    app.page.waitForFunction(() => {
      const { navigation, tourCentres } = __islandWorld;
      const { x } = tourCentres.find(({ id }: { id: string }) => id === navigation.focused);
      return navigation.view === 'sea' && Math.abs(x - innerWidth / 2) < 0.01;
    });
  await app.page.tap('#island-next');
  await rest();
  await app.page.setViewportSize(lying);
  await centred();
  await enter('reef');
  await rest();
  await app.page.setViewportSize(upright);
  await app.page.keyboard.press('Escape');
  await centred();
  expect(await rest()).toMatchObject({ focused: 'reef', index: 1 });
});

test('a mouse holds the point of the sea that it grabbed, up to the islands in the sky', async () => {
  await launch(LAPTOP);
  const from = { x: 400, y: 130 };
  const to = { x: 430, y: 290 };
  for (let drag = 0; drag < 3; drag++) {
    const { x, z } = await navigation();
    const before = await project(x, 0, z);
    await app.hand.drag([from, to], { steps: 4 });
    const after = await project(x, 0, z);
    expect(after.x - before.x).toBeCloseTo(to.x - from.x);
    expect(after.y - before.y).toBeCloseTo(to.y - from.y);
  }
  // A drag may begin on an island, and on the caption that it shows.
  const island = await centre('isle-dragons');
  for (let side = 0; !(await app.page.$('.landmark.hovered')); side = 1 - side) {
    await app.page.mouse.move(island.x + side, island.y);
  }
  const grabbed = await app.middle('.landmark.hovered');
  const { x, z } = await navigation();
  const before = await project(x, 0, z);
  await app.hand.drag([grabbed, { x: grabbed.x - 60, y: grabbed.y }], { steps: 4 });
  expect((await project(x, 0, z)).x - before.x).toBeCloseTo(-60);
  expect(await navigation()).toMatchObject({ view: 'sea', busy: false });
});

test('the map lets go of a mouse whose release it has not seen, and rests under an activity', async () => {
  await launch({ ...LAPTOP, calm: true });
  const press = { x: 500, y: 300 };
  await app.hand.drag([press, { x: 460, y: 300 }], { lift: false });
  await app.page.evaluate(() => {
    addEventListener('pointerup', event => event.stopPropagation(), { capture: true, once: true });
  });
  await app.hand.up();
  const left = await navigation();
  await app.hand.move({ x: 300, y: 300 });
  expect(await navigation()).toEqual({ ...left, dragging: false });

  await app.hand.drag([press, { x: 460, y: 300 }], { lift: false });
  const { x, z } = await navigation();
  await app.open('garden');
  await app.hand.move({ x: 300, y: 300 });
  await app.hand.up();
  await app.back();
  expect(await navigation()).toMatchObject({ x, z, dragging: false });
});

test('the first touch on a laptop chooses what lay under the finger', async () => {
  await launch(LAPTOP);
  const finger = new Hand(app.page, true);
  while (!(await travels())) {
    // If a gull has caught the tap, the mouse's wheel makes the next touch a first one again.
    await app.page.mouse.wheel(0, 1);
    await app.page.waitForFunction(() => !__islandWorld.navigation.touch);
    await finger.tap(await centre('reef'));
  }
  expect(await navigation()).toMatchObject({ touch: true, focused: 'reef' });
  await app.page.waitForFunction(() => __islandWorld.view === 'underwater');
  await rest();
  // The mouse's wheel ends the tour by touch, and Escape still leads back to the reef's place on the sea.
  await app.page.mouse.wheel(0, 10);
  await app.page.waitForFunction(() => !__islandWorld.navigation.touch);
  await app.page.keyboard.press('Escape');
  expect(await rest()).toMatchObject({ view: 'sea', x: -15, z: 8 });
});

test('two fingers zoom an island about their middle, and a finger that stays down never blocks the map', async () => {
  await launch({ ...PHONE, calm: true });
  await enter('main');
  await rest();
  const width = () =>
    app.page.evaluate(() => __islandWorld.footprints.find((place: { id: string }) => place.id === 'music').w);
  const before = await width();
  // One finger comes down on a caption, since there is hardly any room beside them.
  const caption = (await (await app.page.$('#place-garden'))!.boundingBox())!;
  const [x, upper, lower] = [caption.x + caption.width / 2, caption.y + 22, caption.y + 58];
  await app.hand.down({ x, y: upper }, 0);
  await app.hand.down({ x, y: lower }, 1);
  for (const spread of [10, 30, 50]) {
    await app.hand.move({ x, y: upper - spread }, 0);
    await app.hand.move({ x, y: lower + spread }, 1);
  }
  expect((await width()) / before).toBeCloseTo(2);
  await app.hand.up(1);
  await app.hand.up(0);

  await app.hand.down({ x: 165, y: 500 }, 0);
  await app.open('garden');
  await app.hand.up(0);
  await app.back();
  const left = await rest();
  await app.hand.drag([
    { x: 165, y: 500 },
    { x: 100, y: 500 },
  ]);
  expect((await navigation()).x).toBeGreaterThan(left.x);
});

test('a thumb on the picture and clumsy fingers on the names: what is tapped opens, what is swiped moves', async () => {
  await launch({ ...PHONE, calm: true });
  const { hand, page } = app;
  const [FINGER, THUMB] = [1, 0];
  const thumb = { x: 8, y: 420 };
  const name = () => app.middle('.landmark:not([hidden]) .landmark-caption');
  await page.waitForSelector('#place-main:not([hidden])');
  await hand.down(thumb, THUMB);

  const main = await name();
  await hand.drag([main, { x: main.x - 110, y: main.y }], { finger: FINGER });
  expect(await rest(), 'a swipe that begins on a name').toMatchObject({ view: 'sea', focused: 'reef' });
  await page.waitForSelector('#place-reef:not([hidden])');
  // The finger slides to the edge of the screen.
  await hand.drag([await name(), { x: 329, y: 300 }], { finger: FINGER });
  expect(await rest()).toMatchObject({ view: 'sea', focused: 'main' });

  await page.waitForSelector('#place-main:not([hidden])');
  const tapped = await name();
  await hand.drag([tapped, { x: tapped.x + 9, y: tapped.y + 4 }], { steps: 2, finger: FINGER });
  await page.waitForFunction(() => __islandWorld.view === 'island');
  await rest();
  await page.waitForSelector('#place-garden:not([hidden])');
  const garden = await app.middle('#place-garden');
  await hand.drag([garden, { x: garden.x + 40, y: garden.y + 30 }], { steps: 4, finger: FINGER });
  await app.pass(500);
  expect(await page.isHidden('#activity-shell')).toBe(true);
  await hand.tap(await app.middle('#place-garden'), FINGER);
  await page.waitForSelector('#activity-shell:not([hidden])');
  await hand.up(THUMB);
});

test('who pats a name means the way to the island, not the game that shows there next', async () => {
  await launch({ ...PHONE, calm: true });
  await app.page.waitForSelector('#place-main:not([hidden])');
  const name = await app.middle('#place-main');
  await app.hand.pat(name, 8);
  expect(await rest()).toMatchObject({ view: 'island' });
  await app.pass(500);
  expect(await app.page.isHidden('#activity-shell')).toBe(true);
});

test('the names of an island ride along while it is moved, and look for better places afterwards', async () => {
  await launch({ ...PHONE, calm: true });
  await app.choose('isle-toys');
  await app.page.waitForFunction(() => __islandWorld.view === 'isle-toys');
  await rest();
  await app.page.waitForSelector('.landmark:not([hidden])');
  const names = () =>
    app.page.evaluate(() =>
      [...document.querySelectorAll<HTMLElement>('.landmark:not([hidden])')].map(name => {
        const { x, y } = name.getBoundingClientRect();
        return { x, y };
      }),
    );
  const at = { x: 165, y: 520 };
  await app.hand.down(at);
  let before = await names();
  expect(before.length).toBe(6);
  for (let step = 1; step <= 12; step++) {
    await app.hand.move({ x: at.x - 6 * step, y: at.y - 2 * step });
    await app.hand.frames(2);
    const now = await names();
    expect(now.length).toBe(before.length);
    // The largest step is the first, since a finger may slide a little before it moves the map.
    const steps = now.map(({ x, y }, i) => Math.hypot(x - before[i].x, y - before[i].y));
    expect(Math.max(...steps)).toBeLessThan(14);
    before = now;
  }
  await app.hand.up();
});

test('the keyboard reaches an island, its stations and the way home', async () => {
  await launch({ ...LAPTOP, calm: true });
  await app.page.waitForSelector('#place-main:not([hidden])', { state: 'attached' });
  await app.page.focus('#place-main');
  await app.page.keyboard.press('Enter');
  await app.page.waitForFunction(() => __islandWorld.view === 'island');
  const { x } = await rest();
  await app.page.waitForFunction(() => document.activeElement?.matches('#world canvas'));
  await app.page.keyboard.press('ArrowRight');
  expect((await navigation()).x).toBeGreaterThan(x);
  await app.page.focus('#place-icecream');
  await app.page.keyboard.press('Enter');
  await app.page.waitForSelector('#activity-shell:not([hidden])');
});

test('an animal answers a tap at once', async () => {
  await launch(LAPTOP);
  const tapped = () => app.page.evaluate(() => __islandWorld.wildlife.find(({ taps }: Animal) => taps > 0));
  // Tries again, since the animal may have moved on before the press.
  while (!(await tapped())) {
    const animal = await app.page.waitForFunction(() =>
      __islandWorld.wildlife.find(({ radius, screenX, screenY }: Animal) => {
        const ashore = ({ x, y }: Point) => Math.hypot(x - screenX, y - screenY) < 110;
        const near = screenX > 60 && screenX < 580 && screenY > 120 && screenY < 380;
        return radius > 0 && near && !__islandWorld.tourCentres.some(ashore);
      }),
    );
    const { screenX, screenY } = (await animal.jsonValue()) as Animal;
    await app.page.mouse.click(screenX, screenY);
    if ((await tapped()) || !(await travels())) continue;
    // Behind the animal lay an island.
    await rest();
    await app.page.keyboard.press('Escape');
    await rest();
  }
  expect((await tapped()).state).not.toBe('roam');
  expect(await navigation()).toMatchObject({ view: 'sea', busy: false });
});
