// Prints how well the games understand a careless hand:
// npm run bench -- [parts of ids] [--shape=390x844] [--quick] [--wild=10] [--jobs=3]

import { SHAPES } from '../shapes';
import { measureAll } from './measureAll';
import { printTable } from './table';

const words = process.argv.slice(2);
const option = (name: string) => words.find(word => word.startsWith(`--${name}=`))?.slice(name.length + 3);
const games = words.filter(word => !word.startsWith('--'));
const shape = option('shape');

const results = await measureAll({
  games,
  shapes: SHAPES.filter(({ width, height }) => !shape || shape === `${width}x${height}`),
  side: Number(option('jobs') ?? 3),
  thorough: !words.includes('--quick'),
  wild: Number(option('wild') ?? 0),
});
printTable(results, games.length > 0);
