// Watches for what keeps the child from playing: another window has the focus, the page is hidden, or a canvas has lost
// its graphics.

import type { BaseActivity } from '../BaseActivity';
import { FocusTracker } from './focus';

/** Whether the child can play now: the game has the focus, the page is seen, both canvases can draw. */
export class AvailabilityTracker {
  private readonly attention = new FocusTracker(true);
  hidden = false;
  private contexts = new Set<EventTarget>();

  constructor(private readonly needsFocus = true) {}

  get unavailable(): boolean {
    return (this.needsFocus && !this.attention.ready) || this.hidden || this.contexts.size > 0;
  }

  /** What has lost the focus: "game", "window" or both. */
  get blurred(): string[] {
    return this.attention.sources;
  }

  get lostContexts(): number {
    return this.contexts.size;
  }

  blur(source: string): void {
    this.attention.set(source, false);
  }

  focus(source: string): void {
    this.attention.set(source, true);
  }

  visibility(hidden: boolean): void {
    this.hidden = hidden;
  }

  lost(canvas: EventTarget): void {
    this.contexts.add(canvas);
  }

  restored(canvas: EventTarget): void {
    this.contexts.delete(canvas);
  }

  /** Starts from the state of a scene that was just built. What has lost the focus is remembered. */
  rebuild(hidden: boolean, canvases: readonly { target: EventTarget; lost: boolean }[]): void {
    this.hidden = hidden;
    this.contexts = new Set(canvases.filter(canvas => canvas.lost).map(canvas => canvas.target));
  }
}

/**
 * Watches for interruptions until the scene's cleanup. Calls `onChange` with the present state at once, and then each
 * time that play must stop or can go on, always before the shell stops or wakes the game's loop. The `tracker` is the
 * scene's own, so that a pause outlasts a restart.
 */
export function watchInterruptions(
  scene: BaseActivity,
  onChange: (available: boolean) => void,
  tracker: AvailabilityTracker,
): void {
  const { events, canvas, renderer } = scene.game;
  const stage = scene.stage.renderer;
  const gameGraphics = 'gl' in renderer ? renderer.gl : null;
  tracker.rebuild(document.hidden, [
    { target: canvas, lost: gameGraphics?.isContextLost() ?? false },
    { target: stage.domElement, lost: stage.getContext().isContextLost() },
  ]);
  if (document.hasFocus()) for (const source of tracker.blurred) tracker.focus(source);
  else tracker.blur('window');

  let available = !tracker.unavailable;
  onChange(available);
  const telling = (change: () => void) => () => {
    change();
    if (available === !tracker.unavailable) return;
    available = !available;
    onChange(available);
  };
  const listeners = new AbortController();
  const { signal } = listeners;
  window.addEventListener(
    'blur',
    telling(() => tracker.blur('window')),
    { signal },
  );
  window.addEventListener(
    'focus',
    telling(() => tracker.focus('window')),
    { signal },
  );
  // Captures the event, to be called before the shell's own listener, which wakes the game's loop.
  const seen = telling(() => tracker.visibility(document.hidden));
  document.addEventListener('visibilitychange', seen, { signal, capture: true });
  for (const surface of [canvas, stage.domElement]) {
    surface.addEventListener(
      'webglcontextlost',
      telling(() => tracker.lost(surface)),
      { signal },
    );
    surface.addEventListener(
      'webglcontextrestored',
      telling(() => tracker.restored(surface)),
      { signal },
    );
  }
  const gameBlur = telling(() => tracker.blur('game'));
  const gameFocus = telling(() => tracker.focus('game'));
  events.on('blur', gameBlur);
  events.on('focus', gameFocus);
  scene.onCleanup(() => {
    listeners.abort();
    events.off('blur', gameBlur);
    events.off('focus', gameFocus);
  });
}
