// Makes the voices of animals: a tone rich in overtones, with breath and roughness, shaped by a moving mouth.

import { chance, filter, type Line, noise, RATE, type Signal, shape, silence, valueAt } from './signal';

/** A resonance of the mouth, with its pitch, its width and its strength. */
type Formant = readonly [pitch: Line, width: number, strength: number];

interface Throat {
  length: number;
  pitch: Line;
  level: Line;
  formants: readonly Formant[];
  /** How weak the overtones are: 1 is bright as brass, 2 soft as a hoot. */
  dullness?: number;
  /** How much breath is heard beside the tone. */
  breath?: Line;
  /** How much the tone flutters, as in a growl, a croak or a squawk. */
  rough?: Line;
  /** How much the pitch wavers. */
  waver?: number;
}

const STEP = 32;

export function voice({
  length,
  pitch,
  level,
  formants,
  dullness = 1.2,
  breath = 0.05,
  rough = 0,
  waver = 0.006,
}: Throat): Signal {
  const tone = silence(length);
  const strengths = new Float64Array(60);
  let phase = chance(0, 6);
  let drift = 0;
  let flutter = 0;
  let frequency = 0;
  for (let index = 0; index < tone.length; index++) {
    const time = index / RATE;
    if (index % STEP === 0) {
      drift = drift * 0.97 + chance(-waver, waver);
      flutter = flutter * 0.8 + chance(-0.35, 0.35);
      frequency = valueAt(pitch, time) * (1 + drift);
      for (let partial = 0; partial < strengths.length; partial++) {
        const hertz = frequency * (partial + 1);
        const target = hertz > 15000 ? 0 : mouth(formants, hertz, time) / (partial + 1) ** dullness;
        strengths[partial]! += (target - strengths[partial]!) * (index === 0 ? 1 : 0.25);
      }
    }
    phase += (2 * Math.PI * frequency) / RATE;
    let sum = 0;
    for (let partial = 0; partial < strengths.length; partial++) {
      if (strengths[partial]! > 1e-5) sum += strengths[partial]! * Math.sin((partial + 1) * phase);
    }
    const croak = valueAt(rough, time);
    // Every second beat of the tone is weaker, and no two are quite alike.
    tone[index] = sum * (1 - croak * (0.45 + 0.45 * Math.sin(phase / 2) + flutter));
  }

  const wind = noise(length);
  const through = formants.map(([center, width, strength]) => {
    const focus = Math.max(0.6, valueAt(center, length / 2) / width);
    return filter(wind, 'band', center, focus).map(sample => sample * strength);
  });
  const out = tone.map((sample, index) => {
    const share = valueAt(breath, index / RATE);
    return sample * (1 - share) + share * through.reduce((sum, part) => sum + part[index]!, 0);
  });
  return shape(out, level);
}

function mouth(formants: readonly Formant[], hertz: number, time: number): number {
  let open = 0.02;
  for (const [center, width, strength] of formants) {
    const away = (hertz - valueAt(center, time)) / width;
    open += strength / (1 + 4 * away * away);
  }
  return open;
}
