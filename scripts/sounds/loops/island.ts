// The cosy games of the main island: pottering about on a swinging, wooden walk.

import { bass, celesta, kalimba, marimba, wood } from '../instruments';
import { Band, broken, readChords, readMelody } from '../score';

const WALK = `
  E5:.5 G5:.5 C5 E5:.5 G5:.5 C5 | D5:.5 E5:.5 D5:.5 C5:.5 A4 . | F5:.5 A5:.5 C5 F5:.5 A5:.5 C5 | E5:.5 D5:.5 B4 G4 . |
  E5:.5 G5:.5 C6 G5 E5 | A5:.5 G5:.5 E5 C5 . | D5:.5 E5:.5 F5 E5:.5 D5:.5 B4 | C5 G4 C5 . |
  .:4 | .:4 | .:4 | .:4 | .:4 | .:4 | .:4 | .:4 |
  E5:.5 G5:.5 C5 E5:.5 G5:.5 C5 | D5:.5 E5:.5 D5:.5 C5:.5 A4 . | F5:.5 A5:.5 C5 F5:.5 A5:.5 C5 | E5:.5 D5:.5 B4 G5 . |
  E5:.5 C5:.5 A4 F5:.5 C5:.5 A4 | G4:.5 C5:.5 E5 D5 B4 | C5 . E4:.5 G4:.5 C5 | .:4`;

const DREAM = `
  .:4 | .:4 | .:4 | .:4 | .:4 | .:4 | .:4 | .:3 G5 |
  A5:1.5 G5:.5 F5 C5 | G5:1.5 F5:.5 E5:2 | F5:1.5 E5:.5 D5 A4 | B4 D5 G5 . |
  A5:1.5 G5:.5 F5 A5 | G5 E5 C5:2 | F#5 E5:.5 D5:.5 F#5 A5 | G5:2 .:2 |
  .:4 | .:3 E6 | .:4 | .:3 D6 | .:4 | .:4 | .:4 | . G5:.5 E5:.5 C6 .`;

const CHORDS = `
  C | C | F | G | C | Am | Dm7 G7 | C |
  F | C | Dm7 | G | F | Em7 Am | D7 | G7 |
  C | C | F | G | Am F | C G7 | C | C`;

export function island() {
  const band = new Band({ beatsPerMinute: 120, meter: 4, bars: 24, swing: 0.64, ring: 0.8, size: 0.9 });
  const chords = readChords(CHORDS, 4).filter(({ at }) => at < 92);
  band
    .play(readMelody(WALK, 4), note => marimba(note), { level: 0.6, side: 0.1 })
    .play(readMelody(DREAM, 4), note => celesta(note, 1.3), { level: 0.36, side: 0.25, room: 0.45 })
    .play(broken(chords, 'r.f.', 1), note => bass(note, 0.9), { level: 0.38, room: 0.1 })
    .play(broken(chords, '.0.0', 1), kalimba, { level: 0.15, side: -0.4 })
    .play(broken(chords, '.2.1', 1), kalimba, { level: 0.15, side: -0.4 })
    .beatPattern('..7...6. ..7...63', 0.5, 0, 8, () => wood(880), { level: 0.12, side: -0.2 })
    .beatPattern('5...', 1, 8, 16, () => wood(660, 1.3), { level: 0.1, side: -0.2 })
    .beatPattern('.7.6', 1, 16, 23, () => wood(880), { level: 0.12, side: -0.2 })
    .play(
      readMelody(`${'.:4 | '.repeat(23)} .:2 E4:.5 G4:.5 .`, 4),
      note => wood(note === 'E4' ? 660 : 880, 1.3),
      {
        level: 0.2,
        side: -0.2,
      },
    );
  return band.record();
}
