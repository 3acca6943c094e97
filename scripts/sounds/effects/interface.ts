// The sounds of buttons, of the ways across the map and of rewards.

import { air, celesta, marimba, wood } from '../instruments';
import { inRoom } from '../room';
import { layers, line, shape } from '../signal';

export const interfaceEffects = {
  /** The game starts: a breath, a run upwards and a bright chord. */
  'ui-start': () =>
    inRoom(
      layers(
        [0, air(0.7, line('0:500 .5:2600'), 1, line('0:0 .35:1 .7:0')), 0.12],
        [0, marimba('C5'), 0.6],
        [0.09, marimba('E5'), 0.6],
        [0.18, marimba('G5'), 0.65],
        [0.28, marimba('C6'), 0.8],
        [0.28, celesta('E6', 1.1), 0.4],
        [0.36, celesta('G6', 1), 0.3],
        [0.28, marimba('C4', 2), 0.5],
      ),
      0.25,
    ),

  /** A fingertip on a small wooden key. */
  'ui-tap': () => layers([0, shape(marimba('G5'), line('0:1 .16:.25 .24:0')), 0.8], [0, wood(1568), 0.28]),

  /** "Not that one": two dry notes that fall, while the tunes for right moves rise. */
  'ui-hint': () =>
    layers(
      [0, shape(marimba('D5', 1.5), line('0:1 .09:.5 .14:0')), 0.8],
      [0, wood(587, 0.8), 0.2],
      [0.15, shape(marimba('A4', 1.8), line('0:1 .12:.6 .24:0')), 0.9],
      [0.15, wood(440, 1), 0.25],
    ),

  /** A friendly little gate that stays shut. */
  'ui-locked': () =>
    inRoom(
      layers(
        [0, wood(659, 1.6), 1],
        [0, shape(marimba('E4'), line('0:1 .1:.6 .16:0')), 0.3],
        [0.12, wood(523, 1.8), 0.9],
        [0.12, shape(marimba('C4'), line('0:1 .15:.5 .35:0')), 0.3],
      ),
      0.12,
      0.3,
    ),

  /** Wind past the ears on the way to another island, and a glint of it ahead. */
  'travel-whoosh': () =>
    inRoom(
      layers(
        [0, air(0.95, line('0:350 .45:1900 .95:520'), 1.1, line('0:0 .42:1 .95:0')), 1],
        [0, air(0.95, line('0:800 .4:3300 .95:1200'), 1.3, line('0:0 .38:.5 .8:0')), 0.4],
        [0.42, celesta('G5', 0.8), 0.1],
        [0.5, celesta('C6', 0.8), 0.1],
        [0.58, celesta('E6', 0.8), 0.09],
      ),
      0.25,
    ),

  /** A sticker is won: a run upwards, a leap, and a chord that stays for a moment. */
  'reward-jingle': () =>
    inRoom(
      layers(
        [0, marimba('C5'), 0.6],
        [0.11, marimba('E5'), 0.6],
        [0.22, marimba('G5'), 0.65],
        [0.36, marimba('E5'), 0.5],
        [0.47, marimba('G5'), 0.6],
        [0.6, marimba('C6'), 0.8],
        [0.6, marimba('C4', 2), 0.55],
        [0.6, marimba('G4', 1.5), 0.45],
        [0.6, marimba('E5'), 0.5],
        [0.6, celesta('E6', 1.3), 0.4],
        [0.72, celesta('G6', 1.2), 0.28],
        [0.84, celesta('C7', 1.1), 0.22],
        [0.6, wood(1046), 0.2],
      ),
      0.28,
      0.7,
    ),
};
