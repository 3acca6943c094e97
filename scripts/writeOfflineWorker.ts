// The last step of the build: writes the offline worker, with a list of all files that the build has written.

import { createHash } from 'node:crypto';
import { readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join, relative, sep } from 'node:path';
import { fileURLToPath } from 'node:url';
import { build, type Plugin, type Rolldown } from 'vite';
import { oldestBrowser } from './oldestBrowser.ts';

const SOURCE = fileURLToPath(new URL('../src/sw.ts', import.meta.url));
const WORKER = 'sw.js';

export function offlineWorker(): Plugin {
  return {
    name: 'offline-worker',
    apply: 'build',
    writeBundle: {
      order: 'post',
      sequential: true,
      handler: async ({ dir }) => {
        await writeOfflineWorker(dir!);
      },
    },
  };
}

/** Writes the worker into the folder. Its first lines list the folder's files. */
export async function writeOfflineWorker(folder: string): Promise<void> {
  const built = await build({
    configFile: false,
    logLevel: 'warn',
    plugins: [oldestBrowser()],
    build: {
      write: false,
      copyPublicDir: false,
      rolldownOptions: { input: SOURCE, output: { format: 'iife' } },
    },
  });
  const [{ code }] = (built as Rolldown.RolldownOutput).output;
  const files = listFiles(folder);
  const cache = `quillmere-${buildTag(folder, files, code)}`;
  const lists = `const CACHE = ${JSON.stringify(cache)};\nconst FILES = ${JSON.stringify(files)};\n`;
  writeFileSync(join(folder, WORKER), lists + code);
}

/** All files of the folder except the worker, as "./path", sorted by their paths in capitals. */
export function listFiles(folder: string): string[] {
  const upper = (path: string) => path.toUpperCase();
  return readdirSync(folder, { recursive: true, withFileTypes: true })
    .filter(entry => entry.isFile())
    .map(entry => `./${relative(folder, join(entry.parentPath, entry.name)).replaceAll(sep, '/')}`)
    .filter(path => path !== `./${WORKER}`)
    .sort((a, b) => (upper(a) < upper(b) ? -1 : 1));
}

/** A tag that changes with any name or byte of the files or the worker. Only a new tag gives a release a new cache. */
function buildTag(folder: string, files: string[], worker: string): string {
  const hash = createHash('sha256').update(worker);
  for (const file of files) {
    const content = readFileSync(join(folder, file));
    hash.update(`${file} ${content.length}\n`).update(content);
  }
  return hash.digest('hex').slice(0, 12);
}
