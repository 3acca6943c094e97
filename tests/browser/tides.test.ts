import { afterAll, afterEach, expect, it } from 'vitest';
import { type App, closeAll } from './harness';
import { openToPlay, turnTablet } from './helpPlayer';

let app: App;
afterEach(() => app.close());
afterAll(closeAll);

interface TideState {
  phase: string;
  debris: number[];
  pieces: { cell: number; kind: string; rotation: number }[];
  mistakes: number;
  stopAt: number;
  cue: string;
  round: number;
}

const ID = 'g-underwater-tides';
const state = () => app.state<TideState>();
const expectState = (expected: object) => expect.poll(state).toMatchObject(expected);
const control = (name: string) => app.control(`${ID}-${name}`);
const tap = async (...names: string[]) => {
  for (const name of names) await app.hand.tap(await control(name));
};
const carry = async (from: string, to: string, lift = true) =>
  app.hand.drag([await control(from), await control(to)], { steps: 3, lift });

it('brings the turtles home past a call, a wrong piece, an early start and a turned tablet', async () => {
  app = await openToPlay(ID, { width: 844, height: 390 });
  await carry('debris-0', 'basket', false);
  await app.hide(true);
  await app.hide(false);
  await app.hand.up();
  await expectState({ debris: [0, 1], cue: 'debris-0' });
  await tap('debris-0');
  expect((await state()).cue).toBe('basket');
  await tap('basket');
  await carry('debris-1', 'basket');
  await expectState({ debris: [], mistakes: 0 });

  await carry('supply-bend', 'socket-7');
  await tap('release');
  await app.waitForState<TideState>(({ phase }) => phase === 'stopped');
  await expectState({ stopAt: 0, mistakes: 1, cue: 'undo' });
  await tap('undo', 'supply-straight');
  expect((await state()).cue).toBe('socket-7');
  await tap('socket-7', 'socket-7');
  expect((await state()).pieces).toEqual([{ cell: 7, kind: 'straight', rotation: 1 }]);
  await tap('socket-7');
  await carry('supply-straight', 'socket-4');
  await carry('supply-straight', 'socket-1');

  await tap('release');
  await turnTablet(app, 390, 844);
  await app.waitForState<TideState>(({ phase }) => phase === 'arrived');
  expect(await app.sticker(ID)).toBe(true);
  await app.keepPlaying();
  await tap('again');
  await expectState({ round: 1, phase: 'build', debris: [0, 1], pieces: [] });
});
