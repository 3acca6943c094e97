// `npm run pictures` paints the pictures of the buttons into `public/ui`, and the game's icons into `public`.
import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import { Resvg } from '@resvg/resvg-js';
import sharp from 'sharp';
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

/**
 * Renders at twice the size and halves the result, since the edges would be rough otherwise. A palette of 256 colours
 * makes the file a quarter as large, and nobody sees the difference.
 */
async function paint(path: string, svg: string, size: number): Promise<void> {
  const large = new Resvg(svg, { fitTo: { mode: 'width', value: 2 * size } }).render().asPng();
  const picture = sharp(large).resize(size).png({ palette: true, effort: 10 });
  const { size: bytes } = await picture.toFile(join(root, 'public', path));
  console.log(path, `${size} × ${size}`, `${Math.round(bytes / 1024)} KB`);
}

mkdirSync(join(root, 'public/ui'), { recursive: true });
for (const [name, shapes] of Object.entries(CONTROLS))
  await paint(`ui/${name}.png`, sheet(grounded(shapes), frame(shapes)), 256);
await paint('ui/plaque.png', sheet(grounded(plaque)), 256);
await paint('icon.png', sheet(emblem(58)), 512);
await paint('apple-touch-icon.png', sheet(emblem(0)), 180);
await paint('favicon.png', sheet(emblem(58)), 64);
await paint('title-logo.png', sheet(grounded(boat), frame(boat)), 512);
