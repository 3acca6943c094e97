// Paints the control pictures into public/ui and the app's own pictures into public: npm run pictures.
import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { Resvg } from '@resvg/resvg-js';
import { root } from '../setup.mjs';
import { back, next, play, replay } from './arrows';
import { boat, emblem } from './emblem';
import { check, close } from './marks';
import { sheet } from './paint';
import { plaque } from './plaque';
import { mute, sound } from './shellHorn';
import { look, lookFixed } from './spyglass';
import { book, help, island, parents } from './treasures';

const CONTROLS = {
  back,
  book,
  check,
  close,
  help,
  island,
  'look-fixed': lookFixed,
  look,
  mute,
  next,
  parents,
  play,
  replay,
  sound,
};

const MARGIN = 13;

/** The square around what the shapes cover, with the same margin for every picture. */
function frame(shapes: string): string {
  const spare = 64;
  const { width, height, pixels } = new Resvg(
    sheet(shapes, `${-spare} ${-spare} ${256 + 2 * spare} ${256 + 2 * spare}`),
    {
      fitTo: { mode: 'width', value: 256 + 2 * spare },
    },
  ).render();
  let [left, top, right, bottom] = [width, height, 0, 0];
  for (let y = 0; y < height; y += 1) {
    for (let x = 0; x < width; x += 1) {
      if (pixels[(y * width + x) * 4 + 3] < 128) continue;
      [left, top, right, bottom] = [
        Math.min(left, x),
        Math.min(top, y),
        Math.max(right, x + 1),
        Math.max(bottom, y + 1),
      ];
    }
  }
  const size = (Math.max(right - left, bottom - top) * 256) / (256 - 2 * MARGIN);
  return `${(left + right - size) / 2 - spare} ${(top + bottom - size) / 2 - spare} ${size} ${size}`;
}

function paint(path: string, svg: string, size: number): void {
  const png = new Resvg(svg, { fitTo: { mode: 'width', value: size } }).render().asPng();
  writeFileSync(join(root, 'public', path), png);
  console.log(path, `${size} × ${size}`, `${Math.round(png.length / 1024)} KB`);
}

mkdirSync(join(root, 'public/ui'), { recursive: true });
for (const [name, shapes] of Object.entries(CONTROLS))
  paint(`ui/${name}.png`, sheet(shapes, frame(shapes)), 256);
paint('ui/plaque.png', sheet(plaque), 256);
paint('icon.png', sheet(emblem(58)), 512);
paint('apple-touch-icon.png', sheet(emblem(0)), 180);
paint('favicon.png', sheet(emblem(58)), 64);
paint('title-logo.png', sheet(boat, frame(boat)), 512);
