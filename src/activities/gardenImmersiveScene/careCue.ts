// The next thing to do in two small pictures with an arrow between them, for children who cannot read.

import type { GameObjects } from 'phaser';
import { TAU } from '../../world/kit/shapes';

type Ink = GameObjects.Graphics;

export type GardenHint =
  'seed' | 'water' | 'sun' | 'pest' | 'harvest' | 'again' | 'selected' | 'empty' | 'full' | 'leaf' | 'wrong';

/** What the child has chosen. A tap on a bed then plants, waters or picks. */
export type GardenTool = 'seed' | 'can' | 'flower';

const APART = 36;
const CREAM = 0xfff4d6;
/** The arrow's outline, by which it is seen in front of a white cloud. */
const EDGE = 0x4d7c6c;
const BROWN = 0x8a5c40;
const GREEN = 0x74b257;
const BLUE = 0x58a9cf;

/** Each picture is some 40 pixels wide, drawn around its middle. */
const PICTURES = {
  seed(ink: Ink, flower: number) {
    ink.fillStyle(CREAM).fillRoundedRect(-15, -20, 30, 40, 5);
    ink.fillStyle(flower).fillRoundedRect(-15, -20, 30, 8, 3);
    ink.fillStyle(GREEN).fillEllipse(-6, 13, 11, 5).fillEllipse(6, 13, 11, 5);
    bloom(ink, flower, 0, 1, 5.5, 4.2);
  },
  soil(ink: Ink) {
    ink.fillStyle(BROWN).fillEllipse(0, 11, 42, 17);
    ink.fillStyle(0xa87350).fillCircle(-12, 8, 4).fillCircle(11, 9, 3.5);
    line(ink, 0x5f9a4c, 3, [0, 6, 0, -8]);
    ink.fillStyle(GREEN).fillEllipse(-7, -10, 15, 8).fillEllipse(7, -12, 15, 8);
  },
  can(ink: Ink) {
    line(ink, 0x3d87b0, 4, [9, -8, 19, -9, 20, 3, 11, 9]);
    line(ink, BLUE, 5, [-8, 6, -15, -5]);
    ink.fillStyle(BLUE).fillRoundedRect(-9, -8, 22, 22, 5);
    ink.fillStyle(0x8fd0e2).fillRoundedRect(-9, -8, 22, 5, 2);
    ink.fillStyle(0x3d87b0).fillEllipse(-16, -7, 11, 6);
    ink.fillStyle(0xbfe9f7).fillEllipse(-19, 2, 5, 8).fillEllipse(-14, 10, 5, 8);
  },
  cloud(ink: Ink) {
    ink.fillStyle(0xa9bfd0).fillEllipse(0, 9, 40, 14);
    ink.fillStyle(0xffffff).fillCircle(-10, 3, 10).fillCircle(11, 4, 9).fillCircle(1, -4, 13);
  },
  sun(ink: Ink) {
    for (let ray = 0; ray < 8; ray++) {
      const [x, y] = [Math.cos((ray * TAU) / 8), Math.sin((ray * TAU) / 8)];
      line(ink, 0xffb93a, 4, [14 * x, 14 * y, 20 * x, 20 * y]);
    }
    ink.fillStyle(0xffd54f).fillCircle(0, 0, 12);
    eyes(ink, 0, -1, 4);
  },
  pest(ink: Ink) {
    line(ink, 0x6fa63f, 2, [11, -9, 8, -18]);
    line(ink, 0x6fa63f, 2, [14, -9, 18, -17]);
    [-14, -5, 4].forEach((x, part) => {
      ink.fillStyle(part % 2 ? 0x83bb4e : 0x9ed05f).fillCircle(x, 6 - 2 * part, 8);
    });
    ink.fillStyle(0xb5dd72).fillCircle(12, -2, 10);
    eyes(ink, 12, -3, 4);
  },
  leaf(ink: Ink) {
    ink.fillStyle(GREEN).fillEllipse(0, 0, 40, 24).fillTriangle(10, -10, 10, 10, 24, 0);
    line(ink, 0xc4e6a0, 2.5, [-18, 0, 19, 0]);
    for (const x of [-8, 3]) line(ink, 0xc4e6a0, 2, [x + 6, -7, x, 0, x + 6, 7]);
  },
  flower(ink: Ink, flower: number) {
    line(ink, 0x5f9a4c, 3.5, [0, 0, 0, 20]);
    ink.fillStyle(GREEN).fillEllipse(-7, 13, 13, 6).fillEllipse(7, 10, 13, 6);
    bloom(ink, flower, 0, -6, 9, 6.5);
  },
  basket(ink: Ink) {
    ink.lineStyle(4, 0xb98445).beginPath().arc(0, 0, 15, Math.PI, 0).strokePath();
    ink.fillStyle(0xd9a865).fillRoundedRect(-17, 0, 34, 18, { tl: 2, tr: 2, bl: 9, br: 9 });
    for (const x of [-9, 0, 9]) line(ink, 0xb98445, 2, [x, 3, x * 0.85, 16]);
    line(ink, 0xb98445, 2, [-15, 10, 15, 10]);
    ink.fillStyle(0xe9c084).fillRoundedRect(-19, -3, 38, 6, 3);
  },
  check(ink: Ink) {
    line(ink, CREAM, 13, [-13, 1, -4, 11, 14, -10]);
    line(ink, 0x4f9a55, 6, [-13, 1, -4, 11, 14, -10]);
  },
} satisfies Record<string, (ink: Ink, flower: number) => void>;

