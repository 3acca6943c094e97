// Adds the licence text of every package whose code or fonts are part of the build.

import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import type { Plugin } from 'vite';

const PACKAGES = fileURLToPath(new URL('../node_modules/', import.meta.url));

export function licences(): Plugin {
  return {
    name: 'licences',
    apply: 'build',
    generateBundle(_, bundle) {
      const sources = Object.values(bundle).flatMap(file =>
        file.type === 'chunk' ? file.moduleIds : file.originalFileNames,
      );
      const names = new Set(sources.map(packageOf).filter(name => name !== null));
      for (const name of names) {
        this.emitFile({ type: 'asset', fileName: licencePath(name), source: licenceText(name) });
      }
    },
  };
}

function packageOf(source: string): string | null {
  return source.match(/.*node_modules\/((?:@[^/]+\/)?[^/]+)\//)?.[1] ?? null;
}

/** The fonts for other scripts have a folder of their own. */
function licencePath(name: string): string {
  const plain = name.replace(/^@fontsource\//, '');
  return plain.startsWith('noto-') ? `fonts/licenses/${plain}.txt` : `licenses/${plain}.txt`;
}

function licenceText(name: string): string {
  const folder = join(PACKAGES, name);
  const file = readdirSync(folder).find(entry => /^licen[cs]e/i.test(entry));
  if (!file) throw new Error(`${name} is part of the build but has no licence text`);
  return readFileSync(join(folder, file), 'utf8');
}
