// Tests the offline worker in one browser that stays open over several releases, while the host fails now and then. The
// tests build on one another.

import { cpSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { createServer, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { listFiles, writeOfflineWorker } from '../../scripts/writeOfflineWorker';
import { App, builtFolder, closeAll, openApp } from './harness';
import { type Served, serveFolder } from './serve';

const folder = mkdtempSync(join(tmpdir(), 'offline-'));
const SOUND = './audio/ui-tap.mp3';

let files: Served;
let server: Server;
let address: string;
let app: App;

/**
 * How the host behaves. Real hosts redirect the start page to the bare address, and send some files late, wrong or
 * never.
 */
const host = {
  movesStartPage: true,
  trouble: undefined as undefined | { with: RegExp; status?: number; text?: string },
};

/**
 * Starts the host. It lets browsers cache a file for an hour, except scripts and catalogs: so those of an old release
 * are really gone.
 */
async function openHost(port = 0): Promise<void> {
  server = createServer(async (request, response) => {
    const { trouble } = host;
    if (trouble?.with.test(request.url!)) {
      const { status, text } = trouble;
      if (status) response.writeHead(status, { 'Content-Type': 'text/html' }).end(text ?? 'Sorry');
      return;
    }
    if (request.url === '/index.html' && host.movesStartPage) {
      response.writeHead(302, { Location: '/' }).end();
      return;
    }
    const answer = await fetch(new URL(request.url!, files.url));
    response.writeHead(answer.status, {
      'Content-Type': answer.headers.get('Content-Type') ?? 'text/plain',
      'Cache-Control': /\.js(on)?$/.test(request.url!) ? 'no-store' : 'max-age=3600',
    });
    response.end(Buffer.from(await answer.arrayBuffer()));
  });
  await new Promise<void>(ready => server.listen(port, 'localhost', ready));
  address = `http://localhost:${(server.address() as AddressInfo).port}/`;
}

async function closeHost(): Promise<void> {
  const closed = new Promise(done => server.close(done));
  server.closeAllConnections();
  await closed;
}

/** The names of all caches in the browser, and the paths of the files in the game's own. */
function stored(): Promise<{ names: string[]; paths: string[] }> {
  return app.page.evaluate(async () => {
    const names = await caches.keys();
    const ours = await caches.open(names.find(name => name.startsWith('quillmere-'))!);
    const paths = (await ours.keys()).map(({ url }) => `.${new URL(url).pathname}`);
    return { names, paths };
  });
}

/** Looks for a new release, and waits until its worker has taken over or was refused. */
function update(): Promise<string> {
  return app.page.evaluate(async () => {
    const registration = (await navigator.serviceWorker.getRegistration())!;
    // Soon after a visit the browser looks for a release by itself. `update` joins a look that is under way, even if it
    // began before the release was there. After another call, such as `register`, it begins a look of its own.
    navigator.serviceWorker.register('sw.js');
    await registration.update();
    const worker = registration.installing ?? registration.waiting ?? registration.active!;
    while (!['activated', 'redundant'].includes(worker.state)) {
      await new Promise(changed => worker.addEventListener('statechange', changed, { once: true }));
    }
    return worker.state;
  });
}

const lastByteOfSound = () =>
  app.page.evaluate(async sound => new Uint8Array(await (await fetch(sound)).arrayBuffer()).at(-1), SOUND);

beforeAll(async () => {
  cpSync(builtFolder, folder, { recursive: true });
  files = await serveFolder(folder);
  await openHost();
  app = await openApp({ url: address, map: false, offlineWorker: true });
  await app.page.waitForFunction(() => navigator.serviceWorker.controller?.state === 'activated');
});

afterAll(async () => {
  await closeAll();
  await closeHost();
  await files.close();
  rmSync(folder, { recursive: true });
});

test('the first visit stores every file', async () => {
  const { names, paths } = await stored();
  expect(names).toEqual([expect.stringMatching(/^quillmere-[0-9a-f]{12}$/)]);
  expect(paths.sort()).toEqual(listFiles(folder).sort());
});

test('without a network every address starts the game, every language is there, and an activity plays', async () => {
  await closeHost();
  try {
    for (const path of ['', 'index.html', '?critters']) {
      await app.page.goto(address + path);
      await app.page.waitForSelector('#start-button');
    }
    for (const code of ['de', 'en-GB']) {
      await app.press('#home-language');
      await app.page.selectOption('#language', code);
      await app.page.waitForSelector(`html[lang="${code}"]`);
      await app.page.keyboard.press('Escape');
    }
    await app.start();
    await app.open('garden');
    expect(await app.state()).toBeTruthy();
    expect(await app.page.evaluate(() => fetch('./unlisted').then(String, () => 'failed'))).toBe('failed');
  } finally {
    await openHost(Number(new URL(address).port));
  }
});

test('a new release replaces the old one and leaves foreign caches alone', async () => {
  await app.page.evaluate(() => caches.open('someone-elses'));
  const before = await stored();
  const sound = readFileSync(join(folder, SOUND));
  sound[sound.length - 1] ^= 1;
  writeFileSync(join(folder, SOUND), sound);
  await writeOfflineWorker(folder);
  expect(await update()).toBe('activated');
  const after = await stored();
  expect(after.names).toEqual(['someone-elses', expect.stringMatching(/^quillmere-/)]);
  expect(after.names).not.toContain(before.names[0]);
  expect(await lastByteOfSound()).toBe(sound.at(-1));
});

test('a release that lacks a file is turned away', async () => {
  const before = await stored();
  const sound = readFileSync(join(folder, SOUND));
  writeFileSync(join(folder, 'icon.png'), 'new');
  await writeOfflineWorker(folder);
  rmSync(join(folder, SOUND));
  expect(await update()).toBe('redundant');
  expect((await stored()).paths).toEqual(before.paths);
  expect(await lastByteOfSound()).toBe(sound.at(-1));
  writeFileSync(join(folder, SOUND), sound);
});

test('a release that takes over while the game is open leads on to the game that the child chooses', async () => {
  await app.page.reload();
  await app.start();
  await release();
  await app.choose('garden');
  await app.plays();
  await app.back();
  await app.open('memory');
  await app.page.reload();
  await app.page.waitForSelector('#start-button');
});

test('no release takes over while a page is fetching its scripts', async () => {
  await app.page.reload();
  await release();
  expect(await app.page.evaluate(() => performance.now())).toBeGreaterThan(3900);
});

test('a language whose texts went with an old release is spoken by the newest', async () => {
  await app.page.reload();
  await release();
  await app.press('#home-language');
  await app.page.selectOption('#language', 'cs');
  await app.page.waitForSelector('html[lang="cs"] #start-button');
  expect(await app.page.$('.language-error')).toBeNull();
});

/** Checks that every address of the start page leads to a game that plays. */
async function visit(): Promise<void> {
  for (const path of ['', 'index.html', '?critters']) {
    await app.page.goto('about:blank');
    await app.page.goto(address + path);
    await app.page.waitForSelector('#start-button');
  }
  await app.start();
  await app.open('garden');
}

test('a visit after a release shows the game, also where the browser has kept the old page', async () => {
  host.movesStartPage = false;
  await visit();
  await release();
  await visit();
  host.movesStartPage = true;
  await visit();
});

test('half a release is turned away, and the game starts as before', async () => {
  const oldPage = readFileSync(join(folder, 'index.html'), 'utf8');
  for (const trouble of [
    { with: /^\/assets/, status: 503 },
    { with: /^\/(index.html)?$/, status: 200, text: oldPage },
    // Many hosts send their start page in place of a missing file.
    { with: /^\/assets\/phaser/, status: 200, text: oldPage },
  ]) {
    // Each trouble has a release of its own. Of a single one, the browser's own look could get the first half during one
    // trouble and the other half during the next, and so the whole.
    renameScripts();
    await writeOfflineWorker(folder);
    host.trouble = trouble;
    expect(await update()).toBe('redundant');
    await visit();
  }
  host.trouble = undefined;
  expect(await update()).toBe('activated');
  await visit();
});

test('of two windows the older one shows what is painted in the newer, and takes nothing from it', async () => {
  const old = app;
  await old.open('drawing');
  const recent = new App(await old.page.context().newPage(), false);
  await recent.page.goto(address);
  await recent.start();
  await recent.open('drawing');
  const { x, y } = await recent.control('drawing-paper');
  await recent.hand.drag([
    { x, y },
    { x: x + 40, y: y + 20 },
  ]);
  const gallery = () => old.page.evaluate(() => localStorage.getItem('quillmere-art-gallery-v1'));
  const painted = await gallery();
  expect(painted).toContain('points');
  await old.hide(true);
  await old.hide(false);
  await old.waitForState<{ strokes: unknown[] }>(({ strokes }) => strokes.length === 1);
  await old.back();
  expect(await gallery()).toBe(painted);
  await recent.page.close();
});

// `undefined` means no answer at all. It comes last, since the browser goes on waiting for the worker then.
test.each([404, 429, 503, undefined])(
  'the stored game starts whatever the host answers: %s',
  async status => {
    host.trouble = { with: /./, status };
    await visit();
  },
);

async function release(): Promise<void> {
  renameScripts();
  await writeOfflineWorker(folder);
  expect(await update()).toBe('activated');
}

/** Renames all scripts and catalogs, as a release does that changes them all. */
function renameScripts(): void {
  const texts = listFiles(folder).filter(file => /\.(js|json|html|css)$/.test(file));
  const renamed = (text: string) => text.replace(/(-[\w-]{8,})(\.js|\.json)\b/g, '$1x$2');
  for (const file of texts) {
    const content = readFileSync(join(folder, file), 'utf8');
    rmSync(join(folder, file));
    writeFileSync(join(folder, renamed(file)), renamed(content));
  }
}
