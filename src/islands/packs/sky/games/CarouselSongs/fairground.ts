// The fairground of the carousel: its floor with the bulbs, and the board that shows the song.

import { ball, type Point } from '../../../../../world/kit/drawn';
import { SIDES, TAU } from '../../../../../world/kit/shapes';
import { SKY_COLORS } from '../../kit';
import { rugBorder, type Site, skyCounter } from '../../stage/furniture';
import { candyCane, gumdrop, JELLY, lollipop } from '../../stage/sweets';

/** Where the friends of the song stand: the first one, how far apart, and their size. */
const SONG = { at: [-2.4, 4.8, -5.5], apart: 1.6, size: 0.78 } as const;

/** x, z, size and colour; the last two lie in front of the buttons of a tall screen. */
const JELLIES = [
  [-6.3, -6.3, 0.75, JELLY.mint],
  [-4.8, -6.5, 0.5, JELLY.lemon],
  [6.3, -6.2, 0.8, JELLY.pink],
  [4.9, -6.4, 0.55, JELLY.lilac],
  [-3.7, 9.2, 0.7, JELLY.lilac],
  [-2.7, 10, 0.45, JELLY.mint],
] as const;

export function songPlace(i: number): { at: Point; size: number } {
  const { at, apart, size } = SONG;
  const [x, y, z] = at;
  return { at: [x + apart * i, y + 0.45 * size, z], size };
}

export function fairground(site: Site): void {
  const { kit, root, wide } = site;
  floor(site);
  songBoard(site);
  for (const side of SIDES) {
    kit.cylinder(root, 0xc8a6be, 4.1 * side, 0.5, 1.5, 0.8, 0.9, 1);
    kit.cylinder(root, 0xf6e4cf, 4.1 * side, 1, 1.5, 0.84, 0.84, 0.08);
    const [x, z] = wide ? [5.2, 6.3] : [1.3, 8.5];
    kit.cylinder(root, 0xf0dbbc, x * side, 0.15, z, 0.9, 0.98, 0.2);
  }
  skyCounter(site, 0, 4.7, 11, 6, 0.15);
  rugBorder(site, 4.7, 11.15, 6.15, 0.21, 0xff9cc0);
  lollipop(site, -5.5, -7, 3.3, 0xd98fb0);
  lollipop(site, 5.5, -7, 3.6, 0x9cc9d4);
  for (const [x, z, size, colour] of JELLIES) gumdrop(site, x, z, size, colour);
}

function floor({ kit, root }: Site): void {
  kit.cylinder(root, 0xd2a8bd, 0, 0.2, -1.5, 3.4, 3.6, 0.4);
  for (let k = 0; k < 18; k++) {
    const angle = (k * TAU) / 18;
    const at = [3.3 * Math.sin(angle), 0.5, -1.5 + 3.3 * Math.cos(angle)] as const;
    ball(kit, root, 0xffe1a1, at, 0.13).castShadow = false;
  }
}

function songBoard(site: Site): void {
  const { kit, root } = site;
  const [first, last] = [songPlace(0).at, songPlace(3).at];
  const [middle, width] = [(first[0] + last[0]) / 2, last[0] - first[0] + 2 * 1.1];
  const height = SONG.at[1];
  const z = first[2];
  for (const side of SIDES) candyCane(site, middle + (side * width) / 2, z - 0.1, height, 0xe08fa6);
  kit.box(root, 0xe1bfc8, middle, height - 0.1, z - 0.1, width, 0.2, 0.95, 0.1);
  for (let k = 0; k < 9; k++) {
    const flag = kit.cone(root, SKY_COLORS[k % SKY_COLORS.length], 0, 0, 0, 0.2, 0.34);
    flag.position.set(middle + ((k - 4) * (width - 0.4)) / 9, height - 0.36, z + 0.37);
    flag.rotation.x = Math.PI;
    flag.scale.z = 0.2;
    flag.castShadow = false;
  }
}
