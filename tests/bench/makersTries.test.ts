// Plays the workshops as the help never does: with parts in wrong places, muddled dyes, wheels turned back, too far or
// not far enough, a second finger, a call and a turned tablet.

import { afterEach, expect, it } from 'vitest';
import type { MakerKind } from '../../src/islands/packs/makers/kinds';
import type { MakerActivity } from '../../src/islands/packs/makers/MakerActivity';
import type { OpenGameOptions, Point } from './openGame';
import { tryOut } from './tryingChild';

type WorkshopState = ReturnType<MakerActivity['getState']>;

const [BROAD, TALL, LOW] = [
  { width: 640, height: 400 },
  { width: 400, height: 640 },
  { width: 844, height: 390 },
];

let errors: readonly string[];
afterEach(() => expect(errors).toEqual([]));

async function openWorkshop(kind: MakerKind, options: OpenGameOptions) {
  const child = await tryOut(`g-${kind}`, options);
  const { hand, game, awaits } = child;
  errors = game.errors;
  const release = () => {
    game.lift(1);
    game.run(2500);
  };
  /** Waits until the workshop takes presses again, since a show may last longer than the pause after a move. */
  const ready = () => awaits({ listens: true });
  const carry = (name: string, to: string | Point) => {
    ready();
    child.carry(name, to);
  };
  return {
    ...child,
    release,
    carry,
    tap(...names: string[]): void {
      for (const name of names) {
        ready();
        child.tap(name);
      }
    },
    /** Pulls a thing down by this many pixels, or pushes it up. */
    push(name: string, down: number): void {
      const { x, y } = hand.at(name);
      carry(name, { x, y: y + down });
    },
    /** Turns a wheel with a finger that goes round it from its top, clockwise, by an angle in radians. */
    wind(name: string, angle: number, lift = true): void {
      ready();
      const { x, y } = hand.at(name);
      for (let step = 0; step <= 12; step++) {
        const at = (angle * step) / 12 - Math.PI / 2;
        const point = { x: x + 24 * Math.cos(at), y: y + 24 * Math.sin(at) };
        if (step === 0) game.press(1, point);
        else game.move(1, point);
        game.run(40);
      }
      if (lift) release();
    },
  };
}

it('a boat is built by drags and taps, past wrong parts, a second finger, a turned tablet and a call', async () => {
  const kept = new Map<string, string>();
  const { hand, game, tap, carry, hold, becomes, release } = await openWorkshop('boat', { ...BROAD, kept });
  carry('tool-1', 'target-2');
  becomes({ mistakes: 1, cells: [-1, -1, -1] });

  hold('tool-0', 'target-0');
  game.tap(hand.at('tool-2'), 2);
  becomes({ held: 'g-boat-tool-0', selected: 0 });
  game.turn(400, 640);
  becomes({ held: null, cells: [-1, -1, -1] });
  release();

  hold('tool-0', 'target-0');
  game.cancel(1);
  game.run(2500);
  becomes({ held: null, cells: [-1, -1, -1] });
  carry('tool-0', 'target-0');
  becomes({ cells: [0, -1, -1] });

  // Two taps do what a drag does.
  tap('tool-1', 'target-1');
  becomes({ cells: [0, 1, -1] });
  tap('tool-2', 'target-2');
  becomes({ phase: 1 });
  tap('tool-2', 'target-0', 'target-1');
  carry('tool-0', 'target-2');
  becomes({ phase: 2, aux: [2, 2, 0], mistakes: 1 });

  // The child leaves during the last show. At the next opening the show plays again, and then the sticker comes.
  game.tap(hand.at('act-0'));
  game.run(300);
  becomes({ done: true, playing: true });
  game.close();
  expect(game.hasSticker).toBe(false);
  const later = await openWorkshop('boat', { ...BROAD, kept });
  later.becomes({ done: true, playing: true, aux: [2, 2, 0], round: 0 });
  later.game.run(6000);
  expect(later.game.hasSticker).toBe(true);
  later.tap('act-0');
  later.becomes({ done: false, round: 1, cells: [-1, -1, -1] });
});

it('a guest of the boatyard answers a tap, which changes nothing in the game', async () => {
  const { hand, game, becomes } = await openWorkshop('boat', LOW);
  const guest = () => (hand.state as unknown as WorkshopState).visitor;
  for (let seconds = 0; seconds < 120 && guest()?.state !== 'idle'; seconds++) game.run(1000);
  const { selected, cells } = hand.state as unknown as WorkshopState;
  game.tap(guest()!);
  game.run(300);
  expect(guest()?.state).not.toBe('idle');
  becomes({ selected, cells, mistakes: 0, held: null });
});

