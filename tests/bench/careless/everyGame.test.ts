// Every game that the registry names, on every screen: played well, carelessly and wildly. `npm run bench -- <id>`
// tells more about a game that fails here.

import { availableParallelism } from 'node:os';
import { expect, test } from 'vitest';
import { SHAPES } from '../shapes';
import { complaintsAbout } from './complaints';
import { measureAll } from './measureAll';

const results = await measureAll({
  shapes: SHAPES,
  side: Math.ceil(availableParallelism() / 2),
  thorough: false,
});

test.each([...new Set(results.map(({ id }) => id))])('%s understands a child', id => {
  const screens = results.filter(result => result.id === id);
  expect(complaintsAbout(screens)).toEqual([]);
});
