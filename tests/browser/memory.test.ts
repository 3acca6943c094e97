import { it } from 'vitest';
import { childsHand } from './childsHand';
import type { App } from './harness';
import { checkBudget, playByHelp, turnTablet } from './helpPlayer';

interface MemoryState {
  phase: string;
  pairs: number;
  dive: number;
  deck: number[];
  faceUp: number[];
  matched: number[];
  completed: boolean;
  suspended: boolean;
}

let app: App;
const { open, state, expectState } = childsHand<MemoryState>();
const tap = async (name: string, finger?: number) =>
  app.hand.tap(await app.control(`memory-${name}`), finger);
const ready = () => app.waitForState<MemoryState>(({ phase }) => phase === 'ready');
/** Two cards of one friend, or the first two of different friends. */
const pick = ({ deck, matched }: MemoryState, same: boolean) => {
  const free = [...deck.keys()].filter(card => !matched.includes(card));
  const other = free.find(card => card !== free[0] && (deck[card] === deck[free[0]]) === same)!;
  return [free[0], other];
};

it('is won past different friends, a second finger, a turned tablet and a call, and again on the largest board', async () => {
  app = await open('memory', { width: 640, height: 400 });
  const [first, different] = pick(await state(), false);
  await tap(`card-${first}`);
  await ready();
  await tap(`card-${first}`);
  await expectState({ phase: 'ready', faceUp: [first] });
  await turnTablet(app, 400, 640);
  await expectState({ faceUp: [first] });
  await tap(`card-${different}`);
  await tap(`card-${pick(await state(), true)[1]}`, 1);
  await expectState({ matched: [] });
  await ready();
  await expectState({ faceUp: [] });

  const pair = pick(await state(), true);
  await tap(`card-${pair[0]}`);
  await ready();
  await tap(`card-${pair[1]}`);
  await app.page.evaluate(() => window.dispatchEvent(new Event('blur')));
  await expectState({ phase: 'ready', matched: pair, suspended: true });
  await tap(`card-${pick(await state(), true)[0]}`);
  await expectState({ faceUp: [] });
  await app.page.evaluate(() => window.dispatchEvent(new Event('focus')));
  await tap('size-6');
  await expectState({ pairs: 3, dive: 0 });
  await playByHelp(app, 'memory');
  await app.keepPlaying();
  await expectState({ phase: 'complete', completed: true });

  await tap('replay');
  await app.waitForState<MemoryState>(({ dive }) => dive === 1);
  await tap('size-6');
  await app.waitForState<MemoryState>(({ pairs }) => pairs === 6);
  await playByHelp(app, 'memory', { until: ({ matched }: MemoryState) => matched.length >= 6 });
  await checkBudget(app, 'memory');
});
