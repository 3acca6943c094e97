// Chooses the music and the ambience for the place where the child is, and has the two players that play them.

import type { MapView } from '../../world/types';
import { type ActivityId, MAIN_ISLAND_ACTIVITY_IDS, UNDERWATER_KINGDOM_ACTIVITY_IDS } from '../activityIds';
import { setBusVolumes } from './context';
import { LoopPlayer } from './LoopPlayer';
import type { LoopName } from './recordings';

export interface BackgroundSounds {
  music?: LoopName;
  ambience?: LoopName;
}

/** In these activities the child makes the music, so there is none in the background. */
const QUIET_ACTIVITIES: readonly ActivityId[] = [
  'music',
  'fireflies',
  'g-underwater-orchestra',
  'g-cloud-orchestra',
  'g-jungle-choir',
];

export const musicPlayer = new LoopPlayer('music');
export const ambiencePlayer = new LoopPlayer('ambience');

export function backgroundSoundsFor(view: MapView, activity?: ActivityId): BackgroundSounds {
  if (activity) {
    if (QUIET_ACTIVITIES.includes(activity)) return {};
    if (UNDERWATER_KINGDOM_ACTIVITY_IDS.includes(activity)) return { music: 'music-underwater' };
    if (MAIN_ISLAND_ACTIVITY_IDS.includes(activity)) return { music: 'music-island' };
    return { music: 'music-packs' };
  }
  if (view === 'underwater') return { music: 'music-underwater' };
  return { music: 'music-beach', ambience: 'ambience-waves' };
}

export function wantBackgroundSounds({ music, ambience }: BackgroundSounds): void {
  musicPlayer.want(music);
  ambiencePlayer.want(ambience);
}

/** Call it after every change of the sound setting, the volume or the page's visibility. */
export function syncBackgroundSounds(): void {
  setBusVolumes();
  musicPlayer.sync();
  ambiencePlayer.sync();
}
