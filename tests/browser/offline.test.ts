// One family's browser over several releases of the game, on a host that comes and goes.

import { cpSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { createServer, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { listFiles, writeOfflineWorker } from '../../scripts/writeOfflineWorker';
import { type App, builtFolder, closeAll, openApp } from './harness';
import { type Served, serveFolder } from './serve';

const folder = mkdtempSync(join(tmpdir(), 'offline-'));
const SOUND = './audio/ui-tap.mp3';

let files: Served;
let host: Server;
let address: string;
let app: App;

/** Habits of real hosts: the start page moves to the bare address, and now and then it does not come at all. */
const habits = { movesStartPage: true, trouble: '' };

/**
 * Serves the folder. Browsers may keep a file for an hour, but no script and no catalog, so that those of an old
 * release are truly gone.
 */
async function openHost(port = 0): Promise<void> {
  host = createServer(async (request, response) => {
    if (request.url === '/' && habits.trouble === 'silence') return;
    if (request.url === '/' && habits.trouble === 'error') {
      response.writeHead(503).end();
      return;
    }
    if (request.url === '/index.html' && habits.movesStartPage) {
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
  await new Promise<void>(ready => host.listen(port, 'localhost', ready));
  address = `http://localhost:${(host.address() as AddressInfo).port}/`;
}

async function closeHost(): Promise<void> {
  const closed = new Promise(done => host.close(done));
  host.closeAllConnections();
  await closed;
}

/** The names of the browser's caches, and what lies in ours: each file's path. */
function stored(): Promise<{ names: string[]; paths: string[] }> {
  return app.page.evaluate(async () => {
    const names = await caches.keys();
    const ours = await caches.open(names.find(name => name.startsWith('quillmere-'))!);
    const paths = (await ours.keys()).map(({ url }) => `.${new URL(url).pathname}`);
    return { names, paths };
  });
}

/** Looks for a new release and waits until its worker is in charge, or has been turned away. */
function update(): Promise<string> {
  return app.page.evaluate(async () => {
    const registration = (await navigator.serviceWorker.getRegistration())!;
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
  await openHost(Number(new URL(address).port));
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

test('a page older than the newest release reloads itself when an activity will not open', async () => {
  await app.page.reload();
  await app.start();
  renameScripts();
  await writeOfflineWorker(folder);
  expect(await update()).toBe('activated');
  await app.choose('garden');
  await app.press('.retry');
  await app.start();
  await app.open('garden');
});

test('a language whose texts went with an old release is spoken by the newest', async () => {
  await app.page.reload();
  renameScripts();
  await writeOfflineWorker(folder);
  expect(await update()).toBe('activated');
  await app.press('#home-language');
  await app.page.selectOption('#language', 'cs');
  await app.page.waitForSelector('html[lang="cs"] #start-button');
  expect(await app.page.$('.language-error')).toBeNull();
});

test('a plain visit after a release shows the game, also where the browser has kept the old page', async () => {
  habits.movesStartPage = false;
  const visit = async (path = '') => {
    await app.page.goto('about:blank');
    await app.page.goto(address + path);
    await app.page.waitForSelector('#start-button');
  };
  await visit();
  await visit('index.html');
  renameScripts();
  await writeOfflineWorker(folder);
  expect(await update()).toBe('activated');
  await visit();
  await visit('index.html');
  habits.movesStartPage = true;
  await visit('index.html');
});

test.each(['silence', 'error'])('where the page does not come, the stored game starts: %s', async trouble => {
  habits.trouble = trouble;
  await app.page.goto(address);
  await app.page.waitForSelector('#start-button');
  habits.trouble = '';
});

/** Gives every script and catalog a new name, as a release does that changes them all. */
function renameScripts(): void {
  const texts = listFiles(folder).filter(file => /\.(js|json|html|css)$/.test(file));
  const renamed = (text: string) => text.replace(/(-[\w-]{8,})(\.js|\.json)\b/g, '$1x$2');
  for (const file of texts) {
    const content = readFileSync(join(folder, file), 'utf8');
    rmSync(join(folder, file));
    writeFileSync(join(folder, renamed(file)), renamed(content));
  }
}