it('mirrors turn by quarters either way, past a call, a second finger and a turned tablet', async () => {
  const { hand, game, tap, wind, becomes, release } = await openWorkshop('lighthouse', BROAD);
  const [first, second, third] = [0, 1, 2].map(i => `target-${i}`);
  wind(third, -1.8);
  becomes({ cells: [0, 0, 3] });
  // Going all the way round, as the help shows it, each mirror stops where it is right.
  wind(second, 2 * Math.PI);
  becomes({ cells: [0, 2, 3] });
  wind(first, 2 * Math.PI);
  becomes({ cells: [1, 2, 3] });
  tap(second);
  becomes({ cells: [1, 3, 3] });

  wind(second, 1, false);
  game.tap(hand.at(third), 2);
  becomes({ held: 'g-lighthouse-target-1', cells: [1, 3, 3] });
  game.cancel(1);
  game.run(2500);
  becomes({ held: null, cells: [1, 3, 3] });
  wind(second, 1, false);
  game.turn(400, 640);
  becomes({ held: null, cells: [1, 3, 3] });
  release();

  tap('act-0');
  becomes({ phase: 0, mistakes: 1 });
  wind(second, -1.8);
  becomes({ cells: [1, 2, 3] });
  tap('act-0');
  becomes({ phase: 1 });
  tap(second);
  becomes({ step: 0, mistakes: 2 });
});

it('a crate is lifted off the boat, to the other side or back into its tray', async () => {
  const { tap, carry, becomes } = await openWorkshop('cargo', LOW);
  carry('tool-2', 'target-0');
  becomes({ cells: [-1, -1, 0, -1, -1, -1] });
  carry('lift-2', 'target-1');
  becomes({ cells: [-1, -1, 1, -1, -1, -1] });
  tap('act-0');
  becomes({ done: false, mistakes: 1 });
  carry('lift-2', 'return-2');
  becomes({ cells: [-1, -1, -1, -1, -1, -1], mistakes: 1 });
});

it('a kite is made in any order, and flies the rings in theirs on a turned tablet', async () => {
  const { hand, game, tap, carry, becomes } = await openWorkshop('kite', BROAD);
  // Whichever stick comes first finds its own place.
  carry('tool-1', 'target-0');
  becomes({ mistakes: 0, phase: 0, aux: [0, 1] });
  // The whole sail takes a stick, not only its middle.
  const { x, y } = hand.at('target-0');
  carry('tool-0', { x, y: y - 55 });
  becomes({ phase: 1 });

  // Each panel takes the paint that is dropped on it.
  carry('tool-1', 'target-2');
  becomes({ cells: [-1, -1, 1] });
  carry('tool-2', 'target-0');
  becomes({ cells: [2, -1, 1] });
  // The paint that was used last is still in hand.
  tap('target-1');
  becomes({ phase: 2, cells: [2, 2, 1] });
  // Each ribbon is tied where it is dropped.
  carry('tool-0', 'target-2');
  becomes({ aux: [0, 0, 1] });
  carry('tool-2', 'target-0');
  becomes({ aux: [3, 0, 1] });
  carry('tool-1', 'target-1');
  becomes({ phase: 3, aux: [3, 2, 1] });

  game.tap(hand.at('act-0'));
  game.run(300);
  becomes({ phase: 4, playing: true });
  game.turn(400, 640);
  tap('target-1');
  becomes({ step: 0, mistakes: 1 });
  tap('target-0');
  becomes({ step: 1, mistakes: 1 });
  // The next ring is meant also where a wrong one crosses it in the picture.
  const ring = hand.at('target-2');
  for (let x = ring.x - 30; x <= ring.x + 30; x += 2)
    expect(game.scene.touchables!.at({ x, y: ring.y - 20 })?.name).toBe('g-kite-target-2');
});

it('towers have any colours, and none is higher than its outline', async () => {
  const { tap, carry, becomes } = await openWorkshop('blocks', TALL);
  carry('tool-2', 'target-0');
  tap('act-0');
  becomes({ phase: 0, mistakes: 1, cells: [1, 0, 0] });
  carry('tool-0', 'target-0');
  carry('tool-1', 'target-0');
  becomes({ cells: [2, 0, 0], mistakes: 2, blockColors: [[2, 0], [], []] });
  for (const tower of [1, 1, 1, 2, 2]) tap(`target-${tower}`);
  becomes({ cells: [2, 3, 2], mistakes: 2 });
  tap('act-0');
  becomes({ phase: 1 });
});

