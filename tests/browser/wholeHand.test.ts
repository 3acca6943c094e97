// Tests a child's whole hand with real touches: a thumb that holds the tablet, a heel that comes down, and a push in
// place of a tap. Also the cursor of a mouse.

import { expect, it } from 'vitest';
import { childsHand } from './childsHand';
import type { Point } from './hand';

const PHONE = { width: 390, height: 844, touch: true };
const [FINGER, REST] = [0, 1];
const { open, expectState, state, control, tap } = childsHand<Record<string, unknown>>();

it('the heel on the bucket leaves the painting as it is, and a thumb on it does not wipe it', async () => {
  const { hand } = await open('drawing', PHONE);
  const { canvas } = (await state()) as { canvas: { bounds: { x: number; y: number; width: number } } };
  const { x, y, width } = canvas.bounds;
  const paint = async (from: Point, rest: Point) => {
    await hand.down(from, FINGER);
    await hand.move({ x: from.x + 8, y: from.y }, FINGER);
    await hand.down(rest, REST);
    await hand.frames(2);
    for (const way of [0.2, 0.4, 0.6]) await hand.move({ x: from.x + way * width, y: from.y }, FINGER);
    await hand.up(FINGER);
    await hand.up(REST);
  };
  const bucket = await control('clear');
  await paint({ x: x + 40, y: y + 60 }, bucket);
  await paint({ x: x + 40, y: y + 120 }, bucket);
  await expectState({ strokes: [{}, {}] });
  await hand.down(bucket, REST);
  await hand.move({ x: bucket.x + 20, y: bucket.y }, REST);
  await paint({ x: x + 40, y: y + 180 }, { x: x + 10, y: y + 10 });
  await hand.up(REST);
  await expectState({ strokes: [{}, {}, {}] });
});

it('a thumb on "again" neither stops the dragons nor throws their round away', async () => {
  const { hand } = await open('g-dragon-egg', PHONE);
  const again = await control('replay');
  const { guide, round } = (await state()) as { guide: string[]; round: number };
  await hand.down(again, REST);
  await hand.move({ x: again.x + 12, y: again.y }, REST);
  await hand.drag([await control(guide[0]), await control(guide[1])], { steps: 4, finger: FINGER });
  await expect.poll(async () => (await state()).guide).not.toEqual(guide);
  await hand.up(REST);
  await hand.frames(3);
  await expectState({ round });
});

it('the cloud can be pushed away', async () => {
  const { hand } = await open('garden', PHONE);
  const cloud = await control('cloud');
  await hand.drag([cloud, { x: cloud.x + 90, y: cloud.y }], { steps: 4 });
  await expectState({ sunny: true });
});

it('a finger on the game wakes it, though the browser does not give the page the focus back for that', async () => {
  const { page } = await open('g-underwater-pearls', PHONE);
  await page.evaluate(() => {
    document.hasFocus = () => false;
    window.dispatchEvent(new Event('blur'));
  });
  await expectState({ phase: 'choose', paused: true });
  await tap('pattern-0');
  await expectState({ phase: 'thread', paused: false });
});

it('a mouse shows what can be touched', async () => {
  const { hand, page } = await open('g-cloud-balloon', { width: 844, height: 390, touch: false });
  const cursor = () => page.evaluate(() => __island.game()?.canvas.style.cursor);
  await hand.move(await control('parcel-0'));
  await expect.poll(cursor).toBe('pointer');
  await hand.move({ x: 422, y: 60 });
  await expect.poll(cursor).toBe('');
  await tap('balloon');
  await expectState({ selected: '' });
});
