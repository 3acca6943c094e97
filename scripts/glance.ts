// Draws plain pictures of games into `shots/` in a few seconds, without a build and without a browser. "+3" plays three
// moves by the help first, "+99" plays until the game is won. "--film" draws the whole game in motion, a sheet for each
// move, and "--taps" brings things to their places by two taps:
//   npm run glance -- g-dragon-ferry g-dragon-ferry+3 g-dragon-ferry+99 --shape=390x844
//   npm run glance -- g-dragon-ferry --film --taps

import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import { createServer, createServerModuleRunner } from 'vite';
import { standIns } from '../tests/bench/standIns/index.ts';
import { root } from './setup.mjs';

const SHAPES = ['390x844', '844x390', '1280x800'];

const words = process.argv.slice(2);
const wanted = words.filter(word => word.startsWith('--shape=')).map(word => word.slice('--shape='.length));
const folder = join(root, 'shots');
mkdirSync(folder, { recursive: true });
const server = await createServer({
  root,
  configFile: false,
  logLevel: 'warn',
  server: { middlewareMode: true, ws: false, watch: null },
  plugins: [standIns()],
  // Otherwise the library itself would be loaded, not its stand-in.
  ssr: { noExternal: ['phaser'] },
});
const games = createServerModuleRunner(server.environments.ssr, { hmr: false });
const { film, glance }: typeof import('../tests/bench/glance') = await games.import('/tests/bench/glance.ts');
for (const subject of words.filter(word => !word.startsWith('--'))) {
  const [id, moves = 0] = subject.split('+');
  for (const shape of wanted.length ? wanted : SHAPES) {
    const [width, height] = shape.split('x').map(Number);
    const size = { width, height };
    const isFilm = words.includes('--film');
    const drawn = join(folder, isFilm ? `film-${id}-${shape}` : `glance-${subject}-${shape}.png`);
    if (isFilm) await film(id, size, drawn, words.includes('--taps'));
    else await glance(id, Number(moves), size, drawn);
    console.log(drawn);
  }
}
await server.close();
process.exit();
