// The instruments that all sounds are made of, such as marimba, celesta, wood, water and air.

import {
  chance,
  filter,
  full,
  hertz,
  type Layer,
  type Line,
  layers,
  line,
  noise,
  RATE,
  type Signal,
  samples,
  shape,
  silence,
  valueAt,
} from './signal';

/** One of the tones in which a struck body rings: its pitch as a ratio, its strength, and how many seconds it lasts. */
type Mode = readonly [ratio: number, strength: number, ring: number];

/** Strikes a resonating body. The longer the mallet touches, the softer the sound. */
function strike(pitch: number, modes: readonly Mode[], touch: number): Signal {
  const out = silence(Math.max(...modes.map(mode => mode[2])) * 0.8 + touch);
  const contact = samples(touch);
  for (const [ratio, strength, ring] of modes) {
    const turn = (2 * Math.PI * pitch * ratio) / RATE;
    if (turn > Math.PI * 0.9) continue;
    const decay = 10 ** (-3 / (ring * RATE));
    const first = 2 * decay * Math.cos(turn);
    const second = decay * decay;
    const drive = (strength * Math.sin(turn) * Math.PI) / (2 * contact);
    let last = 0;
    let older = 0;
    for (let index = 0; index < out.length; index++) {
      const push = index < contact ? drive * Math.sin((Math.PI * index) / contact) : 0;
      const sample = push + first * last - second * older;
      older = last;
      last = sample;
      out[index]! += sample;
    }
  }
  return out;
}

/** Notes from this length on are played as a roll. Shorter ones simply ring. */
const ROLL_FROM_SECONDS = 1.3;

const pitchOf = (note: string | number) => (typeof note === 'string' ? hertz(note) : note);

/** Wooden bars over tubes: a round tone, a short hollow overtone, and a soft knock. */
export function marimba(note: string | number, softness = 1): Signal {
  const pitch = pitchOf(note);
  const ring = 1.5 * (262 / pitch) ** 0.55;
  const tone = strike(
    pitch,
    [
      [1, 1, ring],
      [1.003, 0.25, ring * 0.8],
      [3.93, 0.75, ring * 0.3],
      [9.4, 0.5, ring * 0.09],
    ],
    (0.22 * softness) / pitch,
  );
  const knock = filter(shape(noise(0.02), line('0:1 .015:0')), 'band', 900, 1.5);
  return layers([0, full(tone)], [0, knock, 0.25 / softness]);
}

/** The marimba for a melody. A long note is a roll: two soft mallets strike it again and again. */
export function singingMarimba(note: string, seconds: number): Signal {
  const stroke = marimba(note, 1.2);
  const strokes: Layer[] = [[0, stroke]];
  if (seconds > ROLL_FROM_SECONDS) {
    for (let at = 0.22; at < seconds * 0.8; at += chance(0.078, 0.09)) {
      const swell = Math.sin((Math.PI * (at + 0.1)) / seconds);
      strokes.push([at, stroke, 0.23 * swell * chance(0.8, 1.1)]);
    }
  }
  return layers(...strokes);
}

/** Small steel plates in a wooden box, with a clear and round tone. */
export function celesta(note: string | number, ring = 1.6): Signal {
  const pitch = pitchOf(note);
  const length = ring * (1046 / pitch) ** 0.35;
  return full(
    strike(
      pitch,
      [
        [1, 1, length],
        [1.0018, 0.5, length * 1.1],
        [2.01, 0.16, length * 0.5],
        [4.02, 0.42, length * 0.38],
        [6.7, 0.14, length * 0.14],
      ],
      0.0005,
    ),
  );
}

/** A thumb piano: a plucked metal tongue on a hollow box. */
export function kalimba(note: string | number): Signal {
  const pitch = pitchOf(note);
  const ring = 1.3 * (523 / pitch) ** 0.4;
  return full(
    strike(
      pitch,
      [
        [1, 1, ring],
        [2, 0.22, ring * 0.5],
        [5.4, 0.34, ring * 0.16],
        [0.5, 0.06, 0.12],
      ],
      0.0006,
    ),
  );
}

/** A dry stroke on a block of wood. `hollow` lets it ring longer. */
export function wood(pitch: number, hollow = 1): Signal {
  return full(
    strike(
      pitch,
      [
        [1, 1, 0.13 * hollow],
        [2.42, 0.5, 0.07 * hollow],
        [4.6, 0.25, 0.035 * hollow],
        [0.52, 0.3, 0.09 * hollow],
      ],
      0.0006,
    ),
  );
}

