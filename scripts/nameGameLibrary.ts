// The 2D library's file has a new name in every release. The start page tells it, so that the game can fetch the
// file before a child opens the first activity.

import type { Plugin } from 'vite';

export function nameGameLibrary(): Plugin {
  return {
    name: 'name-game-library',
    apply: 'build',
    transformIndexHtml: {
      order: 'post',
      handler(_, { bundle, path }) {
        if (path !== '/index.html') return;
        const library = Object.values(bundle ?? {}).find(({ name }) => name === 'phaser');
        if (!library) throw new Error('The build holds no file of the 2D library');
        return [{ tag: 'meta', attrs: { name: 'game-library', content: `./${library.fileName}` } }];
      },
    },
  };
}
