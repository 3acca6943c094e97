// Imports point down in the house, as docs/architecture.md shows it. Types may cross upward.

import { join } from 'node:path/posix';
import { expect, test } from 'vitest';

const SOURCES = import.meta.glob<string>('../../src/**/*.ts', {
  eager: true,
  query: '?raw',
  import: 'default',
});
/** From the ground up. */
const FLOORS = [/^core\b/, /^(i18n|world\/kit)\b/, /^activities\b/, /^islands\b/, /^world\b/, /^shell\b/];
const IMPORT = /^(?:im|ex)port (?!type )(?:([^;']*?) ?from )?'(\.[^']*)'/gms;
const ONLY_TYPES = /^\{(\s*type [^,}]+,?)+\s*\}$/;

const floorOf = (path: string) => FLOORS.findIndex(floor => floor.test(path));

test('every import points down', () => {
  const upward = Object.entries(SOURCES).flatMap(([file, source]) => {
    const path = file.slice('../../src/'.length);
    return [...source.matchAll(IMPORT)]
      .filter(([, names = '']) => !ONLY_TYPES.test(names))
      .map(([, , from]) => join(path, '..', from))
      .filter(target => floorOf(path) >= 0 && floorOf(target) > floorOf(path))
      .map(target => `${path} imports ${target}`);
  });
  expect(upward).toEqual([]);
});
