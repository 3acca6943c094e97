// Writes the name of the 2D library's file, which changes with its content, into the start page. So the game can load
// the file before a child opens the first activity.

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
