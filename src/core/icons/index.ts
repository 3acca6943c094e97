// The small pictures of the page: line icons, drawn inline in the colour of the text, and the painted pictures of the
// round buttons. The files beside this one hold the line icons, one file a family.
import { fantasyIcons } from './fantasy';
import { makerIcons } from './makers';
import { orchardIcons } from './orchard';
import { placeIcons } from './places';
import { shellIcons } from './shell';
import { skyIcons } from './sky';
import { underwaterIcons } from './underwater';
import { wildlifeIcons } from './wildlife';

/** The SVG elements of each icon by name, in a view box of 24 × 24. */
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

/** An icon as SVG. An unknown name gives the spark. */
export function inlineIcon(name: string, size = 24): string {
  const drawing = (Object.hasOwn(ICON_PATHS, name) && ICON_PATHS[name]) || ICON_PATHS.spark;
  return `<svg width="${size}" height="${size}" viewBox="0 0 24 24" fill="none" stroke="currentColor" stroke-width="1.8" stroke-linecap="round" stroke-linejoin="round" aria-hidden="true">${drawing}</svg>`;
}

/** The painted picture of a button, which the style sheet fits to the button's size. */
export function controlPicture(name: string): string {
  return `<img class="control-art" src="./ui/${name}.png" width="256" height="256" alt="" aria-hidden="true" draggable="false">`;
}
