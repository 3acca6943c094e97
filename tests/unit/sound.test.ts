import { afterEach, beforeEach, describe, expect, it, test, vi } from 'vitest';

/** Stands in for the browser's audio, and notes what sounds, and when. */
class FakeParam {
  value = 0;
  setValueAtTime = (value: number) => {
    this.value = value;
  };
  linearRampToValueAtTime = vi.fn();
  exponentialRampToValueAtTime = vi.fn();
  cancelScheduledValues = vi.fn();
  setTargetAtTime = vi.fn();
}

class FakeNode {
  gain = new FakeParam();
  frequency = new FakeParam();
  playbackRate = new FakeParam();
  buffer?: { url: string };
  loop = false;
  onended?: () => void;
  constructor(readonly context: FakeContext) {}
  connect = (target: unknown) => target;
  disconnect = vi.fn();
  start = vi.fn();
  stop = vi.fn();
}

class FakeContext {
  static made: FakeContext[] = [];
  state = 'running';
  currentTime = 0;
  destination = {};
  tones: FakeNode[] = [];
  sources: FakeNode[] = [];
  constructor() {
    FakeContext.made.push(this);
  }
  createGain = () => new FakeNode(this);
  createOscillator = () => this.add(this.tones);
  createBufferSource = () => this.add(this.sources);
  decodeAudioData = async (bytes: { url: string }) => bytes;
  resume = vi.fn(async () => {
    this.state = 'running';
  });
  suspend = vi.fn(async () => {
    this.state = 'suspended';
  });
  private add(list: FakeNode[]) {
    const node = new FakeNode(this);
    list.push(node);
    return node;
  }
}

const page = { visibilityState: 'visible' };
const missing = new Set<string>();
const fetched: string[] = [];
const loaded = () => vi.advanceTimersByTimeAsync(0);

let sound: typeof import('../../src/core/sound');
let settings: typeof import('../../src/core/settings').settings;

beforeEach(async () => {
  vi.resetModules();
  vi.useFakeTimers();
  vi.stubGlobal('AudioContext', FakeContext);
  vi.stubGlobal('document', page);
  vi.stubGlobal('fetch', async (url: string) => {
    fetched.push(url);
    return missing.has(url) ? { ok: false, status: 404 } : { ok: true, arrayBuffer: async () => ({ url }) };
  });
  FakeContext.made = [];
  fetched.length = 0;
  missing.clear();
  page.visibilityState = 'visible';
  ({ settings } = await import('../../src/core/settings'));
  sound = await import('../../src/core/sound');
  Object.assign(settings, { sound: true, volume: 0.5, language: 'en-GB' });
});

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

const context = () => FakeContext.made[0]!;

describe('when nothing may be heard', () => {
  it.each([
    ['sound is off', () => Object.assign(settings, { sound: false })],
    ['the volume is 0', () => Object.assign(settings, { volume: 0 })],
    ['the page is hidden', () => Object.assign(page, { visibilityState: 'hidden' })],
  ])('makes no sound, no fallback and no context while %s', (_, silence) => {
    silence();
    const fallback = vi.fn();
    expect(sound.playTone()).toBeUndefined();
    expect(sound.playSound('ui-tap', fallback)).toBeUndefined();
    expect(fallback).not.toHaveBeenCalled();
    expect(FakeContext.made).toHaveLength(0);
  });
});

describe('effects', () => {
  it('plays the fallback until the recording is there, then the recording', async () => {
    const stop = vi.fn();
    expect(sound.playSound('ui-tap', () => stop)).toBe(stop);
    await loaded();
    expect(context().sources).toHaveLength(0);
    sound.playSound('ui-tap', () => expect.unreachable());
    expect(context().sources[0]?.buffer?.url).toBe('./audio/ui-tap.mp3');
  });

  it('a fallback begins when the recording would, unless it is stopped before, and can be stopped later', () => {
    const silence = vi.fn();
    const fallback = vi.fn(() => silence);
    for (const stops of [true, false]) {
      const stop = sound.playSound('reward-jingle', fallback, { delay: 600 });
      vi.advanceTimersByTime(599);
      if (stops) stop?.();
      expect(fallback).not.toHaveBeenCalled();
      vi.advanceTimersByTime(1);
      stop?.();
    }
    expect(fallback).toHaveBeenCalledOnce();
    expect(silence).toHaveBeenCalledOnce();
  });

  it('asks for a missing file once and warns once', async () => {
    const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
    missing.add('./audio/ui-hint.mp3');
    const fallback = vi.fn();
    for (let i = 0; i < 3; i++) {
      sound.playSound('ui-hint', fallback);
      await loaded();
    }
    expect(fallback).toHaveBeenCalledTimes(3);
    expect(fetched).toEqual(['./audio/ui-hint.mp3']);
    expect(warn).toHaveBeenCalledOnce();
  });

  it('counts the gap from the last request that was let through', () => {
    const fallback = vi.fn();
    const heard = [0, 150, 60].map(wait => {
      vi.advanceTimersByTime(wait);
      fallback.mockClear();
      sound.playSound('map-fish', fallback, { gap: 200 });
      return fallback.mock.calls.length;
    });
    expect(heard).toEqual([1, 0, 1]);
  });

  it.each([
    'suspended',
    'interrupted',
    'running', // Still reported when the sound is switched off and at once on again.
  ])('wakes a context that says it is %s', state => {
    sound.playTone();
    context().state = state;
    context().resume.mockClear();
    sound.playTone();
    expect(context().resume).toHaveBeenCalled();
  });
});