/** A plucked bass string. A tablet's speaker only plays its overtones, from which the ear makes up the low tone. */
export function bass(note: string | number, ring = 1.6): Signal {
  const modes = [0.45, 0.8, 1, 0.85, 0.6, 0.4, 0.25, 0.15].map(
    (strength, index): Mode => [index + 1, strength, ring / (1 + index * 0.4)],
  );
  return full(strike(pitchOf(note), modes, 0.0016));
}

/** A hand on a skin over a wooden frame. */
export function drum(pitch: number, ring = 0.35): Signal {
  const skin = strike(
    pitch,
    [
      [1, 1, ring],
      [1.6, 0.7, ring * 0.7],
      [2.14, 0.6, ring * 0.6],
      [2.9, 0.45, ring * 0.45],
    ],
    0.002,
  );
  const palm = filter(shape(noise(0.03), line('0:1 .025:0')), 'low', 1500);
  return layers([0, full(skin)], [0, palm, 0.5]);
}

/** Sand in a gourd. */
export function shaker(length = 0.08): Signal {
  const grains = shape(noise(length), line('0:0 .3:1 1:0', length));
  return full(filter(filter(grains, 'band', 6200, 0.9), 'high', 3000));
}

/**
 * A bubble of air in water, the larger the lower its pitch. While it fades, its tone rises by the part `climb`, or
 * falls if that is negative.
 */
export function drop(pitch: number, climb = 0.6, ring = 0.02 * (900 / pitch) ** 0.75): Signal {
  const out = silence(ring * 5);
  let phase = 0;
  for (let index = 0; index < out.length; index++) {
    const time = index / RATE;
    phase += (2 * Math.PI * pitch * (1 + climb) ** (time / (ring * 3))) / RATE;
    out[index] = Math.sin(phase) * Math.exp(-time / ring) * Math.min(1, time / 0.0015);
  }
  return shape(out, [
    [ring * 4, 1],
    [ring * 5, 0],
  ]);
}

/** Many small bubbles, as in running, pouring and splashing water. */
export function water(length: number, perSecond: number, low: number, high: number, level: Line = 1): Signal {
  const drops: Layer[] = [];
  for (let at = 0; at < length; at += -Math.log(chance(0.001, 1)) / perSecond) {
    const pitch = low * (high / low) ** chance();
    drops.push([
      at,
      drop(pitch, chance(0.1, 0.9)),
      chance(0.2, 1) * (low / pitch) ** 0.3 * valueAt(level, at),
    ]);
  }
  return layers([0, silence(length)], ...drops);
}

/** Moving air, such as wind or breath, at a pitch that may change. Filtered twice, or it would hiss. */
export function air(length: number, pitch: Line, focus: number, level: Line): Signal {
  return shape(filter(filter(noise(length), 'band', pitch, focus), 'low', pitch), level);
}

/** A clay whistle: nearly a pure tone, with the player's breath. */
export function ocarina(note: string | number, length: number, softness = 1): Signal {
  const pitch = pitchOf(note);
  const out = silence(length + 0.12);
  const hush = filter(noise(length + 0.12), 'band', pitch * 2, 2);
  const blow: Line = [
    [0, 0],
    [0.045 * softness, 1],
    [length * 0.6, 0.85],
    [length, 0.7],
    [length + 0.12, 0],
  ];
  let phase = 0;
  for (let index = 0; index < out.length; index++) {
    const time = index / RATE;
    const vibrato = Math.sin(2 * Math.PI * 5.1 * time) * 0.0045 * Math.min(1, Math.max(0, time - 0.18) * 4);
    const scoop = -0.02 * Math.exp(-time / 0.03);
    phase += (2 * Math.PI * pitch * (1 + vibrato + scoop)) / RATE;
    const breath = valueAt(blow, time);
    const chiff = 0.05 + 0.12 * Math.exp(-time / 0.04);
    out[index] =
      breath *
      (Math.sin(phase) + 0.11 * Math.sin(2 * phase) + 0.05 * Math.sin(3 * phase) + chiff * hush[index]!);
  }
  return out;
}

/** A long, soft chord that slowly swells and fades. */
export function glow(notes: readonly string[], length: number): Signal {
  const out = silence(length);
  const swell = line('0:0 .35:1 .6:.9 1:0', length);
  for (const note of notes) {
    for (const cents of [-4, 3]) {
      const pitch = hertz(note) * 2 ** (cents / 1200);
      const start = chance(0, 2 * Math.PI);
      for (let index = 0; index < out.length; index++) {
        const phase = start + (2 * Math.PI * pitch * index) / RATE;
        out[index]! += Math.sin(phase) + 0.22 * Math.sin(2 * phase) + 0.09 * Math.sin(3 * phase + start);
      }
    }
  }
  return shape(out, swell).map(sample => sample / (2 * notes.length));
}
