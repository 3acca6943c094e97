// Puts the stand-ins in the places of the 2D library, of the renderer and of chance, wherever a game asks for them.

import { fileURLToPath } from 'node:url';
import type { Plugin } from 'vite';

const standIn = (name: string) => fileURLToPath(new URL(`${name}.ts`, import.meta.url));

/** Sounds vary by a chance of their own: what is heard changes nobody's play. */
const GAMES = /\/src\/(?!core\/sound\/)/;
/** `Math.random`, or `random` taken out of `Math`. */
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
      // Before the first line: the others keep their numbers.
      if (GAMES.test(file) && DRAWS.test(code)) return `import Math from '${standIn('chance')}';${code}`;
    },
  };
}
