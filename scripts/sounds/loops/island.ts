// The music of the main island's games: a cosy walking tune on wooden instruments.

import { Band } from '../Band';
import { bass, celesta, kalimba, marimba, wood } from '../instruments';
import { hertz } from '../signal';

/**
 * Rows of 2, 8, 8, 4 and 6 bars. At 120 beats a minute these 28 bars last 56 seconds.
 */
const CHORDS = `
  C | C |
  C | C | F | G | C | Am | Dm7 G7 | C |
  F | C | Dm7 | G | F | Em7 Am | D7 | G7 |
  Am | Em7 | F | G7 |
  C | C | Am F | C G7 | C | C`;

const WALK = `
  E5:.5 G5:.5 C5 E5:.5 G5:.5 C5 | D5:.5 E5:.5 D5:.5 C5:.5 A4 . | F5:.5 A5:.5 C5 F5:.5 A5:.5 C5 | E5:.5 D5:.5 B4 G4 . |
  E5:.5 G5:.5 C6 G5 E5 | A5:.5 G5:.5 E5 C5 . | D5:.5 E5:.5 F5 E5:.5 D5:.5 B4 | C5 G4 C5 .`;

/**
 * The F#5 in the seventh bar belongs to D7, whose hand has F#4 where Dm7 has F4, so chord and
 * melody have to change together.
 */
const DREAM = `
  A5:1.5 G5:.5 F5 C5 | G5:1.5 F5:.5 E5:2 | F5:1.5 E5:.5 D5 A4 | B4 D5 G5 . |
  A5:1.5 G5:.5 F5 A5 | G5 E5 C5:2 | F#5 E5:.5 D5:.5 F#5 A5 | G5:2 .:2`;

/**
 * Shares its four bars with ONLY_ME: each rests for a whole bar while the other plays. The rests
 * must be written out, since readMelody places a bar by its position in the text.
 */
const WHO_IS_THERE = 'A4:.5 C5:.5 E5 C5 . | .:4 | A4:.5 C5:.5 F5 C5 . | .:4';
const ONLY_ME = '.:4 | B4:.5 E5:.5 G5 E5 . | .:4 | B4:.5 D5:.5 G5 F5 D5';

const BACK_HOME = `
  E5:.5 G5:.5 C5 E5:.5 G5:.5 C5 | D5:.5 E5:.5 D5:.5 C5:.5 A4 . |
  E5:.5 C5:.5 A4 F5:.5 C5:.5 A4 | G4:.5 C5:.5 E5 D5 B4 | C5 . E4:.5 G4:.5 C5`;
const HOME_GLINTS = '.:4 | .:3 E6 | .:4 | .:4 | . G5:.5 E5:.5 C6 .';

/**
 * Stands alone in bar 27, as the other parts of the ending stop before it.
 */
const KNOCK_AT_THE_DOOR = '.:2 E5:.5 A5:.5 .';

export function island() {
  const band = new Band({
    beatsPerMinute: 120,
    meter: 4,
    chords: CHORDS,
    swing: 0.64,
    ring: 0.8,
    size: 0.9,
  });
  const lead = { level: 0.6, side: 0.1 };
  const box = { level: 0.34, side: 0.25, room: 0.45 };
  const strings = { level: 0.42, room: 0.1 };
  const tongues = { level: 0.22, side: -0.4 };
  const block = { level: 0.22, side: -0.2 };
  // Two kalimba patterns run together because a pattern gives one tone per step: tones 0 and 2
  // sound on the second beat, 0 and 1 on the fourth. In a bar with two chords the patterns start
  // again after two beats, so the bass plays two roots and no fifth.
  const stroll = (from: number, to: number) =>
    band
      .pluck(from, to, 'r.f.', 1, note => bass(note, 0.9), strings)
      .pluck(from, to, '.0.0', 1, kalimba, tongues)
      .pluck(from, to, '.2.1', 1, kalimba, tongues);

  // The result can be dropped, since the calls add to `band` itself.
  stroll(0, 10);
  // The arrow around marimba passes the note alone, because its second parameter is softness, not
  // a length.
  band
    .tap(0, 10, '..7...6. ..7...63', 0.5, () => wood(880), block)
    .sing(2, WALK, note => marimba(note), lead)

    .sing(10, DREAM, note => celesta(note, 1.3), box)
    .pluck(10, 18, 'r...', 1, note => bass(note, 1.6), strings)
    .pluck(10, 18, '.12.1.2.', 0.5, kalimba, tongues)
    .tap(10, 18, '5...', 1, () => wood(660, 1.3), block)

    .sing(18, WHO_IS_THERE, note => marimba(note), lead)
    .sing(18, ONLY_ME, kalimba, { level: 0.4, side: -0.35, room: 0.45 })
    .pluck(18, 22, 'r..f', 1, note => bass(note, 0.9), strings)
    .tap(18, 22, '..7...6. ..7...63', 0.5, () => wood(880), block);

  stroll(22, 27);
  // wood takes hertz instead of a note name, so the knock converts E5 and A5, about 659 and 880.
  return band
    .sing(22, BACK_HOME, note => marimba(note), lead)
    .sing(22, HOME_GLINTS, note => celesta(note, 1.3), box)
    .tap(22, 27, '.7.6', 1, () => wood(880), block)
    .sing(27, KNOCK_AT_THE_DOOR, note => wood(hertz(note), 1.3), { ...block, level: 0.3 })
    .record();
}
