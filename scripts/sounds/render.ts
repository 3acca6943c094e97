// `npm run sounds` makes the game's recordings in `public/audio`: all of them, or those named on the command line. It
// needs ffmpeg. To build or play the game, the finished files are enough.

import { execFileSync } from 'node:child_process';
import { mkdirSync, statSync } from 'node:fs';
import { join } from 'node:path';
import { animalEffects } from './effects/animals';
import { handworkEffects } from './effects/handwork';
import { interfaceEffects } from './effects/interface';
import { wonderEffects } from './effects/wonders';
import { beach } from './loops/beach';
import { island } from './loops/island';
import { packs } from './loops/packs';
import { underwater } from './loops/underwater';
import { waves } from './loops/waves';
import { lengthOf, loudness, masterEffect, masterLoop, toPcm } from './master';
import { RATE, type Signal, seedChance } from './signal';

/**
 * Starts from the script's own folder, so the command works from any working directory.
 */
const folder = join(import.meta.dirname, '../../public/audio');
/**
 * Holds functions, not finished signals, so that the loop at the end can seed chance before it
 * calls one. If two groups share a name, the later one wins.
 */
const effects: Record<string, () => Signal> = {
  ...interfaceEffects,
  ...animalEffects,
  ...handworkEffects,
  ...wonderEffects,
};

const loops: Record<string, () => Signal[]> = {
  'music-beach': beach,
  'music-island': island,
  'music-packs': packs,
  'music-underwater': underwater,
  'ambience-waves': waves,
};

/** Writes an MP3 file. `coarseness` goes from 0 (large and precise) to 9 (small). */
function encode(name: string, channels: Signal[], coarseness: number): void {
  const file = join(folder, `${name}.mp3`);
  // Raw samples carry no header, so these options must match what toPcm writes: 16-bit
  // little-endian, channels interleaved.
  const input = ['-f', 's16le', '-ar', `${RATE}`, '-ac', `${channels.length}`, '-i', 'pipe:0'];
  const output = [
    '-c:a',
    'libmp3lame',
    '-q:a',
    `${coarseness}`,
    '-compression_level',
    '0',
    '-map_metadata',
    '-1',
    '-id3v2_version',
    '0',
  ];
  // Waits for ffmpeg and throws if it cannot start or fails, which ends the run. Files finished
  // earlier stay.
  execFileSync('ffmpeg', ['-v', 'error', '-y', ...input, ...output, file], { input: toPcm(channels) });
  const seconds = lengthOf(channels[0]!).toFixed(2);
  // Measured before encoding, on the first channel only. An effect that reaches 0.13 shows about
  // -17.7 dB. Loops are levelled by their mean, not by their loudest moment, so this figure does
  // not show their target.
  const decibels = (20 * Math.log10(loudness(channels[0]!))).toFixed(1);
  const kilobytes = (statSync(file).size / 1000).toFixed(0);
  console.log(
    `${name.padEnd(20)} ${seconds.padStart(6)} s ${decibels.padStart(6)} dB ${kilobytes.padStart(4)} kB`,
  );
}

const only = process.argv.slice(2);
mkdirSync(folder, { recursive: true });
for (const [name, make] of Object.entries({ ...effects, ...loops })) {
  if (only.length && !only.includes(name)) continue;
  // Must come before both `make` and `encode`, since toPcm also draws on chance for its dither.
  // Seeding by name makes a recording independent of which others were rendered before it.
  seedChance(name);
  const sound = make();
  // An effect is one signal and a loop is an array with one signal per channel, so the type at run
  // time chooses the mastering.
  if (sound instanceof Float64Array) encode(name, [masterEffect(sound)], 3);
  else encode(name, masterLoop(sound), 6);
}
