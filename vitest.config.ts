import { defineConfig } from 'vitest/config';
import { BaseSequencer, type TestSpecification } from 'vitest/node';
import { standIns } from './tests/bench/standIns/index.ts';

/** Starts the tests of the careless child first. They take the longest, so that otherwise all would wait for them. */
class LongestFirst extends BaseSequencer {
  override async sort(files: TestSpecification[]): Promise<TestSpecification[]> {
    const isLong = ({ moduleId }: TestSpecification) => Number(moduleId.includes('/careless/'));
    return (await super.sort(files)).sort((a, b) => isLong(b) - isLong(a));
  }
}

/** A test that checks nothing fails. */
const ASSERTS = { requireAssertions: true };

export default defineConfig({
  test: {
    sequence: { sequencer: LongestFirst },
    projects: [
      {
        test: {
          name: 'unit',
          include: ['tests/unit/**/*.test.ts'],
          setupFiles: ['tests/unit/drawNothing.ts'],
          environment: 'node',
          expect: ASSERTS,
          // Building the whole sea takes a few seconds, but many more on a busy machine.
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
          expect: ASSERTS,
          // Only a hang takes so long. These tests give way to the browser's, so on a busy machine a game of seconds may
          // take many minutes.
          testTimeout: 1_800_000,
          hookTimeout: 1_800_000,
        },
      },
      {
        test: {
          name: 'browser',
          include: ['tests/browser/**/*.test.ts'],
          environment: 'node',
          testTimeout: 300_000,
          hookTimeout: 120_000,
          // A browser sometimes stumbles for reasons of its own. What fails twice is a fault, and the report marks what has
          // passed only the second time.
          retry: 1,
          // `expect.poll` waits this long, since a slow machine takes its time.
          expect: { poll: { timeout: 10_000 } },
          maxWorkers: 6,
        },
      },
    ],
  },
});
