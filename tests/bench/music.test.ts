import { afterEach, beforeEach, describe, expect, it, onTestFinished, vi } from 'vitest';
import { ChildsHand } from './childsHand';
import { awaitMove, shownMove } from './helpPlayer';
import { openGame } from './openGame';
import { Seen } from './seen';
import { touchablesOf } from './things';

it.each([
  [390, 844],
  [844, 390],
  [616, 1024],
])('each key of the piano is whole, and sounds wherever it is seen, on %d × %d', async (width, height) => {
  const game = await openGame('music', { width, height });
  onTestFinished(() => game.close());
  const hand = touchablesOf(game);
  const seen = new Seen(game);
  const keys = hand.things.map(({ name }) => name).filter(name => name.startsWith('piano-key'));
  const astray = keys.flatMap(key => seen.inside(key).filter(point => hand.at(point)?.name !== key));
  const edges = hand.seen().flatMap(({ x, width }) => [x - width / 2, x + width / 2]);
  expect(Math.min(...edges)).toBeGreaterThanOrEqual(0);
  expect(Math.max(...edges)).toBeLessThanOrEqual(width);
  expect(keys).toHaveLength(13);
  expect(astray).toEqual([]);
});

describe('a child at the piano', () => {
  let child: ChildsHand;
  let kept: Map<string, string>;

  beforeEach(async () => {
    kept = new Map();
    child = await ChildsHand.open('music', { width: 640, height: 400, kept });
  });
  afterEach(() => child.game.close());

  const key = (note: number) =>
    child.game.scene.helpTargets()!.find(({ name }) => name === `piano-key-${note}`)!;
  const play = (note: number) => child.game.tap(key(note));
  const stored = () =>
    JSON.parse(kept.get('quillmere-music-recording-v1')!).map(({ note }: { note: number }) => note);

  it('keeps the old tune until a new one has its first note', () => {
    child.tap('record');
    play(4);
    play(7);
    child.tap('record', 'record');
    expect(stored()).toEqual([4, 7]);
    child.tap('record');
    expect(child.says).toContain('Your tune is ready.');
    child.tap('record', 'play-recording');
    expect(child.state).toMatchObject({ recording: false, recorded: [{ note: 4 }, { note: 7 }] });

    child.tap('record');
    play(0);
    expect(stored()).toEqual([0]);
  });

  it('goes on recording in a window that changes, and then hears the whole tune', () => {
    const { game } = child;
    child.tap('record');
    play(4);
    game.turn(400, 640);
    play(7);
    game.turn(640, 400);
    expect(stored()).toEqual([4, 7]);
    game.tap(child.at('play-recording'));
    game.run(100);
    expect(child.state).toMatchObject({ recording: false, playing: true });
    game.turn(400, 640);
    const heard = new Set<number>();
    game.everyFrame = () => {
      for (const note of (child.state as { held: number[] }).held) heard.add(note);
    };
    game.run(8000);
    expect([...heard]).toEqual([4, 7]);
    expect(child.state).toMatchObject({ playing: false });

    child.tap('record');
    play(0);
    game.turn(640, 400);
    game.run(20_000);
    expect(child.state).toMatchObject({ recording: false });
  });

  it('hears its tune although the window changes while a voice still speaks', () => {
    const { game } = child;
    child.tap('record');
    play(4);
    const voice = { speaking: true, cancel() {} };
    vi.stubGlobal('speechSynthesis', voice);
    onTestFinished(() => void vi.unstubAllGlobals());
    game.tap(child.at('play-recording'));
    game.turn(400, 640);
    expect(child.state).toMatchObject({ playing: false });
    voice.speaking = false;
    game.run(100);
    expect(child.state).toMatchObject({ playing: true });
  });

  it('takes a finger that rests while the fairies play for no answer, until it reaches another key', () => {
    child.game.tap(child.at('lesson'));
    child.game.run(500);
    const { x, y } = key(5);
    child.game.press(1, { x, y });
    awaitMove(child.game);
    child.game.move(1, { x: x + 1, y });
    expect(child.state).toMatchObject({ mistakes: 0, held: [] });
    child.game.move(1, key(0));
    expect(child.state).toMatchObject({ position: 1, held: [0] });
  });

  it('shows the book again after a call in the middle of the fairies’ tune', () => {
    child.game.tap(child.at('lesson'));
    expect(shownMove(child.game)).toBeNull();
    child.game.run(1000);
    child.game.call(1000);
    expect(child.state).toMatchObject({ mode: 'free', motion: { lessonHint: true } });
    expect(shownMove(child.game)).toMatchObject({ from: 'music-lesson' });
  });
});
