import { it } from 'vitest';
import { childsHand } from './childsHand';
import { checkBudget, playByHelp } from './helpPlayer';

const { open, tap } = childsHand();

it('draws the largest board within its budget', async () => {
  const app = await open('memory', { width: 640, height: 400 });
  await tap('size-6');
  await app.waitForState<{ pairs: number }>(({ pairs }) => pairs === 6);
  await playByHelp(app, 'memory', { until: ({ matched }: { matched: number[] }) => matched.length === 12 });
  await checkBudget(app, 'memory');
});
