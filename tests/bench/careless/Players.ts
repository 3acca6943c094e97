// Processes that measure games side by side: a built copy of them runs much faster than a tested one. Whoever asks for
// a game waits for its turn.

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

interface Wish {
  job: Job;
  give(measured: Measured): void;
  fail(error: Error): void;
}

export class Players {
  private readonly wishes: Wish[] = [];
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
    return new Promise((give, fail) => {
      this.wishes.push({ job, give, fail });
      this.handOut();
    });
  }

  async end(): Promise<void> {
    for (const player of this.all) player.disconnect();
    await rm(this.folder, { recursive: true, force: true });
  }

  private handOut(): void {
    if (this.wishes.length === 0 || this.idle.length === 0) return;
    const player = this.idle.pop()!;
    const { job, give, fail } = this.wishes.shift()!;
    const broke = () => fail(new Error(`The player of ${job.id} has ended`));
    player.once('exit', broke);
    player.once('message', (measured: Measured) => {
      player.off('exit', broke);
      this.idle.push(player);
      give(measured);
      this.handOut();
    });
    player.send(job);
  }
}
