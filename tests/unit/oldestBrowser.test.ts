import { build, type Rolldown } from 'vite';
import { expect, test } from 'vitest';
import { oldestBrowser } from '../../scripts/oldestBrowser';

const SCRIPT = 'virtual-script';

/** Builds a script in the same way as the game. */
async function built(code: string): Promise<string> {
  const script = { name: 'script', resolveId: () => SCRIPT, load: () => code };
  const { output } = (await build({
    configFile: false,
    logLevel: 'silent',
    plugins: [script, oldestBrowser()],
    build: { write: false, rolldownOptions: { input: SCRIPT } },
  })) as Rolldown.RolldownOutput;
  return output[0].code;
}

test('new syntax is translated for old tablets, and missing features are refused', async () => {
  const code = await built('console.log(class { static #one = 1; static { this.two = this.#one } })');
  expect(code).not.toMatch(/static|#one/);
});

test.each([
  'text.replace(/(?<=a)b/, "")',
  'text.match(/[\\p{L}--a]/v)',
  'text.match(/(?i:a)b/)',
  '[2, 1].toSorted()',
  'new Map().values().map(Number)',
  'drawing.roundRect(0, 0, 1, 1, 1)',
  'AbortSignal.timeout(9)',
])('the build refuses %s, which they would stop at', async words => {
  await expect(built(`console.log(${words})`)).rejects.toThrow('Safari 15.4 does not know this');
});

test('a feature that a script checks for may be used', async () => {
  expect(await built('console.log(globalThis.element.checkVisibility?.())')).toContain('checkVisibility');
});
