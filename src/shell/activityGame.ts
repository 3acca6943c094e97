// The 2D game that runs the open activity's scene: makes it, fits it to its area, restarts and ends it. The library
// only restarts or destroys a game on its next frame, when the scene's objects are dead already, and never while its
// loop sleeps. So the functions here run the scene's own cleanup first, at once.

import type Phaser from 'phaser';
import type { SceneClass } from '../islands/types';
import { element, shell } from './state';

const MAX_PIXEL_DENSITY = 2.5;
const RESIZE_PAUSE_MS = 200;
/**
 * How many shapes the library draws in one go. For its own default it reserves so much memory that a slow tablet stands
 * still at the first confetti.
 */
const SHAPES_AT_ONCE = 1024;

/** The parts of the library that this file uses. The build leaves unused ones out, see `smallGameLibrary`. */
type PhaserLibrary = Pick<typeof Phaser, 'AUTO' | 'Game' | 'Scale'>;
type ActivityScene = InstanceType<SceneClass>;

/** The activity's scene, once it runs. */
export function activeScene(): ActivityScene | undefined {
  return shell.activityGame?.scene.getScenes(true)[0] as ActivityScene | undefined;
}

/** Makes the game in the element "game". `onFailure` hears of an error in the scene's `create`. */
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
    callbacks: {
      preBoot(game) {
        game.registry.set('pixelDensity', area.density);
        game.events.on('prestep', () => keepSharp(game));
      },
    },
    // Some browsers don't report their touch screen, so the library must not rely on it.
    input: { activePointers: 5, touch: true },
    audio: { noAudio: true },
    scene: [reportingScene(Activity, onFailure)],
    fps: { target: 60, smoothStep: true },
    powerPreference: 'high-performance',
    batchSize: SHAPES_AT_ONCE,
    banner: false,
  });
}

function reportingScene(Activity: SceneClass, onFailure: (error: unknown) => void): Phaser.Scene {
  const scene = new Activity();
  const { create } = scene;
  const loadingText = element('game').querySelector('.loading');
  scene.create = () => {
    if (scene.game !== shell.activityGame) return;
    try {
      create.call(scene);
      // The text stays until the first picture, since a slow tablet builds a scene for seconds.
      scene.game.events.once('postrender', () => loadingText?.remove());
    } catch (error) {
      scene.update = () => {};
      onFailure(error);
    }
  };
  keepRunning(scene);
  return scene;
}

/** Catches errors in a frame: the library asks for the next frame only after this one, so the game would freeze. */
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
 * Leaves the game when the page is closed, as the Back button does. Restarts its scene when the browser brings the page
 * back, or when the page is visible again after another window has stored something.
 */
export function followPageLife(): void {
  let outdated = false;
  window.addEventListener('storage', () => {
    outdated = true;
  });
  // In the capture phase, so that it comes before the counters' own "pagehide".
  window.addEventListener('pagehide', leaveScenes, { capture: true });
  window.addEventListener('pageshow', restartScene);
  document.addEventListener('visibilitychange', () => {
    if (document.hidden) return;
    if (outdated) restartScene();
    outdated = false;
  });
}

/** Runs the scene's `create` again, for a new size, another language or a change in what is stored. */
export function restartScene(): void {
  activeScene()?.restart();
}

/** Ends the open activity's game. What the child made has been saved when this returns. */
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
  // An activity may have coloured the background. What shows next needs the page's own colour.
  element('activity-shell').style.background = '';
}

/** Leaves all scenes. An error in one must not keep the child in the activity. */
function leaveScenes(): void {
  for (const scene of shell.activityGame?.scene.getScenes(false) ?? []) {
    try {
      (scene as ActivityScene).leave();
    } catch (error) {
      console.error(error);
    }
  }
}

/** Frees the game's graphics context. The library keeps it, and after a few more the browser would drop the map's. */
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

/**
 * Draws the game anew when its window has moved to a screen with finer or coarser pixels, which leaves its size as it is.
 * Called every frame, since not all browsers tell of that.
 */
function keepSharp(game: Phaser.Game): void {
  if (!matchesScreen(game) && keepsLayout(game)) fitGame();
}

const matchesScreen = ({ registry }: Phaser.Game) => registry.get('pixelDensity') === pixelDensity();

/** Whether the game's area is as large as when the scene was laid out, whatever the screen's pixels are now. */
function keepsLayout({ scale, registry }: Phaser.Game): boolean {
  const { width, height } = gameArea(registry.get('pixelDensity'));
  return scale.width === width && scale.height === height;
}

function fitGame(): void {
  const game = shell.activityGame;
  if (!game || element('game').clientWidth === 0) return;
  const staysLaidOut = keepsLayout(game);
  if (!staysLaidOut || !matchesScreen(game)) {
    const { width, height, density } = gameArea();
    game.registry.set('pixelDensity', density);
    // The zoom must come last: only `setZoom` sets the canvas' size on the page at every density.
    game.scale.resize(width, height);
    game.scale.setZoom(1 / density);
    if (staysLaidOut) activeScene()?.sharpen();
    else restartScene();
  }
  refreshGameScale(game);
}

/** Lets the game measure its canvas' place again, after the browser has laid out the page. */
function refreshGameScale(game: Phaser.Game): void {
  requestAnimationFrame(() =>
    requestAnimationFrame(() => {
      if (game === shell.activityGame && game.canvas.isConnected) game.scale.refresh();
    }),
  );
}

/** The size of the game's area in device pixels, and how many of them make one layout pixel. */
function gameArea(density = pixelDensity()): { width: number; height: number; density: number } {
  const { clientWidth, clientHeight } = element('game');
  return { width: Math.round(clientWidth * density), height: Math.round(clientHeight * density), density };
}

const pixelDensity = () => Math.min(window.devicePixelRatio || 1, MAX_PIXEL_DENSITY);
