// Makes the picture anew if the system has taken a canvas' graphics away and doesn't return them. Mostly they come back
// in a moment, and the drawing goes on by itself.

import { openActivity } from './activityHost';
import { shell } from './state';

const LOOK_MS = 2000;
/** If the child has seen the canvas empty at more looks than this, its graphics won't come back. */
const MOST_EMPTY_LOOKS = 2;

export function followLostGraphics(): void {
  // In the capture phase, since this event doesn't bubble.
  document.addEventListener('webglcontextlost', ({ target }) => watch(target as HTMLCanvasElement), {
    capture: true,
  });
}

function watch(canvas: HTMLCanvasElement, emptyLooks = 0): void {
  setTimeout(() => {
    if (!canvas.isConnected || !isLost(canvas)) return;
    // Graphics that were lost while nobody saw them may come back when the canvas is shown again.
    const shown = !document.hidden && canvas.clientWidth > 0;
    if (!shown || emptyLooks < MOST_EMPTY_LOOKS) return watch(canvas, shown ? emptyLooks + 1 : 0);
    if (shell.currentActivity) openActivity(shell.currentActivity);
    else location.reload();
  }, LOOK_MS);
}

function isLost(canvas: HTMLCanvasElement): boolean {
  const context = canvas.getContext('webgl2') ?? canvas.getContext('webgl');
  return context?.isContextLost() ?? true;
}