it('the crank turns the chosen piece, which slips into its own outline alone', async () => {
  const { tap, carry, wind, becomes } = await openWorkshop('puzzle', LOW);
  tap('tool-1');
  wind('act-0', 3.6);
  becomes({ selected: 1, aux: [0, 1, 0, 0, 0] });
  carry('tool-1', 'target-2');
  becomes({ mistakes: 1, cells: [-1, -1, -1, -1, -1] });
  carry('tool-4', 'target-4');
  becomes({ mistakes: 1, cells: [-1, -1, -1, -1, 4], aux: [0, 1, 0, 0, 0] });
});

it('cloth is woven from either side, past the wrong yarn, a turned tablet and a tassel on a tassel', async () => {
  const { game, tap, carry, hold, becomes, release } = await openWorkshop('loom', BROAD);
  carry('tool-1', 'target-0');
  becomes({ mistakes: 1, step: 0, cells: [-1, -1, -1, -1] });
  hold('tool-0', 'target-1');
  game.turn(400, 640);
  becomes({ held: null, step: 0 });
  release();
  carry('tool-0', 'target-1');
  becomes({ step: 1 });
  tap('tool-1', 'target-1');
  becomes({ step: 2 });
  carry('tool-2', 'target-2');
  becomes({ step: 3 });
  carry('tool-1', 'target-0');
  becomes({ phase: 1, cells: [0, 1, 2, 1], mistakes: 1 });
  carry('tool-2', 'target-1');
  becomes({ aux: [0, 3, 0] });
  carry('tool-0', 'target-1');
  becomes({ phase: 1, aux: [0, 1, 0], mistakes: 1 });
});

it('dyes are mixed until they are right, and the next cloth begins when one hangs', async () => {
  const { tap, push, wind, becomes } = await openWorkshop('dye', TALL);
  tap('target-2', 'target-0', 'target-1');
  becomes({ aux: [2, 0] });
  tap('act-0');
  becomes({ phase: 0, mistakes: 1, aux: [2, 0] });
  tap('act-1');
  becomes({ aux: [] });
  push('target-1', -60);
  tap('target-0');
  becomes({ aux: [1, 0] });
  push('act-0', 40);
  becomes({ phase: 1 });
  wind('act-0', 0.8);
  becomes({ phase: 1 });
  wind('act-0', 3.3);
  becomes({ phase: 2 });
  tap('act-0');
  becomes({ phase: 0, step: 1, cells: [0], aux: [], mistakes: 1 });
});

it('whatever stamps were set are printed, in the frame that was chosen', async () => {
  const { game, tap, carry, push, wind, becomes } = await openWorkshop('print', LOW);
  carry('tool-2', 'target-1');
  becomes({ cells: [-1, 2, -1] });
  carry('tool-0', 'target-1');
  becomes({ cells: [-1, 0, -1] });
  tap('target-0', 'target-2');
  becomes({ phase: 1, cells: [0, 0, 0] });
  tap('target-0', 'target-1');
  becomes({ step: 2 });
  push('target-2', -60);
  becomes({ phase: 2 });
  wind('act-0', -3.3);
  becomes({ phase: 3 });
  tap('target-2');
  becomes({ done: true, selected: 2, mistakes: 0 });
  game.run(4000);
  expect(game.hasSticker).toBe(true);
});

it('track turns past its place, and the train takes only its own crates', async () => {
  const { game, tap, carry, hold, becomes } = await openWorkshop('train', BROAD);
  const [first, straight, second, , , third] = [0, 1, 2, 3, 4, 5].map(i => `target-${i}`);
  tap(straight, 'act-0');
  becomes({ phase: 0, mistakes: 0, cells: [2, 2, 1, 0, 1, 0] });
  tap(first, first, second);
  game.turn(400, 640);
  tap(first, first, first, third);
  becomes({ phase: 0, cells: [3, 2, 2, 0, 1, 1] });
  tap(straight);
  becomes({ phase: 1 });

  carry('tool-0', 'target-1');
  becomes({ aux: [-1, -1, -1], mistakes: 1 });
  hold('tool-0', 'target-0');
  game.cancel(1);
  game.run(2500);
  becomes({ held: null, aux: [-1, -1, -1], mistakes: 1 });
  tap('tool-0', 'target-0');
  becomes({ aux: [0, -1, -1] });
  // A tap on the engine drives it round at any time. Once all crates are aboard, the train sets off.
  tap('creation');
  becomes({ phase: 1, mistakes: 1 });
  carry('tool-1', 'target-1');
  carry('tool-2', 'target-2');
  becomes({ phase: 2 });
  tap('creation');
  becomes({ done: true });
  game.run(6000);
  expect(game.hasSticker).toBe(true);
});

