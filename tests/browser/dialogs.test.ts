import { afterAll, afterEach, beforeAll, describe, expect, it, test } from 'vitest';
import { type App, type AppOptions, closeAll, openApp } from './harness';

let app: App;
/** Opens the game without its map, which dialogs don't need, and in a small window, which is much faster. */
const started = async (options: AppOptions = {}) => {
  app = await openApp({ width: 480, height: 320, map: false, ...options });
  await app.start();
};
afterAll(closeAll);

const DIGITS = ['one', 'two', 'three', 'four', 'five', 'six', 'seven', 'eight', 'nine'];
const visible = (selector: string) => app.page.isVisible(selector);
const focused = () => app.page.evaluate(() => document.activeElement?.className ?? '');
const win = (id: string) =>
  app.page.evaluate(detail => dispatchEvent(new CustomEvent('island:reward', { detail })), id);

/** What a screen reader finds in the open dialog. Checks that every control has a name. */
async function heard(): Promise<string> {
  const tree = await app.page.locator('#modal-root').ariaSnapshot();
  expect(tree).not.toMatch(/^\s*- (button|combobox|dialog|group|link|region|slider|switch)( \[.*\])*:?$/m);
  return tree;
}

async function solveGate(): Promise<void> {
  const code = ((await app.page.textContent('.gate-code')) ?? '').split(', ');
  for (const word of code) await app.page.click(`[data-digit="${DIGITS.indexOf(word) + 1}"]`);
}

describe('from the top bar', () => {
  beforeAll(() => started({ calm: true, settings: { languageChoice: 'en-GB', stickers: ['drawing'] } }));
  afterEach(() => app.page.keyboard.press('Escape'));
  afterAll(() => app.close());

  it('the gate takes its digits only in their order, and returns the focus where it was', async () => {
    await app.press('#topbar .parents');
    expect(await heard()).toContain('group "Number keys"');
    const [first, second] = ((await app.page.textContent('.gate-code')) ?? '').split(', ');
    await app.page.click(`[data-digit="${DIGITS.indexOf(first) + 1}"]`);
    await app.page.click(`[data-digit="${DIGITS.indexOf(second) + 1}"]`);
    expect(await app.page.locator('.gate-dots .on').count()).toBe(2);
    await app.page.click(`[data-digit="${DIGITS.indexOf(first) + 1}"]`);
    expect(await app.page.locator('.gate-dots .on').count()).toBe(0);
    await solveGate();
    expect(await heard()).toContain('switch "Calm motion"');
    expect(await visible('#analytics')).toBe(false);
    await app.page.click('.done');
    expect(await focused()).toContain('parents');
  });

  it('the book opens where it was left and works by keyboard alone', async () => {
    await app.page.focus('#topbar .book');
    await app.page.keyboard.press('Enter');
    expect(await heard()).toContain('button "Next island"');
    expect(await app.page.locator('.treasure.found').count()).toBe(1);
    expect(await app.page.isDisabled('.book-prev')).toBe(true);
    await app.page.focus('.book-next');
    for (let page = 0; page < 9; page++) await app.page.keyboard.press('Enter');
    expect(await app.page.isDisabled('.book-next')).toBe(true);
    const title = await app.page.textContent('.book-paging b');
    await app.page.keyboard.press('Escape');
    expect(await visible('.modal')).toBe(false);
    await app.page.keyboard.press('Enter');
    expect(await app.page.textContent('.book-paging b')).toBe(title);
    await app.page.focus('.modal-close');
    await app.page.keyboard.press('Shift+Tab');
    await app.page.keyboard.press('Tab');
    expect(await focused()).toContain('modal-close');
  });

  it('a language that cannot be saved goes back and says so; one that can holds at once', async () => {
    await app.press('#topbar .language-button');
    expect(await heard()).toContain('combobox "Language"');
    await app.fillStorage();
    await app.page.selectOption('#language', 'en-US');
    await app.page.waitForSelector('[role="alert"]');
    expect(await app.page.inputValue('#language')).toBe('en-GB');
    await app.page.reload();
    await app.start();
    await app.press('#topbar .language-button');
    await app.page.selectOption('#language', 'en-US');
    await app.page.waitForSelector('html[lang="en-US"]');
    expect(await app.page.inputValue('#language')).toBe('en-US');
    expect(await app.page.evaluate(() => document.activeElement?.id)).toBe('language');
  });

  it('a dialog closes by its cross or by a press beside the card, but not by the second tap on the button that opened it', async () => {
    await app.page.waitForSelector('#world-shell:not(.arriving)');
    await app.page.clock.install();
    await app.page.clock.pauseAt(Date.now() + 60_000);
    // The page's time stands still, so no frame comes, and `app.hand` would wait for one.
    const lift = () => app.page.mouse.up();
    const beside = { x: 5, y: 160 };
    await app.page.click('#topbar .parents');
    const cross = await app.middle('.modal-close');
    for (const early of [beside, cross]) {
      await app.hand.down(early);
      await lift();
    }
    await app.hand.down(cross);
    await app.page.clock.runFor(700);
    await lift();
    expect(await visible('.modal')).toBe(true);
    // The hand has stopped patting.
    await app.page.clock.runFor(400);
    await app.hand.down({ x: 240, y: 160 });
    await app.hand.move(beside);
    await lift();
    expect(await visible('.modal')).toBe(true);
    await app.page.keyboard.press('Tab');
    expect(await app.page.evaluate(() => document.activeElement?.closest('.modal') !== null)).toBe(true);
    await app.hand.down(beside);
    await lift();
    expect(await visible('.modal')).toBe(false);

    // A second tap on the gate's last number doesn't press anything in the settings, which open there.
    await app.page.clock.runFor(700);
    await app.page.click('#topbar .parents');
    await app.page.clock.runFor(700);
    await solveGate();
    await app.hand.down(await app.middle('.modal-close'));
    await lift();
    expect(await visible('.settings-modal')).toBe(true);
    await app.page.clock.runFor(700);
    await app.hand.down(await app.middle('.modal-close'));
    await lift();
    expect(await visible('.modal')).toBe(false);
  });
});

