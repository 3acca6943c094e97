// Prints how well the games understand a careless hand: npm run bench -- [parts of ids] [--shape=390x844] [--jobs=4]

import { type ChildProcess, fork } from 'node:child_process';
import { fileURLToPath } from 'node:url';
import { build } from 'vite';
import { SHAPES } from './shapes';
import { standIns } from './standIns/index.ts';
import { printTable } from './table';
import type { Measured } from './ways';

const root = fileURLToPath(new URL('../..', import.meta.url));
const built = `${root}node_modules/.cache/bench`;
const words = process.argv.slice(2);
const option = (name: string) => words.find(word => word.startsWith(`--${name}=`))?.slice(name.length + 3);
const wanted = words.filter(word => !word.startsWith('--'));
const shapes = SHAPES.filter(
  ({ width, height }) => (option('shape') ?? `${width}x${height}`) === `${width}x${height}`,
);

await build({
  root,
  configFile: false,
  logLevel: 'warn',
  plugins: [standIns()],
  build: { ssr: 'tests/bench/worker.ts', outDir: built, emptyOutDir: true, minify: false, target: 'node20' },
});

const results: Measured[] = [];
let jobs: { id: string; width: number; height: number }[] | undefined;

await Promise.all(Array.from({ length: Number(option('jobs') ?? 3) }, work));
printTable(results, wanted.length > 0);

function work(): Promise<void> {
  const worker: ChildProcess = fork(`${built}/worker.js`);
  return new Promise((done, fail) => {
    worker.on('exit', code => (code ? fail(new Error(`A worker ended with ${code}`)) : done()));
    worker.on('message', (message: string[] | Measured) => {
      if (Array.isArray(message)) jobs ??= allJobs(message);
      else results.push(message);
      const next = jobs?.shift();
      if (next) worker.send(next);
      else worker.disconnect();
    });
  });
}

function allJobs(ids: string[]) {
  const chosen = ids.filter(id => wanted.length === 0 || wanted.some(word => id.includes(word)));
  return chosen.flatMap(id => shapes.map(shape => ({ id, ...shape })));
}
