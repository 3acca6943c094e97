import { afterEach, expect, it } from 'vitest';
import { ChildsHand } from './childsHand';
import { shownMove } from './helpPlayer';
import type { Point } from './openGame';

interface DrawingState {
  strokes: { points: unknown[]; tool?: string }[];
  sheets: { hung: boolean }[];
  canvas: { bounds: { x: number; y: number; width: number; height: number }; corners: Point[] };
}

let child: ChildsHand;
afterEach(() => child.game.close());

const state = () => child.state as DrawingState;

function onPaper(x: number, y: number): Point {
  const { bounds } = state().canvas;
  return { x: bounds.x + bounds.width * x, y: bounds.y + bounds.height * y };
}

it('three pictures hang past an empty sheet, a second finger, a call and a turn while the child paints', async () => {
  child = await ChildsHand.open('drawing', { width: 500, height: 500 });
  const { game } = child;
  child.tap('hang');
  expect(child.state).toMatchObject({ feedback: 'empty-picture', sheetIndex: 0 });

  game.press(1, onPaper(0.2, 0.3));
  for (const x of [0.3, 0.4, 0.5, 0.6, 0.8]) game.move(1, onPaper(x, 0.5));
  game.tap(child.at('clear'), 2);
  expect(child.state).toMatchObject({ feedback: 'painting', strokes: [{}] });
  game.lift(1);
  expect(state().strokes[0].points.length).toBeGreaterThan(5);

  child.tap('tool-star');
  game.press(1, onPaper(0.8, 0.2));
  game.call(1000);
  expect(child.state).toMatchObject({ feedback: 'cancelled' });
  child.tap('tool-flower');
  game.press(1, onPaper(0.5, 0.2));
  game.turn(320, 690);
  game.lift(1);
  expect(child.state).toMatchObject({ strokes: [{ tool: 'brush' }, { tool: 'star' }, { tool: 'flower' }] });
  child.tap('undo');
  expect(child.state).toMatchObject({ strokes: [{}, {}] });
  expect(shownMove(game)).toMatchObject({ from: 'drawing-hang', says: 'Hang your picture up' });

  child.tap('hang');
  for (const sheetIndex of [1, 2]) {
    expect(child.state).toMatchObject({ sheetIndex, strokes: [], completed: false });
    game.tap(onPaper(0.5, 0.5));
    child.tap('hang');
  }
  expect(child.state).toMatchObject({ sheetIndex: 3, feedback: 'reward', completed: true });
});

it('the paper keeps still while the help shows it, and under the brush', async () => {
  child = await ChildsHand.open('drawing');
  const { game } = child;
  const corners = () => game.scene.stage.asDrawn(() => state().canvas.corners);
  const before = corners();
  game.scene.helpWobble(game.scene.helpTargets()!.map(({ name }) => name));
  game.run(100);
  expect(corners()).toEqual(before);
  game.press(1, onPaper(0.2, 0.2));
  game.run(100);
  expect(corners()).toEqual(before);
});

it('what was painted is there again for a child who went home with the finger on the paper', async () => {
  const options = { width: 640, height: 400, kept: new Map<string, string>() };
  child = await ChildsHand.open('drawing', options);
  child.game.press(1, onPaper(0.2, 0.2));
  for (const x of [0.3, 0.4, 0.5]) child.game.move(1, onPaper(x, 0.4));
  child.game.close();
  child = await ChildsHand.open('drawing', options);
  expect(state().strokes).toHaveLength(1);
  expect(state().strokes[0].points.length).toBeGreaterThan(2);
});