it('the robot keeps to its tiles, and a step can be taken back', async () => {
  const { game, tap, carry, becomes } = await openWorkshop('robot', BROAD);
  const [up, right, down] = [0, 1, 2].map(i => `target-${i}`);
  tap(down);
  becomes({ cells: [], mistakes: 1 });
  tap(right, up);
  becomes({ cells: [1], mistakes: 2 });
  tap('creation', 'act-0', 'act-1');
  becomes({ cells: [], mistakes: 2, phase: 0 });
  tap(up, up);
  game.turn(400, 640);
  tap(right, right);
  becomes({ cells: [0, 0, 1, 1], phase: 1 });

  // The buttons may come in any order.
  carry('tool-2', 'target-2');
  carry('tool-0', 'target-0');
  becomes({ aux: [1, 0, 1], mistakes: 2 });
  carry('tool-1', 'target-1');
  becomes({ phase: 2, mistakes: 2 });
  // A tap on the robot itself makes it wave, too.
  tap('creation');
  becomes({ done: true, mistakes: 2 });
});

it('every tile of a mosaic lies in the cell it is dropped on, is changed and taken back', async () => {
  const { tap, carry, becomes } = await openWorkshop('mosaic', LOW);
  carry('tool-5', 'target-4');
  becomes({ cells: [-1, -1, -1, -1, 5, -1, -1, -1, -1] });
  tap('tool-1', 'target-3', 'target-7', 'target-4');
  becomes({ cells: [-1, -1, -1, 1, 1, -1, -1, 1, -1] });
  tap('act-1');
  becomes({ cells: [-1, -1, -1, 1, 5, -1, -1, 1, -1], mistakes: 0 });
  tap('act-0');
  becomes({ phase: 0, mistakes: 1 });
});

it('a full music box plays its whole tune', async () => {
  const { hand, game, tap, carry, becomes, awaits } = await openWorkshop('musicbox', BROAD);
  tap('tool-3', ...[0, 1, 2, 3, 4, 5, 6].map(peg => `target-${peg}`));
  tap('act-0');
  becomes({ cells: [3, 3, 3, 3, 3, 3, 3, -1], phase: 0, mistakes: 1 });
  carry('tool-0', 'target-7');
  becomes({ cells: [3, 3, 3, 3, 3, 3, 3, 0] });
  const start = game.now;
  game.tap(hand.at('act-0'));
  awaits({ phase: 1, playing: false });
  expect(game.now - start).toBeGreaterThan(2000);
});

it('a marble rolls home once its ramps lie right, also when the tablet is turned meanwhile', async () => {
  const { game, tap, becomes, awaits } = await openWorkshop('marble', BROAD);
  const ramp = (i: number) => `target-${i}`;
  // Neither a ramp turned once too often nor a marble sent off too early is a mistake.
  tap(ramp(0), ramp(0), 'act-0');
  becomes({ cells: [2, 0, 0], step: 0, mistakes: 0 });
  tap(ramp(0), ramp(0), ramp(1), ramp(1), ramp(2));
  game.turn(400, 640);
  awaits({ cells: [0, 0, 0], step: 1, displayedStep: 1, playing: false, mistakes: 0 });
});

it('a quick child need not wait for a tool that still flies to its work', async () => {
  const { hand, game, tap, becomes, awaits } = await openWorkshop('pottery', TALL);
  const quickly = (...places: Point[]) => {
    for (const place of places) {
      game.tap(place);
      game.run(100);
    }
  };
  tap('act-0');
  awaits({ listens: true });
  const [first, its, second, next] = ['tool-0', 'target-0', 'tool-1', 'target-1'].map(name => hand.at(name));
  // The next pot is pressed a little beside.
  quickly(first, its, { x: second.x + 14, y: second.y }, next);
  game.run(2500);
  becomes({ aux: [0, 1, -1], mistakes: 0 });
});

it('a piece that is tapped twice stays in hand, and its own place takes it', async () => {
  const { game, tap, becomes } = await openWorkshop('robot', BROAD);
  tap('target-0', 'target-0', 'target-1', 'target-1');
  becomes({ phase: 1, aux: [0, 0, 0] });
  tap('tool-1', 'tool-1', 'target-1');
  becomes({ aux: [0, 1, 0], playing: false });
  expect(game.tally.wrong).toBe(0);
});
