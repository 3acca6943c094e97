// Measures how well the games understand a careless hand, and prints a table:
// npm run bench -- [parts of ids] [--shape=390x844] [--quick] [--wild=10] [--jobs=3]

import { SHAPES } from '../shapes';
import { Players } from './Players';
import { printTable } from './table';

const words = process.argv.slice(2);
const option = (name: string) => words.find(word => word.startsWith(`--${name}=`))?.slice(name.length + 3);
const games = words.filter(word => !word.startsWith('--'));
const shape = option('shape');

const effort = { thorough: !words.includes('--quick'), wild: Number(option('wild') ?? 0) };
const screens = SHAPES.filter(({ width, height }) => !shape || shape === `${width}x${height}`);
const players = await Players.start(Number(option('jobs') ?? 3));
const results = await Promise.all(
  players.games
    .filter(id => games.length === 0 || games.some(part => id.includes(part)))
    .flatMap(id => screens.map(screen => players.measure({ id, ...screen, effort }))),
);
await players.end();
printTable(results, games.length > 0);