test('what a child plays while the system keeps the sound to itself is not heard all at once afterwards', async () => {
  sound.preloadSounds();
  await loaded();
  const tap = () => {
    vi.advanceTimersByTime(300);
    sound.playSound('ui-tap');
    sound.playTone();
  };
  const begun = () => context().sources.length + context().tones.length;
  for (let taps = 0; taps < 40; taps++) tap();
  expect(begun()).toBeLessThan(10);
  const waiting = begun();
  context().currentTime = 0.1;
  tap();
  expect(begun()).toBe(waiting + 2);
});

describe('the reward chime', () => {
  it.each([
    [50, 1],
    [100, 2],
    [400, 3],
  ])('stopped after %i ms has started %i notes and no more', (wait, notes) => {
    const stop = sound.playRewardChime();
    vi.advanceTimersByTime(wait);
    stop();
    vi.advanceTimersByTime(1000);
    expect(context().tones).toHaveLength(notes);
    // The last call of `stop` has no time, so the note ends now. The first one had planned its end.
    for (const note of context().tones) expect(note.stop).toHaveBeenLastCalledWith();
  });
});

describe('background loops', () => {
  const sounding = () => [sound.musicPlayer.playing(), sound.ambiencePlayer.playing()];

  beforeEach(() => sound.getAudioContext());

  it('follows the child from the beach into the garden and into a quiet activity', async () => {
    sound.wantBackgroundSounds(sound.backgroundSoundsFor('island'));
    await loaded();
    expect(sounding()).toEqual(['music-beach', 'ambience-waves']);
    const [beach, waves] = context().sources;

    sound.wantBackgroundSounds(sound.backgroundSoundsFor('island', 'garden'));
    await loaded();
    expect(sounding()).toEqual(['music-island', undefined]);
    expect(beach?.stop).toHaveBeenCalledWith(expect.closeTo(0.85));
    expect(waves?.stop).toHaveBeenCalledWith(expect.closeTo(0.85));

    sound.wantBackgroundSounds(sound.backgroundSoundsFor('island', 'fireflies'));
    expect(sounding()).toEqual([undefined, undefined]);
  });

  it('drops a loop that arrives after the child has gone elsewhere', async () => {
    sound.wantBackgroundSounds({ music: 'music-packs' });
    sound.wantBackgroundSounds({ music: 'music-island' });
    await loaded();
    expect(context().sources.map(source => source.buffer?.url)).toEqual(['./audio/music-island.mp3']);
  });

  it('falls silent with the page and begins again when it shows', async () => {
    sound.wantBackgroundSounds({ music: 'music-beach' });
    await loaded();
    page.visibilityState = 'hidden';
    sound.suspendAudio();
    sound.syncBackgroundSounds();
    expect(sounding()).toEqual([undefined, undefined]);
    expect(context().state).toBe('suspended');

    page.visibilityState = 'visible';
    sound.syncBackgroundSounds();
    expect(context().state).toBe('running');
    expect(sounding()).toEqual(['music-beach', undefined]);
    expect(context().sources).toHaveLength(2);
  });

  it('lets a loop that is wanted again sound on', async () => {
    sound.wantBackgroundSounds({ music: 'music-beach' });
    await loaded();
    sound.wantBackgroundSounds({ music: 'music-beach' });
    expect(context().sources).toHaveLength(1);
    expect(context().sources[0]?.stop).not.toHaveBeenCalled();
  });

  it.each([
    ['underwater', undefined, { music: 'music-underwater' }],
    ['isle-jungle', undefined, { music: 'music-beach', ambience: 'ambience-waves' }],
    ['sea', 'memory', { music: 'music-underwater' }],
    ['isle-jungle', 'g-jungle-spa', { music: 'music-packs' }],
    ['isle-jungle', 'g-jungle-choir', {}],
    ['underwater', 'g-underwater-orchestra', {}],
  ] as const)('chooses for the view %s and the activity %s', (view, activity, expected) => {
    expect(sound.backgroundSoundsFor(view, activity)).toEqual(expected);
  });
});

