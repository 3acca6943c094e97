// The small symbols of the page: line icons drawn inline in the text colour, and the painted pictures
// of the round buttons. The drawings stand beside this file, a family each.
import { fantasyIcons } from './fantasy';
import { makerIcons } from './makers';
import { orchardIcons } from './orchard';
import { placeIcons } from './places';
import { shellIcons } from './shell';
import { skyIcons } from './sky';
import { underwaterIcons } from './underwater';
import { wildlifeIcons } from './wildlife';

/** Icon name to its drawing elements, in a 24 × 24 view box. */
export const ICON_PATHS: Readonly<Record<string, string>> = {
  ...fantasyIcons,
  ...wildlifeIcons,
  ...placeIcons,
  ...orchardIcons,
  ...underwaterIcons,
  ...skyIcons,
  ...makerIcons,
  ...shellIcons,
};

/** An icon as markup; a name without a drawing shows the spark. */
export function inlineIcon(name: string, size = 24): string {
  const drawing = (Object.hasOwn(ICON_PATHS, name) && ICON_PATHS[name]) || ICON_PATHS.spark;
  return `<svg width="${size}" height="${size}" viewBox="0 0 24 24" fill="none" stroke="currentColor" stroke-width="1.8" stroke-linecap="round" stroke-linejoin="round" aria-hidden="true">${drawing}</svg>`;
}

/** The painted picture of a control; the style sheet sizes it to its button. */
export function controlPicture(name: string): string {
  return `<img class="control-art" src="./ui/${name}.png" width="256" height="256" alt="" aria-hidden="true" draggable="false">`;
}
