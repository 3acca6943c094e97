// Builds the 2D library from its source, with only the parts that the games use. This halves what a tablet must load
// before the first game opens. The development server uses the whole library.

import { fileURLToPath } from 'node:url';
import type { Plugin } from 'vite';

/**
 * The parts that scenes can use. If a built game says "this.add.sprite is not a function", add
 * "gameobjects/sprite/SpriteFactory"; to load another type of file, add its "loader/filetypes/…File".
 */
const PARTS = [
  'cameras/2d/CameraManager',
  'data/DataManagerPlugin',
  'events/EventEmitter',
  'gameobjects/DisplayList',
  'gameobjects/UpdateList',
  'gameobjects/container/ContainerFactory',
  'gameobjects/graphics/GraphicsFactory',
  'gameobjects/image/ImageFactory',
  'gameobjects/shape/arc/ArcFactory',
  'gameobjects/shape/rectangle/RectangleFactory',
  'gameobjects/text/TextFactory',
  'input/InputPlugin',
  'loader/LoaderPlugin',
  'loader/filetypes/ImageFile',
  'scene/ScenePlugin',
  'time/Clock',
  'tweens/TweenManager',
];

const ENTRY = `
  ${PARTS.map(part => `import './${part}.js';`).join('\n')}
  import { AUTO } from './const.js';
  import Game from './core/Game.js';
  import Scale from './scale/index.js';
  import Scene from './scene/Scene.js';
  export { Scene };
  export default { AUTO, Game, Scale };`;

/** An invented file inside the library's source folder: imports from outside only reach its finished builds. */
const ENTRY_PATH = fileURLToPath(
  new URL('../node_modules/phaser/src/only-what-games-use.js', import.meta.url),
);

export function smallGameLibrary(): Plugin {
  return {
    name: 'small-game-library',
    apply: 'build',
    enforce: 'pre',
    config: () => ({
      // The same switches as in the library's own build.
      define: {
        'typeof CANVAS_RENDERER': 'true',
        'typeof WEBGL_RENDERER': 'true',
        'typeof WEBGL_DEBUG': 'false',
        'typeof FEATURE_SOUND': 'false',
      },
    }),
    resolveId: id => (id === 'phaser' ? ENTRY_PATH : undefined),
    load: id => (id === ENTRY_PATH ? ENTRY : undefined),
  };
}
