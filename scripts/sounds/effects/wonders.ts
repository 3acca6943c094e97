// The sounds of the pirates, the reef, the dragons and the sky.

import { air, celesta, drop, drum, marimba, water, wood } from '../instruments';
import { inRoom } from '../room';
import { chance, filter, type Layer, layers, line, noise, shape } from '../signal';
import { voice } from '../voice';

export const wonderEffects = {
  /** A toy cannon: a cork, a thump, a cloud. */
  'pirate-cannon': () =>
    inRoom(
      layers(
        [0, wood(620, 1.2), 0.5],
        // The thump is distorted, which adds overtones that small speakers can play.
        [0, drop(470, -0.62, 0.07).map(sample => Math.tanh(4 * sample)), 0.75],
        [0, drum(165, 0.3), 0.5],
        [
          0,
          shape(filter(noise(0.6), 'low', line('0:5200 .1:1900 .6:500')), line('0:0 .004:1 .09:.5 .6:0')),
          1.1,
        ],
      ),
      0.3,
      0.7,
      1.2,
    ),

  /** A round ball falls into deep water. */
  'pirate-splash': () =>
    inRoom(
      layers(
        [
          0,
          shape(
            filter(noise(0.7), 'band', line('0:700 .1:1900 .7:1100'), 0.6),
            line('0:0 .03:1 .2:.45 .7:0'),
          ),
          1,
        ],
        [0.03, drop(210, 1.1, 0.11), 1],
        [0.11, drop(300, 1.3, 0.08), 0.7],
        [0.18, water(0.6, 70, 500, 2600, line('0:1 .6:.1')), 0.8],
      ),
      0.15,
    ),

  /** A ball hits the wood of a boat, and a treasure is won. */
  'pirate-hit': () =>
    inRoom(
      layers(
        [0, wood(420, 1.6), 1],
        [0, wood(633, 1.2), 0.5],
        [0, drum(150, 0.25), 0.5],
        [0.13, celesta('G6', 0.6), 0.35],
        [0.2, celesta('C7', 0.7), 0.45],
        [0.2, marimba('C5'), 0.35],
      ),
      0.2,
    ),

  /** Two shells touch, and one of them sings. */
  'shell-collected': () =>
    inRoom(
      layers(
        [0, wood(2300, 0.7), 0.5],
        [0.035, wood(2900, 0.6), 0.4],
        [0.06, celesta('C6', 0.9), 0.7],
        [0.15, celesta('G6', 0.9), 0.6],
      ),
      0.25,
    ),

  /** A pop in the hand, thinner and quicker than any bubble under water. */
  'bubble-pop': () =>
    layers([0, drop(620, 3.2, 0.026), 1], [0.012, drop(1500, 1.5, 0.009), 0.5], [0, wood(2600, 0.4), 0.2]),

  /** A string of bubbles on its way up: each smaller and higher than the last. */
  'underwater-bubbles': () => {
    const rising = Array.from({ length: 13 }, (_, bubble): Layer => {
      const pitch = 360 * 2 ** (bubble / 6.5) * chance(0.86, 1.16);
      return [bubble * 0.058 + chance(0, 0.03), drop(pitch, 1.1), chance(0.5, 1) * (1 - bubble / 18)];
    });
    return inRoom(layers(...rising), 0.3, 0.5);
  },

  /** A very small dragon tries to breathe fire: a purr, a puff, a wisp. */
  'fantasy-dragon-puff': () =>
    layers(
      [
        0,
        voice({
          length: 0.34,
          pitch: line('0:150 .2:215 .34:300'),
          level: line('0:0 .06:.8 .25:1 .34:0'),
          formants: [
            [line('0:450 .34:850'), 300, 1],
            [1500, 500, 0.3],
          ],
          rough: 0.75,
          breath: 0.15,
        }),
        0.8,
      ],
      [0.27, air(0.55, line('0:1500 .08:2100 .55:600'), 0.8, line('0:0 .025:1 .2:.5 .55:0')), 1],
      [0.27, drop(380, -0.5, 0.05), 0.6],
    ),

  /** Stardust runs through the fingers. */
  'fantasy-sparkle': () =>
    inRoom(
      layers(
        ...(['G5', 'C6', 'D6', 'E6', 'G6', 'A6', 'C7', 'E7'] as const).map(
          (note, step): Layer => [0.052 * step, celesta(note, 0.9), 0.75 - 0.05 * step],
        ),
        [0.5, celesta('G7', 0.5), 0.16],
        [0.6, celesta('E7', 0.5), 0.12],
      ),
      0.3,
    ),

  /** The breeze touches a wind chime, and again with every small step. */
  'sky-chime': () =>
    layers(
      [0, shape(celesta('G6', 0.55), line('0:0 .008:1 .3:.5 .5:0')), 0.6],
      [0.09, shape(celesta('C7', 0.5), line('0:0 .008:1 .25:.4 .45:0')), 0.4],
    ),
};
