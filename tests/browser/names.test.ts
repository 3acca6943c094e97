// Every language's names must fit where the narrowest phone shows them: in the sticker book, and on the buttons that
// replace the map. A long compound word may break only where `shell/longNames` lets it.

import { afterAll, expect, test } from 'vitest';
import { closeAll, openApp } from './harness';

/** These languages need no spaces, and their lines break by rules of their own. */
const WITHOUT_WORD_SPACES = ['ja', 'th', 'zh-Hans', 'zh-Hant'];

afterAll(closeAll);

test('on the narrowest phone no name breaks inside a word, in any language', async () => {
  const app = await openApp({ width: 320, height: 568, touch: true, calm: true, map: false });
  const { page } = app;
  await app.start();
  const broken: Record<string, string[]> = {};
  const open = (button: string) =>
    page.$eval(`#topbar .${button}`, element => (element as HTMLElement).click());
  await open('language-button');
  const codes = await page.$$eval('#language option', options =>
    options.map(option => option.getAttribute('value')!),
  );
  expect(codes).toContain('de');
  for (const code of codes) {
    if (code === 'system' || WITHOUT_WORD_SPACES.includes(code)) continue;
    await open('language-button');
    await page.selectOption('#language', code);
    await page.waitForSelector(`html[lang="${code}"]`);
    await app.hand.frames(2);
    await page.evaluate(() => document.fonts.ready);
    await open('book');
    const words = await page.evaluate(brokenNames);
    if (words.length > 0) broken[code] = words;
  }
  expect(broken).toEqual({});
});

/** Runs in the page: turns all pages of the open book, and finds the words that begin and end on different lines. */
function brokenNames(): string[] {
  const broken = new Set<string>();
  const lineOf = (text: Text, letter: number) => {
    const range = document.createRange();
    range.setStart(text, letter);
    range.setEnd(text, letter + 1);
    // After a soft hyphen the first box is the hyphen's.
    return [...range.getClientRects()].at(-1)?.top;
  };
  const look = () => {
    for (const name of document.querySelectorAll('.pill span, .book-paging b, .treasure small')) {
      const text = name.firstChild as Text;
      for (const { 0: word, index } of text.data.matchAll(/[^\s\u00AD-]+/g))
        if (lineOf(text, index) !== lineOf(text, index + word.length - 1)) broken.add(word);
    }
  };
  const turn = (button: string) => {
    const next = document.querySelector<HTMLButtonElement>(`.${button}:enabled`);
    next?.click();
    return next !== null;
  };
  do look();
  while (turn('book-next'));
  while (turn('book-prev'));
  return [...broken];
}
