// Takes pictures of single things into `shots/`, without a build and without playing, and prints what drawing them
// costs. Each argument names a page of `look/`, whose first lines tell what it can show:
//   npm run look -- "critters&show=frog" "makers&kind=boat&phases" pictures
// With `npm run dev`, the same pages open in any browser, such as scripts/look/?critters&show=frog

import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import { chromium } from 'playwright-core';
import { createServer } from 'vite';
import { findChromium, root } from './setup.mjs';

const folder = join(root, 'shots');
mkdirSync(folder, { recursive: true });
const server = await createServer({ root, logLevel: 'warn', server: { port: 0, hmr: false } });
await server.listen();
const browser = await chromium.launch({
  executablePath: findChromium(),
  args: ['--use-angle=swiftshader', '--enable-unsafe-swiftshader'],
});
const page = await browser.newPage({ viewport: { width: 1000, height: 640 } });
page.setDefaultTimeout(180_000);
page.on('console', message => message.type() !== 'debug' && console.log(message.text()));
page.on('pageerror', error => console.log(error.message));
for (const [i, address] of process.argv.slice(2).entries()) {
  await page.goto(`${server.resolvedUrls?.local[0]}scripts/look/?${address}`);
  await page.waitForFunction(() => document.title);
  const path = join(folder, `look-${i}.png`);
  await page.screenshot({ path, fullPage: true });
  console.log(path, address, await page.title());
}
await browser.close();
await server.close();
