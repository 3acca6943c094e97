// What takes the game out of the child's hand: another window, a hidden page, a canvas that loses its picture.

import type { BaseActivity } from '../BaseActivity';

export class Interruptions {
  private readonly unavailableContexts = new Set<HTMLCanvasElement>();

  constructor(scene: BaseActivity, interrupt: () => void) {
    const listeners = new AbortController();
    const { signal } = listeners;
    scene.game.events.on('blur', interrupt);
    window.addEventListener('blur', interrupt, { signal });
    document.addEventListener('visibilitychange', () => document.hidden && interrupt(), { signal });
    this.watchContexts([scene.stage.renderer.domElement, scene.game.canvas], interrupt, signal);
    scene.onCleanup(() => {
      listeners.abort();
      scene.game.events.off('blur', interrupt);
    });
  }

  /** Nobody can play on a canvas that has lost its picture. */
  get pictureLost(): boolean {
    return this.unavailableContexts.size > 0;
  }

  private watchContexts(canvases: HTMLCanvasElement[], interrupt: () => void, signal: AbortSignal): void {
    for (const canvas of canvases) {
      const lost = () => {
        this.unavailableContexts.add(canvas);
        interrupt();
      };
      const restored = () => this.unavailableContexts.delete(canvas);
      canvas.addEventListener('webglcontextlost', lost, { signal });
      canvas.addEventListener('webglcontextrestored', restored, { signal });
    }
  }
}