it.each([
  ['lies there already', 1000],
  ['comes down with the finger', 50],
])('a palm that %s gives way to the finger that draws, and leaves no paint', async (_, before) => {
  child = await ChildsHand.open('drawing');
  const { game } = child;
  const [palm, start] = [onPaper(0.4, 0.9), onPaper(0.2, 0.2)];
  game.press(2, palm);
  game.run(before);
  game.press(1, start);
  // The whole hand slides along, the palm a little ahead.
  for (let way = 0; way < 100; way += 4) {
    game.move(2, { x: palm.x + way + 10, y: palm.y });
    game.move(1, { x: start.x + way, y: start.y });
    game.run(20);
  }
  game.lift(1);
  game.lift(2);
  expect(state().strokes).toHaveLength(1);
  expect(state().strokes[0].points.length).toBeGreaterThan(3);
  expect(state().strokes[0].points[0]).toMatchObject({ y: expect.closeTo(0.2, 1) });
});

it('the heel of the hand that comes down on the bucket neither empties the sheet nor ends the stroke', async () => {
  child = await ChildsHand.open('drawing', { width: 390, height: 844 });
  const { game } = child;
  game.tap(onPaper(0.8, 0.8));
  const { x, y } = onPaper(0.2, 0.4);
  game.press(1, { x, y });
  game.move(1, { x: x + 8, y });
  game.run(100);
  game.press(2, child.at('clear'));
  game.run(1000);
  for (const way of [0.3, 0.5, 0.7]) game.move(1, onPaper(way, 0.4));
  game.lift(1);
  game.lift(2);
  expect(state().strokes).toHaveLength(2);
  expect(state().strokes[1].points.length).toBeGreaterThan(3);
});

it('a stamp that is carried to the paper prints there, and a thumb that slid on a pot stops nobody', async () => {
  child = await ChildsHand.open('drawing', { width: 390, height: 844 });
  const { game } = child;
  game.drag([child.at('tool-star'), onPaper(0.2, 0.5), onPaper(0.8, 0.5)], 12);
  expect(state().strokes).toMatchObject([{ tool: 'star' }]);
  expect(state().strokes[0].points.length).toBeGreaterThan(3);
  for (let pats = 0; pats < 2; pats++) {
    game.run(120);
    game.tap(onPaper(0.8, 0.5));
  }
  expect(state().strokes).toHaveLength(3);

  const pot = child.at('color-4');
  game.press(2, pot);
  game.move(2, { x: pot.x + 20, y: pot.y });
  game.run(100);
  game.drag([onPaper(0.2, 0.2), onPaper(0.8, 0.2)]);
  game.lift(2);
  expect(state().strokes).toHaveLength(4);
});

it('a thumb that rests on the eraser does not make the other hand rub out the picture, a tap on it does', async () => {
  child = await ChildsHand.open('drawing', { width: 390, height: 844 });
  const { game } = child;
  const line = [onPaper(0.2, 0.5), onPaper(0.8, 0.5)];
  game.drag(line);
  game.press(2, child.at('erase'));
  game.run(1000);
  game.drag(line);
  game.lift(2);
  expect(state().strokes).toHaveLength(2);
  child.tap('erase');
  game.drag(line);
  expect(state().strokes).toEqual([]);
});

it('a hand that lies on the paper and slides from one line to the next paints with its finger alone', async () => {
  child = await ChildsHand.open('drawing', { width: 1024, height: 768 });
  const { game } = child;
  game.press(2, onPaper(0.2, 0.9));
  game.run(700);
  for (const x of [0.2, 0.5, 0.8]) {
    game.move(2, onPaper(x, 0.9));
    game.run(100);
    game.drag([onPaper(x, 0.2), onPaper(x, 0.3)]);
  }
  game.lift(2);
  expect(state().strokes).toHaveLength(3);
});

it('a picture is hung by a tap on any frame, and an older picture does not come back to be painted over', async () => {
  child = await ChildsHand.open('drawing', { width: 500, height: 500 });
  for (const picture of [0, 1]) {
    child.game.drag([onPaper(0.2, 0.3), onPaper(0.8, 0.5)]);
    child.tap('sheet-0');
    expect(child.state).toMatchObject({ feedback: 'hung', sheetIndex: picture + 1, strokes: [] });
  }
  // Now there is nothing to hang: the frame shows its picture.
  child.tap('sheet-0');
  expect(child.state).toMatchObject({ feedback: 'sheet', sheetIndex: 0, strokes: [{}] });
});
