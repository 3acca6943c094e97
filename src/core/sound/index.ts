// Everything that can be heard. No operation here fails: what cannot sound is silent.

export {
  ambiencePlayer,
  type BackgroundSounds,
  backgroundSoundsFor,
  musicPlayer,
  syncBackgroundSounds,
  wantBackgroundSounds,
} from './background';
export {
  getAudioBuses,
  getAudioContext,
  type StopSound,
  setBusVolumes,
  silently,
  soundAudible,
  suspendAudio,
} from './context';
export { type EffectOptions, playSound, playTapSound } from './effects';
export { LoopPlayer } from './LoopPlayer';
export { type LoopName, loadSound, preloadSounds, SOUND_NAMES, type SoundName } from './recordings';
export { cancelSpeech, quietForTune, speak, unlockSpeech } from './speech';
export { playNotYetTone, playOopsTone, playRewardChime, playSweep, playTone } from './tones';
