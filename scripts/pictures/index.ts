// Paints the control pictures into public/ui and the app's own pictures into public: npm run pictures.
import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { Resvg } from '@resvg/resvg-js';
import { root } from '../setup.mjs';
import { back, next, play, replay } from './arrows';
import { boat, emblem } from './emblem';
import { frame } from './frame';
import { check, close } from './marks';
import { grounded, sheet } from './paint';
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

const render = (svg: string, width: number) =>
  new Resvg(svg, { fitTo: { mode: 'width', value: width } }).render().asPng();

/** Renders at twice the size and halves the result: the edges of lit pieces would be rough otherwise. */
function paint(path: string, svg: string, size: number): void {
  const large = render(svg, 2 * size).toString('base64');
  const png = render(
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${size} ${size}"><image width="${size}" height="${size}" href="data:image/png;base64,${large}"/></svg>`,
    size,
  );
  writeFileSync(join(root, 'public', path), png);
  console.log(path, `${size} × ${size}`, `${Math.round(png.length / 1024)} KB`);
}

mkdirSync(join(root, 'public/ui'), { recursive: true });
for (const [name, shapes] of Object.entries(CONTROLS))
  paint(`ui/${name}.png`, sheet(grounded(shapes), frame(shapes)), 256);
paint('ui/plaque.png', sheet(grounded(plaque)), 256);
paint('icon.png', sheet(emblem(58)), 512);
paint('apple-touch-icon.png', sheet(emblem(0)), 180);
paint('favicon.png', sheet(emblem(58)), 64);
paint('title-logo.png', sheet(grounded(boat), frame(boat)), 512);
