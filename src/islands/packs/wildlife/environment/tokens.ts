// Small things that a child takes in its hand: soap, a towel, a watering can and a drum for each note.

import type { Object3D } from 'three';
import { ball, rodBetween, turned } from '../../../../world/kit/drawn';
import type { MeshKit } from '../../../../world/kit/meshKit';

export type Token = 'soap' | 'towel' | 'water' | 'note';

const NOTE_COLOURS = [0xf1ba69, 0xb59bd8, 0x77bdb0];

type Maker = (c: MeshKit, parent: Object3D, index: number) => void;

export const TOKENS: Readonly<Record<Token, Maker>> = {
  /** A bar of soap with three bubbles. */
  soap(c, parent) {
    c.box(parent, 0xf3b0bd, 0, 0, 0, 0.62, 0.24, 0.4, 0.11);
    c.box(parent, 0xf9ccd4, 0, 0.1, 0, 0.44, 0.06, 0.24, 0.03);
    for (const [x, y, z, radius] of [
      [-0.16, 0.15, 0.05, 0.08],
      [0.02, 0.16, -0.05, 0.1],
      [0.17, 0.14, 0.07, 0.065],
    ])
      ball(c, parent, 0xf6fbff, [x, y, z], radius);
  },
  towel(c, parent) {
    const folds = [0xf2ca78, 0xe9bb63, 0xf2ca78];
    folds.forEach((colour, fold) => {
      c.box(parent, colour, 0, 0.085 * fold - 0.03, 0, 0.72 - 0.03 * fold, 0.09, 0.5, 0.042);
    });
    c.box(parent, 0xffedba, 0.17, 0.055, 0, 0.1, 0.262, 0.512, 0.03);
    c.box(parent, 0xffedba, 0.03, 0.055, 0, 0.04, 0.262, 0.512, 0.02);
  },
  /** A watering can. */
  water(c, parent) {
    const blue = 0x7cbcd9;
    const body = [
      [0, 0],
      [0.25, 0],
      [0.28, 0.06],
      [0.24, 0.34],
      [0.27, 0.38],
      [0.22, 0.38],
      [0, 0.3],
    ] as const;
    turned(c, parent, blue, body);
    const handle = c.torus(parent, 0x5a9fc2, -0.26, 0.22, 0, 0.15, 0.035);
    handle.scale.x = 0.8;
    rodBetween(c, parent, blue, [0.2, 0.1, 0], [0.46, 0.38, 0], 0.05);
    const rose = c.cylinder(parent, 0xbfe3f2, 0.49, 0.41, 0, 0.12, 0.06, 0.07);
    rose.rotation.z = -0.82;
  },
  note(c, parent, index) {
    const colour = NOTE_COLOURS[index % NOTE_COLOURS.length];
    c.cylinder(parent, colour, 0, 0.2, 0, 0.27, 0.3, 0.4);
    c.cylinder(parent, 0xffedba, 0, 0.42, 0, 0.3, 0.3, 0.06);
  },
};
