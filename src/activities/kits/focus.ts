// Tells whether the game has the focus, and whether its layout fits the canvas: only then touches arrive where they
// should.

import type { BaseActivity } from '../BaseActivity';

/** Which of the page's window and the 2D game have lost the focus. */
export class FocusTracker {
  private readonly blurred = new Set<string>();

  constructor(hasFocus: boolean) {
    this.set('window', hasFocus);
  }

  get ready(): boolean {
    return this.blurred.size === 0;
  }

  get sources(): string[] {
    return [...this.blurred].sort();
  }

  set(source: string, focused: boolean): void {
    if (focused) this.blurred.delete(source);
    else this.blurred.add(source);
  }
}

/** Whether a scene's layout still fits its canvas; it does not between a resize and the restart after it. */
export function layoutMatches(
  W: number,
  H: number,
  canvasWidth: number,
  canvasHeight: number,
  density: number,
): boolean {
  return density > 0 && Math.round(W * density) === canvasWidth && Math.round(H * density) === canvasHeight;
}

/** Whether this scene's layout fits its canvas now. */
export function fitsCanvas({ W, H, game, registry }: BaseActivity): boolean {
  const { width, height } = game.canvas;
  return layoutMatches(W, H, width, height, Number(registry.get('pixelDensity')) || 1);
}
