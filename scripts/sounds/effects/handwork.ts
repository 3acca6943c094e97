// The sounds of what children do with their hands: in the garden, the kitchen, the drawing room and the workshops.

import { air, celesta, drop, kalimba, marimba, shaker, water, wood } from '../instruments';
import { inRoom } from '../room';
import { chance, filter, type Layer, layers, line, noise, type Signal, shape, silence } from '../signal';

const PENTATONIC = ['C6', 'D6', 'E6', 'G6', 'A6', 'C7', 'D7', 'E7'] as const;

/** Something dry that is brushed, scraped or crumpled. */
function rustle(length: number, low: number, high: number, perSecond: number): Signal {
  const grains: Layer[] = [[0, silence(length)]];
  for (let at = 0; at < length; at += chance(0.4, 1.6) / perSecond) {
    const grain = shape(noise(0.012), line('0:0 .002:1 .012:0'));
    grains.push([at, filter(grain, 'band', chance(low, high), 2), chance(0.3, 1)]);
  }
  return layers(...grains);
}

export const handworkEffects = {
  /** A watering can with a rose: a fine rain on leaves. */
  'garden-water': () =>
    layers(
      [0, water(0.95, 260, 900, 3600, line('0:0 .15:1 .7:.9 .95:0')), 1],
      [0, air(1, 3400, 0.6, line('0:0 .2:1 .7:.8 1:0')), 0.09],
    ),

  /** A shoot stretches out of the soil and opens two leaves. */
  'garden-grow': () =>
    inRoom(
      layers(
        [0, rustle(0.4, 900, 2600, 90), 0.35],
        ...(['C5', 'D5', 'E5', 'G5', 'A5', 'C6'] as const).map(
          (note, step): Layer => [
            0.05 + 0.075 * step - 0.003 * step * step,
            marimba(note),
            0.4 + 0.08 * step,
          ],
        ),
        [0.46, drop(1050, 0.8, 0.03), 0.35],
        [0.54, drop(1400, 0.8, 0.03), 0.35],
      ),
      0.2,
    ),

  /** A flower or a fruit is ripe. */
  'garden-ready': () =>
    inRoom(
      layers(
        [0, marimba('G5'), 0.6],
        [0.11, marimba('C6'), 0.7],
        [0.11, celesta('E6', 1), 0.45],
        [0.2, celesta('G6', 0.9), 0.3],
      ),
      0.22,
    ),

  /** Fruit lands in a basket, which creaks. */
  'garden-basket': () =>
    layers(
      [0, marimba('G4', 2), 0.5],
      [0, wood(440, 1.3), 0.8],
      [0.02, rustle(0.2, 1100, 2600, 120), 0.6],
      [0.1, marimba('C5', 1.5), 0.5],
    ),

  /** A spoon scrapes through the ice cream, then the scoop drops. */
  'icecream-scoop': () =>
    layers(
      [0, shape(rustle(0.34, 1600, 3600, 260), line('0:.2 .25:1 .34:0')), 0.75],
      [0, air(0.34, line('0:700 .32:2100'), 2, line('0:0 .26:1 .34:0')), 0.6],
      [0.37, drop(330, 0.9, 0.06), 0.9],
      [0.37, marimba('C5', 2), 0.5],
    ),

  /** A spoon stirs round and round in a wooden bowl. */
  'icecream-stir': () =>
    layers(
      ...[0, 0.3, 0.6].flatMap((at, turn): Layer[] => [
        [at, air(0.34, line('0:500 .16:1150 .34:520'), 2.5, line('0:0 .16:1 .34:0')), 1],
        [at + 0.05, water(0.22, 40, 320, 800), 0.45],
        [at + 0.17, wood(740 + 60 * turn, 0.9), 0.4],
      ]),
    ),

  /** A handful of sugar pearls. */
  'icecream-topping': () => {
    const pearls = Array.from({ length: 13 }, (_, pearl): Layer => {
      const note = PENTATONIC[Math.floor(chance(0, PENTATONIC.length))]!;
      return [0.035 * pearl + chance(0, 0.025), celesta(note, 0.35), chance(0.35, 0.8) * (1 - pearl / 22)];
    });
    return inRoom(layers(...pearls, [0, shaker(0.3), 0.1]), 0.15);
  },

  /** The bell on the counter: the ice cream is ready. */
  'icecream-serve': () =>
    inRoom(
      layers(
        [0, celesta('C6', 1.1), 0.9],
        [0, celesta('G6', 0.8), 0.3],
        [0.15, celesta('E6', 1.2), 0.7],
        [0.15, marimba('C5'), 0.5],
        [0, wood(1300, 0.6), 0.2],
      ),
      0.2,
    ),

  /** A wet brush finds its colour. */
  'drawing-color': () =>
    layers(
      [0, drop(480, 1.4, 0.035), 0.7],
      [0.03, rustle(0.1, 1800, 3800, 200), 0.3],
      [0.045, marimba('E5', 1.2), 0.7],
    ),

  /** The sheet is hung up to dry, and everybody looks at it. */
  'drawing-save': () =>
    inRoom(
      layers(
        [0, air(0.26, line('0:1100 .12:3400 .26:1500'), 0.8, line('0:0 .1:1 .26:0')), 0.4],
        [0.06, rustle(0.14, 2000, 4200, 130), 0.3],
        [0.22, wood(980, 0.7), 0.35],
        [0.3, marimba('G5'), 0.55],
        [0.42, marimba('E5'), 0.5],
        [0.54, marimba('C6'), 0.7],
        [0.54, celesta('G6', 0.9), 0.3],
      ),
      0.22,
    ),

  /** A painted tile turns over and lands. */
  'memory-flip': () =>
    layers(
      [0, air(0.1, line('0:1200 .09:4200'), 1, line('0:0 .07:1 .1:0')), 0.5],
      [0.085, wood(880, 0.9), 0.8],
      [0.085, marimba('C6'), 0.4],
    ),

  'makers-tick': () => layers([0, wood(1150, 1.4), 1], [0.05, wood(860, 1), 0.4]),

  /** A wooden toy runs up on its spring and down again. */
  'makers-whirr': () => {
    const teeth: Layer[] = [];
    for (let at = 0, tooth = 0; at < 0.82; tooth++) {
      const speed = Math.sin((Math.PI * (at + 0.08)) / 0.95);
      teeth.push([at, wood(600 + 420 * speed + (tooth % 2) * 90, 0.45), 0.35 + 0.65 * speed]);
      at += 1 / (14 + 46 * speed);
    }
    return layers(...teeth, [0, air(0.9, line('0:500 .42:1500 .9:500'), 5, line('0:0 .42:1 .9:0')), 0.7]);
  },

  /** For a right move. */
  'growing-success': () =>
    inRoom(
      layers(
        [0, kalimba('G5'), 0.6],
        [0.1, kalimba('C6'), 0.7],
        [0.2, kalimba('E6'), 0.75],
        [0.2, marimba('C5'), 0.5],
        [0.2, marimba('G5'), 0.35],
      ),
      0.2,
    ),

  /** For a wrong move: a kind "oh-oh". */
  'growing-oops': () =>
    inRoom(
      layers(
        [0, shape(marimba('E5', 2), line('0:1 .13:.7 .2:0')), 0.8],
        [0, marimba('E4', 2), 0.2],
        [0.17, shape(marimba('C5', 2), line('0:1 .3:.6 .7:0')), 0.9],
        [0.17, marimba('C4', 2), 0.25],
      ),
      0.15,
      0.4,
    ),
};
