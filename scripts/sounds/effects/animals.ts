// The sounds of the animals of sea, garden and jungle, after their real calls.

import { air, drop, shaker, water, wood } from '../instruments';
import { inRoom } from '../room';
import { chance, filter, type Layer, layers, line, noise, type Signal, shape } from '../signal';
import { voice } from '../voice';

/** One "kyow": up in a leap, a bright moment, a long fall. */
function gullCry(length: number, top: number): Signal {
  return voice({
    length,
    pitch: line('0:.62 .22:1 .45:.94 1:.58', length, top),
    level: line('0:0 .07:.8 .35:1 .75:.5 1:0', length),
    formants: [
      [line('0:1500 .3:2500 1:1700', length), 900, 1],
      [3900, 1300, 0.25],
    ],
    dullness: 0.85,
    breath: 0.05,
    rough: line('0:.35 .3:.05 1:.25', length),
  });
}

/** A monkey's call: "ooh" if `open` is 0, "aah" if it is 1. */
function monkeyHoot(length: number, low: number, rise: number, open: number): Signal {
  return voice({
    length,
    pitch: line(`0:1 .5:${rise} 1:.95`, length, low),
    level: line('0:0 .12:.9 .5:1 1:0', length),
    formants: [
      [420 + 620 * open, 260, 1],
      [900 + 800 * open, 350, 0.4 + 0.4 * open],
      [2900, 600, 0.12],
    ],
    dullness: 1.1 - 0.4 * open,
    breath: line('0:.25 .25:.08 1:.2', length),
    rough: 0.12 * open,
  });
}

/** Jaws or claws that snap shut. */
const snap = (pitch: number) => layers([0, wood(pitch, 0.7), 0.8], [0.011, wood(pitch * 1.23, 0.8), 1]);

function munch(): Signal {
  const crumbs: Layer[] = [];
  for (let at = 0; at < 0.09; at += chance(0.002, 0.009)) {
    const crumb = filter(shape(noise(0.012), line('0:1 .012:0')), 'band', chance(1500, 4200), 3);
    crumbs.push([at, crumb, chance(0.4, 1)]);
  }
  return layers(...crumbs, [0.01, wood(chance(230, 260)), 0.3]);
}

