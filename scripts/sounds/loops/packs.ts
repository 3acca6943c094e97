// Dragons, workshops, clouds and jungle: setting out in long strides, with a whistle for the far view.

import { bass, celesta, drum, kalimba, marimba, ocarina, shaker } from '../instruments';
import { Band, broken, readChords, readMelody } from '../score';

const WHISTLE = `
  A4:2 C5 E5:2 D5 | C5:2 D5 C5:2 A4 | G4:2 C5 E5:2 G5 | D5:5 . |
  A4:2 C5 E5:2 G5 | A5:3 G5:2 F5 | E5:2 D5 B4:2 D5 | C5:5 . |
  .:6 | .:6 | .:6 | .:6 | .:6 | .:6 | .:6 | .:6 |
  A4:2 C5 E5:2 D5 | C5:2 D5 C5:2 A4 | G4:2 C5 E5:2 G5 | D5:5 . |
  A4:2 C5 E5:2 G5 | A5:3 G5:2 F5 | E5:2 D5 B4:2 D5 | C5:5 . |
  .:6 | .:6 | .:6 | .:6 | E5:5 . | .:3 D5:2 C5 | D5:5 . | .:6`;

/** The second time, nobody sets out alone. */
const COMPANION = `${'.:6 | '.repeat(16)}
  E4:2 A4 C5:2 B4 | A4:3 A4:2 F4 | E4:2 G4 C5:2 E5 | B4:5 . |
  E4:2 A4 C5:2 E5 | F5:3 E5:2 C5 | C5:2 B4 G4:2 B4 | G4:5 . |
  .:6 | .:6 | .:6 | .:6 | .:6 | .:6 | .:6 | .:6`;

const CLIMB = `
  .:6 | .:6 | .:6 | .:3 G5 B5 D6 | .:6 | .:6 | .:6 | .:3 C5 D5 E5 |
  F5 A5 C6 A5:2 F5 | E5 G5 C6 G5:2 E5 | D5 F5 A5 F5:2 D5 | C5 E5 A5 E5:2 . |
  F5 A5 C6 D6:2 C6 | G5:3 E5:3 | F5:2 E5 D5:2 F5 | G5:3 .:3 |
  .:6 | .:6 | .:6 | .:3 G5 B5 D6 | .:6 | .:6 | .:6 | .:3 G5 E5 C5 |
  .:6 | .:6 | .:6 | .:6 | .:6 | .:6 | .:6 | .:6`;

const STARS = `${'.:6 | '.repeat(24)}
  C6:2 E6 A5:3 | .:6 | C6:2 F6 A5:3 | .:6 | .:6 | .:6 | .:6 | G5:2 B5 D6:3`;

const CHORDS = `
  Am | F | C | G | Am | F | G | C | F | C | Dm7 | Am | F | C | Dm7 | G |
  Am | F | C | G | Am | F | G | C | Am | Am | F | F | C | C | G | G`;

export function packs() {
  const band = new Band({ beatsPerMinute: 240, meter: 6, bars: 32, ring: 1.3, size: 1.2 });
  const chords = readChords(CHORDS, 6);
  band
    .play(readMelody(WHISTLE, 6), ocarina, { level: 0.21, side: 0.12, room: 0.5 })
    .play(readMelody(COMPANION, 6), ocarina, { level: 0.1, side: -0.3, room: 0.5 })
    .play(readMelody(CLIMB, 6), note => marimba(note), { level: 0.5, side: -0.15 })
    .play(readMelody(STARS, 6), note => celesta(note), { level: 0.24, side: 0.4, room: 0.6 })
    .play(broken(chords, 'r..f..', 1), note => bass(note, 1.3), { level: 0.35, room: 0.1 })
    .play(broken(chords, '021012', 1), note => kalimba(note), { level: 0.15, side: -0.45 })
    .beatPattern('8..4.3', 1, 0, 24, () => drum(110), { level: 0.24, room: 0.3 })
    .beatPattern('..3..5', 1, 0, 24, () => drum(220, 0.2), { level: 0.14, side: 0.2, room: 0.3 })
    .beatPattern('7.....', 1, 24, 32, () => drum(110), { level: 0.2, room: 0.4 })
    .beatPattern('425424', 1, 8, 24, shaker, { level: 0.08, side: 0.4, room: 0.1 });
  return band.record();
}
