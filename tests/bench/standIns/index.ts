// Puts the stand-ins in the places of the 2D library and of the renderer, wherever a game imports them.

import { fileURLToPath } from 'node:url';
import type { Plugin } from 'vite';

const standIn = (name: string) => fileURLToPath(new URL(`${name}.ts`, import.meta.url));

export function standIns(): Plugin {
  return {
    name: 'stand-ins',
    enforce: 'pre',
    resolveId(source) {
      if (source === 'phaser') return standIn('phaser');
      if (source.endsWith('kit/renderer')) return standIn('renderer');
    },
  };
}
