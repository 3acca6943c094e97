// What shells, palace and controls are painted in, and the colour of each sea friend.

import { mixColours } from '../../world/kit/colours';

export const PALACE_COLORS = {
  sand: 0xc7c6a1,
  tile: 0xd4dac3,
  ivory: 0xffe8d4,
  pearl: 0xfceee5,
  rose: 0xcb839d,
  pink: 0xedb8c4,
  teal: 0x356d78,
  violet: 0xa798bd,
  gold: 0xe9c27b,
} as const;

/** Fish, octopus, turtle, crab, starfish, jellyfish. */
export const FRIEND_COLORS = [0xffc36f, 0xe9a8cd, 0x8fcab0, 0xee9f91, 0xc2b0e4, 0x8ec5db] as const;

export function paler(colour: number, by = 0.5): number {
  return mixColours(colour, 0xffffff, by);
}
