// Loads the recordings in `public/audio`, each once, and keeps them as long as the page is open.

import { getAudioContext, resumeAudio } from './context';

/** The effects, in the order in which they load after the press on the start button. Loops load when first wanted. */
export const SOUND_NAMES = [
  'ui-start',
  'ui-tap',
  'ui-hint',
  'ui-locked',
  'travel-whoosh',
  'map-seagull',
  'map-fish',
  'map-whale',
  'reward-jingle',
  'garden-bee',
  'garden-water',
  'garden-grow',
  'garden-ready',
  'garden-caterpillar',
  'garden-basket',
  'icecream-scoop',
  'icecream-stir',
  'icecream-topping',
  'icecream-serve',
  'pirate-cannon',
  'pirate-splash',
  'pirate-hit',
  'drawing-color',
  'drawing-save',
  'memory-flip',
  'shell-collected',
  'bubble-pop',
  'crab-claws',
  'crab-scuttle',
  'underwater-bubbles',
  'fantasy-dragon-puff',
  'fantasy-sparkle',
  'growing-success',
  'growing-oops',
  'makers-tick',
  'makers-whirr',
  'sky-chime',
  'wildlife-monkey',
  'wildlife-parrot',
  'wildlife-elephant',
] as const;

export type SoundName = (typeof SOUND_NAMES)[number];

/** The length of each loop, without the silence around it. */
export const LOOP_SECONDS = {
  'music-beach': 57.6,
  'music-island': 56,
  'music-packs': 51,
  'music-underwater': 55,
  'ambience-waves': 36,
};

export type LoopName = keyof typeof LOOP_SECONDS;

/** The silence that an MP3 encoder puts before a recording. It also adds some at the end. */
const LEAD_SECONDS = 1105 / 44_100;

/** The part of a decoded loop to repeat: some browsers cut the encoder's silence off, others leave it in. */
export function seamlessPart(name: LoopName, duration: number): { loopStart: number; loopEnd: number } {
  const length = LOOP_SECONDS[name];
  const loopStart = duration - length < LEAD_SECONDS ? 0 : LEAD_SECONDS;
  return { loopStart, loopEnd: loopStart + length };
}

export const soundBuffers = new Map<string, AudioBuffer>();

/** All loads, pending and finished. A failed one stays in the map, so that a missing file is requested only once. */
const soundLoads = new Map<string, Promise<AudioBuffer | undefined>>();

export const soundUrl = (name: string) => `./audio/${name}.mp3`;

export async function loadSound(name: SoundName | LoopName): Promise<AudioBuffer | undefined> {
  const known = soundBuffers.get(name) ?? soundLoads.get(name);
  if (known) return known;
  const context = getAudioContext(false);
  if (!context) return undefined;
  const load = fetchSound(name, context).catch(error => {
    console.warn('sound unavailable', name, error);
    return undefined;
  });
  soundLoads.set(name, load);
  return load;
}

async function fetchSound(name: string, context: AudioContext): Promise<AudioBuffer> {
  const url = soundUrl(name);
  const response = await fetch(url);
  if (!response.ok) throw new Error(`${response.status} ${url}`);
  const buffer = await context.decodeAudioData(await response.arrayBuffer());
  soundBuffers.set(name, buffer);
  return buffer;
}

/** Loads all effects. Call it from a press: only then do browsers let a new audio context play. */
export function preloadSounds(): void {
  const context = getAudioContext();
  if (!context) return;
  resumeAudio(context);
  for (const name of SOUND_NAMES) void loadSound(name);
}
