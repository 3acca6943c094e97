// Shows all icons, pictures of buttons and emblems, in the sizes and on the backgrounds of the game.

import { ICON_PATHS, inlineIcon } from '../../src/core/icons';
import { titleLeaf } from '../../src/core/icons/titleLeaf';

const ICON_SIZES = [18, 24, 42];
const BUTTON_SIZES = [44, 68];
const EMBLEMS = ['icon', 'apple-touch-icon', 'favicon', 'title-logo'];
const EMBLEM_SIZES = [16, 32, 64, 180];
const CAPTION_WIDTHS = [100, 150, 220];

const controls = Object.keys(import.meta.glob('/public/ui/*.png')).map(path => path.replace('/public', ''));

const icons = Object.keys(ICON_PATHS).map(
  name =>
    `<figure>${ICON_SIZES.map(size => inlineIcon(name, size)).join('')}<figcaption>${name}</figcaption></figure>`,
);
const buttons = controls.map(
  path =>
    `<figure>${BUTTON_SIZES.map(size => `<b style="width:${size}px;height:${size}px"><img src="${path}"></b>`).join('')}</figure>`,
);
const captions = CAPTION_WIDTHS.map(
  width => `<span style="width:${width}px">${inlineIcon('leaf', 18)} Label</span>`,
);
const emblems = EMBLEMS.flatMap(name => EMBLEM_SIZES.map(size => `<img width="${size}" src="/${name}.png">`));

document.body.innerHTML = `<style>
body{font:10px sans-serif;color:#36574F;background:#FFF9EC}
section{display:flex;flex-wrap:wrap;gap:10px 6px;padding:10px;align-items:center}
.sea{background:#a8e5ee} figure{margin:0;text-align:center;width:110px} figure>*{vertical-align:middle;margin:0 3px}
figcaption{opacity:.7} b{display:inline-grid;place-items:center;border-radius:50%;background:#FFFDF6;box-shadow:0 2px 5px #36574f55}
b img{width:88%} span{display:inline-flex;gap:4px;align-items:center;justify-content:center;height:40px;background:url(/ui/plaque.png) 0 0/100% 100%;font-size:14px}
i svg{height:96px}
</style>
<section>${icons.join('')}</section>
<section class="sea">${icons.join('')}</section>
<section>${buttons.join('')}</section>
<section class="sea">${buttons.join('')}${captions.join('')}</section>
<section class="sea">${emblems.join('')}<i>${titleLeaf}</i><i style="transform:scaleX(-1)">${titleLeaf}</i></section>`;
await Promise.all([...document.images].map(image => image.decode()));
document.title = `${icons.length} icons, ${controls.length} control pictures`;
