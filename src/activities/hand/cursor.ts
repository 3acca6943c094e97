// With a mouse, the cursor shows what can be touched.

import type { Input } from 'phaser';
import type { ScreenPoint } from '../../core/screenPoint';
import type { BaseActivity } from '../BaseActivity';

const MOUSE = 0;

/** Watches the mouse until the scene's cleanup. */
export function showCursor(scene: BaseActivity, canTouch: (point: ScreenPoint) => boolean): void {
  let mouse: ScreenPoint | undefined;
  let shown = '';
  scene.input.on('pointermove', (pointer: Input.Pointer) => {
    if (pointer.id === MOUSE) mouse = scene.scenePoint(pointer);
  });
  // Once a frame is enough.
  scene.stage.animate(() => {
    if (!mouse) return;
    const cursor = canTouch(mouse) ? 'pointer' : '';
    mouse = undefined;
    // Only on a change: over a flat button the 2D library shows a cursor of its own, which would be lost.
    if (cursor !== shown) scene.input.setDefaultCursor(cursor);
    shown = cursor;
  });
}
