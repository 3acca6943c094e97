// What the orchard's games are called and say.

import { translations } from '../../../i18n';

export const ORCHARD_GAME_NAMES = {
  harvest: translations('islands.packs.growing.content.40f722bf55d6'),
  streams: translations('islands.packs.growing.content.c95ed202573d'),
  pollinate: translations('islands.packs.growing.content.d7514490f084'),
  cider: translations('islands.packs.growing.content.c57bc5dd82c2'),
  nursery: translations('islands.packs.growing.content.293e09313177'),
  market: translations('islands.packs.growing.content.784e794d0f74'),
};

export type OrchardKind = keyof typeof ORCHARD_GAME_NAMES;

/** In station order. */
export const ORCHARD_KINDS = Object.keys(ORCHARD_GAME_NAMES) as OrchardKind[];
