// The makers' colours. Stored works keep the index of a colour, so the order of the six must never change.

import { CRATE_WEIGHTS } from '../games/cargo/round';
import { dyeMixIndex } from '../games/dye/round';

/** Coral, blue, yellow, purple, green and pink. */
export const MAKER_COLORS = [0xe9887d, 0x77bcb9, 0xeac768, 0xaa96ce, 0x8dc27a, 0xe9a7c8] as const;
export const [CORAL, BLUE, YELLOW, PURPLE] = MAKER_COLORS;
export const makerColor = (index: number): number => MAKER_COLORS[index % MAKER_COLORS.length];

/** The colours of everything that the child does not paint, such as frames and trims. */
export const MAKER_PALETTE = {
  cream: 0xffedc9,
  wood: 0xc1956e,
  darkWood: 0xb58a61,
  linen: 0xf4e4bd,
  slate: 0x4d6771,
  brass: 0xe1b658,
  gold: 0xd8b563,
} as const;

/** The dyes: red, blue and yellow. */
export const PRIMARY_DYE_COLORS = [0xe9887d, 0x69a9e6, 0xeac768] as const;
/** The colours that two dyes make: purple, green and orange. */
export const SECONDARY_DYE_COLORS = [0xaa96ce, 0x8dc27a, 0xe7ab71] as const;
const CLEAR_WATER = 0xa1d8df;

/** The colour of the water with these dyes in it. */
export const dyeMixColor = (dyes: readonly number[]): number =>
  (dyes.length === 1 ? PRIMARY_DYE_COLORS[dyes[0]] : SECONDARY_DYE_COLORS[dyeMixIndex(dyes)]) ?? CLEAR_WATER;

/** Heavier crates stand taller. */
export const crateHeightScale = (crate: number): number => [0.75, 1, 1.3][CRATE_WEIGHTS[crate] - 1];
