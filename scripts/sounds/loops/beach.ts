// The title and the sea: a tune that rocks like a moored boat. Marimba sings, the whistle looks far out.

import { bass, celesta, kalimba, ocarina, shaker, singingMarimba, wood } from '../instruments';
import { Band, broken, readChords, readMelody } from '../score';

const MELODY = `
  G4:.5 C5 E5:.5 D5 C5 | E5:1.5 G5:.5 E5:2 | F5:.5 E5 D5:.5 C5 A4 | D5:3 . |
  G4:.5 C5 E5:.5 D5 E5 | G5:1.5 A5:.5 G5 E5 | F5:.5 E5 D5:.5 B4 D5 | C5:3 . |
  .:4 | .:4 | .:4 | .:4 |
  G4:.5 C5 E5:.5 D5 C5 | E5:1.5 G5:.5 C6:2 | A5:.5 G5 E5:.5 D5 B4 | C5:3 . |
  .:4 | .:4 | .:4 | .:4`;

/** The second time, a friend sings along. */
const FRIEND = `${'.:4 | '.repeat(12)}
  E4:.5 G4 C5:.5 B4 G4 | C5:1.5 E5:.5 A5:2 | F5:.5 E5 C5:.5 B4 G4 | G4:3 . |
  .:4 | .:4 | .:4 | .:4`;

const WHISTLE = `
  .:4 | .:4 | .:4 | .:4 | .:4 | .:4 | .:4 | .:4 |
  A5:2 G5 F5 | G5:3 E5 | F5:2 E5 D5 | E5 D5:2 . |
  .:4 | .:4 | .:4 | .:4 |
  .:4 | .:4 | .:2 E5 G5 | D5:3 .`;

const GLINTS = `
  .:4 | .:4 | .:4 | .:2 G5 B5 | .:4 | .:4 | .:4 | .:2 E6:.5 G6:.5 . |
  .:4 | .:2 C6:.5 E6:.5 . | .:4 | .:2 . G5 |
  .:4 | .:4 | .:4 | .:2 G5:.5 C6:.5 . |
  . E6:.5 G6:.5 C6:2 | . C6:.5 F6:.5 A5:2 | . E6:.5 D6:.5 C6:2 | .:4`;

const CHORDS = `
  C | Am7 | F | G | C | Am7 | Dm7 G7 | C |
  F | C/E | Dm7 | G7 |
  C | Am7 | F G7 | C |
  C | F | C | Gsus`;

export function beach() {
  const band = new Band({ beatsPerMinute: 100, meter: 4, bars: 20, ring: 1.1 });
  const chords = readChords(CHORDS, 4);
  const full = chords.filter(({ at }) => at < 64);
  const thin = chords.filter(({ at }) => at >= 64);
  band
    .play(readMelody(MELODY, 4), singingMarimba, { level: 0.62, side: -0.1, room: 0.3 })
    .play(readMelody(FRIEND, 4), singingMarimba, { level: 0.34, side: -0.35, room: 0.35 })
    .play(readMelody(WHISTLE, 4), ocarina, { level: 0.16, side: 0.2, room: 0.5 })
    .play(readMelody(GLINTS, 4), note => celesta(note), { level: 0.17, side: 0.45, room: 0.5 })
    .play(broken(full, 'r..f..r.', 0.5), note => bass(note, 1.3), { level: 0.36, room: 0.1 })
    .play(broken(thin, 'r.....f.', 0.5), note => bass(note, 1.9), { level: 0.32, room: 0.15 })
    .play(broken(full, '.12.1.21', 0.5), kalimba, { level: 0.17, side: -0.4, room: 0.3 })
    .play(broken(thin, '0.1.2...', 0.5), kalimba, { level: 0.2, side: -0.4, room: 0.4 })
    .beatPattern('5274', 0.5, 0, 16, shaker, { level: 0.1, side: 0.35, room: 0.1 })
    .beatPattern('...5 ..4.', 0.5, 0, 16, () => wood(784, 1.2), { level: 0.1, side: -0.25, room: 0.3 });
  return band.record();
}
