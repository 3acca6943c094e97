// A build plugin that replaces the 2D library, the renderer and the random numbers by the stand-ins in this folder.

import { fileURLToPath } from 'node:url';
import type { Plugin } from 'vite';

const standIn = (name: string) => fileURLToPath(new URL(`${name}.ts`, import.meta.url));

/** The files that get the game's own random numbers. Sounds keep the usual ones, so that they can't change the play. */
const GAMES = /\/src\/(?!core\/sound\/)/;
/** Finds files that use `Math.random`, or take `random` out of `Math`. */
const DRAWS = /Math\.random|\brandom\b[^;{]*\} = Math/;

export function standIns(): Plugin {
  return {
    name: 'stand-ins',
    enforce: 'pre',
    resolveId(source) {
      if (source === 'phaser') return standIn('phaser');
      if (source.endsWith('kit/renderer')) return standIn('renderer');
    },
    transform(code, file) {
      // On the first line, so that all lines keep their numbers.
      if (GAMES.test(file) && DRAWS.test(code)) return `import Math from '${standIn('chance')}';${code}`;
    },
  };
}
