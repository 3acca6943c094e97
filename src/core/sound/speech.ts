// Speaks short sentences with the device's own voices, if it has one for the chosen language.

import { normalizeLocale } from '../locales';
import { settings } from '../settings';

const PITCH = 1.1;
/** A tune waits no longer than this for speech to end: on some devices a sentence never begins, or never ends. */
const LONGEST_WAIT_MS = 2500;

// Some browsers answer the first request with an empty list and only then begin to collect their voices.
globalThis.speechSynthesis?.getVoices();

/** Speaks the text in place of whatever is being spoken. Returns whether it could. */
export function speak(text: string, rate = 0.95): boolean {
  const synthesis = globalThis.speechSynthesis;
  if (!text || !settings.sound || !synthesis) return false;
  try {
    synthesis.cancel();
    const language = normalizeLocale(settings.language);
    const voices = synthesis.getVoices().filter(({ lang }) => normalizeLocale(lang) === language);
    const [favourite, ...others] = voices.filter(voice => voice.default);
    const voice = favourite ?? voices[0];
    if (!voice) return false;
    const sentence = new SpeechSynthesisUtterance(text);
    sentence.lang = voice.lang;
    // Without one clear favourite the device picks its best voice for the language: the list may begin with joke
    // voices.
    if (favourite && others.length === 0) sentence.voice = favourite;
    sentence.rate = rate;
    sentence.pitch = PITCH;
    sentence.volume = settings.volume;
    synthesis.speak(sentence);
    return true;
  } catch {
    return false;
  }
}

/**
 * Lets a tune wait until nobody speaks. Call it when the tune is asked for, then call the returned function in every
 * frame until it returns true. Speech that lasts longer than `longest` ms is cut off. Nothing waits for a voice that the
 * settings keep silent.
 */
export function quietForTune(longest = LONGEST_WAIT_MS): () => boolean {
  const latest = performance.now() + longest;
  let waits = true;
  return () => {
    const { speaking, pending } = globalThis.speechSynthesis ?? {};
    const isHeard = settings.sound && settings.volume > 0;
    waits &&= isHeard && Boolean(speaking || pending);
    if (waits && performance.now() >= latest) {
      cancelSpeech();
      waits = false;
    }
    return !waits;
  };
}

/** Call it from the child's first press: some devices speak only after a press has asked them to. */
export function unlockSpeech(): void {
  try {
    globalThis.speechSynthesis?.speak(new SpeechSynthesisUtterance(''));
  } catch {
    // The game goes on without speech.
  }
}

export function cancelSpeech(): void {
  try {
    globalThis.speechSynthesis?.cancel();
  } catch {
    // Nothing was speaking.
  }
}
