// The 2D game of the open activity: made for one scene, fitted to its area, restarted and ended. The library
// restarts and destroys on its next frame, when the scene's objects are dead already, and never while its loop
// sleeps; so every scene's own cleanup runs here first, in the same turn.

import type Phaser from 'phaser';
import type { SceneClass } from '../islands/types';
import { element, shell } from './state';

const MAX_PIXEL_DENSITY = 2.5;
const RESIZE_PAUSE_MS = 200;

/** What the build keeps of it besides the scene. */
type PhaserLibrary = Pick<typeof Phaser, 'AUTO' | 'Game' | 'Scale'>;
type ActivityScene = Phaser.Scene & {
  create(data: unknown): void;
  update(): void;
  restart(): void;
  leave(): void;
  secure(): void;
};

/** The activity's scene, once it runs. */
export function activeScene(): ActivityScene | undefined {
  return shell.activityGame?.scene.getScenes(true)[0] as ActivityScene | undefined;
}

/** Makes the game in the element "game". A scene that cannot be created is reported, not left half built. */
export function makeGame(
  library: PhaserLibrary,
  Activity: SceneClass,
  onFailure: (error: unknown) => void,
): Phaser.Game {
  const area = gameArea();
  return new library.Game({
    type: library.AUTO,
    parent: element('game'),
    scale: {
      mode: library.Scale.NONE,
      width: area.width,
      height: area.height,
      zoom: 1 / area.density,
    },
    transparent: true,
    antialias: true,
    roundPixels: false,
    callbacks: { preBoot: game => game.registry.set('pixelDensity', area.density) },
    // Not every browser tells of its touch screen.
    input: { activePointers: 5, touch: true },
    audio: { noAudio: true },
    scene: [reportingScene(Activity, onFailure)],
    fps: { target: 60, smoothStep: true },
    powerPreference: 'high-performance',
    banner: false,
  });
}

function reportingScene(Activity: SceneClass, onFailure: (error: unknown) => void): Phaser.Scene {
  const scene = new Activity() as ActivityScene;
  const create = scene.create;
  scene.create = data => {
    if (scene.game !== shell.activityGame) return;
    try {
      create.call(scene, data);
    } catch (error) {
      scene.update = () => {};
      onFailure(error);
    }
  };
  keepRunning(scene);
  return scene;
}

/** The library asks for its next frame after this one, so one error in a frame would freeze the game for good. */
function keepRunning({ sys }: ActivityScene): void {
  const { step } = sys;
  sys.step = (time, delta) => {
    try {
      step.call(sys, time, delta);
    } catch (error) {
      console.error(error);
    }
  };
}

/**
 * Whoever closes the page leaves the game as by its own Back. Where the browser brings the page back, play goes on as
 * after a turn of the tablet, and so it does when another window has stored something meanwhile.
 */
export function followPageLife(): void {
  let outdated = false;
  window.addEventListener('storage', () => {
    outdated = true;
  });
  // Before the counters close the day.
  window.addEventListener('pagehide', leaveScenes, { capture: true });
  window.addEventListener('pageshow', restartScene);
  document.addEventListener('visibilitychange', () => {
    // A hidden page may end without another word.
    if (document.hidden) return activeScene()?.secure();
    if (outdated) restartScene();
    outdated = false;
  });
}

/** Runs the scene's create step again, as after a resize or a change of language. */
export function restartScene(): void {
  activeScene()?.restart();
}

/** Ends the open activity's game. What the child made is saved before this returns. */
export function endGame(): void {
  const game = shell.activityGame;
  leaveScenes();
  shell.activityGame = null;
  if (game) {
    game.events.once('destroy', () => releaseGraphics(game));
    game.destroy(true);
    if (game.isRunning) game.loop.wake();
  }
  element('game').replaceChildren();
  // What comes next is written on the page's own colour.
  element('activity-shell').style.background = '';
}

/** One bad teardown must not keep the child in an activity. */
function leaveScenes(): void {
  for (const scene of shell.activityGame?.scene.getScenes(false) ?? []) {
    try {
      (scene as ActivityScene).leave();
    } catch (error) {
      console.error(error);
    }
  }
}

/** A destroyed game keeps its graphics context; enough of them and the browser drops the map's. */
function releaseGraphics(game: Phaser.Game): void {
  const { renderer } = game;
  if ('gl' in renderer) renderer.gl?.getExtension('WEBGL_lose_context')?.loseContext();
}

/** Keeps the running game fitted to its area. */
export function watchGameSize(): void {
  let timer = 0;
  new ResizeObserver(() => {
    clearTimeout(timer);
    timer = window.setTimeout(fitGame, RESIZE_PAUSE_MS);
  }).observe(element('game'));
}

function fitGame(): void {
  const game = shell.activityGame;
  if (!game || element('game').clientWidth === 0) return;
  const { width, height, density } = gameArea();
  // The browser's own zoom changes the density alone.
  const fits = game.scale.width === width && game.scale.height === height;
  if (!fits || game.registry.get('pixelDensity') !== density) {
    game.registry.set('pixelDensity', density);
    // In this order: only a new zoom writes the canvas' size on the page at every density.
    game.scale.resize(width, height);
    game.scale.setZoom(1 / density);
    restartScene();
  }
  refreshGameScale(game);
}

/** Lets the game measure where its canvas lies, once the page has been laid out anew. */
function refreshGameScale(game: Phaser.Game): void {
  requestAnimationFrame(() =>
    requestAnimationFrame(() => {
      if (game === shell.activityGame && game.canvas.isConnected) game.scale.refresh();
    }),
  );
}

/** The area's size in device pixels, and how many of them make one layout pixel. */
function gameArea(): { width: number; height: number; density: number } {
  const { clientWidth, clientHeight } = element('game');
  const density = Math.min(window.devicePixelRatio || 1, MAX_PIXEL_DENSITY);
  return { width: Math.round(clientWidth * density), height: Math.round(clientHeight * density), density };
}
