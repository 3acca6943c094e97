// Notes every sound and every spoken sentence of a game, by the game's own clock. Call `openEars` before the game
// opens.

import { SOUND_NAMES, soundBuffers } from '../../src/core/sound/recordings';

/** Times are in ms. */
export interface Heard {
  kind: 'recording' | 'tone' | 'speech';
  /** The name of a recording, the pitch of a tone, or a sentence. */
  what: string;
  at: number;
  /** When it ended: at its planned end, or earlier if it was stopped. */
  until: number;
}

/** How long speech takes on a tablet, about: a pause at the start, and a time for each letter. */
const SPEECH_MS = { start: 250, letter: 65 };

/** One list for all tests, since the game keeps its audio context, too. */
const heard: Heard[] = [];

const now = () => performance.now();

function hear(kind: Heard['kind'], what: string, at = now(), until = Number.POSITIVE_INFINITY): Heard {
  const sound = { kind, what, at, until };
  const begin = () => {
    if (sound.until > at) heard.push(sound);
  };
  // A sound that is planned for later may still be stopped.
  if (at > now()) setTimeout(begin, at - now());
  else begin();
  return sound;
}

const end = (sound: Heard | undefined, at = now()) => {
  if (sound) sound.until = Math.min(sound.until, at);
};

class Param {
  value = 0;
  setValueAtTime(value: number): void {
    this.value = value;
  }
  linearRampToValueAtTime(): void {}
  exponentialRampToValueAtTime(): void {}
  setTargetAtTime(): void {}
}

class AudioNode {
  readonly gain = new Param();
  readonly frequency = new Param();
  readonly playbackRate = new Param();
  buffer?: { name: string };
  private sound?: Heard;

  connect(target: AudioNode): AudioNode {
    return target;
  }
  disconnect(): void {}
  start(seconds = 0): void {
    const { buffer, frequency } = this;
    const at = Math.max(now(), seconds * 1000);
    this.sound = buffer ? hear('recording', buffer.name, at) : hear('tone', `${frequency.value}`, at);
  }
  stop(seconds?: number): void {
    end(this.sound, seconds && seconds * 1000);
  }
}

class AudioContext {
  readonly destination = new AudioNode();
  readonly createGain = () => new AudioNode();
  readonly createOscillator = this.createGain;
  readonly createBufferSource = this.createGain;
  get currentTime(): number {
    return now() / 1000;
  }
  async resume(): Promise<void> {}
}

class SpeechSynthesisUtterance {
  constructor(readonly text: string) {}
}

let sentence: Heard | undefined;

const speechSynthesis = {
  getVoices: () => [{ lang: 'en-GB', default: true }],
  get speaking(): boolean {
    return sentence !== undefined && now() < sentence.until;
  },
  speak({ text }: SpeechSynthesisUtterance) {
    sentence = hear('speech', text, now(), now() + SPEECH_MS.start + SPEECH_MS.letter * text.length);
  },
  cancel: () => end(sentence),
};

export function openEars(): readonly Heard[] {
  heard.length = 0;
  sentence = undefined;
  for (const name of SOUND_NAMES) soundBuffers.set(name, { name } as unknown as AudioBuffer);
  Object.assign(globalThis, { AudioContext, SpeechSynthesisUtterance, speechSynthesis });
  return heard;
}
