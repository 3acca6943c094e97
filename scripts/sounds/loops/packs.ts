// The music of the games on all other islands: a tune for setting out, in long strides, with a whistle.

import { Band } from '../Band';
import { bass, celesta, drum, kalimba, marimba, ocarina, shaker, singingMarimba } from '../instruments';

/**
 * Six quick beats make a bar: 34 bars at 240 beats a minute last 51 seconds. The second and fourth
 * rows must stay alike, since STRIDE is played over both, from bar 2 and from bar 18.
 */
const CHORDS = `
  Am | F |
  Am | F | C | G | Am | F | G | C |
  F | C | Dm7 | Am | F | C | Dm7 | G |
  Am | F | C | G | Am | F | G | C |
  Am | Am | F | F | C | C | G | G`;

/**
 * The longest notes have five beats, or 1.25 seconds. That is just under the 1.3 from which
 * singingMarimba plays a roll, so a tempo below about 230 would turn them into rolls.
 */
const STRIDE = `
  A4:2 C5 E5:2 D5 | C5:2 D5 C5:2 A4 | G4:2 C5 E5:2 G5 | D5:5 . |
  A4:2 C5 E5:2 G5 | A5:3 G5:2 F5 | E5:2 D5 B4:2 D5 | C5:5 .`;
/** A second voice, which joins the melody when it is repeated. */
const COMPANION = `
  E4:2 A4 C5:2 B4 | A4:3 A4:2 F4 | E4:2 G4 C5:2 E5 | B4:5 . |
  E4:2 A4 C5:2 E5 | F5:3 E5:2 C5 | C5:2 B4 G4:2 B4 | G4:5 .`;
/**
 * Runs through the second half of the bars in which STRIDE holds D5 and C5 for five beats.
 */
const SWALLOWS = '.:6 | .:6 | .:6 | .:3 G5 B5 D6 | .:6 | .:6 | .:6 | .:3 G5 E5 C5';

const CLIMB = `
  F5 A5 C6 A5:2 F5 | E5 G5 C6 G5:2 E5 | D5 F5 A5 F5:2 D5 | C5 E5 A5 E5:2 . |
  F5 A5 C6 D6:2 C6 | G5:3 E5:3 | F5:2 E5 D5:2 F5 | G5:3 .:3`;

/**
 * Plays in bars 26, 28 and 33, while FAR_AWAY has its notes in bars 30 to 32, so the two take
 * turns.
 */
const STARS = 'C6:2 E6 A5:3 | .:6 | C6:2 F6 A5:3 | .:6 | .:6 | .:6 | .:6 | G5:2 B5 D6:3';
const FAR_AWAY = '.:6 | .:6 | .:6 | .:6 | E5:5 . | .:3 D5:2 C5 | D5:5 . | .:6';

export function packs() {
  const band = new Band({ beatsPerMinute: 240, meter: 6, chords: CHORDS, ring: 1.3, size: 1.2 });
  const lead = { level: 0.5, side: -0.1 };
  const whistle = { level: 0.17, side: 0.15, room: 0.5 };
  const glints = { level: 0.2, side: 0.4, room: 0.6 };
  const strings = { level: 0.4, room: 0.1 };
  const tongues = { level: 0.22, side: -0.45 };
  const skins = { level: 0.3, room: 0.3 };
  const sand = { level: 0.12, side: 0.4, room: 0.1 };

  // Up to bar 9 the kalimba's '0.1.2.' splits the six beats into three pairs, against the bass,
  // whose 'r..f..' makes two groups of three. Each chord lasts a whole bar here, so the six-step
  // patterns are not cut short.
  return band
    .pluck(0, 26, 'r..f..', 1, note => bass(note, 1.3), strings)
    .tap(0, 26, '8..4.3', 1, () => drum(196), skins)
    .tap(2, 26, '..3..5', 1, () => drum(294, 0.2), { ...skins, level: 0.2, side: 0.2 })

    .pluck(0, 10, '0.1.2.', 1, kalimba, tongues)
    .sing(2, STRIDE, singingMarimba, lead)

    .pluck(10, 18, '021012', 1, kalimba, tongues)
    .sing(10, CLIMB, note => marimba(note), lead)
    .tap(10, 26, '425424', 1, shaker, sand)

    .pluck(18, 26, '021.12', 1, kalimba, tongues)
    .sing(18, STRIDE, ocarina, whistle)
    .sing(18, COMPANION, singingMarimba, { level: 0.26, side: -0.3 })
    .sing(18, SWALLOWS, note => celesta(note), glints)

    .pluck(26, 34, 'r.....', 1, note => bass(note, 2), strings)
    .hold(26, 34, { level: 0.1, room: 0.4 })
    .pluck(26, 34, '021.1.', 1, kalimba, tongues)
    .tap(26, 34, '7.....', 1, () => drum(196), skins)
    .sing(26, STARS, note => celesta(note), glints)
    .sing(26, FAR_AWAY, ocarina, whistle)
    .record();
}
