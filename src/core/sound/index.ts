// All that other modules use to make sounds. None of it throws: a sound that can't be played is left out.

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
