// Measures games side by side, in processes of their own: a built copy of them runs much faster than a tested one.

import { type ChildProcess, fork } from 'node:child_process';
import { rm } from 'node:fs/promises';
import { fileURLToPath } from 'node:url';
import { build } from 'vite';
import { standIns } from '../standIns/index.ts';
import type { Size } from '../standIns/page';
import type { Measured } from './ways';

/** Scenes are built and left by the hundred: with room for what is young, that takes a fifth less time. */
const ROOMY = ['--max-semi-space-size=64'];

export interface Effort {
  /** Each carelessness has a play of its own. Otherwise they share one, move by move. */
  thorough: boolean;
  /** So many more wild children, each with a game of its own. */
  wild?: number;
}

export interface Job extends Size {
  id: string;
  effort: Effort;
}

export interface Wanted extends Effort {
  shapes: readonly Size[];
  /** Parts of ids; none means all games. */
  games?: readonly string[];
  /** How many processes. */
  side: number;
}

export async function measureAll({ shapes, games = [], side, ...effort }: Wanted): Promise<Measured[]> {
  const root = fileURLToPath(new URL('../../..', import.meta.url));
  const built = `${root}node_modules/.cache/bench-${process.pid}`;
  await build({
    root,
    configFile: false,
    logLevel: 'warn',
    publicDir: false,
    plugins: [standIns()],
    build: { ssr: 'tests/bench/careless/worker.ts', outDir: built, minify: false, target: 'node20' },
  });

  let jobs: Job[] | undefined;
  const plan = (ids: string[]) =>
    ids
      .filter(id => games.length === 0 || games.some(part => id.includes(part)))
      .flatMap(id => shapes.map(({ width, height }) => ({ id, width, height, effort })));
  const results: Measured[] = [];
  const work = () => {
    const worker: ChildProcess = fork(`${built}/worker.js`, { execArgv: ROOMY });
    return new Promise<void>((done, fail) => {
      worker.on('exit', code => (code ? fail(new Error(`A worker ended with ${code}`)) : done()));
      // First it tells which games there are.
      worker.on('message', (message: string[] | Measured) => {
        if (Array.isArray(message)) jobs ??= plan(message);
        else results.push(message);
        const next = jobs?.shift();
        if (next) worker.send(next);
        else worker.disconnect();
      });
    });
  };
  try {
    await Promise.all(Array.from({ length: side }, work));
  } finally {
    await rm(built, { recursive: true, force: true });
  }
  return results;
}
