import { readFileSync } from 'node:fs';
import { expect, test } from 'vitest';
import { controlPicture, ICON_PATHS, inlineIcon } from '../../src/core/icons';

const COLOURED = ['island', 'octopus', 'pearls', 'turtle', 'coral', 'pirate'];
const CONTROLS =
  'back book check close help island look-fixed look mute next parents plaque play replay sound'.split(' ');

test('a name without a drawing shows the spark at the asked size', () => {
  for (const name of ['reef', 'constructor', '']) expect(inlineIcon(name, 48)).toBe(inlineIcon('spark', 48));
  expect(inlineIcon('reef', 48)).toContain('width="48" height="48"');
  expect(inlineIcon('globe')).toContain(ICON_PATHS.globe);
});

test('no drawing is lost or there twice, and only wildlife and a few others bring their own colours', () => {
  const names = Object.keys(ICON_PATHS);
  expect(names.length).toBeGreaterThanOrEqual(99);
  expect(new Set(Object.values(ICON_PATHS)).size).toBe(names.length);
  const coloured = names.filter(name => /(fill|stroke)="#/.test(ICON_PATHS[name]));
  expect(coloured).toEqual(names.filter(name => name.startsWith('wildlife-') || COLOURED.includes(name)));
});

test('each control has its painted picture of 256 × 256 where the page looks for it', () => {
  for (const name of CONTROLS) {
    const path = /src="\.\/([^"]+)"/.exec(controlPicture(name))![1];
    const png = readFileSync(new URL(`../../public/${path}`, import.meta.url));
    expect([png.readUInt32BE(16), png.readUInt32BE(20)], name).toEqual([256, 256]);
  }
});
