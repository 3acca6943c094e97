// Plays every game on every screen: well, carelessly and wildly. `npm run bench -- <id>` tells more about a game that
// fails here.

import { availableParallelism } from 'node:os';
import { afterAll, beforeAll, test } from 'vitest';
import { PLACES } from '../../places';
import { SHAPES } from '../shapes';
import { complaintsAbout } from './complaints';
import { Players } from './Players';

let players: Players;
beforeAll(async () => {
  players = await Players.start(Math.ceil(availableParallelism() / 2));
});
afterAll(() => players.end());

test.concurrent.for([...PLACES.values()].flat())('%s understands a child', async (id, { expect }) => {
  const effort = { thorough: false };
  const screens = await Promise.all(SHAPES.map(shape => players.measure({ id, ...shape, effort })));
  expect(complaintsAbout(screens)).toEqual([]);
});
