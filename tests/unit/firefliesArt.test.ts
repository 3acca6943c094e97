import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { GroveArt } from '../../src/activities/Fireflies/diorama';
import { groveCamera } from '../../src/activities/Fireflies/layout';
import { Song } from '../../src/activities/Fireflies/song';
import { LanternVoices } from '../../src/activities/Fireflies/voices';
import { settings } from '../../src/core/settings';
import { testStage } from './testStage';

const playTone = vi.hoisted(() => vi.fn());
vi.mock('../../src/core/sound', () => ({ playTone, quietForTune: () => () => true }));

const PATTERN = [0, 1, 2, 1, 0, 2];
const lights = (count: number) => PATTERN.map((_, index) => index < count);
let now = 0;

beforeEach(() => {
  now = 1000;
  vi.stubGlobal('document', { hidden: false });
  vi.spyOn(performance, 'now').mockImplementation(() => now);
  Object.assign(settings, { reducedMotion: false, sound: true, volume: 0.6 });
});
afterEach(() => vi.restoreAllMocks());

function grove(lit = lights(0)) {
  const stage = testStage();
  stage.setPerspective(groveCamera(800, 600));
  const art = new GroveArt(stage, PATTERN, 800, 600);
  art.progress(lit);
  const pass = (ms: number) => {
    now += ms;
    stage.render(ms);
  };
  pass(20);
  return { stage, art, pass };
}

it('has its still scenery in one named group of few meshes', () => {
  const { stage } = grove();
  const scenery = stage.scene.getObjectByName('fireflies-static-grove');
  expect(scenery?.children.length).toBeGreaterThan(0);
  expect(scenery?.children.length).toBeLessThan(5);
});

it('lights one lantern after the other, then clears the stump for the song', () => {
  const { art, pass } = grove(lights(2));
  const shown = () => ({
    friends: art.flowers.map(({ friend }) => friend.root.visible),
    halos: art.flowers.map(({ halo }) => halo.visible),
    perches: art.sources.some(({ root }) => root.visible),
    controls: art.controls.some(({ visible }) => visible),
  });
  expect(shown()).toEqual({
    friends: lights(2),
    halos: PATTERN.map((_, index) => index === 2),
    perches: true,
    controls: false,
  });
  art.progress(lights(6));
  art.songNote(4);
  art.flash(-1);
  pass(20);
  expect(shown()).toEqual({
    friends: lights(6),
    halos: PATTERN.map((_, index) => index === 4),
    perches: false,
    controls: true,
  });
});

it('marks the open lanterns of the chosen kind only', () => {
  const { art, pass } = grove(lights(1));
  art.select(0);
  pass(20);
  // Flowers 1 and 4 are of the chosen kind and open. Flower 0 is of the kind, too, but has its firefly.
  expect(art.flowers.map(({ halo }) => halo.visible)).toEqual([false, true, false, false, true, false]);
  expect(art.sources.map(({ ring }) => ring.visible)).toEqual([true, false, false]);
});

it('stands still with calm motion', () => {
  settings.reducedMotion = true;
  const { art, pass } = grove();
  expect(art.flowers.map(({ open }) => open)).toEqual(PATTERN.map(() => 1));
  const pose = () => art.sources.map(({ root, wings }) => [root.position.y, wings[0].rotation.y]);
  const still = pose();
  pass(700);
  expect(pose()).toEqual(still);
});

it('sings each lantern by the clock and falls silent with the sound', () => {
  const stop = vi.fn();
  playTone.mockReturnValue(stop);
  const { art } = grove(lights(6));
  const voices = new LanternVoices();
  const song = new Song(PATTERN, voices, art);
  expect([song.start(), song.start()]).toEqual([true, false]);
  const heard: number[] = [];
  let ended = false;
  for (const begin = now; !ended; now += 10) {
    const before = playTone.mock.calls.length;
    ended = song.advance();
    if (playTone.mock.calls.length > before) heard.push(now - begin);
  }
  expect(heard).toEqual([250, 690, 1130, 1570, 2010, 2450]);
  expect(playTone.mock.calls.map(([frequency]) => frequency)).toEqual([
    523.25, 659.25, 783.99, 659.25, 523.25, 783.99,
  ]);
  expect(song).toMatchObject({ singing: false, position: -1 });

  voices.note(0);
  stop.mockClear();
  settings.volume = 0;
  voices.sync();
  voices.note(1);
  expect(stop).toHaveBeenCalledTimes(1);
  expect(voices.voices.size).toBe(0);
});