export type CareIcon = keyof typeof PICTURES;

const PAIRS: Readonly<Record<Exclude<GardenHint, 'wrong'>, readonly [CareIcon, CareIcon]>> = {
  seed: ['seed', 'soil'],
  empty: ['seed', 'soil'],
  again: ['seed', 'soil'],
  water: ['can', 'soil'],
  sun: ['cloud', 'sun'],
  pest: ['pest', 'leaf'],
  leaf: ['pest', 'leaf'],
  harvest: ['flower', 'basket'],
  selected: ['flower', 'basket'],
  full: ['can', 'check'],
};

function careCuePair(hint: GardenHint, tool: GardenTool): readonly [CareIcon, CareIcon] {
  return hint === 'wrong' ? [tool === 'can' ? 'can' : 'seed', 'soil'] : PAIRS[hint];
}

export function drawCareCue(ink: Ink, hint: GardenHint, flower: number, tool: GardenTool): void {
  ink.clear();
  careCuePair(hint, tool).forEach((icon, side) => {
    ink.save().translateCanvas(side ? APART : -APART, 0);
    PICTURES[icon](ink, flower);
    ink.restore();
  });
  arrow(ink, EDGE, 2.5);
  arrow(ink, CREAM, 0);
}

function arrow(ink: Ink, colour: number, edge: number): void {
  line(ink, colour, 5 + 2 * edge, [-8, 0, 2, 0]);
  ink.fillStyle(colour).fillTriangle(1 - edge, -8 - 1.6 * edge, 1 - edge, 8 + 1.6 * edge, 10 + 1.6 * edge, 0);
}

function bloom(ink: Ink, colour: number, x: number, y: number, reach: number, radius: number): void {
  ink.fillStyle(colour);
  for (let petal = 0; petal < 5; petal++) {
    const angle = (petal * TAU) / 5 - TAU / 4;
    ink.fillCircle(x + reach * Math.cos(angle), y + reach * Math.sin(angle), radius);
  }
  ink.fillStyle(0xffdf88).fillCircle(x, y, radius * 0.75);
}

function eyes(ink: Ink, x: number, y: number, apart: number): void {
  ink
    .fillStyle(0x3b3325)
    .fillCircle(x - apart, y, 2)
    .fillCircle(x + apart, y, 2);
}

/** A line through pairs of x and y, round at its corners and ends. */
function line(ink: Ink, colour: number, width: number, points: readonly number[]): void {
  ink.lineStyle(width, colour).fillStyle(colour).beginPath();
  for (let at = 0; at < points.length; at += 2) {
    const [x, y] = [points[at], points[at + 1]];
    if (at === 0) ink.moveTo(x, y);
    else ink.lineTo(x, y);
  }
  ink.strokePath();
  for (let at = 0; at < points.length; at += 2) ink.fillCircle(points[at], points[at + 1], width / 2);
}
