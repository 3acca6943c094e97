import { mkdirSync, mkdtempSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { dirname, join } from 'node:path';
import { runInNewContext } from 'node:vm';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { listFiles, writeOfflineWorker } from '../../scripts/writeOfflineWorker';
import { removeServiceWorker } from '../../src/shell/serviceWorker';

const folder = mkdtempSync(join(tmpdir(), 'offline-'));

function write(path: string, content: string) {
  mkdirSync(dirname(join(folder, path)), { recursive: true });
  writeFileSync(join(folder, path), content);
}

async function buildWorker() {
  await writeOfflineWorker(folder);
  const script = readFileSync(join(folder, 'sw.js'), 'utf8');
  return { script, cache: script.match(/quillmere-[0-9a-f]{12}/)![0] };
}

beforeAll(() => {
  for (const path of ['index.html', 'ui/back.png', 'assets/_a-1.js', 'assets/BaseActivity-1.js'])
    write(path, path);
  for (const path of ['assets/art-1.js', 'assets/b.js', 'fonts/licenses/noto-sans.txt']) write(path, path);
});

afterAll(() => rmSync(folder, { recursive: true }));

test('the list names every file but the worker, capitals and small letters together', async () => {
  await buildWorker();
  expect(listFiles(folder)).toEqual([
    './assets/art-1.js',
    './assets/b.js',
    './assets/BaseActivity-1.js',
    './assets/_a-1.js',
    './fonts/licenses/noto-sans.txt',
    './index.html',
    './ui/back.png',
  ]);
});

test('the cache gets a new name for any changed byte or name, and only then', async () => {
  const names = [(await buildWorker()).cache];
  names.push((await buildWorker()).cache);
  write('ui/back.png', 'ui/back.pnG');
  names.push((await buildWorker()).cache);
  renameSync(join(folder, 'assets/b.js'), join(folder, 'assets/c.js'));
  names.push((await buildWorker()).cache);
  expect(names[1]).toBe(names[0]);
  expect(new Set(names).size).toBe(3);
});

type Listener = (event: object) => void;

/** The answer of a sound host. Its pages name the scripts that they need. */
const serve = async (file: string): Promise<Response> => {
  const type = file.endsWith('.html') ? 'text/html' : 'text/plain';
  return new Response(type === 'text/html' ? '<script src="./assets/art-1.js">' : file, {
    headers: { 'Content-Type': type },
  });
};

/** A cache whose `addAll` stores all files or none, as in a browser. */
function standInCache(host: typeof serve) {
  const files = new Map<string, Response>();
  return {
    files,
    async addAll(requests: { url: string }[]) {
      const answers = await Promise.all(requests.map(({ url }) => host(url)));
      if (!answers.every(({ ok }) => ok)) throw new TypeError('a file is missing');
      requests.forEach(({ url }, index) => void files.set(url, answers[index]));
    },
    match: async (url: string) => files.get(url),
    put: async (url: string, answer: Response) => void files.set(url, answer),
  };
}

/** Runs the built worker with stand-ins for all that a browser gives it. */
async function startWorker(origin: string, host = serve) {
  const { script, cache } = await buildWorker();
  const listeners: Record<string, Listener> = {};
  const stored = new Set([cache, 'quillmere-old', 'someone-elses']);
  const windows = [{ url: `${origin}/`, navigate: vi.fn(async () => Promise.reject(new Error('gone'))) }];
  const { files, ...store } = standInCache(host);
  const caches = {
    open: vi.fn(async (name: string) => {
      stored.add(name);
      return store;
    }),
    keys: async () => [...stored],
    delete: async (name: string) => stored.delete(name),
    match: async () => undefined,
  };
  const self = {
    location: { origin },
    registration: { unregister: vi.fn() },
    clients: { claim: vi.fn(), matchAll: async () => windows },
    skipWaiting: vi.fn(),
    addEventListener: (type: string, listener: Listener) => {
      listeners[type] = listener;
    },
  };
  runInNewContext(script, {
    self,
    caches,
    URL,
    // Node's own `Request` refuses addresses such as "./index.html".
    Request: class {
      constructor(readonly url: string) {}
    },
    Response,
    fetch: (asked: string | { url: string }) => host(typeof asked === 'string' ? asked : asked.url),
  });
  const live = async (type: string) => {
    let work: unknown;
    listeners[type]({ waitUntil: (given: unknown) => (work = given) });
    await work;
  };
  const answer = (url: string, method = 'GET') => {
    let given: Promise<Response> | undefined;
    const respondWith = (response: Promise<Response>) => {
      given = response;
    };
    listeners.fetch({ request: { url, method }, respondWith });
    return given;
  };
  const answers = (url: string, method?: string) => answer(url, method) !== undefined;
  return { self, caches, stored, files, windows, cache, live, answer, answers };
}

test('the worker answers for its own files only', async () => {
  const { answers } = await startWorker('https://play.test');
  expect(answers('https://play.test/anything?else')).toBe(true);
  expect(answers('https://play.test/counts', 'POST')).toBe(false);
  expect(answers('https://elsewhere.test/icon.png')).toBe(false);
});

test('where the browser cannot look into its storage, the network answers', async () => {
  const { caches, answer } = await startWorker('https://play.test', async () => new Response('from afar'));
  caches.match = () => Promise.reject(new Error('broken'));
  expect(await (await answer('https://play.test/index.html'))?.text()).toBe('from afar');
});

test('a new release takes over when all of its files have come, however late', async () => {
  let arrive = () => {};
  const late = new Promise<void>(done => {
    arrive = done;
  });
  const { self, files, live } = await startWorker('https://play.test', async file => {
    if (file.endsWith('.png')) await late;
    return serve(file);
  });
  const installed = live('install');
  await new Promise(done => setTimeout(done, 20));
  expect(self.skipWaiting).not.toHaveBeenCalled();
  arrive();
  await installed;
  expect(self.skipWaiting).toHaveBeenCalled();
  expect([...files.keys()].sort()).toEqual(listFiles(folder).sort());
});

test.each([
  ['a file is missing', '.png', new Response('', { status: 404 })],
  [
    'a page comes in place of a script',
    'art-1.js',
    new Response('', { headers: { 'Content-Type': 'text/html' } }),
  ],
  ['the page is one of another release', '.html', new Response('<script src="./assets/art-2.js">')],
])('a release of which %s is not kept at all', async (_, wrong, answer) => {
  const host = async (file: string) => (file.endsWith(wrong) ? answer : serve(file));
  const { self, stored, cache, live } = await startWorker('https://play.test', host);
  await expect(live('install')).rejects.toThrow();
  expect(stored).not.toContain(cache);
  expect(self.skipWaiting).not.toHaveBeenCalled();
});

test('inside a native app the worker stores nothing and removes itself', async () => {
  // In a web build the native app's address is empty, so an empty one makes the worker believe it is in the app.
  const { self, caches, stored, windows, live, answers } = await startWorker('');
  await live('install');
  expect(caches.open).not.toHaveBeenCalled();
  expect(self.skipWaiting).toHaveBeenCalled();
  await live('activate');
  expect([...stored]).toEqual(['someone-elses']);
  expect(self.registration.unregister).toHaveBeenCalled();
  expect(windows[0].navigate).toHaveBeenCalledWith('/');
  expect(answers('https://play.test/')).toBe(false);
});

test('the page removes our worker and caches, and reloads only if that worker answered for it', async () => {
  const worker = (scriptURL: string) => ({ scriptURL }) as ServiceWorker;
  const ours = worker('https://play.test/sw.js?v=1');
  const foreign = worker('https://play.test/other/sw.js');
  for (const controller of [ours, foreign, null]) {
    const registrations = [{ waiting: ours }, { active: foreign }].map(workers => ({
      active: null,
      waiting: null,
      installing: null,
      ...workers,
      unregister: vi.fn(),
    }));
    const container = { controller, getRegistrations: async () => registrations };
    const stored = new Set(['quillmere-1', 'quillmere-2', 'someone-elses']);
    const caches = { keys: async () => [...stored], delete: async (name: string) => stored.delete(name) };
    const reload = vi.fn();
    await removeServiceWorker(
      container as unknown as ServiceWorkerContainer,
      caches as unknown as CacheStorage,
      'https://play.test/?critters',
      reload,
    );
    expect(registrations.map(({ unregister }) => unregister.mock.calls.length)).toEqual([1, 0]);
    expect([...stored]).toEqual(['someone-elses']);
    expect(reload).toHaveBeenCalledTimes(controller === ours ? 1 : 0);
  }
});