test('a device that sounds only after a press may sound from the first one on', () => {
  sound.preloadSounds();
  expect(context().resume).toHaveBeenCalled();
});

describe('speech', () => {
  const synthesis = { getVoices: vi.fn(), cancel: vi.fn(), speak: vi.fn() };

  beforeEach(() => {
    synthesis.getVoices.mockReturnValue([{ lang: 'de-DE' }, { lang: 'fr_FR' }, { lang: 'fr-CA' }]);
    vi.stubGlobal('speechSynthesis', synthesis);
    vi.stubGlobal('SpeechSynthesisUtterance', class {});
  });

  it('speaks the chosen language, even at volume 0', () => {
    Object.assign(settings, { language: 'fr', volume: 0 });
    expect(sound.speak('Bonjour')).toBe(true);
    expect(synthesis.speak).toHaveBeenCalledWith(expect.objectContaining({ lang: 'fr_FR', volume: 0 }));
  });

  it.each([
    ['the one that is marked', [false, true], 'voice 1'],
    ['the device chooses where none is marked', [false, false], undefined],
    ['the device chooses where all are marked', [true, true], undefined],
  ])("prefers the device's default voice: %s", (_, marks, name) => {
    const voices = marks.map((marked, index) => ({ lang: 'fr-FR', name: `voice ${index}`, default: marked }));
    synthesis.getVoices.mockReturnValue([{ lang: 'de-DE', default: true }, ...voices]);
    Object.assign(settings, { language: 'fr' });
    sound.speak('Bonjour');
    const [sentence] = synthesis.speak.mock.lastCall!;
    expect([sentence.lang, sentence.voice?.name]).toEqual(['fr-FR', name]);
  });

  it.each([
    ['nothing is said', 0, 0],
    ['the sentence ends', 1500, 1500],
    ['the voice never ends', Number.POSITIVE_INFINITY, 2500],
  ])('lets a tune begin at its time where %s, and no later sentence stops it', (_, spoken, begins) => {
    const asked = performance.now();
    vi.stubGlobal('speechSynthesis', {
      ...synthesis,
      get speaking() {
        return performance.now() - asked < spoken;
      },
    });
    const quiet = sound.quietForTune();
    synthesis.cancel.mockClear();
    for (let waits = 0; waits < 100 && !quiet(); waits++) vi.advanceTimersByTime(100);
    expect(performance.now() - asked).toBe(begins);
    expect(synthesis.cancel).toHaveBeenCalledTimes(spoken > begins ? 1 : 0);
    vi.stubGlobal('speechSynthesis', { ...synthesis, speaking: true });
    expect(quiet()).toBe(true);
  });

  it.each([{ volume: 0 }, { sound: false }])('lets no tune wait for a silent voice: %o', silence => {
    vi.stubGlobal('speechSynthesis', { ...synthesis, speaking: true });
    Object.assign(settings, silence);
    expect(sound.quietForTune()()).toBe(true);
  });

  it('says nothing without a voice, and still ends what was being said', () => {
    Object.assign(settings, { language: 'ja' });
    synthesis.cancel.mockClear();
    expect(sound.speak('こんにちは')).toBe(false);
    expect(synthesis.cancel).toHaveBeenCalled();
  });

  it('ends with the sound', () => {
    synthesis.cancel.mockClear();
    sound.suspendAudio();
    expect(synthesis.cancel).toHaveBeenCalled();
  });

  it('asks for the voices at start-up, because the first answer may be empty', async () => {
    synthesis.getVoices.mockClear();
    vi.resetModules();
    await import('../../src/core/sound');
    expect(synthesis.getVoices).toHaveBeenCalled();
  });
});

test.each([
  ["without the encoder's silence", 2_540_160, 0],
  ['with all of it', 2_541_312, 1105],
  ['with that of the end alone', 2_540_207, 0],
])('a loop that was decoded %s repeats its music alone', async (_, samples, start) => {
  const { seamlessPart } = await import('../../src/core/sound/recordings');
  const { loopStart, loopEnd } = seamlessPart('music-beach', samples / 44_100);
  expect([loopStart * 44_100, loopEnd * 44_100]).toEqual(
    [start, start + 2_540_160].map(at => expect.closeTo(at, 3)),
  );
});
