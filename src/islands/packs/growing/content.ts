// The names, instructions and captions of the orchard games.

import { type TextMap, translations } from '../../../i18n';
import type { OrchardKind } from './kinds';

export const ORCHARD_GAME_NAMES: Readonly<Record<OrchardKind, TextMap>> = {
  harvest: translations('islands.packs.growing.content.40f722bf55d6'),
  streams: translations('islands.packs.growing.content.c95ed202573d'),
  pollinate: translations('islands.packs.growing.content.d7514490f084'),
  cider: translations('islands.packs.growing.content.c57bc5dd82c2'),
  nursery: translations('islands.packs.growing.content.293e09313177'),
  market: translations('islands.packs.growing.content.784e794d0f74'),
};

/** Each game has an instruction for each of its phases. */
export const ORCHARD_STEP_TEXTS: Readonly<Record<OrchardKind, TextMap<readonly string[]>>> = {
  harvest: translations('islands.packs.growing.content.5184eeb53f49'),
  streams: translations('islands.packs.growing.content.0c6090197a3f'),
  pollinate: translations('islands.packs.growing.content.a622a0eed86e'),
  cider: translations('islands.packs.growing.content.5d04d74486a9'),
  nursery: translations('islands.packs.growing.content.eeefe58f9b15'),
  market: translations('islands.packs.growing.content.a38986ff46ef'),
};

/** What a press on a control says, by the control's id without its number. */
export const ORCHARD_CAPTIONS: Readonly<Record<string, TextMap>> = {
  fruit: translations('islands.packs.growing.content.449a70e47830'),
  gate: translations('islands.packs.growing.content.f79ffbd6941b'),
  pump: translations('islands.packs.growing.content.8d6b0d46e92d'),
  apple: translations('islands.packs.growing.content.c28b954a94f4'),
  'press-wheel': translations('islands.packs.growing.content.c446eae9977d'),
  tap: translations('islands.packs.growing.content.60fc61ccd0bc'),
  soil: translations('islands.packs.growing.content.c5adedddfa7b'),
  'soil-pile': translations('islands.packs.growing.content.ddff57d0d9b8'),
  'watering-can': translations('islands.packs.growing.content.27337eb5df29'),
  stake: translations('islands.packs.growing.content.2dc806cee4d5'),
  loaded: translations('islands.packs.growing.content.16003e9917b4'),
  steer: translations('islands.packs.growing.content.0d93b90d8825'),
  brake: translations('islands.packs.growing.content.84b087098684'),
  again: translations('islands.packs.growing.content.b021fc6a0fa3'),
};
