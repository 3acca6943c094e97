// Plays one endless recording at a time, such as the music, and fades from each to the next.

import { type Bus, getAudioBuses, getAudioContext, resumeAudio, soundAudible } from './context';
import { type LoopName, loadSound, seamlessPart, soundBuffers } from './recordings';

const LOOP_FADE_IN_SECONDS = 1.5;
const LOOP_FADE_OUT_SECONDS = 0.8;
/** How long a loop plays on after its fade-out, so that the end of the fade is never cut off. */
const STOP_MARGIN_SECONDS = 0.05;

interface SoundingLoop {
  name: LoopName;
  source: AudioBufferSourceNode;
  stage: GainNode;
}

export class LoopPlayer {
  /** Kept while the sound is off, so that the loop starts again afterwards. */
  private wanted: LoopName | undefined;
  private current: SoundingLoop | undefined;

  constructor(private readonly bus: Exclude<Bus, 'sfx'>) {}

  playing(): LoopName | undefined {
    return this.current?.name;
  }

  want(name: LoopName | undefined): void {
    this.wanted = name;
    this.sync();
  }

  /** Plays the wanted loop, or none while sound is off. Call it after a change of `wanted` or `soundAudible`. */
  sync(): void {
    const target = soundAudible() ? this.wanted : undefined;
    const context = getAudioContext(false);
    if (this.current?.name === target) {
      if (target && context) resumeAudio(context);
      return;
    }
    this.fadeOut();
    if (!target) return;
    const buffer = soundBuffers.get(target);
    if (buffer) this.start(target, buffer);
    else if (context) void this.startOnceLoaded(target);
  }

  fadeOut(): void {
    const loop = this.current;
    this.current = undefined;
    if (!loop) return;
    try {
      const { gain, context } = loop.stage;
      const now = context.currentTime;
      const level = gain.value;
      gain.cancelScheduledValues(now);
      gain.setValueAtTime(level, now);
      gain.linearRampToValueAtTime(0, now + LOOP_FADE_OUT_SECONDS);
      loop.source.stop(now + LOOP_FADE_OUT_SECONDS + STOP_MARGIN_SECONDS);
    } catch {
      // The loop had stopped already.
    }
  }

  private async startOnceLoaded(name: LoopName): Promise<void> {
    const buffer = await loadSound(name);
    // The child may have gone elsewhere while the recording was loading.
    if (buffer && this.wanted === name && !this.current) this.sync();
  }

  private start(name: LoopName, buffer: AudioBuffer): void {
    const buses = getAudioBuses();
    if (!buses) return;
    try {
      const { context } = buses;
      resumeAudio(context);
      const source = context.createBufferSource();
      const stage = context.createGain();
      source.buffer = buffer;
      Object.assign(source, { loop: true, ...seamlessPart(name, buffer.duration) });
      stage.gain.setValueAtTime(0, context.currentTime);
      stage.gain.linearRampToValueAtTime(1, context.currentTime + LOOP_FADE_IN_SECONDS);
      source.connect(stage).connect(buses[this.bus]);
      source.onended = () => {
        source.disconnect();
        stage.disconnect();
      };
      source.start();
      this.current = { name, source, stage };
    } catch {
      // The game goes on without this loop.
    }
  }
}
