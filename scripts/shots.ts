// Takes pictures of the built game into `shots/`, in three screen shapes: of the title screen ("title"), of the map
// ("sea", "island", "underwater", "isle-…"), of dialogs ("language", "book", "parents") and of activities. "memory+6"
// plays six moves by the help first:
//   npm run shots -- title icecream memory+6 isle-toys
//   npm run shots -- --shape=390x844 --language=fi drawing+10

import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import { type App, closeAll, openApp } from '../tests/browser/harness';
import { playByHelp } from '../tests/browser/helpPlayer';
import { root } from './setup.mjs';

const SHAPES = ['390x844', '844x390', '1280x720'];
/** How long a picture comes to rest. The map needs longer, since it draws meanwhile, at a few frames a second. */
const SETTLE_MS = { view: 2500, activity: 1200 };

const DIALOGS = new Map([
  ['language', '.language-button'],
  ['book', '.book'],
  ['parents', '.parents'],
]);

const words = process.argv.slice(2);
const option = (name: string) =>
  words.filter(word => word.startsWith(`--${name}=`)).map(word => word.slice(name.length + 3));
const wanted = option('shape');
const [language] = option('language');
const shapes = wanted.length ? wanted : SHAPES;
const subjects = words.filter(word => !word.startsWith('--'));
if (subjects.length === 0) subjects.push('title');
const isView = (subject: string) =>
  DIALOGS.has(subject) || /^(title|sea|island|underwater|isle-.*)$/.test(subject);
const folder = join(root, 'shots');
mkdirSync(folder, { recursive: true });

for (const shape of shapes) {
  const [width, height] = shape.split('x').map(Number);
  const screen = { width, height, touch: Math.min(width, height) < 600, language };

  for (const view of subjects.filter(isView)) {
    const app = await openApp({ ...screen, pictures: true });
    await showView(app, view);
    await app.page.waitForTimeout(SETTLE_MS.view);
    await shoot(app, `${view}-${shape}`);
    await app.close();
  }

  const activities = subjects.filter(subject => !isView(subject));
  if (activities.length === 0) continue;
  // One page for all activities. It has no map, draws only for the pictures, and opens no reward dialogs, since it has
  // all stickers already.
  const stickers = activities.map(activity => activity.split('+')[0]);
  const app = await openApp({ ...screen, map: false, settings: { stickers } });
  await app.start();
  for (const activity of activities) {
    const [id, moves = 0] = activity.split('+');
    await app.open(id);
    await playByHelp(app, id, { moves: Number(moves), until: isCompleted });
    await app.page.waitForTimeout(SETTLE_MS.activity);
    await app.drawOnce();
    await shoot(app, `${activity}-${shape}`);
    await app.back();
  }
  await app.close();
}
await closeAll();

/** Whether the sticker has been granted. Runs in the page. */
function isCompleted(): boolean {
  const scene = __island.game()?.scene.getScenes(true)[0] as { completed?: boolean } | undefined;
  return Boolean(scene?.completed);
}

async function showView(app: App, view: string): Promise<void> {
  if (view === 'title') return;
  await app.start();
  if (view === 'sea') return;
  const dialog = DIALOGS.get(view);
  if (dialog) return app.press(`#topbar ${dialog}`);
  await app.choose({ island: 'main', underwater: 'reef' }[view] ?? view);
  await app.page.waitForFunction(name => __islandWorld.view === name, view);
}

async function shoot(app: App, name: string): Promise<void> {
  const path = join(folder, `${name}.png`);
  await app.page.screenshot({ path });
  console.log(path, ...app.output.splice(0));
}
