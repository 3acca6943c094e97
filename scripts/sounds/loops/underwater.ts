// The music of the underwater kingdom: a slow, clear waltz with a bubble now and then.

import { Band } from '../Band';
import { bass, celesta, drop, kalimba, marimba } from '../instruments';
import { chance } from '../signal';

/**
 * At 72 beats a minute these 22 bars of three beats last 55 seconds.
 */
const CHORDS = `
  Fmaj7 | Cmaj7 |
  Cmaj7 | Em7 | Fmaj7 | C | Dm7 | Am7 | Fmaj7 | G |
  Cmaj7 | Em7 | Fmaj7 | Am7 | Dm7 | G7 | C | C |
  Fmaj7 | C | Fmaj7 | G`;

/**
 * Fifteen bars, like HUM. Both start at bar 2 and end with bar 16, which leaves bars 17 and 18
 * without a melody before LIGHTS enters at 19.
 */
const WALTZ = `
  . E5 G5 | B5:2 A5 | A5 G5 E5 | G5:3 | . F5 A5 | C6:2 B5 | A5 E5 G5 | D5:3 |
  . E5 G5 | B5:2 D6 | C6 A5 E5 | E5:3 | F5 E5 D5 | B4:2 D5 | C5:3`;
/** A low voice that hums along with the long notes. */
const HUM = `
  .:3 | B4:3 | .:3 | G4:3 | .:3 | C5:3 | .:3 | D4:3 |
  .:3 | B4:3 | .:3 | E4:3 | .:3 | G4:3 | C4:3`;

const LIGHTS = '. G5 C6 | .:3 | . D6 B5';

export function underwater() {
  const band = new Band({ beatsPerMinute: 72, meter: 3, chords: CHORDS, ring: 2.4, size: 1.7 });
  const glass = { level: 0.34, side: 0.1, room: 0.4 };
  const tongues = { level: 0.24, side: -0.45, room: 0.5 };
  band
    .hold(0, 22, { level: 0.2, room: 0.25 })
    .pluck(0, 22, 'r.....', 0.5, note => bass(note, 2.6), { level: 0.34, room: 0.2 })
    .pluck(0, 10, '..01.2', 0.5, kalimba, tongues)
    .pluck(10, 18, '.01.21', 0.5, kalimba, tongues)
    .pluck(18, 22, '..0...', 0.5, kalimba, tongues)
    .sing(2, WALTZ, note => celesta(note, 2.2), glass)
    .sing(2, HUM, note => marimba(note, 1.4), { level: 0.2, side: -0.2, room: 0.5 })
    .sing(19, LIGHTS, note => celesta(note, 2.2), { ...glass, level: 0.28 });

  // Has to run before `record`. Groups of bubbles begin 2.2 to 5 seconds apart, the first at
  // second 1.
  for (let seconds = 1; seconds < band.seconds; seconds += chance(2.2, 5)) {
    const pitch = chance(420, 760);
    // Rounding down gives 1 to 4. Only the half-wide slice above 4 leads to four bubbles.
    const bubbles = Math.floor(chance(1, 4.5));
    for (let bubble = 0; bubble < bubbles; bubble++) {
      // From a pitch of 500 the bubbles start at 500, 610, 744 and 908 hertz. Higher ones are also
      // shorter, since drop's default ring shrinks as the pitch grows.
      const blob = drop(pitch * 1.22 ** bubble, 0.8);
      // The first bubble has no delay, and the third comes 0.18 to 0.28 seconds after it.
      band.add(seconds + bubble * chance(0.09, 0.14), blob, {
        level: 0.09,
        side: chance(-0.7, 0.7),
        room: 0.9,
      });
    }
  }
  return band.record();
}
