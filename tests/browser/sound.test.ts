import { statSync } from 'node:fs';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, describe, expect, it } from 'vitest';
import { LOOP_SECONDS, SOUND_NAMES } from '../../src/core/sound/recordings';
import { type App, builtFolder, closeAll, openApp } from './harness';

const LOOP_NAMES = Object.keys(LOOP_SECONDS) as (keyof typeof LOOP_SECONDS)[];
const RATE = 44100;

afterAll(closeAll);

/** Decodes a recording as the game does and measures it. */
function measure(page: Page, name: string) {
  return page.evaluate(
    async ([file, rate]) => {
      const bytes = await (await fetch(`./audio/${file}.mp3`)).arrayBuffer();
      const buffer = await new OfflineAudioContext(1, 1, rate).decodeAudioData(bytes);
      const samples = buffer.getChannelData(0);
      const decibels = (sound: Float32Array) => {
        const window = rate / 5;
        let loudest = 0;
        for (let from = 0; from === 0 || from + window <= sound.length; from += window / 4) {
          const energy = sound.subarray(from, from + window).reduce((sum, sample) => sum + sample ** 2, 0);
          loudest = Math.max(loudest, energy / window);
        }
        return 10 * Math.log10(loudest);
      };
      const tablet = new OfflineAudioContext(1, samples.length, rate);
      const source = new AudioBufferSourceNode(tablet, { buffer });
      const smallSpeaker = new BiquadFilterNode(tablet, { type: 'highpass', frequency: 400, Q: -3 });
      source.connect(smallSpeaker).connect(tablet.destination);
      source.start();
      const onTablet = (await tablet.startRendering()).getChannelData(0);
      const steps = samples.slice(1).map((sample, index) => Math.abs(sample - samples[index]!));
      return {
        length: samples.length,
        first: samples[0]!,
        last: samples.at(-1)!,
        decibels: decibels(samples),
        onTablet: decibels(onTablet),
        largestStep: steps.reduce((most, step) => Math.max(most, step), 0),
      };
    },
    [name, RATE] as const,
  );
}

describe('the recordings', () => {
  let app: App;
  beforeAll(async () => {
    app = await openApp({ width: 320, height: 240, map: false });
  });
  afterAll(() => app.close());

  it('has effects that begin and end in silence and are equally loud', async () => {
    const effects = await Promise.all(SOUND_NAMES.map(name => measure(app.page, name)));
    effects.forEach(({ first, last }, index) => {
      expect(Math.max(Math.abs(first), Math.abs(last)), SOUND_NAMES[index]).toBeLessThan(0.01);
    });
    for (const speaker of ['decibels', 'onTablet'] as const) {
      const levels = effects.map(effect => effect[speaker]);
      expect(Math.max(...levels) - Math.min(...levels), speaker).toBeLessThan(6);
    }
  });

  it.each(LOOP_NAMES)('has a loop %s of exact length and without a seam', async name => {
    const { length, first, last, largestStep } = await measure(app.page, name);
    expect(length).toBe(LOOP_SECONDS[name] * RATE);
    expect(Math.abs(first - last)).toBeLessThan(largestStep);
  });

  it('is quick to fetch', () => {
    const weight = (names: readonly string[]) =>
      names.reduce((sum, name) => sum + statSync(join(builtFolder, 'audio', `${name}.mp3`)).size, 0);
    expect(weight(SOUND_NAMES)).toBeLessThan(1_000_000);
    expect(weight(LOOP_NAMES)).toBeLessThan(3_000_000);
  });
});

declare global {
  /** What this test hears: the loops that play, how loud the device is, and whether a voice speaks. */
  var hearing: { loops(): string[]; strength(): number; speaks: boolean };
}

/** Runs in the page before the game, and listens to the browser's own audio. */
function listen(): void {
  const names = new WeakMap<object, string>();
  const loops = new Map<AudioBufferSourceNode, string>();
  let ear: AnalyserNode | undefined;

  const { arrayBuffer } = Response.prototype;
  Response.prototype.arrayBuffer = async function () {
    const bytes = await arrayBuffer.call(this);
    names.set(bytes, this.url.replace(/.*\/|\.mp3/g, ''));
    return bytes;
  };
  const { decodeAudioData } = BaseAudioContext.prototype;
  BaseAudioContext.prototype.decodeAudioData = async function (bytes) {
    const name = names.get(bytes) ?? 'unknown';
    const buffer = await decodeAudioData.call(this, bytes);
    names.set(buffer, name);
    return buffer;
  };
  const { start, stop } = AudioBufferSourceNode.prototype;
  AudioBufferSourceNode.prototype.start = function (...when) {
    if (this.loop && this.buffer) loops.set(this, names.get(this.buffer) ?? 'unknown');
    start.apply(this, when);
  };
  AudioBufferSourceNode.prototype.stop = function (when) {
    loops.delete(this);
    stop.call(this, when);
  };
  const connect = AudioNode.prototype.connect as (target: AudioNode) => AudioNode;
  AudioNode.prototype.connect = function (this: AudioNode, target: AudioNode) {
    if (target === this.context.destination) {
      ear ??= this.context.createAnalyser();
      connect.call(this, ear);
    }
    return connect.call(this, target);
  } as typeof AudioNode.prototype.connect;

  speechSynthesis.cancel = () => {
    hearing.speaks = false;
  };
  globalThis.hearing = {
    speaks: false,
    loops: () => [...loops.values()].sort(),
    strength() {
      if (ear?.context.state !== 'running') return 0;
      const samples = new Float32Array(ear.fftSize);
      ear.getFloatTimeDomainData(samples);
      return Math.max(...samples.map(Math.abs));
    },
  };
}

describe('the music of a place', () => {
  let app: App;
  beforeAll(async () => {
    app = await openApp({
      width: 320,
      height: 240,
      map: false,
      prepare: async page => {
        await page.addInitScript(listen);
      },
    });
    await app.start();
  });

  const hears = async (...loops: string[]) => {
    await app.page.waitForFunction(
      expected => hearing.loops().join() === expected && hearing.strength() > 0 === expected.length > 0,
      loops.join(),
    );
  };

  it('follows the child, leaves the musical games alone and falls silent with the page', async () => {
    await hears('ambience-waves', 'music-beach');

    await app.choose('garden');
    await hears('music-island');
    await app.hide(true);
    await hears();
    await app.hide(false);
    await hears('music-island');

    for (const id of ['music', 'fireflies']) {
      await app.back();
      await hears('ambience-waves', 'music-beach');
      await app.choose(id);
      await hears();
    }
  });

  it('leaves no sentence behind over the map', async () => {
    await app.leave();
    await app.open('garden');
    await app.page.evaluate(() => {
      hearing.speaks = true;
    });
    await app.back();
    expect(await app.page.evaluate(() => hearing.speaks)).toBe(false);
  });
});