test('on the narrowest phone all buttons of a dialog stand on its paper, large enough for a finger', async () => {
  await started({ width: 320, height: 568, touch: true, calm: true });
  const misfits: Record<string, string[]> = {};
  const look = async (kind: string) => {
    await app.page.waitForSelector(`.scrim:not(.arriving) .${kind}`);
    misfits[kind] = await app.page.evaluate(() => {
      const modal = document.querySelector('.modal')!;
      const frame = Number.parseFloat(getComputedStyle(modal).borderLeftWidth) + 5;
      const paper = modal.getBoundingClientRect();
      const controls = [...modal.querySelectorAll('button:not(.modal-close), select, input')];
      return controls
        .filter(control => {
          const { left, right, width, height } = control.getBoundingClientRect();
          const isOnPaper = left >= paper.left + frame && right <= paper.right - frame;
          return !isOnPaper || width < 44 || height < 44;
        })
        .map(control => control.id || control.className);
    });
  };
  await app.press('#topbar .language-button');
  await look('language-modal');
  await app.press('.modal-close');
  await app.press('#topbar .book');
  await look('book-modal');
  await app.press('.modal-close');
  await app.press('#topbar .parents');
  await look('gate-modal');
  await solveGate();
  await look('settings-modal');
  await app.press('.modal-close');
  await win('g-boat');
  await look('reward-modal');
  expect(Object.values(misfits).flat()).toEqual([]);
  await app.close();
});

