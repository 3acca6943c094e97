// The texts of the makers' games.

import { type TextMap, translations } from '../../../i18n';
import type { MakerKind } from './kinds';

export const MAKER_GAME_NAMES: Readonly<Record<MakerKind, TextMap>> = {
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

/** An instruction for each phase of a game. */
export const MAKER_STEP_TEXTS: Readonly<Record<MakerKind, TextMap<readonly string[]>>> = {
  boat: translations('islands.packs.makers.content.6fe3fdc746d5'),
  gears: translations('islands.packs.makers.content.5012b73e2c0a'),
  lock: translations('islands.packs.makers.content.7f36bcafa536'),
  cargo: translations('islands.packs.makers.content.9e4b476e8754'),
  lighthouse: translations('islands.packs.makers.content.1ee5cb54c03a'),
  bridge: translations('islands.packs.makers.content.0e4353b359c0'),
  loom: translations('islands.packs.makers.content.ac6c2ff3fbdb'),
  pottery: translations('islands.packs.makers.content.55e6a589ed4c'),
  print: translations('islands.packs.makers.content.3b8f389b8ed1'),
  dye: translations('islands.packs.makers.content.bd5293d509d1'),
  mosaic: translations('islands.packs.makers.content.454c357b41c0'),
  musicbox: translations('islands.packs.makers.content.8fb816e30863'),
  train: translations('islands.packs.makers.content.0c8c71772022'),
  blocks: translations('islands.packs.makers.content.96bd0e26969d'),
  puzzle: translations('islands.packs.makers.content.9986c9be37ca'),
  robot: translations('islands.packs.makers.content.fbb3661d3378'),
  marble: translations('islands.packs.makers.content.9ef36f593905'),
  kite: translations('islands.packs.makers.content.ac9859981e0b'),
};

/** The texts that all makers' games share. The scene uses `reward`. */
export const MAKER_UI_TEXTS = translations('islands.packs.makers.content.e51840f654a1');

/** The captions of pressed controls, by each control's word. */
export const MAKER_CAPTIONS = {
  turn: translations('islands.packs.makers.content.7ef82d85f73a'),
  spin: translations('islands.packs.makers.content.fc74471c72a7'),
  grout: translations('islands.packs.makers.content.29fa9cf7b862'),
  tune: translations('islands.packs.makers.content.3c4ad1fbff83'),
  squeeze: translations('islands.packs.makers.content.92a2142263f5'),
  piece: translations('islands.packs.makers.content.5e4078e01003'),
  pump: translations('islands.packs.makers.content.6de20c55a228'),
  raise: translations('islands.packs.makers.content.2e48ad7c44f4'),
  mirror: translations('islands.packs.makers.content.6f51c3e4000e'),
  close: translations('islands.packs.makers.content.ed3942617da0'),
  open: translations('islands.packs.makers.content.7fc3e5cdd350'),
  sail: translations('islands.packs.makers.content.514bd6ecf44e'),
  mix: translations('islands.packs.makers.content.abdb91f1d168'),
  kiln: translations('islands.packs.makers.content.20f3469e0bc2'),
  print: translations('islands.packs.makers.content.1a07491b6991'),
  check: translations('islands.packs.makers.content.fff8f7d1e2bf'),
  launch: translations('islands.packs.makers.content.a6f26c5ea0b3'),
  drive: translations('islands.packs.makers.content.b42865d70dcd'),
  go: translations('islands.packs.makers.content.b2e874f028dc'),
  flags: translations('islands.packs.makers.content.99831d9de114'),
  wave: translations('islands.packs.makers.content.b2ea1ee6519c'),
  roll: translations('islands.packs.makers.content.af417b3563d4'),
  fly: translations('islands.packs.makers.content.ef8a17a6e8de'),
  hang: translations('islands.packs.makers.content.101692a464a8'),
  save: translations('islands.packs.makers.content.deb1bb9a5806'),
  frame: translations('islands.packs.makers.content.5d23b0102f1f'),
  again: translations('islands.packs.makers.content.5a3ff8f9f429'),
  undo: translations('islands.packs.makers.content.675036bd3758'),
  empty: translations('islands.packs.makers.content.505d32c627ae'),
  back: translations('islands.packs.makers.content.c9282cb8df1e'),
  track: translations('islands.packs.makers.content.91dc09ef9741'),
  ramp: translations('islands.packs.makers.content.84352290dd4c'),
  shape: translations('islands.packs.makers.content.07dfd6d99f61'),
  ink: translations('islands.packs.makers.content.d7560e9ab282'),
  colour: translations('islands.packs.makers.content.1ba0e80ddcda'),
  signal: translations('islands.packs.makers.content.fad0a4a6a7cd'),
  arrow: translations('islands.packs.makers.content.68469f4f5609'),
  ring: translations('islands.packs.makers.content.301daf8ac2ee'),
  replay: translations('islands.packs.makers.content.eb24d8a8c6fc'),
  wing: translations('islands.packs.makers.content.3e561211177d'),
} satisfies Record<string, TextMap>;
export type MakerWord = keyof typeof MAKER_CAPTIONS;

/**
 * Captions that fit several controls, such as "Turn the mirror". A waiting child hears the phase's instruction instead, which
 * tells which one is meant.
 */
export const SHARED_CAPTIONS: ReadonlySet<MakerWord> = new Set([
  'raise',
  'mirror',
  'frame',
  'track',
  'ramp',
  'colour',
  'signal',
  'arrow',
  'ring',
]);
