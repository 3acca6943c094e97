// What the makers' games are called and say.

import { translations } from '../../../i18n';

export const MAKER_GAME_NAMES = {
  boat: translations('islands.packs.makers.content.0f2df2c92cc5'),
  gears: translations('islands.packs.makers.content.be740a24b20e'),
  lock: translations('islands.packs.makers.content.5e9dd356fb17'),
  cargo: translations('islands.packs.makers.content.11f054e7fea7'),
  lighthouse: translations('islands.packs.makers.content.ef1e5284b979'),
  bridge: translations('islands.packs.makers.content.1b77222c8565'),
  loom: translations('islands.packs.makers.content.1a3a5813477d'),
  pottery: translations('islands.packs.makers.content.ca0926c43874'),
  print: translations('islands.packs.makers.content.9ce2f32132a9'),
  dye: translations('islands.packs.makers.content.07d3882b208c'),
  mosaic: translations('islands.packs.makers.content.24b0c7a3cbeb'),
  musicbox: translations('islands.packs.makers.content.40cf8f226c19'),
  train: translations('islands.packs.makers.content.a0acde305f7c'),
  blocks: translations('islands.packs.makers.content.6dd484831702'),
  puzzle: translations('islands.packs.makers.content.61fda25bf09e'),
  robot: translations('islands.packs.makers.content.c35e521c32db'),
  marble: translations('islands.packs.makers.content.80f4070c0eb9'),
  kite: translations('islands.packs.makers.content.8bbdc713fb8c'),
};

export type MakerKind = keyof typeof MAKER_GAME_NAMES;

/** In the order of the islands and their stations, six to an island. */
export const MAKER_KINDS = Object.keys(MAKER_GAME_NAMES) as MakerKind[];

/** Clockwork Harbour, Rainbow Studios, Toybox Town. */
export const MAKER_ISLAND_KINDS = [0, 6, 12].map(first => MAKER_KINDS.slice(first, first + 6));
