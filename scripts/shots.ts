// Takes pictures of the title ("title"), a map view ("sea", "island", "underwater", "isle-…") or an activity
// in three screen shapes: npm run shots -- title icecream isle-toys. They land in shots/.

import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import { type App, closeAll, openApp } from '../tests/browser/harness';
import { root } from './setup.mjs';

const SHAPES = [
  { width: 390, height: 844, touch: true },
  { width: 844, height: 390, touch: true },
  { width: 1280, height: 720, touch: false },
];
const SETTLE_MS = 2500;

async function show(app: App, id: string): Promise<void> {
  if (id === 'title') return;
  await app.start();
  if (id === 'sea') return;
  const place = { island: 'main', underwater: 'reef' }[id] ?? id;
  if (id === place && !id.startsWith('isle-')) return app.open(id);
  await app.choose(place);
  await app.page.waitForFunction(view => __islandWorld.view === view, id);
}

const ids = process.argv.slice(2);
if (ids.length === 0) ids.push('title');
const folder = join(root, 'shots');
mkdirSync(folder, { recursive: true });
for (const id of ids) {
  for (const shape of SHAPES) {
    const app = await openApp(shape);
    await show(app, id);
    await app.page.waitForTimeout(SETTLE_MS);
    const path = join(folder, `${id}-${shape.width}x${shape.height}.png`);
    await app.page.screenshot({ path });
    console.log(path, ...app.output);
    await app.close();
  }
}
await closeAll();
