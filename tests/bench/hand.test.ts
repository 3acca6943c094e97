// How the hand reads a child's touches. The game only serves as an example.

import { expect, it, vi } from 'vitest';
import { apart } from '../../src/core/screenPoint';
import { turning } from '../helpGestures';
import { ChildsHand } from './childsHand';
import { awaitMove, perform, shownMove } from './helpPlayer';
import type { Point } from './openGame';

it('a tap that slips chooses, a second one puts back, a thumb loses nothing, and a button is not pushed', async () => {
  const child = await ChildsHand.open('g-dragon-egg');
  const { game } = child;
  const aside = (name: string, way: number) => ({ x: child.at(name).x + way, y: child.at(name).y });
  child.carry('stone-0', aside('stone-0', 20));
  expect(child.state).toMatchObject({ selected: 'stone-0' });
  child.tap('stone-0');
  expect(child.state).toMatchObject({ selected: '' });

  child.tap('stone-0');
  game.press(2, child.at('stone-2'));
  game.run(900);
  game.tap(child.at('socket-0'));
  game.run(1000);
  game.lift(2);
  expect(child.state).toMatchObject({ slots: [0] });

  child.carry('replay', aside('replay', -80));
  expect(child.state).toMatchObject({ round: 0, slots: [0] });
  game.close();
});

it('who turns the arrow for a new round like a wheel begins it only when the work is done', async () => {
  const child = await ChildsHand.open('g-cloud-weather');
  const { game } = child;
  const turnArrow = () => game.drag(turning(child.at('replay')));
  for (let move = awaitMove(game); !move.from.endsWith('replay'); move = awaitMove(game)) {
    turnArrow();
    expect(child.state).toMatchObject({ round: 0 });
    perform(game, move);
  }
  turnArrow();
  expect(child.state).toMatchObject({ round: 1 });
  game.close();
});

it.each([
  ['g-orchard-market', ['fruit-0', 'load-0', 'fruit-1', 'load-1'], { slots: [0, 1, -1] }],
  ['g-dragon-spa', ['brush', 'mud-0', 'brush', 'mud-1', 'brush', 'mud-2'], { phase: 1 }],
] as const)('%s: who taps one thing right after the other need not wait for any', async (id, taps, state) => {
  const child = await ChildsHand.open(id);
  const { game } = child;
  const places = taps.map(name => child.sees(name));
  for (const place of places) {
    game.tap(place);
    game.run(250);
  }
  game.run(1500);
  expect(child.state).toMatchObject(state);
  game.close();
});

it.each([
  ['garden', 1, 'seed-1'],
  ['g-orchard-nursery', 3, 'stake'],
  ['g-pottery', 0, 'tool-0'],
] as const)(
  '%s: after move %d a press is heard as soon as the show is over, also before a slow tablet has drawn that',
  async (id, moves, next) => {
    const child = await ChildsHand.open(id);
    const { game } = child;
    for (let move = 0; move < moves; move++) {
      perform(game, awaitMove(game));
      game.run(2500);
    }
    perform(game, awaitMove(game));
    const press = child.sees(next);
    const now = vi.spyOn(performance, 'now').mockReturnValue(performance.now() + 3000);
    game.press(1, press);
    now.mockRestore();
    expect(game.scene.touchables!.current?.target).toBe(`${id}-${next}`);
    game.close();
  },
);

it('a tap that slips onto a wrong place right beside the thing is no mistake', async () => {
  const child = await ChildsHand.open('fireflies', { width: 390, height: 844 });
  const { game } = child;
  child.carry('source-0', 'lantern-0');
  game.run(1500);
  const { x, y } = child.at('source-0');
  game.drag([
    { x, y },
    { x: x + 20, y },
  ]);
  expect(child.state).toMatchObject({ mistakes: 0, selected: 0 });
  game.close();
});

it('a thumb that has rolled on a loose piece neither keeps the other hand from playing nor takes the piece', async () => {
  const child = await ChildsHand.open('g-dragon-egg');
  const { game } = child;
  const { x, y } = child.at('stone-2');
  game.press(2, { x, y });
  game.run(100);
  game.move(2, { x: x + 18, y });
  game.run(900);
  expect(shownMove(game)).not.toBeNull();
  child.carry('stone-0', 'socket-0');
  game.run(1000);
  game.lift(2);
  expect(child.state).toMatchObject({ slots: [0], selected: '', mistakes: 0 });
  game.close();
});

