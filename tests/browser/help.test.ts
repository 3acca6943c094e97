import { afterAll, beforeAll, expect, it } from 'vitest';
import { type App, closeAll, openApp } from './harness';

interface IceCreamState {
  recipe: { flavors: string[] };
}

let app: App;

/** Keeps the help from closing by itself, which could be too soon on a slow machine. */
function keepHelpOpen(): void {
  const { setTimeout } = window;
  window.setTimeout = ((action: () => void, delay?: number, ...given: unknown[]) =>
    setTimeout(action, delay && delay > 5000 ? 200_000 : delay, ...given)) as typeof window.setTimeout;
}

beforeAll(async () => {
  app = await openApp({
    width: 560,
    height: 360,
    map: false,
    async prepare(page) {
      await page.addInitScript(keepHelpOpen);
    },
  });
  await app.start();
  await app.open('icecream');
});
afterAll(closeAll);

it('a child who stops playing is shown where to go on, until the next press', async () => {
  await app.page.waitForSelector('.next-cue-arrow');
  expect(await app.page.textContent('.next-cue-word')).toBe('Drag!');
  await app.page.keyboard.press('a');
  expect(await app.page.isVisible('.next-cue-arrow')).toBe(false);
  await app.page.waitForSelector('.next-cue-arrow');
  await app.hand.tap(await app.control('icecream-flavor-berry'));
  expect(await app.page.isVisible('.next-cue-arrow')).toBe(false);
  await app.waitForState<IceCreamState>(({ recipe }) => recipe.flavors.length === 1);
});

it('a child who moves a finger about for long does not count as waiting', async () => {
  await app.hand.down({ x: 280, y: 60 });
  for (let step = 0; step < 14; step++) {
    await app.hand.move({ x: 280 + 20 * (step % 2), y: 60 });
    await app.page.waitForTimeout(500);
  }
  expect(await app.page.isVisible('.next-cue-arrow')).toBe(false);
  await app.hand.up();
});

it('the help shows the next move over the game, and the next press plays on', async () => {
  await app.page.click('#game-help');
  await app.page.waitForSelector('.has-move .help-ring.next');
  expect(await app.page.getAttribute('#game-help', 'aria-pressed')).toBe('true');
  expect(await app.page.textContent('.help-goal')).toContain('cone');
  await app.hand.tap(await app.control('icecream-flavor-vanilla'));
  await app.waitForState<IceCreamState>(({ recipe }) => recipe.flavors.length === 2);
  await app.page.waitForSelector('.game-help-layer', { state: 'detached' });
  expect(await app.page.getAttribute('#game-help', 'aria-pressed')).toBe('false');
});

it('while the device turns, the rings stay on their controls and the sentence in the picture', async () => {
  await app.page.click('#game-help');
  await app.page.waitForSelector('.has-move .help-ring.next');
  await app.page.setViewportSize({ width: 360, height: 500 });
  const follows = () => {
    const { width } = document.querySelector('#game canvas:last-of-type')!.getBoundingClientRect();
    const controls = __island.game()!.scene.getScenes(true)[0].helpTargets!()!;
    const rings = [...document.querySelectorAll('.help-ring')].map(ring => ring.getBoundingClientRect());
    return (
      width === 360 &&
      rings.length > 0 &&
      rings.every(ring =>
        controls.some(
          ({ x, y }) => Math.hypot(ring.x + ring.width / 2 - x, ring.y + ring.height / 2 - y) < 12,
        ),
      )
    );
  };
  await app.page.waitForFunction(follows);
  const sentence = await app.page.locator('.help-goal').boundingBox();
  expect(sentence!.x).toBeGreaterThan(0);
  await app.page.click('#game-help');
  await app.page.waitForSelector('.game-help-layer', { state: 'detached' });
  expect(app.output.filter(line => !line.startsWith('warning: Island renderer'))).toEqual([]);
});

it('on a phone held sideways the sentence hides nothing of the next move', async () => {
  const phone = await openApp({ width: 844, height: 390, touch: true, map: false, language: 'de' });
  await phone.start();
  for (const id of ['bubbles', 'g-orchard-pollinate', 'g-cloud-balloon', 'g-jungle-choir']) {
    await phone.open(id);
    await phone.press('#game-help');
    await phone.page.waitForSelector('.has-move .help-ring.next');
    await phone.hand.frames(3);
    const hidden = await phone.page.evaluate(() => {
      const sentence = document.querySelector('.help-goal')!.getBoundingClientRect();
      return [...document.querySelectorAll('.help-ring.next')].filter(ring => {
        const { left, right, top, bottom } = ring.getBoundingClientRect();
        return (
          left < sentence.right && right > sentence.left && top < sentence.bottom && bottom > sentence.top
        );
      }).length;
    });
    expect(hidden, id).toBe(0);
    await phone.back();
  }
  await phone.close();
});

it('on a narrow screen the word for the next move does not hide where the move leads', async () => {
  const phone = await openApp({ width: 320, height: 1024, touch: true, map: false, language: 'bg' });
  await phone.start();
  for (const id of ['g-dragon-forge', 'g-blocks']) {
    await phone.open(id);
    await phone.page.waitForSelector('.next-cue-spot');
    await phone.hand.frames(2);
    const [word, goal] = await phone.page.evaluate(() =>
      ['.next-cue-word', '.next-cue-spot'].map(part => {
        const { top, bottom } = document.querySelector(part)!.getBoundingClientRect();
        return { top, bottom };
      }),
    );
    expect(word.bottom, id).toBeLessThanOrEqual(goal.top);
    await phone.back();
  }
  await phone.close();
});
