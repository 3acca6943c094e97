import { expect, it } from 'vitest';
import { childsHand } from './childsHand';
import { checkBudget } from './helpPlayer';

interface BubblesState {
  friends: { bubbled: boolean }[];
}

const { open, state } = childsHand<BubblesState>();

it('draws bubbles around all six friends within its budget', async () => {
  const app = await open('bubbles', { width: 640, height: 400 });
  const friends = await Promise.all([0, 1, 2, 5, 4, 3].map(index => app.control(`bubble-${index}`)));
  await app.hand.drag([await app.control('bubble-wand'), ...friends], { steps: 1 });
  await expect.poll(async () => (await state()).friends.every(({ bubbled }) => bubbled)).toBe(true);
  await checkBudget(app, 'bubbles');
});
