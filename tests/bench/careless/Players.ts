// Measures games side by side, in processes of their own. These run a built copy of the games, which is much faster
// than the test runner. Games for which no process is free wait in a queue.

import { type ChildProcess, fork } from 'node:child_process';
import { rm } from 'node:fs/promises';
import { fileURLToPath } from 'node:url';
import { build } from 'vite';
import { standIns } from '../standIns/index.ts';
import type { Size } from '../standIns/page';
import type { Measured } from './slips';

/** More memory for short-lived objects: hundreds of scenes are built and left, which takes a fifth less time so. */
const ROOMY = ['--max-semi-space-size=64'];

export interface Effort {
  /** Each kind of slip gets a play of its own. Otherwise they take turns in one play, move by move. */
  thorough: boolean;
  /** How many more wild children play, each in a new game. */
  wild?: number;
}

export interface Job extends Size {
  id: string;
  effort: Effort;
}

interface QueuedJob {
  job: Job;
  resolve(measured: Measured): void;
  reject(error: Error): void;
}

export class Players {
  private readonly queue: QueuedJob[] = [];
  private readonly idle: ChildProcess[];

  private constructor(
    private readonly folder: string,
    private readonly all: readonly ChildProcess[],
    /** The ids of all games. */
    readonly games: readonly string[],
  ) {
    this.idle = [...all];
  }

  static async start(count: number): Promise<Players> {
    const root = fileURLToPath(new URL('../../..', import.meta.url));
    const folder = `${root}node_modules/.cache/bench-${process.pid}`;
    await build({
      root,
      configFile: false,
      logLevel: 'warn',
      publicDir: false,
      plugins: [standIns()],
      build: { ssr: 'tests/bench/careless/player.ts', outDir: folder, minify: false, target: 'node20' },
    });
    const all = Array.from({ length: count }, () => fork(`${folder}/player.js`, { execArgv: ROOMY }));
    const ready = all.map(player => new Promise<string[]>(done => player.once('message', done)));
    const [games] = await Promise.all(ready);
    return new Players(folder, all, games);
  }

  measure(job: Job): Promise<Measured> {
    return new Promise((resolve, reject) => {
      this.queue.push({ job, resolve, reject });
      this.handOut();
    });
  }

  async end(): Promise<void> {
    for (const player of this.all) player.disconnect();
    await rm(this.folder, { recursive: true, force: true });
  }

  private handOut(): void {
    if (this.queue.length === 0 || this.idle.length === 0) return;
    const player = this.idle.pop()!;
    const { job, resolve, reject } = this.queue.shift()!;
    const broke = () => reject(new Error(`The process that plays ${job.id} has ended`));
    player.once('exit', broke);
    player.once('message', (measured: Measured) => {
      player.off('exit', broke);
      this.idle.push(player);
      resolve(measured);
      this.handOut();
    });
    player.send(job);
  }
}
