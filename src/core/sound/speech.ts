// Speaks short sentences with the device's own voices, when it has one for the chosen language.

import { normalizeLocale } from '../locales';
import { settings } from '../settings';

const PITCH = 1.1;

// Some browsers start to collect their voices at the first request and answer it with an empty list.
globalThis.speechSynthesis?.getVoices();

/** True when speech started. */
export function speak(text: string, rate = 0.95): boolean {
  const synthesis = globalThis.speechSynthesis;
  if (!text || !settings.sound || !synthesis) return false;
  try {
    synthesis.cancel();
    const language = normalizeLocale(settings.language);
    const voice = synthesis.getVoices().find(({ lang }) => normalizeLocale(lang) === language);
    if (!voice) return false;
    const sentence = new SpeechSynthesisUtterance(text);
    sentence.voice = voice;
    sentence.lang = voice.lang;
    sentence.rate = rate;
    sentence.pitch = PITCH;
    sentence.volume = settings.volume;
    synthesis.speak(sentence);
    return true;
  } catch {
    return false;
  }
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
