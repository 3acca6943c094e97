import { expect, test } from 'vitest';
import { ICON_PATHS, inlineIcon } from '../../src/core/icons';

test('a name without a drawing shows the spark at the asked size', () => {
  for (const name of ['reef', 'constructor', '']) expect(inlineIcon(name, 48)).toBe(inlineIcon('spark', 48));
  expect(inlineIcon('reef', 48)).toContain('width="48" height="48"');
  expect(inlineIcon('globe')).toContain(ICON_PATHS.globe);
});