it.each([
  ['g-pottery', 'act-0'],
  ['g-orchard-harvest', 'fruit-0'],
  ['g-jungle-spa', 'sponge'],
  ['fireflies', 'source-1'],
] as const)('%s: a thumb that rests on "%s" neither hides nor changes the help', async (id, thing) => {
  const child = await ChildsHand.open(id);
  const { game } = child;
  const { from, to } = shownMove(game)!;
  game.press(2, child.at(thing));
  game.run(1500);
  expect(shownMove(game)).toMatchObject({ from, to });
  game.close();
});

it.each([
  ['garden', 'seed-0', 'seed-1', 'bed-0', { beds: [{ kind: 0 }, null, null] }],
  ['g-boat', 'tool-0', 'tool-1', 'target-0', { cells: [0, -1, -1] }],
  ['g-dragon-egg', 'stone-0', 'stone-1', 'socket-0', { slots: [0] }],
] as const)(
  '%s: the hand that holds "%s" can still carry it after the other has tapped "%s"',
  async (id, held, other, place, state) => {
    const child = await ChildsHand.open(id);
    const { game } = child;
    const [from, to] = [child.at(held), child.at(place)];
    game.press(1, from);
    game.run(1000);
    game.tap(child.at(other), 2);
    game.run(500);
    for (const part of [0.3, 0.6, 1]) {
      game.move(1, { x: from.x + part * (to.x - from.x), y: from.y + part * (to.y - from.y) });
      game.run(100);
    }
    game.lift(1);
    game.run(1000);
    expect(child.state).toMatchObject(state);
    game.close();
  },
);

it.each([
  ['g-orchard-market', 'fruit-0', 'load-0', { slots: [0, -1, -1], mistakes: 0 }],
  ['g-dragon-ferry', 'cargo-0', 'well-0', { slots: [0], mistakes: 0 }],
] as const)(
  '%s: "%s" does not fall from a finger that the tablet loses for a moment',
  async (id, thing, place, state) => {
    const child = await ChildsHand.open(id, { width: 1280, height: 800 });
    const { game } = child;
    const [from, to] = [child.at(thing), child.at(place)];
    const way = (part: number) => ({
      x: from.x + part * (to.x - from.x),
      y: from.y + part * (to.y - from.y),
    });
    game.press(1, from);
    game.run(100);
    game.move(1, way(0.4));
    game.lift(1);
    game.run(60);
    // It has gone on meanwhile.
    game.press(2, way(0.4 + 100 / apart(from, to)));
    game.run(30);
    game.move(2, to);
    game.lift(2);
    game.run(1500);
    expect(child.state).toMatchObject(state);
    game.close();
  },
);

it('of two fingers that carry the mast, one may slip off: it hangs where it was and fits', async () => {
  const child = await ChildsHand.open('g-boat', { width: 1280, height: 800 });
  const { game } = child;
  const [from, to] = [child.at('tool-0'), child.at('target-0')];
  const beside = ({ x, y }: Point) => ({ x: x + 24, y: y + 6 });
  const halfway = { x: (from.x + to.x) / 2, y: (from.y + to.y) / 2 };
  game.press(1, from);
  game.press(2, beside(from));
  for (const at of [halfway, to]) {
    game.run(60);
    game.move(1, at);
    game.move(2, beside(at));
    game.lift(1);
  }
  game.lift(2);
  game.run(1500);
  expect(child.state).toMatchObject({ cells: [0, -1, -1], mistakes: 0 });
  game.close();
});

it('who lets one piece go beside the boat can bring the one in the other hand at once', async () => {
  const child = await ChildsHand.open('g-boat', { width: 1280, height: 800 });
  const { game } = child;
  const [sail, mast, place] = ['tool-1', 'tool-0', 'target-0'].map(name => child.at(name));
  game.press(1, sail);
  game.run(60);
  game.slide(1, { x: sail.x + 60, y: sail.y + 60 });
  game.press(2, mast);
  game.run(300);
  game.lift(1);
  game.slide(2, place, 12);
  game.lift(2);
  game.run(1500);
  expect(child.state).toMatchObject({ cells: [0, -1, -1] });
  game.close();
});

it('a tap that slides a little works as soon as the finger lifts', async () => {
  const child = await ChildsHand.open('g-cotton-carousel');
  const { game } = child;
  const { x, y } = child.at('note-0');
  game.press(1, { x, y });
  game.run(60);
  game.move(1, { x: x + 20, y });
  game.lift(1);
  expect(child.state).toMatchObject({ selected: 'note-0' });
  game.close();
});
