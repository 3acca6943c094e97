// Speaks short sentences with the device's own voices, when it has one for the chosen language.

import { normalizeLocale } from '../locales';
import { settings } from '../settings';

const PITCH = 1.1;
/** No child waits longer for a tune: on some devices a sentence never begins, or never ends. */
const LONGEST_WAIT_MS = 2500;

// Some browsers start to collect their voices at the first request and answer it with an empty list.
globalThis.speechSynthesis?.getVoices();

/** True when speech started. */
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
    // Where the list doesn't tell which one it is, the device knows its best voice for a language. The list may begin
    // with joke voices.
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
 * Call it when a tune is asked for: the tune begins as soon as the answer is true, which is once the sentence before it
 * has ended. A voice that still speaks after the longest wait gives way.
 */
export function quietForTune(longest = LONGEST_WAIT_MS): () => boolean {
  const latest = performance.now() + longest;
  let waits = true;
  return () => {
    const { speaking, pending } = globalThis.speechSynthesis ?? {};
    waits &&= Boolean(speaking || pending);
    if (waits && performance.now() >= latest) {
      cancelSpeech();
      waits = false;
    }
    return !waits;
  };
}

/** Some devices speak only once they have been asked to inside a press: call it from the first one. */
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
