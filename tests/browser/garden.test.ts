import { expect, it } from 'vitest';
import { childsHand } from './childsHand';
import type { App } from './harness';
import { turnTablet } from './helpPlayer';

interface GardenState {
  beds: ({ kind: number; water: number; pest: boolean; ready: boolean } | null)[];
  bouquet: number[];
  busy: boolean;
  phase: string;
  tool: string;
}

let app: App;
const { open, expectState, control, says } = childsHand<GardenState>();
const rest = () => app.waitForState<GardenState>(({ busy }) => !busy);
const tap = async (...names: string[]) => {
  for (const name of names) {
    await app.hand.tap(await control(name));
    await rest();
  }
};
const hold = async (from: string, to: string) =>
  app.hand.drag([await control(from), await control(to)], { steps: 2, lift: false });
const carry = async (from: string, to: string) => {
  await hold(from, to);
  await app.hand.up();
  await rest();
};

it('grows a bouquet past wrong moves, a second finger, a turned tablet and a call', async () => {
  app = await open('garden', { width: 640, height: 400, calm: true });
  await says('Choose a seed. Plant it in a bed.');
  await tap('can', 'bed-0');
  await says('Plant a seed here first.');
  await carry('seed-1', 'leaf');
  await says('Try a garden bed.');
  await tap('seed-2', 'bed-0');
  await hold('seed-1', 'bed-1');
  await app.hand.tap(await control('bed-2'), 1);
  await app.hand.up();
  await expectState({ beds: [{ kind: 2 }, { kind: 1 }, null] });

  await carry('can', 'bed-0');
  await expectState({ beds: [{ water: 1, pest: true }, { water: 0 }, null] });
  await carry('pest-0', 'bed-1');
  await says('A hungry caterpillar! Take it to the leaf.');
  await hold('pest-0', 'leaf');
  await app.hide(true);
  await app.hide(false);
  await app.hand.up();
  await expectState({ beds: [{ pest: true }, {}, null] });
  await tap('pest-0', 'can', 'bed-0', 'bed-0');
  await says('This plant has enough water.');

  // A pour that the turning ends has watered the plant all the same.
  await app.hand.tap(await control('bed-1'));
  await turnTablet(app, 400, 640);
  await expectState({ beds: [{ water: 2, pest: false }, { water: 1 }, null] });
  await tap('cloud', 'can', 'bed-1');
  await expectState({ beds: [{ ready: true }, { ready: true }, null] });

  await carry('bed-0', 'seed-0');
  await expectState({ tool: 'flower', bouquet: [] });
  await tap('basket');
  await carry('bed-1', 'basket');
  await expectState({ bouquet: [2, 1] });
  await tap('seed-0', 'bed-2', 'can', 'bed-2', 'bed-2');
  await carry('bed-2', 'basket');
  await expect.poll(() => app.sticker('garden')).toBe(true);

  await app.keepPlaying();
  await tap('seed-0', 'bed-1');
  await expectState({ bouquet: [], beds: [null, { kind: 0 }, null] });
});

it.each([
  ['turned the tablet', () => turnTablet(app, 400, 640)],
  ['left', () => app.back()],
])('gives the sticker to a child who %s while the last flower flew', async (_, interrupt) => {
  app = await open('garden', { width: 640, height: 400 });
  for (const bed of ['bed-0', 'bed-1', 'bed-2']) {
    await tap('seed-0', bed, 'can', bed);
    if (bed === 'bed-0') await tap('pest-0');
    await tap(bed);
  }
  await tap('cloud');
  await carry('bed-0', 'basket');
  await carry('bed-1', 'basket');
  await hold('bed-2', 'basket');
  await app.hand.up();
  await interrupt();
  await expect.poll(() => app.sticker('garden')).toBe(true);
  await app.keepPlaying();
  await expectState({ bouquet: [0, 0, 0], completed: true });
});