export const animalEffects = {
  'map-seagull': () =>
    inRoom(
      layers(
        [0, gullCry(0.36, 1240), 1],
        [0.4, gullCry(0.27, 1190), 0.85],
        [0.69, gullCry(0.24, 1110), 0.65],
      ),
      0.22,
      0.6,
    ),

  /** A fish leaps out of the water and falls in again. */
  'map-fish': () =>
    inRoom(
      layers(
        [0, drop(520, 2.2, 0.045), 1],
        [0.07, drop(880, 1.6, 0.03), 0.5],
        [0.2, shape(filter(noise(0.2), 'band', line('0:1700 .2:700'), 0.8), line('0:0 .015:1 .2:0')), 0.55],
        [0.21, drop(390, 1.2, 0.05), 0.9],
        [0.27, water(0.16, 45, 900, 2600), 0.4],
      ),
      0.15,
    ),

  /** A slow song from far below, with the sea around it. */
  'map-whale': () =>
    inRoom(
      layers(
        [
          0,
          voice({
            length: 1.05,
            pitch: line('0:175 .3:240 .62:420 .8:455 1.05:330'),
            level: line('0:0 .2:.75 .65:1 1.05:0'),
            formants: [
              [line('0:380 .7:900 1.05:600'), 420, 1],
              [1500, 500, 0.22],
            ],
            dullness: 1.25,
            breath: 0.02,
            waver: 0.002,
          }),
          1,
        ],
        [
          1,
          voice({
            length: 0.75,
            pitch: line('0:470 .25:390 .75:235'),
            level: line('0:0 .15:.8 .4:.7 .75:0'),
            formants: [[line('0:900 .75:450'), 400, 1]],
            dullness: 1.4,
            breath: 0.02,
            waver: 0.002,
          }),
          0.8,
        ],
      ),
      0.55,
      1.1,
      1.5,
    ),

  /** A bee comes near, looks into a flower and flies on. */
  'garden-bee': () =>
    voice({
      length: 0.95,
      pitch: line('0:205 .3:248 .45:232 .6:252 .95:200'),
      level: line('0:0 .3:.9 .42:.65 .58:1 .95:0'),
      formants: [
        [650, 500, 1],
        [1900, 900, 0.5],
        [3600, 1200, 0.18],
      ],
      dullness: 0.8,
      breath: 0.1,
      rough: 0.3,
      waver: 0.012,
    }),

  'garden-caterpillar': () =>
    layers([0, munch(), 1], [0.17, munch(), 0.85], [0.33, munch(), 1], [0.46, munch(), 0.6]),

  'crab-claws': () => layers([0, snap(1350), 0.9], [0.13, snap(1520), 1]),

  'crab-scuttle': () => {
    const steps: Layer[] = [];
    for (let step = 0; step < 15; step++) {
      const leg = wood(chance(1400, 2500), 0.8);
      steps.push([
        step * 0.042 + chance(0, 0.012),
        leg,
        (step % 4 ? 0.6 : 1) * Math.sin((Math.PI * (step + 2)) / 18),
      ]);
      steps.push([step * 0.042, shaker(0.035), 0.16]);
    }
    return layers(...steps);
  },

  /** "Ooh, ooh, aah-aah!" */
  'wildlife-monkey': () =>
    inRoom(
      layers(
        [0, monkeyHoot(0.15, 330, 1.24, 0), 0.75],
        [0.2, monkeyHoot(0.16, 350, 1.28, 0.1), 0.85],
        [0.43, monkeyHoot(0.17, 520, 1.46, 1), 1],
        [0.63, monkeyHoot(0.2, 540, 1.52, 1), 0.95],
      ),
      0.2,
    ),

  /** "Rrraak! Awk?" */
  'wildlife-parrot': () =>
    inRoom(
      layers(
        [
          0,
          voice({
            length: 0.42,
            pitch: line('0:560 .08:910 .25:840 .42:520'),
            level: line('0:0 .03:1 .28:.9 .42:0'),
            formants: [
              [line('0:1300 .12:2100 .42:1400'), 650, 1],
              [3400, 900, 0.5],
            ],
            dullness: 0.5,
            breath: 0.22,
            rough: line('0:.8 .2:.55 .42:.8'),
            waver: 0.02,
          }),
          1,
        ],
        [
          0.5,
          voice({
            length: 0.22,
            pitch: line('0:620 .1:800 .22:1150'),
            level: line('0:0 .02:.9 .14:1 .22:0'),
            formants: [
              [line('0:1200 .22:2300'), 600, 1],
              [3500, 900, 0.35],
            ],
            dullness: 0.6,
            breath: 0.12,
            rough: line('0:.5 .15:.15'),
          }),
          0.85,
        ],
      ),
      0.15,
    ),

  /** A young elephant's trumpet: a growl that leaps into brass, breath all around it. */
  'wildlife-elephant': () =>
    inRoom(
      layers(
        [
          0,
          voice({
            length: 1.15,
            pitch: line('0:210 .1:330 .2:590 .32:520 .42:560 .52:535 .7:625 .9:560 1.15:290'),
            level: line('0:0 .05:.5 .2:.95 .35:.8 .7:1 .95:.7 1.15:0'),
            formants: [
              [line('0:500 .3:1050 .8:1250 1.15:700'), 480, 1],
              [line('0:1300 .3:2300 .7:2700 1.15:1700'), 800, 0.9],
              [3900, 1100, 0.4],
            ],
            dullness: 0.45,
            breath: line('0:.3 .25:.1 .8:.12 1.15:.4'),
            rough: line('0:.7 .2:.2 .45:.35 .7:.2 1.1:.7'),
            waver: 0.013,
          }),
          1,
        ],
        [0, air(0.3, 700, 1, line('0:0 .08:1 .3:0')), 0.25],
      ),
      0.25,
      0.6,
    ),
};