describe('in other scripts', () => {
  afterEach(() => app.close());

  /** Opens the game in a language, but with the American texts: only its digits and its direction are tested. */
  const inLanguage = (code: string): AppOptions => ({
    settings: { language: code, languageChoice: code },
    async prepare(page) {
      await page.route('**/assets/index-*.js', async route => {
        const response = await route.fetch();
        const script = (await response.text()).replace('locales/en-US.json', `locales/${code}.json`);
        await route.fulfill({ response, body: script });
      });
    },
  });
  const directionOf = (selector: string) =>
    app.page.$eval(selector, element => getComputedStyle(element).direction);

  it('the gate writes its digits as the language does', async () => {
    await started(inLanguage('bn'));
    await app.press('#topbar .parents');
    expect(await app.page.locator('.gate-key').allTextContents()).toEqual([...'১২৩৪৫৬৭৮৯']);
  });

  it('dialogs run from right to left with the language, number keys and arrows do not', async () => {
    await started(inLanguage('ar'));
    await app.press('#topbar .parents');
    expect(await directionOf('.gate-modal')).toBe('rtl');
    expect(await directionOf('.gate-keys')).toBe('ltr');
    await app.page.keyboard.press('Escape');
    await app.press('#topbar .book');
    expect(await directionOf('.book-paging')).toBe('ltr');
  });
});

describe('over an activity', () => {
  afterEach(() => app.close());

  it('a first sticker is greeted once, where the child still is; both choices lead on', async () => {
    const notGreeted = async () => {
      await app.pass(900);
      expect(await visible('.reward-modal')).toBe(false);
    };
    await started();
    await app.open('g-boat');
    await win('g-boat');
    await app.leave();
    await notGreeted();
    await app.open('g-boat');
    await win('g-boat');
    await notGreeted();
    await app.back();
    await app.open('g-gears');
    await win('g-gears');
    await app.page.waitForSelector('.reward-modal');
    expect(await focused()).toContain('keep');
    expect(await heard()).toContain('button "Keep playing"');
    await app.page.click('.keep');
    expect(await visible('#activity-shell')).toBe(true);
    await win('g-gears');
    await notGreeted();
    await app.back();
    await app.open('g-lock');
    await win('g-lock');
    await app.page.click('.return');
    expect(await visible('#activity-shell')).toBe(false);
  });

  describe('with fingers on the glass', () => {
    const strokes = async () => (await app.state<{ strokes: unknown[] }>()).strokes.length;
    const greet = async () => {
      await win('drawing');
      await app.page.waitForSelector('.reward-modal');
    };
    const keepPlaying = async () => {
      await app.page.click('.keep');
      await app.stopPatting();
    };
    /** Opens the drawing activity and presses in the middle of its paper. */
    const beginStroke = async (touch: boolean) => {
      await started({ touch });
      await app.open('drawing');
      const paper = await app.page.evaluate(() => {
        const state = __island.game()?.scene.getScenes(true)[0].getState();
        const { bounds } = (state as { canvas: { bounds: DOMRect } }).canvas;
        return { x: bounds.x + bounds.width / 2, y: bounds.y + bounds.height / 2 };
      });
      await app.hand.down(paper);
      await app.waitForState<{ pointer: number | null }>(state => state.pointer !== null);
      return paper;
    };
    const nextStroke = async ({ x, y }: { x: number; y: number }) => {
      await expect.poll(strokes).toBe(1);
      await app.hand.tap({ x: x + 30, y });
      await app.waitForState<{ strokes: unknown[] }>(state => state.strokes.length === 2);
      await expect.poll(() => app.state()).toMatchObject({ pointer: null, feedback: 'painting' });
    };

    it.each([true, false])(
      'a press that is down when a dialog opens is cancelled (touch: %s)',
      async touch => {
        const paper = await beginStroke(touch);
        await greet();
        await expect.poll(() => app.state()).toMatchObject({ pointer: null, feedback: 'cancelled' });
        await app.hand.up();
        expect(await visible('.reward-modal')).toBe(true);
        await keepPlaying();
        await nextStroke(paper);
      },
    );

    it('fingers that outlast the dialog draw nothing more', async () => {
      const paper = await beginStroke(true);
      await app.hand.down({ x: paper.x - 30, y: paper.y }, 1);
      await greet();
      await app.hand.up(1);
      await keepPlaying();
      const { strokes: drawn } = await app.state<{ strokes: unknown[] }>();
      await app.hand.move({ x: paper.x + 20, y: paper.y + 10 });
      await app.hand.up();
      expect(await app.state()).toMatchObject({ strokes: drawn });
      await nextStroke(paper);
    });
  });
});
