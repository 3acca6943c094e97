// Builds the 2D library from its own source with only what the games use: a tablet has half as much to read before the
// first game opens. Outside of the build the library is whole.

import { fileURLToPath } from 'node:url';
import type { Plugin } from 'vite';

/**
 * A scene finds only what is named here: for "this.add.sprite is not a function" add gameobjects/sprite/SpriteFactory,
 * for another kind of file to load its loader/filetypes/…File.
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
  'gameobjects/zone/ZoneFactory',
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

/** The package offers only its ready builds. A file that stands beside its parts reaches them all the same. */
const ENTRY_PATH = fileURLToPath(
  new URL('../node_modules/phaser/src/only-what-games-use.js', import.meta.url),
);

export function smallGameLibrary(): Plugin {
  return {
    name: 'small-game-library',
    apply: 'build',
    enforce: 'pre',
    config: () => ({
      // The switches that the library's own build sets.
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
