// The offline worker: it keeps every file of the game in one cache, so that a page starts in an aeroplane.
// Runs on a thread of its own; the build gives it the list of files and the cache's name.

import { nativeShell } from './core/nativeShell';

interface LifeEvent extends Event {
  waitUntil(work: Promise<unknown>): void;
}

interface RequestEvent extends Event {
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

const START_PAGE = './index.html';
/** On a line that brings no page for so long the stored one is shown. */
const PAGE_PATIENCE_MS = 3000;

/** Where a native app serves its own files, no worker is wanted: an old one only removes itself. */
const NATIVE = self.location.origin === nativeShell.localAssetOrigin;

self.addEventListener('install', event => event.waitUntil(install()));
self.addEventListener('activate', event => event.waitUntil(activate()));
self.addEventListener('fetch', event => {
  const { request } = event;
  if (NATIVE || request.method !== 'GET' || new URL(request.url).origin !== self.location.origin) return;
  event.respondWith(answer(request));
});

async function install(): Promise<void> {
  if (!NATIVE) await storeFiles(FILES);
  await self.skipWaiting();
}

async function storeFiles(files: string[]): Promise<void> {
  const cache = await caches.open(CACHE);
  // Files outside assets/ keep their names from build to build: the browser asks whether its own copy is still good.
  await cache.addAll(
    files.map(file => new Request(file, { cache: file.startsWith('./assets/') ? 'default' : 'no-cache' })),
  );
  // Some hosts redirect a page to a shorter address, and a redirected response cannot answer a page load.
  for (const page of files.filter(file => file.endsWith('.html'))) {
    const stored = await cache.match(page);
    if (stored?.redirected) await cache.put(page, new Response(await stored.blob(), stored));
  }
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

async function answer(request: Request): Promise<Response> {
  if (request.mode === 'navigate') return answerPage(request.url);
  return (await caches.match(request)) ?? fetch(request);
}

/**
 * The host's present page. The browser's own copy may be older than the newest release, whose scripts alone are
 * still to be had. A redirection is the browser's to follow.
 */
async function answerPage(address: string): Promise<Response> {
  const patience = new AbortController();
  const timer = setTimeout(() => patience.abort(), PAGE_PATIENCE_MS);
  const { signal } = patience;
  const page = await fetch(address, { cache: 'no-cache', redirect: 'manual', signal }).catch(() => undefined);
  clearTimeout(timer);
  // From 500 on the host itself is in trouble.
  if (page && page.status < 500) return page;
  const stored = (await caches.match(address)) ?? (await caches.match(START_PAGE));
  return stored ?? page ?? fetch(address, { redirect: 'manual' });
}
