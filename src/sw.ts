// The offline worker: it keeps every file of the game in one cache, so that a page starts in an aeroplane.
// Runs on a thread of its own; the build gives it the list of files and the cache's name.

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

/** "quillmere-" and the build's tag. */
declare const CACHE: string;
/** Every file of the game but this worker, as "./path". */
declare const FILES: string[];
declare const self: WorkerScope;

/** By a name of its own: the build writes the whole list wherever its word stands. */
const files = new Set(FILES);
const START_PAGE = './index.html';
/** For so long after a page load no new release takes over: the page is still fetching its scripts. */
const STARTING_MS = 4000;

/** Where a native app serves its own files, no worker is wanted: an old one only removes itself. */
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

/** All of them, or none. */
async function storeFiles(): Promise<void> {
  const pages = [...files].filter(file => file.endsWith('.html'));
  const others = [...files].filter(file => !pages.includes(file));
  const readPages = await Promise.all(pages.map(readPage));
  const cache = await caches.open(CACHE);
  // Files outside assets/ keep their names from build to build: the browser asks whether its own copy is still good.
  await cache.addAll(
    others.map(file => new Request(file, { cache: file.startsWith('./assets/') ? 'default' : 'no-cache' })),
  );
  await Promise.all(pages.map((page, index) => cache.put(page, readPages[index])));
}

/** A host may hand out this worker already, but still the pages of the last release: their scripts are gone. */
async function readPage(file: string): Promise<Response> {
  const page = await fetch(file, { cache: 'no-cache' });
  const text = await page.text();
  const named = text.match(/\.\/assets\/[\w.-]+/g);
  if (!page.ok || !named?.every(asset => files.has(asset))) throw new Error(`${file} is of no use`);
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

/** The network is asked only for what is not stored. A page load that finds neither starts the game. */
async function answer(request: Request): Promise<Response> {
  const stored = await findStored(request);
  if (stored) return stored;
  try {
    return await fetch(request);
  } catch (error) {
    const start = request.mode === 'navigate' && (await caches.match(START_PAGE));
    if (start) return start;
    throw error;
  }
}

/** A folder's address means the page that lies in it; what follows a page's name is the page's own affair. */
function findStored({ url, mode }: Request): Promise<Response | undefined> {
  const address = new URL(url);
  address.pathname = address.pathname.replace(/\/$/, '/index.html');
  // Hosts may vary an answer by what was asked along with it, but each file is stored only once.
  return caches.match(address, { ignoreSearch: mode === 'navigate', ignoreVary: true });
}
