// The music of the title screen and the sea: a tune that rocks like a boat, for marimba and whistle.

import { Band } from '../Band';
import { bass, celesta, kalimba, ocarina, shaker, singingMarimba, wood } from '../instruments';

/**
 * Twenty-four bars of four beats, one row for each section: 2, 8, 4, 4, 4 and 2 bars. The bar
 * numbers below count along these rows, so a bar added here shifts each later section. The last
 * row has no closing bar line, since readChords would take the empty text after it for an unknown
 * chord and throw.
 */
const CHORDS = `
  C | Gsus |
  C | Am7 | F | G | C | Am7 | Dm7 G7 | C |
  F | C/E | Dm7 | G7 |
  Am7 | Em7 | Fmaj7 | G |
  C | Am7 | F G7 | C |
  C | Fmaj7`;

const CALL = '.:2 E5 G5 | D5:3 .';

/**
 * At 100 beats a minute a beat is 0.6 seconds. D5:3 lasts 1.8 seconds and becomes a roll in
 * singingMarimba, while E5:2 with 1.2 seconds stays below the limit of 1.3 and simply rings.
 */
const TUNE = `
  G4:.5 C5 E5:.5 D5 C5 | E5:1.5 G5:.5 E5:2 | F5:.5 E5 D5:.5 C5 A4 | D5:3 . |
  G4:.5 C5 E5:.5 D5 E5 | G5:1.5 A5:.5 G5 E5 | F5:.5 E5 D5:.5 B4 D5 | C5:3 .`;
/**
 * Sounds only in the fourth and eighth bar, where TUNE holds a three-beat note.
 */
const TUNE_GLINTS = '.:4 | .:4 | .:4 | .:2 G5 B5 | .:4 | .:4 | .:4 | .:2 E6:.5 G6:.5 .';

const FAR_OUT = 'A5:2 G5 F5 | G5:3 E5 | F5:2 E5 D5 | E5 D5:2 .';
const FAR_GLINTS = '.:4 | .:2 C6:.5 E6:.5 . | .:4 | .:3 G5';

const AT_ANCHOR = 'C5:1.5 B4:.5 A4 E4 | G4:1.5 A4:.5 B4:2 | A4:.5 C5 E5:.5 D5 C5 | B4:2 D5 .';

const HOME = 'G4:.5 C5 E5:.5 D5 C5 | E5:1.5 G5:.5 C6:2 | A5:.5 G5 F5:.5 D5 B4 | C5:3 .';
/**
 * Keeps the rhythm of HOME note for note at a lower pitch, so a length changed in one has to
 * change in the other too.
 */
const HOME_WITH_A_FRIEND = 'E4:.5 G4 C5:.5 B4 G4 | C5:1.5 E5:.5 A5:2 | F5:.5 E5 D5:.5 B4 G4 | G4:3 .';

const EVENING_GLINTS = '. E6:.5 G6:.5 C6:2 | . C6:.5 E6:.5 A5:2';

export function beach() {
  const band = new Band({ beatsPerMinute: 100, meter: 4, chords: CHORDS, ring: 1.1 });
  const lead = { level: 0.62, side: -0.1 };
  const whistle = { level: 0.15, side: 0.2, room: 0.5 };
  const glints = { level: 0.17, side: 0.45, room: 0.5 };
  const strings = { level: 0.42, room: 0.1 };
  const tongues = { level: 0.26, side: -0.4, room: 0.35 };
  const haze = { level: 0.1, room: 0.4 };
  const sand = { level: 0.14, side: 0.35, room: 0.1 };
  const block = { level: 0.2, side: -0.25 };
  // Passes on the note alone: celesta would take a second argument, such as a note's length, for
  // its ring.
  const box = (note: string) => celesta(note);
  // A note of 0.3 seconds rings for 0.95.
  const pluckBass = (note: string, seconds: number) => bass(note, 0.8 + 0.5 * seconds);

  // Eight half-beat steps fill a bar. In bar 8, Dm7 and G7 get four steps each, and breakChords
  // starts the pattern anew for G7, so 'r..f..r.' becomes 'r..f' twice.
  return band
    .sing(0, CALL, ocarina, whistle)
    .hold(0, 2, haze)
    .pluck(0, 2, 'r.......', 0.5, pluckBass, strings)
    .pluck(0, 2, '0.1.2.1.', 0.5, kalimba, tongues)

    .sing(2, TUNE, singingMarimba, lead)
    .sing(2, TUNE_GLINTS, box, glints)
    .pluck(2, 10, 'r..f..r.', 0.5, pluckBass, strings)
    .pluck(2, 6, '.12.1.2.', 0.5, kalimba, tongues)
    .pluck(6, 10, '.12.1.21', 0.5, kalimba, tongues)
    .tap(6, 10, '5274', 0.5, shaker, sand)
    .tap(6, 10, '...5 ..4.', 0.5, () => wood(784, 1.2), block)

    .sing(10, FAR_OUT, ocarina, whistle)
    .sing(10, FAR_GLINTS, box, glints)
    .hold(10, 14, haze)
    .pluck(10, 14, 'r.....f.', 0.5, pluckBass, strings)
    .pluck(10, 14, '01212121', 0.5, kalimba, tongues)

    .sing(14, AT_ANCHOR, singingMarimba, { ...lead, level: 0.5 })
    .pluck(14, 18, 'r...f...', 0.5, pluckBass, strings)
    .pluck(14, 18, '..2...1.', 0.5, box, { ...glints, level: 0.1 })
    .tap(14, 18, '..5...4.', 0.5, () => wood(784, 1.2), block)

    .sing(18, HOME, singingMarimba, lead)
    .sing(18, HOME_WITH_A_FRIEND, singingMarimba, { level: 0.34, side: -0.35 })
    .pluck(18, 22, 'r..f..r.', 0.5, pluckBass, strings)
    .pluck(18, 22, '.12.1.21', 0.5, kalimba, tongues)
    .tap(18, 22, '5274', 0.5, shaker, sand)
    .tap(18, 22, '...5 ..4.', 0.5, () => wood(784, 1.2), block)

    .sing(22, EVENING_GLINTS, box, glints)
    .hold(22, 24, haze)
    .pluck(22, 24, 'r.....f.', 0.5, pluckBass, strings)
    .pluck(22, 24, '0.1.2...', 0.5, kalimba, tongues)
    .record();
}
