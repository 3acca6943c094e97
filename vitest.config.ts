import { defineConfig } from 'vitest/config';
import { standIns } from './tests/bench/standIns/index.ts';

export default defineConfig({
  test: {
    projects: [
      {
        test: {
          name: 'unit',
          include: ['tests/unit/**/*.test.ts'],
          setupFiles: ['tests/unit/drawNothing.ts'],
          environment: 'node',
          // The whole sea is built in a few seconds, but in many more on a busy machine.
          testTimeout: 60_000,
          hookTimeout: 60_000,
        },
      },
      {
        plugins: [standIns()],
        test: {
          name: 'bench',
          include: ['tests/bench/**/*.test.ts'],
          environment: 'node',
          testTimeout: 120_000,
        },
      },
      {
        test: {
          name: 'browser',
          include: ['tests/browser/**/*.test.ts'],
          environment: 'node',
          testTimeout: 300_000,
          hookTimeout: 120_000,
          // What a test expects of the game is waited for: a slow machine takes its time.
          expect: { poll: { timeout: 10_000 } },
          maxWorkers: 6,
        },
      },
    ],
  },
});
