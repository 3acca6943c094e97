// Makes the page for looking at all icons and control pictures at the sizes and on the grounds they are used
// at, and a screenshot of each of its sections in shots/: node --import tsx scripts/look/pictures.ts
import { mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { chromium } from 'playwright-core';
import { ICON_PATHS, inlineIcon } from '../../src/core/icons';
import { titleLeaf } from '../../src/core/icons/titleLeaf';
import { findChromium, root } from '../setup.mjs';

const ICON_SIZES = [18, 24, 42];
const BUTTON_SIZES = [44, 68];

const source = (path: string) =>
  `data:image/png;base64,${readFileSync(join(root, 'public', path)).toString('base64')}`;
const pictures = readdirSync(join(root, 'public/ui')).map(file => ({
  name: file.replace('.png', ''),
  src: source(`ui/${file}`),
}));

const icons = Object.keys(ICON_PATHS).map(
  name =>
    `<figure>${ICON_SIZES.map(size => inlineIcon(name, size)).join('')}<figcaption>${name}</figcaption></figure>`,
);
const buttons = pictures.map(
  ({ name, src }) =>
    `<figure>${BUTTON_SIZES.map(size => `<b style="width:${size}px;height:${size}px"><img src="${src}"></b>`).join('')}<figcaption>${name}</figcaption></figure>`,
);
const large = pictures.map(({ src }) => `<img src="${src}">`);
const plaque = source('ui/plaque.png');
const captions = [100, 150, 220].map(
  width =>
    `<span style="width:${width}px;background-image:url(${plaque})">${inlineIcon('leaf', 18)} Label</span>`,
);
const emblems = ['icon.png', 'apple-touch-icon.png', 'favicon.png', 'title-logo.png'].flatMap(path =>
  [16, 32, 64, 180].map(size => `<img width="${size}" src="${source(path)}">`),
);

const sections = {
  'icons-cream': `<section id="icons-cream" class="icons">${icons.join('')}</section>`,
  'icons-sea': `<section id="icons-sea" class="icons sea">${icons.join('')}</section>`,
  buttons: `<section id="buttons"><div>${buttons.join('')}</div><div class="sea">${buttons.join('')}</div><div class="captions sea">${captions.join('')}</div></section>`,
  large: `<section id="large">${large.join('')}</section>`,
  emblems: `<section id="emblems" class="sea">${emblems.join('')}<i>${titleLeaf}</i><i style="transform:scaleX(-1)">${titleLeaf}</i></section>`,
};

const page = `<!doctype html><meta charset="utf-8"><title>Pictures</title><style>
body{margin:0;font:10px sans-serif;color:#36574F;background:#FFF9EC;width:1280px}
section,section>div{display:flex;flex-wrap:wrap;gap:10px 6px;padding:10px;align-items:center}
.sea{background:#a8e5ee} figure{margin:0;text-align:center;width:120px} figure>*{vertical-align:middle;margin:0 3px}
figcaption{opacity:.7} b{display:inline-grid;place-items:center;border-radius:50%;background:#FFFDF6;box-shadow:0 2px 5px #36574f55}
b img{width:88%} .captions span{display:inline-flex;gap:4px;align-items:center;justify-content:center;height:40px;background-size:100% 100%;font-size:14px}
#large{gap:0} #large img:nth-child(2n){background:#a8e5ee} i svg{height:96px}
</style>${Object.values(sections).join('')}`;

const folder = join(root, 'shots');
mkdirSync(folder, { recursive: true });
writeFileSync(join(folder, 'pictures.html'), page);
const browser = await chromium.launch({ executablePath: findChromium() });
const tab = await browser.newPage({ viewport: { width: 1280, height: 800 } });
await tab.setContent(page);
for (const id of Object.keys(sections)) {
  const path = join(folder, `look-${id}.png`);
  await tab.locator(`#${id}`).screenshot({ path });
  console.log(path);
}
await browser.close();
