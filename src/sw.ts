// The offline worker: it keeps every file of the game in one cache, so that the game also starts without a network.
// It runs on a thread of its own. The build writes the cache's name and the list of files above this code.

import { nativeShell } from './core/nativeShell';

interface LifeEvent extends Event {
  waitUntil(work: Promise<unknown>): void;
}

interface RequestEvent extends LifeEvent {
  request: Request;
  respondWith(answer: Promise<Response>): void;
}

interface WorkerScope {
  location: Location;
  registration: ServiceWorkerRegistration;
  clients: { claim(): Promise<void>; matchAll(options: { type: 'window' }): Promise<WindowClient[]> };
  skipWaiting(): Promise<void>;
  addEventListener(type: 'install' | 'activate', listener: (event: LifeEvent) => void): void;
  addEventListener(type: 'fetch', listener: (event: RequestEvent) => void): void;
}

interface WindowClient {
  url: string;
  navigate(url: string): Promise<unknown>;
}

/** The cache's name: "quillmere-" and the build's tag, which is different for every release. */
declare const CACHE: string;
/** Every file of the game except this worker, as "./path". */
declare const FILES: string[];
declare const self: WorkerScope;

const START_PAGE = './index.html';
/** No new release takes over this soon after a page load, since the page is still fetching its scripts. */
const STARTING_MS = 4000;

/** A native app serves its own files: there the worker stores nothing and only removes itself. */
const NATIVE = self.location.origin === nativeShell.localAssetOrigin;

self.addEventListener('install', event => event.waitUntil(install()));
self.addEventListener('activate', event => event.waitUntil(activate()));
self.addEventListener('fetch', event => {
  const { request } = event;
  if (NATIVE || request.method !== 'GET' || new URL(request.url).origin !== self.location.origin) return;
  event.respondWith(answer(request));
  if (request.mode === 'navigate') event.waitUntil(new Promise(done => setTimeout(done, STARTING_MS)));
});

async function install(): Promise<void> {
  if (!NATIVE) await storeFiles();
  await self.skipWaiting();
}

/** Stores all files of the release, or none if one of them fails. */
async function storeFiles(): Promise<void> {
  try {
    const pages = FILES.filter(isPage);
    const others = FILES.filter(file => !isPage(file));
    const readPages = await Promise.all(pages.map(readPage));
    const cache = await caches.open(CACHE);
    // "no-cache" makes the browser check its own copies: many files keep their names when their content changes.
    await cache.addAll(others.map(file => new Request(file, { cache: 'no-cache' })));
    await Promise.all(others.map(file => refusePage(cache, file)));
    await Promise.all(pages.map((page, index) => cache.put(page, readPages[index])));
  } catch (error) {
    await caches.delete(CACHE);
    throw error;
  }
}

const isPage = (file: string) => file.endsWith('.html');

/** Refuses a file that came as a page: many hosts send their start page in place of a missing file. */
async function refusePage(cache: Cache, file: string): Promise<void> {
  const type = (await cache.match(file))?.headers.get('Content-Type');
  if (type?.startsWith('text/html')) throw new Error(`${file} came as a page`);
}

/** Refuses a page of the last release, which a host may still send beside this worker: its scripts are gone. */
async function readPage(file: string): Promise<Response> {
  const page = await fetch(file, { cache: 'no-cache' });
  const text = await page.text();
  const named = text.match(/\.\/assets\/[\w.-]+/g);
  if (!page.ok || !named?.every(asset => FILES.includes(asset))) throw new Error(`${file} is of no use`);
  // Some hosts redirect a page to a shorter address, and a redirected response cannot answer a page load.
  return new Response(text, page);
}

async function activate(): Promise<void> {
  const old = (await caches.keys()).filter(
    name => name.startsWith('quillmere-') && (NATIVE || name !== CACHE),
  );
  await Promise.all(old.map(name => caches.delete(name)));
  await self.clients.claim();
  if (!NATIVE) return;
  const windows = await self.clients.matchAll({ type: 'window' });
  await self.registration.unregister();
  await Promise.allSettled(windows.map(window => window.navigate(window.url)));
}

/** Answers from the cache, else from the network. A page load that fails in both gets the start page. */
async function answer(request: Request): Promise<Response> {
  const isPageLoad = request.mode === 'navigate';
  const stored = await findStored(fileAddress(request.url), isPageLoad);
  if (stored) return stored;
  try {
    return await fetch(request);
  } catch (error) {
    const start = isPageLoad && (await findStored(START_PAGE));
    if (start) return start;
    throw error;
  }
}

/** The address, with "index.html" added if it names a folder. */
function fileAddress(url: string): URL {
  const address = new URL(url);
  address.pathname = address.pathname.replace(/\/$/, '/index.html');
  return address;
}

/** The stored file, if there is one and the storage works. For a page load, the query after the name is ignored. */
async function findStored(file: URL | string, isPageLoad = true): Promise<Response | undefined> {
  try {
    // A host's "Vary" header is ignored, too: each file is stored only once.
    return await caches.match(file, { cacheName: CACHE, ignoreSearch: isPageLoad, ignoreVary: true });
  } catch {
    return undefined;
  }
}
